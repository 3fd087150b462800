using static Content.Growth;
using static Content.Kit;

namespace Content;

/// <summary>Plants of the ground. Except for the stump they have no collider.</summary>
public static class UndergrowthPieces
{
    public delegate void Plant(MeshBuilder m, Palette palette);

    /// <summary>Plants along a circle, clockwise from one yaw to another. The kinds take turns.</summary>
    public static void Border(this Kit kit, Vector3 center, float radius, float fromYaw, float toYaw, params Plant[] kinds) =>
        kit.Sow(center, (int)((toYaw - fromYaw) * Maths.DegToRad * radius / 0.8f), kinds,
            (m, t) => Maths.Polar(float.Lerp(fromYaw, toYaw, t), radius + m.RandomRange(-0.6f, 0.6f)));

    /// <summary>A round patch of plants. The kinds take turns.</summary>
    public static void Patch(this Kit kit, Vector3 center, float radius, params Plant[] kinds) =>
        kit.Sow(center, (int)(radius * radius * 3) + 2, kinds, (m, t) => Maths.Polar(m.RandomRange(0, 360), radius * MathF.Sqrt(t)));

    /// <summary>A broken trunk that is open on its front. Whatever sits 1.2 m up inside it is seen only from there.</summary>
    public static void HollowStump(this Kit kit, Vector3 at, float yaw) => kit.Put("HollowStump", at, yaw, o =>
    {
        const float Radius = 0.85f, Height = 2.1f;
        AddSolidBox(o, new Vector3(0, Height / 2, Radius), new Vector3(2 * Radius, Height, 0.3f));
        foreach (var side in Sides) AddSolidBox(o, new Vector3(side * Radius, Height / 2, 0.2f), new Vector3(0.3f, Height, 1.4f));
        kit.AddStaticMesh(o, m =>
        {
            for (var turn = -120; turn <= 120; turn += 24)
                AddRoot(m.Paper(Bark * m.RandomRange(0.7f, 1)), Maths.Polar(turn, Radius * 1.6f, -0.2f), Maths.Polar(turn, Radius, 0.3f),
                    Maths.Polar(turn, Radius, 1), Maths.Polar(turn, Radius, Height + m.RandomRange(-0.1f, 0.1f)), 0.34f, 0.2f);
            AddFoliage(m, kit.Palette, new(0, Height + 0.15f, 0.1f), 1.35f);
        });
    });

    public static void Fern(MeshBuilder m, Palette palette)
    {
        Vector3 left = new(-0.15f, 0.5f, 0.38f), right = left with { X = -left.X }, tip = new(0, 0.5f, 0.95f);
        var size = m.RandomRange(0.7f, 1.3f);
        m.Paper(Color.Lerp(palette.Leaf, FreshLeaf(palette), m.RandomRange(0.1f, 0.7f)), glow: 0.12f);
        for (var i = 0; i < 6; i++)
            m.At(0, 0, 0, new Vector3(m.RandomRange(-22, 8), i * 60 + m.RandomRange(-20, 20), 0), size)
                .Face(default, left, right).Face(right, left, default).Face(left, tip, right).Face(right, tip, left);
    }

    public static void Flowers(MeshBuilder m, Palette palette)
    {
        var color = m.RandomRange(0, 1) < 0.6f ? Blossom : palette.Accent;
        for (var i = 0; i < 3; i++)
        {
            var head = Maths.Polar(i * 120, m.RandomRange(0.15f, 0.4f), m.RandomRange(0.25f, 0.6f));
            m.Paper(palette.Leaf).At(head.X, 0, head.Z).Cone(3, 0.025f, head.Y);
            AddFlower(m.At(head, new Vector3(25, m.RandomRange(0, 360), 0)), color, 0.14f);
        }
    }

    public static void Reeds(MeshBuilder m, Palette palette)
    {
        var color = Color.Lerp(FreshLeaf(palette), Palette.PaleGold, m.RandomRange(0.2f, 0.8f));
        for (var i = 0; i < 8; i++)
            m.At(m.RandomRange(-0.3f, 0.3f), 0, m.RandomRange(-0.3f, 0.3f), new Vector3(m.RandomRange(-88, -66), i * 97, 0))
                .Cloth(color, m.RandomRange(0.6f, 1.2f), 0.14f, 0.01f);
    }

    public static void Mushrooms(MeshBuilder m, Palette palette)
    {
        for (var i = 0; i < 2; i++)
            m.At(i * 0.35f, 0, 0, new Vector3(m.RandomRange(-15, 15), 0, i * -20), m.RandomRange(0.25f, 0.6f) / (i + 1))
                .Paper(palette.Accent * 0.8f, glow: 0.25f).Prism(5, 0.13f, 0.9f, top: 0.6f)
                .Paper(Glowworm, glow: 0.5f).Lathe(7, new(0.55f, 0.85f), new(0.38f, 1.1f), new(0, 1.2f));
    }

    static void Sow(this Kit kit, Vector3 center, int count, Plant[] kinds, Func<MeshBuilder, float, Vector3> positionAt) =>
        kit.AddStaticMesh(kit.Put("Undergrowth", center with { Y = center.Y - 0.08f }), m =>
        {
            for (var i = 0; i < count; i++)
                kinds[i % kinds.Length](m.From(positionAt(m, (i + 0.5f) / count), new Vector3(0, m.RandomRange(0, 360), 0)), kit.Palette);
        });
}
