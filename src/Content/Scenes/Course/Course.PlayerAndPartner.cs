namespace Content;

// Stations about the player's hands, head and feet, and the partner.
static partial class Course
{
    const HandDevice.Functions AllFunctions = (HandDevice.Functions)(-1);

    /// <summary>
    /// One lever makes the partner offer her hand. The heavy block can be lifted while holding it, or for a short time after pulling the
    /// other lever.
    /// </summary>
    static void HandInHand(Kit kit)
    {
        kit.Lever(new(-3, 0, 2.6f), yaw: -15, kit.Graph(m =>
        {
            m.State("Idle").On(Kit.Activate, "Offer").On(Kit.Deactivate, "Offer");
            m.State("Offer", new RequestPartnerHoldHandAction { HoldHandKeepTime = 0.3f, SucceededEvent = "OVER", FailedEvent = "OVER" })
                .On("OVER", "Idle");
        }, "Offer"));

        var block = kit.Block(new(-0.4f, 0, 4.6f));
        kit.Plate(new(1.6f, 0, 6), mass: 50, kit.Flag(new(3.2f, 0, 7)));
        var feather = kit.Lamp(new(2.2f, 0, 3.2f));
        var light = kit.Graph(m =>
        {
            var isLight = m.Var<bool>("IsLight");
            m.State("Heavy", new ChangeGrabbableLv { Target = block, IsLv2Grabbable = true }, Kit.SendEventTo(Kit.Deactivate, feather))
                .On(Kit.Activate, "Light").On(Kit.Deactivate, "Light");
            m.State("Light",
                new ChangeGrabbableLv { Target = block, IsLv2Grabbable = false },
                Kit.SendEventTo(Kit.Activate, feather),
                new SimpleTimer { Second = 12, IsPlaying = isLight, EndEvent = "OVER" }).On("OVER", "Heavy");
        }, "Feather");
        kit.Lever(new(3, 0, 2.6f), yaw: 15, light);
    }

    /// <summary>A cage that rides up to a lookout and back down once player, partner and fetters are all inside.</summary>
    static void Lift(Kit kit)
    {
        const float Rise = 4, Ahead = 3.4f;
        kit.Lift(new(0, 0, 3.2f), Rise, Ahead);
        kit.Lookout(new(0, Rise, 7), 4.4f, 5);
        var flag = kit.Flag(new(1.8f, Rise, 8.8f), height: 3);
        var view = kit.Zone("View", new(0, Rise + 0.8f, 8.9f), new Vector3(4, 1.4f, 1));
        kit.Graph(m =>
        {
            m.State("Wait", PlayerTrigger(view, ContactKind.Enter)).On("STEP", "Seen");
            m.State("Seen", Kit.SendEventTo(Kit.Activate, flag));
        });
    }

    /// <summary>A cave with reverb. The lamp behind its curtain is seen only by leaning the head through.</summary>
    static void Cave(Kit kit)
    {
        kit.Cavern(new(0.6f, 0, 5)).AddReverb(Const.SoundEnvironment.IndoorStrongReverb, width: 4, length: 4);
        kit.Curtain(new(0.6f, 0, 6.2f), 3.7f, 2.3f);
        var sleeper = kit.Lamp(new(0.6f, 0, 6.65f), height: 1.5f);
        var flag = kit.Flag(new(3.3f, 0, 7));
        kit.Graph(m =>
        {
            m.State("Hidden", new CheckVisible
            {
                Target = sleeper,
                TargetOffsetPos = Vector3.UnitY * 1.5f,
                LookAtOwners = [new() { LookAtOwner = ReferenceResolver.Type.Player, MaxDistance = 1.5f }],
                CheckInterval = 0.2f,
                VisibleEvent = "SEEN",
            }).On("SEEN", "Seen");
            m.State("Seen", Kit.SendEventTo(Kit.Activate, sleeper, flag));
        });
    }

