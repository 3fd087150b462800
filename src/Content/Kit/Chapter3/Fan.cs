using static Content.Kit;

namespace Content;

public static class FanPiece
{
    /// <summary>How much of the radius is bare ribs.</summary>
    const float RibShare = 0.3f;

    /// <summary>A folding fan that lies open as a floor. The position is its rivet, from which it spreads towards +z.</summary>
    public static SceneObject FanFloor(this Kit kit, Vector3 at, float radius, float halfAngle) => kit.PutGround("Fan", at, 0, o =>
    {
        const int Pleats = 16;
        Vector3[] Outline(float y) =>
            [Vector3.UnitY * y, .. Enumerable.Range(0, Pleats + 1).Select(i => Maths.Polar(halfAngle * (1 - 2f * i / Pleats), radius, y))];
        var slab = new MeshBuilder().Loft([Outline(-0.4f), Outline(0)]).Build("Fan");
        o.Add(new HullCollider { Mesh = slab });
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(Palette.Ink * 1.5f).Loft([Outline(-0.4f), Outline(-0.03f)]);
            AddFan(m, kit.Palette, radius, halfAngle, Pleats, paper: Palette.PaleGold);
            // The rivet's head points down, because a bridge lands on it.
            m.Lacquer(Palette.Gold).At(0, -0.4f, 0, new Vector3(180, 0, 0)).Dome(0.9f, 10);
        });
    });

    /// <summary>An upright indigo fan, painted with a golden sun behind bars of cloud. Scenery only; the position is its rivet.</summary>
    public static void StandingFan(this Kit kit, Vector3 at, float radius, float yaw, float sunAngle) => kit.AddShell(at, yaw, m =>
    {
        var sun = Maths.Polar(sunAngle, radius * 0.6f);
        foreach (var side in Sides)
        {
            m.From(Vector3.UnitZ * side * 0.1f, new Vector3(-90, side < 0 ? 0 : 180, 0));
            AddFan(m, kit.Palette, radius, halfAngle: 72, pleats: 24, paper: kit.Palette.Glaze * 1.2f);
            m.Lacquer(Palette.Gold).Dome(radius * 0.03f, 10);
            m.Paper(Color.Hex("#F09A4A"), 0.45f).At(sun.X, 0.03f, sun.Z).Prism(24, radius * 0.19f, 0.03f).Paper(Palette.Paper, 0.2f);
            foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-0.1f, -0.11f), (0.08f, -0.17f), (0.14f, 0.04f)])
                m.At(sun.X + x * radius, 0.1f, sun.Z + z * radius).Box(new Vector3(0.3f * radius, 0.06f, 0.035f * radius));
        }
    });

    /// <summary>Bare ribs near the rivet, then pleated paper in bands of colour. It faces +y.</summary>
    static void AddFan(MeshBuilder m, Palette palette, float radius, float halfAngle, int pleats, Color paper)
    {
        (float End, Color Color)[] bands =
            [(0.04f, palette.Glaze), (0.74f, paper), (0.78f, Palette.Gold), (0.93f, Palette.Paper), (1, palette.Glaze)];
        var step = 2 * halfAngle / pleats;
        m.At(0, 0, 0);
        for (var i = 0; i < pleats; i++)
        {
            var yaw = i * step - halfAngle;
            var inner = radius * RibShare;
            m.Paper(palette.Stone).Face(Vector3.Zero, Maths.Polar(yaw + step * 0.08f, inner), Maths.Polar(yaw + step * 0.92f, inner));
            foreach (var (end, color) in bands)
            {
                var outer = radius * Maths.Lerp(RibShare, 1, end);
                m.Paper(color * (i % 2 == 0 ? 1 : 0.88f))
                    .Face(Maths.Polar(yaw, inner), Maths.Polar(yaw, outer), Maths.Polar(yaw + step, outer), Maths.Polar(yaw + step, inner));
                inner = outer;
            }
        }
        m.Lacquer(palette.Accent);
        // The beams start a little beyond the rivet, or their corners would show through a bridge that lands there.
        foreach (var side in Sides)
        {
            Vector3 At(float distance) => Maths.Polar(side * halfAngle, distance, -0.24f);
            m.Beam(At(0.35f), At(radius + 0.5f), new(0.5f, 0.5f), bevel: 0.05f);
        }
    }
}
