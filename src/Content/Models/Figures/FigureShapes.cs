using static Content.FigureBones;

namespace Content;

/// <summary>The meshes attached to a figure's bones, cached per outfit.</summary>
static class FigureShapes
{
    static readonly Dictionary<FigureOutfit, List<(string Bone, Mesh Mesh)>> Cache = [];
    static readonly Color Ink = Color.Hex("#241D26"), Lips = Color.Hex("#B5544A");

    public static List<(string Bone, Mesh Mesh)> Of(FigureOutfit outfit)
    {
        if (Cache.TryGetValue(outfit, out var parts)) return parts;
        parts = Cache[outfit] = [];

        Add(Hips, m => m.Paint(outfit.Skirt).At(0, -0.02f, 0).Lathe(8, new(0.08f, 0), new(0.12f, 0.05f), new(0.1f, 0.16f)));
        Add(Spine, m => AddSkirt(m, outfit, 0));
        Add(Spine, m => AddSkirt(m, outfit, 180));
        Add(Spine, m => m.Paint(outfit.Trim).Lathe(8, new(0.11f, -0.035f), new(0.115f, 0.045f))
            .Paint(outfit.Robe).Lathe(8, new(0.1f, 0.04f), new(0.11f, 0.16f)));
        Add(Torso, m => m.Paint(outfit.Robe).Lathe(8, new(0.11f, 0), new(0.14f, 0.12f), new(0.13f, 0.21f), new(0.06f, 0.28f))
            .Paint(outfit.Trim).At(0, 0.24f, 0).Lathe(8, new(0.085f, 0), new(0.065f, 0.05f)));
        Add(Neck, m => m.Paint(outfit.Skin).Prism(6, 0.04f, 0.08f));
        Add(Head, m => AddHead(m, outfit));

        foreach (var side in FigureSide.Both)
        {
            Add(side.Arm, m => m.Paint(outfit.Robe).At(0, -0.01f, 0).Sphere(0.056f, 8)
                .At(0, -0.24f, 0).Lathe(8, new(0.042f, 0), new(0.052f, 0.23f)));
            Add(side.Forearm, m => AddSleeve(m, outfit));
            Add(side.Hand, m => m.Paint(outfit.Skin).At(0, -0.11f, 0).Lathe(6, new(0.02f, 0), new(0.034f, 0.04f), new(0.022f, 0.13f))
                .At(0, -0.045f, 0.034f, new Vector3(-25, 0, 0)).Box(new Vector3(0.018f, 0.05f, 0.018f), 0.006f));
            Add(side.Thigh, m => m.Paint(Ink).At(0, -LegSegmentLength, 0).Lathe(6, new(0.045f, 0), new(0.065f, LegSegmentLength)));
            Add(side.Shin, m => m.Paint(Ink).At(0, -LegSegmentLength, 0).Lathe(6, new(0.036f, 0), new(0.045f, LegSegmentLength)));
            Add(side.Foot, m => m.Paint(outfit.Trim).At(0, -0.02f, 0).Prism(6, 0.045f, 0.1f)
                .Paint(outfit.Hat).At(0, -0.03f, 0.035f).Box(new Vector3(0.075f, 0.06f, 0.19f), 0.022f));
            Add(side.Eye, m => m.Paint(Ink).Box(new Vector3(0.03f, 0.05f, 0.014f), 0.007f)
                .Paint(Color.White, glow: 0.6f).At(0.006f, 0.012f, 0.006f).Box(new Vector3(0.008f, 0.011f, 0.006f)));
        }
        for (var i = 0; i < Ribbon.Length; i++)
        {
            var width = 0.05f + 0.012f * i;
            Add(Ribbon[i], m => m.Paint(outfit.Ribbon).At(0, -0.085f, 0).Box(new Vector3(width, 0.18f, 0.008f), 0.003f));
        }
        return parts;

        void Add(string bone, Action<MeshBuilder> shape) => parts.Add((bone, new MeshBuilder().With(shape).Build(bone)));
    }

    /// <summary>A sleeve that widens to an open cuff and hangs slightly backwards.</summary>
    static void AddSleeve(MeshBuilder m, FigureOutfit outfit)
    {
        m.At(0, -0.215f, -0.03f, new Vector3(8, 0, 0));
        m.Paint(outfit.Trim).Loft([Arc(0.106f, 0), Arc(0.106f, 0.025f), Arc(0.09f, 0.025f), Arc(0.096f, 0)], closed: true);
        m.Paint(outfit.Robe).Loft(
            [Arc(0.104f, 0.025f), Arc(0.068f, 0.12f), Arc(0.044f, 0.225f), Arc(0.03f, 0.2f), Arc(0.058f, 0.12f), Arc(0.09f, 0.025f)],
            closed: true);

        static Vector3[] Arc(float radius, float height) => FigureShapes.Arc(radius, height, 0, 315, 8);
    }

    /// <summary>Half a skirt. The halves overlap at the sides so that each can swing away from a knee.</summary>
    static void AddSkirt(MeshBuilder m, FigureOutfit outfit, float facing)
    {
        m.Paint(outfit.Trim).Loft([Half(0.235f, -0.47f), Half(0.245f, -0.44f)]);
        m.Paint(outfit.Skirt).Loft([Half(0.245f, -0.44f), Half(0.19f, -0.25f), Half(0.115f, 0)]);

        Vector3[] Half(float radius, float height) => Arc(radius, height, facing - 115, facing + 115, 7);
    }

    /// <summary>Vertices of a horizontal arc between two yaw angles, measured from the front.</summary>
    static Vector3[] Arc(float radius, float height, float from, float to, int count) => [.. Enumerable.Range(0, count).Select(i =>
    {
        var (sin, cos) = MathF.SinCos((from + (to - from) * i / (count - 1)) * Maths.DegToRad);
        return new Vector3(-sin * radius, height, cos * radius);
    })];

    /// <summary>The face is slightly emissive so that it stays readable in the hat's shadow.</summary>
    static void AddHead(MeshBuilder m, FigureOutfit outfit) => m
        .Paint(outfit.Skin, glow: 0.25f).At(0, 0.11f, 0).Sphere(0.135f, 14)
        .Paint(outfit.Hair).At(0, 0.135f, -0.024f).Sphere(0.142f, 11)
        .At(0, -0.13f, -0.085f).Lathe(7, new(0.05f, 0), new(0.085f, 0.06f), new(0.1f, 0.24f))
        .Paint(outfit.Hat).At(0, 0.205f, -0.02f, new Vector3(-9, 0, 0))
        .Lathe(12, new(0.31f, -0.045f), new(0.325f, -0.028f), new(0.15f, 0.03f), new(0.115f, 0.11f), new(0.03f, 0.19f))
        .Paint(outfit.Ribbon).Lathe(12, new(0.158f, 0.029f), new(0.137f, 0.07f));
}
