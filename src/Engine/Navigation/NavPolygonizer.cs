namespace Engine;

/// <summary>Splits an outline into convex polygons: ear clipping, Delaunay edge flips, then greedy merging of the triangles.</summary>
sealed class NavPolygonizer
{
    public readonly List<NavOutline.Corner> Corners;

    /// <summary>The triangulation: maps each directed edge to the third corner of the triangle on its left.</summary>
    readonly Dictionary<(int From, int To), int> _thirdCorner = [];

    /// <summary>Counter-clockwise lists of corner indices.</summary>
    public List<List<int>> Polygons { get; } = [];

    public NavPolygonizer(NavOutline outline)
    {
        Corners = outline.Corners;
        var loops = outline.Loops();
        var ring = loops[0];
        foreach (var hole in loops.Skip(1).OrderBy(l => l.Min(i => Corners[i].X))) BridgeHole(ring, hole, loops);
        ClipEars(ring);
        FlipEdges();
        MergePolygons();
    }

    long Orientation(int a, int b, int c) => NavOutline.Orientation(Corners[a], Corners[b], Corners[c]);

    /// <summary>Splices a hole into the outer ring with a bridge from its leftmost corner to the closest visible ring corner.</summary>
    void BridgeHole(List<int> ring, List<int> hole, List<List<int>> loops)
    {
        var from = hole.MinBy(i => (Corners[i].X, Corners[i].Z));
        var at = Enumerable.Range(0, ring.Count)
            .OrderBy(i => Math.Pow(Corners[ring[i]].X - Corners[from].X, 2) + Math.Pow(Corners[ring[i]].Z - Corners[from].Z, 2))
            .First(i => IsInside(ring, i, from) && loops.TrueForAll(l => IsUncrossed(l, ring[i], from)));

        var start = hole.IndexOf(from);
        ring.InsertRange(at + 1, [.. hole[start..], .. hole[..start], from, ring[at]]);
    }

    /// <summary>Whether a point lies within the interior angle at a corner of the ring.</summary>
    bool IsInside(List<int> ring, int at, int point)
    {
        int before = ring[(at + ring.Count - 1) % ring.Count], corner = ring[at], after = ring[(at + 1) % ring.Count];
        bool leftOfFirst = Orientation(before, corner, point) > 0, leftOfSecond = Orientation(corner, after, point) > 0;
        return Orientation(before, corner, after) > 0 ? leftOfFirst && leftOfSecond : leftOfFirst || leftOfSecond;
    }

    bool IsUncrossed(List<int> loop, int a, int b)
    {
        var last = loop[^1];
        foreach (var next in loop)
        {
            if (last != a && last != b && next != a && next != b
                && Math.Sign(Orientation(a, b, last)) * Math.Sign(Orientation(a, b, next)) <= 0
                && Math.Sign(Orientation(last, next, a)) * Math.Sign(Orientation(last, next, b)) <= 0) return false;
            last = next;
        }
        return true;
    }

    void ClipEars(List<int> ring)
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
            AddTriangle(a, b, c);
            ring.RemoveAt(at);
            // Skip a corner: clipping adjacent ears would produce a fan of slivers.
            at++;
            tries = -1;
        }
        if (ring.Count == 3 && Orientation(ring[0], ring[1], ring[2]) > 0) AddTriangle(ring[0], ring[1], ring[2]);
    }

    bool IsEar(List<int> ring, int a, int b, int c)
    {
        if (Orientation(a, b, c) <= 0) return false;
        foreach (var p in ring)
        {
            if (p == a || p == b || p == c) continue;
            if (Orientation(a, b, p) >= 0 && Orientation(b, c, p) >= 0 && Orientation(c, a, p) >= 0) return false;
        }
        return true;
    }

    void AddTriangle(int a, int b, int c)
    {
        _thirdCorner[(a, b)] = c;
        _thirdCorner[(b, c)] = a;
        _thirdCorner[(c, a)] = b;
    }

    /// <summary>Flips edges until the triangulation is Delaunay, which avoids slivers.</summary>
    void FlipEdges()
    {
        var open = new Stack<(int From, int To)>(_thirdCorner.Keys.OrderBy(k => k));
        while (open.TryPop(out var edge))
        {
            var (a, b) = edge;
            if (!_thirdCorner.TryGetValue((a, b), out var c) || !_thirdCorner.TryGetValue((b, a), out var d)) continue;
            if (!IsInCircle(a, b, c, d)) continue;

            _thirdCorner.Remove((a, b));
            _thirdCorner.Remove((b, a));
            AddTriangle(a, d, c);
            AddTriangle(d, b, c);
            open.Push((a, d));
            open.Push((d, b));
            open.Push((b, c));
            open.Push((c, a));
        }
    }

    /// <summary>Whether d lies inside the circumcircle of the triangle a, b, c.</summary>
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

    /// <summary>Merges adjacent polygons, longest shared edge first, as long as the result is convex.</summary>
    void MergePolygons()
    {
        var owner = new Dictionary<(int From, int To), List<int>>(_thirdCorner.Count);
        foreach (var ((a, b), c) in _thirdCorner.OrderBy(t => t.Key))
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
            // From b around the left polygon to a, then around the right one.
            List<int> joined = [.. left[atLeft..], .. left[..atLeft], .. right[(atRight + 1)..], .. right[..atRight]];
            joined.RemoveAt(joined.Count - 1);
            if (!IsConvexAt(joined, 0) || !IsConvexAt(joined, left.Count - 1)) continue;

            Polygons.Remove(right);
            left.Clear();
            left.AddRange(joined);
            for (var i = 0; i < left.Count; i++) owner[(left[i], left[(i + 1) % left.Count])] = left;
        }

        long Length((int From, int To) edge)
        {
            long x = Corners[edge.From].X - Corners[edge.To].X, z = Corners[edge.From].Z - Corners[edge.To].Z;
            return x * x + z * z;
        }
    }

    bool IsConvexAt(List<int> polygon, int at) =>
        Orientation(polygon[(at + polygon.Count - 1) % polygon.Count], polygon[at], polygon[(at + 1) % polygon.Count]) >= 0;
}
