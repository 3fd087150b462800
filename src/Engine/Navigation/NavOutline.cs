namespace Engine;

/// <summary>
/// A region's simplified contours, in cell coordinates: a counter-clockwise outer loop and a clockwise loop around each hole.
/// The loops never touch each other.
/// </summary>
sealed class NavOutline
{
    /// <summary>How far a simplified wall may deviate from the corners that it skips.</summary>
    const float ToleranceCells = 1.1f;

    /// <summary>A grid corner, and the region across the edge to the next corner (0 for a wall).</summary>
    public readonly record struct Corner(int X, int Z, int Beyond);

    /// <summary>A directed cell edge between two grid corners, which are indexed row by row.</summary>
    public readonly record struct Edge(int From, int To, int Beyond);

    public readonly List<Corner> Corners = [];

    /// <summary>Doubly linked list of the corners. A removed corner links to itself.</summary>
    readonly List<int> _previous = [], _next = [];

    /// <summary>Per corner: whether simplification must keep it.</summary>
    readonly List<bool> _keep = [];
    readonly List<(int First, int Count)> _loops = [];

    /// <summary>Collects the boundary edges of all regions in one grid row.</summary>
    public static void AddEdges(NavFloors floors, int z, List<Edge>[] lines)
    {
        var cornersPerRow = floors.Width + 1;
        var end = floors.FloorsIn((z + 1) * floors.Width - 1).End;
        for (var floor = floors.FloorsIn(z * floors.Width).First; floor < end; floor++)
        {
            var region = floors.Region[floor];
            if (region == NavFloors.None) continue;

            // Each row has one corner more than it has cells.
            var corner = floors.Column(floor) + z;
            for (var side = 0; side < 4; side++)
            {
                var beside = floors.Neighbour(floor, side);
                var beyond = beside < 0 ? 0 : floors.Region[beside];
                if (beyond == region) continue;
                lines[region].Add(side switch
                {
                    0 => new Edge(corner + 1, corner + cornersPerRow + 1, beyond),
                    1 => new Edge(corner + cornersPerRow + 1, corner + cornersPerRow, beyond),
                    2 => new Edge(corner + cornersPerRow, corner, beyond),
                    _ => new Edge(corner, corner + 1, beyond),
                });
            }
        }
    }

    /// <param name="cornersPerRow">The number of grid corners in a row.</param>
    public NavOutline(List<Edge> lines, int cornersPerRow)
    {
        var from = new Dictionary<int, int>(lines.Count);
        for (var i = 0; i < lines.Count; i++) from.Add(lines[i].From, i);

        foreach (var (start, _, _) in lines)
        {
            if (!from.Remove(start, out var line)) continue;

            var first = Corners.Count;
            var loop = new List<Edge> { lines[line] };
            while (from.Remove(lines[line].To, out line)) loop.Add(lines[line]);
            var last = loop[^1];
            foreach (var next in loop)
            {
                if (next.To - next.From != last.To - last.From || next.Beyond != last.Beyond)
                    Corners.Add(new Corner(next.From % cornersPerRow, next.From / cornersPerRow, next.Beyond));
                last = next;
            }
            var count = Corners.Count - first;
            for (var i = 0; i < count; i++)
            {
                _previous.Add(first + (i + count - 1) % count);
                _next.Add(first + (i + 1) % count);
                _keep.Add(false);
            }
            _loops.Add((first, count));
            MarkCornersToKeep(first, count);
        }
        // Repeat until stable: removing one corner can unblock the removal of another.
        for (var removedAny = true; removedAny;)
        {
            removedAny = false;
            for (var i = 0; i < Corners.Count; i++) removedAny |= TryRemove(i);
        }
    }

    /// <summary>The loops as corner indices, the outer loop first.</summary>
    public List<List<int>> Loops()
    {
        var loops = new List<List<int>>();
        foreach (var (first, count) in _loops)
        {
            var loop = Enumerable.Range(first, count).Where(i => _next[i] != i).ToList();
            var area = 0L;
            foreach (var i in loop) area += (long)Corners[i].X * Corners[_next[i]].Z - (long)Corners[_next[i]].X * Corners[i].Z;
            loops.Insert(area > 0 ? 0 : loops.Count, loop);
        }
        return loops;
    }

