namespace Content;

/// <summary>Animates a charger's emblem: full size while a spirit can be taken, small while it recharges.</summary>
sealed class ChargerVisuals : Component
{
    /// <summary>Scale while empty: just large enough to show the element.</summary>
    const float EmptyScale = 0.2f;

    const float ShrinkSeconds = 0.2f;

    // Spin at full size and at zero size; interpolated in between.
    const float FullSpinDegreesPerSecond = 25;
    const float EmptySpinDegreesPerSecond = 400;

    public Charger Charger = null!;
    public Transform Emblem = null!;
    public ParticleSystem Halo = null!, Sparks = null!;
    public PointLight Light = null!;

    float _size, _targetSize, _resizeSeconds, _angle, _time;

    public void Grow(float seconds)
    {
        _targetSize = 1;
        _resizeSeconds = seconds;
        Sparks.Play();
    }

    public void Shrink()
    {
        _targetSize = EmptyScale;
        _resizeSeconds = ShrinkSeconds;
    }

    /// <summary>Shrinks the emblem to nothing, for a charger that is decomposed or removed.</summary>
    public void Extinguish()
    {
        _targetSize = 0;
        _resizeSeconds = ShrinkSeconds;
        Sparks.StopEmitting();
    }

    protected override void OnEnable()
    {
        _targetSize = Charger.IsDecomposed ? 0 : Charger.IsSpiritAbsorbed ? EmptyScale : 1;
        _size = _targetSize;
    }

    protected override void Step()
    {
        if (Charger.IsBeingRemoved && _targetSize > 0) Extinguish();
        var wasFull = _size == 1;
        if (_size != _targetSize) _size = Maths.MoveTowards(_size, _targetSize, Clock.Delta / _resizeSeconds);
        if (_size == 1 && !wasFull) Sparks.Emit(12);

        _time += Clock.Delta;
        _angle += Maths.Lerp(EmptySpinDegreesPerSecond, FullSpinDegreesPerSecond, _size) * Clock.Delta;
        Emblem.LocalScale = new Vector3(Maths.SmoothStep(_size) * (1 + 0.03f * MathF.Sin(_time * 2.4f)));
        Emblem.LocalRotation = Maths.Euler(0, _angle, 0);
        Halo.SizeFactor = _size;
        Light.Intensity = 0.9f * _size;
    }
}
