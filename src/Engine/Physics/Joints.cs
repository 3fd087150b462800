namespace Engine;

public enum JointMotion { Free, Limited, Locked }

public record struct JointSpring(float Spring, float Damper);

public record struct JointDrive(float Spring, float Damper, float MaxForce = float.PositiveInfinity)
{
    internal static readonly JointDrive Stiff = new(float.PositiveInfinity, 0);
}

/// <summary>Holds two points together and damps how the bodies turn: about the x axis, and away from it.</summary>
public sealed class BallJoint : Joint
{
    public float TwistDamper { get; set; }
    public float SwingDamper { get; set; }

    private protected override void Hold(JointConstraint tie)
    {
        HoldPoints(tie);
        tie.Turn(Transform.Right, 0, new JointDrive(0, TwistDamper));
        tie.Turn(Transform.Up, 0, new JointDrive(0, SwingDamper));
        tie.Turn(Transform.Forward, 0, new JointDrive(0, SwingDamper));
    }
}

/// <summary>Holds two bodies together as if they were one.</summary>
public sealed class FixedJoint : Joint
{
    private protected override void Hold(JointConstraint tie)
    {
        HoldPoints(tie);
        HoldTurn(tie);
    }
}

/// <summary>Lets a body turn about one axis only, and between two angles if asked.</summary>
public sealed class HingeJoint : Joint
{
    public Vector3 Axis { get; set; } = Vector3.UnitX;
    public bool UseLimits { get; set; }
    public float Min { get; set; }
    public float Max { get; set; }

    private protected override void Hold(JointConstraint tie)
    {
        HoldPoints(tie);
        var axis = Transform.DirectionToWorld(Axis).Normal();
        var side = Vector3.Cross(axis, MathF.Abs(axis.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX).Normal();
        var turned = Turned;
        tie.Turn(side, Vector3.Dot(turned, side), JointDrive.Stiff);
        side = Vector3.Cross(axis, side);
        tie.Turn(side, Vector3.Dot(turned, side), JointDrive.Stiff);
        if (!UseLimits) return;

        // The angle of this body against the other one.
        var angle = -Vector3.Dot(turned, axis) * Maths.Deg;
        if (angle > Max) tie.Turn(-axis, (angle - Max) * Maths.Rad, JointDrive.Stiff, onlyPulls: true);
        else if (angle < Min) tie.Turn(axis, (Min - angle) * Maths.Rad, JointDrive.Stiff, onlyPulls: true);
    }
}

/// <summary>What a <see cref="ConfigurableJoint"/> allows and drives, copied as one value.</summary>
public record struct JointSettings
{
    public JointMotion X, Y, Z;
    public bool LocksRotation;

    /// <summary>How far the limited axes let the anchors part, and the spring beyond; without a spring the limit is hard.</summary>
    public float LinearLimit;
    public JointSpring LinearLimitSpring;
    public JointDrive XDrive, YDrive, ZDrive;

    /// <summary>Where the drives want the other anchor, in this object's axes, and how fast it should move.</summary>
    public Vector3 TargetPosition, TargetVelocity;
}

/// <summary>Frees, limits, locks and drives each axis of its object as the settings say.</summary>
public sealed class ConfigurableJoint : Joint
{
    public JointSettings Settings;

    private protected override void Hold(JointConstraint tie)
    {
        var beyond = tie.Gap;
        Drive(Transform.Right, Settings.X, Settings.XDrive, 0);
        Drive(Transform.Up, Settings.Y, Settings.YDrive, 1);
        Drive(Transform.Forward, Settings.Z, Settings.ZDrive, 2);
        if (Settings.LocksRotation) HoldTurn(tie);

        var way = beyond.Length();
        if (way <= Settings.LinearLimit) return;
        var spring = Settings.LinearLimitSpring;
        tie.Move(beyond / way, way - Settings.LinearLimit, spring.Spring > 0 ? new JointDrive(spring.Spring, spring.Damper) : JointDrive.Stiff, onlyPulls: true);

        void Drive(Vector3 axis, JointMotion motion, JointDrive drive, int i)
        {
            var off = Vector3.Dot(tie.Gap, axis);
            if (motion != JointMotion.Limited) beyond -= axis * off;
            if (motion == JointMotion.Locked) tie.Move(axis, off, JointDrive.Stiff);
            else tie.Move(axis, off - Settings.TargetPosition[i], drive, Settings.TargetVelocity[i]);
        }
    }
}
