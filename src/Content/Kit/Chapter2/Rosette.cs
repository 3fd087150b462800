using static Content.Masonry;

namespace Content;

public static class RosettePiece
{
    /// <summary>A water lily of glazed tiles, inlaid in a floor.</summary>
    public static void Rosette(this Kit kit, Vector3 at, float radius) => kit.AddStaticMesh(kit.Put("Rosette", at), m =>
    {
        const int Petals = 12;
        const float Half = 180f / Petals;
        m.Paper(kit.Palette.Stone * 0.55f).Prism(2 * Petals, radius * 1.04f, 0.008f).At(0, 0.018f, 0);
        for (var a = 0f; a < 360; a += 2 * Half)
        {
            Tile(Color.Lerp(kit.Palette.Stone, Palette.Paper, 0.5f), a, 0.04f, 0.42f, 0.7f);
            Tile(kit.Palette.Glaze * 1.2f, a + Half, 0.47f, 0.72f, 0.98f);
            m.Paper(kit.Palette.Clay).FaceTowards(Vector3.UnitY, Polar(a, 0.76f * radius), Polar(a - 0.8f * Half, radius),
                Polar(a + 0.8f * Half, radius));
        }

        void Tile(Color color, float degrees, float from, float widest, float to) => m.Paper(color).FaceTowards(Vector3.UnitY,
            Polar(degrees, from * radius), Polar(degrees - 0.9f * Half, widest * radius), Polar(degrees, to * radius),
            Polar(degrees + 0.9f * Half, widest * radius));
    });
}
