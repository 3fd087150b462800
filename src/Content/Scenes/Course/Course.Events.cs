namespace Content;

// Stations about scripted events, saved state and leaving the course.
static partial class Course
{
    /// <summary>One lever rings four bells. The gimmick root gives each its delay and sound at start-up.</summary>
    static void Bells(Kit kit)
    {
        var flag = kit.Flag(new(3.3f, 0, 6.8f));
        var root = kit.Put("Root", default);
        var conductor = kit.Graph(m =>
        {
            m.State("Wait", new WaitGimmickRootInit { Target = root, FinishedEvent = "READY" }).On("READY", "Rest");
            m.State("Rest").On(Kit.Activate, "Play").On(Kit.Deactivate, "Play");
            m.State("Play", new ActivateGimmickActivatorInCollection { TargetObject = root }, new WaitTime { Seconds = 2.6f }).Then("Done");
            m.State("Done", Kit.SendEventTo(Kit.Activate, flag)).Then("Rest");
        });
        var bells = new List<SceneObject>();
        for (var i = 0; i < 4; i++) bells.Add(kit.Bell(new(-1.2f + 1.1f * i, 0, 5.8f), 1.2f - 0.2f * i));
        root.Add(new GimmickActivatorCollection { _Activators = [.. bells.Select(b => b.Get<GimmickActivator>()!)] });
        root.Add(new GimmickRoot
        {
            EventList = [.. bells.Select((b, i) => new GimmickEvent
            {
                FSM = b.Get<StateMachine>(),
                UseEventVariables = [new Variable<float>("Delay", 0.1f + 0.55f * i), new Variable<string>("Voice", $"SE_MAP_BELL_{i + 1}")],
            })],
        });
        kit.Lever(new(-2.6f, 0, 3.4f), yaw: -10, conductor);
        kit.Cable(new(-2.5f, 0, 3.7f), new(-2.4f, 0, 6.9f), new(2.1f, 0, 6.1f));
    }

    /// <summary>A repeatable cut-scene: a lamplighter takes a lantern off its hook, lights the lamps and hangs it up again.</summary>
    static void Lamplighter(Kit kit)
    {
        var flag = kit.Flag(new(3.3f, 0, 6.8f));
        var man =
            kit.Put("Lamplighter", new(0.8f, 0, 5.6f), 180, o => Figure.Add(o, FigureOutfit.Keeper).Controller = FigureController.Walker);
        var lantern = kit.HandLantern(new(1.9f, 0, 5.9f));
        var lamps = kit.LampRow(new(-0.8f, 0, 6.6f), 3);
        var director = kit.Put("Play", default).Add(new Director
        {
            Sequence = MakeLamplighterSequence(lantern, man.Transform.Find(FigureSide.Right.Weapon)!, lamps),
        });
        var spot = EventSpotBuilder.Build(kit.Put("Spot", new(0.6f, 0, 2.6f)), (m, spot) =>
        {
            var body = m.Var<SceneObject?>("Body");
            m.State("Begin",
                new EventSpotSetCanSkip { CanSkip = false },
                new Call(director.Play),
                new GetComponentInChildren<Animator> { OwnerObject = man, StoreGameObject = body },
                new SetAnimatorInt { Object = body, Parameter = "Common_FixedTurn", Value = 1 },
                new WaitTime { Seconds = 1 }).Then("Watch");
            m.State("Watch",
                new SetAnimatorInt { Object = body, Parameter = "Common_FixedTurn", Value = 0 },
                new EventSpotSetPlayerActionMask { EventSpot = spot, PlayerActionMask = EventSpot.PlayerActions.Turn },
                new EventSpotSetCanSkip(),
                new WaitTime { Seconds = 4 }).Then("End");
            m.State("End", new EventSpotEndEvent { EventSpot = spot });
        });
        spot._OnSkip = () =>
        {
            director.Stop();
            lantern.Detach(worldPositionStays: false);
            lamps.Command("DOUSE");
        };
        kit.Graph(m =>
        {
            m.State("First", new EventSpotIsStarted { EventSpot = spot, YesEvent = "YES", EveryFrame = true }).On("YES", "Playing");
            m.State("Playing", new EventSpotIsRunning { EventSpot = spot, NoEvent = "OVER", EveryFrame = true }).On("OVER", "Rest");
            m.State("Rest", Kit.SendEventTo(Kit.Activate, flag), new WaitTime { Seconds = 5 }).Then("Ready");
            m.State("Ready", new EventSpotSetActive { EventSpot = spot }, PlayerTrigger(spot._FreeMoveTrigger!.Object, ContactKind.Enter))
                .On("STEP", "Again");
            m.State("Again", new EventSpotStartEvent { EventSpot = spot }).Then("Playing");
        });
    }

    static Sequence MakeLamplighterSequence(PortableObject lantern, Transform hand, EventObject lamps)
    {
        var sequence = new Sequence("Lamplighter");
        sequence.Track<CommonTracks.AttachPortableObjectTrack>()
            .At(0.3f, 0.1f,
            new AttachPortableObject { _PortableObjectResolver = { Target = lantern }, _AttachBoneResolver = { Target = hand } })
            .At(4, 0.1f, new AttachPortableObject
            {
                _PortableObjectResolver = { Target = lantern },
                _IsAttach = false,
                _WorldPositionStaysOnDetach = false,
            });
        sequence.Track<CommonTracks.EventObjectCommandTrack>().On(lamps)
            .At(1.2f, 0.1f, new EventObjectCommand("LIGHT")).At(4.5f, 0.1f, new EventObjectCommand("DOUSE"));
        return sequence;
    }

