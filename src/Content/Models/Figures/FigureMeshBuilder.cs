namespace Content;

/// <summary>How the figure shader treats a surface. The values are repeated in Figure.glsl.</summary>
enum FigureSurface { Cloth, Face, Skin, Lacquer, Leg, LeftArm, Heart }

/// <summary>The two joints that move a vertex, and the share of the second.</summary>
readonly record struct SkinWeights(string First, string Second, float Share)
{
    public static Func<Vector3, SkinWeights> Rigid(string bone) => _ => new SkinWeights(bone, bone, 0);

    /// <summary>Weights for a chain of bones listed from the top down, blended within a distance of each joint.</summary>
    public static Func<Vector3, SkinWeights> Hanging(float blendMetres, params string[] bones) => position =>
    {
        var i = 1;
        while (i < bones.Length - 1 && position.Y < FigureSkeleton.PositionOf(bones[i]).Y - blendMetres) i++;
        var joint = FigureSkeleton.PositionOf(bones[i]).Y;
        return new SkinWeights(bones[i - 1], bones[i], Maths.InverseLerp(joint + blendMetres, joint - blendMetres, position.Y));
    };
}

/// <summary>
/// Collects shapes in the figure's bind pose into the parts of a <see cref="ModelRenderer"/>. Each triangle goes to its dominant joint,
/// which is all that other shaders use; the figure shader blends two joints per vertex, packed into the UVs.
/// </summary>
sealed class FigureMeshBuilder
{
    /// <summary>UV x holds the first part's index plus the second's times this.</summary>
    const int PartRadix = 128;

    readonly List<(int Joint, List<Vertex> Vertices, List<int> Indices)> _parts = [];

    public void Add(Func<Vector3, SkinWeights> skin, FigureSurface surface, Action<MeshBuilder> shapes, bool smooth = true)
    {
        var mesh = new MeshBuilder().With(shapes).Build("Shape");
        var vertices = smooth ? Smoothed(mesh.Vertices) : mesh.Vertices;
        var copies = new Dictionary<(int Part, Vertex Vertex), int>();
        foreach (var triangle in mesh.Indices.Chunk(3))
        {
            var lead = skin(vertices[triangle[0]].Position);
            var part = PartOf(lead.Share > 0.5f ? lead.Second : lead.First);
            foreach (var index in triangle)
            {
                var (first, second, share) = skin(vertices[index].Position);
                var vertex = vertices[index] with { Uv = new(PartOf(first) + PartRadix * PartOf(second), (int)surface + share / 2) };
                if (copies.TryAdd((part, vertex), _parts[part].Vertices.Count)) _parts[part].Vertices.Add(vertex);
                _parts[part].Indices.Add(copies[(part, vertex)]);
            }
        }
    }

    public List<(int Joint, Mesh Mesh)> Build() =>
        [.. _parts.Select(part => (part.Joint, new Mesh(FigureSkeleton.Joints[part.Joint].Name, [.. part.Vertices], [.. part.Indices])))];

    /// <summary>A horizontal ellipse of points, clockwise from the front.</summary>
    public static Vector3[] Ellipse(Vector3 centre, float halfWidth, float halfDepth, int count = 10) =>
        Around(count, (_, direction) => centre + direction * new Vector3(halfWidth, 0, halfDepth));

    /// <summary>One point for each of the evenly spaced horizontal directions, clockwise from the front.</summary>
    public static Vector3[] Around(int count, Func<int, Vector3, Vector3> point) =>
        [.. Enumerable.Range(0, count).Select(i => point(i, Maths.Euler(0, 360f * i / count, 0).Forward()))];

    /// <summary>Connects rings, listed from the top down, into a tube with open ends.</summary>
    public static void Shell(MeshBuilder m, params IReadOnlyList<Vector3[]> rings)
    {
        foreach (var (upper, lower) in rings.Zip(rings.Skip(1)))
            for (var i = 0; i < upper.Length; i++)
            {
                var next = (i + 1) % upper.Length;
                m.Face(upper[i], lower[i], lower[next]).Face(upper[i], lower[next], upper[next]);
            }
    }

    static Vertex[] Smoothed(Vertex[] vertices)
    {
        var normals = vertices.GroupBy(Cell).ToDictionary(g => g.Key, g => g.Aggregate(Vector3.Zero, (sum, v) => sum + v.Normal));
        return [.. vertices.Select(v => v with { Normal = normals[Cell(v)].Normalized() })];

        static Vector3 Cell(Vertex vertex) => Vector3.Round(vertex.Position * 5000) + Vector3.One;
    }

    int PartOf(string bone)
    {
        var joint = FigureSkeleton.IndexOf(bone);
        if (_parts.FindIndex(part => part.Joint == joint) is var index and >= 0) return index;
        _parts.Add((joint, [], []));
        return _parts.Count - 1;
    }
}
