using static Content.Kit;

namespace Content;

public static class GatePiece
{
    /// <summary>An open gateway of two posts and a curved beam that marks the route.</summary>
    public static SceneObject Gate(this Kit kit, Vector3 at, float width = 3.4f, float height = 3.6f, float yaw = 0) =>
        kit.Put("Gate", at, yaw, o =>
        {
            foreach (var side in Sides) AddSolidBox(o, new Vector3(side * width / 2, height / 2, 0), new Vector3(0.4f, height, 0.4f));
            kit.AddStaticMesh(o, m => kit.Palette.Style.AddGate(m, kit.Palette, width, height));
            foreach (var side in Sides) kit.ForChild(o).HangingLantern(new(side * (width / 2 + 0.62f), height, 0));
        });

    internal static void AddGate(MeshBuilder m, Palette palette, float width, float height)
    {
        m.Paper(palette.Stone * 0.78f);
        foreach (var side in Sides) m.At(side * width / 2, 0, 0).Prism(8, 0.36f, 0.34f, 0.06f);
        var halfSpan = width / 2 + 0.75f;
        foreach (var side in Sides)
        {
            m.Lacquer(palette.Accent)
                .At(side * width / 2, 0.3f, 0, new Vector3(0, 0, side * 1.5f)).Prism(10, 0.19f, height - 0.3f, 0, 0.86f);
            m.Lacquer(Palette.Ink).At(side * width / 2, 0.3f, 0).Prism(10, 0.205f, 0.32f);
        }
        m.Lacquer(palette.Accent).At(0, height * 0.8f, 0).Box(new Vector3(width + 0.7f, 0.2f, 0.17f), 0.02f);
        m.At(0, 0, 0).Beam(new(-halfSpan, height, 0), new(halfSpan, height, 0), new(0.3f, 0.26f), 0.3f, 1.35f, 0.03f);
        m.Lacquer(Palette.Ink)
            .Beam(new(-halfSpan - 0.15f, height + 0.2f, 0), new(halfSpan + 0.15f, height + 0.2f, 0), new(0.44f, 0.11f), 0.36f, 1.3f, 0.02f);
        m.Lacquer(palette.Accent).At(0, height * 0.9f, 0).Box(new Vector3(0.2f, height * 0.2f, 0.1f));
        m.Lacquer(Palette.Gold).At(0, height * 0.9f, -0.02f).Box(new Vector3(0.62f, 0.42f, 0.16f), 0.03f);
        m.Lacquer(Palette.Ink).At(0, height * 0.9f, -0.06f).Box(new Vector3(0.54f, 0.34f, 0.12f), 0.02f);
        Emblem.AddEmblem(m, new Vector3(0, height * 0.9f, -0.13f), 0.4f);
    }
}
