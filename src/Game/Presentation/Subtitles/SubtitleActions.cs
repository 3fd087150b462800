namespace Game;

/// <summary>Shows subtitles regardless of the player's option, or ends that.</summary>
public sealed class SubtitleSetForcedEnabled : InstantAction
{
    public bool IsEnabled;

    protected override void Run() => GameManager.Instance.SubtitleController.SetForcedEnabled(IsEnabled);
}

/// <summary>Pins the subtitle panel to a locator, or releases it.</summary>
public sealed class SubtitleSetLocator : InstantAction
{
    public bool IsOverride;
    public Var<SceneObject?> Locator;

    protected override void Run() => GameManager.Instance.SubtitleController.SetLocator(IsOverride ? Locator.Value?.Transform : null);
}
