namespace Game;

/// <summary>Keeps the partner on the fetters for a boss or a trap, until she is released or shaken off.</summary>
public sealed class PartnerActionMount : PartnerActionBase<PartnerCommandMount>
{
    public enum ActionState { Mounting, Mounted, ShakeDown }

    /// <summary>For this many seconds nothing interrupts her fall.</summary>
    const float CannotAbortTimeInShakeDown = 4;

    internal static readonly NameHash ParamShakeDownDeath = "FettersRestraintDeath";

    readonly PartnerSubActionMount _mount = new();
    LookAtSystem.Handle? _lookAt;
    float _shakeDownSeconds;
    bool _playsOtherMotion;

    public ActionState CurrentState { get; private set; }

    bool IsDead => !Partner.GameHealth.IsAlive();

    protected override void Begin()
    {
        _mount.MountTime = Command.MountTime;
        Partner.EnableFettersDeathMotion(true);
        _lookAt = Partner.LookAtSystem.SetLookAt("MountAction", Command.LookAtTarget, LookAtSystem.LayerName.Action);
        if (Fetters.IsMountedPartner) Command.OnMounted?.Invoke();
    }

    public override void Step()
    {
        if (Clock.Delta <= 0) return;
        if (CurrentState == ActionState.Mounting) StepMounting();
        else if (CurrentState == ActionState.Mounted) StepMounted();
        else StepShakeDown();
    }

    public override void Exit()
    {
        Partner.LookAtSystem.ResetLayer(_lookAt);
        _mount.Reset();
        ResetStatus();
    }

    void StepMounting()
    {
        if (IsDead && !Fetters.IsMountedPartner)
        {
            // She never reaches the seat, so she falls where she is.
            Partner.AbortStaggerMotion();
            LeaveFetters();
            Partner.ApplyDismountSettings();
            AbortAction(Command);
            return;
        }
        if (!_mount.UpdateAction()) return;
        Partner.EnableFettersDeathMotion(true);
        CurrentState = ActionState.Mounted;
        Command.OnMounted?.Invoke();
    }

    void StepMounted()
    {
        if (Command.ParamShakeDownMotion is { } shakeDown)
        {
            LeaveFetters();
            shakeDown.ApplyTo(Partner.Animator);
            CurrentState = ActionState.ShakeDown;
            Command.OnShakeDownStarted?.Invoke();
        }
        else if (HasAbortRequest() || Command.DismountFlag)
        {
            // She stays seated until the fetters have landed and let her get off.
            if (_playsOtherMotion) Partner.CancelActionMotion();
            AbortAction(Command);
        }
        else
        {
            SyncOtherMotion();
        }
    }

    void SyncOtherMotion()
    {
        if (Command.UseOtherMotion == _playsOtherMotion) return;
        _playsOtherMotion = Command.UseOtherMotion;
        if (_playsOtherMotion) Command.ParamOtherMotion?.ApplyTo(Partner.Animator);
        else Partner.CancelActionMotion();
    }

    void StepShakeDown()
    {
        if (IsDead)
        {
            Partner.Animator.SetTrigger(ParamShakeDownDeath);
            FinishAction(Command, true);
        }
        else if (Partner.IsIdleMotion(acceptInTransition: true))
        {
            Partner.ApplyDismountSettings();
            FinishAction(Command, true);
        }
        else if (_shakeDownSeconds >= CannotAbortTimeInShakeDown && HasAbortRequest())
        {
            if (!Partner.Animator.InTransition()) Partner.CancelActionMotion();
            Partner.ApplyDismountSettings();
            AbortAction(Command);
        }
        else if (Command.RequestedRemount)
        {
            Partner.CancelActionMotion();
            Partner.ApplyDismountSettings();
            ResetStatus();
        }
        else
        {
            _shakeDownSeconds += Clock.Delta;
        }
    }

    void LeaveFetters()
    {
        Partner.RemoveAllParentConstraints();
        Partner.EnableFettersDeathMotion(false);
    }

    void ResetStatus()
    {
        Command.ResetShakeDownParameter(Partner.Animator);
        _playsOtherMotion = false;
        _shakeDownSeconds = 0;
        CurrentState = ActionState.Mounting;
    }
}
