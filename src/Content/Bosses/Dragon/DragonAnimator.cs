/*
 * Builds one controller with two layers: the body's poses and attacks, and the crown's current
 * core. On the body layer a trigger enters a state, whose clip moves between timed DragonPose keys
 * and raises events; the two cuts also set a warning curve. A triggered state leads back to idle
 * unless On is told otherwise. Clips share the static poses and vary them using with, so changing
 * one pose alters each clip built on it. Key times and event times are separate numbers and have
 * to be moved together.
 */
using static Content.BoneNames;
using static Content.DragonPose;
using static Game.BossDragon;
using static Game.BossDragonSlashAction;

namespace Content;

/// <summary>The Dragon's animator controller. The actions wait for these states and events, so they set the attacks' timing.</summary>
static class DragonAnimator
{
    /// <summary>Curves that show where a cut will fall: 0 while hidden, 1 once it is certain.</summary>
    public const string LineWarning = "LineWarning", AreaWarning = "AreaWarning";

    /// <summary>The downward cut follows its victim for this long, and lands after 3 s.</summary>
    public const float HomingSeconds = 1.6f;

    /// <summary>
    /// Arm poses are written for the right arm, with x pointing outwards and the hand's height
    /// taken from the waist. For the left arm x and the blade's yaw are negated, as in
    /// RockCatchPoint.
    /// </summary>
    static readonly ArmPose Ready = new(new(4.3f, 1.6f, 2.6f), new(-52, 38, 0));
    static readonly ArmPose Spread = new(new(6, 4.2f, 0.8f), new(-48, 80, 0), Grip: 0);
    static readonly ArmPose Limp = new(new(4.2f, -0.6f, 2.2f), new(32, 40, 0), Grip: 0.1f);
    static readonly ArmPose Aside = new(new(4.8f, 2.2f, -0.2f), new(-15, 115, 0));
    /// <summary>
    /// RockCatchPoint is worked out from this pose, so a change here also moves the point where the
    /// claw meets the rock.
    /// </summary>
    static readonly ArmPose Reaching = new(new(5.6f, 6, -0.5f), new(-75, 60, 0), Grip: -0.3f);

    static readonly DragonPose Idle = new(new(0, 3, 0.3f), new(0, 6, 2), Ready, Ready) { Face = new(16, 0, 0), Jaw = 5, Sway = 0.45f };
    static readonly DragonPose Roar =
        new(new(0, 3.5f, 0), new(0, 7, 1.4f), Spread, Spread) { Face = new(-14, 0, 0), Jaw = 42, Shake = 1, Spring = 0.08f };
    static readonly DragonPose Coiled = Idle with { Chest = new(0, 2.4f, 0.9f), Head = new(0, 4.4f, 3), Spring = -0.28f, Sway = 0 };
    static readonly DragonPose Airborne =
        new(new(0, 3.5f, 0.4f), new(0, 6.8f, 2.2f), Aside, Aside) { Face = new(20, 0, 0), Jaw = 24, Rise = 4.5f, Spring = 0.45f };
    static readonly DragonPose Struck =
        new(new(0, 2.9f, -1.8f), new(0, 6.2f, -1.6f), Spread, Spread) { Face = new(-42, 0, 10), Jaw = 45, Shake = 2.5f };
    static readonly DragonPose Slumped =
        new(new(0.4f, 2.3f, 1.2f), new(1, 2.6f, 4.2f), Limp, Limp) { Face = new(36, 10, 18), Jaw = 24, Spring = -0.15f, Sway = 0.6f };

    /// <summary>
    /// Has to stay below the poses. Static fields initialise in textual order and Build reads the
    /// poses, so higher up it would work with unset ones.
    /// </summary>
    public static readonly AnimatorController Controller = Build();

    /// <summary>Where the left claw closes on a rock, relative to the Dragon's root.</summary>
    public static Vector3 RockCatchPoint => new Vector3(-Reaching.Hand.X, Reaching.Hand.Y + DragonBody.WaistHeight, Reaching.Hand.Z)
        + Maths.Euler(Reaching.Blade.X, -Reaching.Blade.Y, 0).Rotate(DragonBody.RockInHand);

