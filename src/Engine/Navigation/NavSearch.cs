namespace Engine;

/// <summary>
/// Any-angle A* over the mesh (interval search), which finds the true shortest path without a smoothing pass. A search node is an
/// interval on a polygon side plus a root: the last turning point, from which the whole interval is visible.
/// </summary>
sealed class NavSearch
{
    /// <summary>A point this close to a line of sight counts as on it.</summary>
    const float EpsilonMetres = 2e-4f;

    struct Node
    {
        /// <summary>The last turning point, its vertex index (-1 for the start) and the path length up to it.</summary>
        public Vector2 Root;
        public int RootVertex;
        public float Cost;

        /// <summary>The interval's ends as seen from the root, and their vertex indices (-1 if inside the side).</summary>
        public Vector2 Left, Right;
        public int LeftVertex, RightVertex;

        /// <summary>The polygon beyond the interval, and the side through which it is entered.</summary>
        public int Polygon, Side;

        /// <summary>The vertices at the ends of that side.</summary>
        public int SideLeft, SideRight;
        public int Parent;
    }

    /// <summary>The open list, ordered by estimated total length, then by insertion order.</summary>
    readonly PriorityQueue<int, long> _open = new(1024);
    readonly List<int> _turningPoints = new(64);
    Node[] _nodes = new Node[1024];
    int _count;

    /// <summary>Per vertex: the shortest known distance, and the ID of the search that it is valid for.</summary>
    float[] _vertexCosts = [];
    int[] _vertexSearchIds = [];
    int _searchId;

    /// <summary>Sides that were fully visible from a root, with the path length to that root.</summary>
    readonly Dictionary<(int Root, int Right, int Left), float> _seen = [];

    NavMeshData _mesh = null!;
    Vector2 _goal;
    int _areas;

    /// <summary>Both ends must lie on one island.</summary>
    public bool Find(NavMeshData mesh, int startPolygon, Vector3 start, int goalPolygon, Vector3 goal, int areas, NavPath path)
    {
        path.Add(start);
        var polygon = startPolygon;
        _mesh = mesh;
        _goal = new Vector2(goal.X, goal.Z);
        _areas = areas;
        var from = new Vector2(start.X, start.Z);
        var isStraight = startPolygon == goalPolygon
            || (mesh.Raycast(ref polygon, from, _goal, areas, out _) < 0 && polygon == goalPolygon);
        var isFound = isStraight || Search(startPolygon, from, goalPolygon, path);
        path.Add(goal);
        return isFound;
    }

    bool Search(int startPolygon, Vector2 start, int goalPolygon, NavPath path)
    {
        _open.Clear();
        _count = 0;
        _searchId++;
        _seen.Clear();
        if (_vertexCosts.Length < _mesh.Vertices.Count)
        {
            _vertexCosts = new float[_mesh.Vertices.Count * 2];
            _vertexSearchIds = new int[_mesh.Vertices.Count * 2];
        }

        var first = _mesh.Polygons[startPolygon];
        for (var side = 0; side < first.Vertices.Count; side++)
        {
            int right = first.Vertices[side], left = first.Vertices[first.NextSide(side)];
            Add(first, side, new Node
            {
                Root = start,
                RootVertex = -1,
                Right = _mesh.VertexXZ(right),
                RightVertex = right,
                Left = _mesh.VertexXZ(left),
                LeftVertex = left,
                Parent = -1,
            });
        }
        while (_open.TryDequeue(out var index, out _))
        {
            var node = _nodes[index];
            if (node.Polygon == goalPolygon)
            {
                BuildPath(node, path);
                return true;
            }
            if (!IsDetour(node)) Expand(index);
        }
        return false;
    }

    /// <summary>Projects a node's interval onto the other sides of the polygon beyond it, from right to left.</summary>
    void Expand(int index)
    {
        var node = _nodes[index];
        var polygon = _mesh.Polygons[node.Polygon];
        Vector2 left = Direction(node.Left - node.Root), right = Direction(node.Right - node.Root);
        var canTurnLeft = node.LeftVertex >= 0 && _mesh.IsTurningPoint(node.LeftVertex);
        var canTurnRight = node.RightVertex >= 0 && _mesh.IsTurningPoint(node.RightVertex);
        for (var side = polygon.NextSide(node.Side); side != node.Side; side = polygon.NextSide(side))
        {
            if (polygon.Neighbours[side] == NavPolygon.Wall) continue;

            int a = polygon.Vertices[side], b = polygon.Vertices[polygon.NextSide(side)];
            Vector2 toA = _mesh.VertexXZ(a) - node.Root, toB = _mesh.VertexXZ(b) - node.Root;
            // The part between the two lines of sight keeps the root; the rest needs a turn at an end of the interval.
            var from = HiddenFraction(NavMeshData.Cross(right, toA), NavMeshData.Cross(right, toB));
            var to = 1 - HiddenFraction(-NavMeshData.Cross(left, toB), -NavMeshData.Cross(left, toA));
            if (from < to) Add(polygon, side, Successor(from, to, node.Root, node.RootVertex, node.Cost));
            if (canTurnRight && from > 0)
                Add(polygon, side, Successor(0, from, node.Right, node.RightVertex, node.Cost + Vector2.Distance(node.Root, node.Right)));
            if (canTurnLeft && to < 1)
                Add(polygon, side, Successor(to, 1, node.Left, node.LeftVertex, node.Cost + Vector2.Distance(node.Root, node.Left)));

            Node Successor(float begin, float end, Vector2 root, int rootVertex, float cost) => new()
            {
                Root = root,
                RootVertex = rootVertex,
                Cost = cost,
                Right = node.Root + Vector2.Lerp(toA, toB, begin),
                RightVertex = begin == 0 ? a : -1,
                Left = node.Root + Vector2.Lerp(toA, toB, end),
                LeftVertex = end == 1 ? b : -1,
                Parent = index,
            };
        }
    }

