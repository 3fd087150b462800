namespace Engine;

/// <summary>Partitions the walkable cells into regions that do not overlap themselves when seen from above.</summary>
sealed class NavRegions
{
    const int MaxTileCells = 256;

    /// <summary>Smaller patches of walkable ground are dropped.</summary>
    const int MinIslandCells = 32;

    /// <summary>A rectangle of columns; X1 and Z1 are exclusive.</summary>
    readonly record struct Tile(int X0, int Z0, int X1, int Z1)
    {
        public bool Has(int x, int z) => x >= X0 && x < X1 && z >= Z0 && z < Z1;
    }

    readonly NavFloors _floors;
    readonly int[] _floorInColumn;
    readonly Stack<Tile> _tiles = new();
    readonly Stack<int> _open = new();
    readonly List<int> _found = [];

    /// <summary>Regions are numbered from 1.</summary>
    public int Count { get; private set; }

    public NavRegions(NavFloors floors)
    {
        _floors = floors;
        _floorInColumn = new int[floors.Width * floors.Depth];
        Array.Fill(_floorInColumn, -1);
    }

    /// <summary>Builds the regions incrementally, yielding the cost of each step.</summary>
    public IEnumerable<int> Find()
    {
        for (var z = 0; z < _floors.Depth; z++)
        {
            DropSmallIslands(z);
            yield return _floors.Width / 4;
        }
        for (var z = 0; z < _floors.Depth; z += MaxTileCells)
            for (var x = 0; x < _floors.Width; x += MaxTileCells)
            {
                _tiles.Push(new Tile(x, z, Math.Min(x + MaxTileCells, _floors.Width), Math.Min(z + MaxTileCells, _floors.Depth)));
                while (_tiles.TryPop(out var tile)) yield return Partition(tile);
            }
    }

    void DropSmallIslands(int z)
    {
        var regions = _floors.Region;
        var end = _floors.FloorsIn((z + 1) * _floors.Width - 1).End;
        for (var floor = _floors.FloorsIn(z * _floors.Width).First; floor < end; floor++)
        {
            if (regions[floor] != NavFloors.Unchecked) continue;

            // The flood fill can stop early: a patch connected to an accepted one is large enough too.
            var isLarge = false;
            _found.Clear();
            Find(floor);
            for (var i = 0; i < _found.Count && !isLarge; i++)
                for (var side = 0; side < 4; side++)
                {
                    var beside = _floors.Neighbour(_found[i], side);
                    if (beside < 0) continue;
                    if (regions[beside] == NavFloors.Unchecked) Find(beside);
                    isLarge |= regions[beside] == NavFloors.Unassigned || _found.Count >= MinIslandCells;
                }
            if (!isLarge) continue;
            foreach (var found in _found) regions[found] = NavFloors.Unassigned;
        }

        void Find(int floor)
        {
            regions[floor] = NavFloors.None;
            _found.Add(floor);
        }
    }

    /// <summary>
    /// Assigns every floor in a tile to a region and returns the number of cells visited. If a region would overlap itself, the tile is
    /// split in half and both halves are queued.
    /// </summary>
    int Partition(in Tile tile)
    {
        var (x0, z0, x1, z1) = tile;
        var before = Count;
        var cells = 0;
        for (var z = z0; z < z1; z++)
            for (var column = z * _floors.Width + x0; column < z * _floors.Width + x1; column++)
            {
                var (first, end) = _floors.FloorsIn(column);
                for (var floor = first; floor < end; floor++)
                    while (_floors.Region[floor] == NavFloors.Unassigned)
                    {
                        Flood(floor, ++Count, tile);
                        cells += _found.Count;
                        if (OverlapsItself())
                        {
                            Release(tile, before);
                            Halve(tile);
                            return cells;
                        }
                        if (!RemovePinchPoints()) continue;
                        foreach (var found in _found)
                            if (_floors.Region[found] == Count) _floors.Region[found] = NavFloors.Unassigned;
                        Count--;
                    }
            }
        return cells;
    }

    void Halve(in Tile tile)
    {
        int x = (tile.X0 + tile.X1) / 2, z = (tile.Z0 + tile.Z1) / 2;
        var isWide = tile.X1 - tile.X0 > tile.Z1 - tile.Z0;
        _tiles.Push(isWide ? tile with { X0 = x } : tile with { Z0 = z });
        _tiles.Push(isWide ? tile with { X1 = x } : tile with { Z1 = z });
    }

    void Release(in Tile tile, int before)
    {
        for (var z = tile.Z0; z < tile.Z1; z++)
        {
            var first = _floors.FloorsIn(z * _floors.Width + tile.X0).First;
            var end = _floors.FloorsIn(z * _floors.Width + tile.X1 - 1).End;
            for (var floor = first; floor < end; floor++)
                if (_floors.Region[floor] > before) _floors.Region[floor] = NavFloors.Unassigned;
        }
        Count = before;
    }

    /// <summary>Flood-fills a region over the connected unassigned floors of one area within a tile.</summary>
    void Flood(int start, int region, in Tile tile)
    {
        _found.Clear();
        _open.Push(start);
        _floors.Region[start] = region;
        while (_open.TryPop(out var floor))
        {
            _found.Add(floor);
            var column = _floors.Column(floor);
            _floorInColumn[column] = floor;
            var (z, x) = Math.DivRem(column, _floors.Width);
            for (var side = 0; side < 4; side++)
            {
                var beside = _floors.Neighbour(floor, side);
                if (beside < 0 || _floors.Region[beside] != NavFloors.Unassigned || _floors.Area(beside) != _floors.Area(floor)) continue;
                if (!tile.Has(x + NavFloors.Sides[side].X, z + NavFloors.Sides[side].Z)) continue;
                _floors.Region[beside] = region;
                _open.Push(beside);
            }
        }
    }

    /// <summary>Whether the newest region has two floors in one column, or unconnected floors in adjacent columns.</summary>
    bool OverlapsItself()
    {
        foreach (var floor in _found)
        {
            var column = _floors.Column(floor);
            if (_floorInColumn[column] != floor) return true;
            if (Occupies(column + 1) && _floors.Neighbour(floor, 0) != _floorInColumn[column + 1]) return true;
            if (Occupies(column + _floors.Width) && _floors.Neighbour(floor, 1) != _floorInColumn[column + _floors.Width]) return true;
        }
        return false;
    }

    /// <summary>
    /// Whether the newest region occupies a column. Erosion keeps regions off the grid's border, so callers need no bounds check.
    /// </summary>
    bool Occupies(int column) => _floorInColumn[column] >= 0 && _floors.Region[_floorInColumn[column]] == Count;

    /// <summary>
    /// Removes a cell wherever two cells of the newest region touch only diagonally, so its outline never touches itself.
    /// </summary>
    bool RemovePinchPoints()
    {
        var opened = false;
        foreach (var floor in _found)
        {
            var column = _floors.Column(floor);
            for (var side = -1; side <= 1; side += 2)
            {
                if (!Occupies(column) || !Occupies(column + _floors.Width + side)
                    || Occupies(column + side) || Occupies(column + _floors.Width)) continue;
                _floors.Region[floor] = NavFloors.None;
                opened = true;
            }
        }
        return opened;
    }
}
