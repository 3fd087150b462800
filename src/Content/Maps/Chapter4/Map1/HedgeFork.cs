using static Content.UndergrowthPieces;
using static Game.Spirit;

namespace Content;

/// <summary>A nod opens the left path and a shake the right one. They join again behind a stone head.</summary>
static class HedgeFork
{
    const float DoorZ = 12, DoorX = 6.5f;
    const float HeadRadius = 2.7f;

    static readonly Vector3 Head = new(0, -0.08f, 14);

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
            kit.Hedge(2.6f, new(side * (DoorX - 1.7f), 0, DoorZ), new(side * 2.2f, 0, DoorZ + 1.6f));
            kit.HedgeArc(new(0, 0, 18), radius: 10.5f, fromYaw: side * 78 - 42, toYaw: side * 78 + 42);
            kit.Lantern(new(side * 3.6f, 0, 10));
            kit.Border(new(0, 0, 4), radius: 7.4f, fromYaw: side * 115 - 55, toYaw: side * 115 + 55, Flowers, Flowers, Fern);
            kit.Border(new(0, 0, 18), radius: 9.2f, fromYaw: side * 62 - 26, toYaw: side * 62 + 26, Flowers, Fern);
            kit.Patch(new(side * 5, 0, 28.4f), radius: 1.4f, Fern, Flowers);
            kit.GreatLeaf(new(side * 9.4f, 0, 3.5f + side), height: 6.5f + side, yaw: side * -70);
        }
        kit.StoneHead(Head, HeadRadius);
        kit.HeadTree(Head, HeadRadius);
        kit.Border(Head, HeadRadius + 0.4f, fromYaw: 135, toYaw: 225, Flowers, Fern, Flowers);
        kit.Patch(new(0, 0, 20), radius: 2.8f, Flowers, Flowers, Fern);

        var seal = kit.Question(new(0, 0, 7), "VO_P0001_AskPath_01", subject: new(-DoorX, 1.5f, DoorZ),
            yes: new(doors[0]), no: new(doors[1]));
        area.Hint("VO_P0001_HintAsking", afterSeconds: 20,
            when: () => seal.IsIn("Empty") && doors[0].IsIn("Off") && doors[1].IsIn("Off"), about: "QuestionSeal");

        // The charger is on the left path, and the target in the dead end outside the right one's hedge. Stray stones lead there.
        kit.Charger(new(-8.4f, 0, 20), SpiritType.Wind);
        kit.SecretTarget(new(11.2f, 1.2f, 13.2f), id: 1, yaw: 190);
        kit.Floor(new(6.4f, 0, 28.3f), width: 1.1f, depth: 3.4f, yaw: 100);
        kit.Floor(new(9.7f, 0, 25.4f), width: 1.1f, depth: 5, yaw: 148);
        area.Marker("SecretView", new(12.2f, 0, 19.5f));
        area.Marker("Junction", new(0, 0, 25));
        area.Marker("LeftPath", new(-DoorX, 0, DoorZ));
        kit.RootArch(new(0, 0, 25), width: 17, height: 7, creepers: Growth.Blossom);
        kit.Petals(new(0, 0, 10), width: 20);
        kit.ForestGiant(new(34, -22, 30), height: 46, isInBloom: true);
        kit.ForestGiant(new(-32, -22, 6), height: 42);
        area.EndAtBridge(new(0, 0, 30.6f), yaw: 0);
    }
}
