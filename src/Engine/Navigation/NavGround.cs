namespace Engine;

/// <summary>The mesh for one kind of agent: convex polygons that know their neighbours.</summary>
sealed partial class NavGround
{
    /// <summary>In metres: what lies this near to a line counts as on it.</summary>
    const float Touch = 0.001f;

    readonly NavFloors _floors;
    readonly List<Vector3> _vertices = [];
    readonly List<NavPolygon> _polygons = [];

    /// <summary>Whether a way may bend round a vertex.</summary>
    readonly List<bool> _bends = [];

    readonly Stack<NavPolygon> _open = new();

    /// <summary>All areas that there are, and those that the islands were found for.</summary>
    int _areas, _islandAreas;

    /// <param name="regions">The pieces of each region, the first one at 1.</param>
    public NavGround(NavAgentType type, NavFloors floors, NavTiling[] regions)
    {
        Type = type;
        _floors = floors;
        AddPolygons(regions);
        _floors.Forget();
        Connect();
        FindBends();
        _wholePolygons = _polygons.Count;
        _wholeVertices = _vertices.Count;
    }

    public NavAgentType Type { get; }
    public IReadOnlyList<Vector3> Vertices => _vertices;
    public IReadOnlyList<NavPolygon> Polygons => _polygons;
    public bool Bends(int vertex) => _bends[vertex];

    public Vector2 Flat(int vertex) => new(_vertices[vertex].X, _vertices[vertex].Z);

    /// <summary>A point of a polygon, on the ground.</summary>
    public Vector3 Rise(Vector2 flat, NavPolygon polygon) =>
        new(flat.X, _floors.Height(flat.X, flat.Y, polygon.Region, (polygon.Min.Y + polygon.Max.Y) / 2), flat.Y);

    /// <summary>The place on the mesh that is nearest to a point, and its polygon; -1 when there is none in reach.</summary>
    public int Nearest(Vector3 point, float beside, float aboveOrBelow, int areas, out Vector3 nearest, int island = -1)
    {
        var best = -1;
        nearest = point;
        var flat = new Vector2(point.X, point.Z);
        var bestSquare = float.PositiveInfinity;
        for (var i = 0; i < _polygons.Count; i++)
        {
            var polygon = _polygons[i];
            if (point.X < polygon.Min.X - beside || point.X > polygon.Max.X + beside) continue;
            if (point.Z < polygon.Min.Z - beside || point.Z > polygon.Max.Z + beside) continue;
            if (polygon.Vertices.Count == 0 || !polygon.IsIn(areas) || (island >= 0 && polygon.Island != island)) continue;

            var on = Clamp(flat, polygon);
            var square = Vector2.DistanceSquared(on, flat);
            if (square > beside * beside || square >= bestSquare) continue;

            var place = Rise(on, polygon);
            var height = MathF.Abs(place.Y - point.Y);
            square += height * height;
            if (height > aboveOrBelow || square >= bestSquare) continue;
            best = i;
            bestSquare = square;
            nearest = place;
        }
        return best;
    }

    /// <summary>Goes straight over the mesh as far as it can. The side of the last polygon that stopped it, -1 when nothing did.</summary>
    public int Walk(ref int polygon, Vector2 from, Vector2 to, int areas, out Vector2 end)
    {
        const float StepPast = 5 * Touch;
        var way = to - from;
        var length = way.Length();
        end = to;
        var done = 0f;
        // No straight way enters a polygon twice, so more steps than that are a fault of rounding.
        for (var steps = 0; steps < _polygons.Count; steps++)
        {
            var at = _polygons[polygon];
            var exit = Exit(at, from, way, out var left);
            if (exit < 0) return -1;

            var next = at.Neighbours[exit];
            var isStopped = next == NavPolygon.Wall || !_polygons[next].IsIn(areas);
            if (isStopped || (left - done) * length < 2 * Touch)
            {
                // A way that only touches a corner goes on in the polygon behind it.
                done = MathF.Max(done, left);
                var behind = Rise(from + way * (done + StepPast / length), at);
                var ahead = Nearest(behind, Touch, Type.StepHeight, areas, out _);
                if (ahead >= 0 && ahead != polygon)
                {
                    polygon = ahead;
                    done += StepPast / length;
                    if (done >= 1) return -1;
                    continue;
                }
                if (isStopped)
                {
                    end = Clamp(from + way * done, at);
                    return exit;
                }
            }
            polygon = next;
            done = left;
        }
        end = Clamp(to, _polygons[polygon]);
        return -1;
    }

