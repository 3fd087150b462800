namespace Engine;

/// <summary>Fills an outline with convex polygons: triangles first, of good shape, then as few pieces as they join to.</summary>
sealed class NavTiling
{
    public readonly List<NavOutline.Corner> Corners;

    /// <summary>The triangle on the left of each line, by the corner that completes it.</summary>
    readonly Dictionary<(int From, int To), int> _third = [];

    /// <summary>Each as corners against the clock.</summary>
    public List<List<int>> Polygons { get; } = [];

    public NavTiling(NavOutline outline)
    {
        Corners = outline.Corners;
        var loops = outline.Loops();
        var ring = loops[0];
        foreach (var hole in loops.Skip(1).OrderBy(l => l.Min(i => Corners[i].X))) JoinHole(ring, hole, loops);
        CutEars(ring);
        Flip();
        Join();
    }

    long Turn(int a, int b, int c) => NavOutline.Turn(Corners[a], Corners[b], Corners[c]);

    /// <summary>Makes a hole part of the ring, by a line there and back from its leftmost corner to the nearest one in sight.</summary>
    void JoinHole(List<int> ring, List<int> hole, List<List<int>> loops)
    {
        var from = hole.MinBy(i => (Corners[i].X, Corners[i].Z));
        var at = Enumerable.Range(0, ring.Count)
            .OrderBy(i => Math.Pow(Corners[ring[i]].X - Corners[from].X, 2) + Math.Pow(Corners[ring[i]].Z - Corners[from].Z, 2))
            .First(i => IsInside(ring, i, from) && loops.TrueForAll(l => IsFree(l, ring[i], from)));

        var start = hole.IndexOf(from);
        ring.InsertRange(at + 1, [.. hole[start..], .. hole[..start], from, ring[at]]);
    }

    /// <summary>Whether a point lies between the two lines that meet at a corner of the ring.</summary>
    bool IsInside(List<int> ring, int at, int point)
    {
        int before = ring[(at + ring.Count - 1) % ring.Count], corner = ring[at], after = ring[(at + 1) % ring.Count];
        bool leftOfFirst = Turn(before, corner, point) > 0, leftOfSecond = Turn(corner, after, point) > 0;
        return Turn(before, corner, after) > 0 ? leftOfFirst && leftOfSecond : leftOfFirst || leftOfSecond;
    }

    bool IsFree(List<int> loop, int a, int b)
    {
        var last = loop[^1];
        foreach (var next in loop)
        {
            if (last != a && last != b && next != a && next != b
                && Math.Sign(Turn(a, b, last)) * Math.Sign(Turn(a, b, next)) <= 0
                && Math.Sign(Turn(last, next, a)) * Math.Sign(Turn(last, next, b)) <= 0) return false;
            last = next;
        }
        return true;
    }

    void CutEars(List<int> ring)
    {
        var at = 0;
        for (var tries = 0; ring.Count > 3 && tries < ring.Count; tries++)
        {
            at %= ring.Count;
            int a = ring[(at + ring.Count - 1) % ring.Count], b = ring[at], c = ring[(at + 1) % ring.Count];
            if (!IsEar(ring, a, b, c))
            {
                at++;
                continue;
            }
            Add(a, b, c);
            ring.RemoveAt(at);
            // The one after the next: ears side by side would all end in one point.
            at++;
            tries = -1;
        }
        if (ring.Count == 3 && Turn(ring[0], ring[1], ring[2]) > 0) Add(ring[0], ring[1], ring[2]);
    }

    bool IsEar(List<int> ring, int a, int b, int c)
    {
        if (Turn(a, b, c) <= 0) return false;
        foreach (var p in ring)
        {
            if (p == a || p == b || p == c) continue;
            if (Turn(a, b, p) >= 0 && Turn(b, c, p) >= 0 && Turn(c, a, p) >= 0) return false;
        }
        return true;
    }

    void Add(int a, int b, int c)
    {
        _third[(a, b)] = c;
        _third[(b, c)] = a;
        _third[(c, a)] = b;
    }

    /// <summary>Turns the line between two triangles wherever the other way gives less pointed ones.</summary>
    void Flip()
    {
        var open = new Stack<(int From, int To)>(_third.Keys.OrderBy(k => k));
        while (open.TryPop(out var line))
        {
            var (a, b) = line;
            if (!_third.TryGetValue((a, b), out var c) || !_third.TryGetValue((b, a), out var d) || !IsInCircle(a, b, c, d)) continue;

            _third.Remove((a, b));
            _third.Remove((b, a));
            Add(a, d, c);
            Add(d, b, c);
            open.Push((a, d));
            open.Push((d, b));
            open.Push((b, c));
            open.Push((c, a));
        }
    }

    /// <summary>Whether d lies within the circle through the corners of a triangle.</summary>
    bool IsInCircle(int a, int b, int c, int d)
    {
        var (ax, az, aa) = From(a);
        var (bx, bz, bb) = From(b);
        var (cx, cz, cc) = From(c);
        return aa * (bx * cz - cx * bz) - bb * (ax * cz - cx * az) + cc * (ax * bz - bx * az) > 0;

        (long X, long Z, long Square) From(int corner)
        {
            long x = Corners[corner].X - Corners[d].X, z = Corners[corner].Z - Corners[d].Z;
            return (x, z, x * x + z * z);
        }
    }

    /// <summary>Takes away the lines between polygons, the longest first, while what they part stays convex together.</summary>
    void Join()
    {
        var owner = new Dictionary<(int From, int To), List<int>>(_third.Count);
        foreach (var ((a, b), c) in _third.OrderBy(t => t.Key))
        {
            if (owner.ContainsKey((a, b))) continue;
            List<int> triangle = [a, b, c];
            owner[(a, b)] = owner[(b, c)] = owner[(c, a)] = triangle;
            Polygons.Add(triangle);
        }
        foreach (var (a, b) in owner.Keys.Where(l => l.From < l.To).OrderByDescending(Length).ThenBy(l => l).ToArray())
        {
            if (!owner.TryGetValue((b, a), out var right)) continue;

            var left = owner[(a, b)];
            int atLeft = left.IndexOf(b), atRight = right.IndexOf(a);
            // From b round the left one to a, then round the right one.
            List<int> joined = [.. left[atLeft..], .. left[..atLeft], .. right[(atRight + 1)..], .. right[..atRight]];
            joined.RemoveAt(joined.Count - 1);
            if (!IsConvexAt(joined, 0) || !IsConvexAt(joined, left.Count - 1)) continue;

            Polygons.Remove(right);
            left.Clear();
            left.AddRange(joined);
            for (var i = 0; i < left.Count; i++) owner[(left[i], left[(i + 1) % left.Count])] = left;
        }

        long Length((int From, int To) line)
        {
            long x = Corners[line.From].X - Corners[line.To].X, z = Corners[line.From].Z - Corners[line.To].Z;
            return x * x + z * z;
        }
    }

    bool IsConvexAt(List<int> polygon, int at) =>
        Turn(polygon[(at + polygon.Count - 1) % polygon.Count], polygon[at], polygon[(at + 1) % polygon.Count]) >= 0;
}
