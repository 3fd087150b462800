using static Game.Spirit;

namespace Content;

/// <summary>Warp stones lead from one rock needle to the next, and each needle has a view of a different gong.</summary>
static class Needles
{
    /// <summary>Z of the tower's top edge.</summary>
    const float EdgeZ = 4;

    static readonly Vector3 LowNeedle = new(-17, 3, 9);
    static readonly Vector3 HighNeedle = new(-15, 7, 27);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        foreach (var side in Kit.Sides)
        {
            kit.Railing(new(side * 1.4f, 0, EdgeZ), new(side * 7.6f, 0, EdgeZ));
            kit.Railing(new(side * 7.6f, 0, -5.6f), new(side * 7.6f, 0, EdgeZ));
            kit.Lantern(new(side * 2.2f, 0, EdgeZ - 0.7f));
        }
        BuildMiddleIsle(area);
        BuildNeedles(area);
        area.GoalCourt(new(0, 2, 41), pagodaWidth: 7, floors: 4);
    }

    static void BuildMiddleIsle(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, 0.72f, 24.5f), width: 22, depth: 17);
        kit.Floor(new(0, 0.8f, 24.4f), width: 5, depth: 13);
        kit.Tree(new(6.6f, 0.72f, 20), height: 4.8f);
        kit.Tree(new(-6, 0.72f, 29), height: 4.2f);
        // The first mob waits at the far end, so that the player sees it coming and has time to fetch a spirit.
        kit.Charger(new(3.4f, 0.72f, 21.6f), SpiritType.Fire, "IsleCharger");
        area.Fight(area.KeepOpen(kit.FoldingScreen(new(0, 0.8f, 32), width: 2.8f)),
            new Foe(MobKind.Clapper, SpiritType.Fire, new(0, 0.8f, 29.6f)));
        kit.Bridge(new(0, 0.8f, 32), new(0, 2, 42), width: 2.4f, arch: 0.6f);
        foreach (var side in Kit.Sides) kit.Railing(new(side * 1.5f, 0.8f, 31.4f), new(side * 7, 0.8f, 31.4f));
    }

    static void BuildNeedles(AreaBuilder area)
    {
        var kit = area.Kit;
        var isle = area.Ferry(from: new(14, 7, 14), to: new(0, 0.2f, 10), width: 7, depth: 5,
            near: new(0, 0.02f, 4), far: new(0, 0.82f, 16.4f));
        var shutter = area.KeepOpen(kit.Shutter(new(0, 0.8f, 31.4f), width: 2.8f, height: 1.5f));
        var locks = kit.Locks(new(0, 0.8f, 31.4f), width: 2.8f, shutter);
        // The bell event raises two pairs of flags.
        SceneObject[] Flags(float x, float z) => Array.ConvertAll(Kit.Sides, side => kit.Flag(new(side * x, 0.8f, z), height: 4.4f));
        area.BellEvent(new(0, 0.8f, 24), locks[0], Flags(x: 4.6f, z: 29.5f), Flags(x: 6.6f, z: 29.1f));

        kit.WarpStone(new(-5, 0, 1), to: LowNeedle + new Vector3(0.8f, 0, -0.8f), arrivalYaw: 50);
        kit.Isle(LowNeedle - new Vector3(0, 0.08f, 0), width: 7, depth: 7);
        kit.Charger(LowNeedle + new Vector3(1.6f, 0, 1.6f), SpiritType.Fire);
        kit.WarpStone(LowNeedle + new Vector3(-1.8f, 0, 1), to: HighNeedle + new Vector3(0.6f, 0, -0.6f), arrivalYaw: 130)
            .Named("SecondStone");
        // The wall hides this gong from the tower.
        kit.Wall(new(-4.4f, 0.8f, 19.4f), width: 3.4f, height: 2.8f, yaw: 80);
        kit.Gong(new(-5.4f, 0.8f, 19.2f), yaw: 80, element: null, isle).Named("CallingGong");

        kit.Isle(HighNeedle - new Vector3(0, 0.08f, 0), width: 7, depth: 7);
        kit.Charger(HighNeedle + new Vector3(-1.4f, 0, -1.6f), SpiritType.Fire, "HighCharger");
        kit.WarpStone(HighNeedle + new Vector3(-1.6f, 0, 1.4f), to: new(-3, 0, 0), arrivalYaw: 20).Named("StoneBack");
        kit.SecretTarget(LowNeedle + new Vector3(0.2f, -1.2f, 3.7f), id: 2, yaw: 180);
        area.Marker("SecretView", HighNeedle + new Vector3(-0.4f, 0, -2.4f));
        // Just below the tower's edge, visible only from the second needle.
        kit.Ledge(new(4.4f, -5.6f, 6), width: 3.6f, depth: 2.6f, height: 0.4f);
        kit.Gong(new(4.4f, -5.2f, 6), yaw: 150, element: null, locks[1]).Named("LowGong");
    }
}
