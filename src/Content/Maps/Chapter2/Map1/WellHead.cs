/*
 * Lays out the top storey, with a stone at 34 degrees and its socket at 64, both before the door
 * at 76 that bars the lift at 108. A glow line links socket to door, so door, line and socket are
 * created in that order.
 */
using static Content.Well;

namespace Content;

/// <summary>Introduction: a stone, and a socket of its shape beside the door.</summary>
static class WellHead
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        // The two lift rides from here to WellFloor drop 7 m each, so the shaft is placed 14 m
        // down.
        kit.WellShaft(Center - Vector3.UnitY * 2 * Storey, Outer, Storey, storeys: 4);
        kit.WellBucket(Center - Vector3.UnitY * Storey, chain: 28);
        BuildGallery(area, liftDegrees: 108, arrivalTurn: 20);
        kit.Talk(At(20, Middle, 1), size: new(14, 4, 8), "VO_P0001_DryWell", when: ScreenText.Always, about: "Bucket");

        var (door, _) = BuildDoor(area, degrees: 76);
        var stone = Stone(area, "FirstStone", StoneShape.Round, At(34, 10.2f));
        area.Hint("VO_P0001_HintStone", afterSeconds: 24, when: () => stone.IsLoose, about: "Pedestal");
        var line = kit.GlowLine(door, At(64, 15.6f), At(67, Middle), At(75, Middle));
        Socket(area, At(64, 15.6f), yaw: -64, stone, line);
        area.Marker("Middle", At(45, 13.5f));

        kit.Jar(At(12, 16.6f), height: 3.2f);
        kit.Jar(At(21, 17), height: 1.7f);
        kit.Jar(At(-12, 16.4f), height: 2.4f);
        kit.Tree(At(44, 17), height: 4.6f);
        kit.Tree(At(92, 17), height: 3.6f);
        kit.Lantern(At(26, 8.9f));
        kit.Lantern(At(54, 8.9f));

        kit.Garland(At(60, Outer, 8), At(190, Outer, 6), At(95, Outer, 6.4f));
    }
}
