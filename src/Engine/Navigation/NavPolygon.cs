namespace Engine;

/// <summary>A convex polygon of the mesh, counter-clockwise in the XZ plane.</summary>
sealed class NavPolygon
{
    public const int Wall = -1;

    /// <summary>Vertex indices. Empty while carving has replaced the polygon.</summary>
    public readonly List<int> Vertices = new(16);

    /// <summary>The polygon across the side from each vertex to the next, or <see cref="Wall"/>.</summary>
    public readonly List<int> Neighbours = new(16);

    public int Region, Area;

    /// <summary>Connected component: polygons with the same number can reach each other.</summary>
    public int Island;

    /// <summary>The island of this ground while nothing is carved out of the mesh.</summary>
    public int UncarvedIsland;
    public Vector3 Min, Max;

    public bool IsIn(int areas) => (areas & 1 << Area) != 0;
    public int NextSide(int side) => side + 1 == Vertices.Count ? 0 : side + 1;

    public void CopyFrom(NavPolygon other)
    {
        Vertices.Clear();
        Vertices.AddRange(other.Vertices);
        Neighbours.Clear();
        Neighbours.AddRange(other.Neighbours);
        Region = other.Region;
        Area = other.Area;
        UncarvedIsland = other.UncarvedIsland;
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
