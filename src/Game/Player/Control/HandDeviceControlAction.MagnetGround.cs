namespace Game;

// The tether leads what is held round the things that stand about.
public sealed partial class HandDeviceControlAction
{
    /// <summary>How firmly it is laid against things, in metres that the tether pulls it into them.</summary>
    const float Touch = 0.1f;

    /// <summary>How far before it steps are looked for, and how far ahead of it the tether draws it up there.</summary>
    const float StepAhead = 0.3f, Stride = 0.5f;

    readonly RayHit[] _groundHits = new RayHit[32];

    static int Scenery => 1 << Const.LayerDefault;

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
    /// Where the tether draws it: to its root or, if something stands before that place, to the spot there that the hand points at.
    /// Pressed into things, it would tremble.
    /// </summary>
    Vector3 PlaceBeforeWalls(Transform tip)
    {
        var place = _TetherRoot.Transform.Position;
        var along = Vector3.Dot(place - tip.Position, tip.Forward);
        var bounds = HeldBounds;
        if (NearestTo(tip.Position, tip.Forward, MathF.Max(along, 0) + bounds.Size.Length(), Scenery) is not { } surface) return place;
        // What stands between the hand and the object passes by.
        if (Vector3.Dot(GrabPoint - surface.Point, surface.Normal) < 0) return place;

        var fromMiddle = GrabPoint - bounds.Center;
        var beyond = along - Vector3.Dot(surface.Point - tip.Position, tip.Forward);
        if (beyond > 0) place += fromMiddle - tip.Forward * beyond;
        // It lies there with the side that faces the surface.
        var thickness = Vector3.Dot(fromMiddle, surface.Normal) + HalfSize(bounds, surface.Normal);
        return place + surface.Normal * MathF.Max(thickness - Touch - Vector3.Dot(place - surface.Point, surface.Normal), 0);
    }

    /// <summary>On the way to its place it climbs steps as the player does: first up, then on.</summary>
    Vector3 PlaceOverSteps(Vector3 place)
    {
        var (bounds, way) = (HeldBounds, (place - GrabPoint).Flat());
        var ahead = way.Normal();
        var half = HalfSize(bounds, ahead);
        // A way this short ends before the step.
        if (way.Length() < half / 2) return place;

        var front = bounds.Center + ahead * (half + StepAhead);
        var highest = _player.NavMeshSettings.StepHeight;
        if (NearestTo(front with { Y = bounds.Min.Y + highest }, -Vector3.UnitY, highest, Scenery) is not { } step) return place;

        var rise = step.Point.Y - bounds.Min.Y;
        // What lies on the ground has sunk in a little.
        if (rise > 0.02f)
        {
            var up = MathF.Max(place.Y - GrabPoint.Y, highest);
            place = GrabPoint + ahead * MathF.Min(way.Length(), Stride) + Vector3.UnitY * up;
        }
        return place with { Y = MathF.Max(place.Y, GrabPoint.Y + rise) };
    }

    static float HalfSize(in Bounds bounds, Vector3 way) => Vector3.Dot(bounds.Size / 2, Vector3.Abs(way));

    /// <summary>
    /// The next thing on a way that the held one takes, within that distance. It may already touch it. What the player passes through is none.
    /// </summary>
    RayHit? NearestTo(Vector3 face, Vector3 way, float distance, int layers)
    {
        const float Skin = 0.1f;
        var count = Physics.RayAll(face - way * Skin, way, distance + 2 * Skin, _groundHits, layers, source: _heldColliders[0]);
        RayHit nearest = default;
        foreach (ref readonly var hit in _groundHits.AsSpan(0, count))
        {
            var isNearer = nearest.Collider == null || hit.Distance < nearest.Distance;
            if (isNearer && !Physics.IsPairIgnored(_player.FootCollider!, hit.Collider!)) nearest = hit;
        }
        return nearest.Collider == null ? null : nearest;
    }
}
