using static Content.KirinRig;
using static Engine.KeyEase;

namespace Content;

/// <summary>The Kirin's animator controller. The actions wait for these states, so their lengths are part of the attacks' timing.</summary>
static class KirinAnimator
{
    /// <summary>The float that blends the idle from standing on a block, 0, to treading air, 1.</summary>
    public const string Airborne = "Airborne";

    /// <summary>The float that blends the idle into the wind-up of a shot.</summary>
    public const string Aiming = "Aiming";

    // On a block.
    static readonly KeyPose Standing = Rest.With(Crouch, 0.12f).With(Head, 14).With(Fore, 0, 0, 4).With(Hind, 0, 0, 4)
        .With(Wings, 58, 32, 7).With(Cycles, 2);
    static readonly KeyPose Crouched = Standing.With(Crouch, 1.3f).With(Neck, 20).With(Head, -12).With(Wings, 78, 15, 10).With(Tail, 25);
    static readonly KeyPose Guarding =
        Standing.With(Crouch, 0.8f).With(Neck, 24).With(Head, 20).With(Wings, -22, -48, 12).With(Cycles, 0, 0, 0.8f);
    static readonly KeyPose Lying = Rest.With(Crouch, 3.5f).With(Drum, 6, 0, 4).With(Neck, -14, 0, 16).With(Head, 48, 0, 22).With(Jaw, 20)
        .With(Fore, 0, 0, 14).With(Hind, 0, 0, 14).With(Wings, 22, 55, 5).With(Tail, -50).With(Open, 1).With(Cycles, 1.5f);

    // In the air.
    static readonly KeyPose Treading = Rest.With(Lift, 0, 0.2f).With(Tilt, -6).With(Head, 22).With(Fore, -38, 80).With(Hind, 16, 22)
        .With(Wings, 40, 8, 12).With(Cycles, 20, 12);
    static readonly KeyPose Leaping = Treading.With(Lift, 0, 2.2f).With(Tilt, -20).With(Fore, -62, 110).With(Hind, 42, 8);
    static readonly KeyPose Galloping =
        Treading.With(Lift, 0, 2.4f).With(Tilt, 8).With(Neck, 16).With(Head, -18).With(Fore, -42, 50).With(Hind, 36, 20)
            .With(Cycles, 24, 28);
    static readonly KeyPose Rearing = Leaping.With(Lift, 0, 0.9f, -0.6f).With(Tilt, -32).With(Neck, 6).With(Head, -8).With(Jaw, 34)
        .With(Hind, 36, 6).With(Wings, 56, -6, 15).With(Cycles, 6, 18, 1.2f);
    static readonly KeyPose Conjuring = Treading.With(Lift, 0, 0.6f, -0.8f).With(Tilt, 6).With(Neck, 18).With(Head, 12).With(Jaw, 14)
        .With(Wings, 52, -18, 16).With(Tail, 30).With(Cycles, 10, 8, 0.5f);
    static readonly KeyPose Inhaling = Conjuring.With(Tilt, -14).With(Neck, 26).With(Head, -14).With(Jaw, 42).With(Cycles, 14, 16, 1.2f);
    static readonly KeyPose Struck = Rearing.With(Lift, 0, 2.2f, -2).With(Tilt, -48, 0, 14).With(Head, -30).With(Fore, -50, 20, 26)
        .With(Hind, 10, 30, 26).With(Cycles, 0, 24, 4);

    public static readonly AnimatorController Body = BuildBody();

