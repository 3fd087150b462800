using Jitter2;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>
/// What a joint holds in one step: directions along which or about which the two bodies are driven,
/// each stiff or springy and with its largest force. The solver weighs them together with all contacts.
/// </summary>
sealed unsafe class JointConstraint : Jitter2.Dynamics.Constraints.Constraint
{
    /// <summary>The share of an error that a stiff direction takes back in one step.</summary>
    const float Correction = 0.2f;

    struct Row
    {
        public Vector3 Along, Turn1, Turn2;
        public float Weight, Bias, Softness, Most, Impulse;
        public bool OnlyPulls;
    }

    static readonly PerGame<Dictionary<ulong, JointConstraint>> All = new(() => []);
    static readonly uint Id = RegisterFullConstraint(&Prepare, &Iterate);

    readonly Row[] _rows = new Row[12];
    int _count;
    ulong _id;
    Vector3 _point1, _point2, _arm1, _arm2;
    Vector3 _mass1, _mass2;
    JSymmetricMatrix _inertia1, _inertia2;

    /// <summary>What it took to hold the bodies in the last step.</summary>
    public float Force { get; private set; }
    public float Torque { get; private set; }

    /// <summary>How far the second point lies from the first.</summary>
    public Vector3 Gap => _point2 - _point1;

    public static JointConstraint Make(RigidBody one, RigidBody two)
    {
        var tie = one.World.CreateConstraint<JointConstraint>(one, two);
        tie._id = tie.Handle.Data.ConstraintId;
        All.Value.Add(tie._id, tie);
        return tie;
    }

    protected override void Create() => DispatchId = Id;

    /// <summary>Ends it, unless it went with one of its bodies.</summary>
    public void Leave()
    {
        All.Value.Remove(_id);
        if (IsValid) Body1.World.Remove(this);
    }

    /// <summary>Starts a new list. Both points are in the world; a larger mass scale makes a body give way more.</summary>
    public void Begin(Vector3 point1, Vector3 point2, float massScale1, float massScale2)
    {
        ref var one = ref Body1.Data;
        ref var two = ref Body2.Data;
        _point1 = point1;
        _point2 = point2;
        _arm1 = point1 - (Vector3)one.Position;
        _arm2 = point2 - (Vector3)two.Position;
        _mass1 = (Vector3)one.InverseMassVector * massScale1;
        _mass2 = (Vector3)two.InverseMassVector * massScale2;
        _inertia1 = one.InverseInertiaWorld * massScale1;
        _inertia2 = two.InverseInertiaWorld * massScale2;
        _count = 0;
    }

    /// <summary>Drives the second point along a direction until the error is gone.</summary>
    public void Move(Vector3 along, float error, JointDrive drive, float speed = 0, bool onlyPulls = false) =>
        Add(along, Vector3.Cross(_arm1, along), Vector3.Cross(_arm2, along), error, drive, speed, onlyPulls);

    /// <summary>Drives the second body about an axis until the error, in radians, is gone.</summary>
    public void Turn(Vector3 about, float error, JointDrive drive, bool onlyPulls = false) =>
        Add(Vector3.Zero, about, about, error, drive, 0, onlyPulls);

    void Add(Vector3 along, Vector3 turn1, Vector3 turn2, float error, JointDrive drive, float speed, bool onlyPulls)
    {
        if (drive is { Spring: 0, Damper: 0 }) return;

        var give = Vector3.Dot(along * along, _mass1 + _mass2)
            + Vector3.Dot(turn1, Times(_inertia1, turn1)) + Vector3.Dot(turn2, Times(_inertia2, turn2));
        if (give <= 0) return;

        // A spring that takes its own effect into account stays calm however stiff it is.
        var isStiff = float.IsPositiveInfinity(drive.Spring);
        var grip = drive.Damper + Clock.Step * drive.Spring;
        var softness = isStiff ? 0 : 1 / (Clock.Step * grip);
        ref var row = ref _rows[_count++];
        row = new Row
        {
            Along = along,
            Turn1 = turn1,
            Turn2 = turn2,
            Weight = 1 / (give + softness),
            Softness = softness,
            Bias = (isStiff ? error * Correction / Clock.Step : error * drive.Spring / grip) - speed,
            Most = drive.MaxForce * Clock.Step,
            Impulse = onlyPulls ? 0 : row.Impulse,
            OnlyPulls = onlyPulls,
        };
    }

    static void Prepare(ref ConstraintData data, in TimeStep step)
    {
        var tie = All.Value[data.ConstraintId];
        for (var i = 0; i < tie._count; i++) tie.Give(tie._rows[i], tie._rows[i].Impulse, ref data);
    }

    static void Iterate(ref ConstraintData data, in TimeStep step)
    {
        var tie = All.Value[data.ConstraintId];
        ref var one = ref data.Body1.Data;
        ref var two = ref data.Body2.Data;
        for (var i = 0; i < tie._count; i++)
        {
            ref var row = ref tie._rows[i];
            var speed = Vector3.Dot(row.Along, (Vector3)two.Velocity - (Vector3)one.Velocity)
                + Vector3.Dot(row.Turn2, two.AngularVelocity) - Vector3.Dot(row.Turn1, one.AngularVelocity);
            var impulse = row.Impulse - row.Weight * (speed + row.Bias + row.Softness * row.Impulse);
            impulse = Math.Clamp(impulse, -row.Most, row.OnlyPulls ? 0 : row.Most);
            tie.Give(row, impulse - row.Impulse, ref data);
            row.Impulse = impulse;
        }
    }

    void Give(in Row row, float impulse, ref ConstraintData data)
    {
        ref var one = ref data.Body1.Data;
        ref var two = ref data.Body2.Data;
        one.Velocity -= (JVector)(row.Along * _mass1 * impulse);
        one.AngularVelocity -= (JVector)(Times(_inertia1, row.Turn1) * impulse);
        two.Velocity += (JVector)(row.Along * _mass2 * impulse);
        two.AngularVelocity += (JVector)(Times(_inertia2, row.Turn2) * impulse);
    }

    /// <summary>Reads what the step has taken.</summary>
    public void End()
    {
        Vector3 force = default, torque = default;
        for (var i = 0; i < _count; i++)
        {
            ref var row = ref _rows[i];
            if (row.Along != Vector3.Zero) force += row.Along * row.Impulse;
            else torque += row.Turn1 * row.Impulse;
        }
        Force = force.Length() / Clock.Step;
        Torque = torque.Length() / Clock.Step;
    }

    static Vector3 Times(in JSymmetricMatrix m, Vector3 v) => JVector.Transform(v, m);
}
