namespace Game;

/// <summary>
/// Lets other mobs, crates and the player shove a mob aside, but never off the navigation mesh. A mob's collider ignores the ground and the
/// walls, so that it can't catch on steps and corners that its path leads past.
/// </summary>
[Runs(Order = StepOrder.MobNavMeshClamp)]
public sealed class MobNavMeshClamp : Component
{
    public Body Body = null!;

    Vector3? _beforePhysics;

    protected override void OnEnable() => _beforePhysics = null;
    protected override void PhysicsStep() => _beforePhysics = Body.IsKinematic ? null : Transform.Position;

    protected override void Step()
    {
        if (_beforePhysics is not { } before || Body.IsKinematic) return;
        _beforePhysics = null;
        Body.Reset();
        var shoved = Transform.Position;
        if (MathUtils.SqrMagnitudeXZ(before, shoved) < 1e-8f) return;
        NavMesh.Ray(before, shoved, NavMesh.AllAreas, out var reached);
        Transform.Position = reached.Position with { Y = before.Y };
    }
}