    /// <summary>Three plates that each put the player's hands into a different mode. Trying all three raises the flag.</summary>
    static void Wardrobe(Kit kit)
    {
        var flag = kit.Flag(new(3.3f, 0, 7));
        var worn = kit.Graph(m =>
        {
            m.State("Bare", WasTried("Bare")).On("YES", "Idle");
            m.State("Idle", WasTried("Idle")).On("YES", "Still");
            m.State("Still", WasTried("Still")).On("YES", "All");
            m.State("All", Kit.SendEventTo(Kit.Activate, flag));

            IsEqual<bool> WasTried(string name) => new() { Value = m.Var<bool>(name), To = true, YesEvent = "YES", EveryFrame = true };
        }, "Worn");

        AddModePlate("Bare", new(-2, 0, 4), 4,
            [new PlayFade { FadeDuration = 0.15f, WaitFade = true }],
            [new SetPlayerDefaultHandType { HandType = Player.HandType.MenuHand },
                new PlayFade { FadeType = PlayFade.Type.FadeIn, FadeDuration = 0.3f }],
            [new SetPlayerDefaultHandType { HandType = Player.HandType.HandDevice }]);
        // Lock the locomotion functions so that the player can still walk off.
        AddModePlate("Idle", new(0.2f, 0, 5.4f), 0,
            [new ForcedReleaseSpirit(), new SetPlayerLockingFunctionMask { Mask = HandDevice.LocomotionFunctionsMask }],
            [new SetPlayerFunctionMask { Mask = 0 }],
            [new ResetPlayerLockingFunctionMask(), new SetPlayerFunctionMask { Mask = AllFunctions }]);
        AddModePlate("Still", new(2.2f, 0, 4), 2, [new ForcedReleaseSpirit()], [new SetPlayerEventMode()],
            [new SetPlayerEventMode { EnableEventMode = false }]);

        // Some modes prevent walking off the plate, so those end on a timer.
        void AddModePlate(string name, Vector3 at, float seconds, FsmAction[] before, FsmAction[] on, FsmAction[] off)
        {
            var stone = kit.Plate(at, 0);
            kit.Graph(m =>
            {
                m.State("Off", PlayerTrigger(stone, ContactKind.Enter)).On("STEP", "Put on");
                m.State("Put on", before).Then("On");
                m.State("On",
                    [.. on, new AdvancedSetFsmBool { FsmTargets = new SceneObject?[] { worn }, VariableName = name, SetValue = true }])
                    .Then("Wear");
                m.State("Wear",
                    seconds > 0 ? new WaitTime { Seconds = seconds, FinishEvent = "OVER" } : PlayerTrigger(stone, ContactKind.Exit))
                    .On("OVER", "Stand").On("STEP", "Take off");
                m.State("Stand", [.. off, PlayerTrigger(stone, ContactKind.Exit)]).On("STEP", "Off");
                m.State("Take off", off).Then("Off");
            }, name);
        }
    }

    /// <summary>The direct step is too high to climb, so the route to the top goes over the lower ledge.</summary>
    static void Climb(Kit kit)
    {
        kit.Ledge(new(-2.3f, -0.05f, 4.6f), 2, 1.8f, 0.3f);
        kit.Ledge(new(0, -0.05f, 4.6f), 2.6f, 1.8f, 0.5f);
        kit.Ledge(new(0, -0.05f, 6.9f), 2.6f, 2.8f, 0.8f);
        kit.Plate(new(0, 0.75f, 7.2f), mass: 0, kit.Flag(new(0, 0.75f, 8.1f), height: 4));
    }

    /// <summary>A crate pressed against the wall aligns with it and then fits onto the shelf.</summary>
    static void Shelf(Kit kit)
    {
        kit.Crate(new(-2, 0, 3.4f), size: 0.7f, mass: 5, yaw: 25);
        kit.Wall(new(0.6f, 0, 7), 4.6f, 2.4f);
        var flag = kit.Flag(new(3.6f, 0, 7));
        kit.CrateShelf(new(0.6f, 1, 6.4f)).Get<FitGrabbable>()!._OnPostFitEvent = () => flag.Get<StateMachine>()!.Send(Kit.Activate);
    }

    /// <summary>Shows the course's title to a player who crosses the bridge. A plaque explains that the bond is off from here on.</summary>
    static void Welcome(Kit kit)
    {
        kit.Plaque(new(3, 0.02f, -5.2f), "Course.Text.Bond", 20);
        var threshold = kit.Zone("Threshold", new(0, 1, -6.6f), new Vector3(3, 2, 1));
        var title = kit.Title(new(0, 0, -2), "Main.Text.Course");
        kit.Graph(m =>
        {
            m.State("Wait", PlayerTrigger(threshold, ContactKind.Enter)).On("STEP", "Show");
            m.State("Show", new ActivateObject { Object = title }, new WaitTime { Seconds = 4 }).Then("Hide");
            m.State("Hide", new ActivateObject { Object = title, Active = false }, PlayerTrigger(threshold, ContactKind.Exit))
                .On("STEP", "Wait");
        });
    }
}
