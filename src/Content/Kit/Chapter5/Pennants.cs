namespace Content;

public static class PennantsPiece
{
    /// <summary>Poles with a line of pennants from each to the next.</summary>
    public static void Pennants(this Kit kit, float height, params Vector3[] feet) => kit.AddStaticMesh(kit.Put("Pennants", default), m =>
    {
        Color[] colors = [kit.Palette.Leaf, Palette.Paper, kit.Palette.Glaze * 1.6f, kit.Palette.Accent];
        foreach (var foot in feet) m.Lacquer(Palette.Ink).At(foot.X, foot.Y - 3, foot.Z).Prism(5, 0.11f, height + 3.6f, top: 0.4f);
        foreach (var (from, to) in feet.Zip(feet[1..]))
        {
            var length = Vector3.Distance(from, to);
            var line = Rope.Points(from + Vector3.UnitY * height, to + Vector3.UnitY * height, sag: length / 12, (int)(length / 0.7f));
            m.Lacquer(Palette.Ink).At(0, 0, 0).Tube(line, 0.02f, 3);
            var across = Maths.LookRotation(to - from).Yaw() + 90;
            foreach (var (i, at) in line[1..^1].Index())
                m.At(at, new Vector3(80, across, 0)).Cloth(colors[i % colors.Length], 0.95f, 0.55f, 0.02f, segments: 2);
        }
    });
}
