namespace Content;

/// <summary>
/// Disables warp stones that the player can't walk to. Otherwise a distant stone would take the player past a closed gate,
/// or down from a tower while the partner and the lift stay on top.
/// </summary>
sealed class WarpStoneLimiter : Component
{
    const float IntervalSeconds = 0.2f;

    List<WarpStone> _stones = [];
    float _nextCheckTime;

    protected override void Wake()
    {
        _stones = Object.GetAll<WarpStone>();
        foreach (var stone in _stones) stone._IsEnabled = false;
    }

    protected override void Step()
    {
        if (Clock.Now < _nextCheckTime) return;

        _nextCheckTime = Clock.Now + IntervalSeconds;
        foreach (var stone in _stones) stone.IsEnabled = PlayerReach.CanWalkTo(stone.Transform.Position);
    }
}
