namespace Engine;

/// <summary>Whether a cast meets triggers. As the game is set, it does not.</summary>
public enum QueryTriggers { UseGlobal, Ignore, Collide }

/// <summary>What a cast met. Without a collider it met nothing.</summary>
public struct RayHit
{
    public Collider? Collider;

    /// <summary>Where it met it; nowhere of use when the cast began inside.</summary>
    public Vector3 Point;
    public Vector3 Normal;
    public float Distance;

    public readonly Body? Body => Collider?.Body;
}

/// <summary>
/// Casts and overlaps over all colliders as they stand at the moment of the call. The plural ones write all hits, unsorted,
/// one for each collider, and give their number; the others give the nearest.
/// A source leaves out its own body's colliders and those that ignore it.
/// </summary>
public static class Physics
{
    public static Vector3 Gravity => new(0, -9.81f, 0);

    /// <summary>Every layer but the one that casts pass by.</summary>
    public const int DefaultMask = ~(1 << Layers.IgnoreCasts);

    public static int RayAll(Vector3 from, Vector3 direction, float distance, Span<RayHit> hits,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) =>
        SphereAll(from, 0, direction, distance, hits, mask, triggers, source);

    public static bool Ray(Vector3 from, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) =>
        Sphere(from, 0, direction, out hit, distance, mask, triggers, source);

    public static int SphereAll(Vector3 from, float radius, Vector3 direction, float distance, Span<RayHit> hits,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) =>
        CollisionWorld.Here.Cast(Shape.Round(from, radius, 0, Quaternion.Identity), direction, distance, hits, nearest: false, new Filter(mask, triggers, source));

    public static bool Sphere(Vector3 from, float radius, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null)
    {
        hit = default;
        var probe = Shape.Round(from, radius, 0, Quaternion.Identity);
        return CollisionWorld.Here.Cast(probe, direction, distance, new Span<RayHit>(ref hit), nearest: true, new Filter(mask, triggers, source)) > 0;
    }

    /// <summary>The two points are the middles of the capsule's caps.</summary>
    public static int CapsuleAll(Vector3 from1, Vector3 from2, float radius, Vector3 direction, float distance, Span<RayHit> hits,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null)
    {
        var way = from2 - from1;
        var probe = Shape.Round((from1 + from2) / 2, radius, way.Length() / 2, Maths.FromTo(Vector3.UnitY, way));
        return CollisionWorld.Here.Cast(probe, direction, distance, hits, nearest: false, new Filter(mask, triggers, source));
    }

    public static int OverlapSphere(Vector3 center, float radius, Span<Collider?> found,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) =>
        CollisionWorld.Here.Overlap(Shape.Round(center, radius, 0, Quaternion.Identity), found, new Filter(mask, triggers, source));

    public static int OverlapBox(Vector3 center, Vector3 halfSize, Quaternion rotation, Span<Collider?> found,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) =>
        CollisionWorld.Here.Overlap(Shape.Box(center, halfSize, rotation), found, new Filter(mask, triggers, source));

    /// <summary>Whether two colliders overlap, and the way that takes a out of b.</summary>
    public static bool Penetration(Collider a, Collider b, out Vector3 direction, out float depth) =>
        ContactTracker.Penetrate(a, b, out _, out direction, out depth);

    /// <summary>Lets two colliders pass through each other, until it is taken back.</summary>
    public static void IgnorePair(Collider a, Collider b, bool ignore = true) => CollisionWorld.Here.Ignore(a, b, ignore);
    public static bool IsPairIgnored(Collider a, Collider b) => CollisionWorld.Here.IsIgnored(a, b);

    /// <summary>One step of the world: what the game has written goes in, bodies move, and who touches whom is told.</summary>
    internal static void Simulate()
    {
        var space = CollisionWorld.Here;
        space.Settle();
        foreach (var changed in space.Changed) Solver.Here.Place(changed);
        Solver.Here.Step();
        space.Settle();
        ContactTracker.Here.Update();
        Solver.Here.Break();
    }
}
