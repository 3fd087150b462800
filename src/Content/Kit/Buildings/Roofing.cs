using static Content.Kit;

namespace Content;

/// <summary>The roof mesh that buildings and gimmicks share.</summary>
static class Roofing
{
    /// <summary>A dark tiled roof with a ridge and gold knobs on its upturned corners.</summary>
    public static void AddRoof(MeshBuilder m, float width, float depth)
    {
        var height = MathF.Min(width, depth) * 0.3f;
        var lift = MathF.Min(width, depth) * 0.07f;
        m.Paper(Palette.Ink).At(0, 0, 0).Roof(width, depth, height, lift, 0.12f);
        var ridge = MathF.Max(width - depth, 0) / 2 + 0.06f * depth;
        m.Paper(Palette.Ink * 1.5f).Beam(new(-ridge - 0.1f, height, 0), new(ridge + 0.1f, height, 0), new(0.16f, 0.2f), 0.1f, 1.2f, 0.02f);
        m.Paper(Palette.Gold);
        foreach (var x in Sides)
            foreach (var z in Sides) m.At(x * width / 2, lift + 0.02f, z * depth / 2).Sphere(0.09f, 6);
    }
}
