namespace Game;

/// <summary>Something that the partner is to do.</summary>
public abstract class PartnerCommand(string eventName)
{
    public string Event { get; } = eventName;
    public string? OwnerName, Name;
    public int Priority;
    public bool CanCancel;
    public Action? OnStart;
    public Action<bool>? OnEnd;
}

/// <summary>Goes somewhere, looks at something and does something there.</summary>
public sealed class PartnerCommandGeneric(string eventName = PartnerCommandGeneric.GenericActionEventName) : PartnerCommand(eventName)
{
    public enum ActionLookType { None, Object }
    public enum ActionLookPriority { Action, Locomotion, Cure }
    public enum ArrivedActionType { Animation, Wait, Voice, WaitUntil }

    public const string GenericActionEventName = "ACTION_GENERIC";

    public ActionLookType LookType;
    public Transform? LookTarget;
    public ActionLookPriority LookPriority;
    public ArrivedActionType ActionType;

    /// <summary>In seconds; -1 has no end.</summary>
    public float WaitTime;

    /// <summary>Asked with whether somebody wants it to stop.</summary>
    public Func<bool, bool>? WaitUntil;
    public string? AnimationTrigger;
}

/// <summary>Sits on the fetters until she is asked to get off.</summary>
public sealed class PartnerCommandMount(string eventName = "ACTION_MOUNT") : PartnerCommand(eventName)
{
    /// <summary>The motion that she sits in, and the one that shakes her off; none unless asked for.</summary>
    public AnimatorParameter? ParamOtherMotion, ParamShakeDownMotion;
    public bool DismountFlag;

    public void SetAnimTrigger(AnimatorParameter? parameter) => ParamOtherMotion = parameter ?? ParamOtherMotion;
    public void ReturnToIdle() => ParamOtherMotion = null;
    public void RequestShakeDown(AnimatorParameter parameter) => ParamShakeDownMotion = parameter;
    public void ResetShakeDownParameter(Animator animator) => ParamShakeDownMotion = null;
    public void RequestDismount() => DismountFlag = true;
}

/// <summary>Rides on the fetters while the player carries them.</summary>
public sealed class PartnerCommandTransport(string eventName = "ACTION_TRANSPORT") : PartnerCommand(eventName)
{
    public bool ForceAbortFlag;

    public void ForceAbort() => ForceAbortFlag = true;
}

/// <summary>Is drawn towards something.</summary>
public sealed class PartnerCommandAbsorption(string eventName = "ACTION_ABSORPTION") : PartnerCommand(eventName)
{
    public GroupId? StartVoiceID;
}

/// <summary>Commands that are done one after the other.</summary>
public sealed class PartnerCommandChain(string name)
{
    public string Name { get; } = name;
    public List<PartnerCommand> Commands { get; } = [];
    public PartnerCommand? CurrentCommand { get; set; }

    /// <summary>Asks the running command to stop.</summary>
    public bool RequestAbort { get; set; }

    /// <summary>Cancelled, or one of its commands failed.</summary>
    public bool IsEnded() => RequestAbort;
}
