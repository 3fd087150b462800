/*
 * Builds the storey where a door at 100 degrees bars the way to the lift at 130. The panel's glow
 * line sets off the dispenser that holds the stones, and each stone's socket drives one of the
 * door's three locks. Targets come before their triggers: dispenser before panel, door and locks
 * before sockets.
 */
using static Content.Well;
using static Game.Spirit;

namespace Content;

/// <summary>The partner's panel brings three stones. Their sockets are on the floor, on a ledge, and out on the bucket.</summary>
static class BucketGallery
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildGallery(area, liftDegrees: 130, arrivalTurn: 78);

        var round = Stone(area, "RoundStone", StoneShape.Round);
        var triangle = Stone(area, "TriangleStone", StoneShape.Triangle);
        var square = Stone(area, "SquareStone", StoneShape.Square);
        var dispenser = kit.Dispenser(At(46, 17.4f), yaw: 44, round.Object, triangle.Object, square.Object);
        var line = kit.GlowLine(dispenser, At(34, 10.8f), At(46, 12), At(46, 13.9f));
        var panel = kit.Panel(At(24, 10.6f), yaw: -24, activeSeconds: 0.5f, line);

        var (door, doorKit) = BuildDoor(area, degrees: 100);

        // Close to the wall, or the fetters catch behind the lamps.
        var locks = doorKit.Locks(new(0, 0, 0.4f), width: 3, door, count: 3);
        Socket(area, At(70, 10), yaw: -70, round, kit.GlowLine(locks[0], At(70, 10), At(85, 10.4f), At(98, 10.6f)));
        // The socket on this ledge has a y of 0.9, the ledge's height, so change both together.
        kit.Ledge(At(87, 16.5f), width: 2.6f, depth: 2.6f, height: 0.9f, yaw: -87);
        Socket(area, At(87, 16.4f, 0.9f), yaw: -87, triangle, kit.GlowLine(locks[1], At(91, 15.6f), At(98.6f, 15.4f)));
        // Center is the shaft's axis, where WellHead hangs the bucket one storey below its own
        // floor, level with this one.
        Socket(area, Center, yaw: -140, square, kit.GlowLine(locks[2], Center, At(86, 2.4f), At(86, Inner, 0.15f), At(98, 9.8f)));
        area.Marker("SpoutView", At(60, 12));
        area.Marker("Edge", At(52, 9.4f));

        bool IsEasyStoneLoose() => round.IsLoose || triangle.IsLoose;
        kit.PanelHints(StoreyCenter, StoreySize, panel, "VO_P0001_HintPanel", isNeeded: () => !square.Object.Active && !IsEasyStoneLoose());
        area.Hint("VO_P0001_HintStone", afterSeconds: 35, when: () => !square.IsLoose && IsEasyStoneLoose(), about: "Pedestal");
        // Takes over from the pedestal hint: with the round and square stones both loose, that
        // hint's condition fails and only this one holds.
        area.Hint("VO_P0001_HintBucket", afterSeconds: 30, when: () => square.IsLoose, about: "Bucket");

        // Beside the lift, in sight of the last door.
        kit.Charger(At(114, 9.6f), SpiritType.Wind);
        kit.SecretTarget(At(142, 15.1f, 2), id: 1, yaw: -143);
        area.Marker("SecretView", At(104, 16.4f));

        kit.Tree(At(14, 17), height: 4);
        kit.Jar(At(72, 17), height: 1.8f);
        kit.Lantern(At(8, 8.7f));
        kit.Lantern(At(62, 17));
        kit.Lantern(At(2, 17));
    }
}
