namespace Game;

/// <summary>Offers a hand and holds the player's.</summary>
public sealed class PartnerCommandHoldHand(string eventName = PartnerCommandHoldHand.EventName) : PartnerCommand(eventName)
{
    public const string EventName = "ACTION_HOLDHAND";

    /// <summary>The direction she faces for the offer.</summary>
    public Vector3 ActionForward;

    /// <summary>Whether she takes and follows the player's hand.</summary>
    public bool CanHoldHand;

    /// <summary>Seconds the hands must stay joined before a release counts as the end of the holding.</summary>
    public float HoldHandKeepTime = 2;

    public Action? BeginHoldHandEvent, EndHoldHandEvent;
    public string? HoldHandStartVoiceId, BeginHoldHandVoiceId, EndHoldHandVoiceId;
    public float BeginHoldHandVoiceStartTime, EndHoldHandVoiceStartTime;

    /// <summary>Replaces her line for a hand that is taken away.</summary>
    public bool IsRemoveHandVoiceOverride;
    public GroupId? OverrideRemoveHandVoiceId;

    /// <summary>IK weights of the held hand.</summary>
    public float HoldHandPositionWeight, HoldHandRotationWeight;
}

/// <summary>Asks a question that the player answers with a nod or a head shake.</summary>
public sealed class PartnerCommandDialog(string eventName = PartnerCommandDialog.EventName) : PartnerCommand(eventName)
{
    public enum FailureReason { None, Cancelled, Timeout, LostPlayer }

    public const string EventName = "ACTION_DIALOG";

    public string? AnimationTrigger;
    public int AnimStateTagHash;
    public float TimeoutSec;

    /// <summary>How many degrees the player may look away.</summary>
    public float PlayerLookAngleLimit;

    /// <summary>She points at the aim target while asking.</summary>
    public bool UseAimAction;
    public Const.LeftOrRight AimHandSide;
    public Transform? AimTarget;

    public VoicePlayListSO? YesVoicePlayListSO, NoVoicePlayListSO, CancelVoicePlayListSO;

    // The outcome, written by the executor.
    public PlayerHeadGesture.Result GestureResult;
    public FailureReason Reason;

    /// <summary>Whether an answer is still wanted.</summary>
    public bool IsOpen => GestureResult == PlayerHeadGesture.Result.None && Reason == FailureReason.None;
    public bool IsRequestCancel { get; private set; }

    public void RequestCancel() => IsRequestCancel = true;
}

/// <summary>Points at a target.</summary>
public sealed class PartnerCommandAim(string eventName = PartnerCommandAim.EventName) : PartnerCommand(eventName)
{
    public const string EventName = "ACTION_AIM";

    public string? AnimationTrigger;
    public int AnimStateTagHash, AnimEndTriggerHash;
    public float TimeoutSec;
    public Const.LeftOrRight AimHandSide;
    public Transform? AimTarget;
}

/// <summary>Plays a talk in the foreground.</summary>
public sealed class PartnerCommandTalk(string eventName = PartnerCommandTalk.EventName) : PartnerCommand(eventName)
{
    public const string EventName = "ACTION_TALK";

    public VoiceActionSO.Data TalkData = null!;
    public Action<bool>? CallbackOnEndTalk;
    public bool HighLookPriority;

    /// <summary>The line of the talk to start with.</summary>
    public int VoiceIndex;
}

/// <summary>Turns to the player for the cure.</summary>
public sealed class PartnerCommandCureTurn(string eventName = PartnerCommandCureTurn.EventName) : PartnerCommand(eventName)
{
    public const string EventName = "ACTION_CURETURN";

    /// <summary>In degrees.</summary>
    public float TurnAngle;

    /// <summary>Offers her hands without turning.</summary>
    public bool WithStand;
}

/// <summary>Keeps her in event mode, in which a scripted scene controls her, for as long as it runs.</summary>
public sealed class PartnerCommandEvent(string eventName = PartnerCommandEvent.EventName) : PartnerCommand(eventName)
{
    public const string EventName = "ACTION_EVENT";

    /// <summary>Clearing it ends the command.</summary>
    public bool ModeEnable = true;

    /// <summary>Asks the executor to drop <see cref="CancelEvent"/> without calling it.</summary>
    public bool CancelEventClearFlag;

    /// <summary>Called once when a cancellable command is asked to abort.</summary>
    public Action? CancelEvent;
}

/// <summary>Reacts to the nearest threat.</summary>
public sealed class PartnerCommandThreat(string eventName = PartnerCommandThreat.EventName) : PartnerCommand(eventName)
{
    public const string EventName = "ACTION_THREAT";
}
