using static Game.Spirit;

namespace Content;

/// <summary>Recap at sunset: a warp stone, a lever, a gong and a bell event together call the ferry to the goal.</summary>
static class LastLight
{
    static readonly Vector3 Needle = new(16, 4, 16);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 8), width: 25, depth: 24);
        kit.Terrace(new(0, 0, 8), radius: 6);
        kit.Tree(new(-9, -0.08f, 4), height: 5.4f);
        kit.Tree(new(9, -0.08f, 11), height: 4.4f);
        foreach (var side in Kit.Sides) kit.Column(new(side * 4.6f, 0, 1.4f), height: 4.4f, radius: 0.42f);
        kit.Petals(new(0, 0, 10), width: 20);
        kit.Remark(new(0, 1, 6), size: new(20, 4, 8), "VO_P0001_LastLight");

        var isle = area.Ferry(from: new(-20, 8, 34), to: new(0, 0.3f, 25), width: 8, depth: 6.4f,
            near: new(0, 0.02f, 18.6f), far: new(0, 1.02f, 31.6f));
        var locks = kit.Locks(new(0, 0, 17), width: 5, isle);

        kit.Charger(new(-4.4f, 0, 10), SpiritType.Wind);
        // A shutter hides the gong until the lever on the needle is pulled.
        var shutter = kit.Shutter(new(-8.6f, 0, 14.4f), width: 2.6f, height: 2.8f, yaw: -34);
        kit.Gong(new(-9.4f, 0, 15.6f), yaw: -34, SpiritType.Wind, locks[0]);
        kit.WarpStone(new(5.4f, 0, 5), to: Needle + new Vector3(-0.8f, 0, -0.8f), arrivalYaw: 20);
        kit.Isle(Needle - new Vector3(0, 0.08f, 0), width: 6.5f, depth: 6.5f);
        var hint = kit.Hint(new(0, 1, 8), size: new(25, 4, 24), "VO_P0001_HintNeedleLever");
        kit.Lever(Needle + new Vector3(0.4f, 0, 1.9f), yaw: 10, shutter, hint);
        // The parapet is low enough to look over, but hides the lever from below.
        kit.Ledge(Needle + new Vector3(-2.3f, -0.08f, 0.4f), width: 0.5f, depth: 5, height: 1.4f);
        kit.Ledge(Needle + new Vector3(0.4f, -0.08f, -2.3f), width: 5, depth: 0.5f, height: 1.4f);
        kit.WarpStone(Needle + new Vector3(1.8f, 0, -1), to: new(4, 0, 7), arrivalYaw: -45).Named("StoneBack");
        // Below the isle's rim, visible when looking back from the ferry.
        kit.SecretTarget(new(5, -1.5f, 20.3f), id: 2, yaw: 180);
        area.Marker("SecretView", new(1.5f, 0.3f, 24));

        area.GoalCourt(new(0, 1, 31.4f), pagodaWidth: 8, floors: 6);
        area.BellEvent(new(0, 0, 13.4f), locks[1], area.LampPairs(x: 2.8f, y: 1, z: [32.6f, 35]));
    }
}
