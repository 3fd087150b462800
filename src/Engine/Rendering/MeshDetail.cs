namespace Engine;

/// <summary>The levels of detail of meshes. Each deviates from the full mesh by at most its tolerance.</summary>
static class MeshDetail
{
    public static readonly float[] ToleranceMetres = [0, 0.02f, 0.06f, 0.2f];

    /// <summary>The level that casts shadows: its tolerance is less than a texel of the shadow map.</summary>
    public const int ShadowLevel = 1;

    /// <summary>The only simplified level of moving objects, since every level in view takes a draw call of its own.</summary>
    public const int FarLevel = 2;

    public static Mesh Simplify(Mesh mesh, int level)
    {
        var builder = new MeshBuilder();
        for (var part = 0; part < mesh.Parts.Length; part++)
        {
            builder.UseSlot(part);
            foreach (var (shape, triangles) in mesh.ShapesOf(part)) Add(builder, mesh, shape, triangles, Matrix4x4.Identity, level);
        }
        return builder.Build(mesh.Name);
    }

    /// <summary>The triangles of a submesh, grouped by the shape they belong to. Those of no shape come one by one.</summary>
    public static IEnumerable<(LoftedShape? Shape, MeshPart Triangles)> ShapesOf(this Mesh mesh, int part)
    {
        var (next, count) = mesh.Parts[part];
        for (var end = next + count; next < end;)
        {
            var start = next;
            var shape = ShapeAt(mesh.Shapes, mesh.Indices[next]);
            do next += 3;
            while (shape != null && next < end && shape.Owns(mesh.Indices[next]));
            yield return (shape, new MeshPart(start, next - start));
        }
    }

    /// <summary>Adds the triangles of a shape, or a single one, simplified as far as a level of detail allows.</summary>
    public static void Add(MeshBuilder builder, Mesh mesh, LoftedShape? shape, MeshPart triangles, in Matrix4x4 matrix, int level)
    {
        var tolerance = ToleranceMetres[level];
        if (level > 0 && shape?.TryAddSimplified(builder, mesh, matrix, tolerance) == true) return;
        if (level > 0 && shape == null && mesh.TriangleArea(triangles.First) < tolerance * tolerance / 2) return;
        builder.Add(mesh, triangles, matrix);
    }

    static LoftedShape? ShapeAt(LoftedShape[] shapes, int vertex)
    {
        int from = 0, to = shapes.Length;
        while (from < to)
        {
            var middle = (from + to) / 2;
            if (shapes[middle].FirstVertex <= vertex) from = middle + 1;
            else to = middle;
        }
        return from > 0 && shapes[from - 1].Owns(vertex) ? shapes[from - 1] : null;
    }
}
