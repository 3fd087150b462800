namespace Game;

/// <summary>
/// Has the partner offer her hand. It succeeds when the holding begins, and she then keeps the hand until the player lets go.
/// With a <see cref="SuccessCondition"/> she offers it until that turns true.
/// </summary>
public sealed class RequestPartnerHoldHandAction : PartnerRequestAction<PartnerCommandHoldHand>
{
    /// <summary>She faces along this object's forward axis; without one she stays as she is.</summary>
    public OwnerOr ForwardLocator = (SceneObject?)null;

    /// <summary>Seconds that the hands must be joined before the holding begins.</summary>
    public Var<float> HoldHandKeepTime = 2;
    public Var<bool> SuccessCondition;
    [Names(Named.Event)] public string? SucceededEvent, FailedEvent;

    [Names(Named.Voice)] public string? StartVoiceId;
    [Names(Named.Voice)] public Var<string> BeginHoldHandVoiceId, EndHoldHandVoiceId;
    public Var<float> BeginHoldHandVoiceStartTime, EndHoldHandVoiceStartTime;

    public Var<float> HoldHandPositionWeight = 0.9f, HoldHandRotationWeight = 0.4f;
    public Var<bool> IsRemoveHandVoiceOverride;
    [Names(Named.Voice)] public Var<string> OverrideRemoveHoldHandVoiceId;

    /// <summary>She may go on talking, without gestures, while she offers or holds her hand.</summary>
    public bool ContinueTalk;

    bool _hasBegun, _hasReported;

    public override void Step()
    {
        if (SuccessCondition.Value)
        {
            Command?.CanHoldHand = false;
            Chain?.RequestAbort = true;
            Finish(SucceededEvent);
        }
        else if (_hasBegun && !_hasReported) Report(SucceededEvent);
        else if (!HasEnded) return;
        else if (_hasBegun) Finish();
        else if (!_hasReported) Report(FailedEvent);
    }

    protected override PartnerCommandHoldHand CreateCommand(Partner partner)
    {
        _hasBegun = _hasReported = false;
        var command = new PartnerCommandHoldHand
        {
            CanHoldHand = true,
            ContinueTalk = ContinueTalk,
            HoldHandKeepTime = HoldHandKeepTime.Value,
            ActionForward = (ForwardLocator.Of(this)?.Transform ?? partner.Transform).Forward,
            HoldHandStartVoiceId = StartVoiceId,
            BeginHoldHandVoiceId = BeginHoldHandVoiceId.Value,
            BeginHoldHandVoiceStartTime = BeginHoldHandVoiceStartTime.Value,
            EndHoldHandVoiceId = EndHoldHandVoiceId.Value,
            EndHoldHandVoiceStartTime = EndHoldHandVoiceStartTime.Value,
            HoldHandPositionWeight = HoldHandPositionWeight.Value,
            HoldHandRotationWeight = HoldHandRotationWeight.Value,
            IsRemoveHandVoiceOverride = IsRemoveHandVoiceOverride.Value,
            OverrideRemoveHandVoiceId = OverrideRemoveHoldHandVoiceId.Value,
        };
        if (SuccessCondition.IsGiven) return command;

        // These outlive the state: the success event usually leaves it while the hands are still joined.
        command.BeginHoldHandEvent += () =>
        {
            command.CanHoldHand = false;
            _hasBegun |= command == Command;
        };
        command.EndHoldHandEvent += () => partner.AI.CurrentChain?.RequestAbort = true;
        return command;
    }

    /// <summary>An unset event leaves the action running.</summary>
    void Report(string? outcome)
    {
        _hasReported = true;
        if (!string.IsNullOrEmpty(outcome)) Finish(outcome);
    }
}
