using static Content.Growth;
using static Content.Kit;

namespace Content;

/// <summary>Chapter 4, the overgrown temple: roots, hedges, buds and worn stones, with no straight line.</summary>
public sealed class OvergrownStyle : ChapterStyle
{
    /// <summary>The crowns of a forest.</summary>
    public static readonly Skyline Canopy = new(
        far: azimuth => 0.55f * Crown(azimuth, 5, 0.3f) + 0.3f * Crown(azimuth, 16, 1) + 0.15f * Crown(azimuth, 47, 2),
        near: azimuth => 0.5f * Crown(azimuth, 7, 2) + 0.35f * Crown(azimuth, 22, 0) + 0.15f * Crown(azimuth, 61, 1));

    public override void AddWall(MeshBuilder m, Palette palette, float width, float height) =>
        HedgePiece.AddHedge(m, palette, width, height, thickness: 0.6f);

    public override void AddGate(MeshBuilder m, Palette palette, float width, float height)
    {
        AddRootArch(m, palette, width, height, thickness: 0.36f);
        foreach (var side in Sides)
            m.Paper(Bark).At(0, 0, 0).Tube([new(side * width * 0.4f, height * 0.8f, 0), new(side * (width / 2 + 0.3f), height + 0.15f, 0),
                new(side * (width / 2 + 0.7f), height, 0)], 0.07f);
        m.Lacquer(palette.Accent).At(0, height * 0.95f, -0.2f, FaceFront).Prism(12, 0.4f, 0.2f, 0.04f);
        Emblem.AddEmblem(m, new Vector3(0, height * 0.95f, -0.43f), 0.55f);
    }

    public override void AddDoorway(MeshBuilder m, Palette palette, float width, float height)
    {
        AddRootArch(m, palette, width + 0.6f, height + 1, thickness: 0.42f);
        foreach (var side in Sides)
            HedgePiece.AddHedge(m.From(new(side * (0.75f * width + 0.3f), 0, 0)), palette, width / 2, height, thickness: 0.8f);
    }

    /// <summary>A lattice of woven roots, through which one sees what it bars.</summary>
    public override void AddShutter(MeshBuilder m, Palette palette, float width, float height)
    {
        const int Count = 7;
        for (var i = 0; i < Count; i++)
        {
            var foot = new Vector3((i / (Count - 1f) - 0.5f) * width, 0, 0);
            var tip = foot with { Y = height - 0.1f - MathF.Abs(foot.X) * 0.15f };
            foreach (var side in Sides)
            {
                var bend = new Vector3(side * width * 0.24f, 0, side * 0.1f);
                AddRoot(m.Paper(Bark * (1 + side * 0.1f)), foot, Vector3.Lerp(foot, tip, 0.33f) + bend,
                    Vector3.Lerp(foot, tip, 0.67f) - bend,
                    tip, 0.07f, 0.035f);
            }
            AddBud(m.Paper(palette.Accent, glow: 0.2f).At(tip.X, tip.Y - 0.05f, 0), 0.11f);
        }
    }

    /// <summary>A strangler fig: roots twist up into a trunk and spread again under the crown.</summary>
    public override void AddTree(MeshBuilder m, Palette palette, float height)
    {
        var turn = m.RandomRange(0, 360);
        for (var i = 0; i < 5; i++)
        {
            var yaw = turn + i * 72;
            var tip = Maths.Polar(yaw + 170, 0.3f, m.RandomRange(0.68f, 0.85f)) * height;
            AddRoot(m.Paper(Bark * m.RandomRange(0.85f, 1.15f)), Maths.Polar(yaw, 0.13f, -0.03f) * height,
                Maths.Polar(yaw + 40, 0.01f, 0.15f) * height, Maths.Polar(yaw + 120, 0.02f, 0.62f) * height, tip,
                height * 0.04f, height * 0.018f);
            AddCrown(m, palette, tip, height * 0.23f);
        }
        AddCrown(m, palette, Vector3.UnitY * height * 0.9f, height * 0.26f);
    }

    /// <summary>A glowing bud on a swaying stem.</summary>
    public override void AddLantern(MeshBuilder m, Palette palette, float height)
    {
        var neck = height - 0.45f;
        m.Paper(palette.Stone).Dome(0.28f, 7);
        AddRoot(m.Paper(palette.Leaf), default, new(0.25f, neck * 0.4f, 0), new(-0.2f, neck * 0.6f, 0), new(0, neck, 0), 0.06f, 0.04f);
        m.Lacquer(palette.Accent).At(0, neck - 0.05f, 0).Lathe(8, new(0.04f, 0), new(0.27f, 0.14f));
        AddBud(m.Paper(palette.Light, 0.7f).At(0, neck, 0), 0.21f);
    }

    /// <summary>Round stepping stones in moss.</summary>
    public override void AddPaving(MeshBuilder m, Palette palette, float width, float depth)
    {
        int columns = Math.Max((int)MathF.Round(width / 1.1f), 1), rows = Math.Max((int)MathF.Round(depth / 1.1f), 1);
        var radius = MathF.Min(width / columns, depth / rows) / 2;
        // Moss covers the floor's slab and slopes down to the lawn.
        m.Paper(palette.Ground * 0.92f).At(0, 0, 0).Loft([Outline(0.5f, -0.09f), Outline(0.02f, -0.02f)]);
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
                m.Paper(Color.Lerp(palette.Stone, palette.Accent, m.RandomRange(0, 0.5f)))
                    .At(((column + 0.5f) / columns - 0.5f) * width + m.RandomRange(-0.08f, 0.08f), -0.04f,
                        ((row + 0.5f) / rows - 0.5f) * depth, new Vector3(0, m.RandomRange(0, 360), 0))
                    .Prism(7, radius * m.RandomRange(0.82f, 1.04f), 0.04f, top: 0.9f);

        Vector3[] Outline(float margin, float y)
        {
            float x = width / 2 + margin, z = depth / 2 + margin;
            return [new(x, y, -z), new(x, y, z), new(-x, y, z), new(-x, y, -z)];
        }
    }

    /// <summary>A stupa or, for odd variants, the tree that has swallowed one.</summary>
    public override void AddLandmark(MeshBuilder m, Palette palette, float width, int variant)
    {
        MoundPiece.AddStupa(m, palette, width * 0.6f);
        if (variant % 2 == 1) AddTree(m, palette, width * 3.4f);
    }

    static float Crown(float azimuth, int count, float shift) => MathF.Sqrt(Skyline.Peak(azimuth, count, shift));
}
