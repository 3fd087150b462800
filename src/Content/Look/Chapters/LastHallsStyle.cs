using static Content.KilnShapes;
using static Content.Kit;
using static Engine.Maths;

namespace Content;

/// <summary>Chapter 6: tall and symmetric. Dark brick, white pointed arches, and windows lit by the kiln's fire.</summary>
public class LastHallsStyle : ChapterStyle
{
    /// <summary>An arcade of pointed arches, with a row of spires in front.</summary>
    public static readonly Skyline Colonnade = new(
        far: azimuth => 0.25f + 0.75f * MathF.Pow(1 - Skyline.Peak(azimuth, 14, 0), 0.6f) * (0.7f + 0.3f * Skyline.Peak(azimuth, 7, 1.57f)),
        near: azimuth => Skyline.Peak(azimuth, 42, 0) switch { < 0.3f and var gap => 1 - gap, _ => 0.25f });

    protected virtual Color WallColor => Brick;

    public override void AddWall(MeshBuilder m, Palette palette, float width, float height)
    {
        const float BayMetres = 2.6f, StoreyMetres = 5;
        m.Paper(WallColor).At(0, height / 2, 0).Box(new Vector3(width, height, 0.3f));
        m.Lacquer(Palette.Ink).At(0, 0.3f, 0).Box(new Vector3(width, 0.6f, 0.44f), 0.04f);
        var storeys = Math.Max((int)MathF.Round(height / StoreyMetres), 1);
        var bays = Math.Max((int)MathF.Round(width / BayMetres), 1);
        var bay = new Vector2(width / bays, height / storeys);
        for (var storey = 0; storey < storeys; storey++)
        {
            m.From(default).Lacquer(Palette.Gold * 0.85f).At(0, (storey + 1) * bay.Y - 0.07f, 0)
                .Box(new Vector3(width, 0.16f, 0.5f), 0.03f);
            if (bay.X < 1 || bay.Y < 1.8f) continue;
            for (var i = 0; i < bays; i++)
                foreach (var side in Sides)
                {
                    m.From(new Vector3((i + 0.5f) * bay.X - width / 2, storey * bay.Y, 0), new Vector3(0, 90 + 90 * side, 0));
                    AddBay(m, palette, bay, storey);
                }
        }
        m.From(default);
    }

    /// <summary>Decorates one bay of a wall's face, which lies at z = -0.15. Here a lancet in a white frame: a window or a niche.</summary>
    protected virtual void AddBay(MeshBuilder m, Palette palette, Vector2 size, int storey)
    {
        var isWindow = storey % 2 == 1;
        var width = MathF.Min(size.X * (isWindow ? 0.3f : 0.55f), 1.5f);
        var height = size.Y - 1.4f;
        AddLancet(m.Paper(Porcelain * 0.7f).At(0, 0.8f, -0.165f), width + 0.22f, height + 0.26f);
        AddLancet(m.Paper(isWindow ? Ember : palette.Glaze * 0.8f, isWindow ? 0.75f : 0.1f).At(0, 0.9f, -0.18f), width, height);
        m.Paper(isWindow ? Palette.Ink : Palette.Gold).At(0, 0.9f + height * 0.55f, -0.195f);
        if (isWindow) m.Box(new Vector3(width, 0.08f, 0.02f));
        else m.Face(new(0, -0.3f, 0), new(-0.16f, 0, 0), new(0, 0.3f, 0), new(0.16f, 0, 0));
    }

    public override void AddGate(MeshBuilder m, Palette palette, float width, float height)
    {
        KilnArchPiece.AddKilnArch(m, palette, width, height, thickness: 0.4f);
        // Brackets for the gate's hanging lanterns.
        foreach (var side in Sides) m.Lacquer(Palette.Gold).At(side * (width / 2 + 0.4f), height, 0).Box(new Vector3(0.7f, 0.07f, 0.07f));
    }

