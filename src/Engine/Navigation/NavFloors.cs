namespace Engine;

/// <summary>All ground that a kind of agent can stand on, cell by cell, and how high it is.</summary>
sealed class NavFloors
{
    /// <summary>The four sides of a cell, against the clock: right, forward, left, back.</summary>
    public static readonly (int X, int Z)[] Sides = [(1, 0), (0, 1), (-1, 0), (0, -1)];

    public readonly int X0, Z0, Width, Depth;

    /// <summary>Where the floors of each column begin, lowest first; one entry more than there are columns.</summary>
    readonly int[] _first;

    readonly NavAgentType _type;
    readonly float _stepHeight, _clearance;
    readonly float[] _height;
    float[] _ceiling;
    int[] _column, _area, _links = [];

    /// <summary>
    /// The region of each floor: <see cref="None"/> too near to an edge, <see cref="Unknown"/> until it is sure that the ground
    /// is large enough, <see cref="Free"/> until it is given to one.
    /// </summary>
    public int[] Region { get; private set; } = [];
    public const int None = 0, Free = -1, Unknown = -2;

    public NavFloors(NavSolids solids, NavAgentType type)
    {
        _type = type;
        X0 = solids.X0;
        Z0 = solids.Z0;
        Width = solids.Width;
        Depth = solids.Depth;
        _stepHeight = type.StepHeight + 0.01f;
        _clearance = type.Height + type.Hover;
        _first = new int[Width * Depth + 1];
        _column = new int[solids.Count];
        _height = new float[solids.Count];
        _ceiling = new float[solids.Count];
        _area = new int[solids.Count];
    }

    public int Count { get; private set; }
    public int Area(int floor) => _area[floor];
    public int Column(int floor) => _column[floor];
    public (int First, int End) In(int column) => (_first[column], _first[column + 1]);

    /// <summary>The floor that one reaches over a side of this one, -1 when there is none.</summary>
    public int Beside(int floor, int side) => floor < 0 ? -1 : _links[floor * 4 + side];

    /// <summary>Finds them piece by piece and tells how much work each was.</summary>
    public IEnumerable<int> Find(NavSolids solids)
    {
        const int Piece = 4000;
        for (var z = 0; z < Depth; z++)
        {
            FindRow(solids, z);
            yield return Width / 4;
        }
        _first[^1] = Count;
        Region = new int[Count];
        _links = new int[Count * 4];
        foreach (var pass in (Action<int, int>[])[Link, SpreadAhead, SpreadBack, LeaveMargin, SmoothAcross, SmoothAlong])
            for (var first = 0; first < Count; first += Piece)
            {
                pass(first, Math.Min(first + Piece, Count));
                yield return Piece / 4;
            }
    }

    void FindRow(NavSolids solids, int z)
    {
        for (var column = z * Width; column < (z + 1) * Width; column++)
        {
            _first[column] = Count;
            for (var i = solids.Lowest[column]; i >= 0; i = solids[i].Above)
            {
                ref readonly var ground = ref solids[i];
                var ceiling = ground.Above < 0 ? float.PositiveInfinity : solids[ground.Above].Bottom;
                if (ground.Area < 0 || ceiling - ground.Top < _clearance) continue;
                _column[Count] = column;
                _height[Count] = ground.Top;
                _ceiling[Count] = ceiling;
                _area[Count] = ground.Area;
                Count++;
            }
        }
    }

    /// <summary>Also begins to measure how far it is to an edge: a straight cell counts 2, a diagonal one 3.</summary>
    void Link(int first, int end)
    {
        for (var floor = first; floor < end; floor++)
        {
            Region[floor] = byte.MaxValue;
            int x = _column[floor] % Width, z = _column[floor] / Width;
            for (var side = 0; side < 4; side++)
            {
                var link = Next(floor, x + Sides[side].X, z + Sides[side].Z);
                _links[floor * 4 + side] = link;
                if (link < 0) Region[floor] = 0;
            }
        }
    }

