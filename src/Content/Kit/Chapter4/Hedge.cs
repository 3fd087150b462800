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
                AddSolidBox(o, new Vector3(0, height / 2, 0), new Vector3(length + 0.2f, height, Thickness));
                kit.AddStaticMesh(o, m => AddHedge(m, kit.Palette, length, height, Thickness));
            });
    }

    /// <summary>A hedge along a circle, clockwise from one yaw to another.</summary>
    public static void HedgeArc(this Kit kit, Vector3 center, float radius, float fromYaw, float toYaw, float height = 2.6f)
    {
        var count = (int)MathF.Ceiling((toYaw - fromYaw) * Maths.DegToRad * radius / 2.2f);
        kit.Hedge(height,
            [.. Enumerable.Range(0, count + 1).Select(i => center + Around(float.Lerp(fromYaw, toYaw, (float)i / count), radius))]);
    }

    /// <summary>A row of bulging shrubs along x.</summary>
    internal static void AddHedge(MeshBuilder m, Palette palette, float length, float height, float thickness)
    {
        var count = Math.Max((int)MathF.Ceiling(length / thickness), 1);
        for (var i = 0; i < count; i++)
        {
            var x = ((i + 0.5f) / count - 0.5f) * length;
            var radius = thickness * m.RandomRange(0.68f, 0.8f);
            var top = height * m.RandomRange(1.02f, 1.14f);
            m.Paper(Color.Lerp(palette.Leaf, FreshLeaf, m.RandomRange(0, 0.35f))).At(x, 0, 0, new Vector3(0, m.RandomRange(0, 360), 0))
                .Lathe(7, new(radius * 0.8f, 0), new(radius, top * 0.25f), new(radius * 0.88f, top * 0.5f), new(radius, top * 0.72f),
                    new(radius * 0.75f, top * 0.92f), new(radius * 0.25f, top));
            foreach (var side in Sides)
                m.Paper(i % 3 == 0 ? palette.Accent : Blossom, glow: 0.15f)
                    .At(x + m.RandomRange(-0.2f, 0.2f), top * m.RandomRange(0.25f, 0.8f), side * radius * 0.9f,
                    new Vector3(side * 90, 0, 0))
                    .Prism(5, 0.06f, 0.1f, top: 2.2f);
        }
    }
}
