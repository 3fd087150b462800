namespace Engine;

/// <summary>The navigation mesh of one agent type: convex polygons with neighbour links.</summary>
sealed partial class NavMeshData
{
    /// <summary>A point this close to a line counts as on it.</summary>
    const float EpsilonMetres = 0.001f;

    readonly NavFloors _floors;
    readonly List<Vector3> _vertices = [];
    readonly List<NavPolygon> _polygons = [];

    /// <summary>Per vertex: whether a shortest path can turn there.</summary>
    readonly List<bool> _isTurningPoint = [];

    readonly Stack<NavPolygon> _open = new();

    /// <summary>Mask of all areas in the mesh.</summary>
    int _areas;

    /// <summary>The area mask that the island numbers are valid for.</summary>
    int _islandAreas;

    /// <param name="regions">The polygons of each region; index 0 is unused.</param>
    public NavMeshData(NavAgentType type, NavFloors floors, NavPolygonizer[] regions)
    {
        Type = type;
        _floors = floors;
        AddPolygons(regions);
        _floors.ReleaseBuildData();
        LinkNeighbours();
        FindTurningPoints();
        _originalPolygonCount = _polygons.Count;
        _originalVertexCount = _vertices.Count;
        FindIslands(NavMesh.AllAreas);
        foreach (var polygon in _polygons) polygon.UncarvedIsland = polygon.Island;
    }

    public NavAgentType Type { get; }
    public IReadOnlyList<Vector3> Vertices => _vertices;
    public IReadOnlyList<NavPolygon> Polygons => _polygons;
    public bool IsTurningPoint(int vertex) => _isTurningPoint[vertex];

    public Vector2 VertexXZ(int vertex) => new(_vertices[vertex].X, _vertices[vertex].Z);

    /// <summary>Where a polygon's side begins, and the vector to its end.</summary>
    (Vector2 Start, Vector2 Line) SideOf(NavPolygon polygon, int side)
    {
        var start = VertexXZ(polygon.Vertices[side]);
        return (start, VertexXZ(polygon.Vertices[polygon.NextSide(side)]) - start);
    }

    /// <summary>Lifts an XZ point of a polygon to ground height.</summary>
    public Vector3 OnGround(Vector2 flat, NavPolygon polygon) =>
        new(flat.X, _floors.Height(flat.X, flat.Y, polygon.Region, (polygon.Min.Y + polygon.Max.Y) / 2), flat.Y);

    /// <summary>Finds the closest point on the mesh and returns its polygon, or -1 if there is none in range.</summary>
    public int Nearest(Vector3 point, float horizontalRange, float verticalRange, int areas, out Vector3 nearest, int island = -1)
    {
        var best = -1;
        nearest = point;
        var flat = new Vector2(point.X, point.Z);
        var bestDistanceSquared = float.PositiveInfinity;
        for (var i = 0; i < _polygons.Count; i++)
        {
            var polygon = _polygons[i];
            if (point.X < polygon.Min.X - horizontalRange || point.X > polygon.Max.X + horizontalRange) continue;
            if (point.Z < polygon.Min.Z - horizontalRange || point.Z > polygon.Max.Z + horizontalRange) continue;
            if (polygon.Vertices.Count == 0 || !polygon.IsIn(areas) || (island >= 0 && polygon.Island != island)) continue;

            var on = ClosestPointXZ(flat, polygon);
            var distanceSquared = Vector2.DistanceSquared(on, flat);
            if (distanceSquared > horizontalRange * horizontalRange || distanceSquared >= bestDistanceSquared) continue;

            var position = OnGround(on, polygon);
            var height = MathF.Abs(position.Y - point.Y);
            distanceSquared += height * height;
            if (height > verticalRange || distanceSquared >= bestDistanceSquared) continue;
            best = i;
            bestDistanceSquared = distanceSquared;
            nearest = position;
        }
        return best;
    }

