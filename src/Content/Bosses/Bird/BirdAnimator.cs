/*
 * Builds two animator controllers once, for all Birds to share: one moves the body and the other
 * the doors of the chest. The body's clips are lists of times in seconds and poses, and the poses
 * are fields here, many of them derived from one another. Most states are entered by a trigger,
 * and some then pass on to a named state such as "hover" or "landingIdle". Clips that follow each
 * other mostly end and begin in the same pose, so a changed pose or key has to be checked against
 * its neighbours.
 */
using static Content.BirdPose;

namespace Content;

/// <summary>The Bird's animator controllers. The actions wait for these states, so their lengths are part of the attacks' timing.</summary>
static class BirdAnimator
{
    // On the gate.
    static readonly BirdPose Perched = new() { Crouch = 0.25f, Head = 14, Raise = 24, Sweep = 38, Twist = 62, Fan = 0.45f, Flap = 3 };
    /// <summary>
    /// Takes over what it does not name, here Twist 62 and Flap 3. A change to a base pose
    /// therefore reaches the poses derived from it and the clips that use them.
    /// </summary>
    static readonly BirdPose Crouched = Perched with { Crouch = 1.3f, Lean = 18, Neck = 12, Raise = 62, Sweep = 10, Fan = 0.8f, Tail = 10 };
    static readonly BirdPose Display = new() { Crouch = 0.1f, Lean = -6, Neck = -8, Head = 10, Raise = 44, Twist = 76, Fan = 1, Flap = 2 };
    static readonly BirdPose Screech = Display with { Lean = -16, Neck = -14, Head = -38, Jaw = 38, Raise = 56, Shake = 1.5f };
    static readonly BirdPose Firing =
        Display with { Crouch = 0.5f, Lean = 10, Neck = -10, Head = 24, Jaw = 26, Raise = 30, Sweep = -16, Shake = 0.7f };
    /// <summary>
    /// Derived from no other pose, so changes to Perched or Display do not reach it.
    /// </summary>
    static readonly BirdPose Spent = new()
    {
        Crouch = 0.9f,
        Lean = 4,
        Neck = -16,
        Head = 52,
        Jaw = 16,
        Raise = -16,
        Sweep = 8,
        Twist = 55,
        Fan = 0.7f,
        Flap = 5,
        Tail = -25
    };

    // In the air.
    static readonly BirdPose Hovering =
        new() { Crouch = 0.2f, Lean = -8, Head = 16, Raise = 20, Twist = 42, Fan = 1, Flap = 26, Legs = 16 };
    static readonly BirdPose Gliding =
        new() { Lean = 8, Neck = 42, Head = 4, Raise = 10, Twist = 6, Fan = 1, Flap = 24, Legs = 72, Tail = -22 };
    static readonly BirdPose Braking = Hovering with { Lean = -30, Neck = 8, Raise = 30, Sweep = -18, Twist = 62, Flap = 32, Legs = -30 };
    static readonly BirdPose Inhaling = Hovering with { Lean = -22, Neck = -20, Head = -8, Jaw = 12, Raise = 42, Flap = 14, Shake = 0.6f };
    static readonly BirdPose Spitting = Hovering with { Lean = 16, Neck = 30, Head = 24, Jaw = 40, Raise = 8, Sweep = 22, Tail = 16 };
    /// <summary>
    /// Based on Gliding, unlike its neighbours, so it keeps the flat Twist of 6 and the lowered
    /// Tail.
    /// </summary>
    static readonly BirdPose Diving = Gliding with { Neck = 25, Raise = 42, Sweep = 20, Fan = 0.7f, Flap = 8, Legs = -35, Jaw = 22 };
    static readonly BirdPose Carrying = Hovering with { Crouch = 0, Legs = 0, Raise = 30, Flap = 30, Neck = 12, Head = 36 };

    /// <summary>
    /// Static fields are initialised in the order they are written, and the builders read the
    /// poses, so these must stay below them.
    /// </summary>
    public static readonly AnimatorController Body = BuildBody(), Chest = BuildChest();

