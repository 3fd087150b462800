using static Game.BossBirdFlavorListener;
using static Game.BossFlavorListener;

namespace Content;

static class BirdHints
{
    public static BossHint[] For(BossBird bird, Func<BossBird, bool>? isShielded)
    {
        var howToWin = bird._UseEnhancedVersion ? "VO_BIRD_Hoop_01" : "VO_BIRD_Start_01";
        return
        [
            new(StartBattleEventName, howToWin, ScreenText.Undecided) { IsUrgent = true },
            new(BossHints.StuckEventName, "VO_BIRD_Shutter_01", () => isShielded?.Invoke(bird) == true) { Times = 4 },
            new(BossHints.StuckEventName, howToWin, HasNoSpirit) { Times = 4 },
            new(WrongCoreSpiritTypeEventName, howToWin, ScreenText.Undecided) { Times = 3, IsUrgent = true },
            new(ShootTargetBeamEventName, "VO_BIRD_Beam_01", ScreenText.Undecided) { During = "SingleLaser", IsUrgent = true },
            new(ShootTargetBeamEventName, "VO_BIRD_TwinBeam_01", ScreenText.Undecided) { During = "DoubleLaser", IsUrgent = true },
            new(FireAttackEventName, "VO_BIRD_Volley_01", ScreenText.Undecided) { During = "GeneralFlashBallBullet", IsUrgent = true },
            new(InvokeLaserAttackEventName, "VO_BOSS_CoreOpen_01", () => !HasNoSpirit()) { Times = 2 },
            new(InvokeMultiBulletAttackEventName, "VO_BIRD_Volley_01", ScreenText.Undecided) { IsUrgent = true },
            new(GrabFettersEventName, "VO_BIRD_Grab_01", ScreenText.Undecided) { Times = 2, IsUrgent = true },
            new(InvokeWideFlashBallAttackEventName, "VO_BIRD_Rings_01", ScreenText.Undecided) { IsUrgent = true },
            new(DodgeBulletEventName, "VO_BOSS_Dodged_01", ScreenText.Undecided),
            new(DodgeAllBulletsEventName, "VO_BOSS_Dodged_01", ScreenText.Undecided),
            new(DodgeAllFlashBallsEventName, "VO_BOSS_Dodged_01", ScreenText.Undecided),
            new(DodgeFlashBallEventName, "VO_BIRD_Missed_01", () => HasNoSpirit() && !bird._Core.IsActiveCore) { Times = 2 },
            new(HitFlashBallEventName, "VO_BIRD_Burst_01", () => !bird.IsDead) { Times = 2 },
            new(HitBulletEventName, "VO_BOSS_Bullet_01", () => !bird.IsDead),
            new(HitSingleLaserEventName, "VO_BIRD_Aside_01", () => !bird.IsDead) { Times = 2 },
            new(HitDoubleLaserEventName, "VO_BIRD_Aside_01", () => !bird.IsDead),
            new(DodgeSingleLaserEventName, "VO_BOSS_Dodged_01", ScreenText.Undecided),
            new(DodgeDoubleLaserEventName, "VO_BOSS_Dodged_01", ScreenText.Undecided),
        ];
    }

    static bool HasNoSpirit() => Array.TrueForAll(Player.Instance.Hands, hand => hand.HoldSpirit == null);
}
