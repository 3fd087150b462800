namespace Game;

/// <summary>Puts the partner into event mode as soon as she is idle.</summary>
public sealed class EventModeOn : FsmAction
{
    const string ChainName = "EventMode";

    /// <summary>Sent when a more urgent command wants her. The receiver is expected to run <see cref="EventModeOff"/>.</summary>
    [Names(Named.OthersEvent)] public string? CallEvent;
    public EventTarget? EventTarget;

    /// <summary>If false, finding her busy on entry sends <see cref="StartFailedEvent"/>.</summary>
    public bool WaitReady = true;
    [Names(Named.Event)] public string? StartFailedEvent;
    public Var<int> HighPriority;

    static bool IsPartnerIdle => Partner.Instance.IsIdle();

    public override void Enter()
    {
        if (WaitReady) return;
        if (IsPartnerIdle)
        {
            Push();
            return;
        }
        Log.Warning("既に別のコマンドが実行されています。");
        if (!Send(StartFailedEvent)) Log.Warning("コマンドを実行できませんでした。");
    }

    public override void Step()
    {
        if (IsPartnerIdle) Push();
    }

    void Push()
    {
        Partner.Instance.AI.PushChain(ChainName, new PartnerCommandEvent
        {
            Name = Owner.Name,
            Priority = HighPriority.Or(Partner.CommandPriority.EventAction),
            CanCancel = true,
            ContinueTalk = true,
            CancelEvent = () => Send(CallEvent, EventTarget),
        });
        Finish();
    }
}

/// <summary>Takes the partner out of event mode.</summary>
public sealed class EventModeOff : FsmAction
{
    public bool WaitIdleMotion = true;

    public override void Step()
    {
        var partner = Partner.Instance;
        if (WaitIdleMotion)
        {
            if (!partner.IsIdleMotion(acceptInTransition: false)) return;
            partner.Animator.ResetTrigger(Partner.ParamActionCancelHash);
        }
        partner.RequestDisableEventMode();
        // An event command that has not started yet would begin after its scene is over, and never end.
        if (!partner.IsActiveEventMode && partner.AI.CommandQueue.FirstOrDefault(c => c.FirstCommand is PartnerCommandEvent) is { } waiting)
            partner.AI.RemoveFromCommandQueue(waiting);
        Finish();
    }
}

/// <summary>From here on, nothing but <see cref="EventModeOff"/> ends the running event mode.</summary>
public sealed class DontCancelActionInEventMode : InstantAction
{
    protected override void Run() => Partner.Instance.ClearEventModeCancelSettings();
}

/// <summary>Tests whether the partner is in event mode or, optionally, operating a gimmick.</summary>
public sealed class CheckPartnerGimmickOperating : InstantAction
{
    public bool FromLocomotion = true;
    [Names(Named.Event)] public string? TrueEvent, FalseEvent;

    protected override void Run() =>
        Send(FromLocomotion && Partner.Instance.IsGimmickOperating || Partner.Instance.IsActiveEventMode ? TrueEvent : FalseEvent);
}

/// <summary>Suspends the partner's own behaviour while she operates a gimmick.</summary>
public sealed class SetPartnerGimmickControlSettings : InstantAction
{
    public bool EnableSettings = true;

    protected override void Run()
    {
        var partner = Partner.Instance;
        var isFree = !EnableSettings;
        partner.SetEnableJoinCure(isFree);
        partner.SetEnableNoOperationEvents(isFree);
        partner.ThreatController.SetEnableThreatAction(isFree);
        partner.BackgroundTalkController.SetEnableGimmickControlSettings(EnableSettings);
        partner.SetGimmickOperating(EnableSettings);
    }
}

/// <summary>Stores the priority of the partner's running chain, or -1 if there is none.</summary>
public sealed class GetPartnerActionPriority : InstantAction
{
    public Var<int> StorePriority;

    protected override void Run() => StorePriority.Value = Partner.Instance.AI.CurrentChain?.Priority ?? -1;
}
