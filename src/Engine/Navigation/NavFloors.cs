namespace Engine;

/// <summary>
/// The walkable cells ("floors") of a heightfield, with their heights and links to neighbours. A column can hold several floors.
/// </summary>
sealed class NavFloors
{
    /// <summary>Offsets to a cell's four neighbours, counter-clockwise: right, forward, left, back.</summary>
    public static readonly (int X, int Z)[] Sides = [(1, 0), (0, 1), (-1, 0), (0, -1)];

    public readonly int X0, Z0, Width, Depth;

    /// <summary>Index of each column's lowest floor, plus one end marker.</summary>
    readonly int[] _first;

    readonly NavAgentType _type;
    readonly float _stepHeight, _clearance;
    readonly float[] _height;
    float[] _ceiling;
    int[] _column, _area, _links = [];

    /// <summary>Region value of a floor that is not part of the mesh, such as one too close to an edge.</summary>
    public const int None = 0;

    /// <summary>Region value of a walkable floor that has no region yet.</summary>
    public const int Unassigned = -1;

    /// <summary>Region value of a floor whose island may still prove too small.</summary>
    public const int Unchecked = -2;

    /// <summary>The region of each floor. Until erosion, the array holds the distance to the nearest edge instead.</summary>
    public int[] Region { get; private set; } = [];

    public NavFloors(NavHeightfield heightfield, NavAgentType type)
    {
        _type = type;
        X0 = heightfield.X0;
        Z0 = heightfield.Z0;
        Width = heightfield.Width;
        Depth = heightfield.Depth;
        _stepHeight = type.StepHeight + 0.01f;
        _clearance = type.Height + type.HoverHeight;
        _first = new int[Width * Depth + 1];
        _column = new int[heightfield.Count];
        _height = new float[heightfield.Count];
        _ceiling = new float[heightfield.Count];
        _area = new int[heightfield.Count];
    }

    public int Count { get; private set; }
    public int Area(int floor) => _area[floor];
    public int Column(int floor) => _column[floor];
    public (int First, int End) FloorsIn(int column) => (_first[column], _first[column + 1]);

    /// <summary>The floor connected across a side, or -1.</summary>
    public int Neighbour(int floor, int side) => floor < 0 ? -1 : _links[floor * 4 + side];

    /// <summary>Finds, links, erodes and smooths the floors incrementally, yielding the cost of each step.</summary>
    public IEnumerable<int> Find(NavHeightfield heightfield)
    {
        const int FloorsPerStep = 4000;
        for (var z = 0; z < Depth; z++)
        {
            FindRow(heightfield, z);
            yield return Width / 4;
        }
        _first[^1] = Count;
        Region = new int[Count];
        _links = new int[Count * 4];
        foreach (var pass in (Action<int, int>[])[Link, DistancePassForward, DistancePassBackward, Erode, SmoothX, SmoothZ])
            for (var first = 0; first < Count; first += FloorsPerStep)
            {
                pass(first, Math.Min(first + FloorsPerStep, Count));
                yield return FloorsPerStep / 4;
            }
    }

    void FindRow(NavHeightfield heightfield, int z)
    {
        for (var column = z * Width; column < (z + 1) * Width; column++)
        {
            _first[column] = Count;
            for (var i = heightfield.Lowest[column]; i >= 0; i = heightfield[i].Above)
            {
                ref readonly var ground = ref heightfield[i];
                var ceiling = ground.Above < 0 ? float.PositiveInfinity : heightfield[ground.Above].Bottom;
                if (ground.Area < 0 || ceiling - ground.Top < _clearance) continue;
                _column[Count] = column;
                _height[Count] = ground.Top;
                _ceiling[Count] = ceiling;
                _area[Count] = ground.Area;
                Count++;
            }
        }
    }

    /// <summary>
    /// Links neighbours and seeds the chamfer distance transform (2 per straight step, 3 per diagonal) with 0 at the edges.
    /// </summary>
    void Link(int first, int end)
    {
        for (var floor = first; floor < end; floor++)
        {
            Region[floor] = byte.MaxValue;
            int x = _column[floor] % Width, z = _column[floor] / Width;
            for (var side = 0; side < 4; side++)
            {
                var link = FindNeighbour(floor, x + Sides[side].X, z + Sides[side].Z);
                _links[floor * 4 + side] = link;
                if (link < 0) Region[floor] = 0;
            }
        }
    }

