namespace Engine;

/// <summary>
/// A mesh vertex. Color tints the material, Glow (0 to 1) makes that colour emissive, and Bone is the bone index in a skinned mesh.
/// Gloss does what the material's "_Gloss" does, and lets matt and glossy faces share a draw call.
/// </summary>
public readonly record struct Vertex(
    Vector3 Position, Vector3 Normal, Vector2 Uv, Color Color, float Glow = 0, float Bone = 0, float Gloss = 0)
{
    /// <summary>In a thin rod or rope, the offset from its middle line. It is drawn at least a pixel wide.</summary>
    public Vector3 Outward { get; init; }

    /// <summary>
    /// For a surface seen through narrow joints: the colour of what lies around them; alpha is their width in metres, negative in a wall.
    /// </summary>
    public Vector4 Joint { get; init; }
}

/// <summary>A submesh: a range of indices drawn with its own material.</summary>
public readonly record struct MeshPart(int First, int Count);

/// <summary>An indexed triangle mesh. Front faces are wound clockwise.</summary>
public sealed class Mesh
{
    /// <summary>A quad from -1 to 1, for full-screen shaders.</summary>
    public static readonly Mesh FullView = new MeshBuilder().Plate(2, 2).Build("Full view");

    Mesh? _far;

    public Mesh(string name, Vertex[] vertices, int[] indices, params MeshPart[] parts)
    {
        Name = name;
        Vertices = vertices;
        Indices = indices;
        VertexCount = vertices.Length;
        IndexCount = indices.Length;
        Parts = parts.Length == 0 ? [new MeshPart(0, indices.Length)] : parts;
        Bounds = BoundsOf(vertices);
    }

    public string Name { get; }
    public Vertex[] Vertices { get; private set; }
    public int[] Indices { get; private set; }

    /// <summary>The number of array entries in use.</summary>
    public int VertexCount { get; private set; }
    public int IndexCount { get; private set; }
    public MeshPart[] Parts { get; }
    public Bounds Bounds { get; private set; }

    /// <summary>Incremented on every change, which triggers a GPU upload.</summary>
    public int Version { get; private set; }

    /// <summary>The shapes it was lofted from, in the order of their vertices.</summary>
    internal LoftedShape[] Shapes { get; init; } = [];

    /// <summary>A version with fewer triangles for far views, or the mesh itself if it can't be simplified.</summary>
    internal Mesh Far => _far ??= Shapes.Length > 0 ? MeshDetail.Simplify(this, MeshDetail.FarLevel) : this;

    /// <summary>For a large static mesh: its regions, each with its own level of detail.</summary>
    internal MeshCluster[]? Clusters { get; init; }

    /// <summary>Whether it is skinned.</summary>
    internal bool HasBones { get; init; }

    /// <summary>Replaces the geometry of a single-part mesh. The arrays may be reused, and longer than the counts.</summary>
    public void Set(Vertex[] vertices, int vertexCount, int[] indices, int indexCount, Bounds bounds)
    {
        Vertices = vertices;
        VertexCount = vertexCount;
        Indices = indices;
        IndexCount = indexCount;
        Parts[0] = new MeshPart(0, indexCount);
        Bounds = bounds;
        Version++;
    }

    /// <summary>A copy with other culling bounds, for shaders that displace vertices.</summary>
    public Mesh WithBounds(Bounds bounds) => new(Name, Vertices, Indices, Parts) { Bounds = bounds };

    /// <summary>A copy with changed vertices, in the same order, and other parts.</summary>
    public Mesh With(Vertex[] vertices, MeshPart[] parts) => new(Name, vertices, Indices, parts) { Shapes = Shapes };

    /// <summary>The area of the triangle that starts at this position in <see cref="Indices"/>.</summary>
    public float TriangleArea(int first)
    {
        var origin = Vertices[Indices[first]].Position;
        return Vector3.Cross(Vertices[Indices[first + 1]].Position - origin, Vertices[Indices[first + 2]].Position - origin).Length() / 2;
    }

    static Bounds BoundsOf(ReadOnlySpan<Vertex> vertices)
    {
        var bounds = Bounds.Empty;
        foreach (ref readonly var vertex in vertices) bounds = bounds.With(vertex.Position);
        return bounds;
    }
}
