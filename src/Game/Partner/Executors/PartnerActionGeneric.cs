/*
 * Runs one command as a small state machine: Start, an optional Move or ShortMove with Arrived
 * after it, then Action and CheckEnd. Step lets StepState advance the current state; a reason
 * returned from there ends the command, and only without one is an abort request considered. Both
 * ways report to the queue through the base class, and Exit then cleans up looks, animation and
 * movement. The state's time and first-frame flag are shared by all the steps and are reset by
 * ChangeState, so a state must be changed through it alone.
 */
using static Game.PartnerCommandGeneric;

namespace Game;

/// <summary>Carries out a generic command: look, walk and turn, then play an animation or wait.</summary>
public sealed class PartnerActionGeneric : PartnerActionBase<PartnerCommandGeneric>
{
    public enum ActionState { Start, Move, ShortMove, Arrived, Action, CheckEnd }
    public enum FailureReason { None, NoRoute }

    const string LookAtOffVariable = "RPALookAtOff";
    const string ParamShortLoco = "Common_ShortLoco";
    const float AnimationTimeoutSeconds = 10;

    PartnerCommandChain _chain = null!;
    AnimationStatePassedChecker _stateChecker = null!;
    /// <summary>
    /// Begin doesn't clear this, because it may still hold the look left by the previous generic
    /// command of the chain.
    /// </summary>
    LookAtSystem.Handle? _lookAt;

    /// <summary>The walk starts a frame later, when the navigation mesh has closed the hole of her obstacle.</summary>
    (LocomotionAgent.NavigationRequest Request, bool IsShort)? _pendingWalk;
    /// <summary>
    /// Seconds spent in the current state. The step that enters a state adds nothing, so its first
    /// step sees 0.
    /// </summary>
    float _stateTime;
    bool _isFirstFrame, _isAborted;

    public ActionState CurrentState { get; private set; }

    Transform? MoveTarget => Command.MoveTarget.Alive() ?? ReferenceResolver.GetTransform(Command.ExtraMoveTarget);
    Transform? TurnTarget => Command.TurnTarget.Alive() ?? ReferenceResolver.GetTransform(Command.ExtraTurnTarget);

    Transform? LookTarget => Command.LookType == ActionLookType.None
        ? null
        : Command.LookTarget.Alive() ?? ReferenceResolver.GetLookTransform(Command.ExtraLookTarget);

    /// <summary>
    /// A turn without a move target counts too; PrepareWalk then takes her own position as the
    /// goal.
    /// </summary>
    bool MovesOrTurns =>
        Command.MoveTarget != null || Command.ExtraMoveTarget != ReferenceResolver.Type.None || Command.TurnType != ActionTurnType.None;

    bool IsStandingIdle => Partner.IsIdleMotion(acceptInTransition: false);

    protected override void Begin()
    {
        // Exit needs the chain this command belongs to, and by then the queue may have gone on, so
        // it is kept here.
        _chain = AI.CurrentChain!;
        _stateChecker = new AnimationStatePassedChecker(Partner.Animator, 0);
        _isAborted = false;
        Command.RequestResetLookAt = null;
        ChangeState(ActionState.Start);
        Partner.Logger.Info?.Invoke($"Command[{Command.Name}] start!");
    }

    public override void Step()
    {
        // With no time passing nothing runs, and the first-frame flag stays set for the next real
        // step.
        if (Clock.Delta <= 0) return;
        var state = CurrentState;
        // The flag is read and cleared before the state runs, because a ChangeState inside
        // StepState sets it again for the state just entered.
        var isFirstFrame = _isFirstFrame;
        _isFirstFrame = false;

        // A result wins over an abort request made in the same frame. An abort is taken up only if
        // the command can be cancelled.
        if (StepState(isFirstFrame) is { } reason) End(reason);
        else if (Command.CanCancel && HasAbortRequest()) Abort();
        else if (state == CurrentState) _stateTime += Clock.Delta;
    }

    public override void Exit()
    {
        // The next generic command of the chain takes the look over, so that her head doesn't turn away in between.
        if (!Command.IsSucceeded() || _chain.CurrentCommand is not PartnerCommandGeneric) ResetLook();
        if (_isAborted) ClearAnimation();
        if (Command.WaitVoice && Command.HasAnimatorParam() && Partner.IsLoopMotion() && CurrentState >= ActionState.Action) EndLoop();
        // CurrentState still tells where the command was left, so a short step cut off halfway is
        // stopped here at once.
        if (CurrentState == ActionState.ShortMove) Partner.ShortLocoAgent.StopMove(stopImmediately: true);
        if (Partner.LocoAgent.CurrentAgentState != LocomotionAgent.AgentState.Inactive)
            Partner.LocoAgent.StopNavigation(stopImmediately: false);
        // Start looks at this before anything else but its first-frame work, so a leftover request
        // would send the next command on this one's walk.
        _pendingWalk = null;
    }

