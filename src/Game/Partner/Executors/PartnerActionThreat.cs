namespace Game;

/// <summary>She turns to a threat that is out of her view, then stays nervous or on guard for as long as it is near.</summary>
public sealed class PartnerActionThreat : PartnerActionBase<PartnerCommandThreat>
{
    enum ActionState { Turn, PlayMotion, End }

    static readonly NameHash Guard = "Common_Guard", Nervous = "idleNervous";
    static readonly int GuardTag = Animator.Hash("Guard"), NervousTag = Animator.Hash("Nervous");

    ActionState _state;
    PartnerThreatObject? _threat;

    PartnerThreatController Controller => Partner.ThreatController;
    ShortLocomotionAgent Stepper => Partner.ShortLocoAgent;

    protected override void Begin()
    {
        _threat = Controller.TopThreatObject;
        _state = _threat == null ? ActionState.End : ActionState.PlayMotion;
        if (_threat is not { UseTurn: true }) return;

        var head = Partner.HeadTransform;
        if (MathF.Abs(MathUtils.SignedAngleY(_threat.Transform.Position - head.Position, head.Forward)) < Controller.ViewAngle / 2) return;
        var position = Partner.Transform.Position;
        Stepper.StartMove(new(position, MathUtils.LookRotationXZ(_threat.Transform.Position - position)));
        _state = ActionState.Turn;
    }

    public override void Step()
    {
        if (Clock.Delta <= 0) return;
        if (HasAbortRequest())
        {
            Abort();
            return;
        }
        if (Controller.TopThreatObject != _threat)
        {
            _threat = Controller.TopThreatObject;
            _state = _threat == null ? ActionState.End : ActionState.PlayMotion;
        }
        if (_state == ActionState.Turn && Stepper.CurrentState == ShortLocomotionAgent.MoveState.Stopped) _state = ActionState.PlayMotion;
        if (_state == ActionState.PlayMotion && !Controller.CallsForReaction) _state = ActionState.End;

        ShowMotion(_state == ActionState.PlayMotion ? Controller.CurrentMotion : PartnerThreatController.MotionKind.None);
        if (_state == ActionState.End && Partner.IsIdleMotion(acceptInTransition: false))
            FinishAction(Command, isSucceeded: true);
    }

    public override void Exit()
    {
        ShowMotion(PartnerThreatController.MotionKind.None);
        Stepper.StopMove(stopImmediately: true);
    }

    void Abort()
    {
        if (IsInOrEntering(GuardTag) || IsInOrEntering(NervousTag)) Partner.CancelActionMotion();
        AbortAction(Command);
    }

    bool IsInOrEntering(int tag) => Partner.IsTaggedMotion(tag, acceptInTransition: false) || Partner.IsTransitionToTag(tag);

    void ShowMotion(PartnerThreatController.MotionKind motion)
    {
        Partner.Animator.SetInt(Guard, motion == PartnerThreatController.MotionKind.Guard ? 1 : 0);
        Partner.Animator.SetBool(Nervous, motion == PartnerThreatController.MotionKind.Nervous);
    }
}