    /// <summary>
    /// Walks a straight line across the polygons. Returns the blocking side of the last polygon, or -1 if nothing blocks.
    /// </summary>
    public int Raycast(ref int polygon, Vector2 from, Vector2 to, int areas, out Vector2 end)
    {
        const float StepPast = 5 * EpsilonMetres;
        var delta = to - from;
        var length = delta.Length();
        end = to;
        var progress = 0f;
        // A straight line enters no polygon twice; the limit guards against cycles caused by rounding.
        for (var steps = 0; steps < _polygons.Count; steps++)
        {
            var at = _polygons[polygon];
            var exit = FindExitSide(at, from, delta, out var exitFraction);
            if (exit < 0) return -1;

            var next = at.Neighbours[exit];
            var isStopped = next == NavPolygon.Wall || !_polygons[next].IsIn(areas);
            if (isStopped || (exitFraction - progress) * length < 2 * EpsilonMetres)
            {
                // A line that only grazes a corner continues in the polygon beyond it.
                progress = MathF.Max(progress, exitFraction);
                var behind = OnGround(from + delta * (progress + StepPast / length), at);
                var ahead = Nearest(behind, EpsilonMetres, Type.StepHeight, areas, out _);
                if (ahead >= 0 && ahead != polygon)
                {
                    polygon = ahead;
                    progress += StepPast / length;
                    if (progress >= 1) return -1;
                    continue;
                }
                if (isStopped)
                {
                    end = ClosestPointXZ(from + delta * progress, at);
                    return exit;
                }
            }
            polygon = next;
            progress = exitFraction;
        }
        end = ClosestPointXZ(to, _polygons[polygon]);
        return -1;
    }

    /// <summary>
    /// Returns the side through which a segment leaves a polygon, or -1 if it ends inside;
    /// <paramref name="fraction"/> is the fraction travelled.
    /// </summary>
    int FindExitSide(NavPolygon polygon, Vector2 from, Vector2 delta, out float fraction)
    {
        fraction = 1;
        var exit = -1;
        var missed = float.PositiveInfinity;
        for (var side = 0; side < polygon.Vertices.Count; side++)
        {
            var (a, line) = SideOf(polygon, side);
            var leaves = Cross(delta, line);
            if (leaves <= 0) continue;
            var t = (Cross(a - from, line) + EpsilonMetres * line.Length()) / leaves;
            if (t >= 1) continue;

            // Sides can be collinear, so prefer the one that is actually crossed.
            var along = Vector2.Dot(from + delta * t - a, line) / line.LengthSquared();
            var miss = MathF.Max(MathF.Max(-along, along - 1) * line.Length() - 2 * EpsilonMetres, 0);
            if (miss < missed || (miss == missed && t < fraction))
            {
                fraction = t;
                exit = side;
                missed = miss;
            }
        }
        return exit;
    }

    public Vector3 InwardNormal(NavPolygon polygon, int side)
    {
        var (_, line) = SideOf(polygon, side);
        return new Vector3(-line.Y, 0, line.X).Normalized();
    }

    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>The closest point of a polygon in the XZ plane.</summary>
    Vector2 ClosestPointXZ(Vector2 point, NavPolygon polygon)
    {
        if (Contains(polygon, point)) return point;

        var best = point;
        var bestDistanceSquared = float.PositiveInfinity;
        for (var side = 0; side < polygon.Vertices.Count; side++)
        {
            var (a, line) = SideOf(polygon, side);
            var on = a + line * Maths.Clamp01(Vector2.Dot(point - a, line) / line.LengthSquared());
            var distanceSquared = Vector2.DistanceSquared(on, point);
            if (distanceSquared < bestDistanceSquared)
            {
                best = on;
                bestDistanceSquared = distanceSquared;
            }
        }
        return best;
    }

    bool Contains(NavPolygon polygon, Vector2 point)
    {
        for (var side = 0; side < polygon.Vertices.Count; side++)
        {
            var (a, line) = SideOf(polygon, side);
            if (Cross(line, point - a) < 0) return false;
        }
        return true;
    }