    void ChangeState(ActionState state)
    {
        CurrentState = state;
        _stateTime = 0;
        _isFirstFrame = true;
    }

    /// <summary>Returns null while the command goes on.</summary>
    FailureReason? StepState(bool isFirstFrame)
    {
        switch (CurrentState)
        {
            case ActionState.Start:
                StepStart(isFirstFrame);
                break;
            case ActionState.Move:
                var agent = Partner.LocoAgent.CurrentAgentState;
                // This is the one failure found by the states themselves; an abort is reported as
                // a failure from Step.
                if (agent == LocomotionAgent.AgentState.NoRouteStop) return FailureReason.NoRoute;
                if (agent == LocomotionAgent.AgentState.ShortLocomotion) ChangeState(ActionState.ShortMove);
                else if (agent == LocomotionAgent.AgentState.GoalStop) ChangeState(ActionState.Arrived);
                break;
            case ActionState.ShortMove:
                if (Partner.ShortLocoAgent.CurrentState == ShortLocomotionAgent.MoveState.Stopped) ChangeState(ActionState.Arrived);
                break;
            case ActionState.Arrived:
                StepArrived(isFirstFrame);
                break;
            case ActionState.Action:
                if (StepAction(isFirstFrame)) ChangeState(ActionState.CheckEnd);
                break;
            case ActionState.CheckEnd:
                if (HasEnded()) return FailureReason.None;
                break;
        }
        return null;
    }

    void StepStart(bool isFirstFrame)
    {
        if (isFirstFrame)
        {
            // Other look types set no look here, though PrepareWalk still hands any look target to
            // the walk.
            if (Command.LookType == ActionLookType.Object) Look(LookTarget);
            Partner.PlayVoices(Command.VoicePlayListSO);
            Partner.Animator.SetTrigger(Command.FacialAnimationTrigger);
        }
        if (_pendingWalk is var (request, isShort))
        {
            _pendingWalk = null;
            if (isShort) StartShortMove(request);
            else StartNavigation(request);
            return;
        }
        // A delay of 0 passes in the very first step. The delay runs before the walk is prepared,
        // so the frame spent on a pending walk comes on top of it.
        if (_stateTime < Command.MoveDelayTime) return;

        if (MovesOrTurns && Variables.Global.Find<bool>(LookAtOffVariable) is { Value: true }) Look(null);
        if (NeedsMove()) PrepareWalk();
        else ChangeState(ActionState.Action);
    }

    /// <summary>A null target keeps lower layers from turning her head.</summary>
    void Look(Transform? target)
    {
        var layer = Command.LookPriority switch
        {
            ActionLookPriority.Locomotion => LookAtSystem.LayerName.Base,
            ActionLookPriority.Cure => LookAtSystem.LayerName.Cure,
            _ => LookAtSystem.LayerName.Action,
        };
        // A handle on another layer is released first, as overwriting it would leave that layer's
        // look without an owner.
        if (_lookAt?.LayerIndex != layer) Partner.LookAtSystem.ResetLayer(_lookAt);
        var handle = _lookAt = Partner.LookAtSystem.SetLookAt($"GenericAction - {_chain.Name}", target, layer);
        // The callback captures this handle and not the field, so it releases the look made here
        // even if the field has changed since.
        Command.RequestResetLookAt = () => Partner.LookAtSystem.ResetLayer(handle);
    }

    void ResetLook()
    {
        Partner.LookAtSystem.ResetLayer(_lookAt);
        _lookAt = null;
        Command.RequestResetLookAt = null;
    }

    bool NeedsMove()
    {
        if (!MovesOrTurns) return false;
        if (TurnTarget is not { } target || Command.OmitTurnActionViewAngle <= 0) return true;
        var angle = MathUtils.SignedAngleY(Partner.Transform.Forward, target.Position - Partner.Transform.Position);
        // The angle is a full cone centred on her forward direction. With 60, a target 25 degrees
        // to either side is in view and needs no turn, while one at 40 degrees does.
        return MathF.Abs(angle) > Command.OmitTurnActionViewAngle / 2;
    }

