using static Content.Growth;

namespace Content;

public static class SunkenLanePiece
{
    public const float Depth = 1.2f;
    const float HalfWidth = 1.7f, SlopeWidth = 2.4f;
    const int Segments = 24;

    /// <summary>A round court with a paved lane sunk into it along a circle. The position is the centre of its high ground.</summary>
    public static SceneObject SunkenLane(this Kit kit, Vector3 at, float laneRadius, float courtRadius) => kit.Put("SunkenLane", at, 0, o =>
    {
        var outer = laneRadius + HalfWidth;
        var inner = laneRadius - HalfWidth;
        AddGround(kit.Palette.Clay, m => m.At(0, -Depth - 1, 0).Prism(Segments, courtRadius, 1));
        AddGround(kit.Palette.Ground, m => m.Lathe(Segments, new(inner, -Depth), new(inner - SlopeWidth, 0)));
        // The outer bank is concave, so it takes a hull for each segment.
        for (var i = 0; i < Segments; i++)
        {
            Vector3[][] sections = [BankSection((i + 1) * 360f / Segments), BankSection(i * 360f / Segments)];
            AddGround(kit.Palette.Ground, m => m.Loft(sections));
        }
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Clay).Lathe(Segments, new(2, -22), new(courtRadius * 0.7f, -7), new(courtRadius, -Depth - 1));
            for (var i = 0; i < 96; i++)
            {
                var stone = Around(i * 3.75f, laneRadius + Kit.Sides[i % 2] * 0.75f);
                m.Paper(kit.Palette.Accent * m.RandomRange(0.8f, 1)).At(stone.X, -Depth, stone.Z, new Vector3(0, i * 31, 0))
                    .Prism(7, 0.58f, 0.02f);
            }
        });

        Vector3[] BankSection(float yaw) =>
        [
            Around(yaw, outer) - Vector3.UnitY * Depth, Around(yaw, outer + SlopeWidth), Around(yaw, courtRadius),
            Around(yaw, courtRadius) - Vector3.UnitY * Depth,
        ];

        void AddGround(Color color, Action<MeshBuilder> shape) => kit.ForChild(o).PutGround("Ground", default, 0, g =>
        {
            g.Add(new HullCollider { Mesh = new MeshBuilder().With(shape).Build("Ground") });
            kit.AddStaticMesh(g, m => shape(m.Paper(color)));
        });
    });
}