    /// <summary>The highest floor in column (x, z) that the agent can step to from this floor, or -1.</summary>
    int FindNeighbour(int floor, int x, int z)
    {
        if (x < 0 || x >= Width || z < 0 || z >= Depth) return -1;
        var column = z * Width + x;
        for (var other = _first[column + 1] - 1; other >= _first[column]; other--)
            if (MathF.Abs(_height[other] - _height[floor]) <= _stepHeight
                && MathF.Min(_ceiling[other], _ceiling[floor]) - MathF.Max(_height[other], _height[floor]) >= _clearance)
                return other;
        return -1;
    }

    void DistancePassForward(int first, int end)
    {
        for (var floor = first; floor < end; floor++) RelaxDistance(floor, sideways: 2, along: 3);
    }

    void DistancePassBackward(int first, int end)
    {
        for (var floor = Count - 1 - first; floor >= Count - end; floor--) RelaxDistance(floor, sideways: 0, along: 1);
    }

    void RelaxDistance(int floor, int sideways, int along)
    {
        int beside = Neighbour(floor, sideways), behind = Neighbour(floor, along);
        var distance = Region[floor];
        if (beside >= 0) distance = Math.Min(distance, Region[beside] + 2);
        if (behind >= 0) distance = Math.Min(distance, Region[behind] + 2);
        if (Neighbour(beside, along) is >= 0 and var near) distance = Math.Min(distance, Region[near] + 3);
        if (Neighbour(behind, (sideways + 2) % 4) is >= 0 and var far) distance = Math.Min(distance, Region[far] + 3);
        Region[floor] = distance;
    }

    /// <summary>Removes floors that are closer to an edge than the agent's radius.</summary>
    void Erode(int first, int end)
    {
        var margin = _type.Radius / NavHeightfield.CellMetres * 2 - 0.01f;
        for (var floor = first; floor < end; floor++) Region[floor] = Region[floor] < margin ? None : Unchecked;
    }

    // The ceiling array is no longer needed and serves as scratch space between the two passes.
    void SmoothX(int first, int end) => Smooth(first, end, side: 0, from: _height, to: _ceiling, rise: 0);
    void SmoothZ(int first, int end) => Smooth(first, end, side: 1, from: _ceiling, to: _height, rise: _type.HoverHeight);

    /// <summary>Box filter along one axis that turns stairs into slopes. The window stays symmetric, so ramps are unchanged.</summary>
    void Smooth(int first, int end, int side, float[] from, float[] to, float rise)
    {
        const int RadiusCells = 2;
        for (var floor = first; floor < end; floor++)
        {
            float sum = from[floor], weight = 1;
            int ahead = floor, behind = floor;
            for (var i = 0; i < RadiusCells; i++)
            {
                ahead = Neighbour(ahead, side);
                behind = Neighbour(behind, side + 2);
                if (ahead < 0 || behind < 0) break;
                sum += from[ahead] + from[behind];
                weight += 2;
            }
            to[floor] = sum / weight + rise;
        }
    }

    public void ReleaseBuildData()
    {
        _column = [];
        _ceiling = [];
        _area = [];
        _links = [];
    }

    /// <summary>Bilinearly interpolated ground height at a world position. Falls back to the guess where the region has no cells.</summary>
    public float Height(float x, float z, int region, float guess)
    {
        x = x / NavHeightfield.CellMetres - X0 - 0.5f;
        z = z / NavHeightfield.CellMetres - Z0 - 0.5f;
        int x0 = (int)MathF.Floor(x), z0 = (int)MathF.Floor(z);
        for (var i = 0; i < 4; i++)
            if (Find(x0 + (i & 1), z0 + (i >> 1), guess, region) is >= 0 and var known)
            {
                guess = _height[known];
                break;
            }
        var near = Maths.Lerp(At(x0, z0), At(x0 + 1, z0), x - x0);
        var far = Maths.Lerp(At(x0, z0 + 1), At(x0 + 1, z0 + 1), x - x0);
        return Maths.Lerp(near, far, z - z0);

        float At(int column, int row) =>
            Find(column, row, guess) is >= 0 and var floor && MathF.Abs(_height[floor] - guess) <= _stepHeight ? _height[floor] : guess;
    }

    /// <summary>The floor in column (x, z) closest to a height, optionally limited to one region; -1 if there is none.</summary>
    int Find(int x, int z, float height, int region = None)
    {
        if (x < 0 || x >= Width || z < 0 || z >= Depth) return -1;

        var best = -1;
        var (first, end) = FloorsIn(z * Width + x);
        for (var floor = first; floor < end; floor++)
        {
            if (region != None && Region[floor] != region) continue;
            if (best < 0 || MathF.Abs(_height[floor] - height) < MathF.Abs(_height[best] - height)) best = floor;
        }
        return best;
    }
}
