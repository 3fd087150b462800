using static Game.Spirit;

namespace Content;

/// <summary>Teaches spirits: one gong calls a ferry, one needs the right element, and one is hidden behind the player.</summary>
static class GongCourt
{
    const float GateZ = 34, TowerZ = 41, TowerHeight = 8;

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        area.SetEntry(new(0, 3, 6), new(20, 8, 14));
        BuildNearIsle(kit);
        BuildFarIsle(area);
        var lift = BuildTower(kit);

        // Introduction: this gong calls the ferry. From the bridge it is in plain view, and stands in front of the Earth gong.
        var ferry = area.Ferry(from: new(-17, 3, 22), to: new(0, 0, 18.5f), width: 7, depth: 5,
            near: new(0, 0.02f, 13.4f), far: new(0, 0.02f, 23.8f));
        area.KeepSolved(kit.Gong(new(-3.2f, 0, 24.6f), yaw: -10, element: null, ferry)).Named("CallingGong");

        var door = area.KeepOpen(kit.Door(new(0, 0, GateZ), width: 3.4f, height: 3));
        var locks = kit.Locks(new(0, 0, GateZ), width: 3.4f, door);

        // Challenge: this gong refuses Fire.
        var toEarthGong = kit.GlowLine(locks[0], new(-6.4f, 0, 31.4f), new(-2.6f, 0, 31.4f), new(-2.6f, 0, 32.9f));
        area.KeepSolved(kit.Gong(new(-6.6f, 0, 31.6f), yaw: -28, SpiritType.Earth, toEarthGong)).Named("EarthGong");
        kit.Charger(new(5.4f, 0, 30.6f), SpiritType.Earth, "EarthCharger");

        // Twist: the second line leads back over the gap, to a gong that faces away from the first isle.
        var toHiddenGong = kit.GlowLine(locks[1], new(5.8f, 0, 11.4f), new(5.8f, 0, 26.4f), new(2.6f, 0, 29), new(2.6f, 0, 32.9f));
        kit.GongHouse(area.KeepSolved(kit.Gong(new(5.8f, 0, 10.8f), yaw: 168, SpiritType.Earth, toHiddenGong)).Named("HiddenGong"));

        // These are the game's first spirits, so a player who hasn't taken one is soon told what the flower is for.
        kit.Talk(new(0, 1, 5), size: new(20, 4, 18), "VO_P0001_HintFirstGong",
            when: () => ferry.IsIn("Far") && Player.Instance is { RightHandDevice.HoldSpirit: null, LeftHandDevice.HoldSpirit: null },
            afterSeconds: 8, about: "CallingGong");
        area.Hint("VO_P0001_HintFirstGong", afterSeconds: 30, when: () => ferry.IsIn("Far"), about: "CallingGong");
        area.Hint("VO_P0001_HintEarthGong", afterSeconds: 30, when: () => ferry.IsIn("Near") && locks[0].IsIn("Dark"), about: "EarthGong");
        area.Hint("VO_P0001_HintHiddenGong", afterSeconds: 20, when: () => locks[0].IsIn("Lit"), about: "HiddenGong");
        // The area goes on for a few steps above the lift.
        bool IsLiftDue() => door.IsIn("On") && lift.IsIn("Off");
        area.Hint("VO_P0001_FirstLift", afterSeconds: 40, IsLiftDue, about: "Lift");
        kit.Talk(new(0, 1, 34), new(12, 4, 12), "VO_P0001_FirstLift", IsLiftDue, about: "Lift");

