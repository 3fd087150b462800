using static Content.Kit;

namespace Content;

public static class MastPiece
{
    /// <summary>A tall forked mast with glowing tips.</summary>
    public static SceneObject Mast(this Kit kit, Vector3 at, float height, float yaw = 0) => kit.Put("Mast", at, yaw, o =>
    {
        AddSolidBox(o, Vector3.UnitY * 1.5f, new Vector3(0.5f, 3, 0.5f));
        kit.AddStaticMesh(o, m => AddMast(m, kit.Palette, height));
    });

    internal static void AddMast(MeshBuilder m, Palette palette, float height)
    {
        Vector3 At(float aside, float up) => new Vector3(aside + 0.12f * up, up, 0) * height;
        m.Paper(palette.Stone * 0.8f).At(0, -0.2f, 0).Prism(6, height * 0.045f, height * 0.08f, top: 0.6f);
        m.Lacquer(Palette.Ink * 1.3f).At(0, 0, 0).Tube([At(0, 0), At(0, 0.64f)], height * 0.016f, 5);
        foreach (var side in Sides)
        {
            var tip = At(side * 0.09f, 0.9f + side * 0.06f);
            m.Lacquer(Palette.Ink * 1.3f).At(0, 0, 0).Tube([At(0, 0.62f), At(side * 0.1f, 0.72f), tip], height * 0.01f, 4);
            m.Paper(palette.Accent, glow: 0.7f).At(tip.X, tip.Y, 0).Cone(4, height * 0.02f, height * 0.1f);
        }
        for (var up = 0.44f; up < 0.6f; up += 0.06f)
            m.Lacquer(Palette.Paper).At(At(0, up).X, At(0, up).Y, 0).Cone(6, height * 0.04f, height * 0.025f);
    }
}
