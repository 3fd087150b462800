namespace Engine;

/// <summary>The voxelised geometry: a grid of columns, each a linked list of solid spans.</summary>
sealed class NavHeightfield
{
    public const float CellMetres = 0.125f;

    /// <summary>Area value for surfaces that are too steep.</summary>
    const int Steep = -2;

    public struct SolidSpan
    {
        public float Bottom, Top;

        /// <summary>The area of the top surface; negative if it is not walkable.</summary>
        public int Area;

        /// <summary>Index of the next span up, or -1.</summary>
        public int Above;
    }

    /// <summary>One shape's height range in a column. <c>WalkableTop</c> is its highest surface that is not too steep.</summary>
    struct Cover
    {
        public float Low, High, WalkableTop;
    }

    /// <summary>The grid's origin, in cells from the world origin.</summary>
    public readonly int X0, Z0;
    public readonly int Width, Depth;

    /// <summary>Index of each column's lowest span, or -1.</summary>
    public readonly int[] Lowest;

    readonly float _stepHeight, _minWalkableNormalY;

    /// <summary>Scratch buffer for the shape being rasterised, row by row.</summary>
    Cover[] _cover = [];

    SolidSpan[] _spans;

    public NavHeightfield(Bounds bounds, NavAgentType type)
    {
        _stepHeight = type.StepHeight;
        _minWalkableNormalY = MathF.Cos((type.MaxSlopeDegrees + 0.1f) * Maths.DegToRad);

        if (!bounds.IsEmpty)
        {
            (X0, Width) = Cells(bounds.Min.X, bounds.Max.X);
            (Z0, Depth) = Cells(bounds.Min.Z, bounds.Max.Z);
        }
        Lowest = new int[Width * Depth];
        Array.Fill(Lowest, -1);
        _spans = GC.AllocateUninitializedArray<SolidSpan>(Width * Depth / 2 + 1);
    }

    /// <summary>An upper bound on the number of spans; merged ones are not reclaimed.</summary>
    public int Count { get; private set; }

    public ref readonly SolidSpan this[int index] => ref _spans[index];

    /// <summary>The cells that a coordinate range overlaps. Merely touching a cell does not count.</summary>
    static (int First, int Count) Cells(float from, float to)
    {
        const float Epsilon = 0.001f;
        var first = (int)MathF.Floor(from / CellMetres + Epsilon);
        return (first, Math.Max((int)MathF.Ceiling(to / CellMetres - Epsilon) - first, 1));
    }

    /// <summary>Rasterises a convex shape and returns the number of columns in its bounds.</summary>
    public int Add(ReadOnlySpan<Vector3> triangles, int area)
    {
        var bounds = Bounds.Empty;
        foreach (var point in triangles) bounds = bounds.With(point);
        var (x0, width) = Cells(bounds.Min.X, bounds.Max.X);
        var (z0, depth) = Cells(bounds.Min.Z, bounds.Max.Z);
        if (_cover.Length < width * depth) _cover = new Cover[width * depth];
        var empty = new Cover { Low = float.PositiveInfinity, High = float.NegativeInfinity, WalkableTop = float.NegativeInfinity };
        _cover.AsSpan(0, width * depth).Fill(empty);

        for (var i = 0; i < triangles.Length; i += 3)
            RasterizeTriangle(triangles[i], triangles[i + 1], triangles[i + 2], x0, z0, width, depth);

        for (var z = 0; z < depth; z++)
            for (var x = 0; x < width; x++)
            {
                var cover = _cover[z * width + x];
                if (cover.Low > cover.High) continue;
                var column = (z0 - Z0 + z) * Width + x0 - X0 + x;
                // Within one column, a ramp's side faces reach slightly above its walkable surface.
                if (cover.WalkableTop >= cover.High - CellMetres) Insert(column, cover.Low, cover.WalkableTop, area);
                else Insert(column, cover.Low, cover.High, Steep);
            }
        return width * depth;
    }

