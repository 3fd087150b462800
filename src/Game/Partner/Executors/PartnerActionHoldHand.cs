/*
 * Offers the partner's hand and moves through three states: Prepare until the waiting pose is
 * reached, HoldHand while the player's hand comes and goes, and Finalize to lower the arm after an
 * accepted abort request. Partner.HoldingPlayerHand is the hand on offer and Hand.PlayerHand the
 * one being followed; StepHolding compares them and takes or releases when they differ. Finalize
 * reports the abort only when the arm is down. Exit withdraws again and restores the elbow, look
 * and cure setting, so it also serves when the state is left early.
 */
namespace Game;

/// <summary>
/// She holds out her left hand, and it follows the player's for as long as it is held. The command never succeeds: it runs until it is
/// aborted, and its requester learns of the holding through the begin and end callbacks.
/// </summary>
public sealed class PartnerActionHoldHand : PartnerActionBase<PartnerCommandHoldHand>
{
    enum ActionState { Prepare, HoldHand, Finalize }

    const string LookAtID = "HoldHandAction";
    const float NoTurnThresholdAngle = 30;
    const float BendConstraintWeight = 0.5f;
    const float ApplyBendConstraintTime = 1.5f, RevertBendConstraintTime = 1;
    const float FollowHandMaxTime = 0.15f, LeaveHandMaxTime = 0.5f;

    static readonly Vector3 BendGoalOffset = new(0, 0.15f, 0);
    static readonly NameHash StartTurn = "HoldHandStart_Turn", StartNoTurn = "HoldHandStart_NoTurn", HoldHand = "HoldHand";
    static readonly NameHash TurnAngle = "Common_HoldHandTurn";

    public required HandFollower Hand;

    ActionState _state;
    LookAtSystem.Handle? _look;
    Transform? _bendGoal;
    Vector3 _restBendGoal;
    /// <summary>
    /// _bend runs from 0 at rest to 1 for the full elbow correction; _heldSeconds counts towards
    /// the current hold and restarts on release.
    /// </summary>
    float _bend, _heldSeconds;
    /// <summary>
    /// _isHolding covers the present hold only, while _hasEverBegun stays true after a release
    /// until the next Begin.
    /// </summary>
    bool _isHolding, _hasEverBegun, _wasCureEnabled;

    Vector2 FullWeights => new(Command.HoldHandPositionWeight, Command.HoldHandRotationWeight);

    protected override void Begin()
    {
        _wasCureEnabled = Partner.JoinHandCure.Enabled;
        if (_wasCureEnabled) Partner.SetEnableJoinCure(false);
        Hand.Reset();
        _bendGoal = Hand.Arm.BendGoal;
        // The rest position is the base for every offset in MoveElbow, and Exit puts it back.
        _restBendGoal = _bendGoal?.LocalPosition ?? Vector3.Zero;
        _bend = _heldSeconds = 0;
        _isHolding = _hasEverBegun = false;
        _state = ActionState.Prepare;

        var angle = MathUtils.SignedAngleY(Partner.Transform.Forward, Command.ActionForward);
        Partner.Animator.SetFloat(TurnAngle, angle);
        // The sign doesn't matter and the threshold is inclusive: -45 and 30 degrees play the
        // turn, 29 doesn't.
        Partner.Animator.SetTrigger(MathF.Abs(angle) >= NoTurnThresholdAngle ? StartTurn : StartNoTurn);
        Partner.Animator.SetBool(HoldHand, true);
        _look = Partner.LookAtSystem.SetLookAt(LookAtID, PlayerLookPoint, LookAtSystem.LayerName.Action);
        Say(Command.HoldHandStartVoiceId, () => !Partner.IsHoldingHand);
    }

    public override void Step()
    {
        if (Clock.Delta <= 0) return;
        if (_state != ActionState.Finalize && Command.CanCancel && HasAbortRequest())
        {
            // Withdrawing happens once, on the change of state; LowerArm then runs from this same
            // step on.
            Withdraw();
            _state = ActionState.Finalize;
        }
        if (_state == ActionState.Finalize)
        {
            LowerArm();
            return;
        }
        MoveElbow(1, ApplyBendConstraintTime);
        if (_state == ActionState.HoldHand) StepHolding();
        else if (Partner.IsTaggedMotion(Partner.WaitHoldHandTagHash, acceptInTransition: false)) _state = ActionState.HoldHand;
    }

    public override void Exit()
    {
        Withdraw();
        Hand.Reset();
        _bendGoal?.LocalPosition = _restBendGoal;
        Partner.LookAtSystem.ResetLayer(_look);
        if (_wasCureEnabled != Partner.JoinHandCure.Enabled) Partner.SetEnableJoinCure(_wasCureEnabled);
    }

