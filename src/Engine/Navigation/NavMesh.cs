namespace Engine;

/// <summary>Navigation queries: raycasts, closest points and pathfinding on the loaded meshes.</summary>
public static class NavMesh
{
    public const int AllAreas = -1;

    /// <summary>The mask of ordinary ground, area 0.</summary>
    public const int Walkable = 1;

    /// <summary>How far horizontally off the mesh the ends of a query may be.</summary>
    const float HorizontalRangeMetres = 0.5f;

    /// <summary>How far above or below the mesh the ends of a query may be.</summary>
    const float VerticalRangeMetres = 2;

    /// <summary>A point that is no farther off the mesh than this, horizontally and in height, belongs to the nearest ground.</summary>
    const float NearbyMetres = 8, NearbyHeightMetres = 4;
    const float MaxSquareMetres = 300 * 300;

    sealed class State
    {
        public readonly List<NavMeshData> Meshes = [];
        public readonly List<NavSurface> Unbuilt = [];
        public readonly List<NavObstacle> Obstacles = [];
        public readonly List<NavHole> Holes = [];
        public readonly NavSearch Search = new();
    }

    static readonly PerGame<State> Current = new(() => new State());

    internal static List<NavSurface> Unbuilt => Current.Value.Unbuilt;
    internal static List<NavObstacle> Obstacles => Current.Value.Obstacles;

    /// <summary>Builds the mesh for an agent type, replacing the previous one.</summary>
    public static void Build(NavGeometry geometry, int agentType = 0) =>
        Register(NavMeshBuilder.BuildNow(RejectIfTooLarge(geometry), NavAgentType.Of(agentType)));

    /// <summary>Logs an error and returns empty geometry if the input is too large to voxelise.</summary>
    internal static NavGeometry RejectIfTooLarge(NavGeometry geometry)
    {
        var size = geometry.Bounds.Size;
        if (geometry.Bounds.IsEmpty || size.X * size.Z <= MaxSquareMetres) return geometry;
        Log.Error($"A navigation mesh of {size.X:0} × {size.Z:0} m is too large. Does scenery lie on a walkable layer?");
        return new NavGeometry();
    }

    internal static void Register(NavMeshData mesh)
    {
        Current.Value.Meshes.RemoveAll(g => g.Type == mesh.Type);
        Current.Value.Meshes.Add(mesh);
    }

    /// <summary>Does nothing if the mesh has already been replaced.</summary>
    internal static void Remove(NavMeshData mesh) => Current.Value.Meshes.Remove(mesh);

    /// <summary>
    /// Casts a ray along the mesh and returns whether an edge blocks it. The hit is filled in either way, with the point reached.
    /// A ray of zero length tells whether there is mesh near a point, and how far away.
    /// </summary>
    public static bool Ray(Vector3 from, Vector3 to, NavFilter filter, out NavHit hit)
    {
        var mesh = FindMesh(from, HorizontalRangeMetres, VerticalRangeMetres, filter, out var polygon, out var start);
        if (mesh == null)
        {
            hit = NoHit(from);
            return false;
        }
        var side = mesh.Raycast(ref polygon, new Vector2(start.X, start.Z), new Vector2(to.X, to.Z), filter.Areas, out var end);
        var last = mesh.Polygons[polygon];
        hit = Hit(from, mesh.OnGround(end, last), last);
        if (side < 0) return false;
        hit.Normal = mesh.InwardNormal(last, side);
        return true;
    }

    /// <summary>Finds the closest point on the mesh within a distance.</summary>
    public static bool Sample(Vector3 point, float maxDistance, NavFilter filter, out NavHit hit)
    {
        var mesh = FindMesh(point, maxDistance, maxDistance, filter, out var polygon, out var position);
        hit = mesh == null ? NoHit(point) : Hit(point, position, mesh.Polygons[polygon]);
        if (hit.Distance <= maxDistance) return true;
        hit = NoHit(point);
        return false;
    }

