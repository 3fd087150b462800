using static Content.KilnShapes;
using static Content.Kit;

namespace Content;

public static class KilnArchPiece
{
    /// <summary>A white pointed arch on two piers, whose centres are <paramref name="width"/> apart.</summary>
    public static SceneObject KilnArch(this Kit kit, Vector3 at, float width, float pierHeight, float yaw = 0, float thickness = 0.7f) =>
        kit.Put("KilnArch", at, yaw, o =>
        {
            foreach (var side in Sides)
                AddSolidBox(o, new Vector3(side * width / 2, pierHeight / 2, 0), new Vector3(thickness, pierHeight, thickness));
            kit.AddStaticMesh(o, m => AddKilnArch(m, kit.Palette, width, pierHeight, thickness));
        });

    internal static void AddKilnArch(MeshBuilder m, Palette palette, float width, float pierHeight, float thickness)
    {
        var rise = width * ArchRise;
        foreach (var side in Sides)
        {
            var x = side * width / 2;
            m.Lacquer(Palette.Ink).At(x, thickness * 0.6f, 0).Box(new Vector3(1.3f, 1.2f, 1.3f) * thickness, thickness * 0.1f);
            m.Lacquer(Porcelain * 0.85f).At(x, 0, 0, new Vector3(0, 22.5f, 0)).Prism(8, thickness * 0.55f, pierHeight);
            m.Lacquer(Palette.Gold).At(x, pierHeight, 0).Box(new Vector3(1.35f, 0.4f, 1.35f) * thickness, thickness * 0.08f);
        }
        AddArch(m.Lacquer(Porcelain * 0.85f).At(0, pierHeight, 0), width, rise, new Vector2(thickness, thickness * 0.8f));
        m.Lacquer(palette.Accent, 0.3f).At(0, pierHeight + rise, 0, new Vector3(0, 0, 45))
            .Box(new Vector3(1.1f, 1.1f, 1.25f) * thickness, thickness * 0.12f);
    }
}
