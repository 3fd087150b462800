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

    static KidnappingSystem? Kidnapping => Partner.IsExists ? Partner.Instance.KidnappingSystem : null;

    public override void Enter()
    {
        if (Kidnapping?.RequestKidnapping(() => Finish(RescuedEvent), () => Finish(KidnappedEvent), EnableRescuedFlavor.Value) != true)
            Finish(FailedEvent);
    }

    public override void Step()
    {
        if (!AbortFlag.Value) return;
        Kidnapping?.CancelKidnapping(resetPartner: false);
        Finish(RescuedEvent);
    }

    public override void Exit()
    {
        if (!IsFinished && Kidnapping is { IsDeath: false } kidnapping) kidnapping.CancelKidnapping(resetPartner: false);
    }
}
