using static Content.Kit;

namespace Content;

public static class PavilionPiece
{
    /// <summary>A curved roof on four posts, open on all sides.</summary>
    public static SceneObject Pavilion(this Kit kit, Vector3 at, float width = 4, float depth = 4, float height = 2.9f, float yaw = 0) =>
        kit.Put("Pavilion", at, yaw, o =>
        {
            foreach (var x in Sides)
                foreach (var z in Sides)
                    AddSolidBox(o, new Vector3(x * width / 2, height / 2, z * depth / 2), new Vector3(0.3f, height, 0.3f));
            kit.AddStaticMesh(o, m =>
            {
                m.Paper(kit.Palette.Stone * 0.75f);
                foreach (var x in Sides)
                    foreach (var z in Sides) m.At(x * width / 2, 0, z * depth / 2).Prism(8, 0.3f, 0.22f, 0.05f);
                m.Lacquer(kit.Palette.Accent);
                foreach (var x in Sides)
                {
                    foreach (var z in Sides) m.At(x * width / 2, 0.2f, z * depth / 2).Prism(8, 0.15f, height - 0.2f);
                    m.At(x * width / 2, height - 0.3f, 0).Box(new Vector3(0.16f, 0.2f, depth + 0.7f), 0.02f);
                    m.At(0, height - 0.12f, x * depth / 2).Box(new Vector3(width + 0.7f, 0.2f, 0.16f), 0.02f);
                }
                Roofing.AddRoof(m.From(new Vector3(0, height, 0)), width + 1.7f, depth + 1.7f);
                AddCeiling(m, kit.Palette, width + 1.3f, depth + 1.3f);
            });
        });

    /// <summary>Boards and rafters that cover the underside of the roof.</summary>
    static void AddCeiling(MeshBuilder m, Palette palette, float width, float depth)
    {
        m.Paper(Palette.Wood * 1.2f).At(0, -0.13f, 0).Box(new Vector3(width, 0.03f, depth)).Lacquer(palette.Accent);
        var rafters = (int)(width / 0.55f);
        for (var i = 0; i <= rafters; i++)
            m.At((i / (float)rafters - 0.5f) * (width - 0.1f), -0.17f, 0).Box(new Vector3(0.07f, 0.08f, depth));
    }
}
