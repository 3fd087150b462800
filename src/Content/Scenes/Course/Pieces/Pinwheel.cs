namespace Content;

static class PinwheelPiece
{
    static readonly AnimatorController Controller = MakeController();

    /// <summary>A paper pinwheel that whirls on the trigger "Gust". From afar it is animated at a lower rate.</summary>
    public static Animator Pinwheel(this Kit kit, Vector3 at, float height = 1.6f) => kit.Put("Pinwheel", at, 0, o =>
    {
        kit.AddStaticMesh(o, m => m.Lacquer(Palette.Ink).Prism(6, 0.02f, height));
        var animator = o.Add(new Animator { Controller = Controller });
        kit.AddSharedMesh(animator.Bone("Wheel", at: new Vector3(0, height, -0.04f)).Object, "Pinwheel", m =>
        {
            for (var i = 0; i < 6; i++)
                m.Paper(i % 2 == 0 ? kit.Palette.Accent : Palette.Paper).At(0, 0, 0, new Vector3(0, 0, 60 * i))
                    .Lathe(3, new(0, 0), new(0.08f, 0.2f), new(0, 0.32f));
            m.Lacquer(Palette.Gold).At(0, 0, -0.02f).Sphere(0.05f);
        });
        o.Add(new AnimatorFPSController { _Animator = animator, _FPSDistanceMap = [new(12, 60), new(25, 15), new(50, 4)] });
    }).Get<Animator>()!;

    static AnimatorController MakeController()
    {
        var controller = new AnimatorController("Pinwheel").Triggers("Gust");
        var layer = controller.Layer("Base Layer");
        layer.State("Turning", new AnimationClip(4, p => p.Rotate("Wheel", 0, 0, 360 * p.Phase)).Looping()).To("Whirling").When("Gust");
        layer.State("Whirling", new AnimationClip(3, p => p.Rotate("Wheel", 0, 0, 1800 * p.Phase * (2 - p.Phase))))
            // A gust that comes while it whirls is not saved up.
            .With(() => new SetAnimatorParameter { _ActionTiming = SetAnimatorParameter.ActionTiming.OnStateExit, _ParameterName = "Gust" })
            .To("Turning").Over(0);
        return controller;
    }
}
