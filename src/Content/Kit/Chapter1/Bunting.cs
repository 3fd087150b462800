namespace Content;

public static class BuntingPiece
{
    /// <summary>A string of paper lanterns and pennants between two poles, given by their feet.</summary>
    public static void Bunting(this Kit kit, Vector3 from, Vector3 to, float height = 5.4f)
    {
        const float Sag = 0.8f;
        foreach (var foot in (Vector3[])[from, to])
            kit.Put("Pole", foot, 0, o =>
            {
                Kit.AddSolidBox(o, Vector3.UnitY * height / 2, new Vector3(0.16f, height, 0.16f));
                kit.AddStaticMesh(o, m => m.Paper(kit.Palette.Stone * 0.75f).Prism(6, 0.22f, 0.25f, 0.03f)
                    .Paper(Palette.Wood).Prism(6, 0.08f, height + 0.2f, top: 0.6f));
            });

        var length = Vector3.Distance(from, to);
        var count = (int)(length / 0.8f);
        var cord = Rope.Points(new(0, height, 0), new(0, height, length), Sag, count);
        kit.AddStaticMesh(kit.Put("Bunting", from, Maths.LookRotation(to - from).Yaw()), m =>
        {
            m.Paper(Palette.Ink).Tube(cord, 0.018f, 3);
            for (var i = 1; i < count; i++)
                if (i % 2 == 0)
                    m.At(0, cord[i].Y, cord[i].Z, new Vector3(90, 90, 0)).Cloth(kit.Palette.Glaze, 0.6f, 0.42f, 0.02f);
                else
                    m.Paper(i % 4 == 1 ? kit.Palette.Accent : Palette.Paper, glow: 0.3f).At(0, cord[i].Y - 0.5f, cord[i].Z)
                        .Lathe(7, new(0.09f, 0), new(0.21f, 0.13f), new(0.21f, 0.33f), new(0.07f, 0.48f));
        });
    }
}
