namespace Engine;

/// <summary>The shapes that a mesh is made from. Every three points are a triangle, either way round.</summary>
public sealed class NavGeometry
{
    /// <summary>The area of ground that nobody walks on.</summary>
    public const int Barred = -1;

    internal readonly List<(Vector3[] Triangles, int Area, bool IsSolid)> Shapes = [];

    /// <summary>A convex body, given by its surface. It is solid all through.</summary>
    public void AddSolid(Vector3[] triangles, int area = 0) => Shapes.Add((triangles, area, true));

    /// <summary>Single triangles, as thin as they are.</summary>
    public void AddSurface(Vector3[] triangles, int area = 0) => Shapes.Add((triangles, area, false));

    public void AddBox(Vector3 center, Vector3 size, Quaternion? rotation = null, int area = 0)
    {
        var place = Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(rotation ?? Quaternion.Identity) * Matrix4x4.CreateTranslation(center);
        AddSolid([.. UnitBox.Select(p => Vector3.Transform(p, place))], area);
    }

    static readonly Vector3[] UnitBox =
        [.. new[] { 0, 1, 3, 0, 3, 2, 4, 6, 7, 4, 7, 5, 0, 4, 5, 0, 5, 1, 2, 3, 7, 2, 7, 6, 0, 2, 6, 0, 6, 4, 1, 5, 7, 1, 7, 3 }
            .Select(i => new Vector3(i & 1, i >> 1 & 1, i >> 2) - new Vector3(0.5f))];
}
