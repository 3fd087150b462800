using static Game.Spirit;

namespace Content;

/// <summary>The only charger is Fire, and no gong takes Fire. Hoops change the element, so the puzzle is where to shoot from.</summary>
static class HoopGarden
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildGround(kit);
        kit.Charger(new(0, 0, 6.4f), SpiritType.Fire);
        kit.Remark(new(0, 1, 8), size: new(24, 4, 10), "VO_P0001_HoopGarden");

        var isle = area.Ferry(from: new(-22, 6, 36), to: new(0, 0, 27.4f), width: 7, depth: 5.8f,
            near: new(0, 0.02f, 22.2f), far: new(0, 0.02f, 32.6f));
        var locks = kit.Locks(new(0, 0, 22), width: 5, isle, count: 4);

        // Introduction: a straight shot through one hoop.
        kit.ChangingHoop(new(-5, 1.7f, 10), yaw: -28, SpiritType.Fire, SpiritType.Wind, radius: 0.9f);
        kit.Gong(new(-8.4f, 0, 16.4f), yaw: -28, SpiritType.Wind, locks[0]).Named("WindGong");
        area.Marker("WindGongView", new(-1.8f, 0, 4));
        // Challenge: the hoop hangs high, and lines up with its gong only from the platform.
        kit.Ledge(new(10, -0.08f, 4), width: 4, depth: 4, height: 1.28f);
        kit.Steps(new(5.9f, -0.08f, 4), width: 2.4f, height: 1.28f, yaw: 90, tread: 0.36f);
        kit.ChangingHoop(new(9.2f, 2.6f, 10.4f), yaw: -8, SpiritType.Fire, SpiritType.Earth, radius: 0.8f);
        var hint = kit.Hint(new(0, 1, 7), size: new(30, 6, 30), "VO_P0001_HintHoops", afterSeconds: 70);
        kit.Gong(new(8.4f, 0.5f, 16.6f), yaw: -8, SpiritType.Earth, locks[1], hint).Named("EarthGong");
        kit.Ledge(new(8.4f, -0.08f, 16.6f), width: 3.4f, depth: 1.6f, height: 0.58f);
        area.Marker("EarthGongView", new(10, 1.2f, 4));
        // Twist: two hoops in a row, and the gong stands behind the area's start.
        kit.ChangingHoop(new(4.4f, 1.7f, 1.4f), yaw: 158, SpiritType.Fire, SpiritType.Wind, radius: 0.9f);
        kit.ChangingHoop(new(6.2f, 1.7f, -3), yaw: 158, SpiritType.Wind, SpiritType.Earth, radius: 0.9f);
        kit.Gong(new(8.2f, 0, -7.4f), yaw: 158, SpiritType.Earth, locks[2]).Named("RearGong");
        area.Marker("RearGongView", new(2.2f, 0, 6.8f));

        // Behind the tall lantern tree, high up.
        kit.SecretTarget(new(-12.4f, 3.2f, 9.6f), id: 1, yaw: -70);
        area.Fight(locks[3], new Foe(MobKind.Kite, SpiritType.Fire, new(0, 0, 20.5f)) { Patrol = [new(-4, 0, 20.5f), new(4, 0, 20.5f)] });
        kit.Isle(new(0, -0.08f, 37), width: 15, depth: 11);
        area.EndAt(new(0, 0, 33));
    }

    static void BuildGround(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 7.4f), width: 30, depth: 34);
        kit.Terrace(new(0, 0, 7), radius: 5);
        kit.Floor(new(0, 0, 17.4f), width: 4.4f, depth: 10);
        kit.Garden(new(-7.6f, 0, 3.4f), width: 5, depth: 5.6f);
        kit.Pavilion(new(-8.6f, 0, -4), width: 3.6f, depth: 3.6f);
        foreach (var side in Kit.Sides) kit.Lantern(new(side * 2.3f - 1.4f, 0, -2.4f));
        kit.Tree(new(-12, -0.08f, 9), height: 5.6f);
        kit.Tree(new(12, -0.08f, 11.6f), height: 4.8f);
        kit.Tree(new(3.4f, -0.08f, -6), height: 4.4f);
        kit.Meadow(height: -0.08f, (-4.4f, -3), (5.6f, 9), (-10.4f, 13), (12, 3));
        kit.Petals(new(0, 0, 8), width: 20);
    }
}
