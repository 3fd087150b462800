namespace Content;

/// <summary>The God's animator controller: a layer for the body, and one for each eye.</summary>
static class GodAnimator
{
    public const float AppearSeconds = 6, AbsorbSeconds = 4.5f;

    const float SunkMetres = 10.4f;

    static readonly NameHash LeftArm = "ArmL", RightArm = "ArmR";

    public static readonly AnimatorController Controller = Build();

    static AnimatorController Build()
    {
        const string Invoke = BossGodMotionAction.InvokeEventName;
        var controller = new AnimatorController("God").Triggers("CallEnd");
        var layer = controller.Layer("Base Layer");
        layer.State("dormant", new Moves(4) { Lift = Curve.Constant(-SunkMetres), Halo = Curve.Constant(-1) }.Clip().Looping());
        // A "CallEnd" that finds the arms already lowered must not stay pending.
        layer.State("idle", new Moves(4).Clip().Looping()).To("idle").When("CallEnd").Over(0.5f);
        layer.State("callHold", new Moves(4) { Arms = Keys((0, 62), (2, 48), (4, 62)), Lid = Curve.Constant(0.4f) }.Clip().Looping())
            .To("idle").When("CallEnd").Over(0.8f);

        On("Death", fade: 0.08f, then: null, new Moves(12)
        {
            Lift = Keys((0, 0), (3.8f, 1.2f), (5, -0.9f), (12, -1.4f)),
            Lean = Keys((0, 0), (0.3f, -12), (3.8f, -8), (5.2f, 9), (12, 13)),
            Arms = Keys((0, 0), (0.3f, 80), (2, 45), (3.8f, 115), (5, -12)),
            Lid = Keys((0, 0), (0.3f, 1.5f), (2, 0.6f), (4.1f, 3.5f), (5.2f, -0.3f)),
            Halo = Keys((0, 0), (3.9f, 0.35f), (5, -1)),
            Shake = Keys((0, 2), (3.9f, 3), (5, 0)),
        }.Clip());
        On("Damage", fade: 0.08f, then: "idle", new Moves(3)
        {
            Lift = Keys((0, 0), (0.25f, 0.5f), (1.3f, -0.6f), (3, 0)),
            Lean = Keys((0, 0), (0.25f, -14), (1.3f, 8), (2.2f, -2), (3, 0)),
            Arms = Keys((0, 0), (0.25f, 70), (1.3f, -12), (3, 0)),
            Lid = Keys((0, 0), (0.4f, 2), (1.1f, -0.3f), (3, 0)),
            Halo = Keys((0, 0), (0.25f, 0.2f), (1.3f, -0.2f), (3, 0)),
            Shake = Keys((0, 3), (1.5f, 0)),
        }.Clip());
        On("Appear", fade: 0.2f, then: "idle", new Moves(AppearSeconds)
        {
            Lift = Keys((0, -SunkMetres), (3.8f, 0.7f), (AppearSeconds, 0)),
            Arms = Keys((2.5f, -15), (4.2f, 85), (AppearSeconds, 0)),
            Halo = Keys((3, -1), (4.2f, 0.2f), (5, 0)),
        }.Clip());
        On("Call", fade: 0.3f, then: "callHold", new Moves(2.4f)
        {
            Lift = Keys((0, 0), (0.7f, -0.6f), (1.2f, 0.7f), (2.4f, 0)),
            Lean = Keys((0, 0), (0.7f, 8), (1.2f, -6), (2.4f, 0)),
            Arms = Keys((0, 0), (0.7f, -14), (1.2f, 110), (2.4f, 62)),
            Lid = Keys((0.7f, -0.3f), (1.25f, 1.8f), (2.4f, 0.4f)),
        }.Clip().WithEvent(Invoke, 1.2f));
        On("SwordAttack", fade: 0.3f, then: "idle", new Moves(2.6f)
        {
            Lean = Keys((0, 0), (0.9f, -9), (1.3f, 10), (2.6f, 0)),
            Arms = Keys((0, 0), (0.9f, 125), (1.3f, 25), (2.6f, 0)),
            Reach = Keys((0.9f, 0), (1.3f, 65), (2.6f, 0)),
            Halo = Keys((0, 0), (0.9f, -0.25f), (1.2f, 0.35f), (2.6f, 0)),
        }.Clip().WithEvent(Invoke, 1.1f));
        On("Absorb", fade: 0.4f, then: "idle", new Moves(AbsorbSeconds)
        {
            Lean = Keys((0, 0), (1.2f, 10), (3, 10), (AbsorbSeconds, 0)),
            Arms = Keys((0, 0), (1.2f, 30), (3, 5), (AbsorbSeconds, 0)),
            Reach = Keys((0, 0), (1.2f, 50), (3, 75), (AbsorbSeconds, 0)),
            Shake = Keys((1, 0), (2, 0.6f), (3.5f, 0)),
        }.Clip());

        for (var eye = 0; eye < GodBody.Eyes.Length; eye++) AddEye(controller, eye);
        return controller;

        // A state that the trigger of its name enters from any other.
        void On(string name, float fade, string? then, AnimationClip clip) => layer.TriggeredState(name, name, clip, then, fade);
    }

