namespace Content;

/// <summary>The yard at the start of the test course, where the basic mechanics can be tried together.</summary>
static class Yard
{
    static readonly Palette Look = Palette.Of(1);

    public static void Build(Scene scene)
    {
        scene.Create("Map", o => o.Add(new Map
        {
            _MapSettings = o.Add(new MapSettings
            {
                PlayerEntryPoint = o.Child("PlayerEntryPoint", p => p.Transform.Position = new Vector3(0, 0, -4)).Transform,
                PartnerEntryPoint =
                    o.Child("PartnerEntryPoint", p => p.Transform.SetPose(new Vector3(2.4f, 0, -2), Maths.Euler(0, 200, 0))).Transform,
            }),
        }));
        scene.Create("Yard", o =>
        {
            o.Add<NavSurface>();
            o.Add(new Surroundings { Weather = Look.Weather with { SunYaw = 128, SunElevation = 36 } });
            var kit = new Kit(o, Look);
            BuildGround(kit);
            BuildCourt(kit);
            BuildStarterProps(kit);
            BuildSlope(kit, BuildGate(kit));
            BuildBowl(kit);
            BuildKeeper(kit);
            kit.Vista(new Vector3(0, 0, 8), nearest: 64);
            kit.Cranes(new Vector3(0, 10.5f, 15), 19);
        });
    }

    static void BuildGround(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 6), 33, 33);
        kit.Floor(new(0, 0, 5), 12, 20);
        kit.Bridge(new(0, 0, 21.8f), new(0, 1.4f, 31.6f));
        kit.Isle(new(0, 1.4f, 38.6f), 17, 16);
        kit.Floor(new(0, 1.45f, 35.2f), 4, 7);
        kit.Isle(new(-46, 23, 78), 15, 17);
        kit.Isle(new(40, 27, 84), 12, 14);
        kit.Chain(new(-3.6f, 1, 46), new(-44, 21, 76), 4, 2.2f);
        kit.Chain(new(3.6f, 1, 46), new(38, 25, 82), 3, 2.2f);
    }

    static SceneObject BuildGate(Kit kit)
    {
        foreach (var side in Kit.Sides) kit.Wall(new(side * 8.7f, 0, 14.6f), 13.9f, 2.7f);
        kit.Pagoda(new(0, 1.4f, 41.6f), width: 6.4f, floors: 4);
        foreach (var side in Kit.Sides) kit.Lantern(new(side * 2.6f, 0, 12.9f));
        return kit.Door(new(0, 0, 14.6f), 3);
    }

    static void BuildCourt(Kit kit)
    {
        kit.Gate(new(0, 0, 2.5f), 4.4f, 4);
        kit.Seam(new(-1.6f, 0, -4.9f), new(0.4f, 0, 13.6f));
        kit.Seam(new(-0.6f, 0, 4.6f), new(-4.4f, 0, 6), 0.05f);
        kit.Garden(new(9.2f, 0, 1.6f), 5, 6);
        kit.Pavilion(new(9.2f, 0, 9), 3.6f, 3.6f);
        kit.Board(new(4.8f, 0, 3.4f), "Yard.Text.Stone", 2.7f, yaw: 35);
        kit.Banner(new(-3.3f, 0, 13.6f));
        kit.Tree(new(12.8f, -0.08f, 5.4f), 4.6f);
        kit.Tree(new(-12.4f, -0.08f, 11), 3.8f);
        kit.Rock(new(-7.4f, -0.08f, -3.6f), 1.7f);
        kit.Meadow(-0.08f, (7.4f, 3), (-7.5f, 0), (10, 12), (-11, 7), (6.8f, -3), (-6.8f, 13));
    }

    /// <summary>A crate, a charger and a gong right in front of the entry point.</summary>
    static void BuildStarterProps(Kit kit)
    {
        kit.Crate(new(-1.7f, 0, 0.2f), size: 0.7f, yaw: 14);
        kit.Charger(new(-4.6f, 0, 0.4f), Spirit.SpiritType.Fire);
        kit.Gong(new(-8, -0.08f, 1.4f), yaw: -50, null);
    }

    /// <summary>A bronze bowl that rings periodically.</summary>
    static void BuildBowl(Kit kit) => kit.Put("Bowl", new(9.2f, 0, 9), 0, o =>
    {
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(Look.Stone * 0.8f).Prism(8, 0.5f, 0.6f, 0.06f)
                .Paper(Look.Accent).At(0, 0.6f, 0).Lathe(10, new(0.3f, 0), new(0.4f, 0.05f), new(0.3f, 0.1f));
            m.Lacquer(Palette.Gold * 0.9f).At(0, 0.68f, 0).Lathe(14, new(0.14f, 0), new(0.3f, 0.12f), new(0.34f, 0.3f),
                new(0.36f, 0.31f), new(0.32f, 0.31f), new(0.28f, 0.14f), new(0.1f, 0.06f));
        });
        o.Add(new BoxCollider { Center = new Vector3(0, 0.5f, 0), Size = new Vector3(0.9f, 1, 0.9f) });
        var voice = o.Child("Voice", v => v.Transform.LocalPosition = Vector3.UnitY).Add<SoundAgent>();
        o.Add<StateMachine>(m => m.State("Ring", new Call(() => voice.Play3D("SE_MAP_BOWL")), new WaitTime { Seconds = 9 }).Then("Ring"));
    });

    static void BuildKeeper(Kit kit)
    {
        Vector3[] waypoints = [new(-3, 0, 11), new(7, 0, 11.6f), new(0, 1.45f, 35.6f), new(4, 0, 0.6f), new(-3.4f, 0, 0)];
        kit.Keeper(new(3, 0, 8), 180, FigureController.Walker).Add(new Stroller { Waypoints = waypoints });
    }

    /// <summary>Stepping on the first plate releases a crate, which slides onto the plate that holds the door open.</summary>
    static void BuildSlope(Kit kit, SceneObject gate)
    {
        kit.Ledge(new(-9.4f, -0.08f, 9.6f), 4, 4, 2.4f);
        kit.Ramp(new(-9.4f, -0.08f, 3.8f), 1.8f, 3.8f, 2.4f);
        kit.Steps(new(-6.1f, -0.08f, 10.4f), 1.8f, 2.4f, yaw: -90, tread: 0.3f);
        kit.Plate(new(-9.4f, -0.05f, 2.8f), mass: 8, gate);
        var latch = kit.Shutter(new(-9.4f, 0.98f, 5.5f), 1.6f, 0.45f);
        latch.Transform.LocalRotation = Maths.Euler(-32, 0, 0);
        kit.Crate(new(-9.4f, 1.65f, 6.2f), size: 0.7f);
        kit.Plate(new(-4.4f, 0, 6), mass: 0, latch);
    }
}
