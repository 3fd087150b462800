namespace Engine;

/// <summary>The input geometry of a navigation mesh build.</summary>
public sealed class NavGeometry
{
    /// <summary>Area value for surfaces that cannot be walked on.</summary>
    public const int NotWalkable = -1;

    /// <summary>
    /// Area value for colliders such as doors. They are left out of the build; a <see cref="NavObstacle"/> blocks the path instead.
    /// </summary>
    public const int Movable = -2;

    static readonly Vector3[] UnitBox =
        [.. new[] { 0, 1, 3, 0, 3, 2, 4, 6, 7, 4, 7, 5, 0, 4, 5, 0, 5, 1, 2, 3, 7, 2, 7, 6, 0, 2, 6, 0, 6, 4, 1, 5, 7, 1, 7, 3 }
            .Select(i => new Vector3(i & 1, i >> 1 & 1, i >> 2) - new Vector3(0.5f))];

    static readonly Vector3[] UnitSphere = [.. SphereTriangles()];

    internal readonly List<(Vector3[] Triangles, int Area)> Shapes = [];
    internal Bounds Bounds { get; private set; } = Bounds.Empty;

    /// <summary>Adds a solid convex shape as a triangle list of any winding. A single triangle is a thin plate.</summary>
    public void Add(Vector3[] triangles, int area)
    {
        if (triangles.Length == 0) return;
        Shapes.Add((triangles, area));
        foreach (var point in triangles) Bounds = Bounds.With(point);
    }

    public void AddBox(Vector3 center, Vector3 size, Quaternion? rotation = null, int area = 0)
    {
        var matrix = Matrix4x4.CreateScale(size)
            * Matrix4x4.CreateFromQuaternion(rotation ?? Quaternion.Identity)
            * Matrix4x4.CreateTranslation(center);
        Add(Array.ConvertAll(UnitBox, p => Vector3.Transform(p, matrix)), area);
    }

    internal void Add(in Shape shape, int area)
    {
        var center = shape.Center;
        var rotation = shape.Rotation;
        var half = shape.HalfSize;
        var radius = shape.Radius;
        if (shape.Corners != null) Add(Array.ConvertAll(shape.Corners, p => center + rotation.Rotate(p)), area);
        else if (radius == 0) AddBox(center, half * 2, rotation, area);
        else Add(Array.ConvertAll(UnitSphere, p => center + rotation.Rotate(p * radius + half * MathF.Sign(p.Y))), area);
    }

    /// <summary>A UV sphere with no vertices on the equator, so that its halves can be pulled apart into a capsule.</summary>
    static IEnumerable<Vector3> SphereTriangles()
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
