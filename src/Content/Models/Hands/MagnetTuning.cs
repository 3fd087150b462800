namespace Content;

/// <summary>
/// Shared tuning for objects the magnet can grab: highlight and vibration when aimed at, and a tether that follows quickly, lags with mass
/// and settles without swinging.
/// </summary>
public static class MagnetTuning
{
    /// <summary>Objects up to this mass follow equally fast; heavier ones lag.</summary>
    const float LightMassKg = 15;

    /// <summary>Call after the body's mass is set.</summary>
    public static void Tune(Grabbable grabbable)
    {
        var mass = grabbable._Rigidbody.Mass;
        grabbable._StrongReactionCondition = new() { _ConditionType = PointReactionConditions.ConditionType.Magnet, _NoSpirit = true };
        grabbable._StrongReactionSettings = new()
        {
            _Emission = PointReactionSettings.EmissionLevel.Strong,
            _Vibration = PointReactionSettings.VibrationType.WeakOnce,
        };
        // A fast swing reaches 20 m/s, which would tunnel through walls.
        grabbable._Rigidbody.CollisionMode = CollisionMode.Continuous;
        // No rebound: it would make an object jitter on the ground.
        grabbable._ReboundFactor = 0;
        foreach (var tether in (Grabbable.TetherParams[])[grabbable._TetherOnGrabParams, grabbable._Lv2TetherOnGrabParams])
        {
            // The drive is the same for every object; the mass scale sets how strongly it acts.
            tether.HandConnectedMassScale = 10 * MathF.Sqrt(mass * MathF.Min(mass, LightMassKg));
            tether.HandXYZDrive = new JointDrive(18, 2.2f, 16);
            // Survives a fast turn with a distant object, but breaks when a stuck object is left 60 to 90 m behind.
            tether.HandLinearLimitSpring = new JointSpring(0.25f, 0.1f);
            tether.HandBreakForce = 38;
            // Keeping the mass ratio to the tether's end low stops the joint from pulling the object through walls.
            tether.TargetConnectedMassScale = 4;
            tether.TargetBreakForce = 2000 * mass;
            tether.MagnetFollowSpeed = 30;
        }
    }
}
