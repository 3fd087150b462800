namespace Engine;

public enum ContactKind { Enter, Stay, Exit }

/// <summary>Where two solid colliders touch. The normal points out of the other one toward the receiver.</summary>
public readonly record struct ContactPoint(Vector3 Position, Vector3 Normal)
{
    internal float Depth { get; init; }

    /// <summary>The deepest comes first. Nothing hangs on the rest, but it must be the same in each run.</summary>
    internal bool ComesBefore(in ContactPoint other) =>
        (Depth, Position.X, Position.Y, Position.Z).CompareTo((other.Depth, other.Position.X, other.Position.Y, other.Position.Z)) > 0;
}

/// <summary>A solid contact as one of its two sides sees it. It is brought up to date while the contact lasts.</summary>
public sealed class Collision
{
    readonly List<ContactPoint> _points = [];

    public required Collider Own { get; init; }
    public required Collider Other { get; init; }
    public Body? OtherBody => Other.Body;
    public IReadOnlyList<ContactPoint> Points => _points;

    /// <summary>The other side's speed as seen from the receiver, before the two pushed each other.</summary>
    public Vector3 RelativeVelocity { get; internal set; }

    internal void Add(in ContactPoint point)
    {
        var at = _points.Count;
        while (at > 0 && point.ComesBefore(_points[at - 1])) at--;
        _points.Insert(at, point);
    }

    internal void ClearPoints() => _points.Clear();
}
