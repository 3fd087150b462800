namespace Content;

/// <summary>
/// The God's tentacle: a rope of glaze that rises from the hearth, winds round the partner and lifts her. With each capture level it
/// coats more of her.
/// </summary>
static class GlazeRope
{
    /// <summary>The times of the trigger "Seize": the rope arrives at her, and later begins and ends the lift.</summary>
    public const float ArriveSeconds = 2, LiftStartSeconds = 4.2f, LiftEndSeconds = 6.5f;

    const int SegmentCount = 22;
    const float WaistHeight = 0.85f;

    static readonly Color Glaze = Color.Hex("#8FB2CC");
    static readonly NameHash[] Segments = BoneNames.Numbered("Segment", SegmentCount);

    /// <summary>The coat's outline from her feet to her hat, as radius and height. Each capture level adds one stretch of it.</summary>
    static readonly Vector2[] Coat = [new(0.16f, -0.15f), new(0.4f, 0.4f), new(0.38f, 0.85f), new(0.33f, 1.25f), new(0.5f, 1.8f)];

    /// <summary>The rope's root, and the positions of her feet: before the capture, during it, and when she is set down.</summary>
    public readonly record struct Layout(Vector3 Root, Vector3 Seized, Vector3 Held, Vector3 Released);

    /// <summary>Returns the tentacle and the transform that carries the partner.</summary>
    public static (BossGodTentacle Tentacle, Transform Hold) Build(SceneObject o, Layout layout)
    {
        var animator = o.Add<Animator>();
        var renderer = o.Add(new ModelRenderer { Materials = [BossBuilder.Skin] });
        for (var i = 0; i < SegmentCount; i++)
            AddPart($"Segment{i}", null,
                m => m.At(0, 0, 0, new Vector3(90, 0, 0)).Lathe(7, new(RadiusAt(i), -0.1f), new(RadiusAt(i + 1), 1.1f)));

        var hold = animator.Bone("Hold", null, default, Maths.Euler(0, 195, 0));
        AddPart("Coil", hold, m =>
            m.Tube([.. Enumerable.Range(0, 25).Select(i => Maths.Polar(180 + i * 36, 0.25f, WaistHeight + 0.15f - i * 0.018f))], 0.065f));
        for (var i = 1; i < Coat.Length; i++)
            AddPart($"Coat{i}", hold, m => m.Lathe(10, Coat[i - 1] with { Y = 0 }, Coat[i] - Vector2.UnitY * Coat[i - 1].Y), Coat[i - 1].Y);

        animator.Controller = BuildController(layout);
        return (o.Add(new BossGodTentacle { _Animator = animator, _Renderer = renderer }), hold);

        static float RadiusAt(int joint) => float.Lerp(0.42f, 0.08f, (float)joint / SegmentCount);

        void AddPart(string name, Transform? parent, Action<MeshBuilder> shape, float height = 0) => renderer.Parts.Add(new ModelPart(
            new MeshBuilder().Paint(Glaze, glow: 0.1f).With(shape).Build(name), animator.Bone(name, parent, Vector3.UnitY * height)));
    }

    static AnimatorController BuildController(Layout at)
    {
        var controller = new AnimatorController("GlazeRope").Triggers("Seize", "ForceFaint1", "Release", "Tighten");
        var layer = controller.Layer("Base Layer");
        layer.State("hidden", new AnimationClip(1, p => Pose(p, at.Root, at.Root, coil: 0)));
        layer.State("seize", new AnimationClip(LiftEndSeconds, p =>
        {
            var reaching = Vector3.Lerp(at.Root, at.Seized, p.Ramp(0, ArriveSeconds));
            Pose(p, at.Root, Vector3.Lerp(reaching, at.Held, p.Ramp(LiftStartSeconds, LiftEndSeconds)),
                coil: p.Ramp(ArriveSeconds - 0.3f, ArriveSeconds));
        })).To("held");
        layer.State("held",
            new AnimationClip(5, p => Pose(p, at.Root, at.Held + new Vector3(0.1f * p.Wave(), 0.1f * p.Wave(2), 0), coil: 1))
            .Looping());
        layer.State("release", new AnimationClip(4, p => Pose(p, at.Root, Vector3.Lerp(at.Held, at.Released, p.Ramp(0, 4)), coil: 1)));
        layer.AnyState.To("seize").When("Seize").Over(0).To("held").When("ForceFaint1").Over(0.2f).To("release").When("Release").Over(0.3f);

        var coat = controller.Layer("Coat");
        NameHash[] stretches = [.. Enumerable.Range(1, Coat.Length - 1).Select(i => NameHash.Of($"Coat{i}"))];
        foreach (var covered in Enumerable.Range(0, Coat.Length))
        {
            var state = coat.State($"covered{covered}", new AnimationClip(1, p =>
            {
                for (var i = 0; i < stretches.Length; i++) p.Scale(stretches[i], i < covered ? 1 : 0);
            }));
            if (covered < stretches.Length) state.To($"covered{covered + 1}").When("Tighten").Over(3);
        }
        return controller;
    }

    /// <summary>Lays the segments along an arch from the root to her back.</summary>
    static void Pose(PoseWriter p, Vector3 root, Vector3 feet, float coil)
    {
        p.Translate("Hold", feet.X, feet.Y, feet.Z);
        p.Scale("Coil", new Vector3(coil, 1, coil));
        var end = feet + new Vector3(0.06f, WaistHeight + 0.15f, 0.24f);
        var span = Vector3.Distance(root, end);
        var sway = new Vector3(0.08f * p.Wave(1, 0.3f), 0, 0);
        var rising = root + (new Vector3(0.1f, 0.8f, 0) + sway) * span;
        var arriving = end + (new Vector3(0.4f, 0.15f, 0.3f) - sway) * span;
        var from = root;
        for (var i = 0; i < SegmentCount; i++)
        {
            var to = CurveUtils.CubicBezierCurve(root, rising, arriving, end, (i + 1f) / SegmentCount);
            p.Translate(Segments[i], from.X, from.Y, from.Z);
            p.Rotate(Segments[i], Maths.LookRotation(to - from));
            p.Scale(Segments[i], new Vector3(1, 1, Vector3.Distance(from, to)));
            from = to;
        }
    }
}
