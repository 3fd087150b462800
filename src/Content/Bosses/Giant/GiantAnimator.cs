namespace Content;

/// <summary>
/// The Giant's animator controller. Whenever the punch is away, the base layer ends up in "rocketWaiting", and it returns to "idle" on
/// "RocketReturn": the actions wait for both.
/// </summary>
static class GiantAnimator
{
    /// <summary>From the trigger "Throw" to the event "ShotL".</summary>
    public const float ThrowSeconds = 3;

    static readonly NameHash[] RotatedBones = ["Trunk", "Yoke", "Spout", "Lid", "Shoulder", "Elbow"];
    static readonly ControlRig Rig = BuildRig();

    // "Lift" holds the heights of the body, the head and the lid. The other controls are Euler angles of their bones.
    static readonly KeyPose Idle = Rig.Rest.With("Shoulder", -12, 0, -22).With("Elbow", -78);
    static readonly KeyPose Waiting = Rig.Rest.With("Trunk", 0, 5, -3).With("Shoulder", -48, 0, -14).With("Elbow", -36);
    static readonly KeyPose WoundUp = Rig.Rest.With("Lift", 0.4f, 0.1f, -0.15f).With("Trunk", -7, -26, -7).With("Yoke", 0, 0, -6)
        .With("Shoulder", 48, 0, -62).With("Elbow", -128).With("Spout", 0, 0, -14);
    static readonly KeyPose Thrown = Rig.Rest.With("Lift", -0.4f, 0.2f, 0.3f).With("Trunk", 8, 14, 4).With("Yoke", 0, 0, 5)
        .With("Shoulder", -90, -14).With("Elbow", -2).With("Lid", -12).With("Spout", 0, 0, 12);
    static readonly KeyPose Roaring = Rig.Rest.With("Lift", 0.5f, 0.4f, 1).With("Trunk", -7).With("Lid", -24)
        .With("Shoulder", -20, 0, -105).With("Elbow", -62).With("Spout", 0, 0, 16);
    static readonly KeyPose Struck = Roaring.With("Lift", 0.1f, 0.5f, 2.2f).With("Trunk", -17, 0, 4).With("Lid", -38, 0, 16)
        .With("Shoulder", -60, 0, -70).With("Elbow", -15);
    static readonly KeyPose Dazed = Rig.Rest.With("Lift", -0.1f, -0.25f, 0.05f).With("Trunk", 2, 0, -6).With("Lid", 6, 0, 17)
        .With("Yoke", 0, 0, 9).With("Shoulder", -6, 0, -12).With("Elbow", -8).With("Spout", 0, 0, -32);
    static readonly KeyPose Sunken = Rig.Rest.With("Lift", -8.9f, -0.9f).With("Shoulder", 0, 0, -10);

    public static readonly AnimatorController Body = BuildBody();

    static ControlRig BuildRig()
    {
        var rig = new ControlRig(static (p, controls) =>
        {
            for (var i = 0; i < RotatedBones.Length; i++) p.Rotate(RotatedBones[i], Maths.Euler(controls[i]));
            Lift(p, controls[^1].X, controls[^1].Y, controls[^1].Z);
        });
        rig.Add(new("Trunk"));
        rig.Add(new("Yoke") { LagSeconds = 0.15f });
        rig.Add(new("Spout") { LagSeconds = 0.1f });
        rig.Add(new("Lid") { LagSeconds = 0.08f });
        rig.Add(new("Shoulder"));
        rig.Add(new("Elbow"));
        rig.Add(new("Lift"));
        return rig;
    }

    static AnimatorController BuildBody()
    {
        var controller = new AnimatorController("Giant").Bools("Angry", "Spitting").Triggers("RocketReturn", "Flinch");
        AddBaseLayer(controller.Layer("Base Layer"));
        controller.AdditiveLayer("Float").State("bob", new AnimationClip(7, Bob).Looping());
        AddMoods(controller.AdditiveLayer("Mood"));

        var flinch = controller.AdditiveLayer("Flinch");
        flinch.State("still");
        flinch.State("flinch", new AnimationClip(1.4f, Flinch)).To("still");
        flinch.AnyState.To("flinch").When("Flinch").Over(0);
        return controller;
    }