    void StepHolding()
    {
        var offered = Partner.HoldingPlayerHand.Alive();
        if (offered != Hand.PlayerHand)
        {
            if (offered == null) OnReleased();
            else if (Command.CanHoldHand) Take(offered);
            else Partner.HoldingPlayerHand = null;
        }
        // The end callback may have reset her.
        if (AI.CurrentCommand != Command) return;

        var isHeld = Hand.PlayerHand != null;
        // Each weight moves by its full value over the given time. With a full weight of 1 and a
        // frame of 0.03 s, following adds 0.03 / 0.15 = 0.2, so it takes five frames.
        Hand.MoveWeights(isHeld ? FullWeights : Vector2.Zero, FullWeights * Clock.Delta / (isHeld ? FollowHandMaxTime : LeaveHandMaxTime));
        Hand.UpdateGuide(!isHeld && Command.CanHoldHand);
        if (!isHeld) return;

        // Clearing the offer doesn't release the hand yet; the next StepHolding sees the
        // difference and calls OnReleased. A hold begins only after HoldHandKeepTime seconds of
        // unbroken contact.
        if (!Hand.CheckContinue()) Partner.HoldingPlayerHand = null;
        else if (!_isHolding && (_heldSeconds += Clock.Delta) >= Command.HoldHandKeepTime) BeginHolding();
    }

    void Take(Transform playerHand)
    {
        Hand.Follow(playerHand, Partner.HoldHandBone);
        Partner.LookAtSystem.SetTarget(_look, playerHand);
    }

    void BeginHolding()
    {
        _isHolding = _hasEverBegun = true;
        Partner.LookAtSystem.SetTarget(_look, null);
        SoundManager.Instance.Play3D("SE_MAP_HOLD_HAND_SUCCESS", Hand.PlayerHand!.Pose);
        Partner.ShowHoldHandEffect();
        SayAfter(Command.BeginHoldHandVoiceId, Command.BeginHoldHandVoiceStartTime);
        Command.BeginHoldHandEvent?.Invoke();
    }

    void OnReleased()
    {
        Hand.Release();
        _heldSeconds = 0;
        // Once a hold has begun, a release no longer sends her look back to the player.
        if (!_hasEverBegun) Partner.LookAtSystem.SetTarget(_look, PlayerLookPoint);
        if (_isHolding)
        {
            // Cleared before the event, whose handler may reset her.
            _isHolding = false;
            SayAfter(Command.EndHoldHandVoiceId, Command.EndHoldHandVoiceStartTime);
            Command.EndHoldHandEvent?.Invoke();
        }
        else if (!Partner.VocalizationController.IsPlaying())
        {
            // Reached when the hand left before the hold began, and only if no other vocalization
            // is playing.
            Say((Command.IsRemoveHandVoiceOverride ? Command.OverrideRemoveHandVoiceId : Partner._RemoveHandVoiceId)?.Get(),
                ScreenText.Always);
        }
    }

    void Withdraw()
    {
        Partner.Animator.SetBool(HoldHand, false);
        Partner.Animator.ResetTrigger(StartTurn);
        Partner.Animator.ResetTrigger(StartNoTurn);
        Partner.HoldingPlayerHand = null;
        Hand.Release();
        Hand.Guide.HideGuide();
    }

    void LowerArm()
    {
        // The player can still grab her hand while the animation blends out.
        Partner.HoldingPlayerHand = null;
        MoveElbow(0, RevertBendConstraintTime);
        Hand.MoveWeights(Vector2.Zero, FullWeights * Clock.Delta / LeaveHandMaxTime);
        // The bend and the hand's weight must both reach zero before the animation is checked, and
        // a transition still touching the waiting pose delays the end further.
        if (_bend > 0 || Hand.Effector.PositionWeight > 0) return;
        if (!Partner.IsTaggedMotion(Partner.WaitHoldHandTagHash, acceptInTransition: true)) AbortAction(Command);
    }

    void MoveElbow(float goal, float seconds)
    {
        _bend = Maths.MoveTowards(_bend, goal, Clock.Delta / seconds);
        // At _bend 0.5 the constraint weight is 0.25 and the elbow goal is raised by 0.075.
        Hand.Arm.BendWeight = _bend * BendConstraintWeight;
        _bendGoal?.LocalPosition = _restBendGoal + BendGoalOffset * _bend;
    }

    void Say(string? voiceId, Func<bool> when)
    {
        if (!string.IsNullOrEmpty(voiceId))
            Partner.VocalizationController.PlayVoice(GlobalGroupId.Instance.GetId(voiceId), new ScreenText { When = when });
    }

    void SayAfter(string? voiceId, float seconds)
    {
        if (!string.IsNullOrEmpty(voiceId)) Partner.VoicePlayListPlayer.Play(VoicePlayListSO.CreatePlayListSO(voiceId, seconds));
    }
}
