namespace Engine;

public enum ContactKind { Enter, Stay, Exit }

/// <summary>Where two solid colliders touch. The normal points out of the other one toward the receiver.</summary>
public readonly record struct ContactPoint(Vector3 Position, Vector3 Normal);

/// <summary>A solid contact as one of its two sides sees it.</summary>
public sealed class Collision
{
    public required Collider Own { get; init; }
    public required Collider Other { get; init; }
    public Body? OtherBody => Other.Body;
    public IReadOnlyList<ContactPoint> Points { get; init; } = [];

    /// <summary>The other side's speed as seen from the receiver.</summary>
    public Vector3 RelativeVelocity { get; init; }
}
