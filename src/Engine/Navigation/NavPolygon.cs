namespace Engine;

/// <summary>A convex piece of the mesh, against the clock as seen on the map.</summary>
sealed class NavPolygon
{
    public const int Wall = -1;

    /// <summary>Numbers of vertices; none while a hole takes its place.</summary>
    public readonly List<int> Vertices = new(16);

    /// <summary>The polygon over the line from each vertex to the next one, or <see cref="Wall"/>.</summary>
    public readonly List<int> Neighbours = new(16);

    public int Region, Area;

    /// <summary>Polygons of one island can be reached from each other.</summary>
    public int Island;
    public Vector3 Min, Max;

    public bool IsIn(int areas) => (areas & 1 << Area) != 0;
    public int After(int side) => side + 1 == Vertices.Count ? 0 : side + 1;

    public void CopyFrom(NavPolygon other)
    {
        Vertices.Clear();
        Vertices.AddRange(other.Vertices);
        Neighbours.Clear();
        Neighbours.AddRange(other.Neighbours);
        Region = other.Region;
        Area = other.Area;
        Min = other.Min;
        Max = other.Max;
    }

    public void FindBounds(List<Vector3> vertices)
    {
        Min = new Vector3(float.PositiveInfinity);
        Max = new Vector3(float.NegativeInfinity);
        foreach (var vertex in Vertices)
        {
            Min = Vector3.Min(Min, vertices[vertex]);
            Max = Vector3.Max(Max, vertices[vertex]);
        }
    }
}
