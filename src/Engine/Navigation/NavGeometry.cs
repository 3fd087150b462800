namespace Engine;

/// <summary>The shapes that a mesh is made from.</summary>
public sealed class NavGeometry
{
    /// <summary>The area of ground that nobody walks on.</summary>
    public const int Barred = -1;

    /// <summary>What may give way at any time, like a door. The ground below it counts, and obstacles close the way as long as it does.</summary>
    public const int Movable = -2;

    static readonly Vector3[] UnitBox =
        [.. new[] { 0, 1, 3, 0, 3, 2, 4, 6, 7, 4, 7, 5, 0, 4, 5, 0, 5, 1, 2, 3, 7, 2, 7, 6, 0, 2, 6, 0, 6, 4, 1, 5, 7, 1, 7, 3 }
            .Select(i => new Vector3(i & 1, i >> 1 & 1, i >> 2) - new Vector3(0.5f))];

    static readonly Vector3[] UnitBall = [.. Ball()];

    internal readonly List<(Vector3[] Triangles, int Area)> Bodies = [];
    internal Bounds Bounds { get; private set; } = Bounds.Empty;

    /// <summary>A convex body, solid all through. Every three points are a triangle of its surface, either way round; one alone is a thin plate.</summary>
    public void Add(Vector3[] triangles, int area)
    {
        if (triangles.Length == 0) return;
        Bodies.Add((triangles, area));
        foreach (var point in triangles) Bounds = Bounds.With(point);
    }

    public void AddBox(Vector3 center, Vector3 size, Quaternion? rotation = null, int area = 0)
    {
        var place = Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(rotation ?? Quaternion.Identity) * Matrix4x4.CreateTranslation(center);
        Add(Array.ConvertAll(UnitBox, p => Vector3.Transform(p, place)), area);
    }

    internal void Add(in Shape shape, int area)
    {
        var (center, rotation, half, radius) = (shape.Center, shape.Rotation, shape.Half, shape.Radius);
        if (shape.Corners != null) Add(Array.ConvertAll(shape.Corners, p => center + rotation.Rotate(p)), area);
        else if (radius == 0) AddBox(center, half * 2, rotation, area);
        else Add(Array.ConvertAll(UnitBall, p => center + rotation.Rotate(p * radius + half * MathF.Sign(p.Y))), area);
    }

    /// <summary>Rings of squares without one at the equator, so that both halves can be drawn apart to a capsule.</summary>
    static IEnumerable<Vector3> Ball()
    {
        const int Rings = 7, Sides = 12;
        for (var ring = 0; ring < Rings; ring++)
            for (var side = 0; side < Sides; side++)
            {
                Vector3 a = At(ring, side), b = At(ring, side + 1), c = At(ring + 1, side), d = At(ring + 1, side + 1);
                foreach (var corner in (Vector3[])[a, b, c, b, d, c]) yield return corner;
            }

        static Vector3 At(int ring, int side)
        {
            var (up, level) = MathF.SinCos((ring - Rings / 2f) * MathF.PI / Rings);
            var (x, z) = MathF.SinCos(side * 2 * MathF.PI / Sides);
            return new Vector3(x * level, up, z * level);
        }
    }
}
