namespace Content;

public static class RingLawnPiece
{
    const int Segments = 24;

    /// <summary>A lawn in the shape of a ring, with nothing in its middle, and a paved walk along it.</summary>
    public static void RingLawn(this Kit kit, Vector3 center, float inner, float outer)
    {
        const float Step = 360f / Segments;
        var walk = (inner + outer) / 2;
        for (var i = 0; i < Segments; i++)
            kit.PutGround("Lawn", center, i * Step, o =>
            {
                // One convex collider for each segment, overlapping its neighbours a little.
                var slab = new MeshBuilder().Loft([Sector(inner, outer, -0.5f, 0.52f), Sector(inner, outer, 0, 0.52f)]).Build("Lawn");
                o.Add(new HullCollider { Mesh = slab });
                kit.AddStaticMesh(o, m =>
                {
                    m.Paper(kit.Palette.Ground * (i % 2 == 0 ? 1 : 0.94f)).FaceTowards(Vector3.UnitY, Sector(inner, outer, 0, 0.5f));
                    foreach (var side in Kit.Sides)
                    {
                        var stone = Maths.Polar(side * Step / 4, walk + side * 0.12f);
                        m.Paper(kit.Palette.Stone).At(stone).Prism(9, m.RandomRange(0.58f, 0.7f), 0.02f);
                    }
                });
            });
        kit.AddStaticMesh(kit.Put("LawnRim", center), m => AddUnderside(m, kit.Palette, inner, outer));

        static Vector3[] Sector(float from, float to, float y, float halfSteps) =>
        [
            Maths.Polar(halfSteps * Step, from, y), Maths.Polar(halfSteps * Step, to, y),
            Maths.Polar(-halfSteps * Step, to, y), Maths.Polar(-halfSteps * Step, from, y),
        ];
    }

    /// <summary>The foot ring of the bowl: glazed on both sides, with bare clay below.</summary>
    static void AddUnderside(MeshBuilder m, Palette palette, float inner, float outer)
    {
        var middle = (inner + outer) / 2;
        var width = outer - inner;
        SpiritShapes.AddRing(m.Lacquer(palette.Glaze).At(0, -0.72f, 0), middle, 1.4f, width + 0.3f, 48);
        SpiritShapes.AddRing(m.Lacquer(Palette.Gold).At(0, -0.3f, 0), middle, 0.16f, width + 0.4f, 48);
        SpiritShapes.AddRing(m.Paper(palette.Clay).At(0, -2.1f, 0), middle, 1.4f, width * 0.7f, 48);
        SpiritShapes.AddRing(m.Paper(palette.Clay * 0.9f).At(0, -3.5f, 0), middle, 1.4f, width * 0.35f, 48);
    }
}
