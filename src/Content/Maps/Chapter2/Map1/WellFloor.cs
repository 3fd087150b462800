using static Content.Well;
using static Game.Spirit;

namespace Content;

/// <summary>Twist: one stone for two gates. From behind the first, the player pulls it out of its socket through a window.</summary>
static class WellFloor
{
    const float WallHeight = 3.4f, WindowX = 7.6f, WindowWidth = 3.2f, InnerWallZ = 8.5f;

    /// <summary>Right behind the first wall, where it can't be seen from outside.</summary>
    static readonly Vector3 InnerSocket = new(-5, 0, 1.6f);

    public static void Build(AreaBuilder area)
    {
        SetStorey(area);
        area.Kit.Terrace(Center, Outer + 0.5f);
        // From the axis, looking away from the lift.
        var kit = area.Kit.Within("Bottom", Center, yaw: -90);
        Vector3 InArea(float x, float z) => Center + new Vector3(-z, 0, x);
        BuildWalls(kit);
        BuildScenery(kit);

        // Away from the straight lines between the mobs and the lift, so that no mob covers the charger needed against it.
        kit.Charger(new(2.4f, 0, -7.6f), SpiritType.Fire);
        kit.Charger(new(-2.4f, 0, -7.6f), SpiritType.Earth);
        var fight = area.Fight(area.KeepOpen(kit.FoldingScreen(new(0, 0, -0.5f), width: 3.4f)),
            new Foe(MobSpecies.Clapper, SpiritType.Earth, InArea(14.6f, -3), Yaw: 145) { Patrol = [InArea(15.4f, -5), InArea(14.6f, -3)] },
            new Foe(MobSpecies.Clapper, SpiritType.Fire, InArea(-13.8f, -2.6f), Yaw: 35)
            {
                Patrol = [InArea(-15.6f, -1.8f), InArea(-13.8f, -2.6f)],
            },
            new Foe(MobSpecies.Clapper, SpiritType.Fire, InArea(-15.2f, -4.4f), Yaw: 35));
        // The mobs appear once the player has left the lift, which has no room to dodge in.
        fight.Object.SetActive(false);
        area.WhenSolved(() => HasLeftLanding(kit.Root), new ActivateObject { Object = fight.Object });

        kit.Talk(new(0, 1, -2.6f), size: new(7, 4, 4.4f), "VO_P0001_HintBeatToys", when: () => fight.IsOn, about: "FoldingScreen");

        // Hidden until the player is down here, or it could be set into the inner socket from the gallery.
        var stone = Stone(area, "LastStone", StoneShape.Square, InArea(-2.6f, -3.2f));
        stone.Object.SetActive(false);
        area.Area._StartEvent += () => PaperDissolve.Add(stone.Object);

        var shutter = kit.Grille(default, width: 2.8f, height: 3);
        area.Area._ClearEvent += shutter.Get<GimmickActivator>()!.Activate;
        var outerLine = kit.GlowLine(shutter, new(WindowX, 0, -2.6f), new(WindowX, 0, -5), new(0, 0, -5), new(0, 0, -0.8f));
        var socket = kit.StoneSocket(new(WindowX, 0, -2.6f), yaw: 0, stone, keepsStone: false, outerLine).Named("OuterSocket");
        stone.Object.Add(new StoneRecall { Area = area, Gate = shutter.Transform, Socket = socket.Transform });

        kit.Hint(new(0, 1, -Outer / 2), size: new(2 * Outer, 4, Outer), "VO_P0001_HintStone", afterSeconds: 30,
            when: () => fight.IsWon && shutter.IsIn("Off"), about: "Pedestal");

        area.EndAtGoal(InArea(0, 14.6f), yaw: -90);

        // The inner socket opens the shutter again, for a partner who was left outside.
        var door = area.KeepOpen(kit.Door(new(0, 0, InnerWallZ), width: 3, height: WallHeight));
        bool IsStoneInside() => kit.Root.Transform.PointToLocal(stone.Object.Transform.Position).Z > 0;
        SceneObject Hint(string talkId, float afterSeconds, Func<bool> when, string about) =>
            kit.Hint(new(0, 1, InnerWallZ / 2), size: new(2 * Outer, 4, InnerWallZ), talkId, afterSeconds, when, about);
        var windowHint = Hint("VO_P0001_HintWindow", afterSeconds: 25, when: () => !IsStoneInside(), about: "LastStone");
        var socketHint = Hint("VO_P0001_HintStone", afterSeconds: 30, when: IsStoneInside, about: "InnerSocket");
        var innerLine = kit.GlowLine(door, InnerSocket, new(-5, 0, 6), new(-3, 0, 8), new(0, 0, 8));
        var innerSocket = kit.StoneSocket(InnerSocket, yaw: 0, stone, keepsStone: true, innerLine, shutter, windowHint, socketHint)
            .Named("InnerSocket");
        AcceptOnlyFromInside(kit, innerSocket);
        kit.Put("Window", new(WindowX, 0, 0));

        kit.Charger(new(12, 0, 5), SpiritType.Wind, "InnerCharger");
        BuildBucketDrain(kit);
        area.Marker("SecretView", InArea(0, 2.4f));
    }

