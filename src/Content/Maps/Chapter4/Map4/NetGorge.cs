using static Game.Spirit;

namespace Content;

/// <summary>The three stretches of the gorge.</summary>
static class NetGorge
{
    /// <summary>The player stands behind a net, and the returned rock breaks the wall.</summary>
    public static void FirstNet(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 8), width: 18, depth: 25);
        kit.Floor(new(0, 0, 8), width: 2.2f, depth: 22);
        var toad = Toad(kit, new(-6, 0, 28), RockAim.Player, range: 22);
        var wall = Wall(area, area.EndAtBridge(new(0, 0, 19.4f), yaw: 15, rise: -2), toad);
        kit.Net(new(-4, 0, 10), yaw: -6, wall);
        Stand(area, new(-3.7f, 0, 7.2f));
        kit.Remark(new(0, 1, 2), size: new(16, 4, 8), "VO_P0001_Nets");

        kit.Charger(new(5, 0, 5), SpiritType.Fire);
        kit.Stupa(new(6, -0.08f, 12), radius: 1.4f);
        kit.SecretTarget(new(6.6f, 1.4f, 14), id: 1, yaw: 130);
        area.Marker("SecretView", new(2.6f, 0, 17.4f));
        Cliffs(kit, length: 30);
    }

    /// <summary>The only net drifts on an isle, which a gong calls in. The toad wakes when the Pipers have fallen.</summary>
    public static void DriftingNet(AreaBuilder area)
    {
        var kit = area.Kit;
        area.SetEntry(new(0, 2, 3), new(12, 6, 6));
        kit.Isle(new(0, -0.08f, 5), width: 20, depth: 16);
        kit.Isle(new(-5, -0.08f, 17), width: 11, depth: 18);
        kit.Floor(new(-4, 0, 14), width: 2.2f, depth: 20);
        var toad = Toad(kit, new(6, 0, 31), RockAim.Player, range: 24, isAwake: false);
        var wall = Wall(area, area.EndAtBridge(new(-5, 0, 25), yaw: -20, rise: -2), toad);
        var isle = area.KeepOpen(kit.MovingIsle(new(9, 8, 23), to: new(5, -0.3f, 15.4f), width: 6, depth: 4, area.Map, seconds: 4));
        new Kit(isle, kit.Palette).Net(new(0, 0, -0.8f), yaw: 0, wall);
        Stand(area, new(4.8f, 0, 11));

        var hint = kit.Hint(new(0, 1, 10), size: new(22, 6, 26), "VO_P0001_HintCallNet", afterSeconds: 60);
        kit.Gong(new(-8.2f, 0, 14), yaw: -50, SpiritType.Wind, isle, hint);
        kit.Charger(new(-3.4f, 0, 4), SpiritType.Wind, "WindCharger");
        kit.Charger(new(5, 0, 4), SpiritType.Earth, "EarthCharger");
        area.Fight(toad,
            new Foe(MobKind.Piper, SpiritType.Wind, new(-6.5f, 0, 20)),
            new Foe(MobKind.Piper, SpiritType.Earth, new(-3, 0, 21)));
        Cliffs(kit, length: 30);
    }

    /// <summary>The last toad aims only at the partner, so it is she who must wait behind the net.</summary>
    public static void PartnersNet(AreaBuilder area)
    {
        var kit = area.Kit;
        area.SetEntry(new(0, 2, 3), new(12, 6, 6));
        kit.Isle(new(0, -0.08f, 9), width: 20, depth: 24);
        kit.Floor(new(0, 0, 9), width: 2.2f, depth: 21);
        var toad = Toad(kit, new(-7, 0, 28), RockAim.Partner, range: 19.5f);
        var exit = kit.Within("Exit", new(0, 0, 20));
        exit.Gate(default, width: 5.4f, height: 4.6f);
        exit.Bridge(default, new(0, 0, 14), width: 2.6f, arch: 0);
        kit.Net(new(-4.5f, 0, 13), yaw: -9, Wall(area, exit, toad));
        kit.Seal(new(-4, 0, 10));
        kit.Remark(new(0, 1, 4), size: new(18, 4, 8), "VO_P0001_ToadStares");
        kit.Charger(new(5.4f, 0, 12), SpiritType.Earth);
        // On the toad's back.
        kit.SecretTarget(new(-7, 2.6f, 30.9f), id: 2, yaw: -125);
        area.Marker("SecretView", new(-1, 0, 37));

        kit.Mound(new(0, -0.08f, 41), radius: 8);
        kit.Terrace(new(0, 0, 42), radius: 4.4f);
        kit.StupaHill(new(0, 6, 62), radius: 6, tiers: 7);
        area.EndAtGoal(new(0, 0, 42));
        Cliffs(kit, length: 44);
    }

    static SceneObject Toad(Kit kit, Vector3 at, RockAim aim, float range, bool isAwake = true)
    {
        kit.Isle(at + Vector3.UnitZ * 0.5f, width: 5.4f, depth: 5.4f);
        return kit.RockThrower(at, yaw: 0, aim, range, isAwake);
    }

    /// <summary>Bars the exit's bridge, and puts the toad to sleep when it falls. Returns the point to return rocks at.</summary>
    static Transform Wall(AreaBuilder area, Kit exit, SceneObject toad) =>
        area.KeepOpen(exit.CrackedWall(new(0, 0, 2.4f), yaw: 0, width: 6, height: 4, area.Kit.Inverter(toad))).Transform.Find("Heart")!;

    /// <summary>A round floor that shows where a net shields the player.</summary>
    static void Stand(AreaBuilder area, Vector3 at) => area.Kit.Terrace(at + Vector3.UnitY * 0.01f, radius: 1.2f).Named("Stand");

    static void Cliffs(Kit kit, float length)
    {
        for (var z = 0; z <= length; z += 8)
        {
            foreach (var side in Kit.Sides) kit.Crag(new(side * (18 + z % 3), 10 + (z + side * 3) % 5 * 1.5f, z), radius: 5.4f);
            if (z % 16 == 8) kit.RootArch(new(0, 4, z), width: 30, height: 10, yaw: z % 3 * 8 - 8);
        }
        kit.Meadow(height: -0.08f, (-6, 2), (6, 1.5f), (3, 9), (-7, 7));
    }
}
