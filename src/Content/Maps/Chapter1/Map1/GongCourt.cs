using static Game.Spirit;

namespace Content;

/// <summary>Teaches spirits: one gong calls a ferry, one needs the right element and timing, one is hidden behind the player.</summary>
static class GongCourt
{
    const float TowerHeight = 8;

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildNearIsle(kit);
        BuildCrossing(area);
        BuildFarIsle(area);

        var shutter = area.KeepOpen(kit.Shutter(new(0, 0, 39.6f), width: 2.6f, height: 2));
        kit.FlankingWalls(new(0, 0, 39.6f), from: 1.5f, to: 11.5f, height: 2);
        var locks = kit.Locks(new(0, 0, 39.6f), width: 2.8f, shutter);
        BuildShutteredGong(kit, locks[0]);
        BuildHiddenGong(kit, locks[1]);

        area.EndAt(new(0, TowerHeight, 50));
    }

    static void BuildNearIsle(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 6.6f), width: 20, depth: 20);
        kit.Terrace(new(0, 0, 6.5f), radius: 5);
        kit.Charger(new(-3.4f, 0, 7.6f), SpiritType.Fire);
        kit.Remark(new(0, 1, 8), size: new(16, 4, 8), "VO_P0001_GongCourt");
        kit.Plaque(new(2.6f, 0, 5.6f), "Level.Text.Spirit", yaw: 22);
        kit.Tree(new(-7.4f, -0.08f, 2), height: 4.6f);
        kit.Rock(new(7.8f, -0.08f, 4), size: 1.8f);
        foreach (var side in Kit.Sides) kit.Lantern(new(side * 2.1f, 0, 1));
        kit.Meadow(height: -0.08f, (-6, 10), (6.6f, 8), (4, 1), (-5, -0.6f));
    }

    /// <summary>Introduction: a gong in plain view calls the ferry.</summary>
    static void BuildCrossing(AreaBuilder area)
    {
        var kit = area.Kit;
        var isle = area.Ferry(from: new(17, 4, 27), to: new(0, 0, 21.3f), width: 8, depth: 6,
            near: new(0, 0.02f, 16.1f), far: new(0, 0.02f, 26.5f));
        new Kit(isle, kit.Palette).Tree(new(-2.6f, 0, 0.6f), height: 3);
        kit.Gong(new(4.4f, 0, 27.8f), yaw: 10, element: null, isle).Named("CallingGong");
    }

    static void BuildFarIsle(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 35.4f), width: 25, depth: 20);
        kit.Floor(new(0, 0, 33.6f), width: 5, depth: 11.8f);
        area.Marker("FarIsle", new(0, 0, 29));
        foreach (var side in Kit.Sides) kit.Tree(new(side * 9.4f, -0.08f, 29.6f + side), height: 4.4f);
        area.Tower(new(0, 0, 43.7f), width: 15, depth: 11, height: TowerHeight);
    }

    /// <summary>Challenge: the gong needs an Earth spirit, shot while both shutters are open.</summary>
    static void BuildShutteredGong(Kit kit, SceneObject doorLock)
    {
        kit.Charger(new(-4.6f, 0, 31.6f), SpiritType.Earth, "EarthCharger");
        kit.Gong(new(9.2f, 0, 37), yaw: 40, SpiritType.Earth, doorLock).Named("ShutteredGong");
        kit.ShutterRow(new(7.6f, 0, 35.1f), width: 1.6f, height: 2.6f, yaw: 40, "Calm", "Brisk");
    }

    /// <summary>Twist: the gong stands behind a wall on the first isle, so the player has to look back.</summary>
    static void BuildHiddenGong(Kit kit, SceneObject doorLock)
    {
        kit.Wall(new(6.6f, 0, 11.8f), width: 3.4f, height: 3, yaw: -12);
        var hint = kit.Hint(new(0, 1, 33), size: new(25, 4, 13), "VO_P0001_HintHiddenGong");
        kit.Gong(new(6.8f, 0, 12.8f), yaw: 168, SpiritType.Earth, doorLock, hint).Named("HiddenGong");
    }
}
