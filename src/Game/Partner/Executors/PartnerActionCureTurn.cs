/*
 * Turns the partner towards the player with an animator trigger and waits for the pose in which
 * she offers her hands. Begin sets the look, fires one of two triggers and registers the turn
 * state with the checker. Step reports success once the pose is reached or the cure is no longer
 * needed, and failure on an abort request. Exit releases the look and clears what Begin set on the
 * animator, whichever way the command ended.
 */
namespace Game;

/// <summary>She turns towards the player and ends with both hands held out for the cure.</summary>
public sealed class PartnerActionCureTurn : PartnerActionBase<PartnerCommandCureTurn>
{
    const float TimeoutSeconds = 10;

    static readonly NameHash CureGuide = "Common_cure", CureTurn = "Common_cureTurn", CureDirection = "Common_CureDirection";
    static readonly NameHash CureTurnState = "cureTurn_BlendTree";

    readonly AnimationStatePassedChecker _turnChecker = new(null, layer: 0);
    LookAtSystem.Handle? _look;

    protected override void Begin()
    {
        _look = Partner.LookAtSystem.SetLookAt("CureTurn", PlayerLookPoint, LookAtSystem.LayerName.Cure);
        Partner.Animator.SetTrigger(Command.WithStand ? CureGuide : CureTurn);
        // The angle is scaled by 180, so -90 degrees is written as -0.5.
        Partner.Animator.SetFloat(CureDirection, Command.TurnAngle / 180);
        _turnChecker.SetAnimator(Partner.Animator);
        _turnChecker.Register(CureTurnState, "CureTurn", TimeoutSeconds);
        Partner.Logger.Info?.Invoke($"[PartnerCureTurn] Start > TargetAngle {Command.TurnAngle}");
    }

    public override void Step()
    {
        if (Clock.Delta <= 0) return;
        if (HasAbortRequest())
        {
            AbortAction(Command);
            Partner.CancelActionMotion();
            return;
        }
        // With WithStand the turn state isn't awaited, and the checker isn't even updated.
        var hasTurned = Command.WithStand || _turnChecker.UpdateCheck();
        // The recorded state is a frame old, so a trigger that is still set means that the turn hasn't begun.
        var isOffering = Partner.IsTaggedMotion(Partner.WaitJoinHandTagHash, acceptInTransition: false)
            && !Partner.Animator.GetBool(CureGuide);
        if (!Partner.JoinHandCure.NeedsCure || (hasTurned && isOffering)) FinishAction(Command, isSucceeded: true);
    }

    public override void Exit()
    {
        Partner.LookAtSystem.ResetLayer(_look);
        Partner.Animator.ResetTrigger(CureGuide);
        Partner.Animator.ResetTrigger(CureTurn);
        Partner.Animator.SetFloat(CureDirection, 0);
    }
}