    static AnimatorController BuildBody()
    {
        var controller = new AnimatorController("Bird");
        var layer = controller.Layer("Base Layer");
        // This state and "hover" have no trigger. They are reached through the "then" of other
        // states, which must use exactly these names.
        layer.State("landingIdle", Loop(3, Perched));
        layer.State("hover", Loop(1.1f, Hovering).WithEvent("HoverSE", 0.4f));
        AddFlight();
        AddAttacks();
        AddReactions();
        return controller;

        void AddFlight()
        {
            // The last two keys both hold Hovering, so the Bird has settled when "hover" takes
            // over. The wing sound at 0.7 s falls just after the deepest crouch at 0.65 s.
            On("JumpUp", "jumpUp", Clip(2, (0, Perched), (0.65f, Crouched),
                (0.95f, Gliding with { Raise = -35, Twist = 30, Neck = 0, Legs = 10, Flap = 0 }), (1.6f, Hovering), (2.4f, Hovering))
                .WithEvent("WingSE", 0.7f), then: "hover");
            On("Flight", "flight", Loop(1.2f, Gliding), fade: 0.8f);
            On("FlightEnd", "flightEnd", Clip(2, (0, Gliding), (0.7f, Braking), (1.8f, Hovering)).WithEvent("WingSE", 0.5f), then: "hover");
            // The sound at 1 s belongs to the key with Display; if that key moves, the event must
            // move with it.
            On("Landing", "landing", Clip(3, (0, Hovering), (0.6f, Braking with { Legs = -10 }), (1, Display), (1.3f, Crouched),
                (2.2f, Perched), (2.8f, Perched))
                .WithEvent("LandingSE", 1), then: "landingIdle");
        }

        void AddAttacks()
        {
            // The shot leaves 1.5 s after the trigger.
            On("FlashBlast", "flashBlast", Spit(2.8f), then: "hover", fade: 0.4f);
            // Same timing up to the shot as the attack above, but the return to Hovering takes
            // 0.45 s instead of 1.05 s.
            On("BlackBlast", "blackBlast", Spit(2.2f), then: "hover");
            // Screech is made for standing, so Legs takes the value of Hovering here. There is no
            // state to follow: the clip ends in Braking, the pose in which "grab" begins.
            On("ApproachPartner", "approach",
                Clip(4, (0, Hovering), (0.9f, Screech with { Legs = 16 }), (1.7f, Diving), (3.2f, Diving), (3.8f, Braking)));
            // The event "GrabOn" comes at 0.8 s, on the key where the legs first have their
            // carrying pose.
            On("GrabPartner", "grab",
                Clip(3, (0, Braking), (0.8f, Carrying with { Crouch = 0.6f, Raise = 55, Flap = 8 }), (1.6f, Carrying), (2.5f, Carrying))
                .WithEvent("GrabOn", 0.8f), then: "carry");
            // Has no trigger; only the end of "grab" leads here.
            layer.State("carry", Loop(0.8f, Carrying).WithEvent("HoverSE", 0.3f));
            // "GrabOff" falls on the key at 1.6 s, where the Bird spits and throws its legs out of
            // the carrying pose.
            On("DropPartner", "drop",
                Clip(2, (0, Carrying), (1.3f, Screech with { Flap = 10 }), (1.6f, Spitting with { Legs = -30 }), (2.4f, Hovering))
                .WithEvent("GrabOff", 1.6f), then: "hover");
            // Names no state to follow. The trigger "BeamAttack" leads on to the firing loop, and
            // "BeamAttack_End" from there back to the perch.
            On("BeamCharge", "beamCharge", Clip(1, (0, Perched), (0.4f, Crouched), (1.1f, Screech), (2, Screech with { Shake = 3 })));
            On("BeamAttack", "beamAttack", Loop(1.5f, Firing), fade: 0.4f);
            On("BeamAttack_End", "beamAttackEnd", Clip(1, (0, Firing), (0.4f, Spent), (1, Perched)), then: "landingIdle");
        }

        void AddReactions()
        {
            // The first and last keys are both Spent, so the loop of 1.6 s closes without a jump.
            // "stunEnd" starts from the same pose.
            On("Stun", "stun", Clip(1, (0, Spent), (0.8f, Spent with { Crouch = 1.15f, Jaw = 30 }), (1.6f, Spent)).Looping(), fade: 0.7f);
            On("Stun_End", "stunEnd", Clip(1, (0, Spent), (0.6f, Display with { Shake = 4 }), (1.2f, Perched)), then: "landingIdle");
            // The short fade lets the recoil at 0.2 s show; with the usual fade of 0.2 s it would
            // still be blending in at its peak.
            On("CoreDamage", "coreDamage",
                Clip(2, (0, Display), (0.2f, Screech with { Lean = -32, Shake = 5 }), (0.8f, Screech), (1.3f, Crouched), (1.9f, Perched)),
                then: "landingIdle", fade: 0.08f);
            On("Screech", "screech", Clip(1, (0, Perched), (0.4f, Crouched), (0.8f, Screech), (2, Screech), (2.8f, Perched)),
                then: "landingIdle");
            var throes = Screech with { Shake = 5, Flap = 22 };
            var fallen = Spent with { Crouch = 2.3f, Lean = 20, Neck = 48, Head = 80, Raise = -30, Flap = 0 };
            // No state follows, and both last keys hold the fallen pose, so the Bird ends lying
            // down. The voice sounds twice, at the hit and again shortly before the throes end at
            // 2.8 s.
            On("Death", "death", Clip(9, (0, Display), (0.25f, throes), (1.6f, throes with { Lean = 10, Neck = 20 }), (2.8f, throes),
                    (4, Screech with { Head = -70, Raise = 70, Flap = 0 }), (5.2f, fallen), (8, fallen))
                .WithEvent("DamageVoice", 0.1f).WithEvent("DamageVoice", 2.6f), fade: 0.08f);
        }

        // A state that its trigger enters from any other.
        void On(string trigger, string name, AnimationClip clip, string? then = null, float fade = 0.2f) =>
            layer.TriggeredState(trigger, name, clip, then, fade);
    }