    static AnimatorController BuildBody()
    {
        var controller = new AnimatorController("Kirin").Floats(Airborne, Aiming).Triggers("ForceIdle");
        var layer = controller.Layer("Base Layer");
        var breathing = new KeyClip(Standing).To(Standing.With(Crouch, 0.3f).With(Neck, 4).With(Wings, 54, 32, 8), 1).With(Aim).Loop(1);
        var treading = new KeyClip(Treading).Hold(1).With(Aim).Loop(1);
        layer.State("idle", new MotionBlend(Airborne, (0, breathing), (1, treading)));
        layer.AnyState.To("idle").When("ForceIdle").Over(0);
        AddMoves();
        AddAttacks();
        AddReactions();
        return controller;

        void AddMoves()
        {
            var curled = Treading.With(Neck, 40).With(Head, 30).With(Fore, -70, 150).With(Hind, -60, 140).With(Cycles, 0).With(Furl, 1);
            On("Appear", new KeyClip(curled).Hold(1).To(Rearing, 0.7f, Overshoot).Event("WingSE").Hold(0.8f).To(Treading, 0.5f), fade: 0);

            // The move action lands 4 s after the trigger, and has turned a second later.
            On("Jump", new KeyClip(Standing).To(Crouched, 0.4f).Event("WingSE").To(Leaping, 0.5f, Out).To(Galloping, 1).Event("WingSE")
                .Hold(1).Event("WingSE").Hold(0.9f).To(Leaping.With(Lift, 0, 1.2f), 0.6f).To(Treading, 0.5f, In), fade: 0.3f, back: 0.35f);
        }

        void AddAttacks()
        {
            On("Summon_Start", new KeyClip(Treading).To(Rearing, 0.6f, Anticipate).Event("WingSE").Hold(0.4f).To(Conjuring, 0.7f),
                then: "summonLoop");
            layer.State("summonLoop", Hold(Conjuring));
            On("Summon_End", new KeyClip(Conjuring).Event("WingSE").To(Treading, 1, Overshoot));
            On("Absorb_Start", new KeyClip(Treading).To(Rearing.With(Lift, 0, 1.8f, -1), 0.7f, Anticipate).Event("WingSE").Hold(0.4f)
                .To(Inhaling, 0.6f), then: "absorbLoop");
            layer.State("absorbLoop", Hold(Inhaling));
            On("Absorb_Failure", new KeyClip(Inhaling).To(Rearing.With(Head, -20, 30), 0.3f, Out).To(Rearing.With(Head, -10, -30), 0.3f)
                .Event("WingSE").To(Treading, 0.7f));
            On("Absorb_Finish", new KeyClip(Inhaling).To(Conjuring.With(Neck, 40).With(Jaw, 0), 0.6f, In).Hold(0.4f)
                .To(Rearing, 0.6f, Overshoot).Hold(1).To(Treading, 1));
        }

        void AddReactions()
        {
            On("Guard", new KeyClip(Standing).To(Guarding, 0.2f, Out).Event("WingSE").Hold(0.6f), fade: 0.1f, back: 0.4f);
            On("StunSmall", new KeyClip(Treading).To(Treading.Towards(Struck, 0.55f), 0.2f, Out).Event("WingSE")
                .To(Treading.With(Head, 10, 25), 0.5f).To(Treading.With(Head, 10, -25), 0.3f).To(Treading, 0.4f), "stunSmall", fade: 0.08f);
            On("Stun_Start", new KeyClip(Standing).To(Struck, 0.4f, Out).To(Struck.With(Lift, 0, 2.5f, -1.4f).With(Tilt, -20, 0, -12), 0.4f)
                .To(Lying.With(Open, 0), 0.45f, In).Event("Thud"), "Stun_BlowOff", then: "stunFall", fade: 0.08f, back: 0);
            layer.State("stunFall", Hold(Lying.With(Open, 0)));
            On("Stun_Down", new KeyClip(Lying.With(Open, 0)).To(Lying.With(Crouch, 3.1f), 0.4f, Overshoot).To(Lying, 0.3f),
                then: "stunLoop", fade: 0.05f);
            layer.State("stunLoop", new KeyClip(Lying).To(Lying.With(Neck, -14, 0, -12).With(Head, 40, 0, -22), 1.5f).Loop(1.5f));
            On("Stun_Damage", new KeyClip(Lying).To(Struck.With(Open, 1), 0.35f, Out).To(Rearing, 0.6f).Event("WingSE").Hold(0.4f)
                .To(Crouched, 0.5f, In).To(Standing, 0.5f), fade: 0.08f);
            On("Stun_StandUp", new KeyClip(Lying).To(Crouched.With(Cycles, 0, 0, 4), 0.8f).Event("WingSE").To(Standing, 0.7f, Overshoot));

            var throes = Rearing.With(Open, 1).With(Cycles, 16, 26, 5);
            var fallen = Lying.With(Crouch, 3.8f).With(Neck, 30, 0, 38).With(Head, 40).With(Wings, -5, 40, 3).With(Cycles, 0);
            On("Death", new KeyClip(Lying).To(throes, 0.4f, Out).To(throes.With(Tilt, 5, 0, 16).With(Neck, 24), 1.2f)
                .To(throes.With(Tilt, -20, 0, -16), 1.2f).To(throes.With(Lift, 0, 2.5f).With(Head, -45).With(Cycles, 0, 0, 2), 1.2f)
                .To(fallen, 0.8f, In).Event("Thud").Hold(4), then: null, fade: 0.08f);
        }

        // A state that is by default called after its trigger.
        void On(string trigger, KeyClip clip, string? name = null, string? then = "idle", float fade = 0.2f, float back = 0.15f)
        {
            var state = layer.TriggeredState(trigger, name ?? trigger, clip.Once(), then: null, fade);
            if (then != null) state.To(then).Over(back);
        }
    }

    static AnimationClip Hold(KeyPose pose) => new KeyClip(pose).Hold(1).Loop(1);

    /// <summary>Draws the neck back, opens the jaw and spreads the wings while it locks on.</summary>
    static void Aim(PoseWriter p, Span<Vector3> controls)
    {
        var amount = p[Aiming];
        controls[Neck].X -= 14 * amount;
        controls[Head].X += 24 * amount;
        controls[Jaw].X += 36 * amount;
        controls[Wings] += new Vector3(0, -22, 6) * amount;
        controls[Cycles].Z += 0.8f * amount;
    }
}

/// <summary>Feeds the idle's blend parameters from what the Kirin is doing.</summary>
sealed class KirinPosture(BossKirin kirin) : Component
{
    const float BlendPerSecond = 3;

    static readonly NameHash Airborne = KirinAnimator.Airborne, Aiming = KirinAnimator.Aiming;

    protected override void Step()
    {
        Blend(Airborne, kirin.CurrentSpot is not { IsHidden: false });
        Blend(Aiming, kirin.TargetBeamController.IsActive || kirin.RapidShootEffect.ActiveSelf);
    }

    void Blend(NameHash parameter, bool isOn) =>
        kirin.Animator.SetFloat(parameter,
            Maths.MoveTowards(kirin.Animator.GetFloat(parameter), isOn ? 1 : 0, BlendPerSecond * Clock.Delta));
}
