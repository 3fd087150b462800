namespace Content;

/// <summary>Teaches carrying: first the partner, then a crate beside its plate, then a crate for a plate out of walking reach.</summary>
static class WeightYard
{
    /// <summary>Height of the yard's floors, at the foot of the entrance stairs.</summary>
    const float YardY = -2.4f;

    const float LawnY = YardY - 0.08f;
    const float GateZ = 3.6f, FenceZ = 17.4f, SidePathZ = 21.6f, DoorZ = 29;

    /// <summary>Far enough back for the gate to frame the bell, and for the first seal to lie above the subtitles.</summary>
    public static readonly Vector3 Start = new(0, 0, -7);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        var entrance = BuildEntrance(area);
        Meeting.Build(kit);
        MagnetHelp.Build(area);
        BuildYard(area);
        var fence = BuildFirstPlate(area);

        var door = area.KeepOpen(kit.Door(new(0, YardY, DoorZ), width: 3.4f, height: 3.4f));
        var locks = kit.Locks(new(0, YardY, DoorZ), width: 3.4f, door);
        BuildFarPlate(area, locks[0]);
        kit.Seal(new(0, YardY, 25), kit.GlowLine(locks[1], new(1.3f, YardY, 25), new(2.6f, YardY, 25), new(2.6f, YardY, 27.9f)));

        area.Hint("VO_P0001_HintFirstSeal", afterSeconds: 40, when: () => entrance.IsIn("Off"), about: "FirstSeal");
        area.Hint("VO_P0001_HintFirstPlate", afterSeconds: 35, when: () => entrance.IsIn("On") && fence.IsIn("Off"), about: "FirstPlate");
        // Nobody on the first isle would know which line she means by the left one.
        kit.Hint(new(-4, YardY + 1, 20), size: new(34, 5, 26), "VO_P0001_HintFarPlate", afterSeconds: 30,
            when: () => fence.IsIn("On") && locks[0].IsIn("Dark"), about: "FarPlate");
        area.Hint("VO_P0001_HintGateSeal", afterSeconds: 15, when: () => locks[0].IsIn("Lit"), about: "Seal");