    void RasterizeTriangle(Vector3 a, Vector3 b, Vector3 c, int x0, int z0, int width, int depth)
    {
        var toCells = new Vector3(1 / CellMetres, 1, 1 / CellMetres);
        var origin = new Vector3(x0, 0, z0);
        var normal = Vector3.Cross(b - a, c - a).Normalized();
        var isWalkable = MathF.Abs(normal.Y) >= _minWalkableNormalY;
        a = a * toCells - origin;
        b = b * toCells - origin;
        c = c * toCells - origin;

        // The triangle's plane, as the height at cell centres plus the largest deviation within a cell.
        var isVertical = MathF.Abs(normal.Y) < 1e-4f;
        float slopeX = isVertical ? 0 : -normal.X / normal.Y * CellMetres, slopeZ = isVertical ? 0 : -normal.Z / normal.Y * CellMetres;
        var height = a.Y - (a.X - 0.5f) * slopeX - (a.Z - 0.5f) * slopeZ;
        var reach = (MathF.Abs(slopeX) + MathF.Abs(slopeZ)) / 2;

        Span<Vector3> rest = stackalloc Vector3[12], row = stackalloc Vector3[12], cell = stackalloc Vector3[12];
        rest[0] = a;
        rest[1] = b;
        rest[2] = c;
        var restCount = 3;
        for (var z = Math.Max((int)MathF.Min(a.Z, MathF.Min(b.Z, c.Z)), 0); z < depth && restCount > 0; z++)
        {
            var rowCount = Split(rest, ref restCount, row, alongZ: true, z + 1);
            if (rowCount == 0) continue;

            var (x, fullFrom, fullTo) = Extent(row[..rowCount], z);
            x = Math.Max(x, 0);
            while (x < width && rowCount > 0)
            {
                if (x == fullFrom && !isVertical)
                {
                    for (; x < fullTo; x++)
                    {
                        var y = height + x * slopeX + z * slopeZ;
                        ExtendCover(z * width + x, y - reach, y, isWalkable);
                    }
                    Split(row, ref rowCount, cell, alongZ: false, fullTo);
                    continue;
                }
                var count = Split(row, ref rowCount, cell, alongZ: false, x + 1);
                if (count > 0)
                {
                    float low = cell[0].Y, high = low;
                    foreach (var point in cell[1..count])
                    {
                        low = MathF.Min(low, point.Y);
                        high = MathF.Max(high, point.Y);
                    }
                    var ground = isVertical ? high : Math.Clamp(height + x * slopeX + z * slopeZ, low, high);
                    ExtendCover(z * width + x, low, ground, isWalkable);
                }
                x++;
            }
        }
    }

    /// <summary>For a polygon clipped to one row: the first cell that it overlaps, and the range of cells that it covers fully.</summary>
    static (int First, int FullFrom, int FullTo) Extent(ReadOnlySpan<Vector3> row, int z)
    {
        float low = float.PositiveInfinity, nearLow = low, farLow = low, nearHigh = float.NegativeInfinity, farHigh = nearHigh;
        foreach (var point in row)
        {
            low = MathF.Min(low, point.X);
            if (point.Z == z)
            {
                nearLow = MathF.Min(nearLow, point.X);
                nearHigh = MathF.Max(nearHigh, point.X);
            }
            if (point.Z == z + 1)
            {
                farLow = MathF.Min(farLow, point.X);
                farHigh = MathF.Max(farHigh, point.X);
            }
        }
        float from = MathF.Ceiling(MathF.Max(nearLow, farLow)), to = MathF.Floor(MathF.Min(nearHigh, farHigh));
        return from < to ? ((int)low, (int)from, (int)to) : ((int)low, -1, -1);
    }

    /// <summary>
    /// Splits the polygon in <paramref name="rest"/> at a grid line and moves the lower part to <paramref name="before"/>.
    /// </summary>
    static int Split(Span<Vector3> rest, ref int restCount, Span<Vector3> before, bool alongZ, float line)
    {
        Span<Vector3> all = stackalloc Vector3[restCount];
        rest[..restCount].CopyTo(all);
        int beforeCount = 0, behindCount = 0;
        var last = all[^1];
        var lastSide = (alongZ ? last.Z : last.X) - line;
        foreach (var point in all)
        {
            var side = (alongZ ? point.Z : point.X) - line;
            if (side * lastSide < 0)
            {
                var crossing = last + (point - last) * (lastSide / (lastSide - side));
                if (alongZ) crossing.Z = line;
                else crossing.X = line;
                before[beforeCount++] = rest[behindCount++] = crossing;
            }
            if (side <= 0) before[beforeCount++] = point;
            if (side >= 0) rest[behindCount++] = point;
            last = point;
            lastSide = side;
        }
        restCount = behindCount;
        return beforeCount;
    }

    void ExtendCover(int cell, float low, float ground, bool isWalkable)
    {
        ref var cover = ref _cover[cell];
        cover.Low = MathF.Min(cover.Low, low);
        cover.High = MathF.Max(cover.High, ground);
        if (isWalkable) cover.WalkableTop = MathF.Max(cover.WalkableTop, ground);
    }

    void Insert(int column, float bottom, float top, int area)
    {
        if (Count == _spans.Length) Array.Resize(ref _spans, Count * 2);

        var added = new SolidSpan { Bottom = bottom, Top = top, Area = area };
        ref var link = ref Lowest[column];
        while (link >= 0 && _spans[link].Top < added.Bottom) link = ref _spans[link].Above;
        while (link >= 0 && _spans[link].Bottom <= added.Top)
        {
            added = Merge(added, _spans[link]);
            link = added.Above;
        }
        added.Above = link;
        _spans[Count] = added;
        link = Count++;
    }

    /// <summary>Merges two overlapping spans. A steep bump below step height inherits the area of the ground under it.</summary>
    SolidSpan Merge(in SolidSpan added, in SolidSpan other)
    {
        var (high, low) = added.Top >= other.Top ? (added, other) : (other, added);
        return new SolidSpan
        {
            Bottom = MathF.Min(low.Bottom, high.Bottom),
            Top = high.Top,
            Area = high.Area == Steep && high.Top - low.Top <= _stepHeight ? low.Area : high.Area,
            Above = other.Above,
        };
    }
}
