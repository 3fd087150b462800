namespace Engine;

/// <summary>
/// Finds the shortest way over a mesh. It looks through the polygons as from a point, one side at a time: each step is a stretch
/// of a side with the last bend from which all of it is in sight.
/// </summary>
sealed class NavSearch
{
    /// <summary>In metres: what lies this near to a sight line is on it.</summary>
    const float Tiny = 2e-4f;

    struct Step
    {
        /// <summary>The last bend, its vertex (-1 is the start) and the way up to it.</summary>
        public Vector2 Root;
        public int RootVertex;
        public float Way;

        /// <summary>The ends of the stretch as seen from the root, and their vertices (-1 within a side).</summary>
        public Vector2 Left, Right;
        public int LeftVertex, RightVertex;

        /// <summary>The polygon behind the stretch and the side through which it is entered.</summary>
        public int Polygon, Side;

        /// <summary>The vertices of that whole side.</summary>
        public int SideLeft, SideRight;
        public int Before;
    }

    /// <summary>Ordered by the total, then by age.</summary>
    readonly PriorityQueue<int, long> _open = new(1024);
    readonly List<int> _bends = new(64);
    Step[] _steps = new Step[1024];
    int _count;

    /// <summary>The shortest way found so far to each vertex, and the search that found it.</summary>
    float[] _ways = [];
    int[] _searches = [];
    int _search;

    /// <summary>The sides of which all was seen from a root, and the way to that root.</summary>
    readonly Dictionary<(int Root, int Right, int Left), float> _seen = [];

    NavGround _ground = null!;
    Vector2 _goal;
    int _areas;

    /// <summary>Both ends must lie on one island.</summary>
    public bool Find(NavGround ground, int startPolygon, Vector3 start, int goalPolygon, Vector3 goal, int areas, NavPath into)
    {
        into.Add(start);
        var polygon = startPolygon;
        _ground = ground;
        _goal = new Vector2(goal.X, goal.Z);
        _areas = areas;
        var from = new Vector2(start.X, start.Z);
        var isStraight = startPolygon == goalPolygon || (ground.Walk(ref polygon, from, _goal, areas, out _) < 0 && polygon == goalPolygon);
        var isFound = isStraight || Search(startPolygon, from, goalPolygon, into);
        into.Add(goal);
        return isFound;
    }

    bool Search(int startPolygon, Vector2 start, int goalPolygon, NavPath into)
    {
        _open.Clear();
        _count = 0;
        _search++;
        _seen.Clear();
        if (_ways.Length < _ground.Vertices.Count)
        {
            _ways = new float[_ground.Vertices.Count * 2];
            _searches = new int[_ground.Vertices.Count * 2];
        }

        var first = _ground.Polygons[startPolygon];
        for (var side = 0; side < first.Vertices.Count; side++)
        {
            int right = first.Vertices[side], left = first.Vertices[first.After(side)];
            Add(first, side, new Step
            {
                Root = start,
                RootVertex = -1,
                Right = _ground.Flat(right),
                RightVertex = right,
                Left = _ground.Flat(left),
                LeftVertex = left,
                Before = -1,
            });
        }
        while (_open.TryDequeue(out var number, out _))
        {
            var step = _steps[number];
            if (step.Polygon == goalPolygon)
            {
                Trace(step, into);
                return true;
            }
            if (!IsDetour(step)) Expand(number);
        }
        return false;
    }

    /// <summary>Looks from a stretch through the polygon behind it, at each of its other sides from right to left.</summary>
    void Expand(int number)
    {
        var step = _steps[number];
        var polygon = _ground.Polygons[step.Polygon];
        Vector2 left = Direction(step.Left - step.Root), right = Direction(step.Right - step.Root);
        bool roundLeft = step.LeftVertex >= 0 && _ground.Bends(step.LeftVertex), roundRight = step.RightVertex >= 0 && _ground.Bends(step.RightVertex);
        for (var side = polygon.After(step.Side); side != step.Side; side = polygon.After(side))
        {
            if (polygon.Neighbours[side] == NavPolygon.Wall) continue;

            int a = polygon.Vertices[side], b = polygon.Vertices[polygon.After(side)];
            Vector2 toA = _ground.Flat(a) - step.Root, toB = _ground.Flat(b) - step.Root;
            // What lies between both sight lines is visible; the rest is reached round an end of the stretch.
            var from = Hidden(NavGround.Cross(right, toA), NavGround.Cross(right, toB));
            var to = 1 - Hidden(-NavGround.Cross(left, toB), -NavGround.Cross(left, toA));
            if (from < to) Add(polygon, side, Part(from, to, step.Root, step.RootVertex, step.Way));
            if (roundRight && from > 0) Add(polygon, side, Part(0, from, step.Right, step.RightVertex, step.Way + Vector2.Distance(step.Root, step.Right)));
            if (roundLeft && to < 1) Add(polygon, side, Part(to, 1, step.Left, step.LeftVertex, step.Way + Vector2.Distance(step.Root, step.Left)));

            Step Part(float begin, float end, Vector2 root, int rootVertex, float way) => new()
            {
                Root = root,
                RootVertex = rootVertex,
                Way = way,
                Right = step.Root + Vector2.Lerp(toA, toB, begin),
                RightVertex = begin == 0 ? a : -1,
                Left = step.Root + Vector2.Lerp(toA, toB, end),
                LeftVertex = end == 1 ? b : -1,
                Before = number,
            };
        }
    }

