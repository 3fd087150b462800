namespace Content;

/// <summary>The shared health gauge. It is enlarged while it floats between player and partner.</summary>
static class HPGaugeModel
{
    const float Size = 0.058f;
    const float FloatingScale = 2.6f;

    static readonly Material Dial = new("Gauge", Color.White) { Shader = "HPGauge", Blend = Blend.Transparent, TwoSided = true };
    static readonly Mesh Clasp = new MeshBuilder().Paint(Color.Hex("#F2B134"))
        .Tube([new(Size * 0.45f, 0, 0), new(Size * 0.75f, -0.012f, 0.004f), new(Size, -0.03f, 0.012f)], 0.003f).Build("Clasp");

    static readonly AnimatorController Controller = MakeController();

    public static HPGauge Build(SceneObject o) => o.Add<HPGauge>(g =>
    {
        var root = o.Child("DetachRoot");
        var face = root.Child("Face");
        g._DetachRoot = root.Transform;
        g._HPGaugeRenderer = face.AddShadowlessMesh(new MeshBuilder().Plate(Size, Size).Build("Gauge"), Dial);
        g._HPGaugeRenderer.Values.Set("_HPRate", 1);
        o.Child("Clasp").AddShadowlessMesh(Clasp, new Material("Clasp", Color.White));
        g._DetachEffectAnimator = o.Child("Effect").Add<Animator>(a =>
        {
            a.AddBone(face.Transform);
            a.Controller = Controller;
        });
        g._DetachEffectObjects = [root.Child("Sparks", BuildSparks)];
    });

    static void BuildSparks(SceneObject o) => o.Add(new ParticleSystem
    {
        Materials = [new Material("Sparks", Color.White) { Shader = "Glow", Blend = Blend.Additive }],
        Shape = EmitterShape.Ring,
        Extent = new Vector3(Size * 0.8f),
        Rate = 24,
        Life = new(0.4f, 0.8f),
        Speed = new(0.02f, 0.08f),
        Size = new(0.006f, 0.012f),
        ColorOverLife = Gradient.Between(Palette.Jade, Palette.Jade.WithAlpha(0)),
    });

    static AnimatorController MakeController()
    {
        var controller = new AnimatorController("Gauge").Bools("Active");
        var size = controller.Layer("Size");
        size.State("InHand", new AnimationClip(1, p => p.Scale("Face", 1)).Looping()).To("Floating").When("Active").Over(0.4f);
        size.State("Floating", new AnimationClip(2, p =>
        {
            p.Scale("Face", FloatingScale);
            p.Translate("Face", 0, 0.01f * p.Wave(), 0);
        }).Looping()).To("InHand").Unless("Active").Over(0.4f);
        return controller;
    }
}
