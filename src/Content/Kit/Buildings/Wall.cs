using static Content.Kit;

namespace Content;

public static class WallPiece
{
    /// <summary>
    /// A plastered wall with posts, a stone base and a tiled coping. Crates and blocks held by the magnet turn to lie flat against it.
    /// </summary>
    public static SceneObject Wall(this Kit kit, Vector3 at, float width, float height = 2.6f, float yaw = 0) =>
        kit.Put("Wall", at, yaw, o =>
        {
            o.Tag = Const.TagGrabbableRotateWall;
            AddSolidBox(o, new Vector3(0, height / 2, 0), new Vector3(width, height, 0.36f));
            kit.AddStaticMesh(o, m => kit.Palette.Style.AddWall(m, kit.Palette, width, height));
        });

    /// <summary>
    /// Walls on both sides of a gate, so that it cannot be bypassed. <paramref name="from"/> and <paramref name="to"/> are distances from
    /// the gate's centre.
    /// </summary>
    public static void FlankingWalls(this Kit kit, Vector3 gate, float from, float to, float height)
    {
        foreach (var side in Sides) kit.Wall(gate + new Vector3(side * (from + to) / 2, 0, 0), to - from, height);
    }

    /// <summary>The small tiled roof along the top of the wall.</summary>
    static void AddCoping(MeshBuilder m, float width, float height)
    {
        var half = width / 2 + 0.14f;
        var top = height + 0.3f;
        Vector3[] Profile(float x) =>
        [
            new(x, height, -0.44f), new(x, height, 0.44f), new(x, height + 0.08f, 0.44f),
            new(x, top, 0.06f), new(x, top, -0.06f), new(x, height + 0.08f, -0.44f),
        ];
        m.Paper(Palette.Ink).At(0, 0, 0).Loft([Profile(-half), Profile(half)]);
        m.Paper(Palette.Ink * 1.5f).At(0, top, 0).Box(new Vector3(2 * half + 0.06f, 0.1f, 0.15f), 0.02f);
    }

    internal static void AddWall(MeshBuilder m, Palette palette, float width, float height)
    {
        m.Paper(palette.Stone * 0.78f);
        for (var x = -width / 2; x < width / 2 - 0.01f;)
        {
            var stone = MathF.Min(m.RandomRange(0.6f, 1.1f), width / 2 - x);
            m.At(x + stone / 2, 0.24f, 0).Box(new Vector3(stone - 0.02f, 0.48f + m.RandomRange(-0.05f, 0.05f), 0.46f), 0.04f);
            x += stone;
        }
        m.Paper(Color.Lerp(palette.Stone, Color.White, 0.45f))
            .At(0, height / 2 + 0.1f, 0).Box(new Vector3(width, height - 0.4f, 0.24f));
        var posts = Math.Max((int)MathF.Round(width / 2.4f), 1);
        m.Lacquer(palette.Accent * 0.8f);
        for (var i = 0; i <= posts; i++) m.At((i / (float)posts - 0.5f) * (width - 0.2f), 0.4f, 0).Prism(4, 0.2f, height - 0.45f);
        var end = new Vector3(width / 2 + 0.12f, height - 0.03f, 0);
        m.Lacquer(Palette.Ink).At(0, 0, 0).Beam(end with { X = -end.X }, end, new(0.8f, 0.07f), bevel: 0.02f);
        AddCoping(m, width, height);
    }
}
