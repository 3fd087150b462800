using static Content.BirdStage;
using static Game.PartnerModelBinding.RecoverParts;

namespace Content;

/// <summary>The Bird, on a potter's wheel between three gates. Any Fire hurts it while its chest is open.</summary>
public static class Chapter1Map4
{
    public static readonly MapRecipe Recipe = new("Ch1_Map4", arena: Wheel)
    {
        SunYawDegrees = 150,
        SunElevationDegrees = 42,
        Weather = weather => weather.WithSky("#7DAEE0", "#FBD9A0"),
    };

    static BossEncounter Wheel(AreaBuilder area)
    {
        var kit = area.Kit;
        var bird = BirdModel.Build(kit, BirdStage.Build(area), isEnhanced: false);
        foreach (var yaw in new[] { 0, 70, -70 }) kit.Charger(At(yaw, yaw == 0 ? 11 : 10), Spirit.SpiritType.Fire);
        foreach (var side in Kit.Sides)
        {
            kit.ShardWall(At(side * 42, 12.6f), width: 5, height: 3.2f, yaw: side * 42);
            kit.ShardWall(At(side * 140, 12.6f), width: 4, height: 2.6f, yaw: side * 140);
            foreach (var yaw in new[] { 16, 74, 106, 168 }) kit.Lantern(At(side * yaw, 13.2f), yaw: side * yaw);
            kit.Banner(At(side * 122, 13.3f), height: 5, yaw: side * 122);
        }
        // The master's unfinished work, clear of the Bird's flight paths.
        foreach (var (yaw, distance, height) in new[] { (50, 44, 20), (-52, 48, 24), (130, 40, 14), (-136, 42, 17) })
            kit.AddShell(At(yaw, distance, -5), yaw, m =>
            {
                _ = new IsleShape(m, kit.Palette, height, height).Build();
                JarPiece.AddJar(m.At(0, 0, 0), kit.Palette, height, mouth: 0.13f, kit.Palette.Glaze);
            });

        // One on the front of a shard, one behind another, in view only from the rim.
        kit.SecretTarget(At(42, 11.9f, 1.8f), id: 1, yaw: 42).Named("Secret1");
        kit.Waymarks(kit.SecretTarget(At(-140, 13.2f, 1.5f), id: 2, yaw: 130).Named("Secret2"), At(-125, 12.6f));
        area.Marker("SecretView1", At(30, 6));
        area.Marker("SecretView2", At(-124, 13.3f));

        return new BossEncounter(bird,
            Entrance: s => WriteEntrance(s, area, bird),
            Victory: s => s.ReturnLight(bird, PartsKindFlag.Foot).Say("VO_BIRD_Foot_01", pose: "VoAction_Happy", Mood.Happy, Mood.Joy));
    }
}
