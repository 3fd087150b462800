namespace Content;

/// <summary>Returns the fetters to the partner when they have fallen off the map, or lie out of sight where she can't walk.</summary>
sealed class FettersRespawner : Component
{
    const float MaxFallMetres = 12;
    const float MaxNavMeshDistanceMetres = 1;

    readonly StuckTimer _stuck = new();
    readonly NavPath _path = new();

    protected override void Step()
    {
        if (!Partner.IsExists || Partner.Instance.Fetters.Alive() is not { } fetters || fetters.Grabbable.IsBeingGrabbed) return;
        var partner = Partner.Instance.Transform;
        var position = fetters.Transform.Position;
        var isStuck = _stuck.IsCheckDue && _stuck.Report(!LineOfSight.PlayerSees(position) && !IsReachable(partner.Position, position));
        if (position.Y > partner.Position.Y - MaxFallMetres && !isStuck) return;

        if (fetters.Rigidbody is { } body) body.Velocity = body.AngularVelocity = Vector3.Zero;
        // Teleporting puts the fetters in front of her. She faces whatever blocked her, so turn her round first.
        Partner.Instance.Teleport(partner.Position, partner.Rotation * Maths.Euler(0, 180, 0));
    }

    bool IsReachable(Vector3 from, Vector3 to)
    {
        var filter = Player.Instance.NavMeshQueryFilter;
        return NavMesh.Sample(to, MaxNavMeshDistanceMetres, filter, out var ground)
            && NavMeshUtils.IsReachable(from, ground.Position, filter, _path)
            && LineOfSight.IsClear(to, ground.Position + LineOfSight.GroundClearance);
    }
}
