namespace Game;

/// <summary>Whether enough attack routines have passed for the absorb attack.</summary>
public sealed class BossKirinCanAbsorbAttack : BossQuery<BossKirin>
{
    public Var<int> AttackRoutineCount;

    protected override bool Test() =>
        Boss.GetCurrentPhaseParam().AttackRoutineLimitCount is >= 0 and var limit && AttackRoutineCount.Value >= limit;
}

/// <summary>Whether the phase allows throwing, and every visible spot is there.</summary>
public sealed class BossKirinCanShootSpotAttack : BossQuery<BossKirin>
{
    protected override bool Test() => Boss.GetCurrentPhaseParam().UseShootSpotAttack
        && !Boss.SpotList.GetVisibleSpots().Exists(spot => spot.CurrentState == BossKirinSpot.State.Lost);
}

public sealed class BossKirinIsStayingHiddenSpot : BossQuery<BossKirin>
{
    protected override bool Test() => Boss.CurrentSpot is { IsHidden: true };
}

/// <summary>Picks a random spot in the given state, preferring those that aren't deprecated.</summary>
public sealed class BossKirinFindSpot : InstantBossAction<BossKirin>
{
    public enum FindType { Visible, Hidden }

    public FindType SpotType;
    public BossKirinSpot.State SpotState;
    [Names(Named.Event)] public string? NotFoundEvent, FoundEvent;
    public Var<SceneObject?> StoreSpot;

    protected override void Run()
    {
        if (Boss.SpotList.Alive() is not { } spots)
        {
            FsmActionUtils.LogError(this, "麒麟型ボスはSpotListを持っていません");
            return;
        }
        BossKirinSpot? spot = null;
        if (Enum.IsDefined(SpotType)) spot = spots.GetRandomSpecificStateSpot(SpotState, SpotType == FindType.Hidden);
        else FsmActionUtils.LogError(this, "探し足場のタイプが不明です");

        if (spot != null && !StoreSpot.IsNone) StoreSpot.Value = spot.Object;
        Send(spot != null ? FoundEvent : NotFoundEvent);
    }
}

/// <summary>Rolls whether the next bullets aim at the player or at the partner.</summary>
public sealed class BossKirinGetBulletAttackTarget : InstantBossAction<BossKirin>
{
    public Var<bool> StoreIsPlayerTarget;

    protected override void Run() => StoreIsPlayerTarget.Value = Rng.Range(0, 100) < (Boss.CurrentSpot is { IsHidden: false }
        ? Boss.BulletAttackOnVisibleSpotPlayerTargetPercent
        : Boss.BulletAttackPlayerTargetPercent);
}

public sealed class BossKirinGetCoolTime : InstantBossAction<BossKirin>
{
    public Var<float> StoreCoolTime;

    protected override void Run() => StoreCoolTime.Value = Boss.AICoolTime;
}

public sealed class BossKirinGetShootBulletOnMove : InstantBossAction<BossKirin>
{
    public Var<bool> StoreIsShootBulletOnMove;

    protected override void Run() => StoreIsShootBulletOnMove.Value = Boss.GetCurrentPhaseParam().UseShootBulletOnMove;
}

public sealed class BossKirinGetSummonSpotNum : InstantBossAction<BossKirin>
{
    public Var<int> StoreSpotNum;

    protected override void Run() => StoreSpotNum.Value = Boss.GetCurrentPhaseParam().SummonSpotNum;
}

public sealed class BossKirinSelectBulletAttackType : InstantBossAction<BossKirin>
{
    [Names(Named.Event)] public string? UseBulletEvent, UseMultiBulletEvent;

    protected override void Run() => Send(Boss.GetCurrentPhaseParam().BulletShootCount > 1 ? UseMultiBulletEvent : UseBulletEvent);
}

/// <summary>Does nothing if the object carries no spot.</summary>
public sealed class BossKirinSetDeprecatedSpot : InstantAction
{
    public Var<SceneObject?> Spot;
    public Var<bool> IsDeprecated = false;

    protected override void Run() => Spot.Value.Alive()?.Get<BossKirinSpot>()?.IsDeprecated = IsDeprecated.Value;
}
