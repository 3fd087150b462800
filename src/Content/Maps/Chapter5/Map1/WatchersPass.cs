using static Game.Spirit;

namespace Content;

/// <summary>The three areas of <see cref="Chapter5Map1"/>.</summary>
static class WatchersPass
{
    const float WallZ = 16;

    static readonly Vector3 Seat = new(0, 0, 6);

    /// <summary>Look away, and the statue walks to its plate; look back, and it presses it.</summary>
    public static void BuildMouth(AreaBuilder area)
    {
        var kit = area.Kit;
        var plateau = new Plateau(area, new(0, 0, 10), width: 19, depth: 28).WithCrags(16, -28, 30, -70, 72, -115, 120, -150, 152);
        kit.Floor(new(0, 0, 9.4f), width: 4, depth: 23);
        foreach (var side in Kit.Sides)
            for (var i = 0; i < 3; i++) kit.Colossus(new(side * 6, 0, 6 + i * 6.4f), height: 5 + i * 1.6f, yaw: -side * 120);
        var hint = kit.Hint(new(0, 1, 10), size: new(20, 6, 28), "VO_P0001_HintLookAway", afterSeconds: 25);
        kit.Watcher(loops: false, new Watcher.Station(new(-3.4f, 0, 13)), kit.WatcherPlate(new(3, 0, 16), plateau.EndAtRidge(0), hint));
        kit.Remark(new(0, 1, 2), size: new(14, 4, 8), "VO_P0001_Watchers");
        kit.Charger(new(-3.2f, 0, 4), SpiritType.Wind);
        // Behind the shoulder of the first statue on the right.
        kit.SecretTarget(new(6.6f, 3.9f, 7.2f), id: 1, yaw: 160);
        area.Marker("SecretView", new(1, 0, 11));
    }

    /// <summary>The gong that the statue uncovers lies behind a wall, so she has to do the watching.</summary>
    public static void BuildBend(AreaBuilder area)
    {
        var kit = area.Kit;
        var plateau = BuildCourt(area, depth: 33, passageSide: 1).WithCrags(14, -50, 20, 62, -105, 110, -145, 148);
        var hint = kit.Hint(new(0, 1, 12), size: new(26, 6, 32), "VO_P0001_HintLetMeWatch", afterSeconds: 35);
        var niche = BuildNiche(kit, "Niche", x: 0, plateau.EndAtRidge(-20, rise: 2.5f), hint);
        var lamp = kit.Lamp(new(2.6f, 0, WallZ - 1.2f), height: 2);
        BuildSeat(kit, kit.Watcher(loops: false, kit.WatcherPlate(new(0, 0, 11.5f), niche, lamp)));
        kit.Charger(new(4, 0, 23), SpiritType.Fire);
    }

    /// <summary>Two plates for two gongs. A lever raises a shutter before her eyes, which lets the statue change plates.</summary>
    public static void BuildSaddle(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildCourt(area, depth: 38, passageSide: -1).WithCrags(19, 22, -24, 60, -112, 115, -150, 150);
        var goal = area.EndAtGoal(new(0, 0, 29), isLocked: true);
        var locks = kit.Locks(new(0, 0, 31), width: 3.4f, goal);
        kit.Gate(new(0, -0.08f, 31.6f), width: 3.4f, height: 3.8f);
        BuildSeat(kit, kit.Watcher(loops: true,
            kit.WatcherPlate(new(-2.6f, 0, 12), BuildNiche(kit, "LeftNiche", x: -2.6f, locks[0])),
            kit.WatcherPlate(new(2.6f, 0, 12), BuildNiche(kit, "RightNiche", x: 2.6f, locks[1]))));

        var blind = kit.Shutter(Seat + Vector3.UnitZ * 3.2f, width: 7, height: 2.6f, isTimed: true);
        var hint = kit.Hint(new(0, 1, 22), size: new(26, 6, 12), "VO_P0001_HintBlind", afterSeconds: 30);
        kit.Lever(new(5.6f, 0, 20), yaw: 130, kit.Inverter(blind), hint);
        kit.Charger(new(-4.6f, 0, 24.6f), SpiritType.Earth);
        // Above the wall, on the back of the statue's hat.
        kit.SecretTarget(new(6.4f, 8.4f, WallZ - 0.6f), id: 2, yaw: 160);
    }

    static void BuildSeat(Kit kit, SceneObject watcher) => kit.WatchSeat(Seat, watcher, kit.Lamp(Seat + new Vector3(-2.4f, 0, -0.6f)));

    /// <summary>A court, closed at the back by a wall that leaves a passage on one side.</summary>
    static Plateau BuildCourt(AreaBuilder area, float depth, int passageSide)
    {
        var kit = area.Kit;
        var plateau = new Plateau(area, new(0, 0, depth / 2 - 4), width: 25, depth);
        kit.Floor(new(0, 0, 1.4f), width: 4, depth: 6);
        kit.Floor(new(0, 0, 12), width: 9, depth: 4.4f);
        kit.Floor(new(0, 0, 22), width: 9, depth: 5);
        kit.Floor(new(passageSide * 8.6f, 0, WallZ), width: 2.4f, depth: 12);
        kit.Wall(new(passageSide * -3, 0, WallZ), width: 19, height: 4);
        kit.Gate(new(passageSide * 8.6f, 0, WallZ), width: 3.4f, height: 3.6f).Named("Passage");
        kit.Colossus(new(passageSide * -6.4f, 0, WallZ - 2.4f), height: 10, yaw: 180 - passageSide * 25);
        kit.Colossus(new(passageSide * 9, 0, 3.6f), height: 6, yaw: passageSide * -110);
        kit.Tree(new(passageSide * -8, -0.08f, 5), height: 4.6f);
        kit.Meadow(height: -0.08f, (-5, 3), (5, 7), (-7, 9), (7, 24), (-7, 23));
        return plateau;
    }

    /// <summary>A gong in the back of the wall. Returns the shutter that covers it.</summary>
    static SceneObject BuildNiche(Kit court, string name, float x, params SceneObject[] opens)
    {
        var kit = court.Within(name, new(x, 0, WallZ + 0.9f), yaw: 180);
        foreach (var side in Kit.Sides) kit.Wall(Vector3.UnitX * side * 1.8f, width: 1.4f, height: 3, yaw: 90);
        kit.Gong(default, yaw: 0, element: null, opens);
        return kit.Shutter(Vector3.UnitZ * -0.6f, width: 3.3f, height: 2.9f);
    }
}
