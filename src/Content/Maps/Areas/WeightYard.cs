namespace Content;

/// <summary>Weight opens ways: a crate beside its plate, then a plate that no foot can reach, and in the end the fetters themselves.</summary>
static class WeightYard
{
    /// <summary>The yard lies at the foot of the stairs on which one arrives.</summary>
    const float Yard = -2.4f;

    public static void Build(Site site)
    {
        var kit = site.Kit;
        BuildGround(kit);
        BuildFirstGong(kit);
        BuildFirstPlate(site);

        var door = site.Way(kit.Door(new(0, Yard, 29), 3.4f, 3.4f));
        var locks = kit.Locks(new(0, Yard, 29), 3.4f, door);
        BuildFarPlate(site, locks[0]);
        kit.Seal(new(0, Yard, 25), locks[1]);
        kit.Plaque(new(2.6f, Yard, 23.4f), "Level.Text.Fetters", 20);

        kit.SecretTarget(new(9.6f, Yard + 1.1f, 29.3f), 1, 180);
        site.PlaceMobs(new(0, Yard, 20));
        kit.Bridge(new(0, Yard, 32.2f), new(0, 0, 44.5f), 2.6f, 0.6f);
        site.LeadsTo(new(0, 0, 45));
    }

    static void BuildGround(Kit kit)
    {
        kit.Isle(new(0, -0.08f, -1.4f), 15, 13);
        kit.Floor(new(0, 0, 0.6f), 5, 8.4f);
        kit.Gate(new(0, 0, 3.6f), 5, 4.6f);
        kit.Steps(new(0, Yard, 8.8f), 4.6f, -Yard, yaw: 180);
        kit.Tree(new(-5.4f, -0.08f, -2.4f), 5.2f);
        kit.Lantern(new(-3.2f, 0, 3.4f));
        kit.Lantern(new(3.2f, 0, 3.4f));
        kit.Grass(new(-4.4f, -0.08f, 0.6f), 1.2f, 9);
        kit.Grass(new(5, -0.08f, -3), 1.2f, 9);

        kit.Isle(new(0, Yard - 0.08f, 20), 28, 26);
        kit.Floor(new(0, Yard, 20.4f), 5.4f, 23);
        kit.Flank(new(0, Yard, 29), 2.3f, 11.5f, 2.8f);
        foreach (var side in Kit.Sides)
        {
            kit.Railing(new(side * 1.5f, Yard, 15), new(side * 13.9f, Yard, 15));
            for (var i = 0; i < 4; i++) kit.Column(new(side * 4.2f, Yard, 11 + i * 5.6f), 4.2f - i % 2, 0.4f, isBroken: (i + side) % 3 != 0);
        }
        kit.Tree(new(10, Yard - 0.08f, 12), 5);
        kit.Tree(new(-9.4f, Yard - 0.08f, 25.4f), 4.4f);
        kit.Rock(new(-8.6f, Yard - 0.08f, 11.4f), 2.2f);
        kit.Meadow(Yard - 0.08f, (-6, 13), (6.4f, 10), (-6.6f, 18), (7, 26), (5.6f, 17));
    }

    /// <summary>Asks for nothing: where one arrives, a spirit can be tried out, and a flag goes up for it.</summary>
    static void BuildFirstGong(Kit kit)
    {
        kit.Charger(new(-2.9f, 0, 2), Spirit.SpiritType.Fire, "FirstCharger");
        kit.Gong(new(-6.6f, Yard, 13.6f), -26, null, kit.Flag(new(-8.4f, Yard, 14.2f))).Name = "FirstGong";
    }

    /// <summary>Shown: what stands beside the plate belongs on it.</summary>
    static void BuildFirstPlate(Site site)
    {
        var kit = site.Kit;
        var shutter = site.Way(kit.Shutter(new(0, Yard, 15), 2.8f, 1.1f));
        kit.Plate(new(-1.8f, Yard, 12), 8, shutter);
        site.Crate(new(1.9f, Yard, 11.6f), 0.75f, turn: 12);
        kit.Plaque(new(3.9f, Yard, 10.6f), "Level.Text.Plate", 32);
    }

    /// <summary>Asked for: the crate lies high, and its plate on a shard beyond the edge.</summary>
    static void BuildFarPlate(Site site, SceneObject key)
    {
        var kit = site.Kit;
        kit.Ledge(new(9, Yard - 0.08f, 20.5f), 3.6f, 3.6f, 2.6f);
        site.Crate(new(8.7f, Yard + 2.52f, 20.3f), 0.75f, turn: -20).Name = "HighCrate";
        kit.Isle(new(-17.9f, Yard - 1.6f, 20), 5.7f, 7);
        kit.Floor(new(-18.4f, Yard - 1.57f, 20), 4, 4.4f);
        kit.Plate(new(-18.4f, Yard - 1.54f, 20), 8, key);
        // What is pushed too far stops here.
        kit.Wall(new(-20.3f, Yard - 1.6f, 20), 4.4f, 2, 90);
        foreach (var side in Kit.Sides)
        {
            kit.Lantern(new(-17, Yard - 1.6f, 20 + side * 2.6f));
            kit.Lantern(new(-11.6f, Yard, 20 + side * 1.9f));
            kit.Railing(new(-12.4f, Yard, 20 + side * 2.2f), new(-11, Yard, 20 + side * 6));
        }
        kit.Floor(new(-7.6f, Yard, 20), 10, 3);
        kit.Chain(new(-16, Yard - 1.9f, 20), new(-12.8f, Yard - 0.7f, 20), 0.6f, 0.3f);
    }
}
