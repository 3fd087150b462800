namespace Game;

/// <summary>Mounts the fetters and stays on them until asked to dismount or shaken off.</summary>
public sealed class PartnerCommandMount : PartnerCommand
{
    public const string EventName = "ACTION_MOUNT";

    public float MountTime;
    public Action? OnMounted;
    public Transform? LookAtTarget;

    /// <summary>Plays <see cref="ParamOtherMotion"/> instead of the riding loop.</summary>
    public bool UseOtherMotion;
    public AnimatorParameter? ParamOtherMotion;

    public AnimatorParameter? ParamShakeDownMotion;
    public Action? OnShakeDownStarted;
    public bool RequestedRemount, DismountFlag;

    public PartnerCommandMount(string eventName = EventName) : base(eventName)
    {
        OnMounted += () => RequestedRemount = false;
        OnEnd += _ => RequestedRemount = false;
    }

    public bool IsShakeDowned => ParamShakeDownMotion != null;

    public void RequestShakeDown(AnimatorParameter parameter) => ParamShakeDownMotion = parameter;
    public void RequestRemount() => RequestedRemount = true;
    public void RequestDismount() => DismountFlag = true;

    public void SetAnimTrigger(AnimatorParameter? parameter)
    {
        if (parameter == null) return;
        ParamOtherMotion = parameter;
        UseOtherMotion = true;
    }

    public void ReturnToIdle()
    {
        UseOtherMotion = false;
        ParamOtherMotion = null;
    }

    public void ResetShakeDownParameter(Animator animator)
    {
        ParamShakeDownMotion?.ClearValue(animator);
        ParamShakeDownMotion = null;
    }
}

/// <summary>Rides the fetters while the player carries them, and dismounts once they have landed.</summary>
public sealed class PartnerCommandTransport(string eventName = PartnerCommandTransport.EventName) : PartnerCommand(eventName)
{
    public const string EventName = "ACTION_TRANSPORT";

    public float MountTime, DismountTime;
    public Action? OnMounted, OnDismounted;

    /// <summary>An abort ends the command with her still mounted.</summary>
    public bool CanAbortDontDismount;

    /// <summary>A dismount that found no free spot is retried every few seconds.</summary>
    public bool ProceedDismountCheck;

    /// <summary>An abort ends the command at once.</summary>
    public bool ForceAbortFlag;

    public void ForceAbort()
    {
        ForceAbortFlag = true;
        Partner.Instance.AbortStaggerMotion();
        Partner.Instance.ForceResetMountSettings();
    }
}

/// <summary>Draws the fetters, with her on them, towards a target until the player pulls them free.</summary>
public sealed class PartnerCommandAbsorption(string eventName = PartnerCommandAbsorption.EventName) : PartnerCommand(eventName)
{
    public const string EventName = "ACTION_ABSORPTION";

    public Transform? Target;

    /// <summary>She counts as absorbed within this many metres of the target.</summary>
    public float AbsorbRadius;

    /// <summary>In m/s: unopposed, and while the player pulls against it.</summary>
    public float AbsorbSpeed, GrabbedAbsorbSpeed;

    public Action? OnAbsorbed, OnCancelled;
    public AnimatorParameter? ParamFettersSuck;
    public GroupId? StartVoiceID, AbsorbingVoiceID, CancelVoiceID;

    /// <summary>She comments on her rescue.</summary>
    public bool EnableAbsorbedFlavor = true;
}