    void PrepareWalk()
    {
        var goal = (MoveTarget ?? Partner.Transform).Position;
        var mayStep = MayUseShortLocomotion();
        // No request is stored yet, so Start comes back here every step until she stands idle.
        if (mayStep && !IsStandingIdle) return;

        var distance = (goal - Partner.Transform.Position).Flat().Length();
        // The lower bound is exclusive and the upper inclusive: a distance of exactly MaxDistance
        // is still a short step, one of exactly MinDistance goes to navigation.
        var isShort = mayStep && distance > Partner.ShortLocoAgent.MinDistance && distance <= Partner.ShortLocoAgent.MaxDistance;
        if (mayStep) LogShortLocomotion(distance, isShort);

        // TurnType fills either TurnTarget or TurnForward, never both. Without a look target the
        // sum for LookAtPos is null, so the bare goal is used and the offset is dropped.
        var request = new LocomotionAgent.NavigationRequest
        {
            Name = Command.Name ?? "",
            GoalPosition = goal,
            TurnTarget = Command.TurnType == ActionTurnType.Target ? TurnTarget : null,
            TurnForward = Command.TurnType == ActionTurnType.LocatorFit ? TurnTarget?.Forward : null,
            LookAtPos = LookTarget?.Position + Command.LookAtOffset ?? goal,
            GoalRadius = Command.GoalRadius,
            IsHighPrecisionMode = Command.IsHighPrecisionMode,
            FixPosOnGoalTurnMin = Command.FixPosOnGoalTurnMin,
            FixPosOnGoalTurnMax = Command.FixPosOnGoalTurnMax,
            MoveSetting = Partner.MoveSettingMatrix.GetMoveSetting((int)Partner.MoveCondition, (int)Command.MoveTargetCondition),
            AllowShortLocomotion = Command.AllowShortLocomotion,
        };
        _pendingWalk = (request, isShort);
    }

    bool MayUseShortLocomotion()
    {
        if (!Command.AllowShortLocomotion || !Partner.ShortLocoAgent.Enabled) return false;
        if (AnimatorUtils.HasParameter(Partner.Animator, ParamShortLoco)) return true;
        Partner.Logger.Warning?.Invoke("アニメータパラメータが存在しないので、短距離移動をしない。");
        return false;
    }

    void LogShortLocomotion(float distance, bool isShort)
    {
        var (position, rotation) = Partner.Transform.Pose;
        Partner.Logger.Info?.Invoke(
            $"{Clock.Frame} DistToGoal = {distance} -- useShortLocomotion = {isShort} "
            + $"Pos ({position.X}, {position.Z}) Rot {rotation.Yaw()}");
    }

    void StartNavigation(LocomotionAgent.NavigationRequest request)
    {
        Partner.LocoAgent.StartNavigation(request);
        ChangeState(ActionState.Move);
    }

    void StartShortMove(LocomotionAgent.NavigationRequest request)
    {
        // An explicit forward direction comes first, then the direction to a living turn target,
        // then the direction to the goal.
        var facing = request.TurnForward ?? (request.TurnTarget.Alive()?.Position ?? request.GoalPosition) - Partner.Transform.Position;
        // A facing with no horizontal part, as when the goal is where she stands, gives no
        // direction, so she keeps her rotation.
        var rotation = facing.Flat().Normalized() == Vector3.Zero ? Partner.Transform.Rotation : MathUtils.LookRotationXZ(facing);
        Partner.ShortLocoAgent.StartMove(new ShortLocomotionAgent.MoveRequest(request.GoalPosition, rotation));
        if (Partner.LocoAgent.CurrentNavigationState != LocomotionAgent.NavigationState.Stop)
            Partner.LocoAgent.StopNavigation(stopImmediately: false);
        ChangeState(ActionState.ShortMove);
    }

    void StepArrived(bool isFirstFrame)
    {
        if (isFirstFrame && !string.IsNullOrEmpty(Command.FacialAnimationTrigger)) Partner.ForceFacialIdle();
        // Repeated every step until she is idle, which holds her on the target while the walk
        // blends out. Her own height is kept.
        if (Command.WarpArrivedTarget && Command.MoveTarget.Alive() is { } target)
            Partner.Transform.Position = target.Position with { Y = Partner.Transform.Position.Y };
        if (IsStandingIdle) ChangeState(ActionState.Action);
    }

