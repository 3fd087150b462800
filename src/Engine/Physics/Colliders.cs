namespace Engine;

public class BoxCollider : Collider
{
    public Vector3 Center { get; set => Set(ref field, value); }
    public Vector3 Size { get; set => Set(ref field, value); } = Vector3.One;

    private protected override void Fit() =>
        Fit(Shape.Box(Transform.PointToWorld(Center), Vector3.Abs(Size * Transform.Scale) / 2, Transform.Rotation));
}

/// <summary>A box that only rays meet, also while physics stands still: the plate of a menu.</summary>
public sealed class PlateCollider : BoxCollider
{
}

public sealed class SphereCollider : Collider
{
    public Vector3 Center { get; set => Set(ref field, value); }
    public float Radius { get; set => Set(ref field, value); } = 0.5f;

    private protected override void Fit()
    {
        var scale = Vector3.Abs(Transform.Scale);
        Fit(Shape.Round(Transform.PointToWorld(Center), Radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)), 0, Transform.Rotation));
    }
}

public enum Axis { X, Y, Z }

public sealed class CapsuleCollider : Collider
{
    static readonly Quaternion[] Turns = [Maths.FromTo(Vector3.UnitY, Vector3.UnitX), Quaternion.Identity, Maths.FromTo(Vector3.UnitY, Vector3.UnitZ)];

    public Vector3 Center { get; set => Set(ref field, value); }
    public float Radius { get; set => Set(ref field, value); } = 0.5f;

    /// <summary>From end to end, both caps included.</summary>
    public float Height { get; set => Set(ref field, value); } = 1;
    public Axis Axis { get; set => Set(ref field, value); } = Axis.Y;

    private protected override void Fit()
    {
        var scale = Vector3.Abs(Transform.Scale);
        var along = (int)Axis;
        var radius = Radius * MathF.Max(scale[(along + 1) % 3], scale[(along + 2) % 3]);
        var half = MathF.Max(Height * scale[along] / 2 - radius, 0);
        Fit(Shape.Round(Transform.PointToWorld(Center), radius, half, Transform.Rotation * Turns[along]));
    }
}

/// <summary>A convex mesh.</summary>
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

    private protected override void Fit()
    {
        if (Mesh == null) return;
        if (_corners == null || _scale != Transform.Scale) _corners = MeshCollider.Corners(Mesh, _scale = Transform.Scale);
        Fit(new Shape { Center = Transform.Position, Rotation = Transform.Rotation, Corners = _corners });
    }
}

/// <summary>The triangles of a mesh, for ground and walls that stand. They are met from their front only.</summary>
public sealed class MeshCollider : Collider
{
    Vector3 _scale;

    public Mesh? Mesh
    {
        get;
        set
        {
            Drop();
            Set(ref field, value);
        }
    }

    private protected override void Fit()
    {
        if (Mesh == null) return;
        if (Parts.Length == 0) Parts = [.. Enumerable.Range(0, Mesh.Indices.Length / 3).Select(_ => new Part(this))];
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

    /// <summary>Three corners for each triangle; a mirrored mesh keeps its outside.</summary>
    internal static Vector3[] Corners(Mesh mesh, Vector3 scale)
    {
        var corners = Array.ConvertAll(mesh.Indices, i => mesh.Vertices[i].Position * scale);
        if (scale.X * scale.Y * scale.Z < 0) Array.Reverse(corners);
        return corners;
    }
}