        // Beside the lift, above the board that speaks of it.
        var target = kit.SecretTarget(new(3, 2.7f, TowerZ - 0.1f), id: 1).Named("FirstTarget");
        bool IsTargetInSight() => LineOfSight.PlayerSees(target.Transform.PointToWorld(new(0, 0, -0.5f)));
        kit.Talk(new(0, 1, 31), new(16, 4, 18), "VO_P0001_FirstTarget",
            when: () => door.IsIn("On") && target.IsIn("Whole") && IsTargetInSight(), afterSeconds: 0.5f, about: "FirstTarget");
        kit.Plaque(new(3.6f, -0.08f, 39), "Level.Text.Secrets", yaw: 30);
        area.Marker("SecretView", new(0, 0, 36));
        area.EndAt(new(0, TowerHeight, TowerZ + BellDeck.FrontMetres));
    }

    static void BuildNearIsle(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 5), width: 20, depth: 18);
        kit.Terrace(new(0, 0, 5), radius: 5);
        kit.Charger(new(-3.4f, 0, 8), SpiritType.Fire);
        kit.Talk(new(0, 1, 5), size: new(16, 4, 12), "VO_P0001_GongCourt", when: ScreenText.Always, about: "CallingGong");
        kit.Plaque(new(2.4f, 0, 8.8f), "Level.Text.Spirit", yaw: 12);
        kit.BlossomTree(new(-7.6f, -0.08f, 9.4f), height: 7);
        kit.BlossomTree(new(-5.6f, -0.08f, -1.2f), height: 5.6f);
        kit.Pavilion(new(-7.4f, -0.08f, 3), width: 2.6f, depth: 2.6f);
        kit.Pots(new(-7.6f, -0.08f, 3), yaw: -90);
        foreach (var side in Kit.Sides) kit.Lantern(new(side * 2.1f, -0.08f, 12.4f));
        kit.Bushes(height: -0.08f, (-4.6f, 11.6f), (8, 6.6f), (1, -2.6f), (5, 8.6f));
        kit.Meadow(height: -0.08f, (6.6f, 4), (-2, -1.6f));
    }

    static void BuildFarIsle(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 34), width: 27, depth: 22);
        kit.Floor(new(0, 0, 32.4f), width: 4.4f, depth: 17.2f);
        area.Marker("FarIsle", new(0, 0, 26.4f));
        kit.FlankingWalls(new(0, 0, GateZ), from: 2.05f, to: 13.6f, height: 2.4f);
        kit.BlossomTree(new(10.6f, -0.08f, 30), height: 7);
        kit.BlossomTree(new(-10.8f, -0.08f, 37), height: 7.4f);
        kit.Tree(new(-10, -0.08f, 28), height: 4.6f);
        kit.Pots(new(-5.6f, -0.08f, 39.6f));
        kit.BowlShelf(new(7, -0.08f, 40.2f), yaw: 0);
        kit.Bushes(height: -0.08f, (8, 32.8f), (-10.4f, 32.6f), (4, 25.4f), (8.2f, 35.4f));
        kit.Meadow(height: -0.08f, (-5, 28), (8, 27));
    }

    /// <summary>A masonry base with a skirt roof and a storey of windows. The next area is its top. Returns the lift.</summary>
    static SceneObject BuildTower(Kit kit)
    {
        const float Half = BellDeck.Width / 2, LiftMetres = 1.5f;
        var center = new Vector3(0, -0.08f, TowerZ + Half);
        kit.Isle(center - Vector3.UnitY * 0.04f, width: 29, depth: 27);
        kit.AddStaticMesh(kit.Ledge(center, BellDeck.Width, BellDeck.Width, TowerHeight + 0.08f), m =>
        {
            for (var yaw = 0; yaw < 360; yaw += 90)
            {
                m.From(default, new Vector3(0, yaw, 0));
                m.Paper(Palette.Ink * 1.4f).At(0, 4.9f, -Half - 0.6f, new Vector3(-25, 0, 0)).Box(new Vector3(2 * Half + 2.4f, 0.2f, 1.7f));
                m.Paper(Palette.Paper).At(0, 6.5f, -Half).Box(new Vector3(2 * Half, 2.6f, 0.1f));
                m.Lacquer(kit.Palette.Accent).At(0, 7.8f, -Half).Box(new Vector3(2 * Half + 0.5f, 0.4f, 0.5f), 0.05f);
                for (var x = -Half; x < Half; x += 2.5f)
                    m.Lacquer(kit.Palette.Accent).At(x, 5, -Half).Prism(4, 0.26f, 2.7f)
                        .Paper(kit.Palette.Light, glow: 0.25f).At(x + 1.25f, 6.5f, -Half, Kit.FaceFront).Prism(10, 0.55f, 0.1f);
            }
        });
        return kit.Lift(new(0, 0, TowerZ - LiftMetres), TowerHeight, ahead: LiftMetres + 2.5f).Named("Lift");
    }
}
