using static Content.TigerRig;
using static Engine.KeyEase;

namespace Content;

/// <summary>The Tiger's animator controller. The actions wait for these states, so their lengths are part of the attacks' timing.</summary>
static class TigerAnimator
{
    static readonly KeyPose Inhaled = Stand.With(Chest, 0, 0.16f).With(Tilt, -1.5f).With(Tail, 5, 0, 16).With(Fan, 15, -11).With(Jaw, 5);
    static readonly KeyPose Exhaled = Stand.With(Chest, 0, -0.1f).With(Tail, -4, 0, -16);
    static readonly KeyPose Crouched = Stand.With(Chest, 0, -1.1f, -0.7f).With(Tilt, 11).With(Head, -12).With(Jaw, 16).With(Tail, 30)
        .With(Fan, 7, -50);
    static readonly KeyPose Roaring = Stand.With(Chest, 0, 0.1f, 0.7f).With(Tilt, -10).With(Head, -8).With(Jaw, 42).With(Tail, 28)
        .With(Fan, 27, 12).With(Shake, 1.6f);
    static readonly KeyPose Reared = Roaring.With(Chest, 0, 1.2f, -1.2f).With(Tilt, -36).With(Head, 8).With(Fan, 29, 32)
        .Front(0.5f, 3.8f, 1);
    static readonly KeyPose Conducting = Roaring.With(Jaw, 14).With(Head, 8).With(Shake, 0.3f);
    static readonly KeyPose Bowing = Stand.With(Chest, 0, -0.9f, 0.3f).With(Tilt, 17).With(Head, -14).With(Jaw, 26).With(Tail, 35)
        .With(Fan, 22, 20).Front(0.3f, 0, 1.2f);
    static readonly KeyPose Guarding = Crouched.With(Head, 22).With(Jaw, 0).With(Fan, 26, 55).With(Tilt, 6);

    // The front lies flat and the rear stays up, so that all four cores show from the front.
    static readonly KeyPose Fallen = Stand.With(Chest, 0, -1.1f).With(Tilt, 28).With(Head, -6, 0, 12).With(Jaw, 14).With(Tail, -50, 0, 25)
        .With(Fan, 4, -70).Front(3.4f, 0, -0.6f).Hind(0.7f, 0, -0.8f);
    static readonly KeyPose Shocked = Roaring.With(Chest, 0, 0.9f).With(Head, -25).With(Fan, 33, 0).With(Shake, 6).Front(1, 0.9f, 0.5f);

    static readonly KeyPose Stretched = Crouched.With(Chest, 0, -0.3f).With(Tilt, -4).With(Head, 8).With(Jaw, 36).With(Tail, -25)
        .Front(0, 1.6f, 3.4f).Hind(0, 0.9f, -3);
    static readonly KeyPose Gathered = Stretched.With(Chest, 0, -1).With(Tilt, 9).Front(0, 0, -1.3f).Hind(0, 0.7f, 2);
    static readonly KeyPose Skidding = Crouched.With(Chest, 0, -1.3f, -1).With(Tilt, -13, 12).With(Head, 14, -12).With(Fan, 20, 30)
        .Front(0.5f, 0, 2).Hind(0.3f, 0, 0.8f);
    static readonly KeyPose Airborne = Stand.With(Chest, 0, 5.5f).With(Tilt, -10).With(Tail, -25).With(Fan, 24, 5)
        .Front(0, 6.6f, 1.2f).Hind(0, 5.8f, 0.6f);

    public static readonly AnimatorController Controller = Build();

