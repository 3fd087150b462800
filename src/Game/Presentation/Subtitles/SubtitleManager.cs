namespace Game;

/// <summary>Looks up subtitles in the player's subtitle language.</summary>
public sealed class SubtitleManager : SingletonMonoBehaviour<SubtitleManager>
{
    public SubtitleSO? _SubtitleSO;

    public Const.Language CurrentLanguage { get; private set; }

    /// <summary>The current map's own subtitles, searched first.</summary>
    public SubtitleSO? AdditionalSubtitleSO { get; private set; }

    public void SetLanguage(Const.Language language) => CurrentLanguage = language;
    public void SetAdditionalSubtitleSO(SubtitleSO table) => AdditionalSubtitleSO = table;

    public void RemoveAdditionalSubtitleSO(SubtitleSO table)
    {
        if (AdditionalSubtitleSO == table) AdditionalSubtitleSO = null;
    }

    /// <summary>Returns whether the voice has a row. A missing variation falls back to the first.</summary>
    public bool TryGet(string voiceId, out string subtitle)
    {
        subtitle = "";
        SubtitleSO.SplitVoiceId(voiceId, out var id, out var index);
        if (FindRow(id) is not { } row) return false;

        var variation = row.Variations.ElementAtOrDefault(index);
        if (variation?.IsValid() != true) variation = row.Variations.FirstOrDefault();
        if (variation?.ElementAtOrDefault((int)CurrentLanguage) is { } text) subtitle = text;
        else Log.Warning($"The subtitle {id} has no text for {CurrentLanguage}.");
        return true;
    }

    /// <summary>Cries without words have no subtitle.</summary>
    public bool HasText(string voiceId) => TryGet(voiceId, out var text) && text != "";

    SubtitleSO.Data? FindRow(string id) => AdditionalSubtitleSO?.Dic.GetValueOrDefault(id) ?? _SubtitleSO?.Dic.GetValueOrDefault(id);
}
