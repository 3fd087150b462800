using static Content.GimmickParts;
using static Content.Growth;
using static Content.Kit;

namespace Content;

public static class RootLatticePiece
{
    /// <summary>A screen of woven roots that sinks while it is active. One sees through it, but spirits don't pass.</summary>
    public static SceneObject RootLattice(this Kit kit, Vector3 at, float width, float height) => kit.Put("RootLattice", at, 0, o =>
    {
        var roots = o.Child("Roots");
        AddKinematicBox(roots, Vector3.UnitY * height / 2, new Vector3(width, height, 0.3f));
        kit.AddDynamicMesh(roots, m =>
        {
            const int Count = 7;
            for (var i = 0; i < Count; i++)
                foreach (var side in Sides)
                {
                    var foot = new Vector3((i / (Count - 1f) - 0.5f) * width, -0.2f, side * 0.06f);
                    var tip = foot with { Y = height - MathF.Abs(foot.X) * 0.2f };
                    var bend = Vector3.UnitX * side * width * 0.28f;
                    AddRoot(m.Paper(Bark * (0.9f + side * 0.1f)), foot, Vector3.Lerp(foot, tip, 0.33f) + bend,
                        Vector3.Lerp(foot, tip, 0.67f) - bend, tip, 0.085f, 0.04f);
                    if (side > 0) AddBud(m.Paper(kit.Palette.Accent, glow: 0.2f).At(tip.X, tip.Y - 0.05f, 0), 0.11f);
                }
        });
        AddOnOffStateMachine(o, on: [PlaySound(o, "SE_MAP_THORNS_SPROUT"), MoveLocal(roots, Vector3.UnitY * (-height - 0.3f), seconds: 0.5f)],
            off: [MoveLocal(roots, default, seconds: 0.35f)]);
    });
}
