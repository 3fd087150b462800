namespace Content;

/// <summary>The rings of Wind that ward the Kirin's drum. They show only when a bell strikes it.</summary>
static class KirinWard
{
    const float Seconds = 1.4f;

    static readonly string[] Rings = ["Ring1", "Ring2", "Ring3"];
    static readonly Mesh Ring = SpiritShapes.AddRing(new MeshBuilder().Paint(Palette.Jade, glow: 1), 3.2f, 0.22f, 0.12f, 28).Build("Ward");

    /// <summary>The rings fly apart, as the int "FadeTo" becomes 1.</summary>
    public static readonly AnimatorController Breaking =
        MakeController("FadeTo", 1, t => new Vector3(1 + 1.6f * t, 1 - t, 1 + 1.6f * t) * (t < 0.6f ? 1 : 0));

    /// <summary>The rings ring out and close on the drum again, as the int "RecoverFrom" becomes 2.</summary>
    public static readonly AnimatorController Holding = MakeController("RecoverFrom", 2, t => new Vector3(Easing.EaseInBack(1.1f, 0, t)));

    public static Animator Build(SceneObject o, AnimatorController controller)
    {
        var animator = o.Add<Animator>();
        var renderer = o.Add(new ModelRenderer { Materials = [SpiritElement.Shine], CastsShadow = false });
        foreach (var name in Rings) renderer.Parts.Add(new ModelPart(Ring, animator.Bone(name)));
        animator.Controller = controller;
        return animator;
    }

    static AnimatorController MakeController(string parameter, int value, Func<float, Vector3> scale)
    {
        var controller = new AnimatorController("KirinWard").Ints(parameter);
        var layer = controller.Layer("Base Layer");
        layer.State("whole", Clip(_ => Vector3.One)).To("struck").When(parameter, value).Over(0);
        layer.State("struck", Clip(scale));
        return controller;
    }

    static AnimationClip Clip(Func<float, Vector3> scale) => new(Seconds, p =>
    {
        for (var i = 0; i < Rings.Length; i++)
        {
            p.Rotate(Rings[i], 55, i * 120 + 200 * p.Phase);
            p.Scale(Rings[i], scale(p.Phase));
        }
    });
}
