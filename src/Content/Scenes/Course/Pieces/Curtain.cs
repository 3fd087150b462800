/*
 * Hangs seven strips from a rod as one mesh, whose renderer goes to DiveInObject, and adds a solid
 * box of the same size.
 */
using static Content.Kit;

namespace Content;

static class CurtainPiece
{
    /// <summary>Cloth across an opening. It blocks bodies, but the player can lean his head through.</summary>
    public static SceneObject Curtain(this Kit kit, Vector3 at, float width, float height) => kit.Put("Curtain", at, 0, o =>
    {
        var cloth = kit.AddDynamicMesh(o, m =>
        {
            // For a width of 1.4 the strips are 0.2 wide and start at x -0.6. Odd ones hang 0.03
            // further back.
            for (var i = 0; i < 7; i++)
                m.At(((i + 0.5f) / 7 - 0.5f) * width, height, i % 2 * 0.03f, new Vector3(90, 0, 0))
                    .Cloth(i % 2 == 0 ? kit.Palette.Accent : Palette.Gold, height, width / 7, width / 7, 5);
            m.Lacquer(Palette.Ink).At(0, height, 0).Box(new Vector3(width, 0.08f, 0.08f), 0.02f);
        });
        o.Add(new DiveInObject { _IsDynamicObject = true, _RendererList = [cloth] });
        AddSolidBox(o, new Vector3(0, height / 2, 0), new Vector3(width, height, 0.06f));
    });
}
