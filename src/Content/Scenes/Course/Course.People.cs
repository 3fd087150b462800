namespace Content;

// What one does with one's own hands and head, and with the partner.
static partial class Course
{
    const HandDevice.Functions Everything = (HandDevice.Functions)(-1);

    /// <summary>
    /// She holds out a hand, or both. With her hand in one's own, the magnet lifts what is too heavy else;
    /// alone one needs the feather, which works for a little while.
    /// </summary>
    static void HandInHand(Kit kit)
    {
        foreach (var (name, hands, x) in (ReadOnlySpan<(string, Partner.Offer, float)>)[("One", Partner.Offer.One, -3), ("Both", Partner.Offer.Both, -2.1f)])
        {
            var offer = kit.Graph(m =>
            {
                m.State("None", new OfferPartnerHands { Hands = Partner.Offer.None }).On(Kit.Activate, "Offer");
                m.State("Offer", new OfferPartnerHands { Hands = hands }).On(Kit.Deactivate, "None");
            }, name);
            kit.Lever(new(x, 0, 2.6f), -15, offer);
        }

        var block = kit.Block(new(-0.4f, 0, 4.6f));
        kit.Plate(new(1.6f, 0, 6), 50, kit.Flag(new(3.2f, 0, 7)));
        var feather = kit.Lamp(new(2.2f, 0, 3.2f));
        var light = kit.Graph(m =>
        {
            var isLight = m.Var<bool>("IsLight");
            m.State("Heavy", new ChangeGrabbableLv { Target = block, IsLv2Grabbable = true }, Kit.Tell(Kit.Deactivate, feather))
                .On(Kit.Activate, "Light").On(Kit.Deactivate, "Light");
            m.State("Light",
                new ChangeGrabbableLv { Target = block, IsLv2Grabbable = false },
                Kit.Tell(Kit.Activate, feather),
                new SimpleTimer { Second = 12, IsPlaying = isLight, EndEvent = "OVER" }).On("OVER", "Heavy");
        }, "Feather");
        kit.Lever(new(3, 0, 2.6f), 15, light);
    }

    /// <summary>A cage goes up to a lookout as soon as all who belong together are in it, and down again with them.</summary>
    static void Lift(Kit kit)
    {
        const float Rise = 4, Ahead = 3.4f;
        kit.Lift(new(0, 0, 3.2f), Rise, Ahead);
        kit.Lookout(new(0, Rise, 7), 4.4f, 5);
        var flag = kit.Flag(new(1.8f, Rise, 8.8f), 3);
        var view = kit.Zone("View", new(0, Rise + 0.8f, 8.9f), new Vector3(4, 1.4f, 1));
        kit.Graph(m =>
        {
            m.State("Wait", Step(view, ContactKind.Enter)).On("STEP", "Seen");
            m.State("Seen", Kit.Tell(Kit.Activate, flag));
        });
    }

