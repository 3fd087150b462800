/*
 * Combines a post, an animated knob and a Lever that calls the given action. The animator uses the
 * controller of LeverPiece, so the knob's bone has to be called "Arm" although it is a dome.
 */
using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

static class ButtonPiece
{
    /// <summary>A knob on a short post that calls <paramref name="press"/> each time a hand triggers it.</summary>
    public static SceneObject Button(this Kit kit, Vector3 at, Action press) => kit.Put("Button", at, 0, o =>
    {
        o.Layer = Const.LayerPointable;
        // The box reaches 0.78, the top of the dome (0.64 + 0.14), and so encloses the knob too.
        AddSolidBox(o, new Vector3(0, 0.39f, 0), new Vector3(0.42f, 0.78f, 0.42f));
        kit.AddStaticMesh(o, m =>
            m.Paper(kit.Palette.Stone * 0.8f).Prism(8, 0.24f, 0.62f, 0.05f)
                .Lacquer(Palette.Gold).At(0, 0.6f, 0).Prism(8, 0.17f, 0.05f, 0.015f));
        var animator = o.Add<Animator>();
        var knob = animator.Bone("Arm", at: new Vector3(0, 0.64f, 0)).Object;
        animator.Controller = LeverPiece.Controller;
        AnimateEmission(animator, kit.AddEmissiveMesh(knob, "Dome", m => m.Dome(0.14f, 8)));
        o.Add<Lever>(l =>
        {
            l._OnActivate = press;
            l.PointerEffectType = HandDeviceControlAction.PointerEffectType.AimWarpStone;
            ReactToPointer(l, animator);
        });
    });
}