    static AnimatorController Build()
    {
        var controller = new AnimatorController("Dragon").Curves(LineWarning, AreaWarning).Triggers("EatEnd");
        var layer = controller.Layer("Base Layer");
        layer.State("idle", Clip((0, Idle), (4.5f, Idle)).Looping());

        On("ThrowRock", "throwRock", Throw());
        On("VSlash", "VerticalSlash", DownwardCut());
        On("HSlash", "HorizontalSlash", FlatCut());
        AddGrab();
        On("MoveFront", "moveFront", Jump(takeOff: 1.3f, landing: 2.1f, Airborne));
        On("MoveBack", "moveBack",
            Jump(takeOff: 0.8f, landing: 1.8f, Airborne with { Head = new(0, 6, 3.2f), Left = Ready, Right = Ready }));
        foreach (var side in Kit.Sides)
            On($"MoveSide{Suffix(side)}", $"moveSide{Suffix(side)}",
                Jump(takeOff: 1.3f, landing: 2.1f, Airborne with { Head = new(side * -1.8f, 6.4f, 2), Rise = 2.5f }));

        var crossed = new ArmPose(new(2.4f, 4.2f, 4.4f), new(-58, -85, 0), Grip: 1);
        var guarding = new DragonPose(new(0, 2.7f, -0.4f), new(0, 5, 0.8f), crossed, crossed) { Face = new(24, 0, 0) };
        On("Guard", "Guard", Clip((0, Idle), (0.2f, guarding), (0.8f, guarding), (1.3f, Idle)).WithEvent(LeftArmMotionSEEventName, 0.05f));
        // The voice starts at 2.9 s, between the end of the slump at 2.5 and the full roar at 3.1.
        // Struck is due at 0.2 s, and the default fade would still be blending until then, so a
        // shorter one lets the blow show.
        On("RockDamage", "RockDamage", Clip((0, Idle), (0.2f, Struck), (0.6f, Struck), (1.3f, Slumped), (2.5f, Slumped), (3.1f, Roar),
            (3.6f, Roar), (4, Idle)).WithEvent(AttackVoiceEventName, 2.9f), fade: 0.08f);
        On("CoreDamage", "CoreDamage",
            Clip((0, Idle), (0.18f, Struck), (1.1f, Struck with { Face = new(-25, 30, -12) }), (1.7f, Slumped), (2.4f, Idle)), fade: 0.08f);
        On("Roar", "roar", Clip((0, Idle), (0.5f, Coiled), (1, Roar), (2.4f, Roar), (3.1f, Idle)).WithEvent(AttackVoiceEventName, 0.8f));
        var fallen = Slumped with { Head = new(1.5f, 0.6f, 4.4f), Spring = -0.4f, Sway = 0 };
        // With then set to null nothing leads back to idle, and the clip ends on the fallen pose.
        On("Death", "death", Clip((0, Idle), (0.25f, Struck), (1.4f, Struck with { Head = new(-2, 5.6f, 1), Face = new(-20, -40, -20) }),
            (2.6f, Struck with { Head = new(2, 5.8f, 1), Face = new(-20, 40, 20) }), (4, Roar with { Face = new(-55, 0, 0), Shake = 3 }),
            (5.4f, fallen), (9, fallen)).WithEvent(AttackVoiceEventName, 2.6f), then: null, fade: 0.08f);
        AddCrown(controller);
        return controller;

        // The three states meet in the same delving pose, so the claw doesn't jump between them.
        // eatLoop repeats until EatEnd is set, so the length of the grab isn't fixed here.
        void AddGrab()
        {
            var raised = Idle with { Left = new(new(3.6f, 7, 2), new(-20, 0, 0), Grip: -0.3f), Sway = 0 };
            var delving = new DragonPose(new(-0.5f, 2.2f, 1.8f), new(0.6f, 4, 4.4f), new(new(2, -2.6f, 6.2f), new(78, 0, 0)), Aside)
            {
                Face = new(24, 0, -8),
                Jaw = 18,
                Shake = 0.7f,
            };
            On("Eat", "eatStart", Clip((0, Idle), (0.9f, raised), (1.2f, raised), (1.5f, delving), (1.8f, delving))
                .WithEvent(LeftClawMotionSEEventName, 0.6f).WithEvent(BossDragonActionPredationAttack.EffectOnEventName, 1.45f), "eatLoop");
            layer.State("eatLoop", Clip((0, delving), (0.7f, delving with { Chest = new(-0.7f, 1.9f, 2.1f) }), (1.4f, delving)).Looping())
                .To("eatEnd").When("EatEnd");
            layer.State("eatEnd", Clip((0, delving), (0.6f, raised), (1.4f, Idle))
                .WithEvent(BossDragonActionPredationAttack.EffectOffEventName, 0.35f)).To("idle");
        }

        // A state that its trigger enters from any other.
        void On(string trigger, string name, AnimationClip clip, string? then = "idle", float fade = 0.2f) =>
            layer.TriggeredState(trigger, name, clip, then, fade);
    }

