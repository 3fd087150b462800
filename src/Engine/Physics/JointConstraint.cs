using Jitter2;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>
/// A joint's sequential-impulse constraint. Each step the joint adds linear and angular rows, rigid or springy and with a force limit,
/// which the solver iterates together with the contacts.
/// </summary>
sealed unsafe class JointConstraint : Jitter2.Dynamics.Constraints.Constraint
{
    /// <summary>The fraction of a rigid row's position error that is corrected per step.</summary>
    const float BaumgarteFactor = 0.2f;

    struct Row
    {
        public Vector3 Linear, Angular1, Angular2;
        public float EffectiveMass, Bias, Softness, MaxImpulse, Impulse;
        public bool OnlyPulls;
    }

    static readonly PerGame<Dictionary<ulong, JointConstraint>> All = new(() => []);
    static readonly uint Id = RegisterFullConstraint(&Prepare, &Iterate);

    readonly Row[] _rows = new Row[12];
    int _count;
    ulong _id;
    Vector3 _point1, _point2, _arm1, _arm2;
    Vector3 _inverseMass1, _inverseMass2;
    JSymmetricMatrix _inverseInertia1, _inverseInertia2;

    /// <summary>The constraint force of the last step.</summary>
    public float Force { get; private set; }
    public float Torque { get; private set; }

    /// <summary>The vector from the first anchor to the second.</summary>
    public Vector3 Separation => _point2 - _point1;

    public static JointConstraint Connect(RigidBody body1, RigidBody body2)
    {
        var constraint = body1.World.CreateConstraint<JointConstraint>(body1, body2);
        constraint._id = constraint.Handle.Data.ConstraintId;
        All.Value.Add(constraint._id, constraint);
        return constraint;
    }

    protected override void Create() => DispatchId = Id;

    /// <summary>Removes the constraint from the solver, unless it was already removed with one of its bodies.</summary>
    public void Remove()
    {
        All.Value.Remove(_id);
        if (IsValid) Body1.World.Remove(this);
    }

    /// <summary>Clears the rows for a new step. Both anchors are in world space; the scales multiply the inverse masses.</summary>
    public void Begin(Vector3 point1, Vector3 point2, float massScale1, float massScale2)
    {
        ref var body1 = ref Body1.Data;
        ref var body2 = ref Body2.Data;
        _point1 = point1;
        _point2 = point2;
        _arm1 = point1 - (Vector3)body1.Position;
        _arm2 = point2 - (Vector3)body2.Position;
        _inverseMass1 = (Vector3)body1.InverseMassVector * massScale1;
        _inverseMass2 = (Vector3)body2.InverseMassVector * massScale2;
        _inverseInertia1 = body1.InverseInertiaWorld * massScale1;
        _inverseInertia2 = body2.InverseInertiaWorld * massScale2;
        _count = 0;
    }

    /// <summary>Adds a row that drives the anchors' separation along an axis until the error is 0.</summary>
    public void AddLinearRow(Vector3 linear, float error, JointDrive drive, float speed = 0, bool onlyPulls = false) =>
        AddRow(linear, Vector3.Cross(_arm1, linear), Vector3.Cross(_arm2, linear), error, drive, speed, onlyPulls);

    /// <summary>Adds a row that drives the relative rotation about an axis until the error, in radians, is 0.</summary>
    public void AddAngularRow(Vector3 axis, float error, JointDrive drive, bool onlyPulls = false) =>
        AddRow(Vector3.Zero, axis, axis, error, drive, speed: 0, onlyPulls);

    void AddRow(Vector3 linear, Vector3 angular1, Vector3 angular2, float error, JointDrive drive, float speed, bool onlyPulls)
    {
        if (drive is { Spring: 0, Damper: 0 }) return;

        var inverseEffectiveMass = Vector3.Dot(linear * linear, _inverseMass1 + _inverseMass2)
            + Vector3.Dot(angular1, Multiply(_inverseInertia1, angular1)) + Vector3.Dot(angular2, Multiply(_inverseInertia2, angular2));
        if (inverseEffectiveMass <= 0) return;

        // Implicit spring (soft constraint): stable at any stiffness.
        var isStiff = float.IsPositiveInfinity(drive.Spring);
        var damping = drive.Damper + Clock.Step * drive.Spring;
        var softness = isStiff ? 0 : 1 / (Clock.Step * damping);
        ref var row = ref _rows[_count++];
        row = new Row
        {
            Linear = linear,
            Angular1 = angular1,
            Angular2 = angular2,
            EffectiveMass = 1 / (inverseEffectiveMass + softness),
            Softness = softness,
            Bias = (isStiff ? error * BaumgarteFactor / Clock.Step : error * drive.Spring / damping) - speed,
            MaxImpulse = drive.MaxForce * Clock.Step,
            Impulse = onlyPulls ? 0 : row.Impulse,
            OnlyPulls = onlyPulls,
        };
    }

    static void Prepare(ref ConstraintData data, in TimeStep step)
    {
        var constraint = All.Value[data.ConstraintId];
        // Warm start with the previous step's impulses.
        for (var i = 0; i < constraint._count; i++) constraint.ApplyImpulse(constraint._rows[i], constraint._rows[i].Impulse, ref data);
    }

    static void Iterate(ref ConstraintData data, in TimeStep step)
    {
        var constraint = All.Value[data.ConstraintId];
        ref var body1 = ref data.Body1.Data;
        ref var body2 = ref data.Body2.Data;
        for (var i = 0; i < constraint._count; i++)
        {
            ref var row = ref constraint._rows[i];
            var speed = Vector3.Dot(row.Linear, (Vector3)body2.Velocity - (Vector3)body1.Velocity)
                + Vector3.Dot(row.Angular2, body2.AngularVelocity) - Vector3.Dot(row.Angular1, body1.AngularVelocity);
            var impulse = row.Impulse - row.EffectiveMass * (speed + row.Bias + row.Softness * row.Impulse);
            impulse = Math.Clamp(impulse, -row.MaxImpulse, row.OnlyPulls ? 0 : row.MaxImpulse);
            constraint.ApplyImpulse(row, impulse - row.Impulse, ref data);
            row.Impulse = impulse;
        }
    }

    void ApplyImpulse(in Row row, float impulse, ref ConstraintData data)
    {
        ref var body1 = ref data.Body1.Data;
        ref var body2 = ref data.Body2.Data;
        body1.Velocity -= (JVector)(row.Linear * _inverseMass1 * impulse);
        body1.AngularVelocity -= (JVector)(Multiply(_inverseInertia1, row.Angular1) * impulse);
        body2.Velocity += (JVector)(row.Linear * _inverseMass2 * impulse);
        body2.AngularVelocity += (JVector)(Multiply(_inverseInertia2, row.Angular2) * impulse);
    }

    /// <summary>Computes <see cref="Force"/> and <see cref="Torque"/> from the impulses of the last step.</summary>
    public void MeasureForces()
    {
        Vector3 force = default, torque = default;
        for (var i = 0; i < _count; i++)
        {
            ref var row = ref _rows[i];
            if (row.Linear != Vector3.Zero) force += row.Linear * row.Impulse;
            else torque += row.Angular1 * row.Impulse;
        }
        Force = force.Length() / Clock.Step;
        Torque = torque.Length() / Clock.Step;
    }

    static Vector3 Multiply(in JSymmetricMatrix m, Vector3 v) => JVector.Transform(v, m);
}
