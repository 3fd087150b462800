namespace Engine;

/// <summary>Whether a query hits triggers. The global default ignores them.</summary>
public enum QueryTriggers { UseGlobal, Ignore, Collide }

/// <summary>The result of a cast. The collider is null if nothing was hit.</summary>
public struct RayHit
{
    public Collider? Collider;

    /// <summary>The hit point; meaningless if the cast started overlapping the collider.</summary>
    public Vector3 Point;
    public Vector3 Normal;
    public float Distance;

    public readonly Body? Body => Collider?.Body;
}

/// <summary>
/// Casts and overlap queries against the colliders' current poses. The <c>All</c> and <c>Overlap</c> methods write one unsorted result
/// per collider and return the count; the others find the nearest hit.
/// A <c>source</c> collider excludes itself, the other colliders of its body and those it ignores.
/// </summary>
public static class Physics
{
    public static Vector3 Gravity => new(0, -9.81f, 0);

    /// <summary>Every layer except <see cref="Layers.IgnoreCasts"/>.</summary>
    public const int DefaultMask = ~(1 << Layers.IgnoreCasts);

    public static int RayAll(Vector3 from, Vector3 direction, float distance, Span<RayHit> hits,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) =>
        SphereAll(from, radius: 0, direction, distance, hits, mask, triggers, source);

    public static bool Ray(Vector3 from, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) =>
        Sphere(from, radius: 0, direction, out hit, distance, mask, triggers, source);

    public static int SphereAll(Vector3 from, float radius, Vector3 direction, float distance, Span<RayHit> hits,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null)
    {
        var probe = Shape.Sphere(from, radius);
        return CollisionWorld.Instance.Cast(probe, direction, distance, hits, nearest: false, new QueryFilter(mask, triggers, source));
    }

    public static bool Sphere(Vector3 from, float radius, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null)
    {
        hit = default;
        var probe = Shape.Sphere(from, radius);
        var filter = new QueryFilter(mask, triggers, source);
        return CollisionWorld.Instance.Cast(probe, direction, distance, new Span<RayHit>(ref hit), nearest: true, filter) > 0;
    }

    /// <summary>The two points are the centres of the capsule's caps.</summary>
    public static int CapsuleAll(Vector3 from1, Vector3 from2, float radius, Vector3 direction, float distance, Span<RayHit> hits,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null)
    {
        var axis = from2 - from1;
        var probe = Shape.Capsule((from1 + from2) / 2, radius, axis.Length() / 2, Maths.FromTo(Vector3.UnitY, axis));
        return CollisionWorld.Instance.Cast(probe, direction, distance, hits, nearest: false, new QueryFilter(mask, triggers, source));
    }

    public static int OverlapSphere(Vector3 center, float radius, Span<Collider?> found,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) =>
        CollisionWorld.Instance.Overlap(Shape.Sphere(center, radius), found, new QueryFilter(mask, triggers, source));

    public static int OverlapBox(Vector3 center, Vector3 halfSize, Quaternion rotation, Span<Collider?> found,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) =>
        CollisionWorld.Instance.Overlap(Shape.Box(center, halfSize, rotation), found, new QueryFilter(mask, triggers, source));

    /// <summary>Returns whether two colliders overlap, with the direction and distance that move a out of b.</summary>
    public static bool Penetration(Collider a, Collider b, out Vector3 direction, out float depth) =>
        ContactTracker.Penetrate(a, b, out _, out direction, out depth);

    /// <summary>Disables or re-enables collisions between two colliders.</summary>
    public static void IgnorePair(Collider a, Collider b, bool ignore = true) => a.Ignore(b, ignore);
    public static bool IsPairIgnored(Collider a, Collider b) => a.Ignores(b);

    /// <summary>One physics step: applies changed colliders, runs the solver, raises contact callbacks and breaks joints.</summary>
    internal static void Simulate()
    {
        var world = CollisionWorld.Instance;
        world.SyncTrees();
        foreach (var changed in world.Changed) Solver.Instance.SyncCollider(changed);
        Solver.Instance.Step();
        world.SyncTrees();
        ContactTracker.Instance.Update();
        Solver.Instance.BreakJoints();
    }
}
