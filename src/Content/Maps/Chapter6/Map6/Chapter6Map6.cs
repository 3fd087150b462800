using static Game.BossGiantRocketPunch;
using static Game.BossRival.BowStageType;
using static Game.Spirit;

namespace Content;

/// <summary>
/// The Rival, before the door of the kiln: a screen that stops his fist, a pad that returns it, and three stands for her bow.
/// </summary>
public static class Chapter6Map6
{
    public static readonly MapRecipe Recipe = new("Ch6_Map6", arena: KilnDoor)
    {
        SunYawDegrees = 160,
        SunElevationDegrees = 48,
        IsIndoors = true,
        // A calmer floor than the gallery's, so that the warnings of his attacks stand out.
        Palette = palette => palette with { Ground = Color.Hex("#423E62") },
    };

    /// <summary>Where the Rival floats.</summary>
    internal static readonly Vector3 Home = new(0, 0, 18);

    static readonly Vector3 ScreenAt = new(-3.8f, 0, 10), ShelterAt = new(-4.8f, 0, 7.9f), PadAt = new(3.6f, 0, 9.4f);

    static BossEncounter KilnDoor(AreaBuilder area)
    {
        var kit = area.Kit;
        var door = KilnHall.Build(kit);
        area.EndAt(new Vector3(0, 0, KilnHall.DoorZ));
        kit.GroundMist(Home, width: 13, depth: 9);
        kit.Put("RivalPlace", Home).Add(new NavObstacle { Radius = RivalModel.SphereRadius });

        var rival = RivalModel.Build(kit, Home);
        rival._BowStageList =
        [
            RivalBowStand.Build(kit, new(-9.8f, 0, 9), rival, LeftBowStage, SpiritType.Earth),
            RivalBowStand.Build(kit, new(0, 0, 5.6f), rival, CenterBowStage, SpiritType.Fire),
            RivalBowStand.Build(kit, new(9.8f, 0, 9), rival, RightBowStage, SpiritType.Wind),
        ];
        kit.Charger(new(5.6f, 0, 15.4f), SpiritType.Fire);
        kit.Charger(new(7.2f, 0, 15), SpiritType.Fire);
        kit.Charger(new(-12.6f, 0, 13), SpiritType.Earth);
        kit.Charger(new(12.6f, 0, 13), SpiritType.Wind);
        AddPhases(kit, rival, firstPhaseOnly: [BuildScreen(kit, rival), BuildPad(kit, rival)]);

        // One on the far side of a pile of saggars, one on the front of another.
        kit.SecretTarget(new(-11.4f, 1.7f, -2.05f), id: 1, yaw: 20).Named("Secret1");
        kit.SaggarStack(new(5.2f, 0, 20.6f), count: 3);
        kit.SecretTarget(new(5, 1.5f, 19.5f), id: 2, yaw: 10).Named("Secret2");
        kit.ShardTrail(new(-7.4f, 0, 0.4f), new(-9.2f, 0, -2.6f), new(-11.4f, 0, -3));
        area.Marker("SecretView1", new(-11.6f, 0, -4));
        area.Marker("SecretView2", new(3.4f, 0, 9));

        return new BossEncounter(rival,
            Entrance: s => RivalScenes.WriteEntrance(s, rival, door),
            Victory: s => RivalScenes.WriteExit(s, rival, door))
        {
            ShowBeaten = () => RivalScenes.ShowBeaten(rival),
        };
    }

    /// <summary>With the fetters on the seal behind the screen he throws his fist at the first chance. Returns the seal.</summary>
    static SceneObject BuildScreen(Kit kit, BossRival rival)
    {
        var yaw = MathUtils.LookRotationXZ(Home - ScreenAt).Yaw();
        var screen = kit.ShieldWall(ScreenAt, strength: 100, yaw, width: 4.2f, height: 2.6f, rebuildSeconds: 4);
        rival.RocketPunch._StopColliders.Add(screen.Collider);
        var shelter = kit.Graph(m =>
        {
            m.State("Exposed").On(Kit.Activate, "Sheltered");
            m.State("Sheltered", Notice(isActive: true)).On(Kit.Deactivate, "Left");
            m.State("Left", Notice(isActive: false)).Then("Exposed");
        });
        return kit.Seal(ShelterAt, shelter).Named("Shelter");

        BossRivalNoticeShieldActivation Notice(bool isActive) => new() { BossRivalObject = rival.Object, IsActive = isActive };
    }

    /// <summary>He leaves his fist on the pad for as long as a hand points at its drum. Returns the pad's sign.</summary>
    static SceneObject BuildPad(Kit kit, BossRival rival)
    {
        var punch = rival.RocketPunch;
        var pad = kit.PunchLaunchPad(PadAt, punch, rival.BodyCenterTransform, MathUtils.LookRotationXZ(Home - PadAt).Yaw());
        pad.Loaded += _ => punch.PunchOnLaunchPad();
        pad.Fired += _ => punch.ShootPunchFromLaunchPad();
        var previous = punch.State;
        punch.ChangeStateEvent += state =>
        {
            if (previous == PunchState.Flying && state == PunchState.Dropping) rival.FlavorListener!.SendEventToFSM(RivalHints.FistDropped);
            previous = state;
        };
        kit.Graph(m =>
        {
            m.State("Idle", Notice(isWorked: false), new Check(IsWorked) { YesEvent = "WORKED", EveryFrame = true }).On("WORKED", "Worked");
            m.State("Worked", Notice(isWorked: true), new Check(IsWorked) { NoEvent = "LEFT", EveryFrame = true }).On("LEFT", "Idle");
        });
        return pad.EmptySign;

        bool IsWorked() => pad.Load != null && pad.Button.PointingCount > 0;
        BossRivalNoticeControlRocketPunch Notice(bool isWorked) => new() { BossRivalObject = rival.Object, ControlFlag = isWorked };
    }

    /// <summary>
    /// Once he is up again after his second wound, the stands light up in place of screen and pad, and she takes her bow.
    /// </summary>
    static void AddPhases(Kit kit, BossRival rival, SceneObject[] firstPhaseOnly) => rival._PhaseEventFSM = kit.Graph(m =>
    {
        m.State("Phase1").On("PHASE_2", "Down");
        m.State("Down", new Check(() => rival.IsInAction) { NoEvent = "UP", EveryFrame = true }).On("UP", "Bow");
        m.State("Bow",
        [
            .. firstPhaseOnly.Select(o => new ActivateObject { Object = o, Active = false }),
            new ShowPartnerBowAndArrow { IsShow = true },
            Kit.SendEventTo(RivalBowStand.OpenEventName, Array.ConvertAll(rival._BowStageList, stage => stage.Object)),
            Kit.PlaySound(rival._BowStageList[(int)CenterBowStage].Object, "SE_MAP_ARROW_TARGET"),
            BossHints.Announce(rival, RivalHints.BowReady),
            new WaitTime { Seconds = 4 },
        ]).Then("Phase2");
        m.State("Phase2", new BossRivalActivateAI { BossRivalObject = rival.Object, Activate = true });
    }, "Phases").Get<StateMachine>()!;
}
