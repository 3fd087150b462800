namespace Content;

/// <summary>
/// The course for trying things out: the yard, and round it a ring of isles with bridges from one to the next. On each of them
/// small machines wait for somebody, and whoever gets one to work sees its flag go up.
/// </summary>
static partial class Course
{
    static readonly Palette Look = Palette.Of(1);

    /// <summary>What waits on each isle but the first, on the left and on the right of who comes over the bridge.</summary>
    static readonly (string Name, Action<Kit> Build)[][] Stations =
    [
        [("GongStation", Gong), ("ChangeStation", Change)],
        [("WellStation", Wells), ("WhirlStation", Whirl)],
        [("RainStation", Rain), ("NestStation", Nest)],
        [("SorterStation", Sorter), ("BoothStation", Booth)],
        [("CaveStation", Cave), ("WardrobeStation", Wardrobe)],
        [("HandStation", HandInHand), ("LiftStation", Lift)],
        [("ThornStation", Thorns), ("FenceStation", Fence)],
        [("PondStation", Pond), ("FireflyStation", Fireflies)],
        [("ShutterStation", Shutters), ("ClockStation", Clock)],
        [("BallStation", BallRun), ("StatueStation", Statue)],
        [("BellStation", Bells), ("LamplighterStation", Lamplighter)],
    ];

    public static void Build(Scene scene)
    {
        Yard.Build(scene);
        scene.Create("Course", o =>
        {
            var map = scene.GetAll<Map>()[0];
            AddServices(o, map);
            o.Add<StillLife>(s => s.Stretch = 90);
            var isles = BuildLand(new Kit(o, Look), scene.GetAll<NavSurface>()[0].Object);
            for (var i = 0; i < Stations.Length; i++)
                for (var side = 0; side < Stations[i].Length; side++)
                    Stations[i][side].Build(isles[i + 1].Within(Stations[i][side].Name, new Vector3(side * 7.6f - 3.8f, 0.05f, -3.4f)));
            Home(isles[0].Within("HomeStation", new(-5.7f, 0.02f, 0)), map);
            Memory(isles[0].Within("MemoryStation", new(5.7f, 0.02f, 0.4f)));
            isles[0].Plaque(new(3, 0.02f, -5.2f), "Course.Text.Bond", 20);
            // On the back of the pagoda, for those who look round.
            isles[0].SecretTarget(new(0, 2.6f, 6.9f), 1, 180);
            foreach (var thing in o.GetAll<Grabbable>()) thing.Object.Add<Homecoming>();
        });
    }

    static void AddServices(SceneObject o, Map map)
    {
        var settings = map._MapSettings;
        settings.SpiritPoolManager = SpiritModel.BuildPools(o.Child("Spirits"));
        settings.BarrierPoolManager = SpiritBarrier.BuildPools(o.Child("Barriers"), BarrierPool.Type.MobFireLv1, BarrierPool.Type.MobEarthLv1, BarrierPool.Type.MobWindLv1);
        settings.SpawnObjectManager = o.Child("Things").Add<SpawnObjectManager>(p => p._PoolOrders = [new(Fish, new Template(Fish, BuildFish), PoolCount: 4)]);
        settings.EventSpotManager = o.Child("Events").Add<EventSpotManager>(e => e._EventSkipCtrl = SkipPrompt.Build(map.Object));
        Lightning.Build(o.Child("Lightning"));
        o.Child("YardGround", LoosenBond);
    }

    /// <summary>Whoever leaves the yard leaves the partner behind, and nobody suffers from it.</summary>
    static void LoosenBond(SceneObject o)
    {
        o.Transform.Position = Middle;
        o.Add<BoxCollider>(c => (c.Size, c.IsTrigger) = (new Vector3(35, 20, 35), true));
        o.Add<StateMachine>(m =>
        {
            m.State("Near", new SetPlayerPartnerBondEnabled { IsEnabled = true }, Step(o, ContactKind.Exit)).On("STEP", "Far");
            m.State("Far", new SetPlayerPartnerBondEnabled { IsEnabled = false }, Step(o, ContactKind.Enter)).On("STEP", "Near");
        });
    }

    static AdvancedTriggerEvent Step(SceneObject area, ContactKind kind) =>
        new() { Trigger = kind, ColliderOwnerObject = area, OnlyPlayer = true, SendEvent = "STEP" };

    static AdvancedTriggerEvent Pass(SceneObject area, Var<SceneObject?> thing, ContactKind kind) =>
        new() { Trigger = kind, ColliderOwnerObject = area, RequireGameObject = thing, EffectiveEvenOnBeingGrabbed = true, SendEvent = "PASSED" };
}
