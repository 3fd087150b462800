using static Game.Spirit;

namespace Content;

/// <summary>A nod opens the left path and a shake the right one. They join again behind a round hedge.</summary>
static class HedgeFork
{
    const float DoorZ = 12, DoorX = 6.5f;

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 13), width: 28, depth: 38);
        kit.Terrace(new(0, 0, 4), radius: 6);
        var doors = Array.ConvertAll(Kit.Sides, side => area.KeepOpen(kit.Door(new(side * DoorX, 0, DoorZ), height: 2.4f)));
        foreach (var side in Kit.Sides)
        {
            kit.Floor(new(side * DoorX, 0, 16), width: 2.2f, depth: 14);
            kit.Floor(new(side * 3.3f, 0, 26), width: 2.2f, depth: 9, yaw: side * -46);
            kit.Hedge(2.6f, new(side * (DoorX + 1.7f), 0, DoorZ), new(side * 11, 0, DoorZ), new(side * 14.2f, 0, 10.5f));
            kit.Hedge(2.6f, new(side * (DoorX - 1.7f), 0, DoorZ), new(side * 2.5f, 0, DoorZ + 0.3f), new(0, 0, 11.2f));
            kit.HedgeArc(new(0, 0, 18), radius: 10.5f, fromYaw: side * 78 - 42, toYaw: side * 78 + 42);
            kit.Lantern(new(side * 3.6f, 0, 10));
            kit.GreatLeaf(new(side * 9.4f, 0, 3.5f + side), height: 6.5f + side, yaw: side * -70);
        }
        kit.HedgeArc(new(0, 0, 17), radius: 4, fromYaw: -150, toYaw: 150);
        kit.Tree(new(0, -0.08f, 17), height: 12);

        var hint = kit.Hint(new(0, 1, 4), size: new(26, 6, 15), "VO_P0001_HintAsking", afterSeconds: 20);
        kit.Question(new(0, 0, 7), "VO_P0001_AskPath_01", subject: new(-DoorX, 1.5f, DoorZ),
            yes: new(doors[0], hint), no: new(doors[1], hint));

        // The charger is on the left path and the target on the right one, on the back of the door's hedge.
        kit.Charger(new(-8.4f, 0, 20), SpiritType.Wind);
        kit.SecretTarget(new(8, 1.9f, 13.1f), id: 1, yaw: 170);
        area.Marker("SecretView", new(DoorX, 0, 19));
        area.Marker("Junction", new(0, 0, 25));
        area.Marker("LeftPath", new(-DoorX, 0, DoorZ));
        kit.RootArch(new(0, 0, 25), width: 17, height: 7);
        kit.Meadow(height: -0.08f, (-8, 7), (8, 8), (-5, -2), (8.6f, 18), (-4, 28), (4, 29));
        kit.Petals(new(0, 0, 10), width: 20);
        kit.ForestGiant(new(30, -22, 30), height: 46);
        kit.ForestGiant(new(-32, -22, 6), height: 42);
        area.EndAtBridge(new(0, 0, 30.6f), yaw: 0);
    }
}
