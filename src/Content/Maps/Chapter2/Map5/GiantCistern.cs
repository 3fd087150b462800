namespace Content;

/// <summary>The round hall of the Giant: black water in a ring of arches, under a ribbed dome. Water pours in from its walls.</summary>
static class GiantCistern
{
    const int Bays = 18;
    const float Radius = 30, PierHeight = 11, SillHeight = 9;

    /// <summary>The centre lies on the water's surface.</summary>
    public static void Build(Kit kit, Vector3 center)
    {
        kit.BlackWater(center);
        kit.AddShell(center, 0, m => Masonry.AddRotunda(m, kit.Palette, Radius + 3, courses: 12, courseMetres: 1.8f));
        kit.LightShaft(center + Vector3.UnitZ * 20, radius: 7, height: 30, Color.Hex("#CFF3E6"));
        kit.LakeLamps(center, inner: 19, outer: 27, count: 30, isLit: true);
        foreach (var (x, z, height) in new[] { (17f, 12f, 6f), (20f, 6f, 4f), (-18f, 15f, 7f), (16f, -14f, 5f) })
            kit.Jar(center + new Vector3(x, -height / 3, z), height);
        for (var i = 0; i < Bays; i++)
        {
            var yaw = (i + 0.5f) * 360 / Bays;
            kit.AddShell(center + Maths.Polar(yaw, Radius), yaw, m => AddBay(m, kit.Palette));

            // The arch that follows this pier holds a spout or a lit window.
            var archYaw = yaw + 180f / Bays;
            var wall = center + Maths.Polar(archYaw, Radius + 2.2f);
            var isSpout = i % 2 == 0;
            kit.AddShell(wall, archYaw, m => AddOpening(m, kit.Palette, isSpout));
            if (isSpout) kit.Spout(wall + Vector3.UnitY * SillHeight, archYaw, width: 2.6f, drop: SillHeight);
        }
    }

    static void AddOpening(MeshBuilder m, Palette palette, bool isSpout)
    {
        const float HalfWidth = 2, Jamb = 2.2f;
        var sill = Vector3.UnitY * SillHeight;
        if (isSpout)
        {
            Masonry.AddArchPane(m.Paper(Palette.Ink * 0.6f), sill, HalfWidth, springing: 0.6f);
            Masonry.AddArch(m.Paper(palette.Stone * 1.2f), sill + Vector3.UnitY * 0.6f, HalfWidth, HalfWidth, new(1, 0.6f), stones: 7);
            return;
        }

        Masonry.AddFanlight(m, palette with { Light = palette.Light * 0.7f }, sill + Vector3.UnitY * Jamb, HalfWidth);
        foreach (var x in (ReadOnlySpan<float>)[-1.4f, 0, 1.4f])
            Masonry.AddArchPane(m.Paper(palette.Light * 0.7f, glow: 0.55f), new(x, SillHeight - 1, 0), halfWidth: 0.5f, Jamb);
    }

    /// <summary>A pier with a lantern and its rib of the dome, and half an arch to either side.</summary>
    static void AddBay(MeshBuilder m, Palette palette)
    {
        const float Span = MathF.Tau * Radius / Bays;
        m.Paper(palette.Stone).At(0, -0.5f, 0)
            .Lathe(8, new(1.9f, 0), new(1.9f, 1.4f), new(1.2f, 2), new(1.05f, PierHeight - 1), new(1.8f, PierHeight),
            new(1.8f, PierHeight + 0.8f));
        m.At(0, 0, 0).Tube(Arc(t => new Vector3(0, PierHeight + 19 * t.Y, -21 * t.X)), 0.7f, 4);
        foreach (var side in Kit.Sides)
            m.Paper(palette.Clay).Tube(Arc(t => new Vector3(side * Span / 2 * t.X, PierHeight + 5 * t.Y, -0.9f * t.X)), 0.8f, 4);
        m.Lacquer(Palette.Ink).At(0, 7.2f, -1.7f).Cone(6, 0.9f, 0.6f);
        m.Paper(palette.Accent, glow: 1).At(0, 6, -1.7f).Lathe(6, new(0.35f, 0), new(0.6f, 0.6f), new(0.45f, 1.2f));
        // The lantern's reflection.
        for (var i = 0; i < 5; i++)
            m.Paper(palette.Accent * (0.7f - 0.1f * i), glow: 0.8f).At(0, 0.01f, -3 - 1.6f * i).Box(new(1.3f - 0.2f * i, 0.02f, 0.6f));
    }

    /// <summary>Maps a quarter circle that rises vertically from (0, 0) and ends level at (1, 1).</summary>
    static Vector3[] Arc(Func<Vector2, Vector3> map) =>
        [.. Enumerable.Range(0, 7).Select(i => i * MathF.PI / 12).Select(a => map(new Vector2(1 - MathF.Cos(a), MathF.Sin(a))))];
}
