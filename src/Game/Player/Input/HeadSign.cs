namespace Game;

/// <summary>Plays a nod or a shake of the head, so that nobody has to wave the mouse to say yes.</summary>
sealed class HeadSign
{
    const float Length = 0.8f, NodAngle = 14, ShakeAngle = 12;

    /// <summary>The view only hints at it.</summary>
    const float Shown = 0.3f;

    float _time = Length;
    bool _isNod;

    /// <summary>Pitch and yaw in degrees.</summary>
    public Vector2 Turn { get; private set; }
    public Vector2 ShownTurn => Turn * Shown;

    public void Start(bool nod)
    {
        if (_time < Length) return;
        _time = 0;
        _isNod = nod;
        if (SoundManager.IsExists) SoundManager.Instance.Play2D("SE_PLY_HEAD_SIGN");
    }

    /// <summary>Twice down and up, or twice to each side.</summary>
    public void Step()
    {
        _time = MathF.Min(_time + Clock.RealDelta, Length);
        var angle = _time / Length * 2 * MathF.Tau;
        if (_time >= Length) Turn = Vector2.Zero;
        else if (_isNod) Turn = new Vector2(NodAngle * (1 - MathF.Cos(angle)) / 2, 0);
        else Turn = new Vector2(0, ShakeAngle * MathF.Sin(angle));
    }
}