    /// <summary>The lock-on runs for 3 s from the grip, and must be over before the release.</summary>
    static AnimationClip Throw()
    {
        var reaching =
            Idle with { Chest = new(-0.6f, 3.2f, 0), Head = new(-1, 6.2f, 1.8f), Face = new(-5, -55, 0), Left = Reaching, Sway = 0 };
        var cocked = Idle with { Chest = new(0, 3.2f, -0.8f), Left = new(new(4, 7.2f, -2), new(-115, 0, 0), Grip: 0.5f), Sway = 0.2f };
        var released = new DragonPose(new(0, 2.9f, 1.4f), new(0.8f, 5.2f, 3.4f), new(new(2.2f, 5.4f, 4.4f), new(-40, 0, 0), -0.3f), Aside)
        {
            Face = new(16, 0, 0),
            Jaw = 35,
        };
        // The claw closes from a grip of -0.3 to 0.5 between 1.7 and 2 s, and ParentOn follows at
        // 2. A lock-on of 3 s then ends at 5, which leaves 0.3 s before ParentOff at 5.3, just
        // ahead of the released pose at 5.4.
        return Clip((0, Idle), (1.3f, reaching), (1.7f, reaching), (2, reaching with { Left = Reaching with { Grip = 0.5f } }),
                (3.2f, cocked), (5, cocked with { Shake = 0.8f }), (5.4f, released), (5.8f, released with { Left = Limp }),
                (6.6f, Idle))
            .WithEvent(LeftArmMotionSEEventName, 0.3f).WithEvent(BossDragonActionRockAttack.ParentOnEventName, 2)
            .WithEvent(BossDragonActionRockAttack.ParentOffEventName, 5.3f);
    }

    static AnimationClip DownwardCut()
    {
        var raised =
            Idle with { Chest = new(0, 3.4f, -0.7f), Head = new(1, 6.2f, 1.2f), Left = new(new(2.6f, 7.6f, 0), new(-105, 0, 0), 1) };
        var struck = new DragonPose(new(0, 2.2f, 2.2f), new(1.6f, 4, 4.2f), new(new(0.2f, -0.3f, 5.6f), new(10, 0, 0), Grip: 1), Aside)
        {
            Face = new(20, -8, 0),
            Jaw = 30,
        };
        // The line is at 0.4 while the cut still homes, at 1 from 1.6 s, and hidden after 3.1: at
        // 1 s it reads 0.4, at 2 s 1, at 3.2 s 0. TriggerOn and TriggerOff at 2.8 and 3.1 s
        // bracket the struck key at 3, when the ground hit and the shockwave are raised.
        return Clip(p => p.SetCurve(LineWarning, p.Time > 3.1f ? 0 : p.Time < HomingSeconds ? 0.4f : 1),
                (0, Idle), (1, raised), (HomingSeconds, raised with { Sway = 0 }),
                (2.65f, raised with { Sway = 0, Jaw = 30, Shake = 1.5f }), (3, struck), (3.15f, struck with { Shake = 2 }),
                (3.8f, struck), (4.7f, Idle))
            .WithEvent(LeftArmMotionSEEventName, 0.3f).WithEvent(LeftClawMotionSEEventName, HomingSeconds)
            .WithEvent(TriggerOnEventName, 2.8f)
            .WithEvent(BossDragonActionVerticalSlashAttack.HitGroundEventName, 3).WithEvent(ShockwaveEventName, 3)
            .WithEvent(TriggerOffEventName, 3.1f);
    }

