namespace Game;

public sealed class BossGiantIsRaged : BossQuery<BossGiant>
{
    protected override bool Test() => Boss.IsRaged;
}

/// <summary>Tests whether the current phase fires bursts.</summary>
public sealed class BossGiantCanMultiBulletAttack : BossQuery<BossGiant>
{
    protected override bool Test() => Boss.GetCurrentPhaseParam().BulletShootCount >= 2;
}

public sealed class BossGiantCanReturnPunch : BossQuery<BossGiant>
{
    protected override bool Test() => Boss.CanReturnPunch();
}

public sealed class BossGiantGetCoolTime : InstantBossAction<BossGiant>
{
    public Var<float> StoreCoolTime;

    protected override void Run() => StoreCoolTime.Value = Boss.AICoolTime;
}

/// <summary>Enrages the Giant until its punch is back.</summary>
public sealed class BossGiantActionRage : InstantBossAction<BossGiant>
{
    protected override void Run()
    {
        LookAt("Giant:Rage", null);
        Boss.IsRaged = true;
    }
}

/// <summary>Locks on ahead of an attack. The partner is marked only if the punch is on the arm.</summary>
public sealed class BossGiantTargetting : InstantAction
{
    public BossBase Boss = null!;
    [Names(Named.Event)] public string? PlayerTargetEvent, PartnerTargetEvent;
    public Var<bool> IsPlayerTarget;
    public Var<float> LockOnTime = 3;
    public Var<BossGiantRocketPunch> RocketPunchObject;

    protected override void Run()
    {
        var isPlayer = IsPlayerTarget.Value;
        var kind = isPlayer ? BossGiant.AttackKind.Bullet : BossGiant.AttackKind.RocketPunch;
        if (isPlayer || RocketPunchObject.Value.State == BossGiantRocketPunch.PunchState.HandConnecting)
            Boss.ShootTargetBeam(isPlayer, LockOnTime.Value, (int)kind);
        Send(isPlayer ? PlayerTargetEvent : PartnerTargetEvent);
    }
}
