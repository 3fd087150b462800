namespace Content;

/// <summary>Whether the player can walk to a place. All safeguards ask here, so that they agree about what is out of his reach.</summary>
static class PlayerReach
{
    /// <summary>How far a place may be from the ground that he walks on, with nothing in between.</summary>
    const float MaxNavMeshDistanceMetres = 1;

    static readonly PerGame<NavPath> Path = new(() => new NavPath());

    public static bool CanWalkTo(Vector3 place) => CanWalk(Player.Instance.Transform.Position, place);

    public static bool CanWalk(Vector3 from, Vector3 to)
    {
        var filter = Player.Instance.NavMeshQueryFilter;
        return NavMesh.Sample(to, MaxNavMeshDistanceMetres, filter, out var ground)
            && NavMeshUtils.IsReachable(from, ground.Position, filter, Path.Value)
            && LineOfSight.IsClear(to, ground.Position + LineOfSight.GroundClearance);
    }
}
