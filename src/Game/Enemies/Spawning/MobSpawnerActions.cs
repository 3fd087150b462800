namespace Game;

/// <summary>Closes spawners, which kills their mobs and dissolves their chargers.</summary>
public sealed class CloseMobSpawner : InstantAction
{
    public SceneObject[] MobSpawners = [];

    protected override void Run()
    {
        foreach (var target in MobSpawners)
        {
            if (target.Get<MobSpawner>() is { } spawner) spawner.RequestClose();
            else FsmActionUtils.LogError(this, $"{target.Name} はMobSpawner ではないので、Close 出来ません");
        }
    }
}

/// <summary>Keeps the mobs of spawners from attacking.</summary>
public sealed class StopMobAttack : FsmAction
{
    public SceneObject[] MobSpawner = [];

    public override bool NeverFinishes => true;

    public override void Enter()
    {
        foreach (var target in MobSpawner) target.Get<MobSpawner>()?.StopMobAttack();
    }
}

/// <summary>Sends an event whenever a spawner raises one of its own.</summary>
public abstract class MobSpawnerEventAction : FsmAction
{
    public OwnerOr TargetObject;
    [Names(Named.Event)] public string? SendEvent;

    MobSpawner? _spawner;

    public override bool NeverFinishes => true;

    public sealed override void Enter()
    {
        _spawner = TargetObject.Of(this)?.Get<MobSpawner>();
        if (_spawner != null) Subscribe(_spawner, Notify);
    }

    public sealed override void Exit()
    {
        if (_spawner != null) Unsubscribe(_spawner, Notify);
    }

    protected abstract void Subscribe(MobSpawner spawner, Action listener);
    protected abstract void Unsubscribe(MobSpawner spawner, Action listener);

    void Notify() => Send(SendEvent);
}

public sealed class MobDeathEvent : MobSpawnerEventAction
{
    protected override void Subscribe(MobSpawner spawner, Action listener) => spawner.OnDeath += listener;
    protected override void Unsubscribe(MobSpawner spawner, Action listener) => spawner.OnDeath -= listener;
}

public sealed class MobRespawnEvent : MobSpawnerEventAction
{
    protected override void Subscribe(MobSpawner spawner, Action listener) => spawner.OnRespawn += listener;
    protected override void Unsubscribe(MobSpawner spawner, Action listener) => spawner.OnRespawn -= listener;
}
