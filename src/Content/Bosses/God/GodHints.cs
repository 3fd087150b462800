using static Game.BossFlavorListener;

namespace Content;

/// <summary>The partner has fainted, so her hints reach the player through the bond, as a voice in his head.</summary>
static class GodHints
{
    public const string SwordsEvent = "SWORDS", CaptureEvent = "CAPTURE";

    const string TwinEvent = "TWIN_DROPPED", WoundedEvent = "WOUNDED";

    public static void Add(BossBuilder builder, BossGod god)
    {
        var listener = new BossFlavorListener();
        builder.AddHints(listener,
        [
            new(StartBattleEventName, "VO_GOD_Start_01", () => NeedsTwin(god)) { IsUrgent = true },
            .. Enum.GetValues<Spirit.SpiritType>()
                .Select(element => new BossHint(ActiveCoreEventName, $"VO_GOD_{element}_01", () =>
                    god._CoreList[god.CurrentPhaseIndex] is { CurrentHp: > 0 } eye && eye.WeakSpiritType == element) { Times = 2 }),
            // Until the second flower drops, no spirit can be strong enough.
            .. BossHints.TooWeakEventNames
                .Select(tooWeak => new BossHint(tooWeak, "VO_GOD_Toys_01", () => NeedsTwin(god)) { Times = int.MaxValue, IsUrgent = true }),
            new(BossHints.StuckEventName, "VO_GOD_Toys_01", () => god.CurrentPhaseIndex < 2 && NeedsTwin(god)) { Times = 3 },
            new(TwinEvent, "VO_GOD_Twin_01", god.MobWaveManager.HasDroppedCharger) { Times = int.MaxValue, IsUrgent = true },
            new(WoundedEvent, "VO_GOD_Heal_01", IsWounded) { Times = 2, IsUrgent = true, PatienceSeconds = 10 },
            new(SwordsEvent, "VO_GOD_Swords_01", god.IsPlayingSwordFormation) { IsUrgent = true },
            new(CaptureEvent, "VO_GOD_Glaze_01", () => god.CaptureLevel < 4) { Times = 2, IsUrgent = true },
            new(CaptureEvent, "VO_GOD_NoTime_01", () => god.CaptureLevel >= 4) { IsUrgent = true },
        ]);

        var o = listener.Object;
        o.Add(new VocalizationController { SoundAgent = o.Add<SoundAgent>() });
        o.Add<FollowListener>();
        o.Add(new HintCue(god, TwinEvent, god.MobWaveManager.HasDroppedCharger));
        o.Add(new HintCue(god, WoundedEvent, IsWounded));
    }

    static bool IsWounded() => GameManager.Instance.GameHealth is { IsHealthy: false } health && health.IsAlive();

    /// <summary>The open eye is whole, and no mob has dropped the second charger yet.</summary>
    static bool NeedsTwin(BossGod god) =>
        god._CoreList[god.CurrentPhaseIndex].CurrentHp > 0 && !god.MobWaveManager.HasDroppedCharger();

    /// <summary>Keeps the voice just above the player's head.</summary>
    sealed class FollowListener : Component
    {
        protected override void Step()
        {
            if (Player.Instance.FaceTransform is { } face) Transform.Position = face.Position + Vector3.UnitY;
        }
    }
}
