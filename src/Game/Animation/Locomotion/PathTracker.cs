namespace Game;

/// <summary>A copy of a navigation agent's path, and the corner that is being walked to.</summary>
sealed class PathTracker
{
    readonly List<Vector3> _corners = [];

    public int Index { get; set; }
    public bool IsOnLastSegment => Index >= _corners.Count - 1;
    public Vector3 Corner => _corners[Index];

    /// <summary>The direction of the segment that ends at the current corner; for the first corner, of the one that starts there.</summary>
    public Vector3 SegmentDirection => _corners.Count < 2 ? Vector3.Zero
        : (_corners[Math.Max(Index, 1)] - _corners[Math.Max(Index, 1) - 1]).Normalized();

    public void Store(ReadOnlySpan<Vector3> corners)
    {
        _corners.Clear();
        _corners.AddRange(corners);
        Index = 0;
    }

    public bool Matches(ReadOnlySpan<Vector3> corners) =>
        corners.SequenceEqual(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_corners))
        || (corners.Length == 1 && _corners.Count > 1 && IsOnLastSegment && corners[0] == Corner);

    /// <summary>Moves on to the given corner. Returns false if it isn't one of those ahead.</summary>
    public bool AdvanceTo(Vector3 corner)
    {
        var index = _corners.IndexOf(corner, Index);
        if (index >= 0) Index = index;
        return index >= 0;
    }

    /// <summary>The horizontal length from a position over the remaining corners to the goal.</summary>
    public float Distance(Vector3 from, Vector3 goal)
    {
        var distance = 0f;
        for (var i = Index; i < _corners.Count; i++)
        {
            distance += (_corners[i] - from).Flat().Length();
            from = _corners[i];
        }
        return distance + (goal - from).Flat().Length();
    }

    public override string ToString() => string.Join("→", _corners.Select(c => $"({c.X},{c.Y},{c.Z})"));
}
