using static Content.Growth;
using static Content.Kit;

namespace Content;

public static class HedgePiece
{
    const float Thickness = 1;

    /// <summary>A flowering hedge through a row of points.</summary>
    public static void Hedge(this Kit kit, float height, params Vector3[] points)
    {
        foreach (var (from, to) in points.Zip(points.Skip(1)))
            kit.Put("Hedge", (from + to) / 2 - Vector3.UnitY * 0.08f, Maths.LookRotation(to - from).Yaw() + 90, o =>
            {
                var length = Vector3.Distance(from, to);
                AddSolidBox(o, new Vector3(0, height / 2, 0), new Vector3(length + 0.2f, height, Thickness * 1.5f));
                kit.AddStaticMesh(o, m => AddHedge(m, kit.Palette, length, height, Thickness));
            });
    }

    /// <summary>A hedge along a circle, clockwise from one yaw to another.</summary>
    public static void HedgeArc(this Kit kit, Vector3 center, float radius, float fromYaw, float toYaw, float height = 2.6f)
    {
        var count = (int)MathF.Ceiling((toYaw - fromYaw) * Maths.DegToRad * radius / 2.2f);
        kit.Hedge(height,
            [.. Enumerable.Range(0, count + 1).Select(i => center + Maths.Polar(float.Lerp(fromYaw, toYaw, (float)i / count), radius))]);
    }

    /// <summary>A row of cloud-pruned shrubs along x.</summary>
    internal static void AddHedge(MeshBuilder m, Palette palette, float length, float height, float thickness)
    {
        // Shorter than the row, or it would end in a bare box.
        m.Paper(palette.Leaf * 0.7f).At(0, height * 0.4f, 0).Box(new Vector3(length - thickness, height * 0.8f, thickness * 0.7f));
        var count = Math.Max((int)MathF.Round(length / thickness), 1);
        var rows = Math.Max((int)MathF.Round(height / thickness), 1);
        for (var row = 0; row < rows; row++)
            for (var i = 0; i < count; i++)
            {
                var radius = thickness * m.RandomRange(0.68f, 0.84f);
                var x = ((i + 0.35f + row % 2 * 0.3f) / count - 0.5f) * length;
                var y = (row + m.RandomRange(0.35f, 0.55f)) * height / rows;
                m.Paper(Color.Lerp(palette.Leaf, FreshLeaf(palette), row * 0.4f / rows + m.RandomRange(0, 0.2f)))
                    .At(x, y, 0, new Vector3(m.RandomRange(0, 360), m.RandomRange(0, 360), 0)).Sphere(radius, 8);
                AddFlower(m.At(x, y, Sides[(i + row) % 2] * radius, new Vector3(Sides[(i + row) % 2] * 80, 0, 0)),
                    m.RandomRange(0, 1) < 0.3f ? palette.Accent : Blossom, 0.13f);
            }
    }
}
