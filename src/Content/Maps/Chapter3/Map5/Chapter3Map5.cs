using static Content.KirinStage;
using static Game.PartnerModelBinding.RecoverParts;

namespace Content;

/// <summary>The Kirin, on floating blocks beyond a terrace. A swung bell brings it down; then strong Wind hurts it.</summary>
public static class Chapter3Map5
{
    public static readonly MapRecipe Recipe = new("Ch3_Map5", arena: SkySteps) { SunYawDegrees = 125, SunElevationDegrees = 26 };

    static BossEncounter SkySteps(AreaBuilder area)
    {
        var kit = area.Kit;
        var stage = new KirinStage(area);
        var kirin = KirinModel.Build(kit, stage);
        var scenery = kit.Within("Scenery", default);
        foreach (var side in Kit.Sides)
        {
            foreach (var yaw in new[] { 66, 84 }) kit.Charger(At(side * yaw, 10), Spirit.SpiritType.Wind);
            foreach (var yaw in new[] { 100, 135 }) scenery.Lantern(At(side * yaw, 11), yaw: side * yaw);
            scenery.Banner(At(side * 118, 11.1f), height: 5, yaw: side * 118);
            scenery.Railing(At(side * 140, 11.1f), At(side * 166, 11.1f));
            kit.Chain(At(side * 72, 11.5f, -0.8f), At(side * 72, 14, -3.3f), sag: 0.4f, size: 0.5f);
        }
        scenery.Gate(At(180, 10.8f));
        // A swing that burst on a lantern would never bring its block home.
        foreach (var collider in scenery.Root.GetAll<Collider>(inactive: true))
            collider.Object.Tag = Const.TagBossKirinMagnetNoCollision;
        kit.Cranes(At(0, 30, 22), radius: 22);

        // One under a roof far to the left, one in the tree behind the gate.
        kit.Isle(At(-104, 21, -1.6f), width: 7, depth: 7);
        kit.Pavilion(At(-104, 21, -1.5f), width: 3.4f, depth: 3.4f, height: 3.6f);
        kit.SecretTarget(At(-104, 21, 1), id: 1, yaw: -104).Named("Secret1");
        kit.Isle(At(160, 19, -1.6f), width: 5, depth: 5);
        kit.Tree(At(163, 19.6f, -1.5f), height: 5.5f);
        kit.SecretTarget(At(158, 18.2f, 2), id: 2, yaw: 160).Named("Secret2");

        return new BossEncounter(kirin,
            Entrance: s => stage.WriteEntrance(s, kirin),
            Victory: s => s.ReturnLight(kirin, PartsKindFlag.Heart).Say("VO_KIRIN_Heart_01", pose: "VoAction_Heart"));
    }
}
