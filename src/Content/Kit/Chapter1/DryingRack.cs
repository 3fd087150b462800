using static Content.Kit;

namespace Content;

public static class DryingRackPiece
{
    const float PostSpacing = 4;
    const float SheetSpacing = 1;

    /// <summary>
    /// A row of posts along z with long sheets of paper drying on its beam. The paper hides what is behind it, but stops nothing.
    /// </summary>
    public static SceneObject DryingRack(this Kit kit, Vector3 at, float length, float height = 3.6f, float yaw = 0) =>
        kit.Put("DryingRack", at, yaw, o =>
        {
            var spans = Math.Max((int)MathF.Round(length / PostSpacing), 1);
            var posts = Enumerable.Range(0, spans + 1).Select(i => ((float)i / spans - 0.5f) * length).ToArray();
            foreach (var z in posts) AddSolidBox(o, new Vector3(0, height / 2, z), new Vector3(0.2f, height, 0.2f));
            kit.AddStaticMesh(o, m =>
            {
                foreach (var z in posts)
                {
                    m.Paper(kit.Palette.Stone * 0.75f).At(0, 0, z).Prism(6, 0.24f, 0.2f, 0.03f);
                    m.Paper(Palette.Wood).Prism(6, 0.08f, height + 0.35f).At(0, height + 0.1f, z).Box(new Vector3(0.7f, 0.08f, 0.08f));
                }
                m.Lacquer(kit.Palette.Accent).At(0, height, 0).Box(new Vector3(0.09f, 0.09f, length + 0.8f), 0.015f);
                AddSheets(m, kit.Palette, length, height);
            });
        });

    static void AddSheets(MeshBuilder m, Palette palette, float length, float height)
    {
        Color[] dyes = [Palette.Paper, Palette.Paper, Color.White, palette.Glaze, Palette.Paper, Color.White, Palette.PaleGold];
        var count = (int)(length / SheetSpacing);
        for (var i = 0; i < count; i++)
        {
            // Some sheets have been taken down, which leaves gaps to look through.
            if (m.RandomRange(0, 1) < 0.18f) continue;
            m.At(0, height - 0.04f, ((i + 0.5f) / count - 0.5f) * length, new Vector3(90, 90, 0))
                .Cloth(dyes[(int)m.RandomRange(0, dyes.Length - 0.01f)], height * m.RandomRange(0.5f, 0.8f), 0.78f, 0.78f, segments: 4);
        }
    }
}
