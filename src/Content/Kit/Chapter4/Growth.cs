namespace Content;

/// <summary>The curved shapes that the overgrown temple is made of.</summary>
static class Growth
{
    public static readonly Color Bark = Color.Hex("#9A7B5A");
    public static readonly Color Blossom = Color.Hex("#EFA3B0");
    public static readonly Color Glowworm = Color.Hex("#B4E070");

    public static Color FreshLeaf(Palette palette) => palette.Ground * 1.27f;

    /// <summary>The palette with which foliage comes out as blossom.</summary>
    public static Palette InBloom(Palette palette) => palette with { Leaf = Blossom, Ground = Color.Hex("#C8B4B0") };

    /// <summary>A tapering tube along a cubic Bézier curve.</summary>
    public static void AddRoot(MeshBuilder m, Vector3 from, Vector3 bend1, Vector3 bend2, Vector3 to, float fromRadius, float toRadius)
    {
        const int Segments = 9, Corners = 6;
        var rings = new Vector3[Segments + 1][];
        var right = new Vector3(0.8f, 0.1f, 0.6f);
        for (var i = 0; i <= Segments; i++)
        {
            var t = (float)i / Segments;
            var tangent = (PointAt(t + 0.01f) - PointAt(t - 0.01f)).Normalized();
            // Parallel transport keeps the rings from twisting.
            right = (right - tangent * Vector3.Dot(right, tangent)).Normalized();
            var up = Vector3.Cross(tangent, right);
            var radius = float.Lerp(fromRadius, toRadius, t) * m.RandomRange(0.92f, 1.08f);
            rings[i] = new Vector3[Corners];
            for (var k = 0; k < Corners; k++)
            {
                var (sin, cos) = MathF.SinCos(k * MathF.Tau / Corners);
                rings[i][k] = PointAt(t) + (right * sin + up * cos) * radius;
            }
        }
        m.At(0, 0, 0).Loft(rings);

        Vector3 PointAt(float t) => CurveUtils.CubicBezierCurve(from, bend1, bend2, to, t);
    }

    /// <summary>Two intertwined roots that arch over the x axis, each from one foot to the other.</summary>
    public static void AddRootArch(MeshBuilder m, Palette palette, float width, float height, float thickness)
    {
        foreach (var side in Kit.Sides)
        {
            AddRoot(m.Paper(Bark * (1 + side * 0.08f)), new(side * width / 2, -0.6f, 0),
                new(side * width * 0.62f, height * 1.3f, side * thickness * 2),
                new(-side * width * 0.5f, height * 1.5f, -side * thickness), new(-side * width * 0.52f, -0.6f, side * thickness),
                thickness, thickness * 0.4f);
            AddCrown(m, palette, new Vector3(side * width * 0.27f, height * 0.98f, 0), thickness * 2.2f);
        }
    }

    /// <summary>A cushion of leaves.</summary>
    public static void AddFoliage(MeshBuilder m, Palette palette, Vector3 at, float radius) =>
        m.Paper(Color.Lerp(palette.Leaf, FreshLeaf(palette), m.RandomRange(0, 0.7f)), glow: 0.16f)
            .At(at, new Vector3(m.RandomRange(-9, 9), m.RandomRange(0, 360), 0), radius)
            .Lathe(8, new(0.55f, -0.3f), new(1, 0), new(0.82f, 0.38f), new(0.35f, 0.6f));

    /// <summary>A cushion of leaves with smaller ones around it.</summary>
    public static void AddCrown(MeshBuilder m, Palette palette, Vector3 at, float radius)
    {
        AddFoliage(m, palette, at, radius * 0.8f);
        var turn = m.RandomRange(0, 360);
        for (var i = 0; i < 4; i++)
            AddFoliage(m, palette, at + Maths.Polar(turn + i * 97, 0.72f, m.RandomRange(-0.3f, 0.1f)) * radius,
                radius * m.RandomRange(0.35f, 0.55f));
    }

    /// <summary>A creeper that hangs from a point and thins out towards its tip.</summary>
    public static void AddCreeper(MeshBuilder m, Color color, Vector3 from, float length)
    {
        var count = Math.Clamp((int)length, 2, 6) * 2;
        var outline = new Vector2[count + 1];
        for (var i = 0; i <= count; i++) outline[i] = new(i % 2 == 0 ? 0.02f : 0.1f + 0.16f * i / count, length * i / count - length);
        m.Paper(color * m.RandomRange(0.85f, 1.15f), glow: 0.2f).At(from, new Vector3(0, m.RandomRange(0, 90), 0))
            .Lathe(3, outline);
    }

    /// <summary>A five-petalled flower that opens along the builder's y axis.</summary>
    public static void AddFlower(MeshBuilder m, Color color, float radius) =>
        m.Paper(color, glow: 0.3f).Lathe(5, new(0, -radius * 0.5f), new(radius, 0)).Paper(Palette.Gold, glow: 0.3f)
            .Cone(3, radius * 0.3f, 0.03f);

    /// <summary>A closed lotus bud, standing on the builder's current position.</summary>
    public static void AddBud(MeshBuilder m, float radius) => m.Lathe(8, new(radius * 0.35f, 0), new(radius * 0.9f, radius * 0.4f),
        new(radius, radius * 0.9f), new(radius * 0.6f, radius * 1.6f), new(0, radius * 2.3f));
}
