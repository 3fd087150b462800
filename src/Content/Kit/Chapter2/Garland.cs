namespace Content;

public static class GarlandPiece
{
    /// <summary>A rope of paper lanterns that hangs from each point to the next.</summary>
    public static void Garland(this Kit kit, params Vector3[] points) => kit.AddStaticMesh(kit.Put("Garland", points[0]), m =>
    {
        const float SpacingMetres = 1.5f, SagPerMetre = 0.09f, MaxSagMetres = 1.3f;
        Color[] papers = [kit.Palette.Light, Color.Hex("#F08A55"), kit.Palette.Accent * 0.85f];
        foreach (var (from, to) in points.Zip(points.Skip(1)))
        {
            var length = Vector3.Distance(from, to);
            var sag = MathF.Min(length * SagPerMetre, MaxSagMetres);
            var count = (int)(length / SpacingMetres);
            var knots = Rope.Points(from - points[0], to - points[0], sag, count);
            m.Paper(Palette.Ink).At(0, 0, 0).Tube(knots, 0.03f, 3);
            for (var i = 1; i < count; i++)
                m.Paper(papers[i % papers.Length], glow: 0.7f).At(knots[i].X, knots[i].Y - 0.5f, knots[i].Z)
                    .Lathe(5, new(0.16f, 0), new(0.24f, 0.24f), new(0.16f, 0.48f));
        }
    });

    /// <summary>Mooring poles that stand in the water and end at the points, with a garland between them.</summary>
    public static void GarlandOnPoles(this Kit kit, params Vector3[] points)
    {
        const float DepthMetres = 2;
        kit.Garland(points);
        foreach (var top in points)
            kit.AddStaticMesh(kit.Put("Pole", top), m => m
                .Paper(Palette.Wood).At(0, -top.Y - DepthMetres, 0).Prism(6, 0.17f, top.Y + DepthMetres + 0.2f, top: 0.5f)
                .Lacquer(kit.Palette.Glaze).At(0, 0.1f, 0).Lathe(6, new(0.1f, 0), new(0.24f, 0.2f), new(0, 0.7f)));
    }
}
