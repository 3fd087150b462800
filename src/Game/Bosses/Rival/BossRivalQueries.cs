namespace Game;

/// <summary>He can if the player or the partner is in range. The nearer one is the target; a tie goes to the player.</summary>
public sealed class BossRivalCanSwordAttack : BossCanQuery<BossRival>
{
    public Var<bool> IsPlayerTargetResult;

    protected override bool Test()
    {
        var toPlayer = Vector3.DistanceSquared(Boss.Transform.Position, Player.Instance.Transform.Position);
        var toPartner = Vector3.DistanceSquared(Boss.Transform.Position, Partner.Instance.Transform.Position);
        if (MathF.Min(toPlayer, toPartner) > Boss.SwordAttackRange * Boss.SwordAttackRange) return false;
        IsPlayerTargetResult.Value = toPlayer <= toPartner;
        return true;
    }
}

public sealed class BossRivalCanThunderAttack : BossCanQuery<BossRival>
{
    public Var<BossRival.BowStageType> TargetBowStageType = BossRival.BowStageType.CenterBowStage;

    protected override bool Test() => Boss.BowStageList[(int)TargetBowStageType.Value].IsFull;
}

public sealed class BossRivalCanWarpAttack : BossCanQuery<BossRival>
{
    protected override bool Test() => Boss.CurrentWarpAttackCoolTime <= 0;
}

/// <summary>The punch must be at hand; a raised shield provokes it, and so do enough bullets.</summary>
public sealed class BossRivalCanShootRocketPunch : BossCanQuery<BossRival>
{
    protected override bool Test() => Boss.RocketPunch.State == BossGiantRocketPunch.PunchState.HandConnecting
        && (Boss.ActiveShieldCount > 0 || Boss.BulletShootCount >= Boss.RocketPunchShootConditionBulletCount);
}

public sealed class BossRivalCanRemoveRocketPunch : BossCanQuery<BossRival>
{
    protected override bool Test() => Boss.RocketPunchManager.CanRemoveRocketPunch();
}

public sealed class BossRivalIsActiveAI : InstantBossAction<BossRival>
{
    [Names(Named.Event)] public string? ActiveEvent, InactiveEvent;

    protected override void Run() => Send(Boss.IsAIActive ? ActiveEvent : InactiveEvent);
}

public sealed class BossRivalIsRaged : BossQuery<BossRival>
{
    protected override bool Test() => Boss.IsRaged;
}

public sealed class BossRivalIsDead : BossQuery<BossRival>
{
    protected override bool Test() => Boss.IsDead;
}

/// <summary>Asks whether the partner stands on a bow stage, and stores which.</summary>
public sealed class BossRivalIsActiveBowStage : BossQuery<BossRival>
{
    public Var<BossRival.BowStageType> ActiveBowStageType;

    protected override bool Test()
    {
        if (Boss.ActiveBossRivalBowStage is not { } stage) return false;
        ActiveBowStageType.Value = stage.BowStageType;
        return true;
    }
}

public sealed class BossRivalGetPhase : InstantBossAction<BossRival>
{
    public Var<int> StorePhase;

    protected override void Run() => StorePhase.Value = Boss.GetPhase();
}

public sealed class BossRivalGetCoolTime : InstantBossAction<BossRival>
{
    public Var<float> StoreCoolTime, StoreHinderingCoolTime;

    protected override void Run()
    {
        StoreCoolTime.Value = Boss.AICoolTime;
        StoreHinderingCoolTime.Value = Boss.AIHinderingCoolTime;
    }
}

/// <summary>A hook for development builds; the game never skips.</summary>
public sealed class BossRivalCheckDebugSkip : InstantBossAction<BossRival>
{
    [Names(Named.Event)] public string? SkipEvent, NoSkipEvent;

    protected override void Run() => Send(NoSkipEvent);
}

public sealed class BossRivalForcedDead : InstantBossAction<BossRival>
{
    protected override void Run() => Boss.ForcedDead();
}
