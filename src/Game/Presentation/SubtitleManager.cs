namespace Game;

/// <summary>Knows in which language voices are subtitled.</summary>
public sealed class SubtitleManager : SingletonMonoBehaviour<SubtitleManager>
{
    public Const.Language CurrentLanguage { get; private set; }

    public void SetLanguage(Const.Language language) => CurrentLanguage = language;
}
