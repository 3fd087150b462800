namespace Content;

/// <summary>
/// How things feel to the magnet: they answer a free hand that points at them by light and a short pulse,
/// follow it briskly, by their weight, and come to rest without swinging.
/// </summary>
public static class MagnetFeel
{
    /// <summary>Up to this weight a thing follows as quickly as any; a heavier one takes its time.</summary>
    const float Light = 15;

    /// <summary>Call it when the body has its mass.</summary>
    public static void Tune(Grabbable it)
    {
        var mass = it._Rigidbody.Mass;
        it._StrongReactionCondition = new() { _ConditionType = PointReactionConditions.ConditionType.Magnet, _NoSpirit = true };
        it._StrongReactionSettings = new() { _Emission = PointReactionSettings.EmissionLevel.Strong, _Vibration = PointReactionSettings.VibrationType.WeakOnce };
        // A quick hand swings it at 20 metres a second.
        it._Rigidbody.CollisionMode = CollisionMode.Continuous;
        // It stays where it lies: to spring back from the ground would be a trembling.
        it._ReboundFactor = 0;
        foreach (var tether in (Grabbable.TetherParams[])[it._TetherOnGrabParams, it._Lv2TetherOnGrabParams])
        {
            // The forces are the same for all, and the weight decides how much they do.
            tether.HandConnectedMassScale = 10 * MathF.Sqrt(mass * MathF.Min(mass, Light));
            tether.HandXYZDrive = new JointDrive(18, 2.2f, 16);
            // It bears a quick turn with something far off, and tears when the player leaves what is caught 60 to 90 metres behind.
            tether.HandLinearLimitSpring = new JointSpring(0.25f, 0.1f);
            tether.HandBreakForce = 38;
            // Nearly as light as the tether's end, it is pressed to a wall and not through it.
            tether.TargetConnectedMassScale = 4;
            tether.TargetBreakForce = 2000 * mass;
            tether.MagnetFollowSpeed = 30;
        }
    }
}
