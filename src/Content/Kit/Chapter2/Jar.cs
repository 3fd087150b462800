namespace Content;

public static class JarPiece
{
    /// <summary>The radius of a jar's belly, as a fraction of its height.</summary>
    public const float Belly = 0.39f;

    /// <summary>A storage jar, of any size up to that of a house.</summary>
    public static SceneObject Jar(this Kit kit, Vector3 at, float height = 5) => kit.Put("Jar", at, 0, o =>
    {
        o.Add(new HullCollider { Mesh = new MeshBuilder().Prism(10, height * Belly * 0.92f, height).Build("Jar") });
        o.Add<NavArea>();
        kit.AddStaticMesh(o, m => AddJar(m, kit.Palette, height));
    });

    /// <summary>Bare clay below, a painted band, and a glazed shoulder. <paramref name="mouth"/> is a fraction of the height.</summary>
    internal static void AddJar(MeshBuilder m, Palette palette, float height, float mouth = 0.2f, Color? glaze = null)
    {
        var sides = height > 2.5f ? 14 : 9;
        Vector2 P(float radius, float y) => new Vector2(radius, y) * height;
        Color[] glazes = [palette.Glaze, palette.Glaze * 0.7f, Color.Lerp(palette.Clay, Palette.Ink, 0.5f)];
        var shoulder = glaze ?? glazes[(int)m.RandomRange(0, glazes.Length - 0.01f)];
        m.Paper(palette.Clay).Lathe(sides, P(0.22f, 0), P(0.31f, 0.14f), P(0.37f, 0.32f), P(Belly, 0.46f));
        m.Lacquer(Palette.Paper * 0.85f).Lathe(sides, P(Belly, 0.46f), P(Belly, 0.52f));
        m.Lacquer(shoulder).Lathe(sides, P(Belly, 0.52f), P(0.38f, 0.64f), P(mouth + 0.11f, 0.79f), P(mouth, 0.9f), P(mouth + 0.04f, 0.96f),
            P(mouth + 0.03f, 1), P(mouth - 0.01f, 1), P(mouth - 0.03f, 0.9f), P(mouth, 0.56f));
    }
}
