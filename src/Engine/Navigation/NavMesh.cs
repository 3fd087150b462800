namespace Engine;

/// <summary>Where characters can walk, and how they get there.</summary>
public static class NavMesh
{
    public const int AllAreas = -1;

    /// <summary>The mask of ordinary ground, area 0.</summary>
    public const int Walkable = 1;

    /// <summary>In metres: how far beside the mesh a way may begin and end, and how far over or under it.</summary>
    const float Beside = 0.5f, AboveOrBelow = 2;

    /// <summary>In square metres.</summary>
    const float LargestMap = 300 * 300;

    sealed class State
    {
        public readonly List<NavGround> Grounds = [];
        public readonly List<NavSurface> Unbuilt = [];
        public readonly List<NavObstacle> Obstacles = [];
        public readonly List<NavHole> Holes = [];
        public readonly NavSearch Search = new();
    }

    static readonly PerGame<State> It = new(() => new State());

    internal static List<NavSurface> Unbuilt => It.Value.Unbuilt;
    internal static List<NavObstacle> Obstacles => It.Value.Obstacles;

    /// <summary>Makes the mesh for a kind of agent, in place of the one it had.</summary>
    public static void Build(NavGeometry geometry, int agentType = 0) => Put(NavBuild.All(Limit(geometry), NavAgentType.Of(agentType)));

    /// <summary>What is too large for a mesh is left out, all of it.</summary>
    internal static NavGeometry Limit(NavGeometry geometry)
    {
        var size = geometry.Bounds.Size;
        if (geometry.Bounds.IsEmpty || size.X * size.Z <= LargestMap) return geometry;
        Log.Error($"A navigation mesh of {size.X:0} × {size.Z:0} m is too large. Does scenery lie on a walkable layer?");
        return new NavGeometry();
    }

    internal static void Put(NavGround ground)
    {
        It.Value.Grounds.RemoveAll(g => g.Type == ground.Type);
        It.Value.Grounds.Add(ground);
    }

    /// <summary>Takes a mesh away, unless another one has taken its place.</summary>
    internal static void Remove(NavGround ground) => It.Value.Grounds.Remove(ground);

    /// <summary>
    /// Goes straight from one point towards another and answers whether an edge of the mesh stops it. The hit tells how far it came.
    /// From a point to itself it tells whether, and how near, there is mesh.
    /// </summary>
    public static bool Ray(Vector3 from, Vector3 to, NavFilter filter, out NavHit hit)
    {
        var ground = Ground(from, Beside, AboveOrBelow, filter, out var polygon, out var start);
        if (ground == null)
        {
            hit = None(from);
            return false;
        }
        var side = ground.Walk(ref polygon, new Vector2(start.X, start.Z), new Vector2(to.X, to.Z), filter.Areas, out var end);
        var last = ground.Polygons[polygon];
        hit = Hit(from, ground.Rise(end, last), last);
        if (side < 0) return false;
        hit.Normal = ground.Inwards(last, side);
        return true;
    }

    /// <summary>The nearest place on the mesh.</summary>
    public static bool Sample(Vector3 point, float maxDistance, NavFilter filter, out NavHit hit)
    {
        var ground = Ground(point, maxDistance, maxDistance, filter, out var polygon, out var place);
        hit = ground == null ? None(point) : Hit(point, place, ground.Polygons[polygon]);
        if (hit.Distance <= maxDistance) return true;
        hit = None(point);
        return false;
    }

    /// <summary>Finds the shortest way. True also for a partial one; false when start or goal are off the mesh.</summary>
    public static bool Path(Vector3 from, Vector3 to, NavFilter filter, NavPath into)
    {
        into.Clear();
        var ground = Ground(from, Beside, AboveOrBelow, filter, out var start, out var begin);
        if (ground == null) return false;

        var reach = AboveOrBelow + ground.Type.Hover;
        var goal = ground.Nearest(to, Beside, reach, filter.Areas, out var end);
        if (goal < 0) return false;

        ground.FindIslands(filter.Areas);
        var island = ground.Polygons[start].Island;
        into.Status = ground.Polygons[goal].Island == island ? NavPathStatus.Complete : NavPathStatus.Partial;
        if (into.Status == NavPathStatus.Partial)
            goal = ground.Nearest(to, float.PositiveInfinity, float.PositiveInfinity, filter.Areas, out end, island);
        if (It.Value.Search.Find(ground, start, begin, goal, end, filter.Areas, into)) return true;
        into.Clear();
        return false;
    }

    /// <summary>The mesh as triangles, for pictures of it.</summary>
    public static Vector3[] Triangles(int agentType)
    {
        var triangles = new List<Vector3>();
        foreach (var ground in Grounds())
            if (ground.Type.Id == agentType)
                foreach (var polygon in ground.Polygons)
                    for (var i = 2; i < polygon.Vertices.Count; i++)
                        triangles.AddRange([ground.Vertices[polygon.Vertices[0]], ground.Vertices[polygon.Vertices[i]], ground.Vertices[polygon.Vertices[i - 1]]]);
        return [.. triangles];
    }

    static NavHit None(Vector3 point) => new() { Position = point, Distance = float.PositiveInfinity };
    static NavHit Hit(Vector3 from, Vector3 place, NavPolygon polygon) =>
        new() { Position = place, Distance = Vector3.Distance(from, place), Mask = 1 << polygon.Area };

    /// <summary>The mesh that a question is about, with the place on it that is nearest to a point.</summary>
    static NavGround? Ground(Vector3 point, float beside, float aboveOrBelow, NavFilter filter, out int polygon, out Vector3 place)
    {
        NavGround? best = null;
        polygon = -1;
        place = point;
        foreach (var ground in Grounds())
        {
            if (filter.AgentType != null && filter.AgentType != ground.Type.Id) continue;
            var found = ground.Nearest(point, beside, aboveOrBelow, filter.Areas, out var nearest);
            if (found < 0 || (best != null && Vector3.DistanceSquared(point, nearest) >= Vector3.DistanceSquared(point, place))) continue;
            best = ground;
            polygon = found;
            place = nearest;
        }
        return best;
    }

    /// <summary>All meshes as they are at this moment, with the holes of all obstacles.</summary>
    static List<NavGround> Grounds()
    {
        var it = It.Value;
        while (it.Unbuilt.Count > 0) it.Unbuilt[0].Build();

        it.Holes.Clear();
        foreach (var obstacle in it.Obstacles) it.Holes.Add(new NavHole(obstacle.Transform.Position, obstacle.Radius, obstacle.Height));
        foreach (var ground in it.Grounds) ground.Cut(it.Holes);
        return it.Grounds;
    }
}
