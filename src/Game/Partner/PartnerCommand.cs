namespace Game;

/// <summary>An order for the partner's AI.</summary>
public abstract class PartnerCommand(string eventName)
{
    public string Event { get; } = eventName;
    public string? OwnerName, Name;
    public int Priority;
    public bool CanCancel;
    public Action? OnStart;
    public Action<bool>? OnEnd;
}

/// <summary>Moves to a position, looks at a target and performs an action there.</summary>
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

    /// <summary>In seconds; -1 waits forever.</summary>
    public float WaitTime;

    /// <summary>The wait condition; its argument tells whether an abort was requested.</summary>
    public Func<bool, bool>? WaitUntil;
    public string? AnimationTrigger;
}

/// <summary>Sits on the fetters until asked to dismount.</summary>
public sealed class PartnerCommandMount(string eventName = "ACTION_MOUNT") : PartnerCommand(eventName)
{
    /// <summary>Optional animations for sitting and for being shaken off.</summary>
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

/// <summary>Pulls the partner towards a target.</summary>
public sealed class PartnerCommandAbsorption(string eventName = "ACTION_ABSORPTION") : PartnerCommand(eventName)
{
    public GroupId? StartVoiceID;
}

/// <summary>A sequence of commands that run in order.</summary>
public sealed class PartnerCommandChain(string name)
{
    public string Name { get; } = name;
    public List<PartnerCommand> Commands { get; } = [];
    public PartnerCommand? CurrentCommand { get; set; }

    /// <summary>Asks the running command to stop.</summary>
    public bool RequestAbort { get; set; }

    /// <summary>True if the chain was cancelled or one of its commands failed.</summary>
    public bool IsEnded() => RequestAbort;
}
