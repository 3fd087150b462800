using static Content.Growth;

namespace Content;

public static class MoundPiece
{
    /// <summary>
    /// A round lawn on stone tiers that widen downwards. The position is the lawn's centre. It is solid all the way down, but the ledges of
    /// the tiers aren't.
    /// </summary>
    public static SceneObject Mound(this Kit kit, Vector3 at, float radius, int tiers = 6) => kit.PutGround("Mound", at, 0, o =>
    {
        const float TierHeight = 2.4f;
        var height = tiers * TierHeight;
        o.Add(new HullCollider { Mesh = new MeshBuilder().At(0, -height, 0).Prism(24, radius, height).Build("Lawn") });
        kit.AddStaticMesh(o, m =>
        {
            for (var i = 0; i < tiers; i++) AddTier(m, kit.Palette, top: -i * TierHeight, radius + i * 1.3f, TierHeight);
        });
    });

    /// <summary>A stepped hill crowned by a stupa, as scenery. The position is the stupa's foot.</summary>
    public static void StupaHill(this Kit kit, Vector3 at, float radius, int tiers) => kit.AddStaticMesh(kit.Put("StupaHill", at), m =>
    {
        AddStupa(m, kit.Palette, radius * 0.8f);
        for (var i = 0; i < tiers; i++) AddTier(m, kit.Palette, top: -i * 2.6f, radius + i * 1.1f, height: 2.6f);
    });

    /// <summary>A small domed shrine.</summary>
    public static SceneObject Stupa(this Kit kit, Vector3 at, float radius) => kit.Put("Stupa", at, 0, o =>
    {
        o.Add(new CapsuleCollider { Radius = radius, Height = radius * 3, Center = Vector3.UnitY * radius * 0.3f });
        kit.AddStaticMesh(o, m => AddStupa(m, kit.Palette, radius));
    });

    /// <summary>A mossy pillar of bulging rock, as scenery. The position is its top.</summary>
    public static void Crag(this Kit kit, Vector3 at, float radius) => kit.AddShell(at, 0, m => AddCrag(m, kit.Palette, radius));

    /// <summary>Worn layers of rock, with moss and creepers on their ledges.</summary>
    internal static void AddCrag(MeshBuilder m, Palette palette, float radius)
    {
        const float DepthMetres = 30;
        AddCrown(m, palette, default, radius * 0.9f);
        for (var top = 0f; top > -DepthMetres;)
        {
            var height = radius * m.RandomRange(0.4f, 0.9f);
            var r = radius * m.RandomRange(0.85f, 1.1f);
            m.Paper(Color.Lerp(palette.Stone, palette.Clay, m.RandomRange(0, 0.7f)) * 0.9f, glow: 0.06f)
                .At(m.RandomRange(-0.5f, 0.5f), top, m.RandomRange(-0.5f, 0.5f),
                new Vector3(m.RandomRange(-4, 4), m.RandomRange(0, 360), 0))
                .Lathe(9, new(r * 0.86f, -height - 0.5f), new(r, -height * 0.65f), new(r, -height * 0.25f), new(r * 0.88f, 0));
            var ledge = Maths.Polar(m.RandomRange(0, 360), r * 0.9f, top - height * 0.1f);
            AddFoliage(m, palette, ledge, radius * 0.35f);
            AddCreeper(m, FreshLeaf(palette), ledge with { X = ledge.X * 1.25f, Z = ledge.Z * 1.25f }, m.RandomRange(2, 5));
            top -= height;
        }
    }

    internal static void AddStupa(MeshBuilder m, Palette palette, float radius)
    {
        m.Paper(palette.Stone).At(0, 0, 0, size: radius).Lathe(12, new(1.05f, -0.1f), new(1.1f, 0.15f), new(0.85f, 0.3f));
        m.Paper(palette.Accent, glow: 0.12f)
            .Lathe(12, new(0.75f, 0.3f), new(0.95f, 0.7f), new(0.85f, 1.15f), new(0.5f, 1.5f), new(0.2f, 1.6f));
        m.Lacquer(Palette.Gold);
        for (var i = 0; i < 3; i++) AddBud(m.At(0, radius * (1.55f + i * 0.32f), 0), radius * (0.28f - i * 0.07f));
    }

    static void AddTier(MeshBuilder m, Palette palette, float top, float radius, float height)
    {
        m.Paper(palette.Ground).At(0, top, 0).Lathe(24, new(radius + 0.1f, -0.45f), new(radius + 0.3f, -0.2f), new(radius, 0));
        m.Paper(palette.Stone).Lathe(24, new(radius - 0.2f, -height), new(radius + 0.35f, -height * 0.6f), new(radius - 0.1f, -0.4f));
        for (var i = 0; i < 4; i++)
            AddFoliage(m, palette, Maths.Polar(m.RandomRange(0, 360), radius + 0.7f, top - height + 0.2f), 1.1f);
    }
}
