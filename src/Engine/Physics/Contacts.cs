namespace Engine;

public enum ContactKind { Enter, Stay, Exit }

/// <summary>A contact point of two solid colliders. The normal points from the other collider towards the receiver.</summary>
public readonly record struct ContactPoint(Vector3 Position, Vector3 Normal)
{
    internal float Depth { get; init; }

    /// <summary>Orders points deepest first. Ties are broken by position, for determinism.</summary>
    internal bool ComesBefore(in ContactPoint other) =>
        (Depth, Position.X, Position.Y, Position.Z).CompareTo((other.Depth, other.Position.X, other.Position.Y, other.Position.Z)) > 0;
}

/// <summary>A solid contact as seen by one of its two colliders. The instance is updated while the contact lasts.</summary>
public sealed class Collision
{
    readonly List<ContactPoint> _points = [];

    public required Collider Own { get; init; }
    public required Collider Other { get; init; }
    public Body? OtherBody => Other.Body;
    public IReadOnlyList<ContactPoint> Points => _points;

    /// <summary>The other collider's velocity relative to the receiver, before the collision response.</summary>
    public Vector3 RelativeVelocity { get; internal set; }

    internal void Add(in ContactPoint point)
    {
        var at = _points.Count;
        while (at > 0 && point.ComesBefore(_points[at - 1])) at--;
        _points.Insert(at, point);
    }

    internal void ClearPoints() => _points.Clear();
}
