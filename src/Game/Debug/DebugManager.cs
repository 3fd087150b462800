namespace Game;

/// <summary>Owns the debug canvas. The released game has no use for it: it hides its pages and removes itself in its first frame.</summary>
public sealed class DebugManager : SingletonMonoBehaviour<DebugManager>
{
    public enum Page { BuildInfo, Log, ActionAndLookAt, VoiceAction, MapJump, HeadGesture, Threat, TrophyProgress }

    public Transform _Canvas = null!;

    /// <summary>Indexed by <see cref="Page"/>.</summary>
    public DebugPage[] _Pages = [];

    public DebugLog? _PartnerLog, _SoundLog;

    public bool ShowSoundLabel { get; set; }
    public DebugPageLog? DebugPageLog => PageAt(Page.Log) as DebugPageLog;
    public DebugPageActionAndLookAt? DebugPageActionAndLookAt => PageAt(Page.ActionAndLookAt) as DebugPageActionAndLookAt;
    public DebugPageVoiceAction? DebugPageVoiceAction => PageAt(Page.VoiceAction) as DebugPageVoiceAction;
    public DebugPageMapJump? DebugPageMapJump => PageAt(Page.MapJump) as DebugPageMapJump;
    public DebugPageHeadGesture? DebugPageHeadGesture => PageAt(Page.HeadGesture) as DebugPageHeadGesture;
    public DebugPageThreat? DebugPageThreat => PageAt(Page.Threat) as DebugPageThreat;
    public DebugPageTrophyProgress? DebugPageTrophyProgress => PageAt(Page.TrophyProgress) as DebugPageTrophyProgress;

    protected override void Wake()
    {
        if (!CheckInstance()) return;
        foreach (var page in _Pages) page.Object.SetActive(false);
    }

    protected override void Start() => Object.Destroy();

    DebugPage? PageAt(Page page) => _Pages.ElementAtOrDefault((int)page);
}