    /// <summary>The highest floor of a column that one can step to from this one, -1 when there is none.</summary>
    int Next(int floor, int x, int z)
    {
        if (x < 0 || x >= Width || z < 0 || z >= Depth) return -1;
        var column = z * Width + x;
        for (var other = _first[column + 1] - 1; other >= _first[column]; other--)
            if (MathF.Abs(_height[other] - _height[floor]) <= _stepHeight
                && MathF.Min(_ceiling[other], _ceiling[floor]) - MathF.Max(_height[other], _height[floor]) >= _clearance) return other;
        return -1;
    }

    void SpreadAhead(int first, int end)
    {
        for (var floor = first; floor < end; floor++) Spread(floor, 2, 3);
    }

    void SpreadBack(int first, int end)
    {
        for (var floor = Count - 1 - first; floor >= Count - end; floor--) Spread(floor, 0, 1);
    }

    void Spread(int floor, int sideways, int along)
    {
        int beside = Beside(floor, sideways), behind = Beside(floor, along);
        var least = Region[floor];
        if (beside >= 0) least = Math.Min(least, Region[beside] + 2);
        if (behind >= 0) least = Math.Min(least, Region[behind] + 2);
        if (Beside(beside, along) is >= 0 and var near) least = Math.Min(least, Region[near] + 3);
        if (Beside(behind, (sideways + 2) % 4) is >= 0 and var far) least = Math.Min(least, Region[far] + 3);
        Region[floor] = least;
    }

    /// <summary>Takes away what lies nearer to an edge than an agent's radius.</summary>
    void LeaveMargin(int first, int end)
    {
        var margin = _type.Radius / NavSolids.Cell * 2 - 0.01f;
        for (var floor = first; floor < end; floor++) Region[floor] = Region[floor] < margin ? None : Unknown;
    }

    // The ceilings have served their purpose and make room; after both turns the heights are back in their place.
    void SmoothAcross(int first, int end) => Smooth(first, end, 0, _height, _ceiling, 0);
    void SmoothAlong(int first, int end) => Smooth(first, end, 1, _ceiling, _height, _type.Hover);

    /// <summary>Makes a slope of stairs. Only what has ground on both sides moves, so that ramps stay as they are.</summary>
    void Smooth(int first, int end, int side, float[] from, float[] to, float rise)
    {
        const int Reach = 2;
        for (var floor = first; floor < end; floor++)
        {
            float sum = from[floor], weight = 1;
            int ahead = floor, behind = floor;
            for (var i = 0; i < Reach; i++)
            {
                ahead = Beside(ahead, side);
                behind = Beside(behind, side + 2);
                if (ahead < 0 || behind < 0) break;
                sum += from[ahead] + from[behind];
                weight += 2;
            }
            to[floor] = sum / weight + rise;
        }
    }

    /// <summary>What is only needed while the mesh is made.</summary>
    public void Forget()
    {
        _column = [];
        _ceiling = [];
        _area = [];
        _links = [];
    }

    /// <summary>The height of the ground at a place in metres. The guess counts where the region has no cells near by.</summary>
    public float Height(float x, float z, int region, float guess)
    {
        x = x / NavSolids.Cell - X0 - 0.5f;
        z = z / NavSolids.Cell - Z0 - 0.5f;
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

    /// <summary>The floor of a column that is nearest to a height, only of one region if that is given; -1 when there is none.</summary>
    int Find(int x, int z, float height, int region = None)
    {
        if (x < 0 || x >= Width || z < 0 || z >= Depth) return -1;

        var best = -1;
        var (first, end) = In(z * Width + x);
        for (var floor = first; floor < end; floor++)
            if ((region == None || Region[floor] == region) && (best < 0 || MathF.Abs(_height[floor] - height) < MathF.Abs(_height[best] - height)))
                best = floor;
        return best;
    }
}
