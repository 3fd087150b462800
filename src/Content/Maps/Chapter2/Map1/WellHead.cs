using static Content.Well;

namespace Content;

/// <summary>Introduction: a stone, and a socket of its shape beside the door.</summary>
static class WellHead
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.WellShaft(Center - Vector3.UnitY * 2 * Storey, Outer, Storey, storeys: 4);
        kit.WellBucket(Center - Vector3.UnitY * Storey, chain: 28);
        BuildGallery(area, liftDegrees: 108);
        kit.Remark(At(20, Middle, 1), size: new(14, 4, 8), "VO_P0001_DryWell");

        var (door, _) = BuildDoor(area, degrees: 76);
        Stone(area, At(34, 10.2f), StoneShape.Round);
        kit.StoneSocket(At(64, 15.6f), yaw: -64, StoneShape.Round, keepsStone: true, door);
        kit.Seam(At(67, 15.4f), At(75, Middle));
        area.Marker("Middle", At(45, 13.5f));

        kit.Jar(At(12, 16.6f), height: 3.2f);
        kit.Jar(At(21, 17), height: 1.7f);
        kit.Jar(At(-12, 16.4f), height: 2.4f);
        kit.Tree(At(44, 17), height: 4.6f);
        kit.Tree(At(92, 17), height: 3.6f);
        kit.Lantern(At(26, 8.9f));
        kit.Lantern(At(70, 10.4f));

        // On the back of the end wall, which is seen only from the gallery below.
        kit.SecretTarget(At(-23.5f, 9.6f, 1.6f), id: 1, yaw: 24).Named("WallSecret");
    }
}