    /// <summary>The part of a side, from its near end on, that lies outside a sight line: given how far its ends lie inside.</summary>
    static float Hidden(float near, float far)
    {
        if (far < -Tiny) return 1;
        if (near >= -Tiny) return 0;
        // An end on the line belongs to what is seen beside it, so that no corner is lost between two views.
        return far <= Tiny / 2 ? 1 : near / (near - far);
    }

    static Vector2 Direction(Vector2 way)
    {
        var length = way.Length();
        return length < Tiny ? Vector2.Zero : way / length;
    }

    void Add(NavPolygon polygon, int side, Step step)
    {
        step.Polygon = polygon.Neighbours[side];
        if (step.Polygon == NavPolygon.Wall || !_ground.Polygons[step.Polygon].IsIn(_areas)) return;

        // Straight on, no polygon is entered twice; this ends the turning round a root that lies on a side.
        for (var at = step.Before; at >= 0 && _steps[at].RootVertex == step.RootVertex; at = _steps[at].Before)
            if (_steps[at].Polygon == step.Polygon) return;

        step.SideRight = polygon.Vertices[side];
        step.SideLeft = polygon.Vertices[polygon.After(side)];
        if (IsDetour(step) || IsKnown(step)) return;
        Reach(step.RootVertex, step.Way);
        Reach(step.RightVertex, step.Way + Vector2.Distance(step.Root, step.Right));
        Reach(step.LeftVertex, step.Way + Vector2.Distance(step.Root, step.Left));

        step.Side = _ground.Polygons[step.Polygon].Vertices.IndexOf(step.SideLeft);
        var total = step.Way + Least(step);
        if (_count == _steps.Length) Array.Resize(ref _steps, _count * 2);
        _steps[_count] = step;
        _open.Enqueue(_count, (long)BitConverter.SingleToInt32Bits(total) << 32 | (uint)_count);
        _count++;
    }

    /// <summary>Whether all of the side has been seen from that root before, with no longer way to it.</summary>
    bool IsKnown(in Step step)
    {
        var side = (step.RootVertex, step.SideRight, step.SideLeft);
        if (_seen.TryGetValue(side, out var way) && way <= step.Way + Tiny) return true;
        if (step.RightVertex >= 0 && step.LeftVertex >= 0) _seen[side] = step.Way;
        return false;
    }

    void Reach(int vertex, float way)
    {
        if (vertex < 0) return;
        _ways[vertex] = MathF.Min(Way(vertex), way);
        _searches[vertex] = _search;
    }

    float Way(int vertex) => _searches[vertex] == _search ? _ways[vertex] : float.PositiveInfinity;

    /// <summary>Whether the root, or all of the stretch, is reached sooner: over an end of its side and then along it.</summary>
    bool IsDetour(in Step step) =>
        step.RootVertex >= 0 && Way(step.RootVertex) < step.Way - Tiny
        || IsSooner(step.SideRight, step.Left, step) || IsSooner(step.SideLeft, step.Right, step);

    /// <summary>What holds for the far end of a stretch holds for all of it.</summary>
    bool IsSooner(int vertex, Vector2 farEnd, in Step step) =>
        Way(vertex) + Vector2.Distance(_ground.Flat(vertex), farEnd) < step.Way + Vector2.Distance(step.Root, farEnd) - Tiny;

    /// <summary>The shortest way from the root through the stretch to the goal, walls aside.</summary>
    float Least(in Step step)
    {
        var along = step.Right - step.Left;
        var goal = _goal;
        // A goal on this side of the stretch is as far as its mirror image behind it.
        var ahead = NavGround.Cross(along, goal - step.Left);
        if (ahead < 0) goal += new Vector2(along.Y, -along.X) * (2 * ahead / along.LengthSquared());
        return Over(step, goal) is { } bend ? Vector2.Distance(step.Root, bend) + Vector2.Distance(bend, goal) : Vector2.Distance(step.Root, goal);
    }

    /// <summary>The end of the stretch round which a point is reached; none when it is in sight.</summary>
    static Vector2? Over(in Step step, Vector2 point)
    {
        var way = point - step.Root;
        if (NavGround.Cross(Direction(step.Right - step.Root), way) < -Tiny) return step.Right;
        return NavGround.Cross(Direction(step.Left - step.Root), way) > Tiny ? step.Left : null;
    }

    void Trace(Step step, NavPath into)
    {
        _bends.Clear();
        var last = Over(step, _goal);
        for (var at = step; at.RootVertex >= 0; at = _steps[at.Before])
            if (_bends.Count == 0 || _bends[^1] != at.RootVertex) _bends.Add(at.RootVertex);
        for (var i = _bends.Count - 1; i >= 0; i--) into.Add(_ground.Vertices[_bends[i]]);
        if (last is { } bend) into.Add(_ground.Rise(bend, _ground.Polygons[step.Polygon]));
    }
}
