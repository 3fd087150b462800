namespace Game.Effect;

/// <summary>Lets what a renderer draws over the view close it by and by, or open it. Begins when its object is switched on.</summary>
public sealed class CoverFade : Component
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