        kit.Bridge(new(-0.6f, YardY, 32), new(-9.6f, 0, 42.6f), width: 2.6f, arch: 0.8f);
        area.EndAt(new(-17, 0, 46), yaw: 26);
        area.Bounds = Bounds.FromCenterSize(new Vector3(0, 5, 18), new Vector3(46, 20, 58));
    }

    /// <summary>The gate off the first isle opens only for the fetters, so nobody leaves without having carried her.</summary>
    static SceneObject BuildEntrance(AreaBuilder area)
    {
        var kit = area.Kit;
        area.Area._PlayerStartPoint!.LocalPosition = Start;
        area.Area._PartnerStartPoint!.LocalPosition = new(2.1f, 0, -2.4f);
        area.Area._FettersStartPoint!.LocalPosition = new(1.2f, 0, -1.9f);
        kit.Isle(new(0, -0.08f, -3.2f), width: 19, depth: 16);
        kit.Floor(new(0, 0, -2), width: 5, depth: 13.6f);
        kit.Gate(new(0, 0, GateZ), width: 6.6f, height: 7);
        var grille = area.KeepOpen(kit.Grille(new(0, 0, GateZ), width: 6.2f, height: 1.7f));
        kit.Seal(new(0, 0, 1.4f), grille).Named("FirstSeal");
        kit.Plaque(new(-3, 0, -1), "Level.Text.Fetters", yaw: -26);

        foreach (var side in Kit.Sides)
        {
            kit.Railing(new(side * 3.4f, 0, GateZ), new(side * 5.6f, 0, GateZ));
            kit.Lantern(new(side * 4.4f, -0.08f, 2.4f), height: 1.7f);
        }
        kit.BlossomTree(new(-7, -0.08f, 0.6f), height: 7.5f);
        kit.BlossomTree(new(7.4f, -0.08f, -0.2f), height: 6.6f);
        kit.BlossomTree(new(7, -0.08f, -7), height: 5);
        kit.Pots(new(-5.4f, -0.08f, -7.4f), yaw: -110);
        kit.Bushes(height: -0.08f, (-5.6f, -2), (5, 0.2f), (7.6f, -4), (-7.8f, -5), (3.4f, -9.6f));
        kit.Meadow(height: -0.08f, (-4.2f, -3.6f), (4.2f, -2.6f));
        kit.Petals(new(0, 0, -1), width: 14);
        return grille;
    }

    static void BuildYard(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Steps(new(0, YardY, 8.8f), width: 4.6f, height: -YardY, yaw: 180);
        area.Marker("StairsFoot", new(0, YardY, 9.4f));
        kit.Isle(new(0, LawnY, 20), width: 28, depth: 26);
        kit.Floor(new(0, YardY, 20.4f), width: 5.4f, depth: 23);
        kit.FlankingWalls(new(0, YardY, DoorZ), from: 2.05f, to: 12.2f, height: 2.8f);
        foreach (var side in Kit.Sides) kit.Railing(new(side * 2.7f, YardY, FenceZ), new(side * 13.8f, YardY, FenceZ));

        kit.Pottery(new(10.2f, LawnY, 24.9f), width: 7.6f, depth: 4.4f, yaw: 90);
        // In line with the railings, or a crate that is swung past would get stuck between the two.
        kit.Bunting(new(-5.6f, LawnY, FenceZ), new(5.6f, LawnY, FenceZ), height: 6.6f);
        kit.BowlShelf(new(7, LawnY, 15.6f), yaw: 15);
        kit.BowlShelf(new(-7, LawnY, 15.8f), yaw: -10);
        kit.BowlShelf(new(-7.4f, LawnY, 28.45f), yaw: 0);
        kit.Pots(new(7.2f, LawnY, 28.15f), yaw: 60);
        kit.Pots(new(-6.4f, LawnY, 11), yaw: -70);
        kit.BlossomTree(new(10.4f, LawnY, 13.4f), height: 6.4f);
        kit.BlossomTree(new(-10.6f, LawnY, 26.4f), height: 7.4f);
        kit.Tree(new(-10.6f, LawnY, 13.6f), height: 5.4f);
        kit.Rock(new(6.6f, LawnY, 10.2f), size: 1.8f);
        kit.Bushes(LawnY, (-4.6f, 27.8f), (4.2f, 9.4f), (-4.2f, 9.2f), (11.6f, 18.6f), (-9.6f, 18.6f));
        kit.Meadow(LawnY, (-5, 13), (8, 12), (-6.6f, 25), (4.6f, 23));
    }

    /// <summary>Introduction: the crate stands right beside its plate.</summary>
    static SceneObject BuildFirstPlate(AreaBuilder area)
    {
        var kit = area.Kit;
        var grille = area.KeepOpen(kit.Grille(new(0, YardY, FenceZ), width: 5.2f));
        var line = kit.GlowLine(grille, new(-1.7f, YardY, 15), new(-1.7f, YardY, 16), new(0, YardY, 16), new(0, YardY, 17.1f));
        kit.Plate(new(-1.7f, YardY, 14.2f), mass: 8, line).Named("FirstPlate");
        area.Crate(new(1.8f, YardY, 14), size: 0.75f, yaw: 12);
        // Well clear of the fence, or a crate that is carried along it would get stuck between the two.
        kit.Plaque(new(3.7f, YardY, 14.2f), "Level.Text.Plate", yaw: 25);
        return grille;
    }

    /// <summary>Challenge: the crate lies on a high plinth, and its plate on a small isle beyond the edge.</summary>
    static void BuildFarPlate(AreaBuilder area, SceneObject doorLock)
    {
        var kit = area.Kit;
        kit.Ledge(new(5.6f, LawnY, 21), width: 1.5f, depth: 1.5f, height: 2.1f);
        area.Crate(new(5.6f, LawnY + 2.1f, 21), size: 0.75f, yaw: -20).Named("HighCrate");

        kit.Floor(new(-7.9f, YardY, SidePathZ), width: 10.4f, depth: 3);
        kit.Isle(new(-17.8f, LawnY, SidePathZ), width: 4.4f, depth: 6.6f);
        var plate = new Vector3(-18.4f, YardY - 0.05f, SidePathZ);
        var line = kit.GlowLine(doorLock, new(-17.6f, YardY, SidePathZ), new(-2.6f, YardY, SidePathZ), new(-2.6f, YardY, 27.9f));
        kit.Plate(plate, mass: 8, line).Named("FarPlate");

        // The niche catches a crate that is pushed too far, and drops it on the plate.
        kit.Wall(plate - Vector3.UnitX * 1.1f, width: 2.8f, height: 3, yaw: 90);
        foreach (var side in Kit.Sides)
        {
            kit.Wall(plate + new Vector3(-0.4f, 0, side * 1.3f), width: 1.4f, height: 3);
            kit.Lantern(new(-17.2f, LawnY, SidePathZ + side * 2.2f));
            kit.Lantern(new(-12.6f, LawnY, SidePathZ + side * 2));
        }
        area.Marker("HighCrateView", new(-3.6f, YardY, SidePathZ));
        area.Marker("EdgeByFarPlate", new(-12.2f, YardY, SidePathZ));
    }
}
