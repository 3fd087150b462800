using static Game.BossDragon;

namespace Game;

public sealed class BossDragonChangeBattleMode : InstantBossAction<BossDragon>
{
    public Var<bool> IsMeleeMode;

    protected override void Run() => Boss.ChangeBattleMode(IsMeleeMode.Value);
}

public sealed class BossDragonCheckBattleMode : InstantBossAction<BossDragon>
{
    [Names(Named.Event)] public string? ShootModeEvent, MeleeModeEvent;

    protected override void Run() => Send(Boss.IsMeleeMode ? MeleeModeEvent : ShootModeEvent);
}

public sealed class BossDragonCheckContinueMeleeMode : InstantBossAction<BossDragon>
{
    [Names(Named.Event)] public string? ModeContinueEvent, ModeEndEvent;

    protected override void Run() => Send(Boss.CheckContinueMeleeMode() ? ModeContinueEvent : ModeEndEvent);
}

public sealed class BossDragonCanPredationAttack : BossCanQuery<BossDragon>
{
    protected override bool Test() => Boss.CanPredationAttack;
}

/// <summary>Allows the slash if player and partner are on one isle, on the same side of the check radius, and away from gimmicks.</summary>
public sealed class BossDragonCanHorizontalSlashAttack : BossCanQuery<BossDragon>
{
    protected override bool Test() => Boss.UseHorizontalSlash && Boss.RestHorizontalSlashCoolTime <= 0
        && Boss.GetVerticalSlashPriorityTarget() == PriorityTarget.None && Boss.PlayerIsleIndex == Boss.PartnerIsleIndex
        && IsInRange(Player.Instance.Transform) == IsInRange(Partner.Instance.Transform);

    bool IsInRange(Transform target) => MathUtils.SqrMagnitudeXZ(target.Position, Boss.Transform.Position)
        <= Boss.HorizontalSlashCheckRadius * Boss.HorizontalSlashCheckRadius;
}

/// <summary>Base of the queries that choose an isle to fight on.</summary>
public abstract class BossDragonIsleQuery : InstantBossAction<BossDragon>
{
    public Var<SceneObject?> StoreMeleeLocator;
    public Var<int> StoreIsleIndex;

    protected void Store(int isle)
    {
        StoreMeleeLocator.Value = Boss.IsleParamList[isle].MeleeLocator.Object;
        StoreIsleIndex.Value = isle;
    }
}

/// <summary>Decides whether the Dragon attacks from where it is, hops to the neighbouring isle, or can reach nobody.</summary>
public sealed class BossDragonCanMeleeAttack : BossDragonIsleQuery
{
    [Names(Named.Event)] public string? CanMeleeAttackEvent, MoveToOtherMeleeLocatorEvent, CantMeleeAttackEvent;

    protected override void Run()
    {
        var isle = Boss.BossIsleIndex;
        if (isle < 0)
        {
            FsmActionUtils.LogWarning(this, "近距離モードのはずなのに浮島インデックスがありません");
            Send(CantMeleeAttackEvent);
            return;
        }
        var followsPartner = isle == Isle4Index && Boss.PartnerIsleIndex == Isle5Index;
        if (IsAnyoneOn(isle) && !followsPartner)
        {
            Send(CanMeleeAttackEvent);
        }
        else if (NeighbourOf(isle) is { } next && IsAnyoneOn(next))
        {
            Store(next);
            Send(MoveToOtherMeleeLocatorEvent);
        }
        else
        {
            Send(CantMeleeAttackEvent);
        }
    }

    bool IsAnyoneOn(int isle) => Boss.PlayerIsleIndex == isle || Boss.PartnerIsleIndex == isle;

    static int? NeighbourOf(int isle) => isle switch
    {
        Isle1Index => Isle2Index,
        Isle2Index => Isle1Index,
        Isle4Index => Isle5Index,
        Isle5Index => Isle4Index,
        _ => null,
    };
}

/// <summary>Chooses the player's isle, unless the partner is on the fifth.</summary>
public sealed class BossDragonFindMeleeLocator : BossDragonIsleQuery
{
    protected override void Run()
    {
        var isle = Boss.PartnerIsleIndex == Isle5Index ? Isle5Index : Boss.PlayerIsleIndex;
        if (isle < 0) Log.Warning("プレイヤーがどの浮島にもいないため、0番浮島を選択します");
        Store(Math.Max(isle, Isle1Index));
    }
}

public sealed class BossDragonGetCoolTime : InstantBossAction<BossDragon>
{
    public Var<float> StoreShootingModeCoolTime, StoreMeleeModeCoolTime;

    protected override void Run()
    {
        StoreShootingModeCoolTime.Value = Boss.AIShootingModeCoolTime;
        StoreMeleeModeCoolTime.Value = Boss.AIMeleeModeCoolTime;
    }
}

public sealed class BossDragonGetPhaseParam : InstantBossAction<BossDragon>
{
    public Var<int> PhaseIndex;
    public Var<SceneObject?> StoreShootingLocator;
    public Var<CoreType> StoreCoreType;

    protected override void Run()
    {
        if (Boss.PhaseParamList.ElementAtOrDefault(PhaseIndex.Value) is not { } phase) return;
        StoreShootingLocator.Value = phase.ShootingLocator.Object;
        StoreCoreType.Value = phase.ActivateCore;
    }
}

public sealed class BossDragonSendPhaseToFSM : InstantBossAction<BossDragon>
{
    public Var<int> PhaseIndex;

    protected override void Run() => Boss.PhaseFSM?.Offer($"PHASE_{PhaseIndex.Value + 1}");
}
