namespace Game;

// What is held, among ground, walls and ceilings.
public sealed partial class HandDeviceControlAction
{
    /// <summary>How firmly it is laid against things, in metres that the tether pulls it into them.</summary>
    const float Touch = 0.1f;

    /// <summary>How far before it steps are looked for, how high they may be, and how far ahead of it the tether draws it up there.</summary>
    const float StepAhead = 0.3f, StepHeight = 0.4f, Stride = 0.5f;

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
    Vector3 NotBehind(Transform tip)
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

    /// <summary>On the way to that place it climbs steps as the player does: first up, then on.</summary>
    Vector3 OverSteps(Vector3 place)
    {
        var (bounds, way) = (HeldBounds, (place - GrabPoint).Flat());
        var ahead = way.Normal();
        var half = HalfSize(bounds, ahead);
        // So near, it would not come to lie there.
        if (way.Length() < half / 2) return place;

        var front = bounds.Center + ahead * (half + StepAhead);
        if (NearestTo(front with { Y = bounds.Min.Y + StepHeight }, -Vector3.UnitY, StepHeight, Scenery) is not { } step) return place;

        var rise = step.Point.Y - bounds.Min.Y;
        // What lies on the ground has sunk in a little.
        if (rise > 0.02f) place = GrabPoint + ahead * MathF.Min(way.Length(), Stride) + Vector3.UnitY * MathF.Max(place.Y - GrabPoint.Y, StepHeight);
        return place with { Y = MathF.Max(place.Y, GrabPoint.Y + rise) };
    }

    static float HalfSize(in Bounds bounds, Vector3 way) => Vector3.Dot(bounds.Size / 2, Vector3.Abs(way));

    /// <summary>Lets something heavy rise only straight up and only a little. How far the tether would lift it beyond, in metres; less than 0 when it is free.</summary>
    float HoldDown(Body body)
    {
        var (bounds, place) = (HeldBounds, body.Transform.Position);
        var limit = _player.Transform.Position.Y + _Lv2MagnetHeightLimit + place.Y - bounds.Min.Y;
        // A hand that wants it lower takes it along, wherever its tether hangs by now.
        var over = Stretch.Y < 0 ? -1 : _TargetTether.Transform.PointToWorld(_objectPlace).Y - limit;
        OverwriteConstraints(over < 0 ? Freeze.PositionX | Freeze.PositionZ : Freeze.Position);
        if (over < 0) return over;

        var speed = SinkingSpeed;
        if (place.Y >= limit)
        {
            if (NearestTo(place with { Y = bounds.Min.Y }, -Vector3.UnitY, place.Y - limit, _PointerHitLayerMask) is { } ground) limit = MathF.Max(limit, place.Y + ground.Point.Y - bounds.Min.Y);
        }
        else
        {
            speed = MathF.Max(0.1f, body.Velocity.Y);
            if (NearestTo(place with { Y = bounds.Max.Y }, Vector3.UnitY, limit - place.Y, _PointerHitLayerMask) is { } ceiling) limit = MathF.Min(limit, place.Y + ceiling.Point.Y - bounds.Max.Y);
        }
        body.Transform.Position = place with { Y = Maths.MoveTowards(place.Y, limit, speed * Clock.Step) };
        return over;
    }

    /// <summary>The next thing on a way that the held one takes, within that distance. It may already touch it.</summary>
    RayHit? NearestTo(Vector3 face, Vector3 way, float distance, int layers)
    {
        const float Skin = 0.1f;
        var count = Physics.RayAll(face - way * Skin, way, distance + 2 * Skin, _groundHits, layers, source: _heldColliders[0]);
        RayHit nearest = default;
        foreach (ref readonly var hit in _groundHits.AsSpan(0, count))
            if ((nearest.Collider == null || hit.Distance < nearest.Distance) && !Physics.IsPairIgnored(_player._FootCollider!, hit.Collider!)) nearest = hit;
        return nearest.Collider == null ? null : nearest;
    }
}
