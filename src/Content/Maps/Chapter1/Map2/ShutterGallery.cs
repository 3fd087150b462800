using static Game.Spirit;

namespace Content;

/// <summary>One gong for each element: two behind timed shutters, one behind a shutter that a plate holds open.</summary>
static class ShutterGallery
{
    const float TowerHeight = 7;

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildNearIsle(kit);
        kit.Isle(new(0, -0.08f, 33.4f), width: 27, depth: 18);
        kit.Floor(new(0, 0, 31.6f), width: 4.6f, depth: 12);
        area.Tower(new(0, 0, 38.7f), width: 16, depth: 11, height: TowerHeight);

        var isle = area.Ferry(from: new(-20, 5, 30), to: new(0, 0, 20.6f), width: 7, depth: 5.6f,
            near: new(0, 0.02f, 15.4f), far: new(0, 0.02f, 25.8f));
        var locks = kit.Locks(new(0, 0, 15.6f), width: 10, isle, count: 3);
        kit.Gong(new(-8, 0, 28.4f), yaw: -12, SpiritType.Fire, locks[0]).Named("FireGong");
        kit.ShutterRow(new(-7.7f, 0, 26.8f), width: 2.4f, height: 2.6f, yaw: -12, "Calm");
        kit.Isle(new(-14.6f, 1.2f, 19.6f), width: 5.4f, depth: 5.4f);
        kit.Gong(new(-15.2f, 1.28f, 20.2f), yaw: -46, SpiritType.Earth, locks[1]).Named("EarthGong");
        kit.ShutterRow(new(-14.1f, 1.28f, 19.1f), width: 2.4f, height: 2.6f, yaw: -46, "Brisk");
        area.Marker("EarthGongView", new(-3, 0, 8.6f));
        var hint = kit.Hint(new(0, 1, 8), size: new(26, 4, 18), "VO_P0001_HintWindGong", afterSeconds: 75);
        kit.Gong(new(8, 0, 28.4f), yaw: 12, SpiritType.Wind, locks[2], hint).Named("WindGong");
        kit.Plate(new(8.6f, 0, 5), mass: 0, kit.Shutter(new(7.7f, 0, 26.8f), width: 3.4f, height: 2.6f, yaw: 12));

        area.EndAt(new(0, TowerHeight, 45.4f));
    }

    static void BuildNearIsle(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 7), width: 26, depth: 20);
        kit.Terrace(new(0, 0, 8), radius: 6.4f);
        kit.Charger(new(-4, 0, 11), SpiritType.Fire, "FireCharger");
        kit.Charger(new(0, 0, 12.6f), SpiritType.Earth, "EarthCharger");
        kit.Charger(new(4, 0, 11), SpiritType.Wind, "WindCharger");
        foreach (var side in Kit.Sides)
        {
            kit.Column(new(side * 4.4f, 0, 2), height: 4.6f, radius: 0.42f);
            kit.Tree(new(side * 10, -0.08f, 0.6f + side), height: 4.4f);
        }
        kit.Meadow(height: -0.08f, (-7.6f, 4), (9.6f, 9), (-9.4f, 11));
    }
}
