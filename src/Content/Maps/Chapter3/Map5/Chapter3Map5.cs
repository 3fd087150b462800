using static Content.KirinStage;
using static Game.PartnerModelBinding.RecoverParts;

namespace Content;

/// <summary>The Kirin, on floating blocks beyond a terrace. A swung bell brings it down; then strong Wind hurts it.</summary>
public static class Chapter3Map5
{
    public static readonly MapRecipe Recipe = new("Ch3_Map5", arena: SkySteps)
    {
        SunYawDegrees = 140,
        SunElevationDegrees = 30,
        VistaYawDegrees = 16,
        Weather = weather => weather.WithSky("#7F9BD0", "#FFDDC2"),
    };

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
        scenery.Lantern(At(-42, 11), height: 2.2f, yaw: -42);
        scenery.SecretTarget(At(-42, 10.8f, 1.1f), id: 1, yaw: -42).Named("Secret1");
        HideSecret(scenery, id: 2, yaw: 150, viewYaw: 100);
        // A swing that burst on a lantern would never bring its block home.
        foreach (var collider in scenery.Root.GetAll<Collider>(inactive: true))
            collider.Object.Tag = Const.TagBossKirinMagnetNoCollision;
        kit.Cranes(At(0, 30, 22), radius: 22);
        AddCloudInlay(kit);
        AddSkyStair(kit);

        return new BossEncounter(kirin,
            Entrance: s => stage.WriteEntrance(s, kirin),
            Victory: s => s.ReturnLight(kirin, PartsKindFlag.Heart)
                .Say("VO_KIRIN_Heart_01", pose: "VoAction_Heart", Mood.Pain, Mood.Happy));
    }

    /// <summary>A shrine on an isle beside the terrace, open only towards one stretch of its rim.</summary>
    static void HideSecret(Kit kit, int id, float yaw, float viewYaw)
    {
        var at = At(yaw, 18, -0.5f);
        var view = At(viewYaw, 10);
        kit.Isle(at, width: 6, depth: 6);
        var shrine = kit.Alcove(at, Maths.LookRotation((at - view).Flat()).Yaw(), width: 2, depth: 3.6f, height: 2.8f);
        shrine.AddStaticMesh(shrine.Put("Roof", Vector3.UnitY * 2.9f), m => Roofing.AddRoof(m, 3.4f, 4.8f));
        shrine.SecretTarget(new(0, 1.8f, 1.3f), id).Named($"Secret{id}");
        kit.Put($"SecretView{id}", view);
    }

    /// <summary>Curling clouds in indigo, around the terrace's centre and along its rim.</summary>
    static void AddCloudInlay(Kit kit) => kit.AddStaticMesh(kit.Put("Inlay", Center), m =>
    {
        m.Paper(kit.Palette.Ground);
        foreach (var radius in (ReadOnlySpan<float>)[7.2f, TerraceRadius - 0.4f]) SpiritShapes.AddRing(m, radius, 0.02f, 0.35f, 48);
        for (var yaw = 0; yaw < 360; yaw += 120) AddCurl(m.From(default, new Vector3(0, yaw, 0)), radius: 6.4f, turns: 0.8f);
        for (var yaw = 0; yaw < 360; yaw += 24) AddCurl(m.From(Maths.Polar(yaw, 9.1f), new Vector3(0, yaw, 0)), radius: 1.7f, turns: 1.8f);

        static void AddCurl(MeshBuilder m, float radius, float turns)
        {
            const int Steps = 24;
            Vector3 On(int i, float edge) => Maths.Polar(360 * turns * i / Steps, radius * edge * (i + 2) / (Steps + 2), 0.008f);
            for (var i = 0; i < Steps; i++) m.Face(On(i, 0.78f), On(i, 1), On(i + 1, 1), On(i + 1, 0.78f));
        }
    });

    /// <summary>
    /// The stair by which the Kirin comes down: slabs that wind up into the sky, far enough back not to be taken for its blocks.
    /// </summary>
    static void AddSkyStair(Kit kit)
    {
        for (var i = 0; i < 64; i++)
        {
            var yaw = 100 + i * 11;
            kit.AddShell(At(4, 74) + Maths.Polar(yaw, 30 - i * 0.25f, i * 0.95f - 6), yaw, m =>
            {
                m.Paper(kit.Palette.Stone, 0.25f).Box(new Vector3(3.4f, 0.6f, 9), 0.1f);
                m.Lacquer(kit.Palette.Glaze).At(0, -1.7f, 0).Lathe(4, new(0, 0), new(2, 1.4f));
                if (i % 8 == 3) kit.Palette.Style.AddGate(m.From(default, new Vector3(0, 90, 0)), kit.Palette, width: 7, height: 5);
            });
        }
    }
}
