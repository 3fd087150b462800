namespace Content;

/// <summary>The ball that draws the partner in: a black glazed core in a cage of violet rings, which swallows scraps of paper.</summary>
static class DarkBall
{
    public static readonly Color Violet = Color.Hex("#8B5CFF");

    const string Body = "Body";
    const float OpenSeconds = 1.2f;
    const float CloseSeconds = 0.6f;
    const float SwallowSeconds = 1.6f;

    static readonly string[] RingBones = ["Ring1", "Ring2", "Ring3"];
    static readonly AnimatorController Controller = MakeController();

    static readonly Mesh Core = new MeshBuilder().Vary(0.25f).Lacquer(Color.Hex("#14101F")).Sphere(0.85f, 10, roughness: 0.08f)
        .Build("DarkCore");
    static readonly Mesh Ring = MakeRing();

    /// <summary>
    /// Builds the ball, which opens when its object is activated. Its animator has the bool "Active" while it pulls, and the triggers
    /// "Disable" to close and "Death" to swallow.
    /// </summary>
    public static Animator Build(SceneObject o)
    {
        var animator = o.Add<Animator>();
        var body = animator.Bone(Body);
        body.Object.Add(new MeshRenderer { Mesh = Core, Materials = Surfaces.All[..Core.Parts.Length] });
        foreach (var name in RingBones)
            animator.Bone(name, body).Object.Add(new MeshRenderer { Mesh = Ring, Materials = Surfaces.All[..1], CastsShadow = false });
        animator.Controller = Controller;
        o.Add(new PointLight { Color = Violet, Range = 12, Intensity = 1.5f });
        o.Add(new ParticleSystem
        {
            Materials = [Surfaces.InkedScraps],
            Shape = EmitterShape.Sphere,
            Extent = new Vector3(3),
            Rate = 30,
            Life = new(0.6f, 0.8f),
            Speed = new(-3, -2),
            Size = new(0.12f, 0.25f),
            Spin = new(-300, 300),
            Color = Violet,
            SizeOverLife = Curve.Linear(0, 1, 1, 0.2f),
        });
        return animator;
    }

    static Mesh MakeRing()
    {
        const int Thorns = 8;
        const float Radius = 1.2f;
        var m = SpiritShapes.AddRing(new MeshBuilder().Paper(Violet, 0.9f), Radius, 0.09f, 0.07f, 24).Paper(Palette.Ink);
        for (var i = 0; i < Thorns; i++)
        {
            var yaw = i * 360f / Thorns;
            m.At(Maths.Polar(yaw, Radius), new Vector3(90, yaw, 0)).Cone(4, 0.11f, 0.45f);
        }
        return m.Build("DarkRing");
    }

    static AnimatorController MakeController()
    {
        var controller = new AnimatorController("DarkBall").Bools("Active").Triggers("Disable", "Death");
        var layer = controller.Layer("Ball");
        layer.State("Open", Clip(OpenSeconds, turns: 1, t => Easing.EaseOutBack(0, 1, t))).To("Wait").Over(0);
        layer.State("Wait", Clip(4, turns: 1, _ => 1).Looping()).To("ActiveAnim").When("Active").Over(0.3f);
        layer.State("ActiveAnim", Clip(1.5f, turns: 1, t => 1.1f + 0.08f * MathF.Sin(t * 3 * MathF.Tau)).Looping());
        layer.State("Close", Clip(CloseSeconds, turns: 1, t => Easing.EaseInBack(1, 0, t)));
        layer.State("Swallow", Clip(SwallowSeconds, turns: 3, SwellAndVanish));
        layer.AnyState.To("Close").When("Disable").Over(0.1f).To("Swallow").When("Death").Over(0.1f);
        return controller;

        static float SwellAndVanish(float t) =>
            t < 0.4f ? Easing.EaseOutCubic(1.1f, 2.1f, t / 0.4f) : Easing.EaseInCubic(2.1f, 0, (t - 0.4f) / 0.6f);
    }

    /// <summary>Spins the rings about tilted axes while the whole ball takes the size given for each phase.</summary>
    static AnimationClip Clip(float seconds, int turns, Func<float, float> size) => new(seconds, p =>
    {
        p.Scale(Body, MathF.Max(size(p.Phase), 0.001f));
        for (var i = 0; i < RingBones.Length; i++)
            p.Rotate(RingBones[i], Maths.Euler(0, i * 120, 60) * Maths.Euler(0, p.Phase * turns * 360, 0));
    });
}