    /// <summary>Whether the player has walked away from the lift and the area's start beside it.</summary>
    static bool HasLeftLanding(SceneObject bottom)
    {
        const float RadiusMetres = 3.2f;
        var landing = new Vector3(-1, 0, -13);
        return bottom.Transform.PointToLocal(Player.Instance.Transform.Position) is { Y: < 1 } at
            && Vector3.Distance(at, landing) > RadiusMetres;
    }

    /// <summary>The socket ignores a stone that is dropped over the wall; <see cref="StoneRecall"/> brings that one back.</summary>
    static void AcceptOnlyFromInside(Kit kit, SceneObject socket) => kit.Graph(m =>
    {
        var trigger = socket.Get<FitGrabbable>()!._MyTriggerCollider!;
        bool IsPlayerInside() =>
            kit.Root.Transform.PointToLocal(Player.Instance.Transform.Position) is { Y: < 1, Z: > 0 };

        m.State("Outside", new Call(() => trigger.Enabled = false), new Check(IsPlayerInside) { YesEvent = "IN", EveryFrame = true })
            .On("IN", "Inside");
        m.State("Inside", new Call(() => trigger.Enabled = true),
            new Check(() => !IsPlayerInside()) { YesEvent = "OUT", EveryFrame = true })
            .On("OUT", "Outside");
    });

    /// <summary>A secret target hangs face down in the drain of the bucket, to be seen only from right below.</summary>
    static void BuildBucketDrain(Kit kit)
    {
        var drain = new Vector3(0, Storey - 3.1f, 1.1f);
        kit.AddStaticMesh(kit.Put("Drain", drain), m =>
            m.Lacquer(Palette.Gold).Lathe(10, new(0.48f, 0.5f), new(0.48f, 0), new(0.6f, 0), new(0.66f, 0.5f)));
        kit.SecretTarget(drain + Vector3.UnitY * 0.38f, id: 2).Named("BucketSecret").Transform.LocalRotation = Maths.Euler(Kit.FaceFront);
    }

    /// <summary>Plates of dried mud that grow thicker towards the wall.</summary>
    static void AddSilt(MeshBuilder m, Palette palette)
    {
        const float Spacing = 1.25f;
        for (var row = -17; row <= 17; row++)
            for (var column = -15; column <= 15; column++)
            {
                var at = new Vector3(column + row % 2 * 0.5f, 0, row * 0.87f) * Spacing;
                var shore = 12.5f + 2.5f * MathF.Sin(at.X * 0.45f) * MathF.Cos(at.Z * 0.35f + 1) + m.RandomRange(-1, 1);
                var isRoute = MathF.Abs(at.X) < 3.4f;
                if (isRoute || at.Length() < shore || at.Length() > Outer) continue;

                m.Paper(Color.Lerp(palette.Clay, Palette.PaleGold, 0.3f) * m.RandomRange(0.62f, 0.8f))
                    .At(at, new Vector3(0, m.RandomRange(0, 60), 0))
                    .Prism(5 + Math.Abs(row + column) % 2, m.RandomRange(0.55f, 0.68f), m.RandomRange(0.03f, 0.06f));
            }
    }

    static void BuildWalls(Kit kit)
    {
        const float Sill = 0.7f;
        void WallBetween(float left, float right) => kit.Wall(new((left + right) / 2, 0, 0), right - left, WallHeight);
        WallBetween(-Outer, -1.4f);
        WallBetween(1.4f, WindowX - WindowWidth / 2);
        WallBetween(WindowX + WindowWidth / 2, Outer);
        kit.Wall(new(WindowX, 0, 0), WindowWidth, Sill);
        kit.Gate(new(WindowX, 0, 0), WindowWidth + 0.4f, WallHeight);
        // Hides the socket from the gateway, where the stone could otherwise be taken along.
        kit.Wall(new(4.6f, 0, -2.1f), width: 4.2f, height: 2.6f, yaw: 90);
        kit.FlankingWalls(new(0, 0, InnerWallZ), from: 1.8f, to: 16.2f, WallHeight);
        kit.Gate(new(0, 0, 17), width: 4, height: 4);
    }

    static void BuildScenery(Kit kit)
    {
        kit.AddStaticMesh(kit.Root, m => AddSilt(m, kit.Palette));
        kit.Rosette(new(0, 0, 4.4f), radius: 2.6f);
        kit.Boat(new(8, -0.15f, -13.4f), yaw: 58, roll: 16);
        kit.Garland(new(-17, 5.2f, 6), new(16.4f, 6.4f, 7.4f));
        kit.Jar(new(-9, 0, -13.4f), height: 3.6f);
        kit.Jar(new(-11.6f, 0, -11.4f), height: 2);
        kit.Jar(new(-13, 0, 4.6f), height: 4.6f);
        kit.Tree(new(-8, 0, -1.4f), height: 5);
        kit.Tree(new(14, 0, -9.4f), height: 4.4f);
        kit.Lantern(new(WindowX + 2.2f, 0, -2.6f));
        foreach (var side in Kit.Sides)
        {
            // Close to the walls and off the gates' edges, or carried things catch behind them.
            kit.Lantern(new(side * 3.4f, 0, -0.7f));
            kit.Lantern(new(side * 3.4f, 0, InnerWallZ - 0.7f));
            kit.Lantern(new(side * 3, 0, 14));
            kit.Tree(new(side * 6, 0, 14.6f), height: 5);
        }
    }
}
