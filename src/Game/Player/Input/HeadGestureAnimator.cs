namespace Game;

/// <summary>Animates a nod or a head shake on a key press, so that the player need not wave the mouse.</summary>
sealed class HeadGestureAnimator
{
    const float DurationSeconds = 0.8f;
    const float NodDegrees = 14;
    const float ShakeDegrees = 12;

    /// <summary>The fraction of the gesture that is applied to the camera.</summary>
    const float CameraWeight = 0.3f;

    float _time = DurationSeconds;
    bool _isNod;

    /// <summary>Pitch and yaw in degrees.</summary>
    public Vector2 Angles { get; private set; }
    public Vector2 CameraAngles => Angles * CameraWeight;

    public void Start(bool nod)
    {
        if (_time < DurationSeconds || Clock.Delta == 0) return;
        _time = 0;
        _isNod = nod;
        if (SoundManager.IsExists) SoundManager.Instance.Play2D("SE_PLY_HEAD_SIGN");
    }

    /// <summary>Plays two full nods or shakes.</summary>
    public void Step()
    {
        _time = MathF.Min(_time + Clock.Delta, DurationSeconds);
        var angle = _time / DurationSeconds * 2 * MathF.Tau;
        if (_time >= DurationSeconds) Angles = Vector2.Zero;
        else if (_isNod) Angles = new Vector2(NodDegrees * (1 - MathF.Cos(angle)) / 2, 0);
        else Angles = new Vector2(0, ShakeDegrees * MathF.Sin(angle));
    }
}