    static void AddBaseLayer(AnimatorLayer layer)
    {
        layer.State("idle", new KeyClip(Idle).To(Idle.With("Elbow", -92).With("Lift", 0, 0.1f, 0.12f), 1.8f).Loop(1.8f));
        layer.State("rocketWaiting", new KeyClip(Waiting).To(Waiting.With("Elbow", -62), 0.7f).Loop(0.9f)).To("catch").When("RocketReturn");
        layer.State("catch", new KeyClip(Waiting).To(Waiting.With("Trunk", -3, -12).With("Shoulder", 5, 0, -30).With("Elbow", -95), 0.2f)
            .To(Idle, 0.8f).Once()).To("idle");
        layer.State("appear", new KeyClip(Sunken).Hold(1).To(Sunken.With("Lift", -7.6f), 0.8f).Hold(0.9f)
            .To(Idle, 2.4f, KeyEase.Overshoot).To(Roaring, 0.6f, KeyEase.Overshoot).Hold(1.3f).To(Idle, 0.9f).Once()).To("idle");

        On("Throw", "throw", new KeyClip(Idle).To(WoundUp, 1.3f).To(WoundUp.With("Trunk", -9, -32, -8), ThrowSeconds - 1.55f)
            .To(Thrown, 0.25f).Event(BossGiantActionShootRocketPunch.PunchShotEvent)
            .To(Thrown.With("Shoulder", -108, -14).With("Elbow", -25), 0.2f).To(Waiting, 0.9f).Once()).To("rocketWaiting");
        On("Stun", "stunStart", new KeyClip(Waiting).To(Struck, 0.25f).To(Dazed, 1.1f, KeyEase.Overshoot).Once()).To("stun");
        layer.State("stun", new KeyClip(Dazed).To(Dazed.With("Trunk", 2, 0, -2).With("Lid", 14, 0, 6), 1.1f).Loop(1.1f));
        On("DamageEnd", "recover", new KeyClip(Dazed).To(Roaring, 0.7f).To(Waiting, 0.7f).Once()).To("rocketWaiting");
        On("Damage", "damage", new KeyClip(Dazed).To(Struck, 0.2f).To(Roaring, 0.6f).Hold(0.7f).To(Waiting, 0.8f).Once())
            .To("rocketWaiting");
        On("Death", "death", new KeyClip(Dazed).To(Struck, 0.25f).To(Roaring.With("Trunk", 4, 16, 9), 1.1f)
            .To(Roaring.With("Trunk", -5, -16, -9), 1.1f).To(Roaring, 1.4f).To(Struck.With("Lift", 0.6f, 0.4f, 6), 0.45f)
            .To(Dazed.With("Lift", -2.6f, -1).With("Trunk", 9, 0, -14), 2.4f).Hold(3).Once());

        AnimatorState On(string trigger, string name, AnimationClip clip) =>
            layer.TriggeredState(trigger, name, clip, then: null, fade: 0.12f);
    }

    /// <summary>The lid lifts before a shot, and rattles like that of a boiling pot during a rage.</summary>
    static void AddMoods(AnimatorLayer layer)
    {
        layer.State("calm").To("angry").When("Angry").Over(0.3f).To("spitting").When("Spitting").Over(1.2f);
        layer.State("spitting", new AnimationClip(1, p =>
        {
            Lift(p, 0.2f, 0.3f, 0.8f);
            p.Rotate("Trunk", -4);
            p.Rotate("Lid", -18, 0, 1.5f * p.Wave(periods: 6));
        }).Looping()).To("calm").Unless("Spitting").Over(0.2f);
        layer.State("angry", new AnimationClip(1, p =>
        {
            Lift(p, 0.25f, 0.3f, 0.9f + 0.4f * MathF.Abs(p.Wave(periods: 2)));
            p.Rotate("Trunk", 0, 0, 2.5f * p.Wave(periods: 2));
            p.Rotate("Lid", -12 + 7 * p.Wave(periods: 4, delay: 0.25f), 0, 9 * p.Wave(periods: 4));
            p.Rotate("Shoulder", -25 + 10 * p.Wave(periods: 2), 0, -35);
        }).Looping()).To("calm").Unless("Angry").Over(0.4f);
    }

    static void Bob(PoseWriter p)
    {
        Lift(p, 0.12f * p.Wave(periods: 2), 0, 0);
        p.Rotate("Trunk", 0.8f * p.Wave(periods: 2, delay: 0.2f), 0, 1.2f * p.Wave());
        p.Rotate("Yoke", 0, 0, 1.5f * p.Wave(delay: 0.15f));
    }

    static void Flinch(PoseWriter p)
    {
        var swing = p.Wave(periods: 1.5f) * (1 - p.Phase) * (1 - p.Phase);
        Lift(p, 0, 0, 2.2f * MathF.Abs(swing));
        p.Rotate("Trunk", -16 * swing);
        p.Rotate("Lid", 0, 0, 20 * swing);
    }

    static void Lift(PoseWriter p, float body, float head, float lid)
    {
        p.Translate("Trunk", 0, body, 0);
        p.Translate("Head", 0, head, 0);
        p.Translate("Lid", 0, lid, 0);
    }
}
