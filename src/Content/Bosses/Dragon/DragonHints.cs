using static Game.BossDragonFlavorListener;
using static Game.BossFlavorListener;

namespace Content;

static class DragonHints
{
    public static BossHint[] For(BossDragon dragon) =>
    [
        new(StartBattleEventName, "VO_DRAGON_Net_01", ScreenText.Undecided) { IsUrgent = true },
        new(ShootTargetBeamEventName, "VO_DRAGON_Nearer_01", ScreenText.Undecided),
        new(BossHints.StuckEventName, "VO_DRAGON_WrongNet_01", () => DragonStage.IsPlayerAtWrongNet(dragon)) { Times = 4 },
        new(BossHints.StuckEventName, "VO_DRAGON_Net_01", ScreenText.Undecided) { During = "DragonRock", Times = 4 },
        new(BossHints.StuckEventName, "VO_DRAGON_Net_01", () => !dragon.IsMeleeMode && !dragon.IsInAction) { Times = 4 },
        new(BossHints.StuckEventName, "VO_DRAGON_Crown_01", () => dragon.IsMeleeMode) { Times = 4 },
        new(StunEventName, "VO_DRAGON_Stun_01", () => dragon.HitPoint == 3) { Times = 2, IsUrgent = true },
        new(StunEventName, "VO_DRAGON_Lane_01", () => dragon.HitPoint == 2) { IsUrgent = true },
        new(StunEventName, "VO_DRAGON_Hold_01", () => dragon.HitPoint == 1) { IsUrgent = true },
        new(ActiveCoreEventName, "VO_DRAGON_Crown_01", ScreenText.Undecided) { IsUrgent = true },
        new(ExceptLastCoreDamageEventName, "VO_DRAGON_OtherNet_01", ScreenText.Undecided) { Times = 2 },
        new(HitVerticalSlashEventName, "VO_DRAGON_Line_01", ScreenText.Undecided) { Times = 3 },
        new(DodgeVerticalSlashEventName, "VO_BOSS_Dodged_01", ScreenText.Undecided),
        new(InvokeHorizontalSlashEventName, "VO_DRAGON_Down_01", () => dragon.Right.SwordSlashShockwave.Active)
        {
            Times = 3,
            IsUrgent = true,
        },
        new(HitHorizontalSlashEventName, "VO_DRAGON_Lane_01", ScreenText.Undecided) { Times = 3 },
        new(StartPredationAttackEventName, "VO_DRAGON_Hand_01", ScreenText.Undecided) { Times = int.MaxValue, IsUrgent = true },
        new(DodgePredationAttackEventName, "VO_BOSS_Dodged_01", ScreenText.Undecided) { IsUrgent = true },
    ];
}
