/*
 * Registers a map's sounds and additional subtitles in Start and withdraws them on exit or
 * destruction. The partner's controller is handled apart from these, in OnEnterMap and OnExitMap.
 */
namespace Game;

/// <summary>The resources that a map adds while it is loaded: sounds, subtitles and an animator controller for the partner.</summary>
public sealed class MapResource : Component
{
    public AnimatorController? _PartnerAnimatorController;
    public SoundResourceSO[] _SoundResources = [];
    public SubtitleSO? _SubtitleSO;

    int? _soundResourceId;

    public void OnEnterMap() => OverridePartner(_PartnerAnimatorController);

    public void OnExitMap()
    {
        OverridePartner(null);
        Remove();
    }

    protected override void Start()
    {
        _soundResourceId = SoundManager.Instance.AddSoundResource(_SoundResources);
        if (_SubtitleSO != null) SubtitleManager.Instance.SetAdditionalSubtitleSO(_SubtitleSO);
    }

    protected override void OnDestroy() => Remove();

    void OverridePartner(AnimatorController? controller)
    {
        // Tests the map's own controller, not the argument: the null passed on exit must still
        // reach the partner, while a map without a controller leaves the partner alone.
        if (_PartnerAnimatorController != null) Partner.Instance.OverrideAnimatorController(controller);
    }

    /// <summary>
    /// Can run twice, on exit and on destruction; clearing the ID keeps the sounds from being
    /// removed again.
    /// </summary>
    void Remove()
    {
        if (_soundResourceId is { } id && SoundManager.IsExists) SoundManager.Instance.RemoveSoundResource(id);
        _soundResourceId = null;
        if (_SubtitleSO != null && SubtitleManager.IsExists) SubtitleManager.Instance.RemoveAdditionalSubtitleSO(_SubtitleSO);
    }
}
