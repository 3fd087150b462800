namespace Engine;

/// <summary>
/// The borders of a region on the map, in cells: a loop around it against the clock, and one with the clock around each hole.
/// They follow the cells within a tolerance and never touch each other.
/// </summary>
sealed class NavOutline
{
    /// <summary>In cells: how far a wall may lie from the corners that it passes by.</summary>
    const float Tolerance = 1.1f;

    /// <summary>A corner of cells, and the region that lies over the line to the next one; 0 is a wall.</summary>
    public readonly record struct Corner(int X, int Z, int Beyond);

    /// <summary>A side of a cell, between two corners that are numbered row by row.</summary>
    public readonly record struct Line(int From, int To, int Beyond);

    public readonly List<Corner> Corners = [];

    /// <summary>The corner before and after each one. Those left out are their own neighbours.</summary>
    readonly List<int> _before = [], _after = [];

    /// <summary>The corners that give the outline its shape.</summary>
    readonly List<bool> _needed = [];
    readonly List<(int First, int Count)> _loops = [];

    /// <summary>Finds the lines round all regions, in one row of the map.</summary>
    public static void AddLines(NavFloors floors, int z, List<Line>[] lines)
    {
        var across = floors.Width + 1;
        var end = floors.In((z + 1) * floors.Width - 1).End;
        for (var floor = floors.In(z * floors.Width).First; floor < end; floor++)
        {
            var region = floors.Region[floor];
            if (region == NavFloors.None) continue;

            // Each row has one corner more than it has cells.
            var corner = floors.Column(floor) + z;
            for (var side = 0; side < 4; side++)
            {
                var beside = floors.Beside(floor, side);
                var beyond = beside < 0 ? 0 : floors.Region[beside];
                if (beyond == region) continue;
                lines[region].Add(side switch
                {
                    0 => new Line(corner + 1, corner + across + 1, beyond),
                    1 => new Line(corner + across + 1, corner + across, beyond),
                    2 => new Line(corner + across, corner, beyond),
                    _ => new Line(corner, corner + 1, beyond),
                });
            }
        }
    }

    /// <param name="across">How many corners of cells lie in a row of the map.</param>
    public NavOutline(List<Line> lines, int across)
    {
        var from = new Dictionary<int, int>(lines.Count);
        for (var i = 0; i < lines.Count; i++) from.Add(lines[i].From, i);

        foreach (var (start, _, _) in lines)
        {
            if (!from.Remove(start, out var line)) continue;

            var first = Corners.Count;
            var loop = new List<Line> { lines[line] };
            while (from.Remove(lines[line].To, out line)) loop.Add(lines[line]);
            var last = loop[^1];
            foreach (var next in loop)
            {
                if (next.To - next.From != last.To - last.From || next.Beyond != last.Beyond)
                    Corners.Add(new Corner(next.From % across, next.From / across, next.Beyond));
                last = next;
            }
            var count = Corners.Count - first;
            for (var i = 0; i < count; i++)
            {
                _before.Add(first + (i + count - 1) % count);
                _after.Add(first + (i + 1) % count);
                _needed.Add(false);
            }
            _loops.Add((first, count));
            ChooseNeeded(first, count);
        }
        // What is in the way of one corner may go after it.
        for (var left = true; left;)
        {
            left = false;
            for (var i = 0; i < Corners.Count; i++) left |= LeaveOut(i);
        }
    }

    /// <summary>The loops as numbers of corners, the outer one first.</summary>
    public List<List<int>> Loops()
    {
        var loops = new List<List<int>>();
        foreach (var (first, count) in _loops)
        {
            var loop = Enumerable.Range(first, count).Where(i => _after[i] != i).ToList();
            var area = 0L;
            foreach (var i in loop) area += (long)Corners[i].X * Corners[_after[i]].Z - (long)Corners[_after[i]].X * Corners[i].Z;
            loops.Insert(area > 0 ? 0 : loops.Count, loop);
        }
        return loops;
    }

    /// <summary>
    /// The ends of straight walls and of lines to another region stay. Between them, the corner farthest from a straight line
    /// is needed, and so on.
    /// </summary>
    void ChooseNeeded(int first, int count)
    {
        var start = 0;
        while (start < count && !IsFixed(first + start)) start++;
        start %= count;
        _needed[first + start] = true;
        var last = start;
        for (var i = start + 1; i <= start + count; i++)
        {
            if (i < start + count && !IsFixed(first + i % count)) continue;
            _needed[first + i % count] = true;
            Refine(last, i);
            last = i;
        }

        void Refine(int from, int to)
        {
            var farthest = -1;
            var distance = Tolerance;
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
            _needed[first + farthest % count] = true;
            Refine(from, farthest);
            Refine(farthest, to);
        }
    }

    bool IsFixed(int corner) =>
        Corners[corner].Beyond != 0 || Corners[_before[corner]].Beyond != 0 || EndsStraight(corner, _before, _after) || EndsStraight(corner, _after, _before);

    /// <summary>Whether a long straight line ends here, and not only a step of many that make a slanted wall.</summary>
    bool EndsStraight(int corner, List<int> back, List<int> ahead)
    {
        const int Long = 8;
        var line = Way(back[corner], corner);
        var step = Way(ahead[corner], ahead[ahead[corner]]);
        return line.Length() >= Long && Vector2.Dot(line, step) * 3 < line.LengthSquared();

        Vector2 Way(int from, int to) => new(Corners[to].X - Corners[from].X, Corners[to].Z - Corners[from].Z);
    }

    /// <summary>Takes a corner away unless it is needed or something lies in the triangle that would change sides.</summary>
    bool LeaveOut(int i)
    {
        int before = _before[i], after = _after[i];
        if (_needed[i] || before == i || _before[before] == after) return false;

        var (a, b, c) = (Corners[before], Corners[i], Corners[after]);
        int lowX = Math.Min(a.X, Math.Min(b.X, c.X)), highX = Math.Max(a.X, Math.Max(b.X, c.X));
        int lowZ = Math.Min(a.Z, Math.Min(b.Z, c.Z)), highZ = Math.Max(a.Z, Math.Max(b.Z, c.Z));
        var turn = Math.Sign(Turn(a, b, c));
        for (var k = 0; k < Corners.Count; k++)
        {
            var p = Corners[k];
            if (p.X < lowX || p.X > highX || p.Z < lowZ || p.Z > highZ) continue;
            if (k == before || k == i || k == after || _after[k] == k) continue;
            if (Turn(a, b, p) * turn >= 0 && Turn(b, c, p) * turn >= 0 && Turn(c, a, p) * turn >= 0) return false;
        }
        _after[before] = after;
        _before[after] = before;
        _before[i] = _after[i] = i;
        return true;
    }

    /// <summary>Above 0 when the way from a over b to c turns left.</summary>
    public static long Turn(Corner a, Corner b, Corner c) => (long)(b.X - a.X) * (c.Z - a.Z) - (long)(b.Z - a.Z) * (c.X - a.X);

    static float Distance(Corner p, Corner a, Corner b)
    {
        Vector2 line = new(b.X - a.X, b.Z - a.Z), way = new(p.X - a.X, p.Z - a.Z);
        var along = line == Vector2.Zero ? 0 : Maths.Clamp01(Vector2.Dot(way, line) / line.LengthSquared());
        return Vector2.Distance(way, line * along);
    }
}
