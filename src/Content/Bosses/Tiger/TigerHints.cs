using static Game.BossFlavorListener;
using static Game.BossTigerFlavorListener;

namespace Content;

static class TigerHints
{
    public const string CageDrainedEventName = "CAGE_DRAINED";

    const string PartnerInLaneEventName = "PARTNER_IN_LANE";
    const string CageChangedEventName = "CAGE_CHANGED", CageClosingEventName = "CAGE_CLOSING", CageLiveEventName = "CAGE_LIVE";

    /// <summary>How long before the cage can't be broken any more she warns of it.</summary>
    const float ClosingNoticeSeconds = 10;

    static readonly NameHash Active = "Active", Charge = "Charge";

    public static void Add(BossBuilder builder, BossTiger tiger)
    {
        var cage = tiger.SwordCage;
        // The hints come while their lightning is still there to be returned.
        builder.AddHints(new BossTigerFlavorListener
        {
            _NoticeInvokeSwordFenceDelayTime = 2,
            _NoticeSwordCageDelayTime = 4,
            _NoticeStartThunderDelayTime = 0.5f,
            _HitThunderCount = 1,
        },
        [
            new(StartBattleEventName, "VO_TIGER_Start_01", IsUp) { IsUrgent = true },
            new(BossHints.StuckEventName, "VO_TIGER_Start_01", () => IsUp() && tiger.HitPoint == tiger.InitialHitPoint) { Times = 2 },
            new(AttackToInactiveCoreEventName, "VO_TIGER_Cage_01", IsBreakable) { Times = 2, IsUrgent = true },
            new(AttackToInactiveCoreEventName, "VO_TIGER_Start_01", IsFree) { Times = 3, IsUrgent = true },
            new(ActiveCoreEventName, "VO_TIGER_Core_01", () => tiger.OpenCore != null) { Times = 5, IsUrgent = true },
            new(StartSwordThrowingEventName, "VO_TIGER_Swords_01", () => tiger.IsInAction) { During = "TigerSword" },
            new(ComboAttackEventName, "VO_TIGER_Swords_01", () => tiger.IsInAction) { During = "TigerSword" },
            new(StartSwordFenceEventName, "VO_TIGER_Fence_01", () => tiger.SwordFence.IsReady),
            new(InvokeSwordFenceEventName, "VO_TIGER_FenceLive_01", () =>
                tiger.SwordFence is { IsActive: true, ForNotice: false } && !tiger.IsActiveThunder()) { Times = 3, IsUrgent = true },
            new(PartnerInLaneEventName, "VO_TIGER_Lane_01", () => IsPartnerInLane(tiger)) { Times = 3, IsUrgent = true },
            new(StartThunderEventName, "VO_TIGER_Thunder_01", tiger.IsActiveThunder) { Times = 4, IsUrgent = true },
            new(HitThunderToPlayerEventName, "VO_TIGER_Struck_01", tiger.IsActiveThunder),
            new(StartSwordCageEventName, "VO_TIGER_Cage_01", IsBreakable) { Times = 3, IsUrgent = true, PatienceSeconds = 6 },
            new(HitInvalidSpiritToFireCageEventName, "VO_TIGER_CageFire_01", IsBreakable) { Times = 3, IsUrgent = true },
            new(HitInvalidSpiritToEarthCageEventName, "VO_TIGER_CageEarth_01", IsBreakable) { Times = 3, IsUrgent = true },
            new(HitInvalidSpiritToWindCageEventName, "VO_TIGER_CageWind_01", IsBreakable) { Times = 3, IsUrgent = true },
            new(CageChangedEventName, "VO_TIGER_CageNext_01", IsBreakable) { Times = 4, IsUrgent = true },
            new(CageClosingEventName, "VO_TIGER_CageClosing_01", IsBreakable) { Times = 4, IsUrgent = true, PatienceSeconds = 6 },
            new(CageLiveEventName, "VO_TIGER_CageLive_01", () => cage.IsFinishing) { Times = int.MaxValue, IsUrgent = true },
            new(CageDrainedEventName, "VO_TIGER_CageDrained_01", IsFree) { Times = 2, IsUrgent = true },
            new(BreakSwordCageEventName, "VO_TIGER_Freed_01", () => !cage.IsBreakable) { IsUrgent = true, PatienceSeconds = 1 },
            new(ReflectionFailedEventName, "VO_TIGER_Missed_01", IsUp) { PatienceSeconds = 1 },
            new(ReflectionSucceededEventName, "VO_TIGER_Returned_01", ScreenText.Always) { PatienceSeconds = 1 },
        ]);

        tiger.Object.Add(new HintCue(tiger, PartnerInLaneEventName, () => IsPartnerInLane(tiger)));
        tiger.Object.Add(new HintCue(tiger, CageChangedEventName, () => IsBreakable() && cage.HitPoint < cage._CageHitPoint));
        tiger.Object.Add(new HintCue(tiger, CageClosingEventName, () =>
            IsBreakable() && cage.StateMachine.StateTime > tiger.RestraintAttackRestraintTime - ClosingNoticeSeconds));
        tiger.Object.Add(new HintCue(tiger, CageLiveEventName, () => cage.IsFinishing));

        bool IsUp() => tiger.State != BossBase.BossState.Down;
        bool IsFree() => IsUp() && !cage.IsActive;
        bool IsBreakable() => cage.IsBreakable;
    }

    /// <summary>False until the Tiger has turned to its target, and once it runs.</summary>
    static bool IsPartnerInLane(BossTiger tiger)
    {
        const float MinCharge = 0.25f, MaxCharge = 0.95f;
        var lane = tiger.TackleBodyEffect;
        if (!lane.GetBool(Active) || lane.GetFloat(Charge) is < MinCharge or > MaxCharge) return false;
        var partner = tiger.Transform.PointToLocal(BossTarget.Partner.Position);
        return MathF.Abs(partner.X) < TigerModel.TackleWidth / 2 && partner.Z is > 0 and < TigerEffects.LaneEnd;
    }
}
