namespace Game;

/// <summary>Tells whether the renderer on its object is in the player's view frustum.</summary>
public sealed class VisibleStateProvider : Component
{
    /// <summary>Slightly longer than the longest frame, so that the flag doesn't flicker between two draws.</summary>
    const float KeepVisibleSeconds = 1.05f * FixedTimestep.MaxStepsPerFrame * Clock.Step;

    float _keepVisibleRestTime;

    public bool IsVisible => _keepVisibleRestTime > 0;

    protected override void Wake()
    {
        if (Get<Renderer>() is { } renderer) renderer.WillDraw += () => _keepVisibleRestTime = Enabled ? KeepVisibleSeconds : 0;
    }

    protected override void Step()
    {
        if (IsVisible) _keepVisibleRestTime -= Clock.Delta;
    }

    protected override void OnDisable() => _keepVisibleRestTime = 0;
}

/// <summary>Tells whether any part of an enemy is in the player's view.</summary>
public sealed class VisibleStateProviderCollection : Component
{
    public VisibleStateProvider?[] _Providers = [];

    public bool IsVisible { get; private set; }

    public void SetIsVisible(bool isVisible) => IsVisible = isVisible;

    protected override void OnEnable() => Step();
    protected override void Step() => IsVisible = Array.Exists(_Providers, static p => p.Alive() is { IsVisible: true });
    protected override void OnDisable() => IsVisible = false;
}
