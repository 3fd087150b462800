namespace Game;

/// <summary>The bond that hurts when player and partner are too far apart.</summary>
public sealed class PlayerPartnerBond : Component
{
    Routine? _event;

    public Player.LinkEffectType LinkEffectType { get; private set; }

    /// <summary>An event shows the link at its own strength.</summary>
    public bool IsEventMode { get; private set; }

    public void SetEnabled(bool enabled) => Enabled = enabled;
    public void SetLinkEffectType(Player.LinkEffectType type) => LinkEffectType = type;

    public void StartEventMode(float intensity, float duration, float fadeInTime, float fadeOutTime, Action? onFinish, float startIntensity = -1)
    {
        _event?.Stop();
        IsEventMode = true;
        _event = Timers.After(this, duration, () =>
        {
            IsEventMode = false;
            onFinish?.Invoke();
        });
    }

    public void EndEventMode(float fadeOutTime)
    {
        _event?.Stop();
        IsEventMode = false;
    }
}
