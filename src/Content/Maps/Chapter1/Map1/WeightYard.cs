namespace Content;

/// <summary>Teaches carrying: first the partner, then a crate beside its plate, a crate for a plate out of walking reach.</summary>
static class WeightYard
{
    /// <summary>Height of the yard, at the foot of the entrance stairs.</summary>
    const float YardY = -2.4f;

    /// <summary>Far enough from the gate for the partner, her seal and the plaque to be in view together.</summary>
    public static readonly Vector3 Start = new(0, 0, -4.6f);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildGround(area);
        Meeting.Build(kit);
        BuildFirstSeal(area);
        BuildFirstGong(kit);
        BuildFirstPlate(area);

        var door = area.KeepOpen(kit.Door(new(0, YardY, 29), width: 3.4f, height: 3.4f));
        var locks = kit.Locks(new(0, YardY, 29), width: 3.4f, door);
        BuildFarPlate(area, locks[0]);
        kit.Seal(new(0, YardY, 25), locks[1]);
        kit.Plaque(new(-2.7f, YardY, 25.2f), "Level.Text.Locks", yaw: -24);

        kit.SecretTarget(new(9.6f, YardY + 1.1f, 29.3f), id: 1, yaw: 180);
        kit.Bridge(new(0, YardY, 32.2f), new(0, 0, 44.5f), width: 2.6f, arch: 0.6f);
        area.EndAt(new(0, 0, 45));
    }

    static void BuildGround(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, -1.4f), width: 15, depth: 13);
        kit.Floor(new(0, 0, -0.4f), width: 5, depth: 10.4f);
        kit.Gate(new(0, 0, 3.6f), width: 5, height: 4.6f);
        kit.Steps(new(0, YardY, 8.8f), width: 4.6f, height: -YardY, yaw: 180);
        area.Marker("StairsFoot", new(0, YardY, 9.4f));
        kit.Tree(new(-5.4f, -0.08f, -2.4f), height: 5.2f);
        kit.Lantern(new(-3.2f, 0, 2.8f));
        kit.Lantern(new(3.2f, 0, 2.8f));
        kit.Grass(new(-4.4f, -0.08f, 0.6f), radius: 1.2f, tufts: 9);
        kit.Grass(new(5, -0.08f, -3), radius: 1.2f, tufts: 9);

        kit.Isle(new(0, YardY - 0.08f, 20), width: 28, depth: 26);
        kit.Floor(new(0, YardY, 20.4f), width: 5.4f, depth: 23);
        kit.FlankingWalls(new(0, YardY, 29), from: 2.3f, to: 11.5f, height: 2.8f);
        foreach (var side in Kit.Sides)
        {
            kit.Railing(new(side * 1.5f, YardY, 15), new(side * 13.9f, YardY, 15));
            for (var i = 0; i < 4; i++)
                kit.Column(new(side * 4.2f, YardY, 11 + i * 5.6f), height: 4.2f - i % 2, radius: 0.4f, isBroken: (i + side) % 3 != 0);
        }
        kit.Tree(new(10, YardY - 0.08f, 12), height: 5);
        kit.Tree(new(-9.4f, YardY - 0.08f, 25.4f), height: 4.4f);
        kit.Rock(new(-8.6f, YardY - 0.08f, 11.4f), size: 2.2f);
        kit.Meadow(height: YardY - 0.08f, (-6, 13), (6.4f, 10), (-6.6f, 18), (7, 26), (5.6f, 17));
    }

    /// <summary>The gate off the first isle opens only for the fetters, so nobody leaves without having carried her.</summary>
    static void BuildFirstSeal(AreaBuilder area)
    {
        const float GateZ = 3.6f;
        var kit = area.Kit;
        area.Area._PlayerStartPoint!.LocalPosition = Start;
        area.Area._PartnerStartPoint!.LocalPosition = new(1.75f, 0, -0.3f);
        area.Area._FettersStartPoint!.LocalPosition = new(0.75f, 0, -0.6f);
        kit.Seal(new(0, 0, 1.4f), area.KeepOpen(kit.Shutter(new(0, 0, GateZ), width: 4.6f, height: 1.1f))).Named("FirstSeal");
        kit.Plaque(new(-2.4f, 0, 0.2f), "Level.Text.Fetters", yaw: -28);
        foreach (var side in Kit.Sides) kit.Railing(new(side * 2.6f, 0, GateZ), new(side * 5.6f, 0, GateZ - 0.5f));
    }

    /// <summary>Optional: a gong near the start for trying out spirits. It raises a flag.</summary>
    static void BuildFirstGong(Kit kit)
    {
        kit.Charger(new(-3.6f, YardY, 9.6f), Spirit.SpiritType.Fire, "FirstCharger");
        kit.Gong(new(-6.6f, YardY, 13.6f), yaw: -26, element: null, kit.Flag(new(-8.4f, YardY, 14.2f))).Named("FirstGong");
    }

    /// <summary>Introduction: the crate stands right beside its plate.</summary>
    static void BuildFirstPlate(AreaBuilder area)
    {
        var kit = area.Kit;
        var shutter = area.KeepOpen(kit.Shutter(new(0, YardY, 15), width: 2.8f, height: 1.1f));
        kit.Plate(new(-1.8f, YardY, 12), mass: 8, shutter).Named("FirstPlate");
        area.Crate(new(1.9f, YardY, 11.6f), size: 0.75f, yaw: 12);
        kit.Plaque(new(3.1f, YardY, 13.8f), "Level.Text.Plate", yaw: 20);
    }

    /// <summary>Challenge: the crate lies on a high ledge, and its plate on a small isle beyond the edge.</summary>
    static void BuildFarPlate(AreaBuilder area, SceneObject doorLock)
    {
        var kit = area.Kit;
        kit.Ledge(new(9, YardY - 0.08f, 20.5f), width: 3.6f, depth: 3.6f, height: 2.6f);
        area.Crate(new(8.7f, YardY + 2.52f, 20.3f), size: 0.75f, yaw: -20).Named("HighCrate");
        kit.Isle(new(-17.9f, YardY - 1.6f, 20), width: 5.7f, depth: 7);
        kit.Floor(new(-18.4f, YardY - 1.57f, 20), width: 4, depth: 4.4f);
        kit.Plate(new(-18.4f, YardY - 1.54f, 20), mass: 8, doorLock).Named("FarPlate");
        // Backstop for a crate that is pushed too far.
        kit.Wall(new(-20.3f, YardY - 1.6f, 20), width: 4.4f, height: 2, yaw: 90);
        foreach (var side in Kit.Sides)
        {
            kit.Lantern(new(-17, YardY - 1.6f, 20 + side * 2.6f));
            kit.Lantern(new(-11.6f, YardY, 20 + side * 1.9f));
            kit.Railing(new(-12.4f, YardY, 20 + side * 2.2f), new(-11, YardY, 20 + side * 6));
        }
        kit.Floor(new(-7.6f, YardY, 20), width: 10, depth: 3);
        area.Marker("HighCrateView", new(-5, YardY, 20));
        area.Marker("EdgeByFarPlate", new(-12.2f, YardY, 20));
        kit.Chain(new(-16, YardY - 1.9f, 20), new(-12.8f, YardY - 0.7f, 20), sag: 0.6f, size: 0.3f);
    }
}
