namespace Engine;

/// <summary>The world cut into upright columns, each with the stretches that are solid.</summary>
sealed class NavSolids
{
    public const float Cell = 0.125f;

    /// <summary>The area of ground that is too steep.</summary>
    const int Steep = -2;

    public struct Stretch
    {
        public float Bottom, Top;

        /// <summary>What lies on top: an area, or below 0 nothing to walk on.</summary>
        public int Area;

        /// <summary>The next one up, -1 when there is none.</summary>
        public int Above;
    }

    /// <summary>What one body covers of a column. <c>Flat</c> is its highest ground that is not too steep.</summary>
    struct Cover
    {
        public float Low, High, Flat;
    }

    /// <summary>The first column, in cells from the world's origin.</summary>
    public readonly int X0, Z0;
    public readonly int Width, Depth;

    /// <summary>The lowest stretch of each column, -1 when it is empty.</summary>
    public readonly int[] Lowest;

    readonly float _stepHeight, _flatNormal;

    /// <summary>What the body at hand covers, row by row.</summary>
    Cover[] _cover = [];

    Stretch[] _stretches;

    public NavSolids(Bounds bounds, NavAgentType type)
    {
        _stepHeight = type.StepHeight;
        _flatNormal = MathF.Cos((type.Slope + 0.1f) * Maths.Rad);

        if (!bounds.IsEmpty)
        {
            (X0, Width) = Cells(bounds.Min.X, bounds.Max.X);
            (Z0, Depth) = Cells(bounds.Min.Z, bounds.Max.Z);
        }
        Lowest = new int[Width * Depth];
        Array.Fill(Lowest, -1);
        _stretches = GC.AllocateUninitializedArray<Stretch>(Width * Depth / 2 + 1);
    }

    /// <summary>At least as many as there are stretches.</summary>
    public int Count { get; private set; }

    public ref readonly Stretch this[int index] => ref _stretches[index];

    /// <summary>The first cell under a stretch of ground and their number. What only touches a cell does not count.</summary>
    static (int First, int Count) Cells(float from, float to)
    {
        const float Touch = 0.001f;
        var first = (int)MathF.Floor(from / Cell + Touch);
        return (first, Math.Max((int)MathF.Ceiling(to / Cell - Touch) - first, 1));
    }

    /// <summary>Adds a convex body and answers how many columns it may reach.</summary>
    public int Add(ReadOnlySpan<Vector3> triangles, int area)
    {
        var bounds = Bounds.Empty;
        foreach (var point in triangles) bounds = bounds.With(point);
        var (x0, width) = Cells(bounds.Min.X, bounds.Max.X);
        var (z0, depth) = Cells(bounds.Min.Z, bounds.Max.Z);
        if (_cover.Length < width * depth) _cover = new Cover[width * depth];
        _cover.AsSpan(0, width * depth).Fill(new Cover { Low = float.PositiveInfinity, High = float.NegativeInfinity, Flat = float.NegativeInfinity });

        for (var i = 0; i < triangles.Length; i += 3) AddTriangle(triangles[i], triangles[i + 1], triangles[i + 2], x0, z0, width, depth);

        for (var z = 0; z < depth; z++)
            for (var x = 0; x < width; x++)
            {
                var cover = _cover[z * width + x];
                if (cover.Low > cover.High) continue;
                var column = (z0 - Z0 + z) * Width + x0 - X0 + x;
                // The walls of a ramp reach a little above its ground within one column.
                if (cover.Flat >= cover.High - Cell) Insert(column, cover.Low, cover.Flat, area);
                else Insert(column, cover.Low, cover.High, Steep);
            }
        return width * depth;
    }

    void AddTriangle(Vector3 a, Vector3 b, Vector3 c, int x0, int z0, int width, int depth)
    {
        var toCells = new Vector3(1 / Cell, 1, 1 / Cell);
        var origin = new Vector3(x0, 0, z0);
        var normal = Vector3.Cross(b - a, c - a).Normal();
        var flat = MathF.Abs(normal.Y) >= _flatNormal;
        a = a * toCells - origin;
        b = b * toCells - origin;
        c = c * toCells - origin;

        // The height over a cell's middle, and how much it changes from there to the cell's corners.
        var upright = MathF.Abs(normal.Y) < 1e-4f;
        float slopeX = upright ? 0 : -normal.X / normal.Y * Cell, slopeZ = upright ? 0 : -normal.Z / normal.Y * Cell;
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
                if (x == fullFrom && !upright)
                {
                    for (; x < fullTo; x++)
                    {
                        var y = height + x * slopeX + z * slopeZ;
                        Touch(z * width + x, y - reach, y, flat);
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
                    var ground = upright ? high : Math.Clamp(height + x * slopeX + z * slopeZ, low, high);
                    Touch(z * width + x, low, ground, flat);
                }
                x++;
            }
        }
    }

    /// <summary>The first cell under a polygon within one row, and those that it covers whole.</summary>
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

    /// <summary>Moves what lies before the line from <paramref name="rest"/> into <paramref name="before"/>.</summary>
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

    void Touch(int cell, float low, float ground, bool flat)
    {
        ref var cover = ref _cover[cell];
        cover.Low = MathF.Min(cover.Low, low);
        cover.High = MathF.Max(cover.High, ground);
        if (flat) cover.Flat = MathF.Max(cover.Flat, ground);
    }

    void Insert(int column, float bottom, float top, int area)
    {
        if (Count == _stretches.Length) Array.Resize(ref _stretches, Count * 2);

        var added = new Stretch { Bottom = bottom, Top = top, Area = area };
        ref var link = ref Lowest[column];
        while (link >= 0 && _stretches[link].Top < added.Bottom) link = ref _stretches[link].Above;
        while (link >= 0 && _stretches[link].Bottom <= added.Top)
        {
            added = Join(added, _stretches[link]);
            link = added.Above;
        }
        added.Above = link;
        _stretches[Count] = added;
        link = Count++;
    }

    /// <summary>Two stretches that overlap as one. Over a pebble one walks as over the ground below it.</summary>
    Stretch Join(in Stretch added, in Stretch other)
    {
        var (high, low) = added.Top >= other.Top ? (added, other) : (other, added);
        return new Stretch
        {
            Bottom = MathF.Min(low.Bottom, high.Bottom),
            Top = high.Top,
            Area = high.Area == Steep && high.Top - low.Top <= _stepHeight ? low.Area : high.Area,
            Above = other.Above,
        };
    }
}
