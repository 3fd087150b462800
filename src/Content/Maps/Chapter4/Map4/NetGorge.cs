/*
 * Builds three areas around one chain: a toad throws a rock, a net sends it back at the heart of a
 * cracked wall, and the broken wall frees the way and puts the toad to sleep. Toad, Wall and the
 * net must be made in that order, as each is handed to the next. The areas differ in whom the toad
 * aims at, when it wakes and how the net is reached. Boulders and Cliffs only dress the gorge.
 */
using static Content.UndergrowthPieces;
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
        // The wall stands in the bridge's own kit and so takes its place and yaw. What comes back
        // is the point the net below aims at, not the wall itself.
        var wall = Wall(area, area.EndAtBridge(new(0, 0, 19.4f), yaw: 15, rise: -2), toad);
        kit.Net(new(-4, 0, 10), yaw: -6, wall);
        kit.NetStand(new(-3.7f, 0, 7.2f));
        // The toad's sleep stands for "solved": the fallen wall causes it, so talk and hint end
        // without watching the wall.
        kit.Talk(new(0, 1, 2), size: new(16, 4, 8), "VO_P0001_Nets", when: () => !toad.IsIn("Asleep"), about: "Net");
        area.Hint("VO_P0001_HintStandBehindNet", afterSeconds: 35, when: () => !toad.IsIn("Asleep"), about: "Stand");

        // Behind the waterfall, where it shows from beside the charger.
        kit.Charger(new(6, 0, 6), SpiritType.Fire);
        kit.Waterfall(new(13.6f, 9, 16), yaw: 90, width: 3.6f);
        kit.SecretTarget(new(12.2f, 1.6f, 16.3f), id: 1, yaw: 25);
        area.Marker("SecretView", new(7.4f, 0, 4));
        Boulders(kit, new(5, 0, 15.5f));
        Cliffs(kit, length: 30);
    }

    /// <summary>The only net drifts on an isle, which a gong calls in. The toad wakes when the Pipers have fallen.</summary>
    public static void DriftingNet(AreaBuilder area)
    {
        var kit = area.Kit;
        area.SetEntry(new(0, 2, 3), new(12, 6, 6));
        kit.Isle(new(0, -0.08f, 5), width: 20, depth: 16);
        kit.Isle(new(-5, -0.08f, 17), width: 11, depth: 18);
        kit.Floor(new(-2.5f, 0, 12.5f), width: 2.2f, depth: 24.6f, yaw: -11.3f);
        // It starts asleep, because the fight below is what wakes it.
        var toad = Toad(kit, new(6, 0, 31), RockAim.Player, range: 24, isAwake: false);
        var wall = Wall(area, area.EndAtBridge(new(-5, 0, 25), yaw: -20, rise: -2), toad);
        var isle = area.KeepOpen(kit.MovingIsle(new(9, 8, 23), to: new(5, -0.3f, 15.4f), width: 6, depth: 4, area.Map, seconds: 4));
        // A kit rooted in the isle places the net in the isle's space, so it travels along. Built
        // with the area's kit it would stay behind.
        new Kit(isle, kit.Palette).Net(new(0, 0, -0.8f), yaw: 0, wall);
        kit.NetStand(new(4.8f, 0, 11));
        // Cover from the shooters on the next isle, for whoever waits here before they are beaten.
        kit.StoneHead(new(2.7f, -0.08f, 11.9f), radius: 1.15f, yaw: 35);

        // The middle points lie 0.08 higher than the ends, because the line crosses the paved path
        // there, and paving lies at 0 while the isles lie at -0.08.
        var line = kit.GlowLine(isle, new(-7.4f, -0.06f, 13.2f), new(-4, 0.02f, 11), new(-0.4f, 0.02f, 10.2f), new(3.6f, -0.06f, 10.2f));
        area.KeepSolved(kit.Gong(new(-8.2f, 0, 14), yaw: -50, SpiritType.Wind, line));
        kit.Charger(new(-6, 0, 6.4f), SpiritType.Wind, "WindCharger");
        kit.Charger(new(5, 0, 4), SpiritType.Earth, "EarthCharger");
        // The toad takes the place of a lock here: winning the fight switches it on.
        var fight = area.Fight(toad,
            new Foe(MobSpecies.Piper, SpiritType.Wind, new(-6.5f, 0, 20)) { Drops = SpiritType.Earth, Revives = true },
            new Foe(MobSpecies.Clapper, SpiritType.Earth, new(-5, 0, 23)) { Patrol = [new(-7.6f, 0, 16.5f), new(-5, 0, 23)] },
            new Foe(MobSpecies.Top, SpiritType.Wind, new(-7.4f, 0, 23.4f)));
        // The player may win the fight or call the isle first, so the hints split the cases: net
        // near but fight open, fight won but net far, and both done. While neither is done, all
        // three keep quiet.
        area.Hint("VO_P0001_HintWakeToad", afterSeconds: 15, when: () => !fight.IsWon && isle.IsIn("Near"), about: "RockThrower");
        area.Hint("VO_P0001_HintCallNet", afterSeconds: 25, when: () => fight.IsWon && isle.IsIn("Far"), about: "Gong");
        area.Hint("VO_P0001_HintStandBehindNet", afterSeconds: 25, when: () => isle.IsIn("Near") && !toad.IsIn("Asleep"), about: "Stand");

        kit.Patch(new(-8.4f, 0, 20), radius: 1.5f, Fern);
        kit.Patch(new(-1.2f, 0, 16.5f), radius: 1, Fern, Flowers);
        kit.Waterfall(new(-14.6f, 9, 24), yaw: -70, width: 3.4f);
        Cliffs(kit, length: 30);
    }

    /// <summary>The last toad aims only at the partner, so it is she who must wait behind the net.</summary>
    public static void PartnersNet(AreaBuilder area)
    {
        var kit = area.Kit;
        area.SetEntry(new(0, 2, 3), new(12, 6, 6));
        kit.Isle(new(0, -0.08f, 9), width: 20, depth: 24);
        kit.Floor(new(0, 0, 9), width: 2.2f, depth: 21);
        var toad = Toad(kit, new(7, 0, 28), RockAim.Partner, range: 19.5f);
        // The exit is put together by hand, because the goal lies in this same area beyond the
        // bridge. The bridge runs from z 20 to 34, just onto the mound, whose edge is at 41.6 -
        // 8.6 = 33.
        var exit = kit.Within("Exit", new(0, 0, 20));
        exit.Gate(default, width: 5.4f, height: 4.6f);
        exit.Bridge(default, new(0, 0, 14), width: 2.6f, arch: 0);
        kit.Net(new(4.5f, 0, 13), yaw: 9, Wall(area, exit, toad));
        // The seal lies 3 in front of the net, on the side away from the toad, so that she can be
        // set where its rocks will meet the net.
        kit.Seal(new(4, 0, 10));
        kit.Talk(new(0, 1, 4), size: new(18, 4, 8), "VO_P0001_ToadStares", when: () => !toad.IsIn("Asleep"), about: "RockThrower");
        area.Hint("VO_P0001_HintSetBehindNet", afterSeconds: 35, when: () => !toad.IsIn("Asleep"), about: "Net");
        kit.Charger(new(-4.4f, 0, 10), SpiritType.Earth);
        Boulders(kit, new(-5.6f, 0, 16));
        area.SecretInStump(new(-2.9f, -0.08f, 46.2f), yaw: -14, id: 2);

        kit.Mound(new(0, -0.08f, 41.6f), radius: 8.6f);
        kit.Terrace(new(0, 0, 42), radius: 4);
        kit.Border(new(0, 0, 41.6f), radius: 7.4f, fromYaw: -20, toYaw: 160, Fern, Fern, Flowers);
        // The gap from 160 to 200 lets the bridge in. The one from 295 to 340 keeps the stump in
        // view, which stands at about yaw 328 from the middle.
        kit.Border(new(0, 0, 41.6f), radius: 7.4f, fromYaw: 200, toYaw: 295, Fern, Fern, Flowers);
        area.EndAtGoal(new(0, 0, 42));

        // The gorge ends at its greatest fall.
        foreach (var x in (float[])[-15, -5, 5, 15]) kit.Crag(new(x, MathF.Abs(x) < 10 ? 14 : 18, 68 - MathF.Abs(x) * 0.7f), radius: 7);
        kit.Waterfall(new(0, 15, 59), yaw: 0, width: 9);
        kit.Waterfall(new(-14.6f, 9, 16), yaw: -70, width: 2.6f);
        Cliffs(kit, length: 44);
    }

    static SceneObject Toad(Kit kit, Vector3 at, RockAim aim, float range, bool isAwake = true)
    {
        // The toad brings its own small isle, so it can be placed out over the gorge.
        kit.Isle(at + Vector3.UnitZ * 0.5f, width: 5.4f, depth: 5.4f);
        return kit.RockThrower(at, yaw: 0, aim, range, isAwake);
    }

    /// <summary>Bars the exit's bridge. Its fall puts the toad to sleep. Returns the point to return rocks at.</summary>
    static Transform Wall(AreaBuilder area, Kit exit, SceneObject toad)
    {
        var wall = area.KeepOpen(exit.CrackedWall(TempleAreaPieces.Barrier, yaw: 0, width: 6, height: 4));
        // "On" is the broken state. The toad is stopped through this watch and not by the rock's
        // hit, so whatever turns the wall on will silence it.
        area.WhenSolved(() => wall.IsIn("On"), Kit.SendEventTo(Kit.Deactivate, toad));
        // The piece must have a child named "Heart": the exclamation mark only quiets the compiler
        // and checks nothing.
        return wall.Transform.Find("Heart")!;
    }

    static void Boulders(Kit kit, Vector3 at)
    {
        kit.Rock(at, size: 2.4f);
        kit.Rock(at + new Vector3(-1.4f, 0, 1.2f), size: 1.3f);
        kit.Patch(at, radius: 2.4f, Fern, Fern, Flowers);
    }

    static void Cliffs(Kit kit, float length)
    {
        // Steps of 8 up to and including the length: 30 gives crags at 0, 8, 16 and 24, and 44
        // goes on to 40. The arch needs a step at exactly 24, so a length below that drops it.
        for (var z = 0; z <= length; z += 8)
        {
            // Remainders vary the crags without chance, so the gorge looks the same on each build.
            // At z 8 and a side of 1, x is 18 + 2 = 20 and the height 10 + 1 * 1.5 = 11.5.
            foreach (var side in Kit.Sides) kit.Crag(new(side * (18 + z % 3), 10 + (z + side * 3) % 5 * 1.5f, z), radius: 5.4f);
            if (z == 24) kit.RootArch(new(0, 6, z), width: 34, height: 9);
        }
        foreach (var side in Kit.Sides)
            kit.Border(new(side * -4, 0, 6), radius: 11.6f, fromYaw: side * 90 - 27, toYaw: side * 90 + 27, Fern, Fern, Flowers);
    }
}
