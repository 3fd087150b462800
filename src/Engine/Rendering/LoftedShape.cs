namespace Engine;

/// <summary>
/// A shape lofted by <see cref="MeshBuilder"/>, kept with its mesh so that far views can use a version with fewer faces.
/// It owns a consecutive range of the mesh's vertices.
/// </summary>
sealed record LoftedShape(IReadOnlyList<Vector3[]> Rings, bool IsClosed, Matrix4x4 Transform, int FirstVertex, int VertexCount)
{
    /// <summary>An edge counts as a bevel if it is at most this many tolerances long.</summary>
    const float BevelLimit = 1.8f;

    /// <summary>
    /// Adds a version whose surface stays within a tolerance in metres of the original. Bevels become sharp edges, round sections get
    /// fewer corners, and straight runs of rings are joined. A shape smaller than the tolerance is left out. Returns false, and adds
    /// nothing, if no face can be saved.
    /// </summary>
    public bool TryAddSimplified(MeshBuilder builder, Mesh mesh, in Matrix4x4 matrix, float tolerance)
    {
        var toWorld = Transform * matrix;
        var rings = new List<Vector3[]>(Rings.Count);
        var bounds = Bounds.Empty;
        foreach (var ring in Rings)
        {
            var points = Array.ConvertAll(ring, p => Vector3.Transform(p, toWorld));
            foreach (var point in points) bounds = bounds.With(point);
            rings.Add(points);
        }
        if (bounds.Size.Length() < tolerance) return true;

        SharpenCorners(rings, tolerance);
        if (!IsClosed)
        {
            SharpenEnd(rings, 0, 1, tolerance);
            SharpenEnd(rings, rings.Count - 1, rings.Count - 2, tolerance);
        }
        DropColumns(rings, tolerance);
        DropRings(rings, IsClosed, tolerance);
        if (rings.Count == Rings.Count && rings[0].Length == Rings[0].Length) return false;

        var look = mesh.Vertices[FirstVertex];
        var (joint, isOnSides) = JointOf(mesh);
        builder.At(0, 0, 0).Paint(AverageColor(mesh), look.Glow, look.Gloss).WithJoint(joint, isOnSides).Loft(rings, IsClosed);
        return true;
    }

    public bool Owns(int vertex) => (uint)(vertex - FirstVertex) < VertexCount;

    Color AverageColor(Mesh mesh)
    {
        var sum = Vector4.Zero;
        for (var i = 0; i < VertexCount; i++) sum += mesh.Vertices[FirstVertex + i].Color;
        return (Color)(sum / VertexCount);
    }

    (Vector4 Joint, bool IsOnSides) JointOf(Mesh mesh)
    {
        for (var i = 0; i < VertexCount; i++)
            if (mesh.Vertices[FirstVertex + i] is { Joint.W: not 0 } v) return (v.Joint, v.Normal.Y <= 0.9f);
        return default;
    }

    /// <summary>Replaces each short edge between two long ones, a bevel, by the corner where the long ones meet.</summary>
    static void SharpenCorners(List<Vector3[]> rings, float tolerance)
    {
        var count = rings[0].Length;
        if (count < 6 || count % 2 != 0) return;
        float even = LongestEdge(0), odd = LongestEdge(1);
        if (MathF.Min(even, odd) > BevelLimit * tolerance) return;

        var start = even <= odd ? 0 : 1;
        for (var i = 0; i < rings.Count; i++)
        {
            var ring = rings[i];
            rings[i] = new Vector3[count / 2];
            for (var k = 0; k < count / 2; k++)
            {
                var at = start + 2 * k;
                rings[i][k] = Corner(ring[(at + count - 1) % count], ring[at], ring[(at + 1) % count], ring[(at + 2) % count]);
            }
        }

        float LongestEdge(int from)
        {
            var longest = 0f;
            foreach (var ring in rings)
                for (var k = from; k < count; k += 2) longest = MathF.Max(longest, Vector3.Distance(ring[k], ring[(k + 1) % count]));
            return longest;
        }
    }

