namespace Engine;

/// <summary>Ties the body of its object to another one or, with none, to the world.</summary>
public abstract class Joint : Component
{
    public Body? ConnectedBody { get; set; }

    /// <summary>The tied point in this object's space.</summary>
    public Vector3 Anchor { get; set; }

    /// <summary>The tied point in the other body's space. Unless it is set, it lies where the anchor was on connecting.</summary>
    public Vector3 ConnectedAnchor { get; set; }

    /// <summary>How much more readily this body gives way within this joint alone.</summary>
    public float MassScale { get; set; } = 1;
    public float ConnectedMassScale { get; set; } = 1;

    /// <summary>Beyond these the joint breaks: it calls <see cref="Broke"/> and is gone.</summary>
    public float BreakForce { get; set; } = float.PositiveInfinity;
    public float BreakTorque { get; set; } = float.PositiveInfinity;

    /// <summary>Whether the two bodies touch each other.</summary>
    public bool EnableCollision { get; set; }

    public Action<Joint>? Broke { get; set; }
}

/// <summary>Holds two points together and damps how the bodies turn about them.</summary>
public sealed class BallJoint : Joint
{
    public float TwistDamper { get; set; }
    public float SwingDamper { get; set; }
}

/// <summary>Holds two bodies together as if they were one.</summary>
public sealed class FixedJoint : Joint
{
}

/// <summary>Lets a body turn about one axis only.</summary>
public sealed class HingeJoint : Joint
{
    public Vector3 Axis { get; set; } = Vector3.UnitX;
    public bool UseLimits { get; set; }
    public float Min { get; set; }
    public float Max { get; set; }
}

public enum JointMotion { Free, Limited, Locked }

public record struct JointSpring(float Spring, float Damper);

public record struct JointDrive(float Spring, float Damper, float MaxForce = float.PositiveInfinity);

/// <summary>What a <see cref="ConfigurableJoint"/> allows and drives, copied as one value.</summary>
public record struct JointSettings
{
    public JointMotion X, Y, Z, AngularX, AngularY, AngularZ;

    /// <summary>How far the limited axes let the anchors part, and the spring beyond; without a spring the limit is hard.</summary>
    public float LinearLimit;
    public JointSpring LinearLimitSpring;
    public JointDrive XDrive, YDrive, ZDrive;
    public Vector3 TargetPosition, TargetVelocity;
}

/// <summary>Limits and drives each axis as its settings say.</summary>
public sealed class ConfigurableJoint : Joint
{
    public JointSettings Settings;
}
