namespace Game;

/// <summary>Acts on the current mob of a spawner.</summary>
public abstract class SpawnedMobAction : InstantAction
{
    public Var<SceneObject?> TargetSpawner;

    protected sealed override void Run()
    {
        if (TargetSpawner.Value?.Get<MobSpawner>() is not { } spawner) FsmActionUtils.LogError(this, "Spawnerが見つかりません");
        else if (spawner.Mob is { } mob) Apply(mob);
        else FsmActionUtils.Log(this, $"Spawner[{spawner.Name}]にはMobがいません");
    }

    protected abstract void Apply(Mob mob);
}

/// <summary>Overrides how far a mob sees the player and the partner, or goes back to the values of its row.</summary>
public sealed class MobSetDetectionDistance : SpawnedMobAction
{
    public enum Operation { None, Overwrite, Reset }

    public Operation PlayerDetectionDistOperation, PartnerDetectionDistOperation;
    public Var<float> PlayerDetectionDist, PartnerDetectionDist;

    protected override void Apply(Mob mob)
    {
        if (PlayerDetectionDistOperation == Operation.Overwrite) mob.OverwritePlayerDetectionDistance(PlayerDetectionDist.Value);
        else if (PlayerDetectionDistOperation == Operation.Reset) mob.ResetPlayerDetectionDistance();
        if (PartnerDetectionDistOperation == Operation.Overwrite) mob.OverwritePartnerDetectionDistance(PartnerDetectionDist.Value);
        else if (PartnerDetectionDistOperation == Operation.Reset) mob.ResetPartnerDetectionDistance();
    }
}

/// <summary>Stops or resumes a mob's patrol.</summary>
public sealed class MobSetMoveEnabled : SpawnedMobAction
{
    public enum OperationType { Overwrite, Reset }

    public OperationType Operation;
    public Var<bool> MoveEnabled;

    protected override void Apply(Mob mob)
    {
        if (Operation == OperationType.Overwrite) mob.OverwriteMoveEnabled(MoveEnabled.Value);
        else if (Operation == OperationType.Reset) mob.ResetMoveEnabled();
        else FsmActionUtils.LogError(this, $"動作が未定義です({Operation})");
    }
}

/// <summary>Tests whether a living mob is within a radius of the partner.</summary>
public sealed class CheckLivingMobAroundPartner : TestAction
{
    public Var<float> Radius;

    protected override bool Test() =>
        Map.Current?.MobSpawnerManager.CheckLivingMobAroundPoint(Partner.Instance.Transform.Position, Radius.Value) == true;
}

/// <summary>Tests whether some seconds have passed since the last <see cref="ResetMobDeadInterval"/>.</summary>
public sealed class CheckMobDeadInterval : FsmAction
{
    public Var<float> Interval = 0;
    public bool EveryFrame = true;
    [Names(Named.Event)] public string? TrueEvent, FalseEvent;

    public override void Enter()
    {
        if (!EveryFrame || Map.Current == null) Step();
    }

    public override void Step()
    {
        if (!EveryFrame || Map.Current == null) Finish();
        if (Map.Current is { } map) Send(map.MobDeadIntervalTimer >= Interval.Value ? TrueEvent : FalseEvent);
    }
}

public sealed class ResetMobDeadInterval : InstantAction
{
    protected override void Run() => Map.Current?.ResetMobDeadIntervalTimer();
}
