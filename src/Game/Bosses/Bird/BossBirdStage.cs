namespace Game;

/// <summary>The Bird's three perches, on the heads of the gates (torii) around its arena, and the flight paths between them.</summary>
public sealed class BossBirdStage : Component
{
    public Transform _Center = null!;
    public Transform _ToriiHead12OfClock = null!, _ToriiHead3OfClock = null!, _ToriiHead9OfClock = null!;

    /// <summary>Indexed by the start and then the goal, each in the order 12, 3 and 9 o'clock.</summary>
    public BossBirdFlyingPattern[][] _FlyingPatterns = [];

    public BossBirdFlyingPattern GetFlyingPattern(Transform from, Transform to) => _FlyingPatterns[IndexOf(from)][IndexOf(to)];

    /// <summary>In a tie, 9 o'clock wins over 3 o'clock, and both over 12 o'clock.</summary>
    public Transform GetFarthestTorii(Vector3 position)
    {
        var side = Distance(_ToriiHead3OfClock) > Distance(_ToriiHead9OfClock) ? _ToriiHead3OfClock : _ToriiHead9OfClock;
        return Distance(_ToriiHead12OfClock) > Distance(side) ? _ToriiHead12OfClock : side;

        float Distance(Transform torii) => Vector3.DistanceSquared(torii.Position, position);
    }

    int IndexOf(Transform torii) => torii == _ToriiHead3OfClock ? 1 : torii == _ToriiHead9OfClock ? 2 : 0;
}

/// <summary>The control points of one flight path.</summary>
public sealed class BossBirdFlyingPattern : Component
{
    public Transform[] _ControlPoints = [];

    /// <summary>The spacing of the path's points in metres. A flight ends up to this far before the last control point.</summary>
    public float _SplitInterval = 10;

    public List<Vector3> CreateCorrectedPoints(Vector3 firstPoint) =>
        CurveUtils.Resample([firstPoint, .. _ControlPoints.Select(p => p.Position)], _SplitInterval);
}
