namespace Game;

/// <summary>
/// A place that accepts a carried object. While the hand points at it, the object glides to a point above it, so that letting go puts it
/// in. Its transform is where the object's centre goes.
/// </summary>
public sealed class DropTarget : Component
{
    const float MaxMetres = 25;

    /// <summary>Solid things this near to the place belong to it. Anything before them is a wall or a closed door.</summary>
    const float SurroundingsMetres = 1.5f;

    const float MaxDropMetres = 3;

    /// <summary>An object hides the ring below it. So the ray may point this far above the place, at the object or its rider.</summary>
    const float OverheadMetres = 0.6f;

    /// <summary>A ray that points at that object means a ring behind it only if it comes this near to it.</summary>
    const float BehindObjectMetres = 0.25f;

    static readonly PerGame<List<DropTarget>> Active = new(() => []);

    /// <summary>Whether the object could be put in now.</summary>
    public Func<Grabbable, bool> _Accepts = _ => true;

    /// <summary>A ray that passes this near points at it.</summary>
    public float _RadiusMetres = 0.7f;

    /// <summary>The height of what the place stands on. A ray that points at this stand means the place, too.</summary>
    public float _StandMetres;

    /// <summary>How far below the place the ring lies that marks it.</summary>
    public float _HoverMetres;

    Vector3 Ring => Transform.Position - Vector3.UnitY * _HoverMetres;

    /// <summary>
    /// Returns the place that the ray points at, if the object fits there. On its way to a ring, the ray may pass through nearer places,
    /// such as the one above which the object hangs. So of several, it means the one whose ring it comes nearest to.
    /// </summary>
    public static DropTarget? Find(Grabbable held, Vector3 from, Vector3 direction)
    {
        DropTarget? nearest = null;
        var nearestOffset = float.MaxValue;
        foreach (var target in Active.Value)
        {
            var isHidden = target.IsBelow(held.Transform.Position);
            var toTarget = target.PositionFor(isHidden, from, direction) - from;
            if (Vector3.Dot(toTarget, direction) is <= 0 or > MaxMetres || OffsetOf(toTarget) > target._RadiusMetres) continue;
            var offset = OffsetOf(target.Ring - from);
            if (isHidden) offset = MathF.Min(offset, MathF.Max(OffsetOf(toTarget), BehindObjectMetres));
            if (offset >= nearestOffset || !target._Accepts(held) || target.IsBehindWall(from)) continue;
            nearest = target;
            nearestOffset = offset;
        }
        return nearest;

        float OffsetOf(Vector3 toPoint) => (toPoint - direction * Vector3.Dot(toPoint, direction)).Length();
    }

    /// <summary>Whether the ray leads over the ring to something behind it.</summary>
    public bool IsPassedBy(Vector3 from, Vector3 direction)
    {
        var ahead = direction.Flat();
        var farEdge = Vector3.Dot(Ring - from, ahead.Normalized()) + _RadiusMetres;
        return from.Y + farEdge * direction.Y / ahead.Length() > Ring.Y;
    }

    /// <summary>Whether an object with this centre would fall into the place.</summary>
    public bool IsBelow(Vector3 center)
    {
        var above = center - Transform.Position;
        return above.Flat().Length() < _RadiusMetres && MathF.Abs(above.Y) < MaxDropMetres;
    }

    /// <summary>The point at which a ray has to point: the place, its stand, or the object above it.</summary>
    Vector3 PositionFor(bool isHidden, Vector3 from, Vector3 direction)
    {
        var place = Transform.Position;
        var ahead = direction.Flat();
        if (ahead == Vector3.Zero) return place;
        var height = from.Y + direction.Y * Vector3.Dot(place - from, ahead) / ahead.LengthSquared();
        return place with { Y = Math.Clamp(height, place.Y - _StandMetres, place.Y + (isHidden ? OverheadMetres : 0)) };
    }

    bool IsBehindWall(Vector3 from)
    {
        var above = Transform.Position + Vector3.UnitY;
        return PhysicsUtils.LinecastNonAlloc(from, above, out var hit, 1 << Const.LayerDefault)
            && Vector3.Distance(hit.Point, above) > SurroundingsMetres;
    }

    protected override void OnEnable() => Active.Value.Add(this);
    protected override void OnDisable() => Active.Value.Remove(this);
}
