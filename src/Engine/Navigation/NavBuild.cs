namespace Engine;

/// <summary>Makes a mesh in small pieces of work, so that a game can go on meanwhile.</summary>
sealed class NavBuild
{
    /// <summary>Each tells how much work it was: about as much as to lay a body over so many cells.</summary>
    readonly IEnumerator<int> _pieces;

    public NavBuild(NavGeometry geometry, NavAgentType type) => _pieces = Pieces(geometry, type).GetEnumerator();

    /// <summary>The mesh, once it is complete.</summary>
    public NavGround? Ground { get; private set; }

    public static NavGround All(NavGeometry geometry, NavAgentType type)
    {
        var build = new NavBuild(geometry, type);
        while (build._pieces.MoveNext()) { }
        return build.Ground!;
    }

    public void GoOn(int work)
    {
        while (work > 0 && _pieces.MoveNext()) work -= _pieces.Current;
    }

    IEnumerable<int> Pieces(NavGeometry geometry, NavAgentType type)
    {
        var solids = new NavSolids(geometry.Bounds, type);
        foreach (var (triangles, area) in geometry.Bodies) yield return solids.Add(triangles, area);

        var floors = new NavFloors(solids, type);
        foreach (var work in floors.Find(solids)) yield return work;

        var regions = new NavRegions(floors);
        foreach (var work in regions.Find()) yield return work;

        var lines = new List<NavOutline.Line>[regions.Count + 1];
        for (var region = 1; region < lines.Length; region++) lines[region] = [];
        for (var z = 0; z < floors.Depth; z++)
        {
            NavOutline.AddLines(floors, z, lines);
            yield return floors.Width / 4;
        }
        var tilings = new NavTiling[lines.Length];
        for (var region = 1; region < lines.Length; region++)
        {
            tilings[region] = new NavTiling(new NavOutline(lines[region], floors.Width + 1));
            yield return lines[region].Count * 20;
        }
        // The rest, and the first questions to the new mesh, have a frame of their own.
        yield return int.MaxValue;
        Ground = new NavGround(type, floors, tilings);
    }
}
