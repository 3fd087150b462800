namespace Content;

/// <summary>
/// Lets warp stones sleep as long as the player can't walk to them. Else they would take whoever sees them from afar past gates,
/// or down from a tower on which the partner stays with the lift.
/// </summary>
sealed class SleepingStones : Component
{
    /// <summary>Seconds between two looks, and how far from a stone one stands to be at it, in metres.</summary>
    const float Interval = 0.2f, Reach = 1.5f;

    readonly NavPath _path = new();
    List<WarpStone> _stones = [];
    float _next;

    protected override void Wake()
    {
        _stones = Object.GetAll<WarpStone>();
        foreach (var stone in _stones) stone._IsEnabled = false;
    }

    protected override void Step()
    {
        if (Clock.Now < _next || !Player.IsExists) return;

        _next = Clock.Now + Interval;
        foreach (var stone in _stones) stone.IsEnabled = IsInReach(stone.Transform.Position);
    }

    bool IsInReach(Vector3 stone)
    {
        var filter = Player.Instance.NavMeshQueryFilter;
        return NavMesh.Sample(stone, Reach, filter, out var ground)
            && NavMeshUtils.IsReachable(Player.Instance.Transform.Position, ground.Position, filter, _path);
    }
}
