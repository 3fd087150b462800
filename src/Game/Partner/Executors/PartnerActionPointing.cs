namespace Game;

/// <summary>
/// Base of the executors that play a start motion, wait in a loop while one arm may point at a target, and return to idle.
/// The motions raise "AimIKEvent" where the arm should reach for the target and where it should let go.
/// </summary>
public abstract class PartnerActionPointing<TCommand> : PartnerActionBase<TCommand> where TCommand : PartnerCommand
{
    protected enum ActionState { Start, Wait, ReturnToIdle, Abort }

    /// <summary>Seconds that the arm takes to leave the target.</summary>
    public float AimIKOffTransitionTime = 1;

    ActionState _state;
    LookAtSystem.Handle? _lookAtHandle;
    bool _isFirstFrame, _isAborted, _isArmAimed;

    protected bool IsSucceededAction { get; set; }

    /// <summary>Seconds spent in the loop.</summary>
    protected float WaitTime { get; private set; }

    protected abstract string? StartTrigger { get; }

    /// <summary>The tag of the loop's animator state; 0 skips the wait for it.</summary>
    protected abstract int LoopTag { get; }

    /// <summary>The arm and what it points at; null if she does not point.</summary>
    protected abstract (Const.LeftOrRight Hand, Transform? Target)? Aim { get; }

    protected virtual bool ShouldAbort => HasAbortRequest();

    /// <summary>Whether the return motion has played far enough to report.</summary>
    protected virtual bool HasReturned => Partner.IsIdleMotion(acceptInTransition: true);

    /// <summary>Called when her gaze should move: together with the arm, or at once if she does not point.</summary>
    protected abstract LookAtSystem.Handle StartLooking();

    /// <summary>Called in every frame of the loop. Returns true to leave it.</summary>
    protected abstract bool IsWaitOver();
    protected abstract void PlayReturnMotion();
    protected virtual void OnAbort(ActionState from) { }

    protected override void Begin()
    {
        IsSucceededAction = _isAborted = _isArmAimed = false;
        WaitTime = 0;
        if (Aim != null) Partner.AddAnimEventListener(IKManager.AimIKEvent, OnAimIKEvent);
        ChangeState(ActionState.Start);
    }

    public override void Step()
    {
        if (Clock.Delta <= 0) return;
        if (_isFirstFrame) EnterState();
        _isFirstFrame = false;

        if (!_isAborted && ShouldAbort)
        {
            _isAborted = true;
            OnAbort(_state);
            ChangeState(ActionState.Abort);
        }
        else StepState();
    }

    public override void Exit()
    {
        Partner.Animator.ResetTrigger(StartTrigger);
        Partner.Animator.ResetTrigger(Partner.ParamActionCancelHash);
        Partner.LookAtSystem.ResetLayer(_lookAtHandle);
        _lookAtHandle = null;
        Partner.RemoveAnimEventListener(IKManager.AimIKEvent);
        // The release that waited for the return motion's event was just removed with the listeners.
        if (_isArmAimed) ReleaseArm(waitAnimEvent: false);
    }

    void ChangeState(ActionState state)
    {
        _state = state;
        _isFirstFrame = true;
    }

    void EnterState()
    {
        switch (_state)
        {
            case ActionState.Start:
                Partner.Animator.SetTrigger(StartTrigger);
                Partner.PlayVoices(Command.VoicePlayListSO);
                if (Aim == null) _lookAtHandle = StartLooking();
                break;
            case ActionState.ReturnToIdle:
                PlayReturnMotion();
                ReleaseArm(waitAnimEvent: true);
                break;
            case ActionState.Abort:
                Partner.Animator.ResetTrigger(StartTrigger);
                if (!string.IsNullOrEmpty(StartTrigger) && !Partner.IsTransitionToIdle()) Partner.CancelActionMotion();
                ReleaseArm(waitAnimEvent: false);
                break;
        }
    }

    void StepState()
    {
        switch (_state)
        {
            case ActionState.Start when LoopTag == 0 || Partner.IsTaggedMotion(LoopTag, acceptInTransition: true):
                ChangeState(ActionState.Wait);
                break;
            case ActionState.Wait:
                if (IsWaitOver()) ChangeState(ActionState.ReturnToIdle);
                else WaitTime += Clock.Delta;
                break;
            case ActionState.ReturnToIdle when HasReturned:
            case ActionState.Abort when Partner.IsIdleMotion(acceptInTransition: false):
                FinishAction(Command, IsSucceededAction);
                break;
        }
    }

    void OnAimIKEvent(string name)
    {
        _isArmAimed = _state is ActionState.Start or ActionState.Wait;
        if (!_isArmAimed || Aim is not var (hand, target)) return;
        var motion = Partner.Animator.NextOrCurrent();
        var remaining = MathF.Max(motion.Length * (1 - motion.NormalizedTime), 0);
        Partner.IK.SetAimTarget(hand == Const.LeftOrRight.Left, target, Vector3.Zero, remaining, waitAnimEvent: false);
        _lookAtHandle = StartLooking();
    }

    void ReleaseArm(bool waitAnimEvent)
    {
        if (Aim is not var (hand, _)) return;
        Partner.IK.SetAimTarget(hand == Const.LeftOrRight.Left, null, Vector3.Zero, AimIKOffTransitionTime, waitAnimEvent);
        if (!waitAnimEvent) _isArmAimed = false;
    }
}
