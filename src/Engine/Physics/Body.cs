namespace Engine;

/// <summary>Whether a force is continuous or instant, and whether it is divided by the mass.</summary>
public enum ForceMode { Force = 0, Impulse = 1, VelocityChange = 2, Acceleration = 5 }

/// <summary>Every mode except Discrete enables continuous collision detection, which prevents tunnelling.</summary>
public enum CollisionMode { Discrete, Continuous, ContinuousDynamic, ContinuousSpeculative }

/// <summary>World axes on which a body's position or rotation is locked.</summary>
[Flags]
public enum Freeze
{
    None = 0,
    PositionX = 2, PositionY = 4, PositionZ = 8, Position = 14,
    RotationX = 16, RotationY = 32, RotationZ = 64, Rotation = 112,
    All = 126,
}

/// <summary>
/// A rigid body. Its shape is made of all colliders on its object and the descendants.
/// Writing the transform's pose moves it at once and keeps its velocities; <see cref="Teleport"/> brings it to rest there.
/// NaN or infinite vectors and a mass of 0 or less are refused with a logged error.
/// </summary>
public sealed partial class Body : Component
{
    /// <summary>A kinematic body is moved only by code. It pushes other bodies and is never pushed.</summary>
    public bool IsKinematic { get; set; }
    public bool UseGravity { get; set; } = true;

    /// <summary>When false, the body's colliders are ignored by contacts and queries.</summary>
    public bool DetectCollisions
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            MarkCollidersDirty();
        }
    } = true;

    public CollisionMode CollisionMode { get; set; }
    public Freeze Freeze { get; set; }

    public float Mass
    {
        get;
        set { if (ValueGuard.IsPositive(value, Object)) field = value; }
    } = 1;

    /// <summary>The fraction of its velocity that the body loses per second.</summary>
    public float Drag { get; set; }
    public float AngularDrag { get; set; } = 0.05f;

    public Vector3 Velocity
    {
        get;
        set { if (ValueGuard.IsFinite(value, Object)) field = value; }
    }

    /// <summary>Radians per second about the world axes.</summary>
    public Vector3 AngularVelocity
    {
        get;
        set { if (ValueGuard.IsFinite(value, Object)) field = value; }
    }

    public float MaxAngularVelocity { get; set; } = 7;

    /// <summary>In local axes, unscaled. Computed from the colliders unless set.</summary>
    public Vector3 CenterOfMass
    {
        get => _centerOverride ?? SolverBody?.Center ?? Vector3.Zero;
        set { if (ValueGuard.IsFinite(value, Object)) SetCenter(value); }
    }

    public Vector3 WorldCenterOfMass => Transform.Position + Transform.Rotation.Rotate(CenterOfMass);

    /// <summary>Kinetic energy per kilogram below which the body may sleep; 0 keeps it awake.</summary>
    public float SleepThreshold { get; set; } = 0.005f;
    public bool IsSleeping { get; private set; }

    public void WakeFromSleep()
    {
        IsSleeping = false;
        SolverBody?.RigidBody.SetActivationState(true);
    }

    public void Sleep()
    {
        IsSleeping = true;
        Velocity = AngularVelocity = Vector3.Zero;
        SolverBody?.RigidBody.SetActivationState(false);
    }

    /// <summary>Applies a force at the centre of mass in the next physics step.</summary>
    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force)
    {
        if (ValueGuard.IsFinite(force, Object)) _velocityChange += force * VelocityPerForce(mode);
    }

    public void AddForceAt(Vector3 force, Vector3 point, ForceMode mode = ForceMode.Force)
    {
        AddForce(force, mode);
        AddTorque(Vector3.Cross(point - WorldCenterOfMass, force), mode);
    }

    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force)
    {
        if (!ValueGuard.IsFinite(torque, Object)) return;
        if (mode is ForceMode.Force or ForceMode.Impulse) _angularImpulse += torque * VelocityPerForce(mode) * Mass;
        else _angularVelocityChange += torque * VelocityPerForce(mode);
    }

    /// <summary>Applies a radial force that falls off linearly to 0 at the radius.</summary>
    public void AddExplosionForce(float force, Vector3 center, float radius, ForceMode mode = ForceMode.Force)
    {
        var offset = WorldCenterOfMass - center;
        AddForce(offset.Normalized() * force * Maths.Clamp01(1 - offset.Length() / radius), mode);
    }

    /// <summary>
    /// Raised before the body is teleported. Whatever moves it over several steps has to stop, or would take it back to where it was.
    /// </summary>
    public event Action? Teleporting;

    /// <summary>Puts the body somewhere else, at rest. Ends everything that was moving it.</summary>
    public void Teleport(Vector3 position, Quaternion rotation)
    {
        if (!ValueGuard.IsFinite(position, Object) || !ValueGuard.IsFinite(rotation, Object)) return;
        Teleporting?.Invoke();
        DropMotion();
        Transform.SetPose(position, rotation);
    }

    /// <summary>Moves a kinematic body during the next physics step, so that it carries and pushes what it touches.</summary>
    public void MovePosition(Vector3 position)
    {
        if (ValueGuard.IsFinite(position, Object)) _moveTarget = (_moveTarget ?? Transform.Pose) with { Position = position };
    }

    public void MoveRotation(Quaternion rotation)
    {
        if (ValueGuard.IsFinite(rotation, Object)) _moveTarget = (_moveTarget ?? Transform.Pose) with { Rotation = rotation };
    }

    public void ResetCenterOfMass() => SetCenter(null);

    /// <summary>Recomputes the inertia tensor from the current colliders.</summary>
    public void ResetInertia() => SolverBody?.InvalidateShapes();

    /// <summary>The factor that converts a force into the velocity change of one step.</summary>
    float VelocityPerForce(ForceMode mode) => mode switch
    {
        ForceMode.Force => Clock.Step / Mass,
        ForceMode.Impulse => 1 / Mass,
        ForceMode.Acceleration => Clock.Step,
        _ => 1,
    };
}
