using static Game.Spirit.SpiritType;

namespace Content;

/// <summary>The three areas of <see cref="Chapter5Map2"/>. Mobs that drop a charger revive, so a wasted spirit comes back.</summary>
static class RelayRidge
{
    /// <summary>A zigzag. The first Top drops what beats the second.</summary>
    public static void BuildFoot(AreaBuilder area)
    {
        var kit = area.Kit;
        Vector3 near = new(7, 0, 16), far = new(-5, 1, 27);
        var bend = BuildKnoll(area, near).WithCrags(17, 60, 105, 20);
        var end = BuildKnoll(area, far).WithCrags(13, -60, -110);
        var start = BuildStart(area);
        start.Join(bend);
        bend.Join(end);
        kit.Tree(end.Rim(-150, inset: 1), height: 5);
        kit.Pennants(height: 6, start.Rim(-35), bend.Rim(140), bend.Rim(-5), end.Rim(-20));
        var exit = end.EndAtRidge(yaw: 30);
        kit.Talk(new(0, 1, 2), size: new(12, 4, 8), "VO_P0001_RelayRidge", when: () => exit.IsIn("Off"), about: "Charger");
        BuildRelay(area, exit,
            new Foe(MobSpecies.Top, Fire, near) { Drops = Earth, Revives = true },
            new Foe(MobSpecies.Top, Earth, far) { Patrol = [far + new Vector3(3, 0, -2), far + new Vector3(-3, 0, 2)] });
    }

    /// <summary>A ring of knolls round a spire. The mob on either side drops what beats one of the two beyond.</summary>
    public static void BuildCrest(AreaBuilder area)
    {
        var kit = area.Kit;
        Vector3 left = new(-11, 1, 15), right = new(11, 1, 15), far = new(0, 2, 28);
        var start = BuildStart(area);
        var end = BuildKnoll(area, far).WithCrags(12, 40, -85);
        kit.Basalt(new(-0.6f, -6, 15), height: 27, radius: 2);
        foreach (var center in (Vector3[])[left, right])
        {
            var side = MathF.Sign(center.X);
            var knoll = BuildKnoll(area, center).WithCrags(11, side * 70, side * 115);
            start.Join(knoll);
            knoll.Join(end);
            // From the spire, high above its waist.
            foreach (var yaw in (float[])[20, 165]) kit.Pennants(height: 4.5f, knoll.Rim(side * yaw), new(2.6f, 6, 15));
        }
        BuildRelay(area, end.EndAtRidge(yaw: -30, rise: 2.5f),
            // Each spirit that misses costs another fight for the next, so all four stand still until they notice the player.
            new Foe(MobSpecies.Top, Fire, left + Vector3.UnitZ) { Drops = Wind, Revives = true },
            new Foe(MobSpecies.Kite, Fire, right + Vector3.UnitZ) { Drops = Earth, Revives = true },
            new Foe(MobSpecies.Piper, Wind, far + new Vector3(-3.4f, 0, -1.6f)),
            new Foe(MobSpecies.Top, Earth, far));
        // At the foot of the spire, seen only by looking down from the far knoll's edge.
        kit.Waymarks(kit.SecretTarget(new(0, -1.2f, 17.2f), id: 1, yaw: 180), end.Rim(171, inset: 0.3f));
        area.Marker("SecretView", end.Rim(180, inset: 0.8f));
    }

    /// <summary>
    /// The gong wants strong Wind, but there is one charger: either Cart drops its twin. The gong raises the ridge to the arch and ends the
    /// fight; until then the Carts revive.
    /// </summary>
    public static void BuildPeak(AreaBuilder area)
    {
        var kit = area.Kit;
        Vector3 peak = new(2, 0, 21), needle = new(2, 0, 44);
        var plateau = new Plateau(area, peak, width: 22, depth: 19, GroundCovers.Snow).WithCrags(10, -62, 66, 105);
        BuildStart(area).Join(plateau);
        _ = new Plateau(area, needle, width: 15, depth: 14, GroundCovers.Snow);
        kit.NeedleEye(needle);
        kit.Pennants(height: 6, plateau.Rim(-130), plateau.Rim(-35), needle + new Vector3(-5, 4, -1));
        kit.Pennants(height: 6, plateau.Rim(135), plateau.Rim(35), needle + new Vector3(5, 4, -1));
        kit.Charger(peak + new Vector3(-7, 0, -4), Fire, "PeakCharger");
        var goal = area.EndAtGoal(needle, isLocked: true);
        var ridge = area.KeepOpen(kit.RisingRidge(peak + Vector3.UnitZ * 12.8f, length: 9, area.Map));

        var mobs = kit.ForChild(area.Mobs);
        MobSpawner[] spawners =
        [
            mobs.Spawner(new Foe(MobSpecies.Kite, Fire, peak + Vector3.UnitZ * 4)),
            .. Kit.Sides.Select(side =>
                mobs.Spawner(new Foe(MobSpecies.Cart, Fire, peak + new Vector3(side * 3, 0, 0)) { Drops = Wind, Revives = true })),
        ];
        area.WhenSolved(() => !ridge.IsIn("Off"), new CloseMobSpawner { MobSpawners = Array.ConvertAll(spawners, s => s.Object) });
        var gong = peak + new Vector3(-3.6f, 0, 6);
        kit.Charger(peak + new Vector3(-0.6f, 0, 2.6f), Wind, "WindCharger");
        kit.StrongGong(gong, yaw: -10, Wind, goal, kit.GlowLine(ridge, gong, gong + Vector3.UnitX * 3.6f, plateau.Rim(0)));
        area.Hint("VO_P0001_HintTwoDrops", afterSeconds: 25, () => ridge.IsIn("Off"), about: "Gong");
        // On the pole of pennants behind the gong.
        kit.SecretTarget(plateau.Rim(-35) + new Vector3(0, 2, -0.18f), id: 2);
        area.Marker("SecretView", peak + new Vector3(-5, 0, 1));
    }

    static void BuildRelay(AreaBuilder area, SceneObject exit, params Foe[] foes)
    {
        area.Fight(exit, foes);
        area.Hint("VO_P0001_HintRelay", afterSeconds: 45, () => exit.IsIn("Off"));
    }

    static Plateau BuildKnoll(AreaBuilder area, Vector3 center) =>
        new(area, center, width: 12, depth: 12, GroundCovers.Snow, squareness: 2.2f);

    static Plateau BuildStart(AreaBuilder area)
    {
        area.Kit.Charger(new(-3.2f, 0, 4), Fire);
        return BuildKnoll(area, Vector3.UnitZ * 2).WithCrags(9, -115, 125);
    }
}
