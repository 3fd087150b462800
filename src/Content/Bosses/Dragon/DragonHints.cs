using static Game.BossDragonFlavorListener;
using static Game.BossFlavorListener;

namespace Content;

static class DragonHints
{
    public static BossHint[] For(BossDragon dragon)
    {
        return
        [
            new(StartBattleEventName, "VO_DRAGON_Net_01", NeedsNet) { IsUrgent = true },
            new(ShootTargetBeamEventName, "VO_DRAGON_Nearer_01", IsAimingAtTheNearer) { During = "DragonRock" },
            new(BossHints.StuckEventName, "VO_DRAGON_WrongNet_01", () => DragonStage.IsPlayerAtWrongNet(dragon)) { Times = 4 },
            new(BossHints.StuckEventName, "VO_DRAGON_Net_01", NeedsNet) { During = "DragonRock", Times = 4 },
            new(BossHints.StuckEventName, "VO_DRAGON_Net_01", () => NeedsNet() && !dragon.IsInAction) { Times = 4 },
            new(BossHints.StuckEventName, "VO_DRAGON_Crown_01", NeedsSpiritForCrown) { Times = 4 },
            new(StunEventName, "VO_DRAGON_Stun_01", () => dragon.HitPoint == 3) { Times = 2, IsUrgent = true },
            new(StunEventName, "VO_DRAGON_Lane_01", () => dragon is { HitPoint: 2, UseHorizontalSlash: true }) { IsUrgent = true },
            new(StunEventName, "VO_DRAGON_Hold_01", () => dragon.HitPoint == 1) { IsUrgent = true },
            new(ActiveCoreEventName, "VO_DRAGON_Crown_01", NeedsSpiritForCrown) { Times = 3, IsUrgent = true },
            new(ActiveCoreEventName, "VO_DRAGON_CrownNow_01", IsCrownOpen) { Times = 3, IsUrgent = true },
            new(ExceptLastCoreDamageEventName, "VO_DRAGON_OtherNet_01", () => DragonStage.IsPlayerAtWrongNet(dragon)) { Times = 2 },
            new(HitVerticalSlashEventName, "VO_DRAGON_Line_01", () => dragon.IsMeleeMode) { Times = 3 },
            BossHint.Dodged(DodgeVerticalSlashEventName),
            new(InvokeHorizontalSlashEventName, "VO_DRAGON_Down_01", IsCuttingFlat) { Times = int.MaxValue, IsUrgent = true },
            new(HitHorizontalSlashEventName, "VO_DRAGON_Lane_01", () => dragon.UseHorizontalSlash) { Times = 3 },
            new(StartPredationAttackEventName, "VO_DRAGON_Hand_01", () => dragon.CanPredationAttack)
            {
                Times = int.MaxValue,
                IsUrgent = true,
            },
            BossHint.Dodged(DodgePredationAttackEventName) with { IsUrgent = true },
        ];

        bool NeedsNet() => !dragon.IsMeleeMode && !DragonStage.AreBothSheltered(dragon);
        bool IsCuttingFlat() => dragon.Right.SwordSlashShockwave.Active;

        // First of all, she warns of the cut.
        bool IsCrownOpen() => dragon.OpenCore != null && !IsCuttingFlat();
        bool NeedsSpiritForCrown() => IsCrownOpen() && BossHints.NeedsSpirit(dragon.OpenCore!.WeakSpiritType, isStrong: true);

        bool IsAimingAtTheNearer() =>
            dragon.TargetBeamController is { IsActive: true } beam && beam.IsPlayerTarget == dragon.IsPlayerNearer();
    }
}
