using static Content.Masonry;

namespace Content;

public static class JarTownPiece
{
    /// <summary>A far rock in the lake, with houses made of jars on its terraces. The position is on the water.</summary>
    public static void JarTown(this Kit kit, Vector3 at, float radius, int terraces) => kit.AddShell(at, 0, m =>
    {
        const float TerraceMetres = 8, HouseSpacingMetres = 10;
        for (var i = 0; i < terraces; i++)
        {
            var rim = radius * (1 - (float)i / (terraces + 0.4f));
            var y = (i + 0.6f) * TerraceMetres;
            m.From(default).Paper(kit.Palette.Stone * 0.6f)
                .Lathe(9, new(rim * 0.85f, y - TerraceMetres), new(rim * 0.7f, y - 3), new(rim + 1, y - 0.8f), new(rim + 1, y));
            var houses = i == terraces - 1 ? 1 : (int)(MathF.Tau * rim / HouseSpacingMetres);
            for (var k = 0; k < houses; k++)
            {
                var degrees = (k + m.RandomRange(0, 0.4f)) * 360 / houses + i * 40;
                var foot = Polar(degrees, houses == 1 ? 0 : rim - 2) with { Y = y };
                AddJarHouse(m.From(foot, new Vector3(0, -90 - degrees, 0)), kit.Palette, houses == 1 ? 11 : m.RandomRange(4.5f, 7));
            }
        }
    });

    /// <summary>A jar with a lid for a roof and a ring of lit windows.</summary>
    internal static void AddJarHouse(MeshBuilder m, Palette palette, float height)
    {
        JarPiece.AddJar(m, palette, height);
        m.Lacquer(palette.Glaze).At(0, height, 0, size: height).Lathe(8, new(0.36f, -0.02f), new(0.12f, 0.1f), new(0, 0.26f));
        var windows = Math.Max((int)(height * 0.6f), 8);
        var size = 0.7f * height / windows;
        foreach (var y in height > 10 ? (float[])[0.58f, 0.71f] : [0.62f])
            for (var i = 0; i < windows; i++)
            {
                var yaw = i * 360f / windows;
                var window = Maths.Polar(yaw, (y > 0.7f ? 0.345f : 0.378f) * height, y * height);
                var isLit = m.RandomRange(0, 1) < 0.75f;
                m.Paper(isLit ? palette.Light : Palette.Ink, isLit ? 0.8f : 0)
                    .At(window, new Vector3(0, yaw, 0), size).Box(new Vector3(0.9f, 1.3f, 0.8f));
            }
    }
}
