using static Content.Kit;
using static Content.Masonry;

namespace Content;

public static class AqueductPiece
{
    const float SpanMetres = 10, PierMetres = 2, DeckMetres = 1.2f;

    /// <summary>A paved deck on round arches, with a parapet and a gutter of water on each side. It starts at the position.</summary>
    public static void Aqueduct(this Kit kit, Vector3 at, float width, float length, float height)
    {
        kit.Floor(at + Vector3.UnitZ * length / 2, width, length);
        kit.AddShell(at, 0, m =>
        {
            AddArcade(m, kit.Palette, width, length, height);

            // Low enough to pass under the paving of a pier that adjoins the deck.
            foreach (var side in Sides)
            {
                m.Paper(kit.Palette.Clay).At(side * (width / 2 + 0.5f), -0.39f, length / 2).Box(new Vector3(1, 0.4f, length));
                m.At(side * (width / 2 + 0.9f), -0.21f, length / 2).Box(new Vector3(0.24f, 0.2f, length));
                m.Lacquer(kit.Palette.Leaf * 0.7f, 0.35f).At(side * (width / 2 + 0.4f), -0.19f, length / 2)
                    .Box(new Vector3(0.78f, 0.06f, length));
            }
        });
    }

    /// <summary>
    /// An aqueduct that is only seen from afar. It starts at the position, which is the height of its deck. Water pours from its right
    /// side at the distances given in <paramref name="leaks"/>.
    /// </summary>
    public static void FarAqueduct(this Kit kit, Vector3 at, float yaw, float length, float height, params float[] leaks)
    {
        const float Width = 4;
        kit.AddShell(at, yaw, m => AddArcade(m, kit.Palette, Width, length, height));
        foreach (var z in leaks)
            kit.Spout(at + Maths.Euler(0, yaw, 0).Rotate(new Vector3(Width / 2 + 0.6f, -0.4f, z)), yaw - 90, width: 2.2f, height - 0.4f);
    }

    /// <summary>A round, paved platform on a pillar that reaches <paramref name="height"/> metres down.</summary>
    public static SceneObject Pier(this Kit kit, Vector3 at, float radius, float height)
    {
        kit.AddShell(at, 0, m =>
        {
            m.Paper(kit.Palette.Stone * 0.8f).Lathe(14, new(radius * 0.8f, -height - 1), new(radius * 0.7f, -MathF.Min(3, height)),
                new(radius, -0.6f));
            m.Paper(kit.Palette.Clay).Lathe(28, new(radius + 0.1f, -0.6f), new(radius + 0.25f, -0.3f), new(radius + 0.25f, -0.06f));
        });
        return kit.Terrace(at, radius);
    }

    static void AddArcade(MeshBuilder m, Palette palette, float width, float length, float height)
    {
        const int Stones = 9;
        var spans = Math.Max((int)MathF.Round(length / SpanMetres), 1);
        var span = length / spans;
        var radius = (span - PierMetres) / 2;
        var springing = -DeckMetres - radius;
        m.Paper(palette.Stone * 0.9f).At(0, -0.3f - DeckMetres / 2, length / 2).Box(new Vector3(width + 0.1f, DeckMetres, length));
        for (var i = 0; i < spans; i++)
        {
            m.From(new Vector3(0, 0, (i + 0.5f) * span), new Vector3(0, 90, 0));
            AddArch(m.Paper(palette.Clay), new(0, springing, 0), radius, radius, new(width + 0.4f, 0.7f), Stones);
            m.Paper(palette.Stone * 0.8f);
            foreach (var side in Sides)
            {
                for (var k = 0f; k < Stones; k++)
                {
                    var face = Vector3.UnitZ * (side * width / 2);
                    Vector3 a = OnArch(radius, radius, k / Stones) + face, b = OnArch(radius, radius, (k + 1) / Stones) + face;
                    m.At(0, springing, 0).FaceTowards(face, a, b, b with { Y = radius + 0.1f }, a with { Y = radius + 0.1f });
                }

                m.At(side * (span / 2 - PierMetres / 4), -height / 2 - 1, 0).Box(new Vector3(PierMetres / 2, height, width));
            }
        }

        m.From(default);
    }
}
