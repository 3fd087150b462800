namespace Game;

/// <summary>Has the partner point at an object for some seconds. Finishes when she has lowered her arm.</summary>
public sealed class RequestPartnerAimAction : PartnerRequestAction<PartnerCommandAim>
{
    const string DefaultAnimTriggerLeft = "Common_PointingStartL";
    const string DefaultAnimTriggerRight = "Common_PointingStartR";
    const float DefaultTimeoutSec = 5;

    static readonly NameHash DefaultAnimStateTagHash = "pointingLoop", DefaultAnimEndHash = "Common_PointingEnd";

    public OwnerOr AimTarget = (SceneObject?)null;
    public Var<float> TimeoutSec = DefaultTimeoutSec;

    /// <summary>She goes on speaking meanwhile.</summary>
    public bool ContinueTalk;

    public bool UseEndEvents;
    [Names(Named.Event)] public string? SucceededEvent, FailedEvent;

    public bool UseDefaultAnimation = true;
    public Var<string> AnimTriggerLeft, AnimTriggerRight;

    public Var<float> StartVoiceDelayTime;
    [Names(Named.Voice)] public Var<string> StartVoiceId;
    public Var<VoicePlayListSO?> StartVoicePlayList;

    public override void Step()
    {
        if (HasEnded) Finish(!UseEndEvents ? null : Command?.IsSucceeded() == true ? SucceededEvent : FailedEvent);
    }

    protected override PartnerCommandAim? CreateCommand(Partner partner)
    {
        if (FindAim(partner, AimTarget) is not var (target, hand)) return null;
        return new PartnerCommandAim
        {
            ContinueTalk = ContinueTalk,
            AimTarget = target,
            AimHandSide = hand,
            AnimationTrigger = hand == Const.LeftOrRight.Left
                ? UseDefaultAnimation ? DefaultAnimTriggerLeft : AnimTriggerLeft.Value
                : UseDefaultAnimation ? DefaultAnimTriggerRight : AnimTriggerRight.Value,
            AnimStateTagHash = DefaultAnimStateTagHash,
            AnimEndTriggerHash = DefaultAnimEndHash,
            TimeoutSec = TimeoutSec.Value > 0 ? TimeoutSec.Value : DefaultTimeoutSec,
            VoicePlayListSO = VoiceChoice.Of(StartVoicePlayList, StartVoiceId, StartVoiceDelayTime),
        };
    }
}
