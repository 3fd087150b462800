using static Content.Kit;
using static Content.Masonry;

namespace Content;

/// <summary>Chapter 2, the cisterns: round arches of slate and brick, jars, and mushrooms that glow.</summary>
public sealed class CisternStyle : ChapterStyle
{
    /// <summary>Stalagmites below, stalactites above.</summary>
    public static readonly Skyline Skyline = new(
        far: azimuth => Spike(azimuth, 29, 0.4f) * (0.35f + 0.65f * Skyline.Peak(azimuth, 4, 1)) * 0.85f + 0.15f * Spike(azimuth, 67, 2),
        near: azimuth => Spike(azimuth, 17, 2) * (0.3f + 0.7f * Skyline.Peak(azimuth, 3, 0)) * 0.8f + 0.2f * Spike(azimuth, 43, 1))
    { IsRoofed = true };

    public Action<MeshBuilder, Palette, float, float> Paving { get; init; } = AddOctagons;

    /// <summary>Ashlar with a blind arcade and a round coping.</summary>
    public override void AddWall(MeshBuilder m, Palette palette, float width, float height)
    {
        m.Paper(palette.Stone * 0.9f).At(0, height / 2, 0).Box(new Vector3(width, height, 0.28f));
        m.Paper(palette.Stone * 0.7f).At(0, 0.2f, 0).Box(new Vector3(width, 0.4f, 0.48f), 0.04f);
        m.Lacquer(palette.Glaze).At(0, 0, 0).Tube([new(-width / 2, height, 0), new(width / 2, height, 0)], 0.27f, 8);
        if (height < 1.8f) return;

        var bays = Math.Max((int)MathF.Round(width / 2.2f), 1);
        var radius = MathF.Min(width / bays / 2 - 0.12f, height * 0.4f);
        var springing = height - 0.45f - radius;
        for (var i = 0; i < bays; i++)
        {
            var x = ((i + 0.5f) / bays - 0.5f) * width;
            AddArch(m.Paper(palette.Clay), new(x, springing, 0), radius, radius, new(0.42f, 0.22f), stones: 7);
            foreach (var side in Sides)
            {
                AddArchPane(m.Paper(palette.Stone * 0.6f), new(x, 0, side * 0.15f), radius, springing, facing: side);
                m.Lacquer(i % 2 == 0 ? palette.Glaze * 1.3f : palette.Accent * 0.8f).At(x, springing, side * 0.15f, new Vector3(0, 0, 45))
                    .Box(new Vector3(0.3f, 0.3f, 0.06f));
            }
            m.Paper(palette.Stone * 1.15f);
            foreach (var side in Sides) m.At(x + side * radius, springing / 2, 0).Box(new Vector3(0.22f, springing, 0.42f));
        }
    }

    /// <summary>A round arch on two drums, with a bracket for a lantern on each side.</summary>
    public override void AddGate(MeshBuilder m, Palette palette, float width, float height)
    {
        var radius = width / 2;
        var springing = MathF.Max(height - radius * 0.6f, 2);
        foreach (var side in Sides)
        {
            m.Paper(palette.Stone * 1.1f).At(side * radius, 0, 0).Lathe(8, new(0.42f, 0), new(0.42f, 0.3f), new(0.26f, 0.45f),
                new(0.24f, springing - 0.3f), new(0.42f, springing));
            m.Lacquer(Palette.Ink).At(0, 0, 0)
                .Beam(new(side * radius * 0.8f, height, 0), new(side * (radius + 0.7f), height, 0), new(0.08f, 0.08f));
        }

        AddArch(m.Paper(palette.Clay), new(0, springing, 0), radius, radius, new(0.6f, 0.45f), stones: 9);
        m.Lacquer(palette.Glaze).At(0, springing + radius + 0.1f, 0.35f, FaceFront).Prism(10, 0.42f, 0.7f, 0.04f);
        Emblem.AddEmblem(m, new Vector3(0, springing + radius + 0.1f, -0.38f), 0.6f);
    }

    /// <summary>Two piers under a lit fanlight.</summary>
    public override void AddDoorway(MeshBuilder m, Palette palette, float width, float height)
    {
        var radius = width / 2 + 0.2f;
        m.Paper(palette.Stone * 0.7f).At(0, 0.01f, 0).Box(new Vector3(width + 0.9f, 0.06f, 0.7f), 0.02f);
        DoorPiece.AddWings(m, palette, width, height);
        m.Paper(palette.Clay);
        foreach (var side in Sides) m.At(side * radius, height / 2, 0).Box(new Vector3(0.42f, height, 0.7f), 0.05f);

        m.Lacquer(palette.Glaze).At(0, height + 0.12f, 0).Box(new Vector3(2 * width + 0.3f, 0.26f, 0.74f), 0.05f);
        AddFanlight(m, palette, new Vector3(0, height + 0.25f, 0), radius);
    }

    /// <summary>A clump of tall mushrooms with glowing gills.</summary>
    public override void AddTree(MeshBuilder m, Palette palette, float height)
    {
        var turn = m.RandomRange(0, 360);
        foreach (var (size, yaw, lean) in (ReadOnlySpan<(float, float, float)>)[(1, 0, 0.06f), (0.62f, 130, 0.36f), (0.36f, 250, 0.6f)])
        {
            var h = height * size;
            var top = Maths.Polar(turn + yaw, lean * h, 0.82f * h);
            m.Paper(Palette.Paper * 0.75f).At(0, 0, 0).Tube([new(0, -0.1f, 0), top * new Vector3(0.75f, 0.45f, 0.75f), top], h * 0.045f);
            m.Paper(palette.Leaf, 0.7f).At(top).Lathe(10, new(h * 0.04f, -h * 0.06f), new(h * 0.3f, 0));
            m.Lacquer(palette.Glaze).Lathe(10, new(h * 0.32f, 0), new(h * 0.27f, h * 0.09f), new(h * 0.14f, h * 0.16f), new(0, h * 0.18f));
        }
    }

