namespace Game;

/// <summary>Where one step over the ground ends: on the mesh, before walls or along them, and on a floor that is no higher than a step.</summary>
public static class GroundStep
{
    /// <summary>Slides and ways that are shorter than this, in metres, are none.</summary>
    const float LeastSlide = 0.005f, LeastWay = 0.003f;

    /// <summary>So far from a wall, in metres, it stays; and so far ahead ground is looked for where a step has a steep edge.</summary>
    const float WallGap = 0.005f, EdgeWidth = 0.2f;

    /// <summary>Above the highest step, so that none counts as a wall.</summary>
    const float Clearance = 0.1f;

    static readonly NavPath Path = new();

    /// <summary>Floors and walls for those who walk.</summary>
    internal static readonly PerGame<int> GroundLayers = new(() => Layers.Mask("Default", "PlayerMoveable"));

    /// <summary>The place that is reached, or the start when no way leads on. The walker's own collider, and what that ignores, is no wall.</summary>
    public static Vector3 From(Vector3 start, Vector3 goal, NavAgentType walker, Collider? own)
    {
        if (goal == start || OverMesh(start, goal, new NavFilter(NavMesh.AllAreas, walker.Id)) is not { } end) return start;

        var lift = LiftOf(walker);
        end = Slide(start + lift, end + lift, own) - lift;
        var way = (end - start).Flat();
        if (way.Length() < LeastWay || !FindFloor(end with { Y = start.Y }, out var floor)) return start;

        var footing = floor;
        if (IsSteep(floor) && (!FindFloor(start + way.Normal() * EdgeWidth, out footing) || IsSteep(footing))) return start;
        return MathF.Abs(footing.Point.Y - start.Y) < walker.StepHeight ? floor.Point : start;

        bool FindFloor(Vector3 place, out RayHit hit) =>
            PhysicsUtils.RaycastNonAlloc(place + lift, -Vector3.UnitY, out hit, 2 * lift.Y, GroundLayers.Value, QueryTriggers.Ignore, own);
        bool IsSteep(in RayHit hit) => MathF.Abs(hit.Normal.Y) <= MathF.Cos(walker.Slope * Maths.Rad);
    }

    /// <summary>Whether a wall stands between two places on the ground.</summary>
    public static bool IsBarred(Vector3 start, Vector3 end, NavAgentType walker, Collider? own)
    {
        var lift = LiftOf(walker);
        return PhysicsUtils.LinecastNonAlloc(start + lift, end + lift, out _, GroundLayers.Value, QueryTriggers.Ignore, own);
    }

    static Vector3 LiftOf(NavAgentType walker) => Vector3.UnitY * (walker.StepHeight + Clearance);

    /// <summary>None without mesh under the start.</summary>
    static Vector3? OverMesh(Vector3 start, Vector3 goal, NavFilter filter)
    {
        // The mesh runs a little under or over steps, and on a slope the ground nearest to a place above it lies aside.
        if (NavMeshUtils.HasNavMesh(start, out var under, filter)) goal.Y = under.Position.Y;
        if (NavMeshUtils.IsReachable(start, goal, filter, Path)) return Path.Corners[^1];
        if (!NavMesh.Ray(start, goal, filter, out var edge)) return NavMeshUtils.HasNavMesh(start, out _, filter) ? goal : null;

        var slid = edge.Position + Along(edge.Normal, goal - edge.Position);
        return NavMesh.Ray(start, slid, filter, out edge) ? edge.Position : slid;
    }

    static Vector3 Slide(Vector3 start, Vector3 goal, Collider? own)
    {
        if (!MeetsWall(goal, out var wall, out var normal)) return goal;
        var slid = wall + Along(normal, goal - wall);
        return MeetsWall(slid, out wall, out _) ? wall : slid;

        bool MeetsWall(Vector3 end, out Vector3 before, out Vector3 normal)
        {
            var meets = PhysicsUtils.LinecastNonAlloc(start, end, out var hit, GroundLayers.Value, QueryTriggers.Ignore, own);
            before = hit.Point + hit.Normal.Flat().Normal() * WallGap;
            normal = hit.Normal;
            return meets;
        }
    }

    /// <summary>What is left of a way along a wall, seen from above.</summary>
    static Vector3 Along(Vector3 normal, Vector3 way)
    {
        var slide = Maths.ProjectOnPlane(way.Flat(), normal.Flat());
        return slide.Length() > LeastSlide ? slide : Vector3.Zero;
    }
}
