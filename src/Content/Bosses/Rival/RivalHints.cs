using static Game.BossFlavorListener;
using static Game.BossGiantRocketPunch;
using static Game.BossRivalFlavorListener;

namespace Content;

static class RivalHints
{
    /// <summary>Events that the arena's state machines send to the hints.</summary>
    public const string FistDropped = "FIST_DROPPED", BowReady = "BOW_READY", Rage = "RAGE";

    public static BossHint[] For(BossRival rival)
    {
        bool IsFistLoose() => rival.RocketPunch.State is PunchState.Dropping or PunchState.OnLaunchPad;
        bool IsExposed() => rival.GetPhase() == 1 && rival.ActiveShieldCount == 0;
        bool NeedsStand() => rival.GetPhase() == 2 && rival.ActiveBossRivalBowStage == null && !rival.IsRaged;
        return
        [
            new(StartBattleEventName, "VO_RIVAL_Screen_01") { IsUrgent = true },
            new(FistDropped, "VO_RIVAL_Fist_01") { Times = 2, IsUrgent = true },
            new(Phase1StunEventName, "VO_RIVAL_Down_01") { Times = 4, IsUrgent = true },
            new(BowReady, "VO_RIVAL_Stand_01") { IsUrgent = true },
            new(BreakBowStageEventName, "VO_RIVAL_NextStand_01") { IsUrgent = true },
            new(BossHints.StuckEventName, "VO_RIVAL_Fist_01") { When = IsFistLoose, Times = 4 },
            new(BossHints.StuckEventName, "VO_RIVAL_Screen_01") { When = IsExposed, Times = 4 },
            new(BossHints.StuckEventName, "VO_RIVAL_Stand_01") { When = NeedsStand, Times = 4 },

            new(ShootTargetBeamEventName, "VO_RIVAL_Cut_01") { During = "VerticalSlashShockwave" },
            new(ShootTargetBeamEventName, "VO_RIVAL_LockOn_01") { Times = 2 },
            new(StartWarpAttackEventName, "VO_RIVAL_Warp_01") { Times = 2, IsUrgent = true },
            new(StartSwordThrowingEventName, "VO_RIVAL_Swords_01") { IsUrgent = true },
            new(StartSwordThrowingEventName, "VO_RIVAL_Swords_01") { When = () => rival.ActiveBossRivalBowStage?.SwordCount == 2,
                Times = 3 },
            new(StartThunderEventName, "VO_RIVAL_Thunder_01") { Times = 5, IsUrgent = true },
            new(Rage, "VO_RIVAL_Rage_01") { Times = 2 },
            new(MissAttackEventName, "VO_BOSS_Dodged_01"),
        ];
    }
}
