namespace Content;

/// <summary>The effects of the partner's bow: gold leaf that gathers into a ring while she draws, and the trail of an arrow.</summary>
static class BowEffects
{
    const string Leaves = "Leaves";
    const string Ring = "Ring";
    const string Burst = "Burst";

    static readonly Material Gold = new("Gold leaf", Color.White);
    static readonly Mesh LeafMesh = Star(count: 8, width: 0.1f, length: 0.36f), BurstMesh = Star(count: 12, width: 0.09f, length: 0.8f);
    static readonly Mesh RingMesh = BuildRingMesh();
    static readonly AnimatorController ChargeController = BuildChargeController(), TrailController = BuildTrailController();

    public static Animator BuildCharge(SceneObject o) => o.Add<Animator>(animator =>
    {
        o.Transform.LocalPosition = Vector3.UnitZ * 0.25f;
        animator.Bone(Leaves).Object.AddShadowlessMesh(LeafMesh, Gold);
        animator.Bone(Ring).Object.AddShadowlessMesh(RingMesh, Gold);
        animator.Controller = ChargeController;
    });

    public static Animator BuildTrail(SceneObject o) => o.Add<Animator>(animator =>
    {
        o.Add(new TrailRenderer
        {
            Life = 0.45f,
            Width = 0.14f,
            WidthCurve = Curve.Through((0, 0.2f), (0.15f, 1), (1, 0)),
            Colors = new Gradient((0, Palette.PaleGold), (0.3f, Palette.Gold), (1, Palette.Red)),
            Materials = [Surfaces.Particles],
        });
        animator.Bone(Burst).Object.AddShadowlessMesh(BurstMesh, Gold);
        animator.Controller = TrailController;
    });

    static AnimatorController BuildChargeController()
    {
        var controller = new AnimatorController("Bow charge").Floats("Charge").Triggers("Finish", "Interrupt", "Shoot");
        var layer = controller.Layer("Base Layer");
        layer.State("Gathering", new AnimationClip(3, p =>
        {
            var charge = p["Charge"];
            Pose(p, leaves: Maths.Lerp(0.55f, 0.16f, charge) * Maths.Clamp01(charge * 8), ring: 0.1f * charge);
            p.Rotate(Leaves, 0, 0, 400 * charge * charge);
        }).Looping()).To("Flash").When("Finish").Over(0);
        layer.State("Flash", new AnimationClip(0.25f, p => Pose(p, leaves: 0.16f + 0.25f * MathF.Sin(p.Phase * MathF.PI), ring: 0.12f)))
            .To("Full").Over(0);
        layer.State("Full", new AnimationClip(0.5f, p => Pose(p, leaves: 0.17f + 0.015f * p.Wave(), ring: 0.12f)).Looping());
        layer.State("Shot", new AnimationClip(0.3f, p =>
        {
            Pose(p, leaves: 0.5f * MathF.Sin(p.Phase * MathF.PI), ring: 0.12f + 0.45f * p.Phase);
            p.Translate(Ring, 0, 0, 0.8f * p.Phase);
        })).To("Gone").Over(0);
        layer.State("Fizzle", new AnimationClip(0.3f, p => Pose(p, leaves: 0.2f * (1 - p.Phase), ring: 0))).To("Gone").Over(0);
        layer.State("Gone", new AnimationClip(1, p => Pose(p, leaves: 0, ring: 0)));
        layer.AnyState.To("Shot").When("Shoot").Over(0);
        layer.AnyState.To("Fizzle").When("Interrupt").Over(0);
        return controller;

        static void Pose(PoseWriter p, float leaves, float ring)
        {
            p.Scale(Leaves, leaves);
            p.Scale(Ring, ring);
        }
    }

    static AnimatorController BuildTrailController()
    {
        var controller = new AnimatorController("Arrow trail").Triggers("Stop");
        var layer = controller.Layer("Base Layer");
        layer.State("Flying", new AnimationClip(1, p => p.Scale(Burst, 0))).To("Impact").When("Stop").Over(0);
        layer.State("Impact", new AnimationClip(0.4f, p =>
        {
            p.Scale(Burst, 1.1f * MathF.Sin(MathF.Sqrt(p.Phase) * MathF.PI));
            p.Translate(Burst, 0, 0, -0.25f);
        }));
        return controller;
    }

    /// <summary>Pointed leaves around the z axis, at a radius of 1. They are solid, so they show from the side too.</summary>
    static Mesh Star(int count, float width, float length)
    {
        var m = new MeshBuilder();
        for (var i = 0; i < count; i++)
        {
            var roll = new Vector3(0, 0, i * 360f / count);
            var foot = Maths.Euler(roll).Rotate(Vector3.UnitY * (1 - length / 2));
            m.Paint(i % 2 == 0 ? Palette.Gold : Palette.Red, glow: 0.7f).At(foot.X, foot.Y, 0, roll)
                .Lathe(4, new(0, 0), new(width, length * 0.35f), new(0, length));
        }
        return m.Build("Gold leaves");
    }

    static Mesh BuildRingMesh()
    {
        var m = new MeshBuilder().Paint(Palette.PaleGold, glow: 0.9f).At(0, 0, 0, Kit.FaceFront);
        SpiritShapes.AddRing(m, 1, 0.08f, 0.08f, 20);
        return m.Build("Gold ring");
    }
}
