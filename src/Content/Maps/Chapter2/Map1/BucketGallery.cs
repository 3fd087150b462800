using static Content.Well;
using static Game.Spirit;

namespace Content;

/// <summary>The partner's panel brings three stones. Their sockets are on the floor, on a ledge, and out on the bucket.</summary>
static class BucketGallery
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildGallery(area, liftDegrees: 130);

        var dispenser = kit.Dispenser(At(46, 17.4f), yaw: 44,
            Stone(area, default, StoneShape.Round), Stone(area, default, StoneShape.Triangle), Stone(area, default, StoneShape.Square));
        var panelHint = kit.Hint(At(30, Middle, 1), size: new(20, 4, 26), "VO_P0001_HintPanel", afterSeconds: 20);
        kit.Panel(At(26, 12.4f), yaw: -26, activeSeconds: 0.5f, dispenser, panelHint);
        kit.Seam(At(35, 12.8f), At(44, 14.2f));

        var (door, doorKit) = BuildDoor(area, degrees: 100);
        var locks = doorKit.Locks(default, width: 3, door, count: 3);
        var hint = kit.Hint(At(60, Middle, 1), size: new(30, 4, 20), "VO_P0001_HintBucket", afterSeconds: 80);
        kit.StoneSocket(At(70, 10), yaw: -70, StoneShape.Round, keepsStone: true, locks[0]);
        kit.Ledge(At(76, 16.5f), width: 2.6f, depth: 2.6f, height: 0.9f, yaw: -76);
        kit.StoneSocket(At(76, 16.4f, 0.9f), yaw: -76, StoneShape.Triangle, keepsStone: true, locks[1]);
        kit.StoneSocket(Center, yaw: -140, StoneShape.Square, keepsStone: true, locks[2], hint);
        area.Marker("SpoutView", At(56, 11.4f));
        area.Marker("Edge", At(52, 9.4f));

        kit.Charger(At(112, 16.2f), SpiritType.Wind);
        area.Marker("SecretView", At(114, 10));
        kit.Tree(At(14, 17), height: 4);
        kit.Jar(At(89, 16.8f), height: 2);
        kit.Lantern(At(36, 8.9f));
        kit.Lantern(At(60, 17));
        kit.Lantern(At(88, 8.9f));
    }
}