    /// <summary>
    /// Both keys hold the same pose, so there is no seam at the wrap. The seconds set only the
    /// length of a pass, and with it how often an event such as "HoverSE" comes round.
    /// </summary>
    static AnimationClip Loop(float seconds, BirdPose pose) => Clip(1, (0, pose), (seconds, pose)).Looping();

    /// <summary>
    /// The length must stay above 1.75 s to keep the keys in order. It changes only the return to
    /// Hovering, while the spit itself stays at 1.5 s for each caller.
    /// </summary>
    static AnimationClip Spit(float seconds) =>
        Clip(2, (0, Hovering), (1.2f, Inhaling), (1.5f, Spitting), (1.75f, Spitting), (seconds, Hovering)).WithEvent("HoverSE", 0.4f);

    static AnimatorController BuildChest()
    {
        var controller = new AnimatorController("BirdChest").Bools("ShowCore");
        var layer = controller.Layer("Base Layer");
        // Opening needs no fade because the "open" clip itself starts from the closed doors.
        layer.State("closed", new AnimationClip(1, p => Slide(p, 0))).To("open").When("ShowCore").Over(0);
        // The easing swings a little past both ends, so the doors first press inwards and then
        // open too far before they settle. Closing has no clip of its own: it is the fade of 0.25
        // s back to "closed".
        layer.State("open", new AnimationClip(1.2f, p => Slide(p, Easing.EaseInOutBack(0, 1, p.Phase))))
            .To("closed").Unless("ShowCore").Over(0.25f);
        return controller;

        // Mirrors the two doors. At 0.5 each has moved 1 sideways and 0.15 forward and has turned
        // by 17.5 degrees; values below 0 or above 1 are valid and come from the easing.
        static void Slide(PoseWriter p, float open)
        {
            p.Translate("DoorL", -2 * open, 0, 0.3f * open);
            p.Rotate("DoorL", 0, -35 * open);
            p.Translate("DoorR", 2 * open, 0, 0.3f * open);
            p.Rotate("DoorR", 0, 35 * open);
        }
    }
}