    static Curve Keys(params (float Time, float Value)[] points) => Curve.Through(points);

    static void AddEye(AnimatorController controller, int eye)
    {
        NameHash eyelid = GodBody.Eyelid(eye), cracks = GodBody.Cracks(eye);
        var layer = controller.Triggers(BossGod.OpenEyeTrigger(eye), BossGod.CoreDamageTrigger(eye)).Layer($"Eye{eye}");
        layer.State("shut", Eye(lid: 1, isCracked: false)).To("open").When(BossGod.OpenEyeTrigger(eye)).Over(0.4f);
        layer.State("open", Eye(lid: 0.08f, isCracked: false)).To("cracked").When(BossGod.CoreDamageTrigger(eye)).Over(0);
        layer.State("cracked", Eye(lid: 0.3f, isCracked: true));

        AnimationClip Eye(float lid, bool isCracked) => new(1, p =>
        {
            p.Scale(eyelid, new Vector3(1, lid, 0.3f + 0.85f * lid));
            p.Scale(cracks, isCracked ? 1 : 0);
        });
    }

    /// <summary>A motion as curves over time, on top of a slow float. A curve that is not given stays at 0.</summary>
    sealed record Moves(float Seconds)
    {
        static readonly Curve Still = Curve.Constant(0);

        /// <summary>In metres: the whole vase, and the lid above it.</summary>
        public Curve Lift { get; init; } = Still;
        public Curve Lid { get; init; } = Still;

        /// <summary>In degrees: forwards, arms raised sideways, arms swung forwards, and a fast tremble.</summary>
        public Curve Lean { get; init; } = Still;
        public Curve Arms { get; init; } = Still;
        public Curve Reach { get; init; } = Still;
        public Curve Shake { get; init; } = Still;

        /// <summary>Added to the scale of the ring of swords.</summary>
        public Curve Halo { get; init; } = Still;

        public AnimationClip Clip() => new(Seconds, p =>
        {
            var time = p.Time;
            var tremble = Shake.At(time) * MathF.Sin(time * 47);
            p.Translate("Vase", 0, Lift.At(time) + 0.15f * p.Wave(), 0);
            p.Rotate("Vase", Lean.At(time), 0, 0.6f * p.Wave(1, 0.25f) + 0.4f * tremble);
            p.Translate("Lid", 0, Lid.At(time) + 0.15f * p.Wave(1, 0.2f), 0);
            p.Rotate("Lid", -0.5f * Lean.At(time), 0, 2 * p.Wave(1, 0.4f) + 3 * tremble);
            p.Scale("Halo", 1 + Halo.At(time));
            p.Rotate("Halo", 0, 0, 4 * p.Wave(1, 0.1f));
            var raised = Arms.At(time) + 4 * p.Wave(1, 0.15f) + 2 * tremble;
            p.Rotate(LeftArm, -Reach.At(time), 0, -raised);
            p.Rotate(RightArm, -Reach.At(time), 0, raised);
        });
    }
}
