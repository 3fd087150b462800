namespace Game;

/// <summary>
/// Rolls falling fetters off the player, edges, lamps and the like, on which they would rest, and out of heavy blocks, which they pass
/// through and which would bury them.
/// </summary>
sealed class FettersRollOff(Fetters fetters)
{
    const float MetresPerSecond = 2;

    /// <summary>Off an edge they have only a hand's breadth to go.</summary>
    const float EdgeMetresPerSecond = 1;

    /// <summary>A sphere that reaches a little below the fetters.</summary>
    const float ProbeRadiusMetres = 0.25f, ProbeHeightMetres = 0.15f;

    /// <summary>Nobody can stand on a thing that is narrower than this and farther than this from walkable ground.</summary>
    const float NarrowMetres = 1, NavMeshMetres = 0.45f;
    const float GroundSearchMetres = 3;

    readonly Collider?[] _found = new Collider?[8];
    readonly int _layers = Layers.Mask("Pointable", "Player");

    float _secondsOnEdge;

    /// <summary>Returns true while there is something to roll off.</summary>
    public bool Step()
    {
        var position = fetters.Transform.Position;
        var count = Physics.OverlapSphere(
            position + Vector3.UnitY * ProbeHeightMetres, ProbeRadiusMetres, _found, _layers, QueryTriggers.Ignore);
        for (var i = 0; i < count; i++)
        {
            var other = _found[i]!;
            if (other.Object.Layer != Const.LayerPlayer && other.Body?.Get<Grabbable>() is not { IsLv2Grabbable: true }) continue;
            Roll(position - other.Bounds.Center, MetresPerSecond);
            return true;
        }
        if (NarrowPerch(position) is { } perch) Roll(ToGround(perch.Center with { Y = perch.Min.Y }), MetresPerSecond);
        else if (IsOnEdge()) RollOffEdge(position);
        else return false;
        return true;
    }

    /// <summary>Whether they have come to rest with no ground below their middle. There they never count as landed.</summary>
    bool IsOnEdge()
    {
        _secondsOnEdge = fetters.IsStable() && !fetters.Gravity.IsLanded() ? _secondsOnEdge + Clock.Delta : 0;
        return _secondsOnEdge >= Fetters.RestSeconds;
    }

    /// <summary>To the ground beside them or, where that is right below, as on stairs, onto what they lean on.</summary>
    void RollOffEdge(Vector3 position)
    {
        const float BesideMetres = 0.1f;
        var toGround = ToGround(position);
        // One push at a time: pressed against a wall without a pause, they would stick to it.
        _secondsOnEdge = 0;
        Roll(toGround.Length() > BesideMetres ? toGround : ToSupport(position), EdgeMetresPerSecond);
    }

    /// <summary>The horizontal way to the nearest walkable ground.</summary>
    Vector3 ToGround(Vector3 from)
    {
        var hasGround = NavMesh.Sample(from, GroundSearchMetres, Player.Instance.NavMeshQueryFilter, out var ground);
        return ((hasGround ? ground.Position : fetters.Transform.Position) - from).Flat();
    }

    Vector3 ToSupport(Vector3 position)
    {
        var middle = position + Vector3.UnitY * ProbeHeightMetres;
        var support = middle;
        var count = Physics.OverlapSphere(middle, ProbeRadiusMetres, _found, 1 << Const.LayerDefault, QueryTriggers.Ignore);
        for (var i = 0; i < count; i++)
        {
            var touched = _found[i]!.ClosestPoint(middle);
            if (touched.Y < support.Y) support = touched;
        }
        return support - middle;
    }

    void Roll(Vector3 direction, float speed)
    {
        var away = direction.Flat().Normalized();
        if (away == Vector3.Zero) away = Vector3.UnitX;
        fetters.SetEnableKinematic(false);
        fetters.Rigidbody.Velocity = away * speed + Vector3.UnitY * fetters.Rigidbody.Velocity.Y;
    }

    /// <summary>The bounds of a lamp, a post or the like that the fetters have landed on.</summary>
    static Bounds? NarrowPerch(Vector3 position)
    {
        if (!Physics.Ray(position + Vector3.UnitY * ProbeHeightMetres, -Vector3.UnitY, out var hit, ProbeRadiusMetres,
                1 << Const.LayerDefault, QueryTriggers.Ignore))
            return null;
        var bounds = hit.Collider!.Bounds;
        if (MathF.Min(bounds.Size.X, bounds.Size.Z) >= NarrowMetres) return null;
        return NavMesh.Sample(hit.Point, NavMeshMetres, Player.Instance.NavMeshQueryFilter, out _) ? null : bounds;
    }
}
