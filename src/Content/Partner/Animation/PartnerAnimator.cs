using static Content.FigureClips;
using static Content.FigurePoses;
using static Game.FootLockIKWeight.SetValueOperation;
using Overwrite = Game.LookAtIKWeightManager.OverwriteInfo;

namespace Content;

/// <summary>
/// The partner's animator controller, shared by all costumes. Actions start from the idle states and end in the one that suits her
/// wounds; damage, death and mounting interrupt any state.
/// </summary>
public sealed class PartnerAnimator
{
    /// <summary>An int: 0 healthy, 1 lightly wounded, 2 heavily wounded.</summary>
    public const string Wound = "Common_Wound";

    /// <summary>Follows <see cref="Wound"/>, so that a change of wounds eases into her gait.</summary>
    const string WoundBlend = "Common_WoundBlend";

    /// <summary>A curve that flashes the model when she is hit.</summary>
    internal const string Flash = "Body.Flash";

    const string Cancel = "Common_ActionCancel";

    static readonly string[] IdleNames = ["idle", "idleLightWound", "idleHeavyWound"];

    public static readonly AnimatorController Controller = new PartnerAnimator()._controller;

    readonly AnimatorController _controller = new("Partner");
    readonly AnimatorLayer _body;
    readonly AnimatorState[] _idles;

    PartnerAnimator()
    {
        _controller.Ints(Wound).Eased(WoundBlend, Wound, speed: 3).Triggers(Cancel, "Common_ForceIdle");
        _body = _controller.Layer("Base Layer");
        AnimationClip[] idleClips = [Idle, Sore.Sway(), Hurt.Sway(2.5f)];
        _idles = [.. IdleNames.Select((name, wound) => _body.State(name, idleClips[wound]).Tagged("Idle"))];

        // Earlier transitions have priority.
        ToIdle(_body.AnyState, t => t.When("Common_ForceIdle").Over(0));
        AddDeaths();
        AddRiding();
        AddDamage();
        AddLocomotion();
        AddHoldHand();
        AddCure();
        AddPointingAndAsking();
        AddReactions();
        AddGestures();
        AddArchery();
        for (var wound = 0; wound < IdleNames.Length; wound++)
            foreach (var other in _idles.Where(idle => idle != _idles[wound])) other.To(IdleNames[wound]).When(Wound, wound).Over(0.4f);

        // A cancel that was meant for an earlier state must not end the next one.
        foreach (var state in _body.AllStates) state.With(() => new ResetOnEnter(Cancel));
        foreach (var state in _body.AllStates.Except(_idles)) state.With(LookAsPosed);
        _controller.WithFaceAndBreath();
        AddEffectLayer();
    }

    void AddDeaths()
    {
        _controller.Triggers("Common_Death", "Common_FettersDeath", "FettersRestraintDeath", "Faint");
        _body.State("death", Die).Tagged("Death");
        _body.Group("Riding").State("death", RidingClips.Die).Tagged("FettersDeath");
        _body.Group("ShakenOff").State("death", RidingClips.DieShakenOff).Tagged("Death");
        Action("faint", ReactionClips.Faint);
        _body.AnyState
            .To("death").When("Common_Death")
            .To("Riding.death").When("Common_FettersDeath")
            .To("ShakenOff.death").When("FettersRestraintDeath").Over(0.5f)
            .To("faint").When("Faint").Over(0.6f);
    }

