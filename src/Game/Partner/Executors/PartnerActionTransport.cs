namespace Game;

/// <summary>Mounts the fetters, rides while they are carried, and gets off where they land.</summary>
public sealed class PartnerActionTransport : PartnerActionBase<PartnerCommandTransport>
{
    /// <summary>Wait is riding on landed fetters, where she may not or cannot get off.</summary>
    public enum EventState { Mount, Floating, Dismount, Wait }

    const float DismountCheckInterval = 5;

    readonly PartnerSubActionMount _mount = new();
    readonly PartnerSubActionDismount _dismount = new();
    LookAtSystem.Handle? _lookAt;
    float _waitedSeconds;

    public EventState CurrentState { get; private set; }

    bool IsSeated => CurrentState != EventState.Mount && _dismount.IsReady;

    protected override void Begin()
    {
        CurrentState = EventState.Mount;
        _waitedSeconds = 0;
        _mount.MountTime = Command.MountTime;
        Partner.EnableFettersDeathMotion(true);
        _lookAt = Partner.LookAtSystem.SetLookAt("TransportAction", PlayerLookPoint, LookAtSystem.LayerName.LowPriority);
    }

    public override void Step()
    {
        if (Clock.Delta <= 0 || TryAbort()) return;
        switch (CurrentState)
        {
            case EventState.Mount: StepMount(); break;
            case EventState.Floating: StepFloating(); break;
            case EventState.Dismount: StepDismount(); break;
            case EventState.Wait: StepWait(); break;
        }
    }

    public override void Exit()
    {
        Partner.LookAtSystem.ResetLayer(_lookAt);
        _mount.Reset();
        _dismount.Reset();
    }

    /// <summary>Unless it is forced, an abort or her death waits until she sits.</summary>
    bool TryAbort()
    {
        if (HasAbortRequest() && Command.ForceAbortFlag)
        {
            Partner.EnableFettersDeathMotion(false);
            Command.OnDismounted?.Invoke();
        }
        else if (IsSeated && (HasAbortRequest() && Command.CanAbortDontDismount || !Partner.GameHealth.IsAlive()))
        {
            Partner.AbortStaggerMotion();
            Partner.EnableFettersDeathMotion(true);
        }
        else
        {
            return false;
        }
        AbortAction(Command);
        return true;
    }

    void StepMount()
    {
        if (!_mount.UpdateAction()) return;
        Command.OnMounted?.Invoke();
        CurrentState = EventState.Floating;
        Partner.Animator.ResetTrigger(Partner.ParamActionCancelHash);
    }

    void StepFloating()
    {
        if (!Fetters.IsLanded()) return;
        CurrentState = Fetters.MayDismount ? EventState.Dismount : EventState.Wait;
        if (Fetters.MayDismount) Partner.AbortStaggerMotion();
    }

    void StepDismount()
    {
        var result = _dismount.UpdateAction(Command.DismountTime);
        Partner.EnableFettersDeathMotion(result is PartnerSubActionDismount.Result.Failed or PartnerSubActionDismount.Result.Remount);
        switch (result)
        {
            case PartnerSubActionDismount.Result.Succeed:
                Command.OnDismounted?.Invoke();
                FinishAction(Command, true);
                break;
            case PartnerSubActionDismount.Result.Remount:
                CurrentState = EventState.Mount;
                Command.OnDismounted?.Invoke();
                break;
            case PartnerSubActionDismount.Result.Failed:
                CurrentState = EventState.Wait;
                break;
        }
    }

    void StepWait()
    {
        // The interval is for a blocked landing spot. A rider who was kept seated gets off as soon as she may.
        _waitedSeconds = Fetters.MayDismount ? _waitedSeconds + Clock.Delta : DismountCheckInterval;
        if (!Fetters.IsLanded() || Command.ProceedDismountCheck && Fetters.MayDismount && _waitedSeconds >= DismountCheckInterval)
        {
            CurrentState = EventState.Floating;
            _waitedSeconds = 0;
        }
        else if (Fetters.PlaceState == FettersPlace.Constraint.DismountForward && !Fetters.Grabbable.IsEnabled)
        {
            CurrentState = EventState.Floating;
        }
    }
}
