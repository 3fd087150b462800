namespace Game;

/// <summary>Throws a rock without the Dragon. It hurts like one of the Dragon's, but can't stun it.</summary>
public sealed class BossDragonShootRock : InstantAction
{
    public Var<SceneObject?> RockObject;
    public Var<Vector3> ShootTargetPos;
    public Var<float> ShootForce = 1;
    public Var<int> RockDamage = 30;

    protected override void Run() =>
        RockObject.Value.Alive()?.Get<BossDragonRock>()?.Throw(dragon: null, RockDamage.Value, ShootTargetPos.Value, ShootForce.Value);
}

public sealed class BossDragonCatchRock : InstantAction
{
    public Var<SceneObject?> TrampolineObject, RockObject;

    protected override void Run()
    {
        if (RockObject.Value.Alive()?.Get<BossDragonRock>() is { } rock) TrampolineObject.Value!.Get<Trampoline>()!.Catch(rock);
        else FsmActionUtils.LogWarning(this, $"{RockObject.Value?.Name}は青龍型ボスの岩ではありません");
    }
}

public sealed class BossDragonReflectRock : InstantAction
{
    public Var<SceneObject?> TrampolineObject;

    protected override void Run() => TrampolineObject.Value!.Get<Trampoline>()!.Reflect();
}
