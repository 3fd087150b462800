using static Content.KilnShapes;

namespace Content;

public static class ShardTrailPiece
{
    const float SpacingMetres = 0.45f, ScatterMetres = 0.22f;

    /// <summary>
    /// Half a golden bowl at the first point, and its shards strewn along the rest. Nothing else in the last halls is broken, so such
    /// a trail leads the eye to a secret target.
    /// </summary>
    public static void ShardTrail(this Kit kit, params Vector3[] points) => kit.AddStaticMesh(kit.Put("ShardTrail", default), m =>
    {
        AddRevolved(m.From(points[0]).Lacquer(Palette.Gold, 0.5f), [new(0.1f, 0.05f), new(0.4f, 0.34f), new(0.45f, 0.3f), new(0.2f, 0)],
            segments: 5, toYaw: 220);
        for (var i = 1; i < points.Length; i++)
        {
            var count = (int)(Vector3.Distance(points[i - 1], points[i]) / SpacingMetres);
            for (var k = 1; k <= count; k++)
            {
                var scatter = Maths.Polar(m.RandomRange(0, 360), ScatterMetres);
                m.From(Vector3.Lerp(points[i - 1], points[i], (float)k / count) + scatter, new Vector3(0, m.RandomRange(0, 360), 0));
                var radius = m.RandomRange(0.12f, 0.2f);
                m.Lacquer(Palette.Gold, 0.6f).Prism(3, radius, 0.04f).Lacquer(Porcelain, 0.4f).Prism(3, radius * 0.6f, 0.05f);
            }
        }
    });
}
