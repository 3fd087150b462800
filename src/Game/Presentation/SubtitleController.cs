namespace Game;

/// <summary>Keeps the subtitles where the player can read them.</summary>
public sealed class SubtitleController : Component
{
    /// <summary>Whether the player wants subtitles, and whether an event shows them all the same.</summary>
    public bool IsInternalEnabled { get; private set; }
    public bool IsForcedEnabled { get; private set; }
    public Transform? Locator { get; private set; }

    /// <summary>What is shown now.</summary>
    public string Text { get; private set; } = "";

    public void SetEnabled(bool enabled) => IsInternalEnabled = enabled;
    public void SetForcedEnabled(bool enabled) => IsForcedEnabled = enabled;
    public void SetLocator(Transform? locator) => Locator = locator;
    public void Clear() => Text = "";
}
