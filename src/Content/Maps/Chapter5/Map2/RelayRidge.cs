using static Game.Spirit.SpiritType;

namespace Content;

/// <summary>The three areas of <see cref="Chapter5Map2"/>. Mobs that drop a charger revive, so a wasted spirit comes back.</summary>
static class RelayRidge
{
    const float KnollSize = 12;

    static readonly Vector3 Start = new(0, 0, 2);

    /// <summary>The first Top drops what beats the second.</summary>
    public static void BuildFoot(AreaBuilder area)
    {
        Vector3 near = new(7, 0, 16), far = new(-5, 0, 26);
        var end = BuildZigzag(area, near, far);
        area.Kit.Remark(new(0, 1, 2), size: new(12, 4, 8), "VO_P0001_RelayRidge");
        area.Fight(end.EndAtRidge(yaw: 30),
            new Foe(MobKind.Top, Fire, near) { Drops = Earth, Revives = true },
            new Foe(MobKind.Top, Earth, far + new Vector3(3, 0, -2.5f)));
        // Under the first stretch of the crest.
        area.Kit.SecretTarget(new(6.2f, -0.9f, 7.6f), id: 1, yaw: -110);
        area.Marker("SecretView", new(4.4f, 0, 3));
    }

    /// <summary>A relay of three.</summary>
    public static void BuildCrest(AreaBuilder area)
    {
        Vector3 near = new(-9, 0, 17), far = new(4, 0, 26);
        area.Fight(BuildZigzag(area, near, far).EndAtRidge(yaw: -30, rise: 2.5f),
            new Foe(MobKind.Cart, Fire, near) { Drops = Wind, Revives = true },
            new Foe(MobKind.Kite, Wind, (near + far) / 2) { Drops = Earth, Revives = true },
            new Foe(MobKind.Top, Earth, far + Vector3.UnitZ * 2));
    }

    /// <summary>
    /// The gong wants strong Wind, so the drops of both Carts must lie at the same time. They revive until it has sounded.
    /// </summary>
    public static void BuildPeak(AreaBuilder area)
    {
        var kit = area.Kit;
        var peak = new Vector3(3, 0, 22);
        BuildStart(area);
        new Plateau(area, peak, width: 22, depth: 21).WithCrags(24, 15, -25, 50, -70, 95);
        kit.Ridge(Start + new Vector3(0.4f, 0, 3), peak - new Vector3(0.8f, 0, 6), width: 4);
        kit.Terrace(peak, radius: 6);
        kit.Mast(peak + new Vector3(-8, 0, -3), height: 16);
        var goal = area.EndAtGoal(peak + new Vector3(4.4f, 0, 4.4f), yaw: 20, isLocked: true);

        var mobs = kit.ForChild(area.Mobs);
        SceneObject[] spawners =
        [
            mobs.Spawner(new Foe(MobKind.Kite, Fire, peak + Vector3.UnitZ * 3)).Object,
            .. Kit.Sides.Select(side =>
                mobs.Spawner(new Foe(MobKind.Cart, Fire, peak + new Vector3(side * 3, 0, -1)) { Drops = Wind, Revives = true }).Object),
        ];
        var truce = kit.Graph(m =>
        {
            m.State("Fight").On(Kit.Activate, "Won");
            m.State("Won", new CloseMobSpawner { MobSpawners = spawners });
        }, "Truce");
        var hint = kit.Hint(peak / 2, size: new(30, 8, 40), "VO_P0001_HintTwoDrops", afterSeconds: 40);
        kit.StrongGong(peak + new Vector3(-2, 0, 6.4f), yaw: 0, Wind, goal, truce, hint);
        // In the fork of the mast.
        kit.SecretTarget(peak + new Vector3(-6.6f, 12, -3), id: 2, yaw: -20);
    }

    static void BuildStart(AreaBuilder area)
    {
        new Plateau(area, Start, KnollSize, KnollSize).WithCrags(9, -110, 125);
        area.Kit.Terrace(Start, radius: 3);
        area.Kit.Charger(new(-3.2f, 0, 4), Fire);
    }

    /// <summary>Three knolls, joined by ridges. Returns the last.</summary>
    static Plateau BuildZigzag(AreaBuilder area, Vector3 near, Vector3 far)
    {
        var kit = area.Kit;
        var side = MathF.Sign(near.X);
        BuildStart(area);
        new Plateau(area, near, KnollSize, KnollSize).WithCrags(17, side * 60, side * 105, side * 20);
        var end = new Plateau(area, far, KnollSize, KnollSize).WithCrags(13, side * -60, side * -110);
        kit.Tree(far + new Vector3(side * -3.6f, -0.08f, -3.4f), height: 5);
        foreach (var (from, to) in new[] { (Start, near), (near, far) })
        {
            var inset = (to - from).Normalized() * 3;
            kit.Ridge(from + inset, to - inset, width: 4);
            kit.Terrace(to, radius: 3);
        }
        return end;
    }
}
