namespace Engine;

/// <summary>A corner of a mesh. Its colour tints the material.</summary>
public readonly record struct Vertex(Vector3 Position, Vector3 Normal, Vector2 Uv, Color Color);

/// <summary>Triangles in the game's axes, seen from the side on which their corners run clockwise.</summary>
public sealed class Mesh(string name, Vertex[] vertices, int[] indices)
{
    public string Name { get; } = name;
    public Vertex[] Vertices { get; private set; } = vertices;
    public int[] Indices { get; private set; } = indices;
    public Bounds Bounds { get; private set; } = Around(vertices);

    /// <summary>Grows with every change, so that the graphics card gets its copy.</summary>
    public int Version { get; private set; }

    public void Set(Vertex[] vertices, int[] indices, Bounds? bounds = null)
    {
        (Vertices, Indices, Bounds) = (vertices, indices, bounds ?? Around(vertices));
        Version++;
    }

    static Bounds Around(Vertex[] vertices)
    {
        var bounds = Bounds.Empty;
        foreach (var vertex in vertices) bounds = bounds.With(vertex.Position);
        return bounds;
    }
}
