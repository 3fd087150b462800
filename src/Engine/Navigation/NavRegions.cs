namespace Engine;

/// <summary>Cuts the ground into regions that lie on a map without covering themselves.</summary>
sealed class NavRegions
{
    /// <summary>In cells: the longest side of a region, and the least ground that is worth a mesh.</summary>
    const int Longest = 256, Smallest = 32;

    readonly NavFloors _floors;
    readonly int[] _taken;
    readonly Stack<int> _open = new();
    readonly List<int> _found = [];

    /// <summary>Regions are numbered from 1.</summary>
    public int Count { get; private set; }

    public NavRegions(NavFloors floors)
    {
        _floors = floors;
        _taken = new int[floors.Width * floors.Depth];
        Array.Fill(_taken, -1);

        DropIslands();
        for (var z = 0; z < floors.Depth; z += Longest)
            for (var x = 0; x < floors.Width; x += Longest)
                Divide(x, z, Math.Min(x + Longest, floors.Width), Math.Min(z + Longest, floors.Depth));
    }

    void DropIslands()
    {
        const int Seen = -2;
        var regions = _floors.Region;
        for (var floor = 0; floor < _floors.Count; floor++)
        {
            if (regions[floor] != NavFloors.Free) continue;
            Flood(floor, Seen, 0, 0, _floors.Width, _floors.Depth, anyArea: true);
            if (_found.Count >= Smallest) continue;
            foreach (var found in _found) regions[found] = NavFloors.None;
        }
        for (var floor = 0; floor < _floors.Count; floor++)
            if (regions[floor] == Seen) regions[floor] = NavFloors.Free;
    }

    /// <summary>Makes regions of all that lies between the columns. Where one would cover itself, the halves are done on their own.</summary>
    void Divide(int x0, int z0, int x1, int z1)
    {
        var before = Count;
        for (var z = z0; z < z1; z++)
            for (var column = z * _floors.Width + x0; column < z * _floors.Width + x1; column++)
            {
                var (first, end) = _floors.In(column);
                for (var floor = first; floor < end; floor++)
                    while (_floors.Region[floor] == NavFloors.Free)
                    {
                        Flood(floor, ++Count, x0, z0, x1, z1);
                        if (CoversItself())
                        {
                            Release(x0, z0, x1, z1, before);
                            if (x1 - x0 > z1 - z0)
                            {
                                Divide(x0, z0, (x0 + x1) / 2, z1);
                                Divide((x0 + x1) / 2, z0, x1, z1);
                            }
                            else
                            {
                                Divide(x0, z0, x1, (z0 + z1) / 2);
                                Divide(x0, (z0 + z1) / 2, x1, z1);
                            }
                            return;
                        }
                        if (!OpenPinches()) continue;
                        foreach (var found in _found)
                            if (_floors.Region[found] == Count) _floors.Region[found] = NavFloors.Free;
                        Count--;
                    }
            }
    }

    void Release(int x0, int z0, int x1, int z1, int before)
    {
        for (var z = z0; z < z1; z++)
        {
            var (first, end) = (_floors.In(z * _floors.Width + x0).First, _floors.In(z * _floors.Width + x1 - 1).End);
            for (var floor = first; floor < end; floor++)
                if (_floors.Region[floor] > before) _floors.Region[floor] = NavFloors.Free;
        }
        Count = before;
    }

    /// <summary>Gives a region all free ground that is reached from a floor.</summary>
    void Flood(int start, int region, int x0, int z0, int x1, int z1, bool anyArea = false)
    {
        _found.Clear();
        _open.Push(start);
        _floors.Region[start] = region;
        while (_open.TryPop(out var floor))
        {
            _found.Add(floor);
            var column = _floors.Column(floor);
            _taken[column] = floor;
            for (var side = 0; side < 4; side++)
            {
                var beside = _floors.Beside(floor, side);
                if (beside < 0 || _floors.Region[beside] != NavFloors.Free) continue;
                if (!anyArea && _floors.Area(beside) != _floors.Area(floor)) continue;
                int x = _floors.Column(beside) % _floors.Width, z = _floors.Column(beside) / _floors.Width;
                if (x < x0 || x >= x1 || z < z0 || z >= z1) continue;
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
