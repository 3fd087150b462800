namespace Game;

/// <summary>Starts a kidnapping and waits for its outcome. Leaving the state early calls it off.</summary>
public sealed class RequestPartnerKidnappingAction : FsmAction
{
    /// <summary>The failed event is sent if the kidnapping can't start.</summary>
    [Names(Named.Event)] public string? RescuedEvent, KidnappedEvent, FailedEvent;

    /// <summary>Setting it calls the kidnapping off, as a rescue.</summary>
    public Var<bool> AbortFlag;

    /// <summary>She comments on her rescue.</summary>
    public Var<bool> EnableRescuedFlavor;

    bool _isWaiting;

    static KidnappingSystem Kidnapping => Partner.Instance.KidnappingSystem;

    public override void Enter()
    {
        _isWaiting = Kidnapping.RequestKidnapping(() => End(RescuedEvent), () => End(KidnappedEvent), EnableRescuedFlavor.Value);
        if (!_isWaiting) Finish(FailedEvent);
    }

    public override void Step()
    {
        if (AbortFlag.Value) Kidnapping.CancelKidnapping(resetPartner: false);
    }

    public override void Exit()
    {
        if (!_isWaiting) return;
        _isWaiting = false;
        if (!Kidnapping.IsDeath) Kidnapping.CancelKidnapping(resetPartner: false);
    }

    void End(string? outcome)
    {
        if (!_isWaiting) return;
        _isWaiting = false;
        Finish(outcome);
    }
}