    /// <summary>One lamp for each query on the player's saved state and device; it is lit if the result is yes.</summary>
    static void Memory(Kit kit)
    {
        FsmAction[] queries =
        [
            new IsMapRetry { YesEvent = "YES", NoEvent = "NO" },
            new IsFreeMoveMode { YesEvent = "YES", NoEvent = "NO" },
            new CheckDevice { TargetDevice = CheckDevice.Device.Quest2, YesEvent = "YES", NoEvent = "NO" },
            new CheckAnotherEndingCondition { YesEvent = "YES", NoEvent = "NO" },
            new CheckPreviousAnotherEnding { YesEvent = "YES", NoEvent = "NO" },
        ];
        kit.Graph(m =>
        {
            var isPlayed = m.Var<bool>("IsPlayed");
            m.State("Begin", new IsMapState { YesEvent = "HERE" }).On("HERE", "Where?");
            m.State("Where?", new GetMapInfo { IsIngameMap = isPlayed },
                new IsEqual<bool> { Value = isPlayed, To = true, YesEvent = "PLAY", NoEvent = "MENU" })
                .On("PLAY", "Ask 0").On("MENU", null);
            for (var i = 0; i < queries.Length; i++)
            {
                var lamp = kit.Lamp(new(-1.2f + 0.6f * i, 0, 1.3f + 0.2f * MathF.Abs(i - 2)), 1.4f);
                m.State($"Ask {i}", queries[i]).On("YES", $"Yes {i}").On("NO", $"Ask {i + 1}");
                m.State($"Yes {i}", Kit.SendEventTo(Kit.Activate, lamp)).Then($"Ask {i + 1}");
            }
            m.State($"Ask {queries.Length}");
        });
    }

    /// <summary>The exit to the title; it opens once enough flags are raised.</summary>
    static void Home(Kit kit, Map map)
    {
        const int RequiredFlags = 5;
        var gate = kit.ExitGate(new(0, 0, 2.6f), width: 2.8f);
        var bars = kit.Shutter(new(0, 0, 2), 2.4f, 2.4f);
        var course = kit.Put("CourseArea", default);
        var home = kit.Put("HomeArea", new(0, 0, -1), 180);
        var settings = map._MapSettings;
        map._Areas =
        [
            course.Add(new Area
            {
                _ID = 1,
                _PlayerStartPoint = settings.PlayerEntryPoint,
                _PartnerStartPoint = settings.PartnerEntryPoint,
            }),
            home.Add(new Area
            {
                _ID = 2,
                _PlayerStartPoint = home.Transform,
                _PartnerStartPoint = home.Transform,
                _StartEvent = bars.Get<GimmickActivator>()!.Activate,
            }),
        ];
        kit.Graph(m =>
        {
            var flags = m.Var<SceneObject?[]>("Flags", []);
            var flag = m.Var<SceneObject?>("Flag");
            var up = m.Var<int>("Up");
            m.State("Begin", new IsMapState { YesEvent = "HERE" }).On("HERE", "Where?");
            m.State("Where?",
                new Call(() => flags.Value = FindFlags(kit)),
                new IsAreaProgress { AreaID = 2, TrueEvent = "HOME", FalseEvent = "COURSE" })
                .On("HOME", "Open").On("COURSE", "Pause");
            m.State("Pause", new WaitTime { Seconds = 1 }, new SetValue<int> { Variable = up, Value = 0 }).Then("Next");
            m.State("Next", new NextOfArray<SceneObject?> { Array = flags, Item = flag, NextEvent = "ONE", EndEvent = "ALL" })
                .On("ONE", "Look").On("ALL", "Enough?");
            m.State("Look", new GameObjectIsActive { TargetObject = flag, IsActiveEvent = "UP", IsInactiveEvent = "DOWN" })
                .On("UP", "Count").On("DOWN", "Next");
            m.State("Count", new Add<int> { Variable = up, Amount = 1 }).Then("Next");
            m.State("Enough?",
                new Compare<int> { Value = up, To = RequiredFlags, LessEvent = "NO", EqualEvent = "YES", GreaterEvent = "YES" })
                .On("NO", "Pause").On("YES", "Open");
            m.State("Open", new ClearArea { AreaObject = course, SaveProgress = false }, new AreaStartAction { AreaOwner = home });
        });
        kit.Graph(m =>
        {
            m.State("Wait", PlayerTrigger(gate, ContactKind.Enter)).On("STEP", "May I?");
            m.State("May I?", new AreaIsCleared { AreaOwner = course, YesEvent = "YES", NoEvent = "NO" })
                .On("YES", "Alive?").On("NO", "Wait");
            m.State("Alive?", new IsAlive { YesEvent = "YES", NoEvent = "NO" }).On("YES", "Leave").On("NO", "Wait");
            m.State("Leave", new PauseClearTime { IsPause = true }, new DetermineMapClearScoreAndRank(),
                new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.Title });
        }, "Leave");
    }

    static SceneObject?[] FindFlags(Kit kit) =>
        [.. kit.Root.Scene.RootObjects.SelectMany(o => o.GetAll<StateMachine>()).Where(m => m.Name == "Flag")
            .Select(m => m.Transform.Find("Cloth")!.Object)];
}
