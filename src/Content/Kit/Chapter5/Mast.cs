using static Content.Kit;

namespace Content;

public static class MastPiece
{
    /// <summary>The crossarm, in fractions of the mast's height.</summary>
    const float ArmHeight = 0.56f, ArmReach = 0.09f;

    /// <summary>A tall forked mast with glowing tips.</summary>
    public static SceneObject Mast(this Kit kit, Vector3 at, float height) => kit.Put("Mast", at, 0, o =>
    {
        AddSolidBox(o, Vector3.UnitY * 1.5f, new Vector3(0.5f, 3, 0.5f));
        kit.AddStaticMesh(o, m => AddMast(m, kit.Palette, height));
    });

    /// <summary>A row of masts with cables slung between them.</summary>
    public static void MastLine(this Kit kit, float height, params Vector3[] feet)
    {
        foreach (var foot in feet) kit.Mast(foot, height);
        kit.AddStaticMesh(kit.Put("Cables", default), m =>
        {
            foreach (var (from, to) in feet.Zip(feet[1..]))
                foreach (var side in Sides)
                {
                    var arm = OnMast(side * ArmReach, ArmHeight, height);
                    m.Paper(kit.Palette.Accent, glow: 0.35f).Tube(Rope.Points(from + arm, to + arm, sag: 1.8f, segments: 10), 0.035f, 3);
                }
        });
    }

    /// <summary>The higher of the two tips, relative to the mast's foot.</summary>
    internal static Vector3 Tip(float height) => OnMast(0.09f, 1.04f, height);

    internal static void AddMast(MeshBuilder m, Palette palette, float height)
    {
        Vector3 At(float aside, float up) => OnMast(aside, up, height);
        m.Paper(palette.Stone * 0.8f).At(0, -0.2f, 0).Prism(6, height * 0.035f, height * 0.06f, top: 0.6f);
        m.Lacquer(Palette.Ink * 1.3f).At(0, 0, 0).Tube([At(0, 0), At(0, 0.64f)], height * 0.014f, 5)
            .Tube([At(-ArmReach, ArmHeight), At(ArmReach, ArmHeight)], height * 0.008f, 4);
        foreach (var side in Sides)
        {
            var tip = At(side * 0.09f, 0.9f + side * 0.06f);
            m.Lacquer(Palette.Ink * 1.3f).At(0, 0, 0).Tube([At(0, 0.62f), At(side * 0.1f, 0.72f), tip], height * 0.01f, 4);
            m.Paper(palette.Accent, glow: 0.7f).At(tip.X, tip.Y, 0).Cone(4, height * 0.02f, height * 0.1f);
        }
    }

    static Vector3 OnMast(float aside, float up, float height) => new Vector3(aside + 0.12f * up, up, 0) * height;
}
