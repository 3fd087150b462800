using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>Moves the bodies of a game and tells <see cref="ContactTracker"/> which solid colliders meet.</summary>
sealed class Solver : IBroadPhaseFilter, INarrowPhaseFilter
{
    // The library's memory is freed by hand; one game runs in a process at a time.
    static World? _last;
    static readonly PerGame<Solver> It = new(() => new Solver());

    readonly TriangleEdgeCollisionFilter _edges = new();
    readonly List<Body> _bodies = [];
    readonly List<Joint> _joints = [];
    readonly List<Joint> _broken = [];

    Solver()
    {
        _last?.Dispose();
        _last = World = new World
        {
            // The regular one ends differently in each process.
            SolveMode = SolveMode.Deterministic,
            Gravity = Physics.Gravity,
            BroadPhaseFilter = this,
            NarrowPhaseFilter = this,
        };
    }

    public static Solver Here => It.Value;

    public World World { get; }

    public void Add(Body it) => _bodies.Add(it);
    public void Remove(Body it) => _bodies.Remove(it);
    public void Add(Joint it) => _joints.Add(it);
    public void Remove(Joint it) => _joints.Remove(it);

    /// <summary>Gives a changed collider to its body or lets it stand by itself.</summary>
    public void Place(Collider it)
    {
        var wanted = it is { IsOn: true, IsSolid: true, Parts.Length: > 0 };
        var body = it.Body?.Solid;
        if (it.Solid is { } old && (!wanted || old.Body?.Solid != body))
        {
            if (old.Body == null) old.Leave();
            else old.Remove(it);
        }
        if (!wanted) return;
        if (it.Solid == null) (body ?? new SolverBody(this, it.Transform)).Add(it);
        else it.Solid.Check(it);
        if (body == null) it.Solid!.Follow();
    }

    public void Step()
    {
        for (var i = 0; i < _bodies.Count; i++) _bodies[i].Push();
        for (var i = 0; i < _joints.Count; i++) _joints[i].Push();
        World.Step(Clock.Step, multiThread: false);
        for (var i = 0; i < _bodies.Count; i++) _bodies[i].Pull();
    }

    /// <summary>Ends the joints that the last step was too much for.</summary>
    public void Break()
    {
        foreach (var joint in _joints)
            if (joint.HasBroken()) _broken.Add(joint);
        foreach (var joint in _broken) joint.Destroy();
        foreach (var joint in _broken) joint.Broke?.Invoke(joint);
        _broken.Clear();
    }

    bool AreTied(Body? a, Body? b)
    {
        foreach (var joint in _joints)
            if (!joint.EnableCollision && joint.Tie != null && (joint.OwnBody == a && joint.ConnectedBody == b || joint.OwnBody == b && joint.ConnectedBody == a)) return true;
        return false;
    }

    bool IBroadPhaseFilter.Filter(IDynamicTreeProxy a, IDynamicTreeProxy b) =>
        OwnerOf((RigidBodyShape)a) is var x && OwnerOf((RigidBodyShape)b) is var y
        && Layers.Meet(x.Object.Layer, y.Object.Layer) && !CollisionWorld.Here.IsIgnored(x, y) && !AreTied(x.Body, y.Body);

    bool INarrowPhaseFilter.Filter(RigidBodyShape a, RigidBodyShape b, ref JVector pointA, ref JVector pointB, ref JVector normal, ref float depth)
    {
        if (!_edges.Filter(a, b, ref pointA, ref pointB, ref normal, ref depth)) return false;
        ContactTracker.Here.Meet(OwnerOf(a), OwnerOf(b), (Vector3)(pointA + pointB) / 2, normal, depth, b.RigidBody!.Velocity - a.RigidBody!.Velocity);
        return true;
    }

    static Collider OwnerOf(RigidBodyShape shape) => ((SolverBody)shape.RigidBody!.Tag!).OwnerOf(shape);
}
