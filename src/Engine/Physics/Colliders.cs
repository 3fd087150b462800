/*
 * Turns each collider's settings and its object's pose into world-space shapes. Setters go through
 * Set, which marks the collider dirty; the base class calls UpdateParts later, when bounds are
 * read or the trees are synced. Box, sphere, capsule and hull fill a single part, while a triangle
 * mesh fills one part per triangle. The two mesh-based kinds cache scaled corners, so a plain move
 * or turn rewrites only the pose.
 */
namespace Engine;

public class BoxCollider : Collider
{
    public Vector3 Center { get; set => Set(ref field, value); }
    public Vector3 Size { get; set => Set(ref field, value); } = Vector3.One;

    /// <summary>
    /// Abs keeps the half extents from going negative under a mirroring scale: size 2 at scale -3
    /// gives 3.
    /// </summary>
    private protected override void UpdateParts() =>
        UpdateParts(Shape.Box(Transform.PointToWorld(Center), Vector3.Abs(Size * Transform.Scale) / 2, Transform.Rotation));
}

/// <summary>A box that only raycasts hit, even while physics is paused. Used for menu panels.</summary>
public sealed class PlateCollider : BoxCollider
{
}

public sealed class SphereCollider : Collider
{
    public Vector3 Center { get; set => Set(ref field, value); }
    public float Radius { get; set => Set(ref field, value); } = 0.5f;

    private protected override void UpdateParts()
    {
        var scale = Vector3.Abs(Transform.Scale);
        // The largest axis wins, so uneven scale still gives a sphere: radius 0.5 at scale (1, 2,
        // 3) becomes 1.5.
        var radius = Radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
        UpdateParts(Shape.Capsule(Transform.PointToWorld(Center), radius, halfLength: 0, Transform.Rotation));
    }
}

/// <summary>
/// The values index vector components and AxisRotations, so their order matters.
/// </summary>
public enum Axis { X, Y, Z }

public sealed class CapsuleCollider : Collider
{
    /// <summary>Rotates a capsule along Y onto each <see cref="Engine.Axis"/>.</summary>
    static readonly Quaternion[] AxisRotations =
        [Maths.FromTo(Vector3.UnitY, Vector3.UnitX), Quaternion.Identity, Maths.FromTo(Vector3.UnitY, Vector3.UnitZ)];

    public Vector3 Center { get; set => Set(ref field, value); }
    public float Radius { get; set => Set(ref field, value); } = 0.5f;

    /// <summary>Total length, including both caps.</summary>
    public float Height { get; set => Set(ref field, value); } = 1;
    public Axis Axis { get; set => Set(ref field, value); } = Axis.Y;

    private protected override void UpdateParts()
    {
        var scale = Vector3.Abs(Transform.Scale);
        var along = (int)Axis;
        // Picks the two axes across the capsule: for Y (1) these are Z (2) and X (0).
        var radius = Radius * MathF.Max(scale[(along + 1) % 3], scale[(along + 2) % 3]);
        // Takes one cap off half the length: at scale 1, height 2 and radius 0.5 leave 0.5. A
        // height below the diameter clamps to 0, which is a sphere.
        var half = MathF.Max(Height * scale[along] / 2 - radius, 0);
        UpdateParts(Shape.Capsule(Transform.PointToWorld(Center), radius, half, Transform.Rotation * AxisRotations[along]));
    }
}

/// <summary>A collider made from a convex mesh.</summary>
public sealed class HullCollider : Collider
{
    Vector3[]? _corners;
    Vector3 _scale;

    public Mesh? Mesh
    {
        get;
        set
        {
            _corners = null;
            Set(ref field, value);
        }
    }

    private protected override void UpdateParts()
    {
        if (Mesh == null) return;
        if (_corners == null || _scale != Transform.Scale) _corners = MeshCollider.Corners(Mesh, _scale = Transform.Scale);
        UpdateParts(new Shape { Center = Transform.Position, Rotation = Transform.Rotation, Corners = _corners });
    }
}

/// <summary>A one-sided triangle mesh collider for static ground and walls.</summary>
public sealed class MeshCollider : Collider
{
    Vector3 _scale;

    public Mesh? Mesh
    {
        get;
        set
        {
            // The triangle count may differ, so the old parts must leave their trees before new
            // ones are made.
            ClearParts();
            Set(ref field, value);
        }
    }

    private protected override void UpdateParts()
    {
        if (Mesh == null) return;
        if (Parts.Length == 0) Parts = [.. Enumerable.Range(0, Mesh.Indices.Length / 3).Select(_ => new ColliderPart(this))];
        // Corners are null just after the parts were created.
        if (Parts.Length > 0 && (Parts[0].Shape.Corners == null || _scale != Transform.Scale))
        {
            var corners = Corners(Mesh, _scale = Transform.Scale);
            for (var i = 0; i < Parts.Length; i++) Parts[i].Shape.Corners = corners[(i * 3)..(i * 3 + 3)];
        }
        foreach (var part in Parts)
        {
            part.Shape.Center = Transform.Position;
            part.Shape.Rotation = Transform.Rotation;
        }
    }

    /// <summary>The scaled mesh as a triangle list. A mirroring scale reverses the winding, so that faces still point outwards.</summary>
    internal static Vector3[] Corners(Mesh mesh, Vector3 scale)
    {
        var corners = Array.ConvertAll(mesh.Indices, i => mesh.Vertices[i].Position * scale);
        // Reversing the whole list keeps each triangle's corners together: 0 1 2 3 4 5 becomes 5 4
        // 3, then 2 1 0.
        if (scale.X * scale.Y * scale.Z < 0) Array.Reverse(corners);
        return corners;
    }
}