    /// <summary>Returns true once the action is under way or, for a wait, over.</summary>
    bool StepAction(bool isFirstFrame)
    {
        // A negative WaitTime never runs out, so such a wait ends only by an abort; 0 ends in the
        // first step.
        if (Command.ActionType == ArrivedActionType.Wait) return Command.WaitTime >= 0 && _stateTime >= Command.WaitTime;
        if (Command.ActionType == ArrivedActionType.Voice) return !Partner.VoicePlayListPlayer.IsPlaying();
        if (!Command.HasAnimatorParam()) return true;

        if (isFirstFrame) PlayAnimation();
        // An animation that never starts must not block her queue for ever.
        if (_stateTime > AnimationTimeoutSeconds) return true;
        var hasReachedState = _stateChecker.UpdateCheck() || _stateChecker.IsInState;
        // She must have left idle as well, because HasEnded takes standing idle as the end of an
        // animation and would otherwise finish before it had begun.
        return hasReachedState && !Partner.IsIdleMotion(acceptInTransition: true);
    }

    void PlayAnimation()
    {
        // AnimatorParam takes precedence, and the trigger name is used only when it is empty.
        // ClearAnimation makes the same choice and must stay in line with this.
        if (AnimatorParameter.IsNullOrEmpty(Command.AnimatorParam)) Partner.Animator.SetTrigger(Command.AnimationTrigger);
        else Command.AnimatorParam.ApplyTo(Partner.Animator);
        Command.OnPlayedAnimation?.Invoke();
        if (Command.AnimationStateShortNameHashes is { Length: > 0 } states)
            _stateChecker.Register(states, $"[PartnerGenericAction] > {Command.Name}", AnimationTimeoutSeconds);
    }

    /// <summary>
    /// A WaitUntil command without a delegate ends at once, since null differs from false. An
    /// animation that waits for its voice may end while still looping, and Exit then stops the
    /// loop.
    /// </summary>
    bool HasEnded() => Command.ActionType switch
    {
        ArrivedActionType.Wait => true,
        ArrivedActionType.WaitUntil => Command.WaitUntil?.Invoke(_isAborted) != false,
        ArrivedActionType.Animation when Command.WaitVoice && Command.VoicePlayListSO != null =>
            !Partner.VoicePlayListPlayer.IsPlaying() && (Partner.IsLoopMotion() || IsStandingIdle),
        _ => IsStandingIdle,
    };

    void End(FailureReason reason)
    {
        var command = Command;
        // The voice is stopped before the report, because FinishAction starts the next command at
        // once.
        StopVoice();
        FinishAction(command, reason == FailureReason.None);
        Partner.Logger.Info?.Invoke(
            $"{Clock.Frame} Command[{command.Name}] finished! ({(reason == FailureReason.None ? "Success" : $"Failure={reason}")})");
    }

    void Abort()
    {
        // Set before the state is left, since Exit reads it to decide whether to clear the
        // animation.
        _isAborted = true;
        StopVoice();
        AbortAction(Command);
        Partner.Logger.Info?.Invoke($"{Clock.Frame} Command[{Command.Name}] aborted!");
    }

    void StopVoice()
    {
        // Names the command's own list, and ContinueVoicePlayList lets that list play on past the
        // end of the command.
        if (Command.VoicePlayListSO != null && !Command.ContinueVoicePlayList) Partner.VoicePlayListPlayer.Stop(Command.VoicePlayListSO);
    }

    void ClearAnimation()
    {
        if (AnimatorParameter.IsNullOrEmpty(Command.AnimatorParam)) Partner.Animator.SetBool(Command.AnimationTrigger, false);
        else Command.AnimatorParam.ClearValue(Partner.Animator);
    }

    /// <summary>A looping animation that accompanied a voice is held by a bool, and ends when that is cleared.</summary>
    void EndLoop()
    {
        var parameter = AnimatorParameter.IsNullOrEmpty(Command.AnimatorParam) ? null : Command.AnimatorParam;
        var name = parameter == null ? Command.AnimationTrigger : parameter.Name != "" ? parameter.Name : $"{parameter.NameHash}";
        // A bare trigger name carries no type, so the animator is asked for it. If it isn't a bool
        // there is nothing to clear, and the error is logged unless she already stands idle.
        var kind = parameter?.Type ?? AnimatorUtils.FindParameter(Partner.Animator, name)?.Kind;
        if (kind == ParameterKind.Bool) ClearAnimation();
        else if (!IsStandingIdle) Log.Error($"{name} はBoolではありません。正規の使用方法ではない可能性があります。");
    }
}
