namespace Content;

/// <summary>The curved shapes that the overgrown temple is made of.</summary>
static class Growth
{
    public static readonly Color Bark = Color.Hex("#9A7B5A");
    public static readonly Color Blossom = Color.Hex("#EFA3B0");
    public static readonly Color FreshLeaf = Color.Hex("#9CC46A");

    /// <summary>A horizontal offset in the direction of a yaw.</summary>
    public static Vector3 Around(float yaw, float distance) => Maths.Euler(0, yaw, 0).Forward() * distance;

    /// <summary>A tapering tube along a cubic Bézier curve.</summary>
    public static void AddRoot(MeshBuilder m, Vector3 from, Vector3 bend1, Vector3 bend2, Vector3 to, float fromRadius, float toRadius)
    {
        const int Segments = 9, Corners = 7;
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

        Vector3 PointAt(float t) =>
            (1 - t) * (1 - t) * ((1 - t) * from + 3 * t * bend1) + t * t * (3 * (1 - t) * bend2 + t * to);
    }

    /// <summary>Two intertwined roots that arch over the x axis.</summary>
    public static void AddRootArch(MeshBuilder m, Palette palette, float width, float height, float thickness)
    {
        foreach (var side in Kit.Sides)
        {
            var foot = new Vector3(side * width / 2, -0.3f, 0);
            AddRoot(m.Paper(Bark), foot, new(side * width * 0.62f, height * 1.25f, side * thickness * 2),
                new(-side * width * 0.5f, height * 1.45f, -side * thickness), new(-foot.X, height * 0.35f, side * thickness),
                thickness, thickness * 0.3f);
            AddFoliage(m, palette, new Vector3(side * width * 0.27f, height * 1.02f, 0), thickness * 1.9f);
        }
    }

    /// <summary>A cushion of leaves.</summary>
    public static void AddFoliage(MeshBuilder m, Palette palette, Vector3 at, float radius) =>
        m.Paper(Color.Lerp(palette.Leaf, FreshLeaf, m.RandomRange(0, 0.6f)), glow: 0.08f)
            .At(at.X, at.Y, at.Z, new Vector3(m.RandomRange(-9, 9), m.RandomRange(0, 360), 0), radius)
            .Lathe(9, new(0.5f, -0.28f), new(0.92f, -0.15f), new(1, 0.1f), new(0.75f, 0.42f), new(0.3f, 0.6f));

    /// <summary>A closed lotus bud, standing on the builder's current position.</summary>
    public static void AddBud(MeshBuilder m, float radius) => m.Lathe(8, new(radius * 0.35f, 0), new(radius * 0.9f, radius * 0.4f),
        new(radius, radius * 0.9f), new(radius * 0.6f, radius * 1.6f), new(0, radius * 2.3f));
}
