namespace Game;

/// <summary>
/// Resolves one frame of walking: stays on the navigation mesh, slides along walls and snaps to the floor within step height.
/// </summary>
public static class GroundMovement
{
    // Shorter slides and moves are dropped.
    const float MinSlideMetres = 0.005f;
    const float MinMoveMetres = 0.003f;

    /// <summary>The skin width kept from walls.</summary>
    const float WallGapMetres = 0.005f;

    /// <summary>How far ahead to probe for walkable floor when the move ends on the steep edge of a step, or over a crack.</summary>
    const float EdgeProbeMetres = 0.2f;

    /// <summary>Wall casts run this far above the step height, so that steps do not count as walls.</summary>
    const float ClearanceMetres = 0.1f;

    /// <summary>The navigation mesh joins floors that are exactly one step apart, so walking must too.</summary>
    const float StepToleranceMetres = 0.015f;

    static readonly NavPath Path = new();

    /// <summary>The layers of floors and walls.</summary>
    internal static readonly PerGame<int> GroundLayers = new(() => Layers.Mask("Default", "PlayerMoveable"));

    /// <summary>
    /// Returns the position reached, or the start if the move is blocked. The walker's own collider, and the colliders that it ignores,
    /// do not block.
    /// </summary>
    public static Vector3 Move(Vector3 start, Vector3 goal, NavAgentType walker, Collider? ownCollider)
    {
        if (goal == start || MoveOnNavMesh(start, goal, new NavFilter(NavMesh.AllAreas, walker.Id)) is not { } end) return start;

        var lift = CastOffset(walker);
        end = Slide(start + lift, end + lift, ownCollider) - lift;
        var move = (end - start).Flat();
        if (move.Length() < MinMoveMetres) return start;

        end.Y = start.Y;
        var hasFloor = FindFloor(end, out var floor);
        var footing = floor;
        if ((!hasFloor || IsSteep(floor)) && (!FindFloor(start + move.Normalized() * EdgeProbeMetres, out footing) || IsSteep(footing)))
            return start;
        if (MathF.Abs(footing.Point.Y - start.Y) > walker.StepHeight + StepToleranceMetres) return start;
        return hasFloor ? floor.Point : end;

        bool FindFloor(Vector3 position, out RayHit hit) => PhysicsUtils.RaycastNonAlloc(
            position + lift, -Vector3.UnitY, out hit, 2 * lift.Y, GroundLayers.Value, QueryTriggers.Ignore, ownCollider);
        bool IsSteep(in RayHit hit) => MathF.Abs(hit.Normal.Y) <= MathF.Cos(walker.MaxSlopeDegrees * Maths.DegToRad);
    }

    /// <summary>Returns whether a wall stands between two positions on the ground.</summary>
    public static bool IsBlocked(Vector3 start, Vector3 end, NavAgentType walker, Collider? ownCollider)
    {
        var lift = CastOffset(walker);
        return PhysicsUtils.LinecastNonAlloc(start + lift, end + lift, out _, GroundLayers.Value, QueryTriggers.Ignore, ownCollider);
    }

    static Vector3 CastOffset(NavAgentType walker) => Vector3.UnitY * (walker.StepHeight + ClearanceMetres);

    /// <summary>Clamps the move to the navigation mesh, sliding along its edges. Returns null if the start is off the mesh.</summary>
    static Vector3? MoveOnNavMesh(Vector3 start, Vector3 goal, NavFilter filter)
    {
        // Use the mesh's height: it differs slightly from that of steps, and on a slope the nearest point to a
        // raised goal lies to the side.
        if (NavMeshUtils.HasNavMesh(start, out var under, filter)) goal.Y = under.Position.Y;
        if (NavMeshUtils.IsReachable(start, goal, filter, Path)) return Path.Corners[^1];
        if (!NavMesh.Ray(start, goal, filter, out var edge)) return NavMeshUtils.HasNavMesh(start, out _, filter) ? goal : null;

        var slid = edge.Position + ProjectOnWall(edge.Normal, goal - edge.Position);
        return NavMesh.Ray(start, slid, filter, out edge) ? edge.Position : slid;
    }

    static Vector3 Slide(Vector3 start, Vector3 goal, Collider? ownCollider)
    {
        if (!MeetsWall(goal, out var wall, out var normal)) return goal;
        var slid = wall + ProjectOnWall(normal, goal - wall);
        return MeetsWall(slid, out wall, out _) ? wall : slid;

        bool MeetsWall(Vector3 end, out Vector3 before, out Vector3 normal)
        {
            var meets = PhysicsUtils.LinecastNonAlloc(start, end, out var hit, GroundLayers.Value, QueryTriggers.Ignore, ownCollider);
            before = hit.Point + hit.Normal.Flat().Normalized() * WallGapMetres;
            normal = hit.Normal;
            return meets;
        }
    }

    /// <summary>Projects a move onto a wall in the horizontal plane.</summary>
    static Vector3 ProjectOnWall(Vector3 normal, Vector3 move)
    {
        var slide = Maths.ProjectOnPlane(move.Flat(), normal.Flat());
        return slide.Length() > MinSlideMetres ? slide : Vector3.Zero;
    }
}