    /// <summary>
    /// Douglas-Peucker simplification between the fixed corners: the ends of straight walls and of borders with other regions.
    /// </summary>
    void MarkCornersToKeep(int first, int count)
    {
        var start = 0;
        while (start < count && !IsFixed(first + start)) start++;
        start %= count;
        _keep[first + start] = true;
        var last = start;
        for (var i = start + 1; i <= start + count; i++)
        {
            if (i < start + count && !IsFixed(first + i % count)) continue;
            _keep[first + i % count] = true;
            Refine(last, i);
            last = i;
        }

        void Refine(int from, int to)
        {
            var farthest = -1;
            var distance = ToleranceCells;
            for (var i = from + 1; i < to; i++)
            {
                var away = Distance(Corners[first + i % count], Corners[first + from % count], Corners[first + to % count]);
                if (away > distance)
                {
                    farthest = i;
                    distance = away;
                }
            }
            if (farthest < 0) return;
            _keep[first + farthest % count] = true;
            Refine(from, farthest);
            Refine(farthest, to);
        }
    }

    bool IsFixed(int corner) =>
        Corners[corner].Beyond != 0 || Corners[_previous[corner]].Beyond != 0
        || EndsStraight(corner, _previous, _next) || EndsStraight(corner, _next, _previous);

    /// <summary>Whether a long straight wall ends here, as opposed to one stair step of a diagonal wall.</summary>
    bool EndsStraight(int corner, List<int> back, List<int> ahead)
    {
        const int MinLengthCells = 8;
        var line = Delta(back[corner], corner);
        var step = Delta(ahead[corner], ahead[ahead[corner]]);
        return line.Length() >= MinLengthCells && Vector2.Dot(line, step) * 3 < line.LengthSquared();

        Vector2 Delta(int from, int to) => new(Corners[to].X - Corners[from].X, Corners[to].Z - Corners[from].Z);
    }

    /// <summary>Removes a corner unless it must be kept or the triangle that would be cut off contains another corner.</summary>
    bool TryRemove(int i)
    {
        int before = _previous[i], after = _next[i];
        if (_keep[i] || before == i || _previous[before] == after) return false;

        var a = Corners[before];
        var b = Corners[i];
        var c = Corners[after];
        int lowX = Math.Min(a.X, Math.Min(b.X, c.X)), highX = Math.Max(a.X, Math.Max(b.X, c.X));
        int lowZ = Math.Min(a.Z, Math.Min(b.Z, c.Z)), highZ = Math.Max(a.Z, Math.Max(b.Z, c.Z));
        var sign = Math.Sign(Orientation(a, b, c));
        for (var k = 0; k < Corners.Count; k++)
        {
            var p = Corners[k];
            if (p.X < lowX || p.X > highX || p.Z < lowZ || p.Z > highZ) continue;
            if (k == before || k == i || k == after || _next[k] == k) continue;
            if (Orientation(a, b, p) * sign >= 0 && Orientation(b, c, p) * sign >= 0 && Orientation(c, a, p) * sign >= 0) return false;
        }
        _next[before] = after;
        _previous[after] = before;
        _previous[i] = _next[i] = i;
        return true;
    }

    /// <summary>Orientation test: positive if a, b, c turn left.</summary>
    public static long Orientation(Corner a, Corner b, Corner c) => (long)(b.X - a.X) * (c.Z - a.Z) - (long)(b.Z - a.Z) * (c.X - a.X);

    static float Distance(Corner p, Corner a, Corner b)
    {
        Vector2 line = new(b.X - a.X, b.Z - a.Z), offset = new(p.X - a.X, p.Z - a.Z);
        var along = line == Vector2.Zero ? 0 : Maths.Clamp01(Vector2.Dot(offset, line) / line.LengthSquared());
        return Vector2.Distance(offset, line * along);
    }
}
