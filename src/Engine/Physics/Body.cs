namespace Engine;

/// <summary>How a force acts on a body.</summary>
public enum ForceMode { Force = 0, Impulse = 1, VelocityChange = 2, Acceleration = 5 }

/// <summary>How a body meets others. All but discrete ones keep it from passing through thin things.</summary>
public enum CollisionMode { Discrete, Continuous, ContinuousDynamic, ContinuousSpeculative }

/// <summary>The world's axes along and about which a body may not move.</summary>
[Flags]
public enum Freeze
{
    None = 0,
    PositionX = 2, PositionY = 4, PositionZ = 8, Position = 14,
    RotationX = 16, RotationY = 32, RotationZ = 64, Rotation = 112,
    All = 126,
}

/// <summary>
/// Moves its object by the rules of physics, with all colliders on the object and below as its shape.
/// A pose written to the transform is a teleport and keeps the velocities.
/// </summary>
public sealed class Body : Component
{
    /// <summary>Moved by the game alone: it pushes others and gives way to nothing.</summary>
    public bool IsKinematic { get; set; }
    public bool UseGravity { get; set; } = true;

    /// <summary>Off, its colliders neither touch anything nor stop casts.</summary>
    public bool DetectCollisions { get; set; } = true;
    public CollisionMode CollisionMode { get; set; }
    public Freeze Freeze { get; set; }
    public float Mass { get; set; } = 1;

    /// <summary>The share of its speed that it loses in a second.</summary>
    public float Drag { get; set; }
    public float AngularDrag { get; set; } = 0.05f;

    public Vector3 Velocity { get; set; }

    /// <summary>Radians a second about each axis of the world.</summary>
    public Vector3 AngularVelocity { get; set; }
    public float MaxAngularVelocity { get; set; } = 7;

    /// <summary>In the object's space. Without one of its own it follows from the colliders.</summary>
    public Vector3 CenterOfMass { get; set; }
    public Vector3 WorldCenterOfMass => Transform.PointToWorld(CenterOfMass);

    /// <summary>The energy for each kilogram below which it may fall asleep; 0 keeps it awake.</summary>
    public float SleepThreshold { get; set; } = 0.005f;
    public bool IsSleeping { get; private set; }

    public void Awaken() => IsSleeping = false;
    public void Sleep() => IsSleeping = true;

    /// <summary>Acts in the next physics step, at the centre of mass.</summary>
    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force) { }
    public void AddForceAt(Vector3 force, Vector3 point, ForceMode mode = ForceMode.Force) { }
    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force) { }

    /// <summary>A push away from a centre that fades out towards the radius.</summary>
    public void AddExplosionForce(float force, Vector3 center, float radius, ForceMode mode = ForceMode.Force) { }

    /// <summary>Moves a kinematic body there over the next physics step, so that it carries and pushes what it touches.</summary>
    public void MovePosition(Vector3 position) { }
    public void MoveRotation(Quaternion rotation) { }

    public Vector3 VelocityAt(Vector3 point) => Velocity + Vector3.Cross(AngularVelocity, point - WorldCenterOfMass);

    public void ResetCenterOfMass() { }
    public void ResetInertia() { }
}
