using static Content.Growth;
using static Content.SunkenLanePiece;

namespace Content;

public static class LilyPieces
{
    static readonly Color Petal = Color.Hex("#DCCDC2"), PetalTip = Color.Hex("#DB9FA2");

    /// <summary>A sunken lane whose pad is a leaf, in a wreath of petals. The position is the pad's top.</summary>
    public static void LilyIsle(this Kit kit, Vector3 at) => kit.AddStaticMesh(kit.SunkenLane(at), m =>
    {
        AddVeins(m, kit.Palette, PadRadius - 0.08f);
        m.Paper(Palette.Gold).At(0, 0, 0).Prism(12, 0.45f, 0.02f);
        m.Lacquer(kit.Palette.Glaze).At(0, -LaneDepth, 0).Lathe(24, new(1.3f, -6), new(6, -3), new(LaneRadius - 0.5f, -0.6f));
        AddPetals(m.From(new(0, -LaneDepth - 0.6f, 0)), count: 18, radius: LaneRadius - 0.5f, length: 4, pitch: 12, gapAlongX: true);
        AddPetals(m.From(new(0, -LaneDepth - 1.5f, 0), new(0, 10, 0)), count: 18, radius: LaneRadius - 1, length: 5.4f, pitch: 2);
    });

    /// <summary>A floating leaf with a notch, as scenery. The size is its radius.</summary>
    public static void LilyPad(this Kit kit, Vector3 at, float size) => kit.AddShell(at, at.X * 37, m =>
    {
        m.Paper(Color.Lerp(kit.Palette.Leaf, kit.Palette.Ground, m.RandomRange(0.3f, 0.9f)));
        for (var yaw = 15; yaw < 345; yaw += 30) m.Face(default, Maths.Polar(yaw, size), Maths.Polar(yaw + 30, size));
    });

    /// <summary>An open flower, as scenery. The size is its radius.</summary>
    public static void Lotus(this Kit kit, Vector3 at, float size) => kit.AddShell(at, at.X * 37, m =>
    {
        m.Paper(kit.Palette.Leaf).Lathe(7, new(0.05f * size, -4 * size), new(0.04f * size, -0.2f * size), new(0.2f * size, 0));
        m.Paper(Palette.Gold, glow: 0.6f).Prism(8, 0.1f * size, 0.3f * size, top: 1.6f);
        AddPetals(m, count: 9, radius: 0.1f * size, length: 0.9f * size, pitch: 10);
        AddPetals(m, count: 7, radius: 0.1f * size, length: 0.85f * size, pitch: 34);
        AddPetals(m, count: 5, radius: 0.1f * size, length: 0.75f * size, pitch: 56);
    });

    static void AddVeins(MeshBuilder m, Palette palette, float radius)
    {
        m.Paper(FreshLeaf(palette));
        for (var yaw = 7.5f; yaw < 360; yaw += 30)
        {
            m.At(0, 0.006f, 0, new Vector3(0, yaw, 0)).Face(new(-0.07f, 0, 0), new(0, 0, radius), new(0.07f, 0, 0));
            foreach (var side in Kit.Sides)
                m.Face(new(-0.05f, 0, radius * 0.5f), Maths.Polar(side * 10, radius * 0.92f), new(0.05f, 0, radius * 0.5f));
        }
    }

    /// <summary>A wreath of cupped petals. They glow a little, as if the sun shone through them.</summary>
    static void AddPetals(MeshBuilder m, int count, float radius, float length, float pitch, bool gapAlongX = false)
    {
        for (var i = 0; i < count; i++)
        {
            var yaw = (i + 0.5f) * 360 / count;
            if (gapAlongX && MathF.Abs(yaw % 180 - 90) < 1) continue;
            m.At(Maths.Polar(yaw, radius), new Vector3(-pitch, yaw, 0), length).Paper(Petal, glow: 0.2f)
                .Loft([Section(0, 0.1f, 0), Section(0.25f, 0.22f, -0.05f), Section(0.5f, 0.26f, -0.06f), Section(0.72f, 0.2f, -0.02f)]);
            m.Paper(PetalTip, glow: 0.2f).Loft([Section(0.72f, 0.2f, -0.02f), Section(0.88f, 0.11f, 0.03f), Section(1, 0, 0.09f)]);
        }

        static Vector3[] Section(float along, float width, float lift) =>
        [
            new(-width, lift + width * 0.25f, along), new(0, lift + 0.01f, along), new(width, lift + width * 0.25f, along),
            new(0, lift - 0.03f, along),
        ];
    }
}