    /// <summary>Where the extended edges a-b and d-c meet, or the middle between b and c if they don't.</summary>
    static Vector3 Corner(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        Vector3 along = (b - a).Normalized(), other = (c - d).Normalized(), gap = c - b;
        var normal = Vector3.Cross(along, other);
        var sine = normal.LengthSquared();
        if (sine < 0.01f) return (b + c) / 2;
        var reach = Vector3.Dot(Vector3.Cross(gap, other), normal) / sine;
        return reach >= 0 && reach <= gap.Length() ? b + along * reach : (b + c) / 2;
    }

    /// <summary>Removes the bevel at an end: the neighbouring ring moves to where the end was.</summary>
    static void SharpenEnd(List<Vector3[]> rings, int end, int neighbour, float tolerance)
    {
        if (rings.Count < 3) return;
        Vector3[] outer = rings[end], inner = rings[neighbour];
        for (var k = 0; k < outer.Length; k++)
            if (Vector3.Distance(outer[k], inner[k]) > BevelLimit * tolerance) return;
        var shift = Center(outer) - Center(inner);
        rings[end] = Array.ConvertAll(inner, p => p + shift);
        rings.RemoveAt(neighbour);
    }

    static void DropColumns(List<Vector3[]> rings, float tolerance)
    {
        var count = rings[0].Length;
        var kept = Keep(count, isLoop: true, fewest: 3, (from, to) =>
        {
            foreach (var ring in rings)
                for (var k = from + 1; k < to; k++)
                    if (DistanceToSegment(ring[k], ring[from], ring[to % count]) > tolerance) return false;
            return true;
        });
        if (kept.Count == count) return;
        for (var i = 0; i < rings.Count; i++)
        {
            var ring = rings[i];
            Vector3[] fewer = [.. kept.Select(k => ring[k])];
            // Keep the section's area, or thin things get thinner still.
            var area = Area(fewer);
            var scale = area > 0 ? MathF.Min(MathF.Sqrt(Area(ring) / area), 1.5f) : 1;
            var center = Center(fewer);
            rings[i] = Array.ConvertAll(fewer, p => center + (p - center) * scale);
        }
    }

    static void DropRings(List<Vector3[]> rings, bool isLoop, float tolerance)
    {
        var kept = Keep(rings.Count, isLoop, isLoop ? 3 : 2, (from, to) =>
        {
            for (var i = from + 1; i < to; i++)
                for (var k = 0; k < rings[i].Length; k++)
                    if (DistanceToSegment(rings[i][k], rings[from][k], rings[to % rings.Count][k]) > tolerance) return false;
            return true;
        });
        for (var i = rings.Count - 1; i >= 0; i--)
            if (!kept.Contains(i)) rings.RemoveAt(i);
    }

    /// <summary>
    /// Chooses as few positions as possible such that all between two neighbours can be skipped. The steps are even where that works.
    /// </summary>
    static List<int> Keep(int count, bool isLoop, int fewest, Func<int, int, bool> canSkipBetween)
    {
        var last = isLoop ? count : count - 1;
        for (var step = last / (isLoop ? fewest : 1); step > 1; step--)
            if (last % step == 0 && Enumerable.Range(0, last / step).All(i => canSkipBetween(i * step, (i + 1) * step)))
                return [.. Enumerable.Range(0, last / step + (isLoop ? 0 : 1)).Select(i => i * step)];

        var kept = new List<int> { 0 };
        while (kept[^1] < last)
        {
            var next = kept[^1] + 1;
            while (next < last && canSkipBetween(kept[^1], next + 1)) next++;
            kept.Add(next);
        }
        if (isLoop) kept.RemoveAt(kept.Count - 1);
        return kept.Count < fewest ? [.. Enumerable.Range(0, count)] : kept;
    }

    static float DistanceToSegment(Vector3 point, Vector3 from, Vector3 to)
    {
        var along = to - from;
        var length = along.LengthSquared();
        var t = length == 0 ? 0 : Maths.Clamp01(Vector3.Dot(point - from, along) / length);
        return Vector3.Distance(point, from + along * t);
    }

    static Vector3 Center(Vector3[] ring)
    {
        var sum = Vector3.Zero;
        foreach (var point in ring) sum += point;
        return sum / ring.Length;
    }

    static float Area(Vector3[] ring)
    {
        var sum = Vector3.Zero;
        for (var k = 2; k < ring.Length; k++) sum += Vector3.Cross(ring[k - 1] - ring[0], ring[k] - ring[0]);
        return sum.Length() / 2;
    }
}
