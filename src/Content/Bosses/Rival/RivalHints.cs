using static Game.BossFlavorListener;
using static Game.BossGiantRocketPunch;
using static Game.BossRivalFlavorListener;

namespace Content;

static class RivalHints
{
    /// <summary>Events that the arena's state machines send to the hints.</summary>
    public const string FistDropped = "FIST_DROPPED", BowReady = "BOW_READY", Rage = "RAGE";

    public static void Add(BossBuilder builder, BossRival rival)
    {
        builder.AddHints(new BossRivalFlavorListener(), [.. HowToWin(rival), .. Warnings(rival), .. AfterAHit(rival)]);
    }

    static bool IsExposed(BossRival rival) => rival.GetPhase() == 1 && rival.ActiveShieldCount == 0;

    static BossHint[] HowToWin(BossRival rival)
    {
        bool IsFistLoose() => rival.RocketPunch is { State: PunchState.Dropping } or { IsLaunched: true };
        // An arrow enrages him, and then every stand is in danger.
        bool NeedsStand() => rival.GetPhase() == 2 && rival.ActiveBossRivalBowStage == null && !rival.IsRaged
            && rival.BossFsm.ActiveState != "ArrowStun";
        return
        [
            new(StartBattleEventName, "VO_RIVAL_Screen_01", () => IsExposed(rival)) { IsUrgent = true },
            new(FistDropped, "VO_RIVAL_Fist_01", IsFistLoose) { Times = 2, IsUrgent = true },
            new(Phase1StunEventName, "VO_RIVAL_Down_01", () => rival.State == BossBase.BossState.Down) { Times = 4, IsUrgent = true },
            new(BowReady, "VO_RIVAL_Stand_01", NeedsStand) { IsUrgent = true },
            new(StartPhase2AttackEventName, "VO_RIVAL_OnlyArrows_01", NeedsStand),
            new(BreakBowStageEventName, "VO_RIVAL_NextStand_01", () => rival.ActiveBossRivalBowStage is null or { IsBroken: true })
            {
                IsUrgent = true,
            },
            new(BossHints.StuckEventName, "VO_RIVAL_Fist_01", IsFistLoose) { Times = 4 },
            new(BossHints.StuckEventName, "VO_RIVAL_Screen_01", () => IsExposed(rival)) { Times = 4 },
            new(BossHints.StuckEventName, "VO_RIVAL_Stand_01", NeedsStand) { Times = 4 },
        ];
    }

    static BossHint[] Warnings(BossRival rival) =>
    [
        new(ShootTargetBeamEventName, "VO_RIVAL_Screen_01", () => IsExposed(rival)) { During = "RocketPunch" },
        new(ShootTargetBeamEventName, "VO_RIVAL_LockOn_01", () => rival.TargetBeamController.IsActive) { During = "NormalBullet" },
        new(StartSwordAttackEventName, "VO_RIVAL_Cut_01", () => rival.IsInAction) { During = "VerticalSlashShockwave", IsUrgent = true },
        new(StartWarpAttackEventName, "VO_RIVAL_Warp_01", () => rival.IsInAction) { During = "SpaceAttack", Times = 3, IsUrgent = true },
        new(StartSwordThrowingEventName, "VO_RIVAL_Swords_01", () => rival.ActiveBossRivalBowStage is { IsFull: false })
        {
            IsUrgent = true,
        },
        .. NameTheElement(rival, StartSwordThrowingEventName, fromSwordCount: 2),
        .. NameTheElement(rival, SummonSwordEventName, fromSwordCount: 1),
        new(StartThunderEventName, "VO_RIVAL_Thunder_01", () => rival.ActiveBossRivalBowStage != null) { Times = 5, IsUrgent = true },
        new(Rage, "VO_RIVAL_Rage_01", () => rival.IsRaged) { Times = 2, IsUrgent = true, PatienceSeconds = 6 },
        BossHint.Dodged(MissAttackEventName),
    ];

    /// <summary>Tells a player who leaves swords in her stand which element knocks them off.</summary>
    static IEnumerable<BossHint> NameTheElement(BossRival rival, string eventName, int fromSwordCount) =>
        Enum.GetValues<Spirit.SpiritType>()
            .Select(element => new BossHint(eventName, $"VO_RIVAL_Swords{element}_01", () =>
                rival.ActiveBossRivalBowStage is { } stand && stand._SwordWeakSpiritType == element
                && stand.SwordCount >= fromSwordCount)
            { Times = 2, IsUrgent = true });

    /// <summary>She offers her cure, or says what helps against the next attack of this kind.</summary>
    static BossHint[] AfterAHit(BossRival rival) =>
    [
        new(HitAttackEventName, "VO_RIVAL_Hurt_01", () => !GameManager.Instance.GameHealth.IsHealthy && !Partner.Instance.IsJoiningHand
                && rival.ActiveBossRivalBowStage == null) { Times = 2 },
        new(HitAttackEventName, "VO_RIVAL_NextCut_01", ScreenText.Always) { During = "VerticalSlashShockwave" },
        new(HitAttackEventName, "VO_RIVAL_Screen_01", () => rival.RocketPunch.State == PunchState.Flying && IsExposed(rival)),
    ];
}
