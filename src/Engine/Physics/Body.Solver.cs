/*
 * Carries settings, velocities and requested moves into the physics solver before a step, and the
 * results back after it. OnEnable creates the solver body that WriteToSolver and ReadFromSolver
 * rely on, so both may run only while the component is enabled. Between steps, forces and moves
 * gather in fields that the next step uses up. A kinematic body is driven by a velocity derived
 * from its target, whereas a dynamic one takes its pose and velocities from the solver.
 */
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>Synchronises the body with the solver before and after each physics step.</summary>
public sealed partial class Body
{
    readonly record struct Settings(
        bool IsKinematic, bool UseGravity, CollisionMode Mode, Freeze Freeze, float Mass, float Drag, float AngularDrag,
        float SleepThreshold);

    Settings _applied;
    /// <summary>
    /// The values last exchanged with the solver. A difference tells WriteToSolver that the
    /// velocity was changed since.
    /// </summary>
    Vector3 _solvedVelocity, _solvedAngularVelocity;

    // Accumulated since the last step. The angular impulse still has to be multiplied by the inverse inertia.
    Vector3 _velocityChange, _angularVelocityChange, _angularImpulse;
    Vector3? _centerOverride;
    Pose? _moveTarget;

    internal SolverBody? SolverBody { get; private set; }

    protected override void OnEnable()
    {
        SolverBody = new SolverBody(Solver.Instance, Transform, this) { CenterOverride = _centerOverride };
        // The default has a mass of 0, which no body can have, so the first write hands all
        // settings to the new solver body.
        _applied = default;
        Solver.Instance.Add(this);
        MarkCollidersDirty();
    }

    protected override void OnDisable()
    {
        Solver.Instance.Remove(this);
        var solverBody = SolverBody;
        SolverBody = null;
        solverBody?.Destroy();
        DropMotion();
        MarkCollidersDirty();
    }

    protected override void OnDestroy() => MarkCollidersDirty();

    internal void WriteToSolver()
    {
        var rigidBody = SolverBody!.RigidBody;
        var settings = new Settings(IsKinematic, UseGravity, CollisionMode, Freeze, Mass, Drag, AngularDrag, SleepThreshold);
        if (settings != _applied) Apply(rigidBody, settings);
        SolverBody.ReadTransform();

        if (IsKinematic)
        {
            // The velocity has to cover the way to the target in exactly one step: 0.1 m in a step
            // of 0.02 s gives 5 m/s. Without a target it is 0.
            var current = SolverBody.Pose;
            var target = _moveTarget ?? current;
            Velocity = (target.Position - current.Position) / Clock.Step;
            AngularVelocity = RotationVector(current.Rotation, target.Rotation) / Clock.Step;
        }
        else
        {
            if (_moveTarget is { } target)
            {
                Transform.Pose = target;
                SolverBody.ReadTransform();
                _moveTarget = null;
            }
            Velocity += _velocityChange;
            AngularVelocity += _angularVelocityChange;
            if (_angularImpulse != Vector3.Zero)
                AngularVelocity += (Vector3)JVector.Transform(_angularImpulse, rigidBody.Data.InverseInertiaWorld);
        }
        if (Velocity != _solvedVelocity) rigidBody.Velocity = _solvedVelocity = Velocity;
        if (AngularVelocity != _solvedAngularVelocity) rigidBody.AngularVelocity = _solvedAngularVelocity = AngularVelocity;
        _velocityChange = _angularVelocityChange = _angularImpulse = Vector3.Zero;
        // The solver also puts a body to sleep that has only just been set in motion.
        if (!IsKinematic && !rigidBody.IsActive && Velocity.LengthSquared() > 2 * SleepThreshold)
        {
            // Half the squared speed is the kinetic energy per kilogram, so a threshold of 0.005
            // means more than 0.1 m/s. The velocity is assigned again because the comparison above
            // may have skipped it.
            WakeFromSleep();
            rigidBody.Velocity = Velocity;
        }
    }

    internal void ReadFromSolver()
    {
        var rigidBody = SolverBody!.RigidBody;
        // The step in which the body falls asleep still gets past this, so its final pose and
        // velocities are copied once.
        if (!rigidBody.IsActive && IsSleeping) return;

        IsSleeping = !rigidBody.IsActive;
        if (IsKinematic)
        {
            if (_moveTarget is { } target) SolverBody.WriteTransform(target);
            _moveTarget = null;
            return;
        }
        SolverBody.WriteTransform(SolverBody.Pose);
        _solvedVelocity = Velocity = rigidBody.Velocity;
        _solvedAngularVelocity = AngularVelocity = rigidBody.AngularVelocity;
        // The cap leaves _solvedAngularVelocity as it was, so the next write sees a difference and
        // passes the capped value to the solver.
        if (AngularVelocity.LengthSquared() > MaxAngularVelocity * MaxAngularVelocity)
            AngularVelocity = AngularVelocity.Normalized() * MaxAngularVelocity;
    }

    /// <summary>Forgets velocities, and the forces and moves that were requested for the next step.</summary>
    void DropMotion()
    {
        Velocity = AngularVelocity = _velocityChange = _angularVelocityChange = _angularImpulse = Vector3.Zero;
        _moveTarget = null;
    }

    void Apply(RigidBody rigidBody, in Settings settings)
    {
        _applied = settings;
        rigidBody.MotionType = IsKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        rigidBody.AffectedByGravity = UseGravity;
        rigidBody.EnableCcd = CollisionMode != CollisionMode.Discrete;
        // Both enums order their bits alike (position x, y, z, then rotation x, y, z); Freeze starts one bit higher.
        rigidBody.AllowedMotion = MotionAxes.All & ~(MotionAxes)((int)Freeze >> 1);
        // Drag is per second, damping per step: 0.5 with a step of 0.02 s takes 1 percent. The
        // clamp keeps a large drag from taking more than the whole velocity.
        rigidBody.Damping = (Maths.Clamp01(Drag * Clock.Step), Maths.Clamp01(AngularDrag * Clock.Step));
        var sleepSpeed = MathF.Sqrt(2 * SleepThreshold);
        rigidBody.DeactivationThreshold = (sleepSpeed, sleepSpeed);
        rigidBody.DeactivationTime = SleepThreshold > 0 ? TimeSpan.FromSeconds(0.5) : TimeSpan.MaxValue;
        if (Mass != rigidBody.Mass) SolverBody!.UpdateMass();
    }

    /// <summary>The rotation between two orientations as a rotation vector (axis times angle in radians).</summary>
    internal static Vector3 RotationVector(Quaternion from, Quaternion to)
    {
        var delta = (to * from.Inverse()).Normalized();
        // A quaternion and its negative are the same rotation; a positive W selects the way round
        // of at most 180 degrees. A turn of 270 degrees about +Y becomes 90 about -Y.
        if (delta.W < 0) delta = Quaternion.Negate(delta);
        var axis = new Vector3(delta.X, delta.Y, delta.Z);
        return axis.Normalized() * 2 * MathF.Atan2(axis.Length(), delta.W);
    }

    void SetCenter(Vector3? center)
    {
        // Kept here too, so that the override outlives the solver body and OnEnable can pass it to
        // the next one.
        _centerOverride = center;
        if (SolverBody != null) SolverBody.CenterOverride = center;
    }

    void MarkCollidersDirty()
    {
        if (Object == null) return;
        foreach (var collider in Object.GetAll<Collider>()) collider.MarkDirty();
    }
}
