using static Game.BossFlavorListener;
using static Game.BossTigerFlavorListener;

namespace Content;

static class TigerHints
{
    /// <summary>The hints come while their lightning is still there to be returned.</summary>
    public static BossTigerFlavorListener Listener() => new()
    {
        _NoticeInvokeSwordFenceDelayTime = 2,
        _NoticeSwordCageDelayTime = 4,
        _NoticeStartThunderDelayTime = 0.5f,
        _HitThunderCount = 1,
    };

    public static BossHint[] For(BossTiger tiger) =>
    [
        new(StartBattleEventName, "VO_TIGER_Start_01") { IsUrgent = true },
        new(BossHints.StuckEventName, "VO_TIGER_Start_01") { When = () => tiger.HitPoint == tiger.InitialHitPoint, Times = 2 },
        new(AttackToInactiveCoreEventName, "VO_TIGER_Start_01") { Times = 3, IsUrgent = true },
        new(ActiveCoreEventName, "VO_TIGER_Core_01") { Times = 2, IsUrgent = true },
        new(StartSwordThrowingEventName, "VO_TIGER_Swords_01"),
        new(ComboAttackEventName, "VO_TIGER_Swords_01") { During = "TigerSword" },
        new(StartSwordFenceEventName, "VO_TIGER_Fence_01"),
        new(InvokeSwordFenceEventName, "VO_TIGER_FenceLive_01")
        {
            When = () => tiger.SwordFence is { IsActive: true, ForNotice: false } && !tiger.IsActiveThunder(),
            Times = 3,
            IsUrgent = true,
        },
        new(StartThunderEventName, "VO_TIGER_Thunder_01") { Times = 4, IsUrgent = true },
        new(HitThunderToPlayerEventName, "VO_TIGER_Struck_01"),
        new(StartSwordCageEventName, "VO_TIGER_Cage_01") { When = () => tiger.SwordCage.IsActive, Times = 3, IsUrgent = true },
        new(HitInvalidSpiritToFireCageEventName, "VO_TIGER_CageFire_01") { Times = 3, IsUrgent = true },
        new(HitInvalidSpiritToEarthCageEventName, "VO_TIGER_CageEarth_01") { Times = 3, IsUrgent = true },
        new(HitInvalidSpiritToWindCageEventName, "VO_TIGER_CageWind_01") { Times = 3, IsUrgent = true },
        new(BreakSwordCageEventName, "VO_TIGER_Freed_01") { IsUrgent = true },
        new(ReflectionFailedEventName, "VO_TIGER_Missed_01"),
        new(ReflectionSucceededEventName, "VO_TIGER_Returned_01"),
    ];
}