    void AddRiding()
    {
        _controller
            .Triggers("Common_FettersMountStart", "Common_FettersMountEnd", "Common_FettersDismountStart", "Common_FettersDismountEnd")
            .Triggers("FettersDeprived", "FettersRestraint", "FettersSwordRestraint", "FettersRestraintDamage")
            .Bools("Common_IsFettersStagger", "FettersSuck_Bool", "FettersDeprive_Bool")
            .Floats(RidingClips.StaggerX, RidingClips.StaggerY, RidingClips.StaggerZ);
        _body.AnyState
            .To("fettersMount").When("Common_FettersMountStart").Over(0.1f)
            .To("fettersRestraintDamage").When("FettersRestraintDamage").Over(0.12f);

        _body.State("fettersMount", RidingClips.Mount)
            .With(() => new DisapplyRootMotion()).With(() => new ResetRootPosition()).With(() => new ResetOnEnter("Common_FettersMountEnd"))
            .To("fettersIdle").When("Common_FettersMountEnd").After(0.85f).Over(0.2f);
        var dismount = _body.State("fettersDisMount", RidingClips.Dismount).With(() => new ResetOnEnter("Common_FettersDismountEnd"));
        ToIdle(dismount, t => t.When("Common_FettersDismountEnd").After(0.75f).Over(0.2f));
        OneShot("fettersRestraintDamage", RidingClips.ShakenOff).With(() => new MoveByRootMotion());

        foreach (var idle in _idles) idle.With(() => new ResetOnEnter("FettersRestraint", "FettersSwordRestraint", "FettersDeprived"));

        var seated = _body.Group("Seated");
        seated.AnyState
            .To("fettersDisMount").When("Common_FettersDismountStart").Over(0.12f)
            .To("fettersDeprived").When("FettersDeprived").Over(0.3f)
            .To("fettersRestraint").When("FettersRestraint").Over(0.25f)
            .To("fettersRestraint").When("FettersSwordRestraint").Over(0.25f);
        seated.State("fettersIdle", RidingClips.Ride).Tagged("FettersIdle")
            .To("fettersSuck").When("FettersSuck_Bool").Over(0.25f)
            .To("fettersDeprive").When("FettersDeprive_Bool").Over(0.25f)
            .To("fettersStagger").When("Common_IsFettersStagger").Over(0.1f);
        seated.State("fettersStagger", RidingClips.Stagger).To("fettersIdle").Over(0.2f);
        seated.State("fettersSuck", RidingClips.Clinging).To("fettersIdle").Unless("FettersSuck_Bool").Over(0.35f);
        seated.State("fettersDeprive", RidingClips.Pulled).To("fettersIdle").Unless("FettersDeprive_Bool").Over(0.35f);
        seated.State("fettersDeprived", RidingClips.Absorbed).To("fettersIdle").Over(0.5f);
        seated.State("fettersRestraint", RidingClips.Restrained).Tagged("FettersIdle").To("fettersIdle").When(Cancel).Over(0.35f);
    }

    void AddDamage()
    {
        _controller.Triggers("Common_DamageLow", "Common_DamageHeavy", "Common_DamageFatal");
        _body.AnyState.To("damageFatal").When("Common_DamageFatal").Over(0.12f);
        OneShot("damageFatal", ReactionClips.DamageFatal);
        foreach (var (wound, (name, stance)) in ReactionClips.Stances.Index())
        {
            _body.AnyState
                .To($"damageLow_from{name}").When("Common_DamageLow").When(Wound, wound).Over(0.12f)
                .To($"damageHeavy_from{name}").When("Common_DamageHeavy").When(Wound, wound).Over(0.12f);
            OneShot($"damageLow_from{name}", ReactionClips.DamageLow(stance));
            OneShot($"damageHeavy_from{name}", ReactionClips.DamageHeavy(stance));
        }
    }

    void AddLocomotion()
    {
        _controller.Floats(Speed, StrafeSpeed, Direction).Curves(FootContact).Bools("Common_IsLocomotion").Triggers("Common_ShortLoco")
            .Ints("Common_FixedTurn", "Common_ShortLocoFootPose")
            .Floats("Common_ShortLocoMoveAngle", "Common_ShortLocoFaceAngle", ShortStep.OffsetX, ShortStep.OffsetZ)
            .Floats([.. "xyz".SelectMany(axis => new[] { $"Common_ShortLocoTargetPos.{axis}", $"Common_ShortLocoTargetRot.{axis}" })]);

        var gait = new MotionBlend(WoundBlend, (0, Locomotion), (1, ReactionClips.Limp(Sore, 0.6f)), (2, ReactionClips.Limp(Hurt, 1)));
        var walk = _body.Group("Locomotion").State("Locomotion", gait).WithSpeed(Cadence);
        var steps = new MotionBlend(WoundBlend, (0, ShortStep.Clip(Stand)), (1, ShortStep.Clip(Sore)), (2, ShortStep.Clip(Hurt)));
        var step = _body.State("shortLoco", steps).Tagged("ShortLoco").With(() => new ShortStep()).With(() =>
        {
            // The same smoothstep with which the clip places the feet.
            var ease = Curve.Ease(0, 0, 1, 1);
            return new ShortLocomotionMoveCurve { _PositionCurve = ease, _RotationCurve = ease, _ReachTime = ShortStep.Seconds };
        });

        // The hand-off to a short step clears Common_IsLocomotion in the same frame, so the step is tested first.
        foreach (var from in _idles.Append(walk).Append(step)) from.To("shortLoco").When("Common_ShortLoco").Over(0.12f);
        ToIdle(walk, t => t.Unless("Common_IsLocomotion").Over(0.25f));
        ToIdle(step, t => t.After(1).Over(0.15f));
        FromIdle("Locomotion", t => t.When("Common_IsLocomotion").Over(0.2f));

        foreach (var (name, direction, clip) in new[] { ("FixedTurnL", -1, TurnLeft), ("FixedTurnR", 1, TurnRight) })
        {
            FromIdle(name, t => t.When("Common_FixedTurn", direction));
            Turning(OneShot(name, clip)).With(() => new ResetOnEnter("Common_FixedTurn"));
        }
    }

