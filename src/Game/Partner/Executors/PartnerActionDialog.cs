/*
 * Handles a question within the pointing flow of the base class, which calls the overrides here.
 * Begin resets the answer and the end flag and gives the player's gesture detector her neck as
 * target. Step latches the first gesture, and IsWaitOver turns it, a timeout or a lost player into
 * the command's result. PlayReturnMotion then picks the trigger and voice that match that result,
 * and Exit undoes the listener, the trigger and the detector's target.
 */
using static Game.PartnerCommandDialog;

namespace Game;

/// <summary>Asks a question and waits for a nod or a head shake. The answer, or why there was none, is written to the command.</summary>
public sealed class PartnerActionDialog : PartnerActionPointing<PartnerCommandDialog>
{
    const string LookAtID = "DialogAction";
    const string DialogEndEvent = "DialogEnd";

    static readonly NameHash YesTrigger = "Common_DialogYes", NoTrigger = "Common_DialogNo", CancelTrigger = "Common_DialogCancel";

    PlayerHeadGesture.Result _gesture;
    NameHash _returnTrigger;
    bool _hasDialogEnded;

    protected override string? StartTrigger => Command.AnimationTrigger;
    protected override int LoopTag => Command.AnimStateTagHash;
    protected override (Const.LeftOrRight, Transform?)? Aim => Command.UseAimAction ? (Command.AimHandSide, Command.AimTarget) : null;
    protected override bool ShouldAbort => Command.IsRequestCancel || base.ShouldAbort;
    protected override bool HasReturned => _hasDialogEnded || base.HasReturned;

    static PlayerHeadGesture Detector => Player.Instance.HeadGesture!;

    protected override void Begin()
    {
        base.Begin();
        _gesture = PlayerHeadGesture.Result.None;
        _hasDialogEnded = false;
        Detector.SetLookAtTarget(Partner.NeckTransform);
        Partner.AddAnimEventListener(DialogEndEvent, _ => _hasDialogEnded = true);
    }

    public override void Step()
    {
        // An answer given while she is still raising her arm counts too.
        if (_gesture == PlayerHeadGesture.Result.None) _gesture = Detector.GestureResult;
        base.Step();
    }

    public override void Exit()
    {
        Partner.Animator.ResetTrigger(_returnTrigger);
        Partner.RemoveAnimEventListener(DialogEndEvent);
        // The player may already be gone when this state is left, and Detector goes through
        // Player.Instance.
        if (Player.IsExists) Detector.SetLookAtTarget(null);
        base.Exit();
    }

    protected override LookAtSystem.Handle StartLooking() =>
        Partner.LookAtSystem.SetLookAt(LookAtID, PlayerLookPoint, LookAtSystem.LayerName.Action);

    protected override bool IsWaitOver()
    {
        // The order decides ties: if the timeout and a nod fall in the same step, the timeout is
        // recorded and the nod isn't copied. A limit of zero or less switches its check off.
        if (Command.TimeoutSec > 0 && WaitTime >= Command.TimeoutSec) Command.Reason = FailureReason.Timeout;
        else if (Command.PlayerLookAngleLimit > 0 && AngleToPlayer() > Command.PlayerLookAngleLimit)
            Command.Reason = FailureReason.LostPlayer;
        else Command.GestureResult = _gesture;
        IsSucceededAction = Command.GestureResult != PlayerHeadGesture.Result.None;
        return !Command.IsOpen;
    }

    protected override void PlayReturnMotion()
    {
        (_returnTrigger, var voices) = Command.GestureResult switch
        {
            PlayerHeadGesture.Result.Yes => (YesTrigger, Command.YesVoicePlayListSO),
            PlayerHeadGesture.Result.No => (NoTrigger, Command.NoVoicePlayListSO),
            _ => (CancelTrigger, Command.CancelVoicePlayListSO),
        };
        // Without a start trigger no return motion is triggered, but the voice for the result
        // still plays.
        if (!string.IsNullOrEmpty(StartTrigger)) Partner.Animator.SetTrigger(_returnTrigger);
        Partner.PlayVoices(voices);
    }

    protected override void OnAbort(ActionState from)
    {
        if (from == ActionState.Wait) Command.Reason = FailureReason.Cancelled;
        // An abort during ReturnToIdle plays no cancel voice.
        if (from != ActionState.ReturnToIdle && Command.IsRequestCancel) Partner.PlayVoices(Command.CancelVoicePlayListSO);
    }

    float AngleToPlayer()
    {
        var neck = Partner.NeckTransform;
        // Both vectors are flattened, so a difference in height doesn't add to the angle.
        return Maths.Angle(neck.Forward.Flat(), (PlayerLookPoint!.Position - neck.Position).Flat());
    }
}
