namespace Engine;

/// <summary>
/// A corner of a mesh. Its colour tints the material; glow, 0 to 1, makes it shine in that colour by itself. In a mesh for many bones
/// it follows the one of its number.
/// </summary>
public readonly record struct Vertex(Vector3 Position, Vector3 Normal, Vector2 Uv, Color Color, float Glow = 0, float Bone = 0);

/// <summary>A stretch of a mesh's indices that is drawn with a material of its own.</summary>
public readonly record struct MeshPart(int First, int Count);

/// <summary>Triangles in the game's axes, seen from the side on which their corners run clockwise.</summary>
public sealed class Mesh
{
    /// <summary>For shaders that cover the whole view: from -1 to 1 in width and height.</summary>
    public static readonly Mesh FullView = new MeshBuilder().Plate(2, 2).Build("Full view");

    public Mesh(string name, Vertex[] vertices, int[] indices, params MeshPart[] parts)
    {
        Name = name;
        Vertices = vertices;
        Indices = indices;
        VertexCount = vertices.Length;
        IndexCount = indices.Length;
        Parts = parts.Length == 0 ? [new MeshPart(0, indices.Length)] : parts;
        Bounds = Around(vertices);
    }

    public string Name { get; }
    public Vertex[] Vertices { get; private set; }
    public int[] Indices { get; private set; }

    /// <summary>How much of the arrays is in use.</summary>
    public int VertexCount { get; private set; }
    public int IndexCount { get; private set; }
    public MeshPart[] Parts { get; }
    public Bounds Bounds { get; private set; }

    /// <summary>Grows with every change, so that the graphics card gets its copy.</summary>
    public int Version { get; private set; }

    /// <summary>Its corners follow the bones of a character.</summary>
    internal bool HasBones { get; init; }

    /// <summary>New content in one part. The arrays may be longer than what is used, and may be the old ones written anew.</summary>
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

    /// <summary>A copy that is culled by other bounds, for shaders that move its corners.</summary>
    public Mesh WithBounds(Bounds bounds) => new(Name, Vertices, Indices, Parts) { Bounds = bounds };

    static Bounds Around(ReadOnlySpan<Vertex> vertices)
    {
        var bounds = Bounds.Empty;
        foreach (ref readonly var vertex in vertices) bounds = bounds.With(vertex.Position);
        return bounds;
    }
}