    /// <summary>A cave that echoes. Behind the thin curtain in it something hides from all who do not put their head through.</summary>
    static void Cave(Kit kit)
    {
        kit.Cavern(new(0.6f, 0, 5));
        kit.Put("Echo", new(0.6f, 1.2f, 5), 0, o =>
        {
            Kit.Trigger(o, default, new Vector3(3.6f, 2.4f, 3.6f));
            o.Add(new SoundEnvironment { _Environment = Const.SoundEnvironment.IndoorStrongReverb });
        });
        kit.Curtain(new(0.6f, 0, 6.2f), 3.7f, 2.3f);
        var (sleeper, flag) = (kit.Lamp(new(0.6f, 0, 6.65f), 1.5f), kit.Flag(new(3.3f, 0, 7)));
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
            m.State("Seen", Kit.Tell(Kit.Activate, sleeper, flag));
        });
    }

    /// <summary>Stones that change what the hands can do for as long as one stands on them. Who has worn all three is done.</summary>
    static void Wardrobe(Kit kit)
    {
        var flag = kit.Flag(new(3.3f, 0, 7));
        var worn = kit.Graph(m =>
        {
            m.State("Bare", Wears("Bare")).On("YES", "Idle");
            m.State("Idle", Wears("Idle")).On("YES", "Still");
            m.State("Still", Wears("Still")).On("YES", "All");
            m.State("All", Kit.Tell(Kit.Activate, flag));

            IsEqual<bool> Wears(string name) => new() { Value = m.Var<bool>(name), To = true, YesEvent = "YES", EveryFrame = true };
        }, "Worn");

        Robe("Bare", new(-2, 0, 4), 4,
            [new PlayFade { FadeDuration = 0.15f, WaitFade = true }],
            [new SetPlayerDefaultHandType { HandType = Player.HandType.MenuHand }, new PlayFade { FadeType = PlayFade.Type.FadeIn, FadeDuration = 0.3f }],
            [new SetPlayerDefaultHandType { HandType = Player.HandType.HandDevice }]);
        // Legs are no hands.
        Robe("Idle", new(0.2f, 0, 5.4f), 0,
            [new ForcedReleaseSpirit(), new SetPlayerLockingFunctionMask { Mask = HandDevice.LocomotionFunctionsMask }],
            [new SetPlayerFunctionMask { Mask = 0 }],
            [new ResetPlayerLockingFunctionMask(), new SetPlayerFunctionMask { Mask = Everything }]);
        Robe("Still", new(2.2f, 0, 4), 2, [new ForcedReleaseSpirit()], [new SetPlayerEventMode()], [new SetPlayerEventMode { EnableEventMode = false }]);

        // In some of them nobody could step down, so they come off by themselves.
        void Robe(string name, Vector3 at, float seconds, FsmAction[] before, FsmAction[] on, FsmAction[] off)
        {
            var stone = kit.Plate(at, 0);
            AdvancedTriggerEvent Step(ContactKind kind) => new() { ColliderOwnerObject = stone, Trigger = kind, OnlyPlayer = true, SendEvent = "STEP" };
            kit.Graph(m =>
            {
                m.State("Off", Step(ContactKind.Enter)).On("STEP", "Put on");
                m.State("Put on", before).Then("On");
                m.State("On", [.. on, new AdvancedSetFsmBool { FsmTargets = new SceneObject?[] { worn }, VariableName = name, SetValue = true }]).Then("Wear");
                m.State("Wear", seconds > 0 ? new WaitTime { Seconds = seconds, FinishEvent = "OVER" } : Step(ContactKind.Exit))
                    .On("OVER", "Stand").On("STEP", "Take off");
                m.State("Stand", [.. off, Step(ContactKind.Exit)]).On("STEP", "Off");
                m.State("Take off", off).Then("Off");
            }, name);
        }
    }

    /// <summary>Legs take a step of a foot's height and none that is much higher, so the way to the top leads round.</summary>
    static void Climb(Kit kit)
    {
        kit.Ledge(new(-2.3f, -0.05f, 4.6f), 2, 1.8f, 0.3f);
        kit.Ledge(new(0, -0.05f, 4.6f), 2.6f, 1.8f, 0.5f);
        kit.Ledge(new(0, -0.05f, 6.9f), 2.6f, 2.8f, 0.8f);
        kit.Plate(new(0, 0.75f, 7.2f), 0, kit.Flag(new(0, 0.75f, 8.1f), 4));
    }

    /// <summary>A crate that is pressed against the wall turns flat, and so it fits onto the shelf.</summary>
    static void Shelf(Kit kit)
    {
        kit.Crate(new(-2, 0, 3.4f), 0.7f, 5, 25);
        kit.Wall(new(0.6f, 0, 7), 4.6f, 2.4f);
        var flag = kit.Flag(new(3.6f, 0, 7));
        kit.CrateShelf(new(0.6f, 1, 6.4f)).Get<FitGrabbable>()!._OnPostFitEvent = () => flag.Get<StateMachine>()!.Send(Kit.Activate);
    }

    /// <summary>The name of the course hangs before the eyes of whoever comes over the bridge, and a plate says what is different from here on.</summary>
    static void Welcome(Kit kit)
    {
        kit.Plaque(new(3, 0.02f, -5.2f), "Course.Text.Bond", 20);
        var threshold = kit.Zone("Threshold", new(0, 1, -6.6f), new Vector3(3, 2, 1));
        var title = kit.Title(new(0, 0, -2), "Main.Text.Course");
        kit.Graph(m =>
        {
            m.State("Wait", Step(threshold, ContactKind.Enter)).On("STEP", "Show");
            m.State("Show", new ActivateObject { Object = title }, new WaitTime { Seconds = 4 }).Then("Hide");
            m.State("Hide", new ActivateObject { Object = title, Active = false }, Step(threshold, ContactKind.Exit)).On("STEP", "Wait");
        });
    }
}
