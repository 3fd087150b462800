namespace Game;

/// <summary>The player's tool in one hand. Reads its controller, chooses the current action and routes input to it.</summary>
public sealed partial class HandDevice : Component
{
    public Const.LeftOrRight _AttachHand;

    /// <summary>Origin and direction of the pointer.</summary>
    public Transform _Tip = null!;

    /// <summary>
    /// The shown hand with everything attached to it, and its tip. With mouse and keys it is beside the body, while the device itself is
    /// at the eyes, so that nothing can be between the two lines of sight.
    /// </summary>
    public Transform _Shown = null!, _ShownTip = null!;
    public SoundAgent _SoundAgent = null!;
    public HandDeviceModelBase? _Model;
    public PlayerHand? _PlayerHand;
    public HPGauge? _HPGauge;

    public HandDeviceControlAction? _ControlAction;
    public HandDeviceWarpAction? _WarpAction;
    public HandDeviceFreeMoveAction? _FreeMoveAction;
    public HandDeviceHoldHandAction? _HoldHandAction;
    public HandDeviceJoinHandAction? _JoinHandAction;

    /// <summary>Aiming a warp and using the device are mutually exclusive.</summary>
    public bool _ExclusiveWarpAndControl;

    bool _eventMode;

    public HandDeviceAction? CurrentAction { get; private set; }
    public HandDevice[] OtherHandDevices { get; private set; } = [];

    public bool HasHPGauge => _HPGauge != null;

    HandDeviceAction?[] Actions => field ??= [_ControlAction, _WarpAction, _FreeMoveAction, _HoldHandAction, _JoinHandAction];

    public bool IsHoldingHand() => CurrentAction is HandDeviceHoldHandAction { IsHolding: true };
    public bool ContainsJoinHandBounds() => _JoinHandAction is { Enabled: true } join && join.ContainsPartnerHandBounds();
    public void DetachHPGauge(bool detach) => _HPGauge?.SetDetach(detach, true);

    /// <summary>Where a part of the shown hand would be if the hand were drawn at the device's own pose.</summary>
    public Pose PoseBeforeEyes(Transform shownPart) => Transform.PoseToWorld(_Shown.PoseToLocal(shownPart.Pose));

    public void SetOtherHandDevices(HandDevice[] others) => OtherHandDevices = others;

    /// <summary>Event mode (cut-scenes) disables the device's tools and locomotion.</summary>
    public void SetEventMode(bool on)
    {
        if (_eventMode == on) return;
        _eventMode = on;
        ForcedReleaseSpirit();
        ForcedEndGrab(null, playSE: true, vibrate: true, forceResetPointer: false);
    }

    /// <summary>Restores the state for the start of a map.</summary>
    public void Reset()
    {
        _eventMode = false;
        ResetFunctionMask();
        ResetHolding();
        _HPGauge?.SetDetach(false, showEffect: false);
        foreach (var action in Actions) action?.Reset();
        SetCurrentAction(null);
        _Model?.ResetAnimator();
    }

    protected override void Wake()
    {
        foreach (var action in Actions) action?.SetDevice(this);
        if (_JoinHandAction != null) _JoinHandAction.Hand = _AttachHand;
        RecordUIParents();
        _ControlAction?.Object.SetActive(false);
        _HoldHandAction?.Object.SetActive(false);
        _JoinHandAction?.Object.SetActive(false);
        EffectiveFunctionMask = _allowedMask = _FunctionMask;
    }

    protected override void Start() => UpdateHandDeviceModel();

    void SetCurrentAction(HandDeviceAction? action)
    {
        var old = CurrentAction;
        CurrentAction = null;
        SetActionActive(old, false);
        CurrentAction = action;
        SetActionActive(action, true);
    }

    static void SetActionActive(HandDeviceAction? action, bool on)
    {
        if (action == null) return;
        if (on)
        {
            action.Object.SetActive(true);
            action.EnableAction();
        }
        else
        {
            action.DisableAction();
            action.Object.SetActive(false);
        }
    }
}
