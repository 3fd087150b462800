namespace Game;

/// <summary>The colliders of the object on the tether, and the scenery around them.</summary>
sealed class HeldObject
{
    /// <summary>How far the goal lies inside a surface, to keep the object in contact with it.</summary>
    const float ContactDepthMetres = 0.1f;

    /// <summary>How far ahead of the object steps are probed for.</summary>
    const float StepProbeMetres = 0.3f;

    /// <summary>How far ahead the goal may lie while the object climbs a step.</summary>
    const float StepStrideMetres = 0.5f;

    readonly List<Collider> _colliders = [];
    readonly RayHit[] _hits = new RayHit[32];

    static int SceneryMask => 1 << Const.LayerDefault;

    public Bounds Bounds
    {
        get
        {
            var bounds = Bounds.Empty;
            foreach (var collider in _colliders)
                if (!collider.IsTrigger) bounds = bounds.With(collider.Bounds);
            return bounds;
        }
    }

    public void Set(Grabbable grabbable)
    {
        grabbable._Rigidbody.Object.GetAll(inactive: false, _colliders);
        foreach (var collider in _colliders) Timers.Run(collider, IgnorePlayerCollision(grabbable, collider));
    }

    public void Clear() => _colliders.Clear();

    /// <summary>
    /// Returns the wanted position of the grab point or, if scenery blocks it, a position resting on the surface that the hand points
    /// at. An object pulled into a wall would jitter.
    /// </summary>
    public Vector3 GoalBeforeWalls(Vector3 wanted, Vector3 grabPoint, Transform tip)
    {
        var along = Vector3.Dot(wanted - tip.Position, tip.Forward);
        var bounds = Bounds;
        var range = MathF.Max(along, 0) + bounds.Size.Length();
        if (RaycastNearest(tip.Position, tip.Forward, range, SceneryMask) is not { } surface) return wanted;
        // Ignore obstacles between the hand and the object.
        if (Vector3.Dot(grabPoint - surface.Point, surface.Normal) < 0) return wanted;

        var fromCenter = grabPoint - bounds.Center;
        var beyond = along - Vector3.Dot(surface.Point - tip.Position, tip.Forward);
        var position = beyond > 0 ? wanted + fromCenter - tip.Forward * beyond : wanted;
        // Offset by the object's extent towards the surface.
        var thickness = Vector3.Dot(fromCenter, surface.Normal) + HalfSize(bounds, surface.Normal);
        var penetration = thickness - ContactDepthMetres - Vector3.Dot(position - surface.Point, surface.Normal);
        return position + surface.Normal * MathF.Max(penetration, 0);
    }

    /// <summary>Adjusts the goal so that the object climbs steps as the player does: first up, then forward.</summary>
    public Vector3 GoalOverSteps(Vector3 wanted, Vector3 grabPoint)
    {
        var bounds = Bounds;
        var offset = (wanted - grabPoint).Flat();
        var ahead = offset.Normalized();
        var half = HalfSize(bounds, ahead);
        // The goal lies before any step.
        if (offset.Length() < half / 2) return wanted;

        var front = bounds.Center + ahead * (half + StepProbeMetres);
        var stepHeight = Player.Instance.NavMeshSettings.StepHeight;
        if (RaycastNearest(front with { Y = bounds.Min.Y + stepHeight }, -Vector3.UnitY, stepHeight, SceneryMask) is not { } step)
            return wanted;

        var rise = step.Point.Y - bounds.Min.Y;
        var position = wanted;
        // Resting bodies sink a few millimetres into the ground; that is no step.
        if (rise > 0.01f)
        {
            var up = MathF.Max(wanted.Y - grabPoint.Y, stepHeight);
            position = grabPoint + ahead * MathF.Min(offset.Length(), StepStrideMetres) + Vector3.UnitY * up;
        }
        return position with { Y = MathF.Max(position.Y, grabPoint.Y + rise) };
    }

    /// <summary>
    /// Raycasts from a face of the object and returns the nearest hit, also of a surface it already touches. Skips colliders that the
    /// player passes through.
    /// </summary>
    public RayHit? RaycastNearest(Vector3 face, Vector3 direction, float distance, int layers)
    {
        const float Skin = 0.1f;
        var origin = face - direction * Skin;
        var count = Physics.RayAll(origin, direction, distance + 2 * Skin, _hits, layers, source: _colliders[0]);
        RayHit nearest = default;
        foreach (ref readonly var hit in _hits.AsSpan(0, count))
        {
            var isNearer = nearest.Collider == null || hit.Distance < nearest.Distance;
            if (isNearer && !Physics.IsPairIgnored(Player.Instance._FootCollider!, hit.Collider!)) nearest = hit;
        }
        return nearest.Collider == null ? null : nearest;
    }

    static float HalfSize(in Bounds bounds, Vector3 direction) => Vector3.Dot(bounds.Size / 2, Vector3.Abs(direction));

    /// <summary>
    /// Disables collision between the player and a held collider, which would otherwise get caught behind the player in a swing.
    /// Collision returns once the object is released and no longer overlaps the player.
    /// </summary>
    static IEnumerator<Wait> IgnorePlayerCollision(Grabbable grabbable, Collider collider)
    {
        var foot = Player.Instance._FootCollider!;
        Physics.IgnorePair(foot, collider);
        try
        {
            do yield return Wait.Frame;
            while (grabbable.IsBeingGrabbed || Physics.Penetration(foot, collider, out _, out _));
        }
        finally
        {
            Physics.IgnorePair(foot, collider, false);
        }
    }
}
