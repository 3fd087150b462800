namespace Engine;

/// <summary>A shape that can be touched, hit by casts or, as a trigger, entered. It follows pose and scale of its object.</summary>
public abstract class Collider : Component
{
    public bool IsTrigger { get; set; }
    public float Friction { get; set; } = 0.6f;
    public float Bounciness { get; set; }

    /// <summary>The body it moves with: the nearest one on its object or above.</summary>
    public Body? Body => Object.GetAbove<Body>();

    /// <summary>The box around it along the world's axes.</summary>
    public Bounds Bounds => new(Transform.Position, Transform.Position);

    /// <summary>The point itself when it lies inside.</summary>
    public Vector3 ClosestPoint(Vector3 point) => Bounds.Nearest(point);
}

public sealed class BoxCollider : Collider
{
    public Vector3 Center { get; set; }
    public Vector3 Size { get; set; } = Vector3.One;
}

public sealed class SphereCollider : Collider
{
    public Vector3 Center { get; set; }
    public float Radius { get; set; } = 0.5f;
}

public enum Axis { X, Y, Z }

public sealed class CapsuleCollider : Collider
{
    public Vector3 Center { get; set; }
    public float Radius { get; set; } = 0.5f;

    /// <summary>From end to end, both caps included.</summary>
    public float Height { get; set; } = 1;
    public Axis Axis { get; set; } = Axis.Y;
}

/// <summary>The convex hull of a mesh.</summary>
public sealed class HullCollider : Collider
{
    public Mesh? Mesh { get; set; }
}

/// <summary>The triangles of a mesh, for ground and walls that stand. Casts meet only their front.</summary>
public sealed class MeshCollider : Collider
{
    public Mesh? Mesh { get; set; }
}

/// <summary>A box for rays only, also while physics stands still: the plate of a menu.</summary>
public sealed class PlateCollider : Collider
{
    public Vector3 Center { get; set; }
    public Vector3 Size { get; set; } = Vector3.One;
}
