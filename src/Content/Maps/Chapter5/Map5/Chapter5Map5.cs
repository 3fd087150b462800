using static Content.TigerStage;
using static Game.Spirit;

namespace Content;

/// <summary>The Tiger, on a flat summit with two lightning rods. Its own lightning brings it down.</summary>
public static class Chapter5Map5
{
    public static readonly MapRecipe Recipe = new("Ch5_Map5", arena: Summit)
    {
        SunYawDegrees = 160,
        SunElevationDegrees = 40,
        VistaYawDegrees = 17,
        Weather = weather => weather.WithSky("#1F2140", "#C9B274"),
    };

    static BossEncounter Summit(AreaBuilder area)
    {
        var kit = area.Kit;
        SummitTop.Build(area);
        area.EndAt(Center * 2);
        var tiger = TigerModel.Build(kit);
        AddRods(kit, tiger);
        // Twins on either side, clear of the lanes from the Tiger's return points to the centre, and of the shots at the secrets.
        // No rod stands between them and the start.
        foreach (var side in Kit.Sides)
        {
            kit.Charger(At(side * 36, 11.5f), SpiritType.Fire);
            kit.Charger(At(side * 70, 13), SpiritType.Earth);
            kit.Charger(At(side * 88, 13), SpiritType.Wind);
            foreach (var yaw in new[] { 20, 104, 140, 168 }) kit.Lantern(At(side * yaw, 13.8f), yaw: side * yaw);
        }
        // One on the kerb ahead of the start, one on a spire, behind a stack that hides it from the middle of the court.
        kit.SecretTarget(At(-12, CourtRadius + 0.1f, 0.75f), id: 1, yaw: -12);
        area.Marker("SecretView1", At(-20, 9));
        kit.Basalt(At(180, 20), height: 6.4f, radius: 1.3f);
        kit.Waymarks(kit.SecretTarget(At(180, 24.6f, 2.6f), id: 2, yaw: 180), At(145, 13.8f));
        area.Marker("SecretView2", At(140, 12.4f));

        return new BossEncounter(tiger,
            Entrance: s => WriteEntrance(s, tiger),
            Victory: s => s.ReturnLight(tiger)
                .Do(() => Partner.Instance.ShowBowAndArrow(Partner.BowAndArrow.Bow | Partner.BowAndArrow.Arrow))
                .Say("VO_TIGER_Bow_01", pose: "VoAction_Surprised", Mood.Surprised, Mood.Curious)
                .Say("VO_TIGER_Ask_01", pose: "VoAction_Resolve"));
    }
}
