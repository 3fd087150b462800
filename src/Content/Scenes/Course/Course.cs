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
        [("Gong", Gong), ("Change", Change)],
        [("Wells", Wells), ("Whirl", Whirl)],
        [("Rain", Rain), ("Nest", Nest)],
        [("Sorter", Sorter), ("Booth", Booth)],
        [("Cave", Cave), ("Wardrobe", Wardrobe)],
        [("HandInHand", HandInHand), ("Lift", Lift)],
        [("Thorns", Thorns), ("Fence", Fence)],
        [("Pond", Pond), ("Fireflies", Fireflies)],
        [("Shutters", Shutters), ("Clock", Clock)],
        [("BallRun", BallRun), ("Statue", Statue)],
        [("Bells", Bells), ("Lamplighter", Lamplighter)],
    ];

    public static void Build(Scene scene)
    {
        Yard.Build(scene);
        scene.Create("Course", o =>
        {
            var map = scene.GetAll<Map>()[0];
            MapBuilder.AddServices(map._MapSettings, o);
            map._MapSettings.SpawnObjectManager = o.Child("Things").Add(new SpawnObjectManager
            {
                _PoolOrders = [new(Fish, new Template(Fish, BuildFish), PoolCount: 4)],
            });
            Lightning.Build(o.Child("Lightning"));
            o.Add(new StaticBatch { Stretch = 90 });
            var kit = new Kit(o, Look);
            LoosenBond(kit);
            var isles = BuildLand(kit, scene.GetAll<NavSurface>()[0].Object);
            for (var i = 0; i < Stations.Length; i++)
                for (var side = 0; side < Stations[i].Length; side++)
                    Stations[i][side].Build(Begin(isles[i + 1], Stations[i][side].Name, new(side * 7.6f - 3.8f, 0.05f, -3.4f)));
            Climb(BuildAnnex(isles[IsleCount / 4], "Climb"));
            Shelf(BuildAnnex(isles[IsleCount * 3 / 4], "Shelf"));
            Home(Begin(isles[0], "Home", new(-5.7f, 0.02f, 0), plaque: -1.6f), map);
            Memory(Begin(isles[0], "Memory", new(5.7f, 0.02f, 0.4f), plaque: 0));
            Welcome(isles[0]);
            // On the back of the pagoda, for those who look round.
            isles[0].SecretTarget(new(0, 2.6f, 6.9f), 1, 180);
            foreach (var thing in scene.GetAll<Grabbable>()) thing.Object.Add<Returning>();
            o.Add<FettersReturning>();
        });
    }

    /// <summary>The place of a station, and the plate that says what it is about. One comes there along the z axis.</summary>
    static Kit Begin(Kit isle, string name, Vector3 at, float turn = 0, float plaque = -2.2f)
    {
        var kit = isle.Within($"{name}Station", at, turn);
        kit.Plaque(new(plaque, 0, 0), $"Course.Text.{name}");
        return kit;
    }

    /// <summary>Whoever leaves the yard leaves the partner behind, and nobody suffers from it.</summary>
    static void LoosenBond(Kit kit)
    {
        var yard = kit.Zone("YardGround", Middle, new Vector3(35, 20, 35));
        kit.Graph(m =>
        {
            m.State("Near", new SetPlayerPartnerBondEnabled { IsEnabled = true }, Step(yard, ContactKind.Exit)).On("STEP", "Far");
            m.State("Far", new SetPlayerPartnerBondEnabled { IsEnabled = false }, Step(yard, ContactKind.Enter)).On("STEP", "Near");
        }, "Bond");
    }

    /// <summary>Walls at both sides and behind, so that the only way in is that from the front.</summary>
    static void Enclose(Kit kit, Vector3 middle, float width, float depth)
    {
        const float Height = 2.1f;
        foreach (var side in Kit.Sides) kit.Wall(middle + new Vector3(side * width / 2, 0, 0), depth, Height, 90);
        kit.Wall(middle + new Vector3(0, 0, depth / 2), width + 0.3f, Height);
    }

    static AdvancedTriggerEvent Step(SceneObject area, ContactKind kind) =>
        new() { Trigger = kind, ColliderOwnerObject = area, OnlyPlayer = true, SendEvent = "STEP" };

    static AdvancedTriggerEvent Pass(SceneObject area, Var<SceneObject?> thing, ContactKind kind) =>
        new() { Trigger = kind, ColliderOwnerObject = area, RequireGameObject = thing, EffectiveEvenOnBeingGrabbed = true, SendEvent = "PASSED" };
}