    /// <summary>A paper globe on the mouth of a slim pot.</summary>
    public override void AddLantern(MeshBuilder m, Palette palette, float height)
    {
        var neck = height - 0.5f;
        m.Paper(palette.Clay).At(0, 0, 0).Lathe(8, new(0.16f, 0), new(0.27f, neck * 0.35f), new(0.08f, neck * 0.85f), new(0.16f, neck));
        m.Paper(palette.Light, 0.75f).At(0, height - 0.27f, 0).Sphere(0.26f, 8);
        m.Lacquer(Palette.Ink).At(0, height - 0.05f, 0).Prism(8, 0.11f, 0.06f);
    }

    public override void AddPaving(MeshBuilder m, Palette palette, float width, float depth) => Paving(m, palette, width, depth);

    /// <summary>Slabs on both sides of a dry channel that is tiled with chevrons pointing along z.</summary>
    public static void AddChannel(MeshBuilder m, Palette palette, float width, float depth)
    {
        const float HalfChannel = 0.7f, Kerb = 0.2f, Tile = 0.8f;
        var bank = width / 2 - HalfChannel - Kerb;
        foreach (var side in Sides)
        {
            Stonework.AddPaving(m.From(Vector3.UnitX * (side * (width - bank) / 2)), palette, bank, depth, size: 1.2f);
            m.From(default).Paper(palette.Clay).At(side * (HalfChannel + Kerb / 2), -0.02f, 0).Box(new Vector3(Kerb, 0.04f, depth));
            m.At(0, 0, -depth / 2);
            for (var i = 0; (i + 1.5f) * Tile < depth; i++)
            {
                float x = side * HalfChannel, near = i * Tile, far = near + Tile - 0.04f;
                m.Paper(i % 4 == 0 ? Color.Lerp(palette.Glaze, Palette.Paper, 0.5f) : palette.Glaze * 1.15f)
                    .FaceTowards(Vector3.UnitY, new(x, 0, near), new(x, 0, far), new(0, 0, far + Tile / 2), new(0, 0, near + Tile / 2));
            }
        }
    }

    /// <summary>Bricks in basket weave.</summary>
    public static void AddBricks(MeshBuilder m, Palette palette, float width, float depth)
    {
        int columns = (int)width, rows = (int)depth;
        var size = new Vector2(width / columns, depth / rows);
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
                foreach (var side in Sides)
                {
                    var isAcross = (row + column) % 2 == 0;
                    var offset = size / 4 * (isAcross ? Vector2.UnitY : Vector2.UnitX);
                    var (x, z) = (size.X / 2 - offset.X - 0.015f, size.Y / 2 - offset.Y - 0.015f);
                    var isBorder = MathF.Abs(MathF.Abs(column + 0.5f - columns / 2f) - 2.5f) < 0.1f;
                    m.Paper((isBorder ? palette.Glaze : palette.Stone) * m.RandomRange(0.88f, 1.12f))
                        .At((column + 0.5f) * size.X - width / 2 + side * offset.X, 0, (row + 0.5f) * size.Y - depth / 2 + side * offset.Y)
                        .Face(new(-x, 0, -z), new(-x, 0, z), new(x, 0, z), new(x, 0, -z));
                }
    }

    /// <summary>Eight-sided slates with a small glazed or brick tile where four meet.</summary>
    static void AddOctagons(MeshBuilder m, Palette palette, float width, float depth)
    {
        int columns = Math.Max((int)MathF.Round(width / 1.4f), 1), rows = Math.Max((int)MathF.Round(depth / 1.4f), 1);
        float x = width / columns / 2 - 0.02f, z = depth / rows / 2 - 0.02f, cut = MathF.Min(x, z) * 0.32f;
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                m.At(((column + 0.5f) / columns - 0.5f) * width, 0, ((row + 0.5f) / rows - 0.5f) * depth);
                m.Paper(palette.Stone * m.RandomRange(0.92f, 1.12f)).Face(new(-x, 0, cut - z), new(-x, 0, z - cut), new(cut - x, 0, z),
                    new(x - cut, 0, z), new(x, 0, z - cut), new(x, 0, cut - z), new(x - cut, 0, -z), new(cut - x, 0, -z));
                if (row == 0 || column == 0) continue;

                m.At(((float)column / columns - 0.5f) * width, 0, ((float)row / rows - 0.5f) * depth);
                m.Paper((row + column) % 2 == 0 ? palette.Clay : palette.Glaze)
                    .Face(new(-cut, 0, 0), new(0, 0, cut), new(cut, 0, 0), new(0, 0, -cut));
            }
    }

    public override void AddLandmark(MeshBuilder m, Palette palette, float width, int variant) =>
        JarPiece.AddJar(m.At(0, 0, 0), palette, width * (1.3f + 0.2f * variant));

    static float Spike(float azimuth, int count, float shift) => MathF.Pow(1 - Skyline.Peak(azimuth, count, shift), 1.5f);
}
