namespace Engine;

public enum ContactKind { Enter, Stay, Exit }

/// <summary>Where two solid colliders touch. The normal points out of the other one toward the receiver.</summary>
public readonly record struct ContactPoint(Vector3 Position, Vector3 Normal);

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

    internal void Add(Vector3 position, Vector3 normal) => _points.Add(new ContactPoint(position, normal));
    internal void ClearPoints() => _points.Clear();
}
