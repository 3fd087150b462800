using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

public static class LeverPiece
{
    /// <summary>Tilts the arm to one side or the other, and brightens the knob while a hand points at it.</summary>
    internal static readonly AnimatorController Controller = MakeController();

    /// <summary>A lever that a hand pulls from a distance. Each pull toggles its targets.</summary>
    public static SceneObject Lever(this Kit kit, Vector3 at, float yaw = 0, params SceneObject[] opens) => kit.Put("Lever", at, yaw, o =>
    {
        o.Layer = Const.LayerPointable;
        AddSolidBox(o, new Vector3(0, 0.32f, 0), new Vector3(0.52f, 0.64f, 0.52f));
        o.Add(new NavObstacle { Radius = 0.3f });
        kit.AddStaticMesh(o, m =>
            m.Paper(kit.Palette.Stone * 0.8f).At(0, 0, 0).Prism(8, 0.3f, 0.5f, 0.05f).Lacquer(Palette.Gold).At(0, 0.5f, 0).Dome(0.17f, 8));
        var animator = o.Add<Animator>();
        var arm = animator.Bone("Arm", at: new Vector3(0, 0.55f, 0)).Object;
        kit.AddSharedMesh(arm, "Arm", m => m.Lacquer(Palette.Ink).Prism(6, 0.035f, 0.6f));
        arm.Layer = Const.LayerPointable;
        arm.Add(new CapsuleCollider { Center = new Vector3(0, 0.4f, 0), Radius = 0.1f, Height = 0.7f });
        var knob = arm.Child("Knob", k => k.Transform.LocalPosition = new Vector3(0, 0.64f, 0));
        animator.Controller = Controller;
        AnimateEmission(animator, kit.AddEmissiveMesh(knob, "Knob", m => m.Sphere(0.1f, 8)));

        var stateMachine = o.Add<StateMachine>(m =>
        {
            m.State("Off").On("PULL", "TurnOn");
            m.State("TurnOn", PlaySound(o, "SE_MAP_LEVER"), SendEventTo(Activate, opens),
                new SetAnimatorBool { Parameter = "Active" }).Then("On");
            m.State("On").On("PULL", "TurnOff");
            m.State("TurnOff", PlaySound(o, "SE_MAP_LEVER"), SendEventTo(Deactivate, opens),
                new SetAnimatorBool { Parameter = "Active", Value = false }).Then("Off");
        });
        o.Add<Lever>(l =>
        {
            l._OnActivate = () => stateMachine.Send("PULL");
            l.PointerEffectType = HandDeviceControlAction.PointerEffectType.AimWarpStone;
            ReactToPointer(l, animator);
        });
    });

    static AnimatorController MakeController()
    {
        var controller = new AnimatorController("Lever").Bools("Active").Ints("PointEmissionState").Curves(AnimatedEmission.CurveName);
        var arm = controller.Layer("Arm");
        arm.State("Off", Leaning(-32)).To("On").When("Active").Over(0.2f);
        arm.State("On", Leaning(32)).To("Off").Unless("Active").Over(0.2f);
        AnimatedEmission.AddLayer(controller, "PointEmissionState", Shining(0.55f), Shining(0.8f), Shining(1.2f));
        return controller;

        static AnimationClip Leaning(float degrees) => new AnimationClip(1, p => p.Rotate("Arm", 0, 0, degrees)).Looping();
        static AnimationClip Shining(float strength) =>
            new AnimationClip(1, p => p.SetCurve(AnimatedEmission.CurveName, strength)).Looping();
    }
}