    void AddHoldHand()
    {
        _controller.Triggers("HoldHandStart_Turn", "HoldHandStart_NoTurn").Bools("HoldHand").Floats(HandClips.HoldHandTurn);
        FromIdle("holdHandTurn", t => t.When("HoldHandStart_Turn"));
        FromIdle("holdHandStart", t => t.When("HoldHandStart_NoTurn").Over(0.2f));
        var turn = Turning(Action("holdHandTurn", HandClips.OfferTurning));
        var start = Action("holdHandStart", HandClips.OfferStart);
        var loop = Action("holdHandLoop", HandClips.Offering).Tagged("WaitHoldHand");
        foreach (var state in new[] { turn, start, loop }) ToIdle(state, t => t.Unless("HoldHand").Over(0.45f));
        turn.To("holdHandLoop");
        start.To("holdHandLoop");
    }

    void AddCure()
    {
        _controller.Triggers("Common_cureCall", "Common_cure", "Common_cureTurn", "Common_cured").Floats(HandClips.CureDirection);
        FromIdle("cureCallStartHeavyWound", t => t.When("Common_cureCall").When(Wound, 2).Over(0.2f));
        FromIdle("cureCallStartLightWound", t => t.When("Common_cureCall").Over(0.2f));
        Action("cureCallStartLightWound", HandClips.CallStart(Sore)).To("cureCallLoop");
        Action("cureCallStartHeavyWound", HandClips.CallStart(Hurt)).To("cureCallLoop");
        Turning(Action("cureTurn_BlendTree", HandClips.CureTurn)).To("cureLoop");
        OneShot("cured", HandClips.Cured);

        var calling = Action("cureCallLoop", HandClips.Calling).Tagged("WaitJoinHand");
        var curing = Action("cureLoop", HandClips.Curing).Tagged("WaitJoinHand");
        foreach (var from in _idles.Append(calling).Append(curing))
            from.To("cured").When("Common_cured").Over(0.25f)
                .To("cureTurn_BlendTree").When("Common_cureTurn")
                .To("cureTurn_BlendTree").When("Common_cure").WhenAbove(HandClips.CureDirection, 0)
                .To("cureTurn_BlendTree").When("Common_cure").WhenBelow(HandClips.CureDirection, 0)
                .To("cureLoop").When("Common_cure").Over(0.2f);
    }

    void AddPointingAndAsking()
    {
        string[] answers = ["Common_DialogYes", "Common_DialogNo", "Common_DialogCancel"];
        _controller.Triggers("Common_PointingEnd").Triggers(answers);
        foreach (var side in FigureSide.Both)
        {
            var s = side.Letter;
            _controller.Triggers($"Common_PointingStart{s}", $"Common_DialogStart{s}");

            FromIdle($"pointingStart{s}", t => t.When($"Common_PointingStart{s}").Over(0.2f));
            Action($"pointingStart{s}", HandClips.PointStart.On(side)).With(() => new ResetOnEnter("Common_PointingEnd"))
                .To($"pointingLoop{s}");
            Action($"pointingLoop{s}", HandClips.Pointing(side)).Tagged("pointingLoop").To($"pointingEnd{s}").When("Common_PointingEnd");
            OneShot($"pointingEnd{s}", HandClips.PointEnd.On(side));

            FromIdle($"dialogStart{s}", t => t.When($"Common_DialogStart{s}").Over(0.2f));
            Action($"dialogStart{s}", HandClips.AskStart.On(side)).With(() => new ResetOnEnter(answers)).To($"dialogLoop{s}");
            Action($"dialogLoop{s}", HandClips.Asking(side)).Tagged("DialogLoop")
                .To($"dialogYes{s}").When("Common_DialogYes")
                .To($"dialogNo{s}").When("Common_DialogNo")
                .To($"dialogCancel{s}").When("Common_DialogCancel");
            OneShot($"dialogYes{s}", HandClips.AnsweredYes.On(side));
            OneShot($"dialogNo{s}", HandClips.AnsweredNo.On(side));
            OneShot($"dialogCancel{s}", HandClips.Unanswered.On(side));
        }
    }