    static AnimatorController Build()
    {
        var controller = new AnimatorController("Tiger").Bools("Snarl");
        var layer = controller.Layer("Base Layer");
        var triggers = new List<string>();
        layer.State("idle", new KeyClip(Exhaled).To(Inhaled, 1.5f).Loop(1.7f));
        AddReactions();
        AddMoves();
        AddAttacks();
        AddCovers(controller);
        AddSnarl(controller);
        return controller;

        void AddReactions()
        {
            var collapsed = Fallen.With(Chest, 0, -2.9f).With(Tilt, 3, 0, 7).With(Head, 12, 0, 22).Hind(2.8f, 0, -1.6f);
            Interrupt(On("Death", "death", new KeyClip(Fallen).To(Shocked, 0.3f, Out).To(Shocked.With(Tilt, 5, 10, -8), 1.1f)
                .To(Reared.With(Shake, 6).With(Head, -25), 1.2f).Hold(1.4f).To(collapsed, 0.8f, In).Hold(4).Once(), fade: 0.05f));
            Interrupt(On("Stun_Start", "Stun_Start", new KeyClip(Stand).To(Shocked, 0.15f, Out).Hold(0.9f).To(Fallen, 0.5f, In)
                .To(Fallen.With(Chest, 0, -0.85f), 0.15f, Out).To(Fallen, 0.2f, In).Once(), then: "stunLoop", fade: 0.08f));
            layer.State("stunLoop",
                new KeyClip(Fallen).To(Fallen.With(Chest, 0, -1).With(Head, -9, 0, -8).With(Jaw, 24), 0.9f).Loop(0.9f));
            On("Stun_Recover", "Stun_Recover",
                new KeyClip(Fallen).To(Bowing, 0.7f).To(Stand.With(Shake, 7), 0.5f).To(Stand, 0.6f).Once(), then: "idle");
            On("Damage", "Damage", new KeyClip(Fallen).To(Reared.With(Shake, 5).With(Head, -22), 0.35f, Out).Hold(0.7f)
                .To(Crouched, 0.4f, In).To(Stand, 0.9f, Overshoot).Once(), then: "idle", fade: 0.05f);
            On("Guard", "Guard", new KeyClip(Stand).To(Guarding, 0.2f, Out).Hold(0.5f).To(Stand, 0.5f).Once(), then: "idle", fade: 0.05f);
            On("Roar", "roar", new KeyClip(Stand).To(Crouched, 0.4f).To(Roaring, 0.3f, Overshoot).Hold(1.4f).To(Stand, 0.7f).Once(),
                "idle");
        }

        void AddMoves()
        {
            var stepping = Stand.With(Tilt, 0, -5, 4).With(Head, 0, -20).With(Tail, 0, 0, -25);
            var turn = new KeyClip(Stand).To(stepping.With(Feet[1], -0.8f, 1, 0).With(Feet[3], 0.8f, 1, 0), 0.25f).To(stepping, 0.2f, In)
                .To(stepping.With(Feet[0], -0.6f, 1, 0).With(Feet[2], 0.6f, 1, 0), 0.25f).To(Stand, 0.3f, In);
            On("TurnL", "turnL", turn.Once(), then: "idle", fade: 0.1f);
            On("TurnR", "turnR", turn.Mirrored().Once(), then: "idle", fade: 0.1f);

            On("TackleStart", "tackleStart", new KeyClip(Crouched).To(Crouched.With(Feet[0], 0, 1.1f, 1.3f).With(Tilt, 9, 0, 4), 0.4f)
                .To(Crouched.With(Feet[0], 0, 0, -0.9f), 0.2f, In).Event("FootstepR").Loop(0.25f), fade: 0.5f);
            On("Tackle", "tackle", new KeyClip(Stretched).To(Gathered, 0.18f).Event("FootstepL").To(Gathered.Hind(0, 0, 1), 0.06f)
                .Event("FootstepR").Loop(0.18f), fade: 0.08f);
            On("TackleEnd", "tackleEnd", new KeyClip(Gathered).To(Skidding, 0.1f, Out).Event("SlideLOn").Event("SlideROn").Hold(0.5f)
                .Event("SlideLOff").Event("SlideROff").To(Crouched, 0.5f).Once(), then: "backJump", fade: 0.05f);
            layer.State("backJump", new KeyClip(Crouched).To(Airborne, 0.9f, Out).To(Stand, 1, In).Event("JumpLand")
                .To(Crouched, 0.18f, Out).To(Stand, 0.5f).Once()).To("idle");
        }

        void AddAttacks()
        {
            layer.State("conduct",
                new KeyClip(Conducting).To(Conducting.With(Fan, 23, 4).With(Tail, 24, 0, 22).With(Chest, 0, -0.1f, 0.5f), 0.75f)
                .Loop(0.75f));
            On("SwordThrowStart", "swordThrowStart",
                new KeyClip(Stand).To(Crouched, 0.2f).To(Roaring, 0.3f, Overshoot).Hold(0.8f).To(Conducting, 0.5f).Once(), then: "conduct");
            On("SwordThrowEnd", "swordThrowEnd", new KeyClip(Conducting).To(Stand, 0.8f, Overshoot).Once(), then: "idle");
            On("SwordElectricFenceStart", "swordElectricFence", new KeyClip(Stand).To(Crouched, 0.3f).To(Reared, 0.8f, Overshoot).Hold(2.6f)
                .To(Bowing, 0.45f, In).Hold(0.8f).To(Stand, 0.8f).Once(), then: "idle");
            On("SwordRestraintStart", "swordRestraintStart",
                new KeyClip(Stand).To(Roaring, 0.5f, Anticipate).Hold(0.8f).To(Bowing, 0.7f).Once());
            On("SwordRestraintEnd", "swordRestraintEnd", new KeyClip(Bowing).To(Stand, 1, Overshoot).Once(), then: "idle");
            // In time with the cage, which strikes five seconds into each cycle of eight.
            On("SwordRestraintKill", "swordRestraintKill", new KeyClip(Stand).To(Reared, 3).To(Reared.With(Shake, 5), 1.7f)
                .To(Bowing, 0.3f, In).Hold(1.5f).Loop(1.5f));
            // The bolt leaves after 3.5 s.
            On("LightningChargeStart", "lightningCharge",
                new KeyClip(Stand).To(Bowing, 1).To(Bowing.With(Shake, 3.5f).With(Fan, 30, -10), 2.1f)
                .To(Reared.With(Head, -25), 0.4f, Overshoot).Hold(1).To(Crouched, 0.45f, In).To(Stand, 0.6f).Once(), then: "idle");
        }

        // A state that its trigger enters from any other; earlier ones take priority.
        AnimatorState On(string trigger, string name, AnimationClip clip, string? then = null, float fade = 0.2f)
        {
            if (trigger != "Death") triggers.Add(trigger);
            return layer.TriggeredState(trigger, name, clip, then, fade);
        }

        // A trigger that was set in the same frame must not pull the Tiger out of this state again.
        void Interrupt(AnimatorState state) => state.With(() => new ResetOnEnter([.. triggers]));
    }

