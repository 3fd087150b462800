namespace Game;

// The three commands that put the partner on the fetters.
public sealed partial class Fetters
{
    public const string MountFettersCommandChainName = "TransportCommandChain";
    public const string OnFettersFromIdleSE = "SE_PTN_ON_FETTERS";
    public const float PartnerMountTime = 0.5f, PartnerDismountTime = 0.5f;

    // The requests that are waiting or running.
    (PartnerCommandTransport Command, PartnerCommandChain Chain)? _transport;
    PartnerCommandMount? _mount;
    PartnerCommandAbsorption? _absorption;

    /// <summary>Whether a transport or mount command is waiting or running.</summary>
    public bool IsFettersCommandExecuting => IsTransportRequested || _mount != null;

    /// <summary>True while an absorption has control of the fetters. What the player does with them has no effect until then.</summary>
    public bool IsBeingAbsorbed => _absorption != null;

    /// <summary>Set while they sink, because something has cut the tether, and wait to be caught again.</summary>
    public bool IsSinking { get; set; }

    bool IsTransportRequested => _transport != null;

    public void SetProceedDismountCheck(bool proceed) => _transport?.Command.ProceedDismountCheck = proceed;

    public void StartMount(Action? onActionStart)
    {
        RequestTransport(onActionStart);
        _floatingEvent?.Invoke();
        _Gravity.EnableGravitySettings();
    }

    /// <summary>Asks her to ride until the fetters have landed. Returns false if she was asked before, or her queue refuses.</summary>
    public bool RequestTransport(Action? onStart)
    {
        if (IsTransportRequested) return false;
        PushTransport(onStart);
        return IsTransportRequested;
    }

    /// <summary>
    /// Asks her to sit on the fetters until told otherwise. Returns null if they are held or a mount is already requested.
    /// </summary>
    public PartnerCommandChain? RequestMountCommand(string ownerName, bool acceptPhysics, Transform? lookAtTarget, Action? onMounted)
    {
        if (_Grab.IsBeingGrabbed) return null;
        if (_mount != null)
        {
            if (_mount.IsShakeDowned && _mount.OwnerName == ownerName) _mount.RequestRemount();
            return null;
        }

        var command = new PartnerCommandMount
        {
            Name = "Mount",
            OwnerName = ownerName,
            Priority = Partner.CommandPriority.MountFetters,
            MountTime = PartnerMountTime,
            LookAtTarget = lookAtTarget,
            ContinueTalk = true,
            OnStart = RestrictTalkToLooks,
            OnShakeDownStarted = OnShakenOff,
        };
        command.OnMounted += OnMounted + onMounted;
        command.OnEnd += _ => OnMountEnd(command);
        if (Partner.AI.TryPush("MountCommandChain", command) is not { } chain) return null;

        EnableMountActionSettings(acceptPhysics);
        _mount = command;
        return chain;
    }

    /// <summary>Draws the fetters, with her on them, towards a target. Returns null if her queue refuses.</summary>
    public PartnerCommandChain? RequestAbsorptionCommand(string ownerName, Action? onAbsorbed, Action? onCancelled,
        Transform target, float radius, float speed, float grabbedSpeed)
    {
        Partner.AI.RemoveFromCommandQueue(_transport?.Chain);
        var command = new PartnerCommandAbsorption
        {
            Name = "Absorption",
            OwnerName = ownerName,
            Priority = Partner.CommandPriority.MountFetters,
            Target = target,
            AbsorbRadius = radius,
            AbsorbSpeed = speed,
            GrabbedAbsorbSpeed = grabbedSpeed,
            OnStart = RestrictTalkToLooks,
            OnAbsorbed = onAbsorbed,
        };
        command.OnCancelled = () =>
        {
            if (command.EnableAbsorbedFlavor) Partner.KidnappingSystem.SendKidnappingFailedEvent();
            onCancelled?.Invoke();
            GiveBack(command);
        };
        // A command that ends before it has started is never cancelled.
        command.OnEnd = _ =>
        {
            GiveBack(command);
            if (!IsBeingAbsorbed) _Grab.SetIgnoreFitting(false);
            LetHerGetOff();
        };
        if (Partner.AI.TryPush("AbsorptionCommandChain", command) is not { } chain) return null;

        EnableAbsorptionSettings(command);
        return chain;
    }

