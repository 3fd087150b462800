using static Content.BirdStage;
using static Game.Spirit;

namespace Content;

/// <summary>
/// The enhanced Bird, on the ruined wheel. It takes only strong Fire, and there is only Wind: from a mark on the floor, a hoop lines up
/// with each perch. A shutter hides the 12 o'clock hoop until a plate is weighed down.
/// </summary>
public static class Chapter6Map4
{
    const float MarkDistance = 2.6f, HoopDistance = 6.6f, HoopRadius = 1.4f, EyeHeight = 1.45f;

    public static readonly MapRecipe Recipe = new("Ch6_Map4", arena: BlackWheel) { SunYawDegrees = 165, SunElevationDegrees = 42 };

    static BossEncounter BlackWheel(AreaBuilder area)
    {
        var kit = area.Kit;
        var bird = BirdModel.Build(kit, BirdStage.Build(area), isEnhanced: true);
        kit.Charger(At(-38, 8.5f), SpiritType.Wind);
        kit.Charger(At(-52, 8.5f), SpiritType.Wind);
        foreach (var yaw in GateYaws) BuildHoop(kit, yaw);
        // It covers the hoop from behind, so that the first view of the arena shows the hoop.
        var shutter = kit.Shutter(At(0, HoopDistance + 0.8f), width: 3.6f, height: 5.4f);
        kit.Plate(At(42, 6.5f), mass: 0, shutter);
        BuildRuins(kit);
        return new BossEncounter(bird,
            Entrance: s => WriteEntrance(s, area, bird),
            Victory: s => s.ReturnLight(bird).Say("VO_BIRD_Again_01", pose: "VoAction_Think"));
    }

    static void BuildHoop(Kit kit, float yaw)
    {
        var core = new Vector2(GateDistance - BirdModel.PerchedCore.Z, PerchHeight + BirdModel.PerchedCore.Y);
        var height = float.Lerp(EyeHeight, core.Y, (HoopDistance - MarkDistance) / (core.X - MarkDistance));
        var hoop = kit.ChangingHoop(At(yaw, HoopDistance, height), yaw, from: SpiritType.Wind, to: SpiritType.Fire, HoopRadius);
        // Lit rims, since the ink of the hoop is lost against this sky.
        kit.AddStaticMesh(hoop, m =>
        {
            m.At(0, 0, 0, new Vector3(90, 0, 0));
            SpiritShapes.AddRing(m.Paper(SpiritElement.Of(SpiritType.Wind).Color, glow: 0.5f), HoopRadius + 0.11f, 0.14f, 0.08f, 24);
            SpiritShapes.AddRing(m.Paper(SpiritElement.Of(SpiritType.Fire).Color, glow: 0.6f), HoopRadius - 0.1f, 0.14f, 0.07f, 24);
        });
        kit.AddStaticMesh(kit.Put($"Mark{yaw}", At(yaw, MarkDistance, 0.02f), yaw), m =>
        {
            SpiritShapes.AddRing(m.Paper(SpiritElement.Of(SpiritType.Fire).Color, glow: 0.7f), 0.6f, 0.02f, 0.1f);
            m.Face(new(-0.3f, 0, 0.8f), new(0, 0, 1.4f), new(0.3f, 0, 0.8f));
        });
    }

    static void BuildRuins(Kit kit)
    {
        foreach (var side in Kit.Sides)
        {
            kit.ShardWall(At(side * 44, 12.6f), width: 3.4f, height: 2.4f - side * 0.6f, yaw: side * 50);
            kit.Column(At(side * 125, 12.6f), height: 3 + side, radius: 0.5f, isBroken: true);
            kit.ShardWall(At(side * 145, 13), width: 2.4f, height: 1.7f, yaw: side * 135);
            foreach (var yaw in new[] { 16, 74, 106, 168 }) kit.Lantern(At(side * yaw, 13.2f), yaw: side * yaw);
        }
        foreach (var yaw in new[] { 25, 115, 160, 215, 300 }) kit.Seam(At(yaw + 20, 2.2f), At(yaw, WheelRadius), width: 0.12f);
        kit.SecretTarget(OnGatePost(90, side: 1), id: 1, yaw: 90).Named("Secret1");
        kit.Isle(At(-150, 22, -1), width: 5, depth: 5);
        kit.Column(At(-150, 22.6f, -0.92f), height: 4, radius: 0.5f, isBroken: true);
        kit.SecretTarget(At(-150, 21.9f, 1.8f), id: 2, yaw: -150).Named("Secret2");
    }
}
