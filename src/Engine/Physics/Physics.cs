namespace Engine;

/// <summary>Whether a cast meets triggers. As the game is set, it does not.</summary>
public enum QueryTriggers { UseGlobal, Ignore, Collide }

/// <summary>What a cast met. Without a collider it met nothing.</summary>
public record struct RayHit(Collider? Collider, Vector3 Point, Vector3 Normal, float Distance)
{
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
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) => 0;

    public static bool Ray(Vector3 from, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null)
    {
        hit = default;
        return false;
    }

    public static bool Line(Vector3 from, Vector3 to, out RayHit hit,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) =>
        Ray(from, to - from, out hit, (to - from).Length(), mask, triggers, source);

    public static int SphereAll(Vector3 from, float radius, Vector3 direction, float distance, Span<RayHit> hits,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) => 0;

    public static bool Sphere(Vector3 from, float radius, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null)
    {
        hit = default;
        return false;
    }

    public static int CapsuleAll(Vector3 from1, Vector3 from2, float radius, Vector3 direction, float distance, Span<RayHit> hits,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) => 0;

    public static int OverlapSphere(Vector3 center, float radius, Span<Collider?> found,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) => 0;

    public static int OverlapBox(Vector3 center, Vector3 halfSize, Quaternion rotation, Span<Collider?> found,
        int mask = DefaultMask, QueryTriggers triggers = default, Collider? source = null) => 0;

    /// <summary>Whether two colliders overlap, and the way that takes a out of b.</summary>
    public static bool Penetration(Collider a, Collider b, out Vector3 direction, out float depth)
    {
        (direction, depth) = (Vector3.Zero, 0);
        return false;
    }

    /// <summary>Lets two colliders pass through each other, until it is taken back.</summary>
    public static void IgnorePair(Collider a, Collider b, bool ignore = true) { }
    public static bool IsPairIgnored(Collider a, Collider b) => false;

    internal static void Simulate() { }
}
