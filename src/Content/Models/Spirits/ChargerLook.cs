namespace Content;

/// <summary>Shows whether a charger has something to give: its form is whole when it can be taken, and small while it comes back.</summary>
sealed class ChargerLook : Component
{
    /// <summary>What is left while it is empty: enough to tell the element.</summary>
    const float Ember = 0.2f;

    /// <summary>Seconds in which the form goes, and degrees a second that it turns, whole and while it grows.</summary>
    const float Shrinking = 0.2f, Calm = 25, Busy = 400;

    public Charger Charger = null!;
    public Transform Form = null!;
    public ParticleSystem Halo = null!, Sparks = null!;

    float _size, _goal, _seconds, _angle, _time;

    public void Grow(float seconds)
    {
        _goal = 1;
        _seconds = seconds;
        Sparks.Play();
    }

    public void Shrink()
    {
        _goal = Ember;
        _seconds = Shrinking;
    }

    /// <summary>For good.</summary>
    public void GoOut()
    {
        _goal = 0;
        _seconds = Shrinking;
        Sparks.StopEmitting();
    }

    protected override void OnEnable()
    {
        _goal = Charger.IsDecomposed ? 0 : Charger.IsSpiritAbsorbed ? Ember : 1;
        _size = _goal;
    }

    protected override void Step()
    {
        if (Charger.IsBeingRemoved && _goal > 0) GoOut();
        var wasWhole = _size == 1;
        if (_size != _goal) _size = Maths.MoveTowards(_size, _goal, Clock.Delta / _seconds);
        if (_size == 1 && !wasWhole) Sparks.Emit(12);

        _time += Clock.Delta;
        _angle += Maths.Lerp(Busy, Calm, _size) * Clock.Delta;
        Form.LocalScale = new Vector3(Maths.Smooth(_size) * (1 + 0.03f * MathF.Sin(_time * 2.4f)));
        Form.LocalRotation = Maths.Euler(0, _angle, 0);
        Halo.SizeFactor = _size;
    }
}