    /// <summary>Finds the shortest path. Also returns true for a partial path; false if the start or goal is off the mesh.</summary>
    public static bool Path(Vector3 from, Vector3 to, NavFilter filter, NavPath path)
    {
        path.Clear();
        var mesh = FindMesh(from, HorizontalRangeMetres, VerticalRangeMetres, filter, out var start, out var begin);
        if (mesh == null) return false;

        var reach = VerticalRangeMetres + mesh.Type.HoverHeight;
        var goal = mesh.Nearest(to, HorizontalRangeMetres, reach, filter.Areas, out var end);
        if (goal < 0) return false;

        mesh.FindIslands(filter.Areas);
        var island = mesh.Polygons[start].Island;
        path.Status = mesh.Polygons[goal].Island == island ? NavPathStatus.Complete : NavPathStatus.Partial;
        if (path.Status == NavPathStatus.Partial)
            goal = mesh.Nearest(to, float.PositiveInfinity, float.PositiveInfinity, filter.Areas, out end, island);
        if (Current.Value.Search.Find(mesh, start, begin, goal, end, filter.Areas, path)) return true;
        path.Clear();
        return false;
    }

    /// <summary>
    /// Whether there is a way between two points that obstacles, such as closed doors, completely block. The goal may lie on a rock or
    /// over an abyss, as long as there is mesh nearby.
    /// </summary>
    public static bool IsClosedOff(Vector3 from, Vector3 to, NavFilter filter)
    {
        var mesh = FindMesh(from, HorizontalRangeMetres, VerticalRangeMetres, filter, out var start, out _);
        if (mesh == null) return false;
        var goal = mesh.Nearest(to, NearbyMetres, NearbyHeightMetres, filter.Areas, out _);
        if (goal < 0) return false;
        mesh.FindIslands(filter.Areas);
        NavPolygon a = mesh.Polygons[start], b = mesh.Polygons[goal];
        return a.Island != b.Island && a.UncarvedIsland == b.UncarvedIsland;
    }

    /// <summary>The mesh as a triangle list.</summary>
    public static Vector3[] Triangles(int agentType)
    {
        var triangles = new List<Vector3>();
        foreach (var mesh in UpdatedMeshes())
            if (mesh.Type.Id == agentType)
                foreach (var polygon in mesh.Polygons)
                    for (var i = 2; i < polygon.Vertices.Count; i++)
                        foreach (var corner in (int[])[0, i, i - 1]) triangles.Add(mesh.Vertices[polygon.Vertices[corner]]);
        return [.. triangles];
    }

    static NavHit NoHit(Vector3 point) => new() { Position = point, Distance = float.PositiveInfinity };
    static NavHit Hit(Vector3 from, Vector3 position, NavPolygon polygon) =>
        new() { Position = position, Distance = Vector3.Distance(from, position), Mask = 1 << polygon.Area };

    /// <summary>Picks the mesh that matches the filter and is closest to a point, and the closest position on it.</summary>
    static NavMeshData? FindMesh(
        Vector3 point, float horizontalRange, float verticalRange, NavFilter filter, out int polygon, out Vector3 position)
    {
        NavMeshData? best = null;
        polygon = -1;
        position = point;
        foreach (var mesh in UpdatedMeshes())
        {
            if (filter.AgentType != null && filter.AgentType != mesh.Type.Id) continue;
            var found = mesh.Nearest(point, horizontalRange, verticalRange, filter.Areas, out var nearest);
            if (found < 0) continue;
            if (best != null && Vector3.DistanceSquared(point, nearest) >= Vector3.DistanceSquared(point, position)) continue;
            best = mesh;
            polygon = found;
            position = nearest;
        }
        return best;
    }

    /// <summary>Returns all meshes, after finishing pending builds and carving the current obstacles.</summary>
    static List<NavMeshData> UpdatedMeshes()
    {
        var state = Current.Value;
        while (state.Unbuilt.Count > 0) state.Unbuilt[0].Build();

        state.Holes.Clear();
        foreach (var obstacle in state.Obstacles)
            if (obstacle.IsCarving) state.Holes.Add(new NavHole(obstacle.Transform.Position, obstacle.Radius, obstacle.Height));
        foreach (var mesh in state.Meshes) mesh.Carve(state.Holes);
        return state.Meshes;
    }
}
