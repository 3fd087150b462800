namespace Content;

/// <summary>
/// Tests whether the player is inside an area, for one who has warped over its entry trigger or walked round it. An area that never
/// starts has no mobs, and its goal doesn't end the map.
/// </summary>
sealed class PlayerPassedEntry(AreaBuilder area, AreaBuilder[] earlier) : TestAction
{
    protected override bool Test()
    {
        var position = Player.Instance.Transform.Position;
        var origin = area.Object.Transform;
        if (origin.PointToLocal(position).Z <= 0 || !area.Contains(position)) return false;
        // Bounds are generous: they overlap their neighbours, and may reach back past a closed gate.
        foreach (var other in earlier)
            if (other.Contains(position)) return false;
        return PlayerReach.CanWalkTo(origin.Position);
    }
}
