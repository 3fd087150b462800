using static Content.Kit;

namespace Content;

/// <summary>Paving and masonry meshes that the terrain pieces share.</summary>
static class Stonework
{
    /// <summary>The gap between two stones, in metres.</summary>
    public const float JointWidth = 0.03f;

    /// <summary>Rows of stones of random length in the XZ plane, centred on the origin.</summary>
    public static void AddPaving(MeshBuilder m, Palette palette, float width, float depth, float size)
    {
        var rows = Math.Max((int)MathF.Round(depth / size), 1);
        for (var row = 0; row < rows; row++)
        {
            var z = (row + 0.5f) * depth / rows - depth / 2;
            for (var x = -width / 2; x < width / 2 - 0.01f;)
            {
                var length = MathF.Min(size * m.RandomRange(0.75f, 1.6f), width / 2 - x);
                if (width / 2 - x - length < size * 0.45f) length = width / 2 - x;
                m.Paper(palette.Stone).At(x + length / 2, m.RandomRange(-0.012f, 0), z);
                AddSlab(m, length - JointWidth, depth / rows - JointWidth);
                x += length;
            }
        }
    }

    /// <summary>A bevelled stone: only its top face and bevel, since the rest is hidden.</summary>
    public static void AddSlab(MeshBuilder m, float width, float depth)
    {
        const float Bevel = 0.03f;
        Vector3[] Edge(float inset, float y)
        {
            var x = width / 2 - inset;
            var z = depth / 2 - inset;
            return [new(x, y, -z), new(x, y, z), new(-x, y, z), new(-x, y, -z)];
        }
        m.Loft([Edge(0, -Bevel / 2), Edge(Bevel, 0)]);
    }

    /// <summary>The side beams of steps and ramps.</summary>
    public static void AddStringers(MeshBuilder m, Palette palette, float width, float height, float length)
    {
        foreach (var side in Sides)
            m.Paper(palette.Stone * 0.8f).At(side * (width / 2 + 0.14f), 0, 0)
                .Beam(new(0, 0.06f, -0.1f), new(0, height + 0.06f, length), new(0.28f, 0.3f), bevel: 0.04f);
    }
}
