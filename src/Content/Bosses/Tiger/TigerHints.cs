using static Game.BossFlavorListener;
using static Game.BossTigerFlavorListener;

namespace Content;

static class TigerHints
{
    const string PartnerInLaneEventName = "PARTNER_IN_LANE";

    static readonly NameHash Active = "Active", Charge = "Charge";

    /// <summary>The hints come while their lightning is still there to be returned.</summary>
    public static BossTigerFlavorListener Listener() => new()
    {
        _NoticeInvokeSwordFenceDelayTime = 2,
        _NoticeSwordCageDelayTime = 4,
        _NoticeStartThunderDelayTime = 0.5f,
        _HitThunderCount = 1,
    };

    public static BossHint[] For(BossTiger tiger)
    {
        return
        [
            new(StartBattleEventName, "VO_TIGER_Start_01", IsUp) { IsUrgent = true },
            new(BossHints.StuckEventName, "VO_TIGER_Start_01", () => IsUp() && tiger.HitPoint == tiger.InitialHitPoint) { Times = 2 },
            new(AttackToInactiveCoreEventName, "VO_TIGER_Start_01", IsUp) { Times = 3, IsUrgent = true },
            new(ActiveCoreEventName, "VO_TIGER_Core_01", () => tiger.OpenCore != null) { Times = 2, IsUrgent = true },
            new(StartSwordThrowingEventName, "VO_TIGER_Swords_01", () => tiger.IsInAction) { During = "TigerSword" },
            new(ComboAttackEventName, "VO_TIGER_Swords_01", () => tiger.IsInAction) { During = "TigerSword" },
            new(StartSwordFenceEventName, "VO_TIGER_Fence_01", () => tiger.SwordFence.IsReady),
            new(InvokeSwordFenceEventName, "VO_TIGER_FenceLive_01", () =>
                tiger.SwordFence is { IsActive: true, ForNotice: false } && !tiger.IsActiveThunder()) { Times = 3, IsUrgent = true },
            new(PartnerInLaneEventName, "VO_TIGER_Lane_01", () => IsPartnerInLane(tiger)) { Times = 3, IsUrgent = true },
            new(StartThunderEventName, "VO_TIGER_Thunder_01", tiger.IsActiveThunder) { Times = 4, IsUrgent = true },
            new(HitThunderToPlayerEventName, "VO_TIGER_Struck_01", tiger.IsActiveThunder),
            new(StartSwordCageEventName, "VO_TIGER_Cage_01", IsCaged) { Times = 3, IsUrgent = true },
            new(HitInvalidSpiritToFireCageEventName, "VO_TIGER_CageFire_01", IsCaged) { Times = 3, IsUrgent = true },
            new(HitInvalidSpiritToEarthCageEventName, "VO_TIGER_CageEarth_01", IsCaged) { Times = 3, IsUrgent = true },
            new(HitInvalidSpiritToWindCageEventName, "VO_TIGER_CageWind_01", IsCaged) { Times = 3, IsUrgent = true },
            new(BreakSwordCageEventName, "VO_TIGER_Freed_01", () => !IsCaged()) { IsUrgent = true, PatienceSeconds = 1 },
            new(ReflectionFailedEventName, "VO_TIGER_Missed_01", IsUp),
            new(ReflectionSucceededEventName, "VO_TIGER_Returned_01", ScreenText.Always) { PatienceSeconds = 1 },
        ];

        bool IsUp() => tiger.State != BossBase.BossState.Down;
        bool IsCaged() => tiger.SwordCage.IsActive;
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

    /// <summary>Lets the partner warn as soon as she stands in the marked lane of a tackle.</summary>
    public sealed class LaneWatch(BossTiger tiger) : Component
    {
        bool _wasInLane;

        protected override void Step()
        {
            var isInLane = IsPartnerInLane(tiger);
            if (isInLane && !_wasInLane) tiger.FlavorListener!.SendEventToFSM(PartnerInLaneEventName);
            _wasInLane = isInLane;
        }
    }
}
