namespace Game;

/// <summary>Steering, braking and clearance tests for mobs.</summary>
public static class MobUtils
{
    public enum CalcPathTargetResult { Success, Overrun, Failure }

    /// <summary>Path corners within 10 cm count as passed, and a goal within 1 cm as reached.</summary>
    public const float PassedSqrDistance = 0.01f, OverrunSqrDistance = 0.0001f;

    static readonly PerGame<int> Obstacles =
        new(static () => Layers.Mask("SpiritObject", "Pointable", "Boss", "BossGimmick", "Player", "Partner", "Fetters"));

    /// <summary>The layers of things that take up the room a mob needs to stand.</summary>
    public static int ObstacleLayerMask => Obstacles.Value;
    public static int GroundLayerMask => 1 << Const.LayerDefault;

    /// <summary>Finds the next point to steer to. Without a path that is the mesh edge on the straight line to the target.</summary>
    public static CalcPathTargetResult CalculatePathTarget(Vector3 ownerPos, Vector3 targetPos, NavPath navMeshPath, out Vector3 result)
    {
        if (!NavMesh.Path(ownerPos, targetPos, NavMesh.AllAreas, navMeshPath))
        {
            var isBlocked = NavMesh.Ray(ownerPos, targetPos, NavMesh.AllAreas, out var edge) && edge.Mask != 0;
            result = isBlocked ? edge.Position : ownerPos;
            return isBlocked ? CalcPathTargetResult.Success : CalcPathTargetResult.Failure;
        }

        // The first corner is the mob's own position, so the last one decides whether it has arrived.
        var corners = navMeshPath.Corners;
        foreach (var corner in corners)
        {
            result = corner;
            if (MathUtils.SqrMagnitudeXZ(ownerPos, corner) >= PassedSqrDistance) return CalcPathTargetResult.Success;
        }
        var isOverrun = MathUtils.SqrMagnitudeXZ(ownerPos, corners[^1]) < OverrunSqrDistance;
        result = isOverrun ? ownerPos : corners[^1];
        return isOverrun ? CalcPathTargetResult.Overrun : CalcPathTargetResult.Success;
    }

    /// <summary>Ramps a fraction of full speed, which eases out near the target. Returns false if it is unchanged.</summary>
    public static bool UpdateMobAccelerationRate(out float returnAccelerationRate, Vector3 mobPosition, Vector3 targetPosition,
        float currentAccelerationRate, float deceleratingDistance, float accelerationSpeed)
    {
        var closeness = 1 - Maths.Clamp01((targetPosition - mobPosition).Flat().Length() / deceleratingDistance);
        var goal = 1 - closeness * closeness;
        returnAccelerationRate = Maths.MoveTowards(currentAccelerationRate, goal, Clock.Delta * accelerationSpeed);
        return goal != currentAccelerationRate;
    }

    /// <summary>Finds a point behind the mob that has ground, and no mesh edge or obstacle before it.</summary>
    public static bool IsThereBackStepSpace(Transform mobTransform, out Vector3 movingPoint, float backStepDistance,
        float backStepAnimMovementRange, float minimumBackStepDistance, Vector3 colliderCenter, float colliderRadius)
    {
        var position = mobTransform.Position;
        var forward = mobTransform.Forward;
        var farthest = position - forward * (backStepDistance + backStepAnimMovementRange);
        if (NavMesh.Ray(position, farthest, NavMesh.AllAreas, out var edge)) farthest = edge.Position;
        var point = farthest + forward * backStepAnimMovementRange;

        var direction = (point - position).Normalized();
        var reach = 2 * colliderRadius + Vector3.Distance(position, point);
        var origin = position + colliderCenter - direction;
        if (PhysicsUtils.SphereCastNonAlloc(origin, colliderRadius, direction, out var hit, reach, ObstacleLayerMask))
            point = hit.Point - direction;

        // An edge or obstacle right behind the mob puts the point in front of it.
        return TryFindGround(point, out movingPoint) && Vector3.Dot(position - movingPoint, forward) > 0
            && Vector3.Distance(position, movingPoint) > minimumBackStepDistance;
    }

    /// <summary>Finds the ground within <paramref name="range"/> metres above or below a point. Without any, gives the point.</summary>
    public static bool TryFindGround(Vector3 point, out Vector3 ground, float range = 1)
    {
        var isFound = PhysicsUtils.RaycastNonAlloc(
            point + Vector3.UnitY * range, -Vector3.UnitY, out var hit, 2 * range, GroundLayerMask, QueryTriggers.Ignore);
        ground = isFound ? hit.Point : point;
        return isFound;
    }
}