    /// <summary>
    /// The fraction of a side, from its near end, outside a line of sight. The arguments are its ends' signed distances (inside is
    /// positive).
    /// </summary>
    static float HiddenFraction(float near, float far)
    {
        if (far < -EpsilonMetres) return 1;
        if (near >= -EpsilonMetres) return 0;
        // An end exactly on the line goes to the hidden part, so that no corner is lost between two intervals.
        return far <= EpsilonMetres / 2 ? 1 : near / (near - far);
    }

    static Vector2 Direction(Vector2 delta)
    {
        var length = delta.Length();
        return length < EpsilonMetres ? Vector2.Zero : delta / length;
    }

    void Add(NavPolygon polygon, int side, Node node)
    {
        node.Polygon = polygon.Neighbours[side];
        if (node.Polygon == NavPolygon.Wall || !_mesh.Polygons[node.Polygon].IsIn(_areas)) return;

        // One root never enters a polygon twice. This stops endless circling around a root that lies on a side.
        for (var at = node.Parent; at >= 0 && _nodes[at].RootVertex == node.RootVertex; at = _nodes[at].Parent)
            if (_nodes[at].Polygon == node.Polygon) return;

        node.SideRight = polygon.Vertices[side];
        node.SideLeft = polygon.Vertices[polygon.NextSide(side)];
        if (IsDetour(node) || IsKnown(node)) return;
        RecordCost(node.RootVertex, node.Cost);
        RecordCost(node.RightVertex, node.Cost + Vector2.Distance(node.Root, node.Right));
        RecordCost(node.LeftVertex, node.Cost + Vector2.Distance(node.Root, node.Left));

        node.Side = _mesh.Polygons[node.Polygon].Vertices.IndexOf(node.SideLeft);
        var total = node.Cost + Heuristic(node);
        if (_count == _nodes.Length) Array.Resize(ref _nodes, _count * 2);
        _nodes[_count] = node;
        _open.Enqueue(_count, (long)BitConverter.SingleToInt32Bits(total) << 32 | (uint)_count);
        _count++;
    }

    /// <summary>Whether the whole side was already seen from this root at no greater cost. Records it otherwise.</summary>
    bool IsKnown(in Node node)
    {
        var side = (node.RootVertex, node.SideRight, node.SideLeft);
        if (_seen.TryGetValue(side, out var cost) && cost <= node.Cost + EpsilonMetres) return true;
        if (node.RightVertex >= 0 && node.LeftVertex >= 0) _seen[side] = node.Cost;
        return false;
    }

    void RecordCost(int vertex, float cost)
    {
        if (vertex < 0) return;
        _vertexCosts[vertex] = MathF.Min(BestCost(vertex), cost);
        _vertexSearchIds[vertex] = _searchId;
    }

    float BestCost(int vertex) => _vertexSearchIds[vertex] == _searchId ? _vertexCosts[vertex] : float.PositiveInfinity;

    /// <summary>Pruning: whether a shorter path is known to the root, or to the whole interval through an end of its side.</summary>
    bool IsDetour(in Node node) =>
        node.RootVertex >= 0 && BestCost(node.RootVertex) < node.Cost - EpsilonMetres
        || IsShorterVia(node.SideRight, node.Left, node) || IsShorterVia(node.SideLeft, node.Right, node);

    /// <summary>Testing the interval's far end is enough: if that is reached sooner, so is the rest.</summary>
    bool IsShorterVia(int vertex, Vector2 farEnd, in Node node) =>
        BestCost(vertex) + Vector2.Distance(_mesh.VertexXZ(vertex), farEnd)
            < node.Cost + Vector2.Distance(node.Root, farEnd) - EpsilonMetres;

    /// <summary>A* heuristic: the shortest distance from the root through the interval to the goal, ignoring walls.</summary>
    float Heuristic(in Node node)
    {
        var along = node.Right - node.Left;
        var goal = _goal;
        // A goal on the root's side of the interval is mirrored to the far side.
        var ahead = NavMeshData.Cross(along, goal - node.Left);
        if (ahead < 0) goal += new Vector2(along.Y, -along.X) * (2 * ahead / along.LengthSquared());
        return TurningPoint(node, goal) is { } bend
            ? Vector2.Distance(node.Root, bend) + Vector2.Distance(bend, goal)
            : Vector2.Distance(node.Root, goal);
    }

    /// <summary>The interval end at which a path to the point must turn; null if the point is directly visible.</summary>
    static Vector2? TurningPoint(in Node node, Vector2 point)
    {
        var toPoint = point - node.Root;
        if (NavMeshData.Cross(Direction(node.Right - node.Root), toPoint) < -EpsilonMetres) return node.Right;
        return NavMeshData.Cross(Direction(node.Left - node.Root), toPoint) > EpsilonMetres ? node.Left : null;
    }

    void BuildPath(Node node, NavPath path)
    {
        _turningPoints.Clear();
        var last = TurningPoint(node, _goal);
        for (var at = node; at.RootVertex >= 0; at = _nodes[at.Parent])
            if (_turningPoints.Count == 0 || _turningPoints[^1] != at.RootVertex) _turningPoints.Add(at.RootVertex);
        for (var i = _turningPoints.Count - 1; i >= 0; i--) path.Add(_mesh.Vertices[_turningPoints[i]]);
        if (last is { } bend) path.Add(_mesh.OnGround(bend, _mesh.Polygons[node.Polygon]));
    }
}