    void AddReactions()
    {
        _controller.Triggers("Common_spiritReactionStart").Ints("Common_spiritReaction", "Common_Guard").Bools("idleNervous");
        FromIdle("spiritReactionStart", t => t.When("Common_spiritReactionStart").Over(0.12f));
        OneShot("spiritReactionStart", ReactionClips.Flinch);
        foreach (var (index, clip) in ReactionClips.SpiritReactions.Index())
        {
            FromIdle($"spiritReaction{index + 1}", t => t.When("Common_spiritReaction", index + 1).Over(0.2f));
            OneShot($"spiritReaction{index + 1}", clip).With(() => new ResetOnEnter("Common_spiritReaction"));
        }

        FromIdle("guard", t => t.When("Common_Guard", 1).Over(0.35f));
        FromIdle("nervous", t => t.When("idleNervous").Over(0.35f));
        var guard = Action("guard", ReactionClips.Guard).Tagged("Guard").With(() => new ResetOnLeaving("Common_Guard"));
        var nervous = Action("nervous", ReactionClips.Nervous).Tagged("Nervous").With(() => new ResetOnLeaving("idleNervous"));
        guard.To("nervous").When("Common_Guard", 0).When("idleNervous").Over(0.5f);
        nervous.To("guard").When("Common_Guard", 1).Over(0.35f);
        ToIdle(guard, t => t.When("Common_Guard", 0).Over(0.5f));
        ToIdle(nervous, t => t.Unless("idleNervous").Over(0.4f));
    }

    void AddGestures()
    {
        _controller.Bools("VoAction_Cancel");
        foreach (var (name, startClip, loopClip) in GestureClips.Talk)
        {
            var held = $"VoAction_{name}";
            _controller.Bools(held);
            FromIdle($"talk{name}", t => t.When(held).Unless("VoAction_Cancel").Over(0.2f));
            var start = Action($"talk{name}", startClip);
            foreach (var state in new[] { start, Action($"talk{name}Loop", loopClip) })
            {
                ToIdle(state, t => t.When("VoAction_Cancel").Over(0.3f));
                ToIdle(state, t => t.Unless(held).Over(0.45f));
            }
            start.To($"talk{name}Loop");
        }
        foreach (var (part, clip) in GestureClips.Recoveries)
        {
            _controller.Triggers($"Recover_{part}");
            FromIdle($"recover{part}", t => t.When($"Recover_{part}").Over(0.2f));
            OneShot($"recover{part}", clip);
        }
    }

    void AddArchery()
    {
        _controller.Bools("Bow_Draw");
        FromIdle("bowDraw", t => t.When("Bow_Draw").Over(0.2f));
        var draw = Action("bowDraw", HandClips.DrawBow);
        ToIdle(draw, t => t.Unless("Bow_Draw").Over(0.5f));
        draw.To("bowHold").Over(0.05f);
        Action("bowHold", HandClips.HoldBow).To("bowShoot").Unless("Bow_Draw").Over(0.06f);
        OneShot("bowShoot", HandClips.ShootBow);
    }

    void AddEffectLayer()
    {
        _controller.Floats("Effect_LowHealth").Triggers("Effect_Damage").Curves(Flash);
        var effects = _controller.Layer("Effect Layer");
        effects.State("idle");
        effects.State("damage", new AnimationClip(0.3f).WithCurve(Flash, Curve.Ease(0, 0.7f, 0.3f, 0))).To("idle").Over(0);
        effects.AnyState.To("damage").When("Effect_Damage").Over(0);
    }

    /// <summary>Adds a state that can be cancelled.</summary>
    AnimatorState Action(string name, Motion motion)
    {
        var state = _body.State(name, motion);
        ToIdle(state, t => t.When(Cancel).Over(0.3f));
        return state;
    }

    /// <summary>Adds a state that can be cancelled and otherwise returns to idle when its clip ends.</summary>
    AnimatorState OneShot(string name, Motion motion)
    {
        var state = Action(name, motion);
        ToIdle(state, t => t.After(1).Over(0.25f));
        return state;
    }

    /// <summary>Lets a state turn her by root motion, with the standing foot pinned.</summary>
    static AnimatorState Turning(AnimatorState state) => state
        .With(() => new MoveByRootMotion { _Constraint = MoveByRootMotion.Constraint.RotationOnly })
        .With(() => new FootLockIKWeight
        {
            _OperationLeftFootPositionWeight = MotionCurve,
            _OperationRightFootPositionWeight = MotionCurve,
        });

    /// <summary>Limits her looking at targets to what the clip's poses allow.</summary>
    static LookAtIKWeight LookAsPosed() => new()
    {
        _OverwriteData =
        [
            new() { PartsFlag = Overwrite.OverwritePartsFlag.All, Operation = Overwrite.OverwriteOperation.MotionCurve, BlendTime = 0.2f },
        ],
    };

    void FromIdle(string target, Action<AnimatorTransition> configure)
    {
        foreach (var idle in _idles) configure(idle.To(target));
    }

    /// <summary>Adds a transition to each idle state, of which the one for her wounds is taken.</summary>
    static void ToIdle(AnimatorState from, Action<AnimatorTransition> configure)
    {
        foreach (var (wound, name) in IdleNames.Index())
        {
            var transition = from.To(name);
            configure(transition);
            transition.When(Wound, wound);
        }
    }
}
