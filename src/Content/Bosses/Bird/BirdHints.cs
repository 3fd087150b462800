using static Game.BossBirdFlavorListener;
using static Game.BossFlavorListener;
using static Game.Spirit;

namespace Content;

static class BirdHints
{
    public static BossHint[] For(BossBird bird, Func<BossBird, bool>? isShielded)
    {
        var howToWin = bird._UseEnhancedVersion ? "VO_BIRD_Hoop_01" : "VO_BIRD_Start_01";
        return
        [
            new(StartBattleEventName, howToWin, NeedsSpirit) { IsUrgent = true },
            new(BossHints.StuckEventName, "VO_BIRD_Shutter_01", () => isShielded?.Invoke(bird) == true) { Times = 4 },
            new(BossHints.StuckEventName, howToWin, NeedsSpirit) { Times = 4 },
            new(WrongCoreSpiritTypeEventName, howToWin, NeedsSpirit) { Times = 3, IsUrgent = true },
            new(ShootTargetBeamEventName, "VO_BIRD_Beam_01", IsBeamComing) { During = "SingleLaser", IsUrgent = true },
            new(ShootTargetBeamEventName, "VO_BIRD_TwinBeam_01", IsBeamComing) { During = "DoubleLaser", IsUrgent = true },
            new(FireAttackEventName, "VO_BIRD_Volley_01", IsShooting) { During = "GeneralFlashBallBullet", IsUrgent = true },
            new(FireAttackEventName, "VO_BOSS_Blast_01", IsGroundMarked) { IsUrgent = true },
            new(InvokeLaserAttackEventName, "VO_BOSS_CoreOpen_01", () => bird.OpenCore != null && !HasNoSpirit()) { Times = 2 },
            new(InvokeMultiBulletAttackEventName, "VO_BIRD_Volley_01", IsShooting) { During = "GeneralNormalBullet", IsUrgent = true },
            new(GrabFettersEventName, "VO_BIRD_Grab_01", static () => !Partner.Instance.Fetters.Grabbable.IsBeingGrabbed)
            {
                During = "GrabFetters",
                Times = 2,
                IsUrgent = true,
            },
            new(InvokeWideFlashBallAttackEventName, "VO_BIRD_Rings_01", IsShooting) { During = "WaveFlashBallBullet", IsUrgent = true },
            BossHint.Dodged(DodgeBulletEventName),
            BossHint.Dodged(DodgeAllBulletsEventName),
            BossHint.Dodged(DodgeAllFlashBallsEventName),
            new(DodgeFlashBallEventName, "VO_BIRD_Missed_01", () => HasNoSpirit() && !bird._Core.IsActiveCore) { Times = 2 },
            new(HitFlashBallEventName, "VO_BIRD_Burst_01", () => !bird.IsDead) { Times = 2 },
            new(HitBulletEventName, "VO_BOSS_Bullet_01", () => !bird.IsDead),
            new(HitSingleLaserEventName, "VO_BIRD_Aside_01", () => !bird.IsDead) { Times = 2 },
            new(HitDoubleLaserEventName, "VO_BIRD_Aside_01", () => !bird.IsDead),
            BossHint.Dodged(DodgeSingleLaserEventName),
            BossHint.Dodged(DodgeDoubleLaserEventName),
        ];

        // The stronger Bird wants strong Wind, which its hoop changes.
        bool NeedsSpirit() =>
            BossHints.NeedsSpirit(bird._UseEnhancedVersion ? SpiritType.Wind : SpiritType.Fire, isStrong: bird._UseEnhancedVersion);

        bool IsBeamComing() => bird._LeftBeamEmitter.IsInUse || bird._RightBeamEmitter.IsInUse;
        bool IsShooting() => bird.IsInAction;
        bool IsGroundMarked() => bird._BlastingBulletEmitter.IsAnyBlastDue;
    }

    static bool HasNoSpirit() => Array.TrueForAll(Player.Instance.Hands, hand => hand.HoldSpirit == null);
}
