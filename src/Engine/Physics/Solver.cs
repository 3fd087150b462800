using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>
/// Wraps the rigid-body library's world: steps bodies and joints, and reports solid contacts to <see cref="ContactTracker"/>.
/// </summary>
sealed class Solver : IBroadPhaseFilter, INarrowPhaseFilter
{
    // The library uses unmanaged memory. Only one game runs at a time, so a new solver disposes the previous world.
    static World? _lastWorld;
    static readonly PerGame<Solver> Current = new(() => new Solver());

    readonly TriangleEdgeCollisionFilter _edges = new();
    readonly List<Body> _bodies = [];
    readonly List<Joint> _joints = [];
    readonly List<Joint> _broken = [];

    Solver()
    {
        _lastWorld?.Dispose();
        _lastWorld = World = new World
        {
            // The default mode gives different results in each process.
            SolveMode = SolveMode.Deterministic,
            Gravity = Physics.Gravity,
            BroadPhaseFilter = this,
            NarrowPhaseFilter = this,
        };
    }

    public static Solver Instance => Current.Value;

    public World World { get; }

    public void Add(Body it) => _bodies.Add(it);
    public void Remove(Body it) => _bodies.Remove(it);
    public void Add(Joint it) => _joints.Add(it);
    public void Remove(Joint it) => _joints.Remove(it);

    /// <summary>Attaches a changed collider to its body's solver body, or to a static one of its own.</summary>
    public void SyncCollider(Collider collider)
    {
        var wanted = collider is { IsInWorld: true, IsSolid: true, Parts.Length: > 0 };
        var body = collider.Body?.SolverBody;
        if (collider.SolverBody is { } old && (!wanted || old.Body?.SolverBody != body))
        {
            if (old.Body == null) old.Destroy();
            else old.Remove(collider);
        }
        if (!wanted) return;
        if (collider.SolverBody == null) (body ?? new SolverBody(this, collider.Transform)).Add(collider);
        else collider.SolverBody.SyncCollider(collider);
        if (body == null) collider.SolverBody!.ReadTransform();
    }

    public void Step()
    {
        for (var i = 0; i < _bodies.Count; i++) _bodies[i].WriteToSolver();
        for (var i = 0; i < _joints.Count; i++) _joints[i].WriteToSolver();
        World.Step(Clock.Step, multiThread: false);
        for (var i = 0; i < _bodies.Count; i++) _bodies[i].ReadFromSolver();
    }

    /// <summary>Destroys the joints whose break limits the last step exceeded.</summary>
    public void BreakJoints()
    {
        foreach (var joint in _joints)
            if (joint.HasBroken()) _broken.Add(joint);
        foreach (var joint in _broken) joint.Destroy();
        foreach (var joint in _broken) joint.Broke?.Invoke(joint);
        _broken.Clear();
    }

    bool AreJoined(Body? a, Body? b)
    {
        foreach (var joint in _joints)
        {
            if (joint.EnableCollision || joint.Constraint == null) continue;
            if (joint.OwnBody == a && joint.ConnectedBody == b || joint.OwnBody == b && joint.ConnectedBody == a) return true;
        }
        return false;
    }

    bool IBroadPhaseFilter.Filter(IDynamicTreeProxy a, IDynamicTreeProxy b) =>
        OwnerOf((RigidBodyShape)a) is var x && OwnerOf((RigidBodyShape)b) is var y
        && Layers.Collide(x.Object.Layer, y.Object.Layer) && !x.Ignores(y) && !AreJoined(x.Body, y.Body);

    bool INarrowPhaseFilter.Filter(
        RigidBodyShape a, RigidBodyShape b, ref JVector pointA, ref JVector pointB, ref JVector normal, ref float depth)
    {
        if (!_edges.Filter(a, b, ref pointA, ref pointB, ref normal, ref depth)) return false;
        var relativeVelocity = b.RigidBody!.Velocity - a.RigidBody!.Velocity;
        ContactTracker.Instance.AddSolverContact(OwnerOf(a), OwnerOf(b), (Vector3)(pointA + pointB) / 2, normal, depth, relativeVelocity);
        return true;
    }

    static Collider OwnerOf(RigidBodyShape shape) => ((SolverBody)shape.RigidBody!.Tag!).OwnerOf(shape);
}
