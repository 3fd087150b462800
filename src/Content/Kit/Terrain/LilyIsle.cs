namespace Content;

public static class LilyIslePiece
{
    /// <summary>The pad's flat top, the foot of its slope, and the outer edge of the lane around it.</summary>
    public const float PadRadius = 6, SlopeRadius = 7.7f, LaneRadius = 10.5f;
    public const float LaneDepth = 1;

    static readonly Color Petal = Color.Hex("#F6E3DC"), PetalTip = Color.Hex("#E79AA6");

    /// <summary>
    /// A round isle in a wreath of petals: a raised lily pad, with a sunken lane all around. The position is the pad's top.
    /// </summary>
    public static SceneObject LilyIsle(this Kit kit, Vector3 at) => kit.PutGround("LilyIsle", at, 0, o =>
    {
        Vector2[] pad = [new(SlopeRadius, -LaneDepth), new(PadRadius, 0)];
        Vector2[] lane = [new(LaneRadius - 0.5f, -LaneDepth - 0.6f), new(LaneRadius, -LaneDepth)];
        foreach (var outline in new[] { pad, lane })
            o.Child("Ground", g => g.Tag = Const.TagGround)
                .Add(new HullCollider { Mesh = new MeshBuilder().Lathe(24, outline).Build("Ground") });
        kit.AddStaticMesh(o, m =>
        {
            AddPad(m, kit.Palette, pad);
            AddLane(m, kit.Palette);
            AddPetals(m.From(new(0, -LaneDepth - 0.7f, 0)), count: 22, radius: LaneRadius - 0.6f, length: 3, pitch: 24);
            AddPetals(m.From(new(0, -LaneDepth - 1.7f, 0), new(0, 8, 0)), count: 22, radius: LaneRadius - 1.2f, length: 4, pitch: 2);
        });
    });

    /// <summary>A floating leaf with a flower on it, as scenery. The size is the leaf's radius.</summary>
    public static SceneObject WaterLily(this Kit kit, Vector3 at, float size) => kit.Put("WaterLily", at, 0, o => kit.AddStaticMesh(o, m =>
    {
        m.Lacquer(kit.Palette.Leaf * 1.15f).Lathe(12, new(0.08f * size, -5 * size), new(0.1f * size, -0.3f * size), new(size, 0));
        m.Paper(Palette.Gold, glow: 0.4f).Prism(8, 0.13f * size, 0.25f * size);
        AddPetals(m, count: 9, radius: 0.1f * size, length: 0.7f * size, pitch: 22);
        AddPetals(m, count: 6, radius: 0.1f * size, length: 0.6f * size, pitch: 55);
    }));

    static void AddPad(MeshBuilder m, Palette palette, Vector2[] outline)
    {
        const int Veins = 12;
        var green = Color.Lerp(palette.Leaf, Color.Hex("#9CC46A"), 0.5f);
        m.Paper(green * 0.8f).At(0, -0.01f, 0).Lathe(24, outline);
        m.Paper(Palette.Gold).At(0, 0, 0).Prism(12, 0.45f, 0.02f);
        for (var i = 0; i < Veins; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI / Veins);
            var rim = PadRadius - 0.08f;
            m.Paper(green * (i % 2 == 0 ? 1 : 0.92f)).At(0, 0.004f, 0, new Vector3(0, (i + 0.25f) * 360 / Veins, 0))
                .Face(new(0, 0, 0.5f), new(0.06f - sin * rim, 0, cos * rim), new(0, 0, rim), new(sin * rim - 0.06f, 0, cos * rim));
        }
    }

    /// <summary>Pale paving, so that the lane stands out as the place to be.</summary>
    static void AddLane(MeshBuilder m, Palette palette)
    {
        const int Slabs = 40;
        const float Middle = (SlopeRadius + LaneRadius) / 2;
        m.Paper(palette.Clay).At(0, -LaneDepth, 0).Lathe(24, new(0.9f, -22), new(1.3f, -6), new(6, -3), new(LaneRadius - 0.4f, -0.8f));
        m.Lacquer(palette.Glaze).Lathe(24, new(LaneRadius - 0.4f, -0.8f), new(LaneRadius, -0.03f));
        for (var i = 0; i < Slabs; i++)
            Stonework.AddSlab(m.Paper(Color.Lerp(palette.Stone, palette.Accent, 0.7f)).From(default, new(0, i * 360f / Slabs, 0))
                .At(0, -LaneDepth, Middle), width: MathF.Tau * (SlopeRadius + 0.5f) / Slabs, depth: LaneRadius - SlopeRadius - 0.3f);
    }

    static void AddPetals(MeshBuilder m, int count, float radius, float length, float pitch)
    {
        Vector3[] Section(float along, float width, float lift) => Array.ConvertAll(
            [new Vector3(-width, lift + width * 0.3f, along), new(0, lift + 0.02f, along), new(width, lift + width * 0.3f, along),
                new(0, lift - 0.05f, along)],
            corner => corner * length);

        for (var i = 0; i < count; i++)
        {
            var yaw = (i + 0.5f) * 360 / count;
            var foot = Maths.Euler(0, yaw, 0).Forward() * radius;
            m.At(foot.X, 0, foot.Z, new Vector3(-pitch, yaw, 0));
            m.Paper(Petal).Loft([Section(0, 0.18f, 0), Section(0.45f, 0.33f, -0.06f), Section(0.75f, 0.24f, -0.03f)]);
            m.Paper(PetalTip).Loft([Section(0.75f, 0.24f, -0.03f), Section(1, 0, 0.05f)]);
        }
    }
}
