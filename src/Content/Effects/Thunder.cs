using Game.Effect;

namespace Content;

/// <summary>Builds a thunderbolt that can be fired again and again.</summary>
public static class Thunder
{
    const int Segments = 28;
    const float FadeSeconds = 0.7f;
    const string AgeCurve = "Age";

    static readonly Mesh Strip = MakeStrip();
    static readonly AnimatorController Controller = MakeController();

    /// <summary>The bolt is a child of <paramref name="o"/>, which should not be scaled.</summary>
    public static ThunderController Build(SceneObject o)
    {
        var material = new Material("Thunder", Lightning.Violet) { Shader = "Thunder", Blend = Blend.Transparent, TwoSided = true };
        var bolt = o.Child("Bolt").AddShadowlessMesh(Strip, material);
        var animator = o.Child("Animation").Add(new Animator { Controller = Controller });
        bolt.ForcedOff = true;
        var flash = bolt.Object.Add(new PointLight { Color = Lightning.Violet, Range = 14, Intensity = 0 });
        bolt.Object.Add(new BoltFade(animator, bolt, flash));
        return o.Add(new ThunderController
        {
            _ThunderMeshRenderer = bolt,
            _ThunderAnimator = animator,
            _ThunderHeadEffectObject = o.Child("Head", BuildHead),
        });
    }

    static void BuildHead(SceneObject o)
    {
        o.SetActive(false);
        o.Add(new ParticleSystem
        {
            Materials = [Surfaces.Particles],
            Shape = EmitterShape.Sphere,
            Burst = 8,
            Rate = 120,
            Life = new(0.1f, 0.25f),
            Speed = new(4, 9),
            Size = new(0.06f, 0.12f),
            Stretch = 0.06f,
            Color = Lightning.Violet,
        });
    }

    static AnimatorController MakeController()
    {
        var controller = new AnimatorController("Thunder").Triggers("Start").Curves(AgeCurve);
        var layer = controller.Layer("Bolt");
        layer.State("Idle", new AnimationClip(1).WithCurve(AgeCurve, Curve.Constant(1)));
        layer.State("Strike", new AnimationClip(FadeSeconds).WithCurve(AgeCurve, Curve.Linear(0, 0, FadeSeconds, 1)));
        layer.AnyState.To("Strike").When("Start").Over(0);
        return controller;
    }

    /// <summary>The shader turns the strip to the camera and kinks it, so the bounds are wider than the mesh.</summary>
    static Mesh MakeStrip()
    {
        var m = new MeshBuilder();
        for (var i = 0f; i < Segments; i++)
            m.Face(new(-1, 0, i / Segments), new(-1, 0, (i + 1) / Segments), new(1, 0, (i + 1) / Segments), new(1, 0, i / Segments));
        return m.Build("Thunder").WithBounds(new Bounds(new(-2, -2, 0), new(2, 2, 1)));
    }

    /// <summary>Passes the animated age to shader and light, and hides the bolt between strikes.</summary>
    [Runs(Late = LateOrder.ReadBones)]
    sealed class BoltFade(Animator animator, Renderer bolt, PointLight flash) : Component
    {
        protected override void LateStep()
        {
            var age = animator.GetFloat(AgeCurve);
            bolt.ForcedOff = age >= 1;
            bolt.Values.Set("_Phase", age * FadeSeconds);
            flash.Intensity = 2 * (1 - age);
        }
    }
}
