using static Game.BossFlavorListener;
using static Game.BossKirinFlavorListener;

namespace Content;

static class KirinHints
{
    public static BossHint[] For(BossKirin kirin) =>
    [
        new(StartBattleEventName, "VO_KIRIN_Start_01", () => !kirin.IsStunning) { IsUrgent = true },
        new(BossHints.StuckEventName, "VO_KIRIN_Bell_01", () => !kirin.IsStunning && HasBell(kirin)) { Times = 3 },
        new(BossHints.StuckEventName, "VO_KIRIN_Start_01", () => kirin.HitPoint == kirin.InitialHitPoint && !kirin.IsStunning),
        new(MoveToVisibleSpotEventName, "VO_KIRIN_Bell_01", () => !kirin.IsStunning && HasBell(kirin)) { Times = 2, IsUrgent = true },
        new(ActiveCoreEventName, "VO_KIRIN_Down_01", () => kirin.OpenCore != null) { IsUrgent = true },
        new(AttackToInactiveCoreEventName, "VO_KIRIN_Start_01", () => !kirin.IsStunning) { Times = 2, IsUrgent = true },
        new(ExceptLastCoreDamageEventName, "VO_KIRIN_OtherCore_01", () => HasLostACore(kirin)) { IsUrgent = true },
        new(BossKirin.WeakStunEventName, "VO_KIRIN_InAir_01", () => kirin.CurrentSpot is null or { IsHidden: true })
        {
            Times = 2,
            IsUrgent = true,
        },
        new(HitSpotEventName, "VO_KIRIN_Catch_01", ScreenText.Always) { Times = 2, IsUrgent = true },
        new(BreakSpotEventName, "VO_KIRIN_Torn_01", ScreenText.Always) { IsUrgent = true, PatienceSeconds = 1 },
    ];

    static bool HasLostACore(BossKirin kirin) => kirin.LeftCore.CurrentHp <= 0 || kirin.RightCore.CurrentHp <= 0;

    /// <summary>Of the visible spots, those without a bell are the deprecated ones.</summary>
    static bool HasBell(BossKirin kirin) => kirin.CurrentSpot is { IsHidden: false, IsDeprecated: false };
}
