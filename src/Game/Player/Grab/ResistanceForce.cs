namespace Game;

/// <summary>Measures how hard the player pulls a held object against a direction, and lets the hand feel the total.</summary>
public sealed class ResistanceForce
{
    /// <summary>The cosine of the least angle between the pull and the direction, about 58 degrees.</summary>
    public const float ResDotThreshold = 0.52532196f;

    /// <summary>Magnet motion below this is no pull.</summary>
    public const float ResMagThreshold = 3;

    const float DecayPerFrame = 0.99f;
    const float MinVibration = 0.2f;

    VibrationSetting _vibration = new(0, 0, Duration: 0.2f);

    public float TotalResistanceForceMag { get; set; }
    public VibrationSetting VibrationSetting => _vibration;

    /// <summary>Call once a frame while the object is held. Returns whether this frame's pull counted.</summary>
    public bool Update(Grabbable grabbable, Vector3 grabbableDirection, float forceMagMax)
    {
        var motion = grabbable.CurrentMagnetMotionVector;
        var isPulling = motion.LengthSquared() >= ResMagThreshold * ResMagThreshold;
        var isResisting = isPulling && Vector3.Dot(grabbableDirection.Normalized(), motion.Normalized()) < ResDotThreshold;
        if (isResisting) TotalResistanceForceMag = MathF.Min(TotalResistanceForceMag + motion.Length(), forceMagMax);
        else if (!isPulling) TotalResistanceForceMag *= DecayPerFrame;

        _vibration.Frequency = _vibration.Amplitude = Maths.Lerp(MinVibration, 1, TotalResistanceForceMag / forceMagMax);
        grabbable.Device?.Vibrate(_vibration, HandDevice.VibrateType.Ingame);
        return isResisting;
    }

    public void Clear() => TotalResistanceForceMag = 0;
}
