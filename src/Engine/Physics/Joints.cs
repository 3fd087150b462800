namespace Engine;

public enum JointMotion { Free, Limited, Locked }

public record struct JointSpring(float Spring, float Damper);

public record struct JointDrive(float Spring, float Damper, float MaxForce = float.PositiveInfinity)
{
    internal static readonly JointDrive Stiff = new(float.PositiveInfinity, 0);
}

/// <summary>A ball-and-socket joint with damping for twist (about the local x axis) and swing.</summary>
public sealed class BallJoint : Joint
{
    public float TwistDamper { get; set; }
    public float SwingDamper { get; set; }

    private protected override void AddRows(JointConstraint constraint)
    {
        LockPosition(constraint);
        constraint.AddAngularRow(Transform.Right, error: 0, new JointDrive(Spring: 0, TwistDamper));
        constraint.AddAngularRow(Transform.Up, error: 0, new JointDrive(Spring: 0, SwingDamper));
        constraint.AddAngularRow(Transform.Forward, error: 0, new JointDrive(Spring: 0, SwingDamper));
    }
}

/// <summary>Locks the relative position and rotation of two bodies.</summary>
public sealed class FixedJoint : Joint
{
    private protected override void AddRows(JointConstraint constraint)
    {
        LockPosition(constraint);
        LockRotation(constraint);
    }
}

/// <summary>Allows rotation about one axis only, optionally limited to a range in degrees.</summary>
public sealed class HingeJoint : Joint
{
    public Vector3 Axis { get; set; } = Vector3.UnitX;
    public bool UseLimits { get; set; }
    public float Min { get; set; }
    public float Max { get; set; }

    private protected override void AddRows(JointConstraint constraint)
    {
        LockPosition(constraint);
        var axis = Transform.DirectionToWorld(Axis).Normalized();
        var side = Vector3.Cross(axis, MathF.Abs(axis.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX).Normalized();
        var error = RotationError;
        constraint.AddAngularRow(side, Vector3.Dot(error, side), JointDrive.Stiff);
        side = Vector3.Cross(axis, side);
        constraint.AddAngularRow(side, Vector3.Dot(error, side), JointDrive.Stiff);
        if (!UseLimits) return;

        // This body's angle relative to the connected one.
        var angle = -Vector3.Dot(error, axis) * Maths.RadToDeg;
        if (angle > Max) constraint.AddAngularRow(-axis, (angle - Max) * Maths.DegToRad, JointDrive.Stiff, onlyPulls: true);
        else if (angle < Min) constraint.AddAngularRow(axis, (Min - angle) * Maths.DegToRad, JointDrive.Stiff, onlyPulls: true);
    }
}

/// <summary>The settings of a <see cref="ConfigurableJoint"/>; a struct, so that presets can be copied.</summary>
public record struct JointSettings
{
    public JointMotion X, Y, Z;
    public bool LocksRotation;

    /// <summary>Maximum anchor separation on the limited axes. Without a limit spring the limit is hard.</summary>
    public float LinearLimit;
    public JointSpring LinearLimitSpring;
    public JointDrive XDrive, YDrive, ZDrive;

    /// <summary>The drives' target offset and velocity for the connected anchor, in this object's local axes.</summary>
    public Vector3 TargetPosition, TargetVelocity;
}

/// <summary>A joint whose local axes are each free, limited or locked, with optional spring drives.</summary>
public sealed class ConfigurableJoint : Joint
{
    public JointSettings Settings;

    private protected override void AddRows(JointConstraint constraint)
    {
        var limitedOffset = constraint.Separation;
        Drive(Transform.Right, Settings.X, Settings.XDrive, 0);
        Drive(Transform.Up, Settings.Y, Settings.YDrive, 1);
        Drive(Transform.Forward, Settings.Z, Settings.ZDrive, 2);
        if (Settings.LocksRotation) LockRotation(constraint);

        var distance = limitedOffset.Length();
        if (distance <= Settings.LinearLimit) return;
        var spring = Settings.LinearLimitSpring;
        var limitDrive = spring.Spring > 0 ? new JointDrive(spring.Spring, spring.Damper) : JointDrive.Stiff;
        constraint.AddLinearRow(limitedOffset / distance, distance - Settings.LinearLimit, limitDrive, onlyPulls: true);

        void Drive(Vector3 axis, JointMotion motion, JointDrive drive, int i)
        {
            var offset = Vector3.Dot(constraint.Separation, axis);
            if (motion != JointMotion.Limited) limitedOffset -= axis * offset;
            if (motion == JointMotion.Locked) constraint.AddLinearRow(axis, offset, JointDrive.Stiff);
            else constraint.AddLinearRow(axis, offset - Settings.TargetPosition[i], drive, Settings.TargetVelocity[i]);
        }
    }
}
