namespace Content;

public static class JarPiece
{
    /// <summary>The radius of a jar's belly, as a fraction of its height.</summary>
    public const float Belly = 0.39f;

    /// <summary>A storage jar, of any size up to that of a house.</summary>
    public static SceneObject Jar(this Kit kit, Vector3 at, float height = 5) => kit.Put("Jar", at, 0, o =>
    {
        o.Add(Hull(height));
        o.Add<NavArea>();
        kit.AddStaticMesh(o, m => AddJar(m, kit.Palette, height));
    });

    /// <summary>A jar on its side with a secret target deep in its mouth, which shows only from the piece's front.</summary>
    public static SceneObject FallenJar(this Kit kit, Vector3 at, float yaw, int secretId) => kit.Put("FallenJar", at, yaw, o =>
    {
        const float Length = 2.3f, Radius = Length * Belly;
        o.Add<NavArea>();
        Kit.AddSolidBox(o, new Vector3(0, Radius, 0.35f), new Vector3(1.7f * Radius, 2 * Radius, Length - 0.7f));
        kit.AddStaticMesh(o, m => AddJar(m.From(new Vector3(0, Radius, Length / 2), Kit.FaceFront), kit.Palette, Length));
        kit.ForChild(o).SecretTarget(new(0, Radius, -0.6f), secretId);
    });

    internal static HullCollider Hull(float height) =>
        new() { Mesh = new MeshBuilder().Prism(10, height * Belly * 0.92f, height).Build("Jar") };

    /// <summary>A small pot, for shelves and ropes.</summary>
    internal static void AddPot(MeshBuilder m, Palette palette, float height)
    {
        Color[] colors = [palette.Clay, palette.Glaze, Palette.Paper * 0.8f, palette.Clay * 0.7f];
        var belly = m.RandomRange(0.28f, 0.46f);
        m.Lacquer(colors[(int)m.RandomRange(0, colors.Length - 0.01f)]).Lathe(6, new Vector2(0.18f, 0) * height,
            new Vector2(belly, m.RandomRange(0.3f, 0.6f)) * height, new Vector2(0.13f, 0.85f) * height, new Vector2(0.2f, 1) * height);
    }

    /// <summary>Bare clay below, a painted band, and a glazed shoulder. <paramref name="mouth"/> is a fraction of the height.</summary>
    internal static void AddJar(MeshBuilder m, Palette palette, float height, float mouth = 0.2f, Color? glaze = null)
    {
        var sides = height > 2 ? 16 : 10;
        Vector2 P(float radius, float y) => new Vector2(radius, y) * height;
        Color[] glazes = [palette.Glaze, palette.Glaze * 0.7f, Color.Lerp(palette.Clay, Palette.Ink, 0.5f)];
        var shoulder = glaze ?? glazes[(int)m.RandomRange(0, glazes.Length - 0.01f)];
        m.Paper(palette.Clay).Lathe(sides, P(0.22f, 0), P(0.31f, 0.14f), P(0.37f, 0.32f), P(Belly, 0.44f));
        m.Lacquer(Palette.Paper * 0.85f).Lathe(sides, P(Belly, 0.44f), P(Belly, 0.53f));
        m.Lacquer(shoulder).Lathe(sides, P(Belly, 0.53f), P(0.38f, 0.64f), P(mouth + 0.11f, 0.79f), P(mouth, 0.9f), P(mouth + 0.04f, 0.96f),
            P(mouth + 0.03f, 1), P(mouth - 0.01f, 1), P(mouth - 0.03f, 0.9f), P(mouth, 0.56f), P(0, 0.56f));

        // A row of teeth on the band, and glaze that has run down below it.
        Vector3 On(float side, float radius, float y) =>
            (Masonry.Polar(90 + (side + 0.5f) * 360 / sides, radius + 0.004f) + Vector3.UnitY * y) * height;
        for (var i = 0; i < sides; i++)
        {
            Vector3 left = On(i, Belly, 0.45f), right = On(i + 1, Belly, 0.45f);
            m.FaceTowards(left.Flat(), left, right, ((left + right) / 2) with { Y = 0.52f * height });
            Vector3 a = On(i, Belly, 0.44f), b = On(i + 1, Belly, 0.44f), below = (On(i, 0.37f, 0.32f) + On(i + 1, 0.37f, 0.32f)) / 2;
            m.FaceTowards(a.Flat(), a, b, Vector3.Lerp((a + b) / 2, below, m.RandomRange(0.2f, 1)));
        }
    }
}
