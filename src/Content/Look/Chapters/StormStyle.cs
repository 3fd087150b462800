using static Content.BasaltPiece;
using static Content.Kit;

namespace Content;

/// <summary>The fifth chapter: everything is sharp, six-sided and bent by the wind.</summary>
public sealed class StormStyle : ChapterStyle
{
    /// <summary>Saw teeth that all lean the same way.</summary>
    public static readonly Skyline Crags = new(
        far: azimuth => 0.75f * Tooth(azimuth * 11) * (0.5f + 0.5f * Skyline.Peak(azimuth, 2, 1)) + 0.25f * Tooth(azimuth * 47),
        near: azimuth => 0.7f * Tooth(azimuth * 19 + 2) * (0.3f + 0.7f * Skyline.Peak(azimuth, 3, 0.4f)) + 0.2f * Tooth(azimuth * 71));

    /// <summary>A palisade of basalt columns.</summary>
    public override void AddWall(MeshBuilder m, Palette palette, float width, float height)
    {
        var count = Math.Max((int)MathF.Round(width / 0.55f), 2);
        for (var i = 0; i < count; i++)
        {
            var foot = new Vector3(((i + 0.5f) / count - 0.5f) * width, -0.2f, Sides[i % 2] * 0.05f);
            AddColumn(m.Paper(palette.Stone * m.RandomRange(0.7f, 1.1f)), foot, 0.36f, height * m.RandomRange(1.06f, 1.25f), slant: 0.9f);
        }
        m.Lacquer(palette.Glaze).At(0, height * 0.3f, 0).Box(new Vector3(width, 0.07f, 0.76f));
    }

    /// <summary>Two columns of unequal height under a slanting blade.</summary>
    public override void AddGate(MeshBuilder m, Palette palette, float width, float height)
    {
        foreach (var side in Sides)
            AddColumn(m.Paper(palette.Stone * 0.8f), new(side * width / 2, 0, 0), 0.32f, height * (1.45f + side * 0.22f), slant: 1.6f);
        var reach = width / 2 + 1;
        m.Lacquer(palette.Accent).Beam(new(-reach, height, 0), new(reach, height, 0), new(0.16f, 0.14f))
            .Beam(new(-reach, height * 1.05f, 0), new(reach + 0.6f, height * 1.55f, 0), new(0.3f, 0.24f), bevel: 0.03f);
    }

    public override void AddDoorway(MeshBuilder m, Palette palette, float width, float height)
    {
        foreach (var side in Sides) AddWall(m.From(new Vector3(side * width * 0.77f, 0, 0)), palette, width * 0.54f, height);
        m.From(default).Lacquer(palette.Accent).Beam(new(-width, height + 0.2f, 0), new(width, height + 0.9f, 0), new(0.5f, 0.3f));
    }

    /// <summary>Pale stakes, bound in red.</summary>
    public override void AddShutter(MeshBuilder m, Palette palette, float width, float height)
    {
        var count = (int)(width / 0.3f);
        for (var i = 0; i < count; i++)
            AddColumn(m.Paper(Palette.Paper * m.RandomRange(0.6f, 0.8f)), Vector3.UnitX * ((i + 0.5f) / count - 0.5f) * width, 0.17f,
                height - 0.1f, slant: 1.2f);
        foreach (var up in (ReadOnlySpan<float>)[0.25f, 0.72f])
            m.Lacquer(Palette.Red).At(0, height * up, 0).Box(new Vector3(width, 0.16f, 0.36f));
    }

    /// <summary>A pine whose needles all stream to one side.</summary>
    public override void AddTree(MeshBuilder m, Palette palette, float height)
    {
        Vector3 At(float up) => new Vector3(0.3f * up * up, up, 0) * height;
        m.Paper(Palette.Ink * 1.5f).At(0, 0, 0).Tube([At(-0.02f), At(0.3f), At(0.6f), At(0.95f)], height * 0.035f, 5);
        for (var up = 0.42f; up < 1; up += 0.13f)
            m.Paper(palette.Leaf * m.RandomRange(0.85f, 1.2f))
                .At(At(up).X - height * 0.08f, At(up).Y, 0, new Vector3(0, m.RandomRange(-30, 30), -80))
                .Lathe(4, new(0, 0), new(height * 0.085f, height * 0.12f), new(0, height * (0.85f - 0.45f * up)));
    }

    /// <summary>A glowing crystal on a stump of basalt.</summary>
    public override void AddLantern(MeshBuilder m, Palette palette, float height)
    {
        AddColumn(m.Paper(palette.Stone * 0.7f), default, 0.2f, height - 0.5f, slant: 0);
        m.Paper(palette.Light, 0.5f).At(0, height - 0.52f, 0).Lathe(6, new(0.08f, 0), new(0.17f, 0.2f), new(0, 0.7f));
    }

    public override void AddPaving(MeshBuilder m, Palette palette, float width, float depth) =>
        AddHoneycomb(m, palette, width, depth, edgeDepth: 0.3f);

    public override void AddLandmark(MeshBuilder m, Palette palette, float width, int variant)
    {
        if (variant % 2 == 0) AddStack(m, palette, width * 0.9f, width * (3.5f + variant), Vector3.UnitX);
        else MastPiece.AddMast(m, palette, width * 5);
    }

    static float Tooth(float phase) => Maths.Repeat(phase / MathF.Tau, 1) is var t && t < 0.85f ? t / 0.85f : (1 - t) / 0.15f;
}
