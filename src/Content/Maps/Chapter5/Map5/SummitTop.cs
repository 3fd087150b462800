using static Content.TigerStage;

namespace Content;

/// <summary>The arena: a court inside a low kerb, on a plateau whose outer ledge only the Tiger walks on.</summary>
static class SummitTop
{
    const int Sectors = 24;
    const float KerbHeight = 0.45f;

    /// <summary>Between the Tiger's return points.</summary>
    static readonly (float Yaw, float Height)[] Spires =
        [(-84, 14), (-58, 24), (-40, 13), (28, 15), (44, 10), (60, 26), (86, 15), (150, 12), (180, 22), (208, 14)];

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        new Plateau(area, Center, 2 * LedgeRadius, 2 * LedgeRadius, Paint, squareness: 2).Object.Add<NavArea>();
        foreach (var (yaw, height) in Spires) kit.Basalt(At(yaw, LedgeRadius + 2), height, radius: 1.2f + height * 0.08f);
        // The pass's statues again, standing in the mist to watch the fight.
        foreach (var yaw in (float[])[-150, -112, -70, -33, 20, 72, 118, 166])
            kit.Shadowless().Colossus(At(yaw, 52, height: -20), height: 52, yaw + 180);
        kit.PutStoneGround("Court", Center, 0, o =>
        {
            o.Add(new HullCollider { Mesh = new MeshBuilder().At(0, -1, 0).Prism(Sectors, CourtRadius + 0.5f, 1).Build("Court") });
            kit.AddStaticMesh(o, m =>
            {
                foreach (var rod in Rods)
                    SpiritShapes.AddRing(m.Lacquer(Palette.Gold, 0.35f).At(rod.X - Center.X, -0.04f, rod.Z - Center.Z), RodReach, 0.08f,
                        0.16f, 36);
            });
        });
        for (var i = 0; i < Sectors; i++) BuildKerb(kit, yaw: i * 360f / Sectors);

        // The ground is pale wherever a rod draws the lightning.
        Color Paint(Vector3 at, Color stone) =>
            Rods.Any(rod => Vector3.Distance(rod, at) < RodReach) ? Color.Lerp(stone, kit.Palette.Accent, 0.3f)
            : stone * (Vector3.Distance(Center, at) < CourtRadius ? 0.9f : 0.65f);
    }

    static void BuildKerb(Kit kit, float yaw) => kit.PutStoneGround("Kerb", At(yaw, CourtRadius + 0.3f), yaw, o =>
    {
        var size = new Vector3(MathF.Tau * CourtRadius / Sectors + 0.2f, KerbHeight, 0.6f);
        Kit.AddSolidBox(o, Vector3.UnitY * KerbHeight / 2, size);
        kit.AddStaticMesh(o, m => kit.Palette.Style.AddWall(m, kit.Palette, size.X, KerbHeight));
    });
}
