using static Content.Kit;

namespace Content;

/// <summary>The third chapter: everything is thin and hangs. Masts, ropes and sailcloth take the place of stone.</summary>
public sealed class SkyIsleStyle : ChapterStyle
{
    /// <summary>A fleet of sails behind a bank of cloud.</summary>
    public static readonly Skyline Sails = new(
        far: azimuth => Sail(azimuth * 17, width: 0.26f) * (0.55f + 0.45f * Skyline.Peak(azimuth, 2, 0.6f)),
        near: azimuth => 0.25f * Skyline.Peak(azimuth, 17, 2) + 0.3f * Skyline.Peak(azimuth, 4, 1));

    static readonly Vector3 Hanging = new(90, 0, 0);

    public override void AddWall(MeshBuilder m, Palette palette, float width, float height)
    {
        var bays = Math.Max((int)MathF.Round(width / 1.6f), 1);
        m.Paper(palette.Stone * 0.85f).At(0, 0.15f, 0).Box(new Vector3(width, 0.3f, 0.4f), 0.04f);
        for (var i = 0; i < bays; i++)
        {
            var x = ((i + 0.5f) / bays - 0.5f) * width;
            m.Paper(i % 3 == 1 ? palette.Glaze : Palette.Paper).At(x, height / 2 + 0.1f, 0)
                .Box(new Vector3(width / bays - 0.1f, height - 0.3f, 0.08f));
        }
        m.Lacquer(palette.Accent);
        for (var i = 0; i <= bays; i++) m.At((i / (float)bays - 0.5f) * (width - 0.1f), 0, 0).Prism(5, 0.07f, height + 0.7f, top: 0.4f);
        foreach (var y in (ReadOnlySpan<float>)[0.55f, 1]) m.At(0, height * y, 0).Box(new Vector3(width, 0.06f, 0.14f));
    }

    /// <summary>A blind of battened sailcloth.</summary>
    public override void AddShutter(MeshBuilder m, Palette palette, float width, float height)
    {
        const int Panels = 5;
        for (var i = 0; i < Panels; i++)
        {
            m.Paper(i == 1 ? palette.Glaze : Palette.Paper, glow: 0.15f)
                .At(0, (i + 0.5f) / Panels * height, 0).Box(new Vector3(width - 0.1f, height / Panels, 0.16f));
            m.Lacquer(Palette.Ink).At(0, (i + 1f) / Panels * height - 0.04f, 0).Box(new Vector3(width, 0.07f, 0.24f));
        }
        foreach (var side in Sides)
        {
            m.Lacquer(palette.Accent).At(side * (width / 2 - 0.08f), 0, 0).Prism(6, 0.14f, height);
            Emblem.AddEmblem(m, new Vector3(0, height * 0.7f, side * 0.1f), height * 0.3f);
        }
    }

    public override void AddGate(MeshBuilder m, Palette palette, float width, float height)
    {
        foreach (var side in Sides)
        {
            m.Paper(palette.Stone * 0.8f).At(side * width / 2, 0, 0).Prism(6, 0.28f, 0.3f, 0.05f);
            m.Lacquer(palette.Accent).Prism(6, 0.13f, height * 1.7f, top: 0.3f);
            m.At(side * (width / 2 + 0.35f), height, 0).Box(new Vector3(0.8f, 0.06f, 0.06f));
            m.Lacquer(Palette.Gold).At(side * width / 2, height * 1.7f, 0).Sphere(0.12f, 6);
        }
        Vector3 OnRope(float t) => new((t - 0.5f) * width, height * (1.35f - 0.9f * t * (1 - t)), 0);
        m.Paper(Palette.Ink).At(0, 0, 0).Tube([.. Enumerable.Range(0, 9).Select(i => OnRope(i / 8f))], 0.025f, 4);
        for (var i = 1; i < 6; i++)
            m.At(OnRope(i / 6f).X, OnRope(i / 6f).Y, 0, Hanging)
                .Cloth(i % 2 == 0 ? Palette.Paper : palette.Leaf, 0.8f, 0.4f, 0.03f, segments: 2);
    }

    /// <summary>A weeping tree: a bowed trunk with curtains of blossom.</summary>
    public override void AddTree(MeshBuilder m, Palette palette, float height)
    {
        var lean = Maths.Euler(0, m.RandomRange(0, 360), 0);
        Vector3 At(float up, float aside) => lean.Rotate(new Vector3(aside, up, 0) * height);
        var crown = At(1, 0.14f);
        m.Paper(Palette.Ink * 1.6f).At(0, 0, 0).Tube([At(-0.02f, 0), At(0.4f, -0.05f), At(0.8f, 0.02f), crown], height * 0.025f, 5);
        for (var i = 0; i < 9; i++)
        {
            var tip = crown + Maths.Polar(i * 40, height * m.RandomRange(0.14f, 0.3f), -0.08f * height);
            m.Paper(Palette.Ink * 1.6f).At(0, 0, 0)
                .Tube([crown, Vector3.Lerp(crown, tip, 0.6f) + Vector3.UnitY * height * 0.06f, tip], height * 0.007f, 3);
            var length = height * m.RandomRange(0.3f, 0.55f);
            m.Paper(palette.Leaf * m.RandomRange(0.9f, 1.2f)).At(tip.X, tip.Y - length, tip.Z)
                .Lathe(5, new(0, 0), new(height * 0.06f, length * 0.8f), new(0, length));
        }
    }

    /// <summary>A paper drop that hangs from a crook.</summary>
    public override void AddLantern(MeshBuilder m, Palette palette, float height)
    {
        m.Paper(palette.Stone * 0.8f).At(0, 0, 0).Prism(6, 0.18f, 0.12f, 0.03f);
        m.Lacquer(palette.Accent)
            .Tube([new(0.1f, 0, 0), new(0.22f, height * 0.8f, 0), new(0.16f, height + 0.15f, 0), new(0, height + 0.1f, 0)], 0.025f, 4);
        m.Paper(palette.Light, 0.5f).At(0, height - 0.45f, 0).Lathe(6, new(0, 0), new(0.15f, 0.14f), new(0.11f, 0.34f), new(0.01f, 0.55f));
    }

    public override void AddLandmark(MeshBuilder m, Palette palette, float width, int variant) =>
        SailPiece.AddSail(m, palette, width * (3 + variant * 0.5f));

    /// <summary>One boat in each period: a low hull and, on it, a sail that bellies up to its mast.</summary>
    static float Sail(float phase, float width) => (Maths.Repeat(phase / MathF.Tau, 1) / width) switch
    {
        < 0.2f => 0.14f,
        < 1 and var t => 0.14f + 0.74f * MathF.Sqrt((t - 0.2f) / 0.8f),
        < 1.07f => 1,
        < 1.5f => 0.14f,
        _ => 0,
    };
}