    void AddPolygons(NavPolygonizer[] regions)
    {
        var areas = new int[regions.Length];
        for (var floor = 0; floor < _floors.Count; floor++) areas[_floors.Region[floor]] = _floors.Area(floor);

        var atCorner = new Dictionary<(int X, int Z, int Number), int>();
        for (var region = 1; region < regions.Length; region++)
            foreach (var corners in regions[region].Polygons)
            {
                var polygon = new NavPolygon { Region = region, Area = areas[region] };
                foreach (var corner in corners) polygon.Vertices.Add(VertexAt(regions[region].Corners[corner], region));
                polygon.FindBounds(_vertices);
                _polygons.Add(polygon);
                _areas |= 1 << polygon.Area;
            }

        // Weld the vertices of polygons that meet at a corner, except across storeys.
        int VertexAt(NavOutline.Corner corner, int region)
        {
            float x = (corner.X + _floors.X0) * NavHeightfield.CellMetres, z = (corner.Z + _floors.Z0) * NavHeightfield.CellMetres;
            var y = _floors.Height(x, z, region, 0);
            var number = 0;
            for (; atCorner.TryGetValue((corner.X, corner.Z, number), out var vertex); number++)
                if (MathF.Abs(_vertices[vertex].Y - y) < Type.Height / 2) return vertex;
            atCorner[(corner.X, corner.Z, number)] = _vertices.Count;
            _vertices.Add(new Vector3(x, y, z));
            return _vertices.Count - 1;
        }
    }

    void LinkNeighbours()
    {
        var sides = new Dictionary<(int From, int To), int>();
        for (var i = 0; i < _polygons.Count; i++)
            for (var side = 0; side < _polygons[i].Vertices.Count; side++)
                sides[(_polygons[i].Vertices[side], _polygons[i].Vertices[_polygons[i].NextSide(side)])] = i;

        foreach (var polygon in _polygons)
            for (var side = 0; side < polygon.Vertices.Count; side++)
            {
                var reversed = (polygon.Vertices[polygon.NextSide(side)], polygon.Vertices[side]);
                polygon.Neighbours.Add(sides.GetValueOrDefault(reversed, NavPolygon.Wall));
            }
    }

    /// <summary>Shortest paths turn only at reflex boundary vertices (mesh angle between 180° and 360°) and on area borders.</summary>
    void FindTurningPoints()
    {
        var angles = new float[_vertices.Count];
        var borders = new bool[_vertices.Count];
        foreach (var polygon in _polygons)
            for (var side = 0; side < polygon.Vertices.Count; side++)
            {
                var vertex = polygon.Vertices[side];
                var next = polygon.Vertices[polygon.NextSide(side)];
                var before = polygon.Vertices[side == 0 ? ^1 : side - 1];
                Vector2 ahead = VertexXZ(next) - VertexXZ(vertex), behind = VertexXZ(before) - VertexXZ(vertex);
                angles[vertex] += MathF.Atan2(MathF.Abs(Cross(ahead, behind)), Vector2.Dot(ahead, behind));
                if (polygon.Neighbours[side] is >= 0 and var other && _polygons[other].Area != polygon.Area)
                    borders[vertex] = borders[next] = true;
            }
        for (var i = 0; i < angles.Length; i++)
            _isTurningPoint.Add(borders[i] || angles[i] is > MathF.PI + 0.001f and < 2 * MathF.PI - 0.001f);
    }

    /// <summary>Labels the connected components of the polygons in an area mask, by flood fill.</summary>
    public void FindIslands(int areas)
    {
        areas &= _areas;
        if (areas == _islandAreas) return;

        _islandAreas = areas;
        foreach (var polygon in _polygons) polygon.Island = -1;
        var islands = 0;
        foreach (var start in _polygons)
        {
            if (start.Island >= 0 || !start.IsIn(areas)) continue;
            Visit(start);
            while (_open.TryPop(out var polygon))
                foreach (var neighbour in polygon.Neighbours)
                    if (neighbour != NavPolygon.Wall && _polygons[neighbour].Island < 0 && _polygons[neighbour].IsIn(areas))
                        Visit(_polygons[neighbour]);
            islands++;
        }

        void Visit(NavPolygon polygon)
        {
            polygon.Island = islands;
            _open.Push(polygon);
        }
    }
}
