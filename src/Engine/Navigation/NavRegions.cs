namespace Engine;

/// <summary>Cuts the ground into regions that lie on a map without covering themselves.</summary>
sealed class NavRegions
{
    /// <summary>In cells: the longest side of a region, and the least ground that is worth a mesh.</summary>
    const int Longest = 256, Smallest = 32;

    /// <summary>Columns from a first one up to, but without, a last one.</summary>
    readonly record struct Square(int X0, int Z0, int X1, int Z1)
    {
        public bool Has(int x, int z) => x >= X0 && x < X1 && z >= Z0 && z < Z1;
    }

    readonly NavFloors _floors;
    readonly int[] _taken;
    readonly Stack<Square> _squares = new();
    readonly Stack<int> _open = new();
    readonly List<int> _found = [];

    /// <summary>Regions are numbered from 1.</summary>
    public int Count { get; private set; }

    public NavRegions(NavFloors floors)
    {
        _floors = floors;
        _taken = new int[floors.Width * floors.Depth];
        Array.Fill(_taken, -1);
    }

    /// <summary>Finds them piece by piece and tells how much work each was.</summary>
    public IEnumerable<int> Find()
    {
        for (var z = 0; z < _floors.Depth; z++)
        {
            DropIslands(z);
            yield return _floors.Width / 4;
        }
        for (var z = 0; z < _floors.Depth; z += Longest)
            for (var x = 0; x < _floors.Width; x += Longest)
            {
                _squares.Push(new Square(x, z, Math.Min(x + Longest, _floors.Width), Math.Min(z + Longest, _floors.Depth)));
                while (_squares.TryPop(out var square)) yield return Divide(square);
            }
    }

    void DropIslands(int z)
    {
        var regions = _floors.Region;
        var end = _floors.In((z + 1) * _floors.Width - 1).End;
        for (var floor = _floors.In(z * _floors.Width).First; floor < end; floor++)
        {
            if (regions[floor] != NavFloors.Unknown) continue;

            // What touches ground that is large enough belongs to it, so nobody has to look any farther.
            var isLarge = false;
            _found.Clear();
            Find(floor);
            for (var i = 0; i < _found.Count && !isLarge; i++)
                for (var side = 0; side < 4; side++)
                {
                    var beside = _floors.Beside(_found[i], side);
                    if (beside < 0) continue;
                    if (regions[beside] == NavFloors.Unknown) Find(beside);
                    isLarge |= regions[beside] == NavFloors.Free || _found.Count >= Smallest;
                }
            if (!isLarge) continue;
            foreach (var found in _found) regions[found] = NavFloors.Free;
        }

        void Find(int floor)
        {
            regions[floor] = NavFloors.None;
            _found.Add(floor);
        }
    }

    /// <summary>
    /// Makes regions of all that lies in a square, and answers how much that is. Where one would cover itself, the halves are done
    /// on their own.
    /// </summary>
    int Divide(in Square square)
    {
        var (x0, z0, x1, z1) = square;
        var before = Count;
        var cells = 0;
        for (var z = z0; z < z1; z++)
            for (var column = z * _floors.Width + x0; column < z * _floors.Width + x1; column++)
            {
                var (first, end) = _floors.In(column);
                for (var floor = first; floor < end; floor++)
                    while (_floors.Region[floor] == NavFloors.Free)
                    {
                        Flood(floor, ++Count, square);
                        cells += _found.Count;
                        if (CoversItself())
                        {
                            Release(square, before);
                            Halve(square);
                            return cells;
                        }
                        if (!OpenPinches()) continue;
                        foreach (var found in _found)
                            if (_floors.Region[found] == Count) _floors.Region[found] = NavFloors.Free;
                        Count--;
                    }
            }
        return cells;
    }

    void Halve(in Square square)
    {
        int x = (square.X0 + square.X1) / 2, z = (square.Z0 + square.Z1) / 2;
        var isWide = square.X1 - square.X0 > square.Z1 - square.Z0;
        _squares.Push(isWide ? square with { X0 = x } : square with { Z0 = z });
        _squares.Push(isWide ? square with { X1 = x } : square with { Z1 = z });
    }

    void Release(in Square square, int before)
    {
        for (var z = square.Z0; z < square.Z1; z++)
        {
            var (first, end) = (_floors.In(z * _floors.Width + square.X0).First, _floors.In(z * _floors.Width + square.X1 - 1).End);
            for (var floor = first; floor < end; floor++)
                if (_floors.Region[floor] > before) _floors.Region[floor] = NavFloors.Free;
        }
        Count = before;
    }

    /// <summary>Gives a region all free ground of a square that is reached from a floor.</summary>
    void Flood(int start, int region, in Square square)
    {
        _found.Clear();
        _open.Push(start);
        _floors.Region[start] = region;
        while (_open.TryPop(out var floor))
        {
            _found.Add(floor);
            var column = _floors.Column(floor);
            _taken[column] = floor;
            var (z, x) = Math.DivRem(column, _floors.Width);
            for (var side = 0; side < 4; side++)
            {
                var beside = _floors.Beside(floor, side);
                if (beside < 0 || _floors.Region[beside] != NavFloors.Free || _floors.Area(beside) != _floors.Area(floor)) continue;
                if (!square.Has(x + NavFloors.Sides[side].X, z + NavFloors.Sides[side].Z)) continue;
                _floors.Region[beside] = region;
                _open.Push(beside);
            }
        }
    }

    /// <summary>Whether the last region lies twice over a column, or side by side without a way across.</summary>
    bool CoversItself()
    {
        foreach (var floor in _found)
        {
            var column = _floors.Column(floor);
            if (_taken[column] != floor) return true;
            if (Has(column + 1) && _floors.Beside(floor, 0) != _taken[column + 1]) return true;
            if (Has(column + _floors.Width) && _floors.Beside(floor, 1) != _taken[column + _floors.Width]) return true;
        }
        return false;
    }

    /// <summary>Whether the last region lies on a column. None reaches the ends of a row.</summary>
    bool Has(int column) => _taken[column] >= 0 && _floors.Region[_taken[column]] == Count;

    /// <summary>Takes a cell away wherever two of the last region only touch at a corner, so that its outline never meets itself.</summary>
    bool OpenPinches()
    {
        var opened = false;
        foreach (var floor in _found)
        {
            var column = _floors.Column(floor);
            for (var side = -1; side <= 1; side += 2)
            {
                if (!Has(column) || !Has(column + _floors.Width + side) || Has(column + side) || Has(column + _floors.Width)) continue;
                _floors.Region[floor] = NavFloors.None;
                opened = true;
            }
        }
        return opened;
    }
}
