namespace Game;

/// <summary>Finds a spot near a new mob's position that has ground and free room, and that no wall separates from it.</summary>
readonly struct SpawnSpotFinder(Mob mob, bool needsGround)
{
    const int AlternativeCount = 3;
    const float AlternativeDistanceMetres = 3;

    /// <summary>How far above and below a spot its ground may lie, and how high it must be free.</summary>
    const float ProbeHeightMetres = 3.5f;
    const float ClearanceMetres = 0.1f;

    /// <summary>Anything lower than this is uneven ground, not a wall.</summary>
    const float StepHeightMetres = 0.4f;

    Vector3 Origin => mob.Transform.Position;
    float Radius => mob.ColliderRadius;

    /// <summary>Tries the mob's own position, then three points around it. If none will do, returns its own position.</summary>
    public Vector3 Find()
    {
        if (TrySpot(Origin, out var spot)) return spot;
        var firstYaw = Rng.Range(0f, 360f);
        for (var i = 0; i < AlternativeCount; i++)
            if (TrySpot(Origin + Maths.Polar(firstYaw + i * 360f / AlternativeCount, AlternativeDistanceMetres), out spot)) return spot;
        return Origin;
    }

    bool TrySpot(Vector3 candidate, out Vector3 spot)
    {
        if (!TryGround(candidate, out spot)) return false;
        if (ObstacleAt(spot) is { } obstacle && (!TryGround(Beside(obstacle), out spot) || ObstacleAt(spot) != null)) return false;
        return !IsBehindWall(spot) && !IsInWall(spot);
    }

    bool TryGround(Vector3 point, out Vector3 ground)
    {
        ground = point;
        return !needsGround || MobUtils.TryFindGround(point, out ground, ProbeHeightMetres);
    }

    Collider? ObstacleAt(Vector3 spot)
    {
        var top = spot + Vector3.UnitY * (ProbeHeightMetres - Radius);
        // Unlike the usual sphere cast, this one reports a tall obstacle that it starts in.
        Physics.Sphere(top, Radius, -Vector3.UnitY, out var hit, ProbeHeightMetres - 2 * Radius, MobUtils.ObstacleLayerMask,
            QueryTriggers.Ignore);
        return hit.Collider;
    }

    /// <summary>The point just clear of an obstacle, on the side on which the mob wanted to appear.</summary>
    Vector3 Beside(Collider obstacle)
    {
        var bounds = obstacle.Bounds;
        var away = (Origin - bounds.Center).Flat().Normalized();
        var surface = obstacle.ClosestPoint(bounds.Center + away * bounds.Size.Length());
        return (surface + away * (Radius + ClearanceMetres)) with { Y = Origin.Y };
    }

    bool IsInWall(Vector3 spot)
    {
        Collider? wall = null;
        var centre = spot + Vector3.UnitY * MathF.Max(mob.ColliderCenter.Y, Radius + StepHeightMetres);
        return Physics.OverlapSphere(centre, Radius, new Span<Collider?>(ref wall), MobUtils.GroundLayerMask, QueryTriggers.Ignore) > 0;
    }

    bool IsBehindWall(Vector3 spot)
    {
        var offset = spot - Origin;
        // A rising ray would pass over a wall whose top was taken for ground.
        if (offset.Y > mob.ColliderCenter.Y) offset = offset.Flat();
        var direction = offset.Flat().Normalized() == Vector3.Zero ? Vector3.UnitX : offset.Normalized();
        return PhysicsUtils.RaycastNonAlloc(
            Origin + mob.ColliderCenter, direction, out _, offset.Length() + Radius, MobUtils.GroundLayerMask, QueryTriggers.Ignore);
    }
}
