namespace Game.Effect;

/// <summary>Fades a full-screen overlay in or out through its "Cover" shader property. Starts when its object is activated.</summary>
public sealed class OverlayFade : Component
{
    public Renderer _Renderer = null!;
    public bool _IsFadeIn;
    public float _Duration = 2;

    float _time;

    protected override void OnEnable() => Show(0);

    protected override void LateStep() => Show(MathF.Min(_time + Clock.Delta, _Duration));

    void Show(float time)
    {
        _time = time;
        var done = time / _Duration;
        _Renderer.Values.Set("Cover", _IsFadeIn ? 1 - done : done);
    }
}
