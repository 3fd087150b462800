using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

static class StatuePiece
{
    /// <summary>A kinematic stone figure for state machines to move.</summary>
    public static SceneObject Statue(this Kit kit, Vector3 at, float yaw = 0) => kit.Put("Statue", at, yaw, o =>
    {
        AddKinematicBox(o, new Vector3(0, 0.8f, 0), new Vector3(0.6f, 1.6f, 0.6f), blocksPaths: false);
        kit.AddDynamicMesh(o, m =>
        {
            var stone = kit.Palette.Stone * 0.85f;
            m.Paper(stone)
                .Lathe(8, new(0.42f, 0), new(0.4f, 0.12f), new(0.3f, 0.5f), new(0.24f, 0.95f), new(0.3f, 1.05f), new(0.14f, 1.18f));
            m.At(0, 1.34f, 0).Sphere(0.2f, 8);
            m.Paper(stone * 0.8f).At(0, 1.42f, 0).Lathe(10, new(0.4f, 0), new(0.38f, 0.03f), new(0.1f, 0.2f), new(0, 0.24f));
            foreach (var side in Sides) m.Lacquer(Palette.Ink).At(side * 0.075f, 1.35f, 0.185f).Sphere(0.025f, 6);
            m.Lacquer(Palette.Gold);
            SpiritShapes.AddRing(m.At(0, 0.62f, 0), 0.3f, 0.05f, 0.04f, 8);
        });
    });
}
