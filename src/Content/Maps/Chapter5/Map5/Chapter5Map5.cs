using static Content.TigerStage;
using static Game.Spirit;

namespace Content;

/// <summary>The Tiger, on a flat summit with two lightning rods. Its own lightning brings it down.</summary>
public static class Chapter5Map5
{
    public static readonly MapRecipe Recipe = new("Ch5_Map5", arena: Summit) { SunYawDegrees = 160, SunElevationDegrees = 40 };

    static BossEncounter Summit(AreaBuilder area)
    {
        var kit = area.Kit;
        SummitTop.Build(kit);
        area.EndAt(Center * 2);
        var tiger = TigerModel.Build(kit);
        AddRods(kit, tiger);
        // Twins on either side, clear of the lanes from the Tiger's return points to the centre.
        foreach (var side in Kit.Sides)
        {
            kit.Charger(At(side * 34, 13), SpiritType.Fire);
            kit.Charger(At(side * 70, 13), SpiritType.Earth);
            kit.Charger(At(side * 88, 13), SpiritType.Wind);
            foreach (var yaw in new[] { 20, 104, 140, 168 }) kit.Lantern(At(side * yaw, 13.8f), yaw: side * yaw);
            foreach (var yaw in new[] { 50, 160 }) kit.Banner(At(side * yaw, 17), height: 7, yaw: side * yaw);
        }
        // One high on the columns to the right, one behind the player's start.
        kit.SecretTarget(At(62, 22, 6), id: 1, yaw: 62).Named("Secret1");
        kit.SecretTarget(At(184, 22, 2.4f), id: 2, yaw: 184).Named("Secret2");

        return new BossEncounter(tiger,
            Entrance: s => WriteEntrance(s, tiger),
            Victory: s => s.ReturnLight(tiger)
                .Do(() => Partner.Instance.ShowBowAndArrow(Partner.BowAndArrow.Bow | Partner.BowAndArrow.Arrow))
                .Say("VO_TIGER_Bow_01", pose: "VoAction_Surprised").Say("VO_TIGER_Ask_01", pose: "VoAction_Resolve"));
    }
}