    /// <summary>Lasts until the shockwave has crossed the isle, since it only hurts while the action runs.</summary>
    static AnimationClip FlatCut()
    {
        // Turns the shockwave's height into a hand height measured from the waist. The right hand
        // keeps it in all three poses, so the claw sweeps level with the wave.
        const float Level = DragonShockwave.FlatHeight + DragonBody.FloorBelowWaist;
        var drawn = new DragonPose(new(1.2f, 2.3f, 0), new(0.6f, 4.8f, 2.4f), Ready, new(new(6.6f, Level, 0), new(0, 100, -90), Grip: 1))
        {
            Face = new(14, 0, -10),
        };
        var middle = drawn with { Chest = new(0, 2.1f, 1.6f), Right = new(new(1.5f, Level, 6), new(0, 10, -90), Grip: 1), Jaw = 35 };
        var through =
            middle with { Chest = new(-1.2f, 2.2f, 1.2f), Left = Aside, Right = new(new(-3.6f, Level, 4.4f), new(0, -80, -90), 1) };
        // The blade's yaw goes from 100 to 10 between 2.7 and 3 s and on to -80 by 3.3 s, an even
        // 90° for each 0.3 s. The trigger events at 2.8 and 3.3 s enclose that sweep, and the
        // warning outlasts it by a second.
        return Clip(p => p.SetCurve(AreaWarning, p.Time < 4.3f ? 1 : 0),
                (0, Idle), (1.1f, drawn), (2.7f, drawn with { Jaw = 25, Shake = 1.5f }), (3, middle), (3.3f, through), (4.2f, through),
                (5.3f, Idle))
            .WithEvent(RightArmMotionSEEventName, 0.3f).WithEvent(RightClawMotionSEEventName, 1.6f).WithEvent(TriggerOnEventName, 2.8f)
            .WithEvent(ShockwaveEventName, 3).WithEvent(TriggerOffEventName, 3.3f);
    }

    /// <summary>
    /// Both times are seconds into the clip. For moveFront, 1.3 and 2.1 put the crouch at 1.15, the
    /// airborne pose at 1.7, the landing crouch at 2.2 and idle at 2.8. takeOff has to exceed 0.15,
    /// or the crouch would not come after the first key.
    /// </summary>
    static AnimationClip Jump(float takeOff, float landing, DragonPose airborne) => Clip((0, Idle), (takeOff - 0.15f, Coiled),
        ((takeOff + landing) / 2, airborne), (landing + 0.1f, Coiled), (landing + 0.7f, Idle));

    /// <summary>The crown turns the current core to the front. A roll is the cross-fade between two of its idle states.</summary>
    static void AddCrown(AnimatorController controller)
    {
        var layer = controller.Layer("Crown");
        var cores = Enum.GetValues<CoreType>();
        foreach (var from in cores)
        {
            var state =
                layer.State($"coreIdle{from}", new AnimationClip(1, p => p.Rotate("Crown", 0, -DragonBody.CoreYaw(from))).Looping());
            foreach (var to in cores.Where(core => core != from))
            {
                // A trigger acts only from the state it names first, so its sender has to know
                // which core is in front. Three cores would give six triggers. Transitions go by
                // name, so they can point to states that a later pass adds.
                controller.Triggers($"Core{from}_to_{to}");
                state.To($"coreIdle{to}").When($"Core{from}_to_{to}").Over(0.9f);
            }
        }
    }
}
