using static Game.MobFlavorListener;
using static Game.Spirit;

namespace Content;

/// <summary>What the partner says about mobs. Her hints about elements are how the game teaches them.</summary>
static class MobTalks
{
    /// <summary>A mob has come back, in view or out of it.</summary>
    public const string BackEvent = "MOB_BACK", BackBehindEvent = "MOB_BACK_BEHIND";

    /// <summary>With no mob left this near, she is relieved; otherwise she praises a kill, but not every one.</summary>
    const float SafeRadiusMetres = 25, PraiseIntervalSeconds = 12, ReliefDelaySeconds = 2.5f;

    /// <summary>Lets the partner point out that a mob has come back.</summary>
    public static FsmAction SayBack() => new Call(static () => Map.Current?.MobFlavorListener?.SendEventToFSM(BackEvent));

    public static StateMachine Build(SceneObject o)
    {
        var m = EventTalks.Build(o,
            new(AttackToPlayerEventName, "VO_P0001_MobAttack", IsAnyAlive, CooldownSeconds: 25),
            new(CloseToPlayerOrPartnerEventName, "VO_P0001_MobClose", IsAnyAlive, CooldownSeconds: 40),
            new(MobNeedFireSpiritEventName, "VO_P0001_MobNeedFire", () => IsAnyWeakTo(SpiritType.Fire), CooldownSeconds: 8),
            new(MobNeedEarthSpiritEventName, "VO_P0001_MobNeedEarth", () => IsAnyWeakTo(SpiritType.Earth), CooldownSeconds: 8),
            new(MobNeedWindSpiritEventName, "VO_P0001_MobNeedWind", () => IsAnyWeakTo(SpiritType.Wind), CooldownSeconds: 8),
            new(MobNeedFireSpiritEventName, "VO_P0001_MobCarriesFlower", () => IsCarriedOnly(SpiritType.Fire)),
            new(MobNeedEarthSpiritEventName, "VO_P0001_MobCarriesFlower", () => IsCarriedOnly(SpiritType.Earth)),
            new(MobNeedWindSpiritEventName, "VO_P0001_MobCarriesFlower", () => IsCarriedOnly(SpiritType.Wind)),
            new(FirstReduceLargeBulletEventName, "VO_P0001_LargeBulletFirstShrunk", static () => LargeBullet.IsShrunkFlying),
            new(ReduceLargeBulletEventName, "VO_P0001_LargeBulletShrunk", static () => !LargeBullet.HasStrongSpiritBurstAny, Times: 2),
            new(DisappearLargeBulletByLv2SpiritEventName, "VO_P0001_LargeBulletBurst", ScreenText.Always, Times: 2),
            new(HitLargeBulletToObstacleEventName, "VO_P0001_LargeBulletMissed",
                static () => !LargeBullet.HasPlayerShotAny && IsAnyThrowing(), Times: 2),
            new(BackEvent, "VO_P0001_MobBack", IsAnyAlive, Times: 2),
            new(BackBehindEvent, "VO_P0001_MobBackBehind", IsAnyAlive));

        // A player who knows how to burst large bullets hears no more about them.
        m.On(DisableLargeBulletFlavorEventName, "Quiet");

        m.On(DeathEventName, "MoreMobs?");
        m.State("MoreMobs?", new CheckLivingMobAroundPartner { Radius = SafeRadiusMetres, YesEvent = "YES", NoEvent = "NO" })
            .On("YES", "PraiseDue?").On("NO", "Settle");
        // The next fight may follow at once.
        m.State("Settle", new WaitTime { Seconds = ReliefDelaySeconds }).Then("StillNone?");
        m.State("StillNone?", new CheckLivingMobAroundPartner { Radius = SafeRadiusMetres, YesEvent = "YES", NoEvent = "NO" })
            .On("YES", "Quiet").On("NO", "Relief");
        m.State("PraiseDue?", new CheckMobDeadInterval { Interval = PraiseIntervalSeconds, EveryFrame = false, TrueEvent = "YES" })
            .On("YES", "Praise").Then("Quiet");
        m.State("Praise", new ResetMobDeadInterval(), new SayInBackground { TalkId = "VO_P0001_MobDown", When = IsAnyAlive })
            .Then("Quiet");
        m.State("Relief", new SayInBackground
        {
            TalkId = "VO_P0001_MobsGone",
            When = static () => !IsAnyAlive(),
            CooldownSeconds = PraiseIntervalSeconds,
        }).Then("Quiet");
        return m;
    }

    static bool IsAnyAlive() => Map.Current?.MobSpawnerManager.HasLivingMob() == true;
    static bool IsAnyThrowing() => Map.Current?.MobSpawnerManager.HasLivingMob(Mob.AttackType.LargeShooter) == true;
    static bool IsAnyWeakTo(SpiritType element) =>
        Map.Current?.MobSpawnerManager.HasLivingMob(element) == true && !IsCarriedOnly(element);

    /// <summary>No charger of the element stands near, but a mob would drop one.</summary>
    static bool IsCarriedOnly(SpiritType element)
    {
        const float NearMetres = 25;
        return Map.Current?.MobSpawnerManager.IsChargerCarried(element) == true
            && !Charger.IsAnyNear(element, Player.Instance.Transform.Position, NearMetres);
    }
}
