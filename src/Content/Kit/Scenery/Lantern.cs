using static Content.Kit;

namespace Content;

public static class LanternPiece
{
    /// <summary>A stone lantern with paper windows.</summary>
    public static SceneObject Lantern(this Kit kit, Vector3 at, float height = 1.4f, float yaw = 0) => kit.Put("Lantern", at, yaw, o =>
    {
        AddSolidBox(o, new Vector3(0, height / 2, 0), new Vector3(0.34f, height, 0.34f));
        kit.AddLight(o, height - 0.3f);
        kit.AddStaticMesh(o, m => kit.Palette.Style.AddLantern(m, kit.Palette, height));
    });

    internal static void AddLantern(MeshBuilder m, Palette palette, float height)
    {
        m.Paper(palette.Stone * 0.75f).At(0, 0, 0).Prism(6, 0.27f, 0.14f, 0.03f)
            .At(0, 0.13f, 0).Lathe(6, new(0.13f, 0), new(0.08f, 0.2f), new(0.09f, height - 0.72f));
        m.At(0, height - 0.6f, 0).Lathe(6, new(0.1f, 0), new(0.25f, 0.1f), new(0.25f, 0.15f), new(0.17f, 0.17f));
        m.Paper(palette.Light, 0.45f).At(0, height - 0.44f, 0).Prism(6, 0.16f, 0.24f);
        m.Paper(palette.Stone * 0.6f).At(0, height - 0.2f, 0).Roof(0.74f, 0.74f, 0.2f, 0.07f, 0.05f)
            .At(0, height, 0).Sphere(0.05f, 6);
    }
}
