namespace Game;

/// <summary>Has the partner ask a yes/no question, and sends the event for the answer or for the lack of one.</summary>
public sealed class RequestPartnerDialogAction : PartnerRequestAction<PartnerCommandDialog>
{
    const string DefaultAnimTriggerLeft = "Common_DialogStartL";
    const string DefaultAnimTriggerRight = "Common_DialogStartR";

    /// <summary>She gives up when the player is further than this from where her head faces.</summary>
    const float LostPlayerDegrees = 120;

    static readonly NameHash DefaultAnimStateTagHash = "DialogLoop";

    /// <summary>She points at <see cref="AimTarget"/> while asking; otherwise she plays <see cref="AnimTrigger"/>.</summary>
    public bool UseAimAction = true;
    public OwnerOr AimTarget = (SceneObject?)null;
    public Var<string> AnimTrigger;

    public Var<bool> CancelAtLostPlayer = true;

    /// <summary>She gives up after this time; with 0 she waits without limit.</summary>
    public Var<float> TimeoutSec = 10;

    /// <summary>Set this variable to withdraw the question.</summary>
    public Var<bool> CancelFlag;

    public bool UseDefaultAnimation = true;
    public Var<string> AnimTriggerLeft, AnimTriggerRight;

    [Names(Named.Event)] public string? YesEvent, NoEvent, CancelEvent;
    [Names(Named.Voice)] public Var<string> StartVoiceId, YesVoiceId, NoVoiceId, CancelVoiceId;
    public Var<float> StartVoiceDelayTime, YesVoiceDelayTime, NoVoiceDelayTime, CancelVoiceDelayTime;
    public Var<VoicePlayListSO?> StartVoicePlayList, YesVoicePlayList, NoVoicePlayList, CancelVoicePlayList;

    public override void Step()
    {
        if (Command?.IsSucceeded() == true) ReportAnswer(Command.GestureResult);
        else if (HasEnded) Finish(CancelEvent);
        else if (CancelFlag.Value) Command!.RequestCancel();
    }

    protected override PartnerCommandDialog? CreateCommand(Partner partner)
    {
        CancelFlag.Value = false;
        var command = new PartnerCommandDialog
        {
            TimeoutSec = TimeoutSec.Value,
            PlayerLookAngleLimit = CancelAtLostPlayer.Value ? LostPlayerDegrees : 0,
            UseAimAction = UseAimAction,
            AnimationTrigger = AnimTrigger.Value,
            AnimStateTagHash = UseAimAction || !string.IsNullOrEmpty(AnimTrigger.Value) ? DefaultAnimStateTagHash : default,
            VoicePlayListSO = VoiceChoice.Of(StartVoicePlayList, StartVoiceId, StartVoiceDelayTime),
            YesVoicePlayListSO = VoiceChoice.Of(YesVoicePlayList, YesVoiceId, YesVoiceDelayTime),
            NoVoicePlayListSO = VoiceChoice.Of(NoVoicePlayList, NoVoiceId, NoVoiceDelayTime),
            CancelVoicePlayListSO = VoiceChoice.Of(CancelVoicePlayList, CancelVoiceId, CancelVoiceDelayTime),
        };
        if (!UseAimAction) return command;
        if (FindAim(partner, AimTarget) is not var (target, hand)) return null;

        command.AimTarget = target;
        command.AimHandSide = hand;
        command.AnimationTrigger = hand == Const.LeftOrRight.Left
            ? UseDefaultAnimation ? DefaultAnimTriggerLeft : AnimTriggerLeft.Value
            : UseDefaultAnimation ? DefaultAnimTriggerRight : AnimTriggerRight.Value;
        return command;
    }

    void ReportAnswer(PlayerHeadGesture.Result answer)
    {
        if (answer == PlayerHeadGesture.Result.None) Log.Error($"ダイアログアクションが不明な結果を返した {answer}");
        Finish(answer == PlayerHeadGesture.Result.Yes ? YesEvent : answer == PlayerHeadGesture.Result.No ? NoEvent : null);
    }
}
