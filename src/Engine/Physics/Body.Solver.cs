using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>The way of a body into the solver and back, once in each physics step.</summary>
public sealed partial class Body
{
    readonly record struct Settings(bool IsKinematic, bool UseGravity, CollisionMode Mode, Freeze Freeze, float Mass, float Drag, float AngularDrag, float SleepThreshold);

    Settings _applied;
    Vector3 _solvedVelocity, _solvedSpin;

    // What forces have given since the last step: speed, turning speed, and turning impulse that still has to meet the inertia.
    Vector3 _gain, _spin, _twist;
    Vector3? _givenCenter;
    Pose? _goal;

    internal SolverBody? Solid { get; private set; }

    protected override void OnEnable()
    {
        Solid = new SolverBody(Solver.Here, Transform, this) { GivenCenter = _givenCenter };
        _applied = default;
        Solver.Here.Add(this);
        ChangeColliders();
    }

    protected override void OnDisable()
    {
        Solver.Here.Remove(this);
        var solid = Solid;
        Solid = null;
        solid?.Leave();
        Velocity = AngularVelocity = _gain = _spin = _twist = Vector3.Zero;
        _goal = null;
        ChangeColliders();
    }

    protected override void OnDestroy() => ChangeColliders();

    internal void Push()
    {
        var it = Solid!.It;
        var settings = new Settings(IsKinematic, UseGravity, CollisionMode, Freeze, Mass, Drag, AngularDrag, SleepThreshold);
        if (settings != _applied) Apply(it, settings);
        Solid.Follow();

        if (IsKinematic)
        {
            var here = Solid.Pose;
            var goal = _goal ?? here;
            Velocity = (goal.Position - here.Position) / Clock.Step;
            AngularVelocity = Turn(here.Rotation, goal.Rotation) / Clock.Step;
        }
        else
        {
            if (_goal is { } goal)
            {
                Transform.Pose = goal;
                Solid.Follow();
                _goal = null;
            }
            Velocity += _gain;
            AngularVelocity += _spin;
            if (_twist != Vector3.Zero) AngularVelocity += (Vector3)JVector.Transform(_twist, it.Data.InverseInertiaWorld);
        }
        if (Velocity != _solvedVelocity) it.Velocity = _solvedVelocity = Velocity;
        if (AngularVelocity != _solvedSpin) it.AngularVelocity = _solvedSpin = AngularVelocity;
        _gain = _spin = _twist = Vector3.Zero;
    }

    internal void Pull()
    {
        var it = Solid!.It;
        if (!it.IsActive && IsSleeping) return;

        IsSleeping = !it.IsActive;
        if (IsKinematic)
        {
            if (_goal is { } goal) Solid.Lead(goal);
            _goal = null;
            return;
        }
        Solid.Lead(Solid.Pose);
        _solvedVelocity = Velocity = it.Velocity;
        _solvedSpin = AngularVelocity = it.AngularVelocity;
        if (AngularVelocity.LengthSquared() > MaxAngularVelocity * MaxAngularVelocity) AngularVelocity = AngularVelocity.Normal() * MaxAngularVelocity;
    }

    void Apply(RigidBody it, in Settings now)
    {
        _applied = now;
        it.MotionType = IsKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        it.AffectedByGravity = UseGravity;
        it.EnableCcd = CollisionMode != CollisionMode.Discrete;
        // Both sides name x, y and z in this order, first for the position, then for the rotation.
        it.AllowedMotion = MotionAxes.All & ~(MotionAxes)((int)Freeze >> 1);
        it.Damping = (Maths.Clamp01(Drag * Clock.Step), Maths.Clamp01(AngularDrag * Clock.Step));
        var slow = MathF.Sqrt(2 * SleepThreshold);
        it.DeactivationThreshold = (slow, slow);
        it.DeactivationTime = SleepThreshold > 0 ? TimeSpan.FromSeconds(0.5) : TimeSpan.MaxValue;
        if (Mass != it.Mass) Solid!.Weigh();
    }

    /// <summary>The way from one rotation to another as an axis with the angle for its length.</summary>
    internal static Vector3 Turn(Quaternion from, Quaternion to)
    {
        var turn = (to * from.Inverse()).Normal();
        if (turn.W < 0) turn = Quaternion.Negate(turn);
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        return axis.Normal() * 2 * MathF.Atan2(axis.Length(), turn.W);
    }

    void SetCenter(Vector3? center)
    {
        _givenCenter = center;
        if (Solid != null) Solid.GivenCenter = center;
    }

    void ChangeColliders()
    {
        if (Object == null) return;
        foreach (var collider in Object.GetAll<Collider>()) collider.Change();
    }
}