    /// <summary>The side through which a way leaves a polygon, and after how much of it; -1 when it ends inside.</summary>
    int Exit(NavPolygon polygon, Vector2 from, Vector2 way, out float left)
    {
        left = 1;
        var exit = -1;
        var missed = float.PositiveInfinity;
        for (var side = 0; side < polygon.Vertices.Count; side++)
        {
            Vector2 a = Flat(polygon.Vertices[side]), line = Flat(polygon.Vertices[polygon.After(side)]) - a;
            var leaves = Cross(way, line);
            if (leaves <= 0) continue;
            var t = (Cross(a - from, line) + Touch * line.Length()) / leaves;
            if (t >= 1) continue;

            // The way meets the side itself, not only its line: several sides can lie in one line.
            var along = Vector2.Dot(from + way * t - a, line) / line.LengthSquared();
            var miss = MathF.Max(MathF.Max(-along, along - 1) * line.Length() - 2 * Touch, 0);
            if (miss < missed || (miss == missed && t < left))
            {
                left = t;
                exit = side;
                missed = miss;
            }
        }
        return exit;
    }

    /// <summary>The normal of a side, back into the polygon.</summary>
    public Vector3 Inwards(NavPolygon polygon, int side)
    {
        var line = Flat(polygon.Vertices[polygon.After(side)]) - Flat(polygon.Vertices[side]);
        return new Vector3(-line.Y, 0, line.X).Normal();
    }

    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>The point of a polygon that is nearest on the map.</summary>
    Vector2 Clamp(Vector2 point, NavPolygon polygon)
    {
        if (Contains(polygon, point)) return point;

        var best = point;
        var bestSquare = float.PositiveInfinity;
        for (var side = 0; side < polygon.Vertices.Count; side++)
        {
            Vector2 a = Flat(polygon.Vertices[side]), line = Flat(polygon.Vertices[polygon.After(side)]) - a;
            var on = a + line * Maths.Clamp01(Vector2.Dot(point - a, line) / line.LengthSquared());
            var square = Vector2.DistanceSquared(on, point);
            if (square < bestSquare)
            {
                best = on;
                bestSquare = square;
            }
        }
        return best;
    }

    bool Contains(NavPolygon polygon, Vector2 point)
    {
        for (var side = 0; side < polygon.Vertices.Count; side++)
        {
            var a = Flat(polygon.Vertices[side]);
            if (Cross(Flat(polygon.Vertices[polygon.After(side)]) - a, point - a) < 0) return false;
        }
        return true;
    }

    void AddPolygons(NavTiling[] regions)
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

        // Polygons that meet at a corner share its vertex; those on different storeys do not.
        int VertexAt(NavOutline.Corner corner, int region)
        {
            float x = (corner.X + _floors.X0) * NavSolids.Cell, z = (corner.Z + _floors.Z0) * NavSolids.Cell;
            var y = _floors.Height(x, z, region, 0);
            var number = 0;
            for (; atCorner.TryGetValue((corner.X, corner.Z, number), out var vertex); number++)
                if (MathF.Abs(_vertices[vertex].Y - y) < Type.Height / 2) return vertex;
            atCorner[(corner.X, corner.Z, number)] = _vertices.Count;
            _vertices.Add(new Vector3(x, y, z));
            return _vertices.Count - 1;
        }
    }

    void Connect()
    {
        var sides = new Dictionary<(int From, int To), int>();
        for (var i = 0; i < _polygons.Count; i++)
            for (var side = 0; side < _polygons[i].Vertices.Count; side++)
                sides[(_polygons[i].Vertices[side], _polygons[i].Vertices[_polygons[i].After(side)])] = i;

        foreach (var polygon in _polygons)
            for (var side = 0; side < polygon.Vertices.Count; side++)
                polygon.Neighbours.Add(sides.GetValueOrDefault((polygon.Vertices[polygon.After(side)], polygon.Vertices[side]), NavPolygon.Wall));
    }

    /// <summary>A way bends where the mesh around a vertex is wider than half a turn but not whole, or where another area begins.</summary>
    void FindBends()
    {
        var angles = new float[_vertices.Count];
        var borders = new bool[_vertices.Count];
        foreach (var polygon in _polygons)
            for (var side = 0; side < polygon.Vertices.Count; side++)
            {
                int vertex = polygon.Vertices[side], next = polygon.Vertices[polygon.After(side)], before = polygon.Vertices[side == 0 ? ^1 : side - 1];
                Vector2 ahead = Flat(next) - Flat(vertex), behind = Flat(before) - Flat(vertex);
                angles[vertex] += MathF.Atan2(MathF.Abs(Cross(ahead, behind)), Vector2.Dot(ahead, behind));
                if (polygon.Neighbours[side] is >= 0 and var other && _polygons[other].Area != polygon.Area) borders[vertex] = borders[next] = true;
            }
        for (var i = 0; i < angles.Length; i++) _bends.Add(borders[i] || angles[i] is > MathF.PI + 0.001f and < 2 * MathF.PI - 0.001f);
    }

    /// <summary>Numbers the islands that remain when only some areas count.</summary>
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
            Reach(start);
            while (_open.TryPop(out var polygon))
                foreach (var neighbour in polygon.Neighbours)
                    if (neighbour != NavPolygon.Wall && _polygons[neighbour].Island < 0 && _polygons[neighbour].IsIn(areas)) Reach(_polygons[neighbour]);
            islands++;
        }

        void Reach(NavPolygon polygon)
        {
            polygon.Island = islands;
            _open.Push(polygon);
        }
    }
}