    static void AddCovers(AnimatorController controller)
    {
        foreach (var (index, cover) in BossTigerActionStun.Covers.Index())
        {
            NameHash lid = $"Lid{index}";
            var layer = controller.Triggers($"CoverOpen_{cover}", $"CoverClose_{cover}").Layer(cover);
            layer.State("closed", new AnimationClip(1, p => p.Rotate(lid, 0))).To("open").When($"CoverOpen_{cover}").Over(0);
            // It folds back onto the shoulder, or the lids of the front cores would hide the rear ones.
            layer.State("open", new AnimationClip(0.5f, p => p.Rotate(lid, Easing.EaseOutCubic(0, -272, Maths.Clamp01(p.Phase)))))
                .To("closed").When($"CoverClose_{cover}").Over(0.3f);
        }
    }

    static void AddSnarl(AnimatorController controller)
    {
        var layer = controller.AdditiveLayer("Snarl");
        layer.State("calm", new AnimationClip(1)).To("snarl").When("Snarl").Over(1);
        layer.State("snarl", new AnimationClip(0.2f, p =>
        {
            p.Rotate("Jaw", 38 + 3 * p.Wave());
            p.Translate("Head", 0, -0.3f, 0.4f);
        }).Looping()).To("calm").Unless("Snarl").Over(0.3f);
    }
}
