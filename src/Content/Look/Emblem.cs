using static Content.Kit;

namespace Content;

/// <summary>The emblem on gates and doors: two interlocked golden rings.</summary>
static class Emblem
{
    public static void AddEmblem(MeshBuilder m, Vector3 at, float size)
    {
        foreach (var side in Sides) AddEmblemRing(m, at, size, side);
    }

    /// <summary>
    /// One ring of the emblem: side is -1 for the left one, 1 for the right. To interlock, it tilts forwards and backwards by
    /// <paramref name="tilt"/>.
    /// </summary>
    public static void AddEmblemRing(MeshBuilder m, Vector3 at, float size, int side, float tilt = 0.06f)
    {
        Span<Vector3> ring = stackalloc Vector3[14];
        for (var i = 0; i < ring.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / ring.Length);
            ring[i] = new Vector3(cos * 0.29f + side * 0.19f, sin * 0.29f, -sin * side * tilt) * size;
        }
        m.Lacquer(Palette.Gold).At(at).Tube(ring, size * 0.05f, 4, closed: true);
    }
}
