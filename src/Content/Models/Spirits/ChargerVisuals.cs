namespace Content;

/// <summary>Animates a charger's emblem: full size while a spirit can be taken, and visibly smaller until then.</summary>
sealed class ChargerVisuals : Component
{
    /// <summary>While empty, the emblem is just large enough to show the element. Its scale is the square of the size.</summary>
    const float EmptySize = 0.33f;

    const float ShrinkSeconds = 0.2f;

    // Spin at full size and at zero size; interpolated in between.
    const float FullSpinDegreesPerSecond = 25;
    const float EmptySpinDegreesPerSecond = 400;

    public Charger Charger = null!;
    public Transform Emblem = null!;
    public ParticleSystem Halo = null!, Sparks = null!;
    public PointLight Light = null!;

    float _size, _targetSize, _speed, _angle, _time;

    public void Grow(float seconds)
    {
        _targetSize = 1;
        _speed = (1 - EmptySize) / seconds;
        Sparks.Play();
    }

    public void Shrink()
    {
        _targetSize = EmptySize;
        _speed = 1 / ShrinkSeconds;
    }

    /// <summary>Shrinks the emblem to nothing, for a charger that is decomposed or removed.</summary>
    public void Extinguish()
    {
        _targetSize = 0;
        _speed = 1 / ShrinkSeconds;
        Sparks.StopEmitting();
    }

    protected override void OnEnable()
    {
        _targetSize = Charger.IsDecomposed ? 0 : Charger.IsSpiritAbsorbed ? EmptySize : 1;
        _size = _targetSize;
    }

    protected override void Step()
    {
        if (Charger.IsBeingRemoved && _targetSize > 0) Extinguish();
        var wasFull = _size == 1;
        if (_size != _targetSize) _size = Maths.MoveTowards(_size, _targetSize, Clock.Delta * _speed);
        if (_size == 1 && !wasFull) Sparks.Emit(12);

        _time += Clock.Delta;
        var scale = _size * _size;
        _angle += Maths.Lerp(EmptySpinDegreesPerSecond, FullSpinDegreesPerSecond, scale) * Clock.Delta;
        Emblem.LocalScale = new Vector3(scale * (1 + 0.03f * MathF.Sin(_time * 2.4f)));
        Emblem.LocalRotation = Maths.Euler(0, _angle, 0);
        Halo.SizeFactor = scale;
        Light.Intensity = 0.9f * scale;
    }
}
