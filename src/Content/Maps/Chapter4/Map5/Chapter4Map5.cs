using static Content.LilyIslePiece;
using static Game.PartnerModelBinding.RecoverParts;
using static Game.Spirit.SpiritType;

namespace Content;

/// <summary>
/// The Dragon, at two lily isles. A net returns its rock; it then comes close, and a strong spirit breaks a core of its crown.
/// </summary>
public static class Chapter4Map5
{
    public static readonly MapRecipe Recipe = new("Ch4_Map5", arena: LilyIsles)
    {
        SunYawDegrees = 155,
        SunElevationDegrees = 42,
        Weather = weather => weather with { FogLength = 130 },
    };

    static BossEncounter LilyIsles(AreaBuilder area)
    {
        var kit = area.Kit;
        var dragon = DragonModel.Build(kit);
        DragonStage.Build(area, dragon);

        // Each element has a pair, on the isle where it is needed.
        foreach (var (isle, yaw, element) in new[] { (0, 58, Fire), (1, -58, Earth), (0, -112, Wind) })
            foreach (var side in Kit.Sides) kit.Charger(At(isle, yaw + side * 11, PadRadius - 0.6f), element);
        for (var isle = 0; isle < DragonStage.Isles.Length; isle++)
            foreach (var yaw in new[] { -130, -50, 50, 130, 180 }) kit.Lantern(At(isle, yaw, LaneRadius - 0.4f, -LaneDepth), yaw: yaw);
        foreach (var (x, y, z, size) in new[]
                 {
                     (-19, -2, 12, 3.5f), (12, -3, 19, 3), (43, -2, 13, 4), (12, -1, -15, 3.5f), (-14, 0, -14, 3), (40, -1, -10, 3),
                     (-30, 1, 36, 6), (14, 0, 52, 7), (52, 2, 40, 6),
                 })
            kit.WaterLily(new(x, y, z), size);

        // Both hover over flowers behind the isles, where nobody looks during the fight.
        kit.SecretTarget(new(-14, 1.9f, -14), id: 1, yaw: -135).Named("Secret1");
        kit.SecretTarget(new(12, 1.1f, -15), id: 2, yaw: 180).Named("Secret2");

        return new BossEncounter(dragon,
            Entrance: s => DragonStage.WriteEntrance(s, dragon),
            Victory: s => s.ReturnLight(dragon, PartsKindFlag.Eye).Say("VO_DRAGON_Eye_01", pose: "VoAction_Think"));
    }

    static Vector3 At(int isle, float yaw, float distance, float height = 0) =>
        DragonStage.Isles[isle] + Maths.Euler(0, yaw, 0).Forward() * distance + Vector3.UnitY * height;
}
