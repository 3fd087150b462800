using static Content.TigerStage;

namespace Content;

/// <summary>A mesa of basalt columns: a paved court inside a low kerb, a bare ledge around it, and leaning spires along the edge.</summary>
static class SummitTop
{
    const int Sectors = 24;
    const float KerbHeight = 0.45f;

    public static void Build(Kit kit) => kit.PutGround("Summit", Center, 0, o =>
    {
        o.Add(new HullCollider { Mesh = Slab(CourtRadius + 0.5f) });
        o.Child("Ledge", ledge =>
        {
            ledge.Tag = Const.TagGround;
            ledge.Transform.LocalPosition = new Vector3(0, -0.1f, 0);
            ledge.Add(new HullCollider { Mesh = Slab(LedgeRadius) });
            ledge.Add<NavArea>();
        });
        for (var i = 0; i < Sectors; i++)
            o.Child("Kerb", kerb =>
            {
                kerb.Tag = Const.TagGround;
                kerb.Transform.LocalRotation = Maths.Euler(0, i * 360f / Sectors, 0);
                Kit.AddSolidBox(kerb, new(0, KerbHeight / 2, CourtRadius + 0.3f),
                    new(MathF.Tau * CourtRadius / Sectors + 0.2f, KerbHeight, 0.6f));
            });
        kit.AddStaticMesh(o, m =>
        {
            AddCourt(m, kit.Palette);
            AddLedge(m, kit.Palette);
            AddSpires(m, kit.Palette);
        });
    });

    static Mesh Slab(float radius) => new MeshBuilder().At(0, -1, 0).Prism(Sectors, radius, 1).Build("Slab");

    /// <summary>The centres of a hexagonal grid that lie between two distances from the origin.</summary>
    static IEnumerable<Vector3> Cells(float cellRadius, float from, float to)
    {
        var count = (int)(to / cellRadius);
        for (var column = -count; column <= count; column++)
            for (var row = -count; row <= count; row++)
            {
                var at = new Vector3(MathF.Sqrt(3) * (column + row / 2f), 0, 1.5f * row) * cellRadius;
                if (at.Length() >= from && at.Length() <= to) yield return at;
            }
    }

    static Vector3[] Hexagon(Vector3 center, float radius) =>
        [.. Enumerable.Range(0, 6).Select(i => center + Maths.Euler(0, i * 60, 0).Forward() * radius)];

    /// <summary>The paving is pale, inside a golden ring, wherever a rod draws the lightning.</summary>
    static void AddCourt(MeshBuilder m, Palette palette)
    {
        const float Cell = 0.8f;
        m.Paper(palette.Stone * 0.7f).At(0, -0.3f, 0).Prism(Sectors * 2, CourtRadius + 0.4f, 0.28f).At(0, 0, 0);
        foreach (var at in Cells(Cell, 0, CourtRadius - 0.1f))
        {
            var isInReach = Rods.Any(rod => Vector3.Distance(rod - Center, at) < RodReach);
            var color = Color.Lerp(palette.Ground, palette.Accent, isInReach ? 0.34f : 0.1f);
            m.Paper(color * m.RandomRange(0.9f, 1.08f)).Face(Hexagon(at, Cell - 0.05f));
        }
        foreach (var rod in Rods)
            SpiritShapes.AddRing(m.Lacquer(Palette.Gold, 0.35f).At(rod.X - Center.X, 0, rod.Z - Center.Z), RodReach, 0.04f, 0.16f, 36);
        SpiritShapes.AddRing(m.Lacquer(palette.Glaze).At(0, KerbHeight / 2, 0), CourtRadius + 0.3f, KerbHeight, 0.7f, Sectors * 2);
        SpiritShapes.AddRing(m.Lacquer(palette.Accent, 0.2f).At(0, KerbHeight, 0), CourtRadius + 0.3f, 0.05f, 0.16f, Sectors * 2);
    }

    static void AddLedge(MeshBuilder m, Palette palette)
    {
        const float Cell = 1.7f, Depth = 22;
        foreach (var at in Cells(Cell, CourtRadius - 0.5f, LedgeRadius + 5))
        {
            // Beyond the edge, the columns step down into the mist.
            var top = at with { Y = -0.1f - MathF.Max(at.Length() - LedgeRadius, 0) * m.RandomRange(0.6f, 2) };
            m.Paper(palette.Stone * m.RandomRange(0.95f, 1.35f)).At(0, 0, 0);
            if (at.Length() < LedgeRadius - 2 * Cell) m.Face(Hexagon(top, Cell - 0.06f));
            else m.Loft([Hexagon(at with { Y = -Depth }, Cell - 0.06f), Hexagon(top, Cell - 0.06f)]);
        }
        m.Paper(palette.Stone * 0.5f).At(0, -Depth, 0).Prism(Sectors, LedgeRadius - Cell, Depth - 0.25f);
    }

    /// <summary>Clusters between the Tiger's return points, all leaning with the storm.</summary>
    static void AddSpires(MeshBuilder m, Palette palette)
    {
        (float Yaw, float Height)[] clusters = [(-78, 9), (-56, 17), (-33, 11), (36, 8), (62, 19), (86, 10), (158, 8), (184, 14), (206, 9)];
        foreach (var (yaw, height) in clusters)
            for (var i = 0; i < 6; i++)
            {
                var at = At(yaw + m.RandomRange(-7, 7) * MathF.Min(i, 1), LedgeRadius - 1 + m.RandomRange(0, 3), -3) - Center;
                var length = 3 + height * (i == 0 ? 1 : m.RandomRange(0.25f, 0.8f));
                m.Paper(Color.Lerp(palette.Stone * 1.3f, palette.Clay, m.RandomRange(0, 0.6f)))
                    .At(at.X, at.Y, at.Z, new Vector3(0, 0, -13))
                    .Lathe(6, new(1.4f, 0), new(1.2f, length - 1.6f), new(0, length));
            }
    }
}