    /// <summary>Called by the executors once she sits.</summary>
    public void OnMounted()
    {
        IsMountedPartner = true;
        _Grab.FitRotationYOffset = Transform.Euler.Y - Partner.Transform.Euler.Y;
        SoundManager.Instance.Play3D(OnFettersFromIdleSE, CenterTopLocator.Pose);
    }

    static void RestrictTalkToLooks() =>
        Partner.BackgroundTalkController.SetFunctionMask(PartnerTalkController.Functions.LookAt, invokeAction: false);

    void PushTransport(Action? onStart)
    {
        var command = new PartnerCommandTransport
        {
            Name = "Transport",
            OwnerName = Name,
            Priority = Partner.CommandPriority.MountFetters,
            ContinueTalk = true,
            ProceedDismountCheck = true,
            MountTime = PartnerMountTime,
            DismountTime = PartnerDismountTime,
            OnStart = RestrictTalkToLooks + onStart,
            OnMounted = OnTransportMounted,
            OnDismounted = OnTransportDismounted,
        };
        // A command that a reset has dropped may still end later, by which time another one may be held.
        command.OnEnd = isSucceeded =>
        {
            if (command == _transport?.Command) OnTransportEnd(isSucceeded);
        };
        if (Partner.AI.TryPush(MountFettersCommandChainName, command) is not { } chain) return;
        _transport = (command, chain);
        _PartnerMountCollider.Object.SetActive(true);
    }

    /// <summary>
    /// Only a transport lets her get off. Whoever has seated her, she gets one as soon as nobody carries, pulls or holds her.
    /// </summary>
    void LetHerGetOff()
    {
        if (IsMountedPartner && !IsFettersCommandExecuting && !IsBeingAbsorbed && !_Grab.IsBeingGrabbed && Partner.GameHealth.IsAlive())
            RequestTransport(null);
    }

    void EnableMountActionSettings(bool acceptPhysics)
    {
        SetEnableKinematic(!acceptPhysics);
        AcceptPhysics = acceptPhysics;
        TakeOverFromTransport();
    }

    void EnableAbsorptionSettings(PartnerCommandAbsorption command)
    {
        TakeOverFromTransport();
        _absorption = command;
        _Grab.SetIgnoreFitting(true);
    }

    void TakeOverFromTransport() => _transport?.Command.CanAbortDontDismount = true;

    void OnTransportMounted()
    {
        OnMounted();
        DisableSuppression();
        Player.Instance.ResetDefaultTetherParams(_Grab);
    }

    void OnTransportDismounted() => IsMountedPartner = false;

    /// <summary>A transport that fails leaves her mounted.</summary>
    void OnTransportEnd(bool isSucceeded)
    {
        if (isSucceeded) IsMountedPartner = false;
        _PartnerMountCollider.Object.SetActive(false);
        _Gravity.DisableGravitySettings();
        Rigidbody.Freeze = _defaultConstraints;
        _transport = null;
        if (isSucceeded) DismountEvent?.Invoke();
    }

    void OnShakenOff() => IsMountedPartner = false;

    void OnMountEnd(PartnerCommandMount command)
    {
        if (command != _mount) return;
        if (AcceptPhysics) DisablePhysicsEffect();
        _mount = null;
        LetHerGetOff();
    }

    /// <summary>Returns the fetters to a player who has grabbed them during the absorption.</summary>
    void GiveBack(PartnerCommandAbsorption command)
    {
        if (command != _absorption) return;
        _absorption = null;
        if (_Grab.IsBeingGrabbed) OnBeginGrab();
    }

    void DropRequests()
    {
        var waitingTransport = _transport?.Chain;
        if (IsMountedPartner || IsTransportRequested) OnTransportEnd(IsMountedPartner);
        if (waitingTransport != null) Partner.AI.RemoveFromCommandQueue(waitingTransport);
        _mount?.OnEnd?.Invoke(true);
    }
}
