namespace Content;

/// <summary>
/// The test course: the yard, surrounded by a ring of bridged isles.
/// Each isle has stations that demonstrate gimmicks and raise a flag when solved.
/// </summary>
static partial class Course
{
    static readonly Palette Look = Palette.Of(1);

    /// <summary>The left and right station of each isle, from isle 1 on.</summary>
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
            o.Add<StaticBatch>();
            var kit = new Kit(o, Look);
            DisableBondOutsideYard(kit);
            var isles = BuildLand(kit, scene.GetAll<NavSurface>()[0].Object);
            for (var i = 0; i < Stations.Length; i++)
                for (var side = 0; side < Stations[i].Length; side++)
                    Stations[i][side].Build(AddStation(isles[i + 1], Stations[i][side].Name, new(side * 7.6f - 3.8f, 0.05f, -3.4f)));
            CharacterStations.Greeter(BuildAnnex(isles[GreeterIsle], "Greeter", isOutside: true));
            CharacterStations.Goal(BuildAnnex(isles[2], "Goal"));
            CharacterStations.Cure(BuildAnnex(isles[CureIsle], "Cure", isOutside: true));
            RidingStations.Panel(BuildAnnex(isles[PanelIsle], "Panel", isOutside: true));
            RidingStations.Kidnapping(BuildAnnex(isles[11], "Kidnapping"));
            Climb(BuildAnnex(isles[IsleCount / 4], "Climb"));
            Mending(BuildAnnex(isles[4], "Mending"));
            Shelf(BuildAnnex(isles[IsleCount * 3 / 4], "Shelf"));
            Question(BuildAnnex(isles[5], "Question"));
            Archery(BuildAnnex(isles[7], "Archery"));
            StageStation.Build(BuildAnnex(isles[8], "Stage"));
            Home(AddStation(isles[0], "Home", new(-5.7f, 0.02f, 0), plaqueX: -1.6f), map);
            Memory(AddStation(isles[0], "Memory", new(5.7f, 0.02f, 0.4f), plaqueX: 0));
            Arena.Build(isles[ArenaIsle]);
            Welcome(isles[0]);
            EffectsGarden.Build(isles[8]);
            // Hidden on the back of the pagoda.
            isles[0].SecretTarget(new(0, 2.6f, 6.9f), id: 1, yaw: 180);
            foreach (var target in scene.GetAll<Grabbable>()) target.Object.Add<Respawner>();
            o.Add<FettersRespawner>();
        });
    }

    /// <summary>Creates a station's root and its plaque. The player approaches along +z.</summary>
    static Kit AddStation(Kit isle, string name, Vector3 at, float yaw = 0, float plaqueX = -2.2f)
    {
        var kit = isle.Within($"{name}Station", at, yaw);
        kit.Plaque(new(plaqueX, 0, 0), $"Course.Text.{name}");
        return kit;
    }

    /// <summary>Disables the bond outside the yard, so that the player can leave the partner there without taking damage.</summary>
    static void DisableBondOutsideYard(Kit kit)
    {
        var yard = kit.Zone("YardGround", YardCentre, new Vector3(35, 20, 35));
        kit.Graph(m =>
        {
            m.State("Near", new SetPlayerPartnerBondEnabled { IsEnabled = true }, PlayerTrigger(yard, ContactKind.Exit)).On("STEP", "Far");
            m.State("Far", new SetPlayerPartnerBondEnabled { IsEnabled = false }, PlayerTrigger(yard, ContactKind.Enter))
                .On("STEP", "Near");
        }, "Bond");
    }

    /// <summary>Adds side and back walls, leaving only the front open.</summary>
    static void Enclose(Kit kit, Vector3 centre, float width, float depth)
    {
        const float Height = 2.1f;
        foreach (var side in Kit.Sides) kit.Wall(centre + new Vector3(side * width / 2, 0, 0), depth, Height, 90);
        kit.Wall(centre + new Vector3(0, 0, depth / 2), width + 0.3f, Height);
    }

    static AdvancedTriggerEvent PlayerTrigger(SceneObject area, ContactKind kind) =>
        new() { Trigger = kind, ColliderOwnerObject = area, OnlyPlayer = true, SendEvent = "STEP" };

    static AdvancedTriggerEvent ObjectTrigger(SceneObject area, Var<SceneObject?> target, ContactKind kind) => new()
    {
        Trigger = kind,
        ColliderOwnerObject = area,
        RequireGameObject = target,
        EffectiveEvenOnBeingGrabbed = true,
        SendEvent = "PASSED",
    };
}
