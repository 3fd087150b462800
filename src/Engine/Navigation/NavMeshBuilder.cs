namespace Engine;

/// <summary>
/// Builds a navigation mesh incrementally, so that the work can be spread over frames. Stages: voxelise the geometry, find walkable
/// cells, partition them into regions, trace each region's outline, split the outlines into convex polygons.
/// </summary>
sealed class NavMeshBuilder
{
    /// <summary>Each step yields its cost, in units of about one voxelised cell.</summary>
    readonly IEnumerator<int> _steps;

    public NavMeshBuilder(NavGeometry geometry, NavAgentType type) => _steps = Steps(geometry, type).GetEnumerator();

    /// <summary>Null until the build is complete.</summary>
    public NavMeshData? Result { get; private set; }

    public static NavMeshData BuildNow(NavGeometry geometry, NavAgentType type)
    {
        var build = new NavMeshBuilder(geometry, type);
        while (build._steps.MoveNext()) { }
        return build.Result!;
    }

    public void Advance(int cost)
    {
        while (cost > 0 && _steps.MoveNext()) cost -= _steps.Current;
    }

    IEnumerable<int> Steps(NavGeometry geometry, NavAgentType type)
    {
        var heightfield = new NavHeightfield(geometry.Bounds, type);
        foreach (var (triangles, area) in geometry.Shapes) yield return heightfield.Add(triangles, area);

        var floors = new NavFloors(heightfield, type);
        foreach (var cost in floors.Find(heightfield)) yield return cost;

        var regions = new NavRegions(floors);
        foreach (var cost in regions.Find()) yield return cost;

        var lines = new List<NavOutline.Edge>[regions.Count + 1];
        for (var region = 1; region < lines.Length; region++) lines[region] = [];
        for (var z = 0; z < floors.Depth; z++)
        {
            NavOutline.AddEdges(floors, z, lines);
            yield return floors.Width / 4;
        }
        var polygonizers = new NavPolygonizer[lines.Length];
        for (var region = 1; region < lines.Length; region++)
        {
            polygonizers[region] = new NavPolygonizer(new NavOutline(lines[region], floors.Width + 1));
            yield return lines[region].Count * 20;
        }
        // Use up the budget, so that the final assembly and the first queries get a frame of their own.
        yield return int.MaxValue;
        Result = new NavMeshData(type, floors, polygonizers);
    }
}
