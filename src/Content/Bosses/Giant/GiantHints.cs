using static Game.BossFlavorListener;
using static Game.BossGiantFlavorListener;
using static Game.BossGiantRocketPunch;

namespace Content;

static class GiantHints
{
    public const string PartnerHitEventName = "PUNCH_HIT_PARTNER", BlockersHeldEventName = "BLOCKERS_HELD";
    public const string ScreenBrokenEventName = "SCREEN_BROKEN";

    const string DroppedEventName = "PUNCH_DROPPED", LoadedEventName = "PUNCH_LOADED";

    public static void Add(BossBuilder builder, BossGiant giant)
    {
        var listener = new BossGiantFlavorListener { _EnableShootRocketPunchEvent = true, _ActiveCoreEventOnlyOnce = false };
        var punch = giant.Punch;
        var wasEverLoaded = false;
        punch.ChangeStateEvent += state =>
        {
            if (state == PunchState.OnLaunchPad)
            {
                wasEverLoaded = true;
                listener.SendEventToFSM(LoadedEventName);
            }
            // Said again for each fist until one is on the pad, and only while there is one to pick up.
            if (state == PunchState.Dropping && !wasEverLoaded) listener.SendEventToFSM(DroppedEventName);
        };
        builder.AddHints(listener,
            new(StartBattleEventName, "VO_GIANT_Screen_01", NeedsShelter) { IsUrgent = true },
            new(ShootRocketPunchEventName, "VO_GIANT_Fist_01", () => punch.State == PunchState.Flying),
            new(PartnerHitEventName, "VO_GIANT_Screen_01", NeedsShelter) { Times = 4, IsUrgent = true },
            new(DroppedEventName, "VO_GIANT_Carry_01", () => punch.State == PunchState.Dropping) { Times = 5, IsUrgent = true },
            new(LoadedEventName, "VO_GIANT_Drum_01", () => punch.IsLaunched) { IsUrgent = true },
            new(BossHints.StuckEventName, "VO_GIANT_Drum_01", () => punch.IsLaunched) { Times = 4 },
            new(NoOperationPunchReturnedEventName, "VO_GIANT_TookBack_01", () => !IsFistInPlay()) { Times = 2 },
            new(BlockersHeldEventName, "VO_GIANT_Again_01", () => giant.CoreBlockerDurability > 0) { IsUrgent = true },
            new(ActiveCoreEventName, "VO_GIANT_Earth_01", () => giant.OpenCore != null && giant.HitPoint == giant.InitialHitPoint)
            {
                Times = 3,
                IsUrgent = true,
            },
            new(AttackToInactiveCoreEventName, "VO_GIANT_Stones_01", () => giant.OpenCore == null) { Times = 2, IsUrgent = true },
            new(ScreenBrokenEventName, "VO_GIANT_OtherScreen_01", NeedsShelter) { Times = 2 });

        bool IsFistInPlay() => punch.State is PunchState.Dropping or PunchState.OnLaunchPad;

        // A screen stands, but she isn't behind it.
        bool NeedsShelter() => punch._StopColliders.Exists(static screen => screen.Enabled)
            && !punch._StopColliders.Exists(static screen => screen.Enabled && IsPartnerBehind(screen.Transform));
    }

    static bool IsPartnerBehind(Transform screen)
    {
        const float Metres = 3;
        var partner = screen.PointToLocal(Partner.Instance.Transform.Position);
        return partner.Z < 0 && partner.Length() < Metres;
    }
}
