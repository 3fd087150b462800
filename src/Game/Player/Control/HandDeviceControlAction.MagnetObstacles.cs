namespace Game;

// Magnet: obstacle avoidance. Rests the held object against walls and lifts it over steps.
public sealed partial class HandDeviceControlAction
{
    /// <summary>How far the goal lies inside a surface, to keep the object in contact with it.</summary>
    const float ContactDepthMetres = 0.1f;

    /// <summary>How far ahead of the object steps are probed for.</summary>
    const float StepProbeMetres = 0.3f;

    /// <summary>How far ahead the goal may lie while the object climbs a step.</summary>
    const float StepStrideMetres = 0.5f;

    readonly RayHit[] _obstacleHits = new RayHit[32];

    static int SceneryMask => 1 << Const.LayerDefault;

    Bounds HeldBounds
    {
        get
        {
            var bounds = Bounds.Empty;
            foreach (var collider in _heldColliders)
                if (!collider.IsTrigger) bounds = bounds.With(collider.Bounds);
            return bounds;
        }
    }

    /// <summary>
    /// Returns the tether root's position or, if scenery blocks it, a position resting on the surface that the hand points at. An
    /// object pulled into a wall would jitter.
    /// </summary>
    Vector3 GoalBeforeWalls(Transform tip)
    {
        var position = _TetherRoot.Transform.Position;
        var along = Vector3.Dot(position - tip.Position, tip.Forward);
        var bounds = HeldBounds;
        var range = MathF.Max(along, 0) + bounds.Size.Length();
        if (RaycastNearest(tip.Position, tip.Forward, range, SceneryMask) is not { } surface) return position;
        // Ignore obstacles between the hand and the object.
        if (Vector3.Dot(GrabPoint - surface.Point, surface.Normal) < 0) return position;

        var fromCenter = GrabPoint - bounds.Center;
        var beyond = along - Vector3.Dot(surface.Point - tip.Position, tip.Forward);
        if (beyond > 0) position += fromCenter - tip.Forward * beyond;
        // Offset by the object's extent towards the surface.
        var thickness = Vector3.Dot(fromCenter, surface.Normal) + HalfSize(bounds, surface.Normal);
        var penetration = thickness - ContactDepthMetres - Vector3.Dot(position - surface.Point, surface.Normal);
        return position + surface.Normal * MathF.Max(penetration, 0);
    }

    /// <summary>Adjusts the goal so that the object climbs steps as the player does: first up, then forward.</summary>
    Vector3 GoalOverSteps(Vector3 position)
    {
        var bounds = HeldBounds;
        var offset = (position - GrabPoint).Flat();
        var ahead = offset.Normalized();
        var half = HalfSize(bounds, ahead);
        // The goal lies before any step.
        if (offset.Length() < half / 2) return position;

        var front = bounds.Center + ahead * (half + StepProbeMetres);
        var stepHeight = _player.NavMeshSettings.StepHeight;
        if (RaycastNearest(front with { Y = bounds.Min.Y + stepHeight }, -Vector3.UnitY, stepHeight, SceneryMask) is not { } step)
            return position;

        var rise = step.Point.Y - bounds.Min.Y;
        // Resting bodies sink slightly into the ground; that is no step.
        if (rise > 0.02f)
        {
            var up = MathF.Max(position.Y - GrabPoint.Y, stepHeight);
            position = GrabPoint + ahead * MathF.Min(offset.Length(), StepStrideMetres) + Vector3.UnitY * up;
        }
        return position with { Y = MathF.Max(position.Y, GrabPoint.Y + rise) };
    }

    static float HalfSize(in Bounds bounds, Vector3 direction) => Vector3.Dot(bounds.Size / 2, Vector3.Abs(direction));

    /// <summary>
    /// Raycasts from a face of the held object and returns the nearest hit, also of a surface it already touches. Skips colliders that
    /// the player passes through.
    /// </summary>
    RayHit? RaycastNearest(Vector3 face, Vector3 direction, float distance, int layers)
    {
        const float Skin = 0.1f;
        var origin = face - direction * Skin;
        var count = Physics.RayAll(origin, direction, distance + 2 * Skin, _obstacleHits, layers, source: _heldColliders[0]);
        RayHit nearest = default;
        foreach (ref readonly var hit in _obstacleHits.AsSpan(0, count))
        {
            var isNearer = nearest.Collider == null || hit.Distance < nearest.Distance;
            if (isNearer && !Physics.IsPairIgnored(_player.FootCollider!, hit.Collider!)) nearest = hit;
        }
        return nearest.Collider == null ? null : nearest;
    }
}