    /// <summary>It has no wings for the open leaves, since every door here stands in a wall.</summary>
    public override void AddDoorway(MeshBuilder m, Palette palette, float width, float height)
    {
        var span = width + 0.4f;
        KilnArchPiece.AddKilnArch(m, palette, span, height, thickness: 0.56f);
        m.Lacquer(Palette.Ink).At(0, height + 0.1f, 0).Box(new Vector3(span, 0.2f, 0.56f), 0.03f);
        foreach (var side in Sides)
        {
            m.From(new Vector3(0, height, 0), new Vector3(0, 90 + 90 * side, 0));
            AddLancet(m.Paper(palette.Glaze, 0.3f).At(0, 0, -0.262f), span, span * ArchRise);
            Emblem.AddEmblem(m, new Vector3(0, span * 0.28f, -0.32f), span * 0.4f);
        }
        m.From(default);
    }

    /// <summary>A glazed cypress in a white pot.</summary>
    public override void AddTree(MeshBuilder m, Palette palette, float height)
    {
        AddBowl(m.Lacquer(Porcelain).At(0, 0, 0), height * 0.12f);
        m.Lacquer(Palette.Gold).Prism(6, height * 0.02f, height * 0.3f);
        m.Lacquer(palette.Leaf).At(0, 0, 0, size: height)
            .Lathe(7, new(0.03f, 0.18f), new(0.1f, 0.3f), new(0.11f, 0.45f), new(0.07f, 0.72f), new(0, 1));
    }

    /// <summary>A flame in a bowl, on a slender obelisk.</summary>
    public override void AddLantern(MeshBuilder m, Palette palette, float height)
    {
        m.Lacquer(Palette.Ink).At(0, 0, 0).Prism(4, 0.3f, 0.18f, 0.03f).Prism(4, 0.17f, height - 0.5f, top: 0.5f);
        AddBowl(m.Lacquer(Porcelain).At(0, height - 0.52f, 0), 0.28f);
        m.Paper(Flame, 0.8f).At(0, height - 0.4f, 0).Lathe(5, new(0.08f, 0), new(0.16f, 0.16f), new(0, 0.55f));
    }

    /// <summary>Glossy diamonds on a dark ground.</summary>
    public override void AddPaving(MeshBuilder m, Palette palette, float width, float depth)
    {
        const float TileMetres = 1.5f;
        var columns = Math.Max((int)MathF.Round(width / TileMetres), 1);
        var rows = Math.Max((int)MathF.Round(depth / TileMetres), 1);
        float x = width / columns / 2, z = depth / rows / 2;
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                m.Lacquer(palette.Stone * 0.85f).At((2 * column + 1) * x - width / 2, -0.012f, (2 * row + 1) * z - depth / 2)
                    .Face(new(-x, 0, -z), new(-x, 0, z), new(x, 0, z), new(x, 0, -z));
                m.Lacquer(palette.Ground * m.RandomRange(1.15f, 1.3f))
                    .Face(new(-x, 0.01f, 0), new(0, 0.01f, z), new(x, 0.01f, 0), new(0, 0.01f, -z));
            }
    }

    /// <summary>A bottle kiln with a glowing mouth on each side.</summary>
    public override void AddLandmark(MeshBuilder m, Palette palette, float width, int variant)
    {
        var radius = width * 0.6f;
        var height = width * (2.2f + 0.5f * variant);
        m.Paper(Brick).At(0, 0, 0)
            .Lathe(8, new(radius, 0), new(radius, width * 0.7f), new(radius * 0.4f, width * 1.5f), new(radius * 0.28f, height));
        m.Lacquer(Porcelain).At(0, width * 0.66f, 0).Prism(8, radius * 1.06f, width * 0.1f);
        m.At(0, height, 0).Prism(8, radius * 0.38f, width * 0.12f);
        m.Paper(Ember, 1).Cone(5, radius * 0.25f, width * 0.6f);
        for (var yaw = 0; yaw < 360; yaw += 90)
            AddLancet(m.From(Polar(yaw, -radius), new Vector3(0, yaw, 0)), width * 0.26f, width * 0.55f);
        m.From(default);
    }
}
