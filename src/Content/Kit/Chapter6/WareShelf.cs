using static Content.KilnShapes;
using static Content.Kit;

namespace Content;

public static class WareShelfPiece
{
    public const float TierMetres = 0.9f;
    const float Depth = 0.9f, BowlRadius = 0.3f, BowlSpacing = 0.8f;

    /// <summary>Shelves of flawless white bowls, all alike, open towards -z. It is solid, and so gives cover.</summary>
    public static SceneObject WareShelf(this Kit kit, Vector3 at, float width, int tiers = 4, float yaw = 0) =>
        kit.Put("WareShelf", at, yaw, o =>
        {
            var height = tiers * TierMetres + 0.2f;
            AddSolidBox(o, new Vector3(0, height / 2, 0), new Vector3(width, height, Depth));
            kit.AddStaticMesh(o, m =>
            {
                m.Paper(kit.Palette.Glaze * 0.7f).At(0, height / 2, Depth / 2 - 0.04f).Box(new Vector3(width - 0.1f, height, 0.04f));
                foreach (var side in Sides)
                {
                    m.Lacquer(Palette.Ink).At(side * (width / 2 - 0.07f), height / 2, 0).Box(new Vector3(0.14f, height, Depth + 0.06f));
                    m.Lacquer(Palette.Gold).At(side * (width / 2 - 0.07f), height, 0).Cone(4, 0.16f, 0.6f);
                }
                for (var tier = 0; tier <= tiers; tier++) AddTier(m, width, 0.2f + tier * TierMetres);
            });
        });

    static void AddTier(MeshBuilder m, float width, float y)
    {
        m.Lacquer(Palette.Gold * 0.8f).At(0, y - 0.04f, 0).Box(new Vector3(width - 0.2f, 0.08f, Depth));
        var count = (int)((width - 0.3f) / BowlSpacing);
        m.Lacquer(Porcelain, 0.15f);
        for (var i = 0; i < count; i++) AddBowl(m.At((i - (count - 1) / 2f) * BowlSpacing, y, 0), BowlRadius * 1.2f);
    }
}
