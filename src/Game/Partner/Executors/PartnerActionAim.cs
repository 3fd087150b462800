namespace Game;

/// <summary>Points at a target for a while. Gives way to every abort request, whether or not the command can be cancelled.</summary>
public sealed class PartnerActionAim : PartnerActionPointing<PartnerCommandAim>
{
    const string LookAtID = "AimAction";

    protected override string? StartTrigger => Command.AnimationTrigger;
    protected override int LoopTag => Command.AnimStateTagHash;
    protected override (Const.LeftOrRight, Transform?)? Aim => (Command.AimHandSide, Command.AimTarget);

    public override void Exit()
    {
        Partner.Animator.ResetTrigger(Command.AnimEndTriggerHash);
        base.Exit();
    }

    protected override LookAtSystem.Handle StartLooking() =>
        Partner.LookAtSystem.SetLookAt(LookAtID, Command.AimTarget, LookAtSystem.LayerName.Action);

    protected override bool IsWaitOver() => IsSucceededAction = WaitTime >= Command.TimeoutSec;
    protected override void PlayReturnMotion() => Partner.Animator.SetTrigger(Command.AnimEndTriggerHash);
}
