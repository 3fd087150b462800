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
public sealed partial class Body : Component
{
    /// <summary>Moved by the game alone: it pushes others and gives way to nothing.</summary>
    public bool IsKinematic { get; set; }
    public bool UseGravity { get; set; } = true;

    /// <summary>Off, its colliders neither touch anything nor stop casts.</summary>
    public bool DetectCollisions
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ChangeColliders();
        }
    } = true;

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

    /// <summary>From the object's position, in metres and in its turn. Unless it is set, it follows from the colliders.</summary>
    public Vector3 CenterOfMass
    {
        get => _givenCenter ?? Solid?.Center ?? Vector3.Zero;
        set => SetCenter(value);
    }

    public Vector3 WorldCenterOfMass => Transform.Position + Transform.Rotation.Rotate(CenterOfMass);

    /// <summary>The energy for each kilogram below which it may fall asleep; 0 keeps it awake.</summary>
    public float SleepThreshold { get; set; } = 0.005f;
    public bool IsSleeping { get; private set; }

    public void Awaken()
    {
        IsSleeping = false;
        Solid?.It.SetActivationState(true);
    }

    public void Sleep()
    {
        IsSleeping = true;
        Velocity = AngularVelocity = Vector3.Zero;
        Solid?.It.SetActivationState(false);
    }

    /// <summary>Acts in the next physics step, at the centre of mass.</summary>
    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force) => _gain += force * Share(mode);

    public void AddForceAt(Vector3 force, Vector3 point, ForceMode mode = ForceMode.Force)
    {
        AddForce(force, mode);
        AddTorque(Vector3.Cross(point - WorldCenterOfMass, force), mode);
    }

    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force)
    {
        if (mode is ForceMode.Force or ForceMode.Impulse) _twist += torque * Share(mode) * Mass;
        else _spin += torque * Share(mode);
    }

    /// <summary>A push away from a centre that fades out towards the radius.</summary>
    public void AddExplosionForce(float force, Vector3 center, float radius, ForceMode mode = ForceMode.Force)
    {
        var way = WorldCenterOfMass - center;
        AddForce(way.Normal() * force * Maths.Clamp01(1 - way.Length() / radius), mode);
    }

    /// <summary>Moves a kinematic body there over the next physics step, so that it carries and pushes what it touches.</summary>
    public void MovePosition(Vector3 position) => _goal = (_goal ?? Transform.Pose) with { Position = position };
    public void MoveRotation(Quaternion rotation) => _goal = (_goal ?? Transform.Pose) with { Rotation = rotation };

    public void ResetCenterOfMass() => SetCenter(null);

    /// <summary>Takes the inertia from the colliders as they are now.</summary>
    public void ResetInertia() => Solid?.Refit();

    /// <summary>What a force gives to the speed within one step.</summary>
    float Share(ForceMode mode) => mode switch
    {
        ForceMode.Force => Clock.Step / Mass,
        ForceMode.Impulse => 1 / Mass,
        ForceMode.Acceleration => Clock.Step,
        _ => 1,
    };
}
