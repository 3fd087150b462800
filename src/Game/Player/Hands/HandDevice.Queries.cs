/*
 * Gives other code one place to query and command a hand, whose optional actions may be missing.
 * Most members forward to an action and fall back to null, false, 0 or no effect without it. Calls
 * through _ControlAction arrive even while another action is current, whereas those through
 * BusyControl arrive only while a control action is the current one. Locomotion settings use the
 * free-move and warp actions, which SetOn starts and stops as MoveMode changes.
 */
namespace Game;

// What others ask of a hand without knowing what it is busy with.
public sealed partial class HandDevice
{
    public PlayerOptions.MoveMode _MoveMode;

    /// <summary>
    /// Null means either that nothing is held or that the hand has no control action.
    /// </summary>
    public Spirit? HoldSpirit => _ControlAction?.HoldSpirit;
    public Grabbable? HoldGrabbable => _ControlAction?.GrabObject;
    public bool IsMagnetPullingByButton => _ControlAction?.IsMagnetPullingByButton == true;
    public bool HasHPGauge => _HPGauge != null;

    public PlayerOptions.MoveMode MoveMode
    {
        get => _MoveMode;
        set
        {
            _MoveMode = value;
            SetOn(_FreeMoveAction, value == PlayerOptions.MoveMode.FreeMove);
            SetOn(_WarpAction, value == PlayerOptions.MoveMode.WarpMove);
        }
    }

    public PlayerOptions.ForwardDirection MoveForwardDirection
    {
        // A missing action also reads as 0, so callers can't tell it from an action whose setting
        // has that value.
        get => _FreeMoveAction?.ForwardDirection ?? 0;
        set { if (_FreeMoveAction != null) _FreeMoveAction.ForwardDirection = value; }
    }

    public PlayerOptions.MoveSpeed MoveSpeed
    {
        get => _FreeMoveAction?.MoveSpeed ?? 0;
        set { if (_FreeMoveAction != null) _FreeMoveAction.MoveSpeed = value; }
    }

    public float MoveTurnSpeed
    {
        get => _FreeMoveAction?.SmoothTurnSpeed ?? 0;
        set { if (_FreeMoveAction != null) _FreeMoveAction.SmoothTurnSpeed = value; }
    }

    public bool EnableSnapEffect
    {
        get => _FreeMoveAction?.SnapEffect ?? false;
        set { if (_FreeMoveAction != null) _FreeMoveAction.SnapEffect = value; }
    }

    public PlayerOptions.TurnMode MoveTurnMode
    {
        get => _FreeMoveAction?.TurnMode ?? 0;
        set
        {
            if (_FreeMoveAction == null) return;
            _FreeMoveAction.TurnMode = value;
            // Also wakes the free-move action in WarpMove mode, so that the hand can turn there;
            // assigning MoveMode later decides anew.
            SetOn(_FreeMoveAction, true);
        }
    }

    /// <summary>
    /// The order of the tests matters: in FreeMove mode, IsMoveStrafeController is true only with a
    /// non-null action, which makes the ! valid.
    /// </summary>
    bool IsFreeMoving => _MoveMode == PlayerOptions.MoveMode.FreeMove && IsMoveStrafeController && _FreeMoveAction!.IsMoving;

    public bool IsMoveStrafeController => _MoveMode switch
    {
        PlayerOptions.MoveMode.FreeMove => _FreeMoveAction?.ControlType == HandDeviceFreeMoveAction.ControlTypes.Strafe,
        PlayerOptions.MoveMode.WarpMove => _WarpAction != null,
        _ => false,
    };

    /// <summary>
    /// Doesn't look at _MoveMode, so IsTurning can be true in warp mode too.
    /// </summary>
    public bool IsMoveTurnController => _FreeMoveAction?.ControlType == HandDeviceFreeMoveAction.ControlTypes.Turn;
    /// <summary>
    /// In a mode other than WarpMove and FreeMove this is false, because IsFreeMoving checks the
    /// mode itself.
    /// </summary>
    public bool IsMoving => _MoveMode == PlayerOptions.MoveMode.WarpMove ? _WarpAction?.IsMoving == true : IsFreeMoving;
    public bool IsTurning => IsMoveTurnController && _FreeMoveAction!.IsTurning;
    public Vector3 DeltaMovement => IsFreeMoving ? _FreeMoveAction!.DeltaMovement : Vector3.Zero;

    /// <summary>The left hand walks and the right one turns, or the other way round.</summary>
    public void SetControlType(PlayerOptions.InputMode mode) => _FreeMoveAction?.SetControlType(
        _AttachHand == Const.LeftOrRight.Left == (mode == PlayerOptions.InputMode.Normal)
            ? HandDeviceFreeMoveAction.ControlTypes.Strafe
            : HandDeviceFreeMoveAction.ControlTypes.Turn);

    public void SetDisableWarpMode() => MoveMode = PlayerOptions.MoveMode.FreeMove;

    /// <summary>
    /// Passes true for the effect, unlike Reset, which reattaches the gauge with showEffect false.
    /// </summary>
    public void DetachHPGauge(bool detach) => _HPGauge?.SetDetach(detach, true);

    /// <summary>
    /// The second and third arguments are fixed to true here; callers choose only the other ones.
    /// SetEventMode passes null as the grabbable.
    /// </summary>
    public void ForcedEndGrab(Grabbable? grabbable, bool playSE, bool vibrate, bool forceResetPointer) =>
        _ControlAction?.ForcedEndGrab(grabbable, true, true, playSE, vibrate, forceResetPointer);

    public void ForcedReleaseSpirit() => _ControlAction?.ForcedReleaseSpirit(true);

    /// <summary>
    /// Ignored while the hand is warping, holding hands or idle, since BusyControl is null then.
    /// </summary>
    public void GrabPull() => BusyControl?.GrabPull();
    public void GrabPush() => BusyControl?.GrabPush();
    /// <summary>
    /// Goes to _ControlAction directly, so that a release still arrives when the control action has
    /// stopped being current after the pull began.
    /// </summary>
    public void GrabPullRelease() => _ControlAction?.GrabPullRelease();
    public void SetTetherUnbreakable(Grabbable grabbable) => BusyControl?.SetTetherUnbreakable(grabbable);
    public void ResetDefaultTetherParams(Grabbable grabbable) => BusyControl?.ApplyDefaultTetherParams(grabbable);
    public void OnEnteredFitGrabbableRange(Grabbable grabbable) => BusyControl?.VibrationThatEnteredFitGrabbableRange(grabbable);

    public void SetMagnetMoveUIActive(bool active) => _ControlAction?.SetMagnetMoveUIActive(active);
    /// <summary>
    /// A limit set without a control action is lost, not kept for later.
    /// </summary>
    public void SetMagnetHeightLimit(float limit) { if (_ControlAction != null) _ControlAction.MagnetHeightLimit = limit; }
    public void AddIgnorePointerCollider(Collider collider) => _ControlAction?.AddIgnorePointerRaycastCollider(collider);
    public void RemoveIgnorePointerCollider(Collider collider) => _ControlAction?.RemoveIgnorePointerRaycastCollider(collider);

    /// <summary>
    /// Without a control action the listener is dropped, not queued. Removal needs an equal
    /// delegate, so a caller that passes a lambda must keep a reference to it.
    /// </summary>
    public void AddHandleDownTriggeredListener(Action listener) { if (_ControlAction != null) _ControlAction.OnHandleDownTriggered += listener; }
    public void RemoveHandleDownTriggeredListener(Action listener) { if (_ControlAction != null) _ControlAction.OnHandleDownTriggered -= listener; }
    public void AddSpiritAbsorbedListener(Action<Spirit.SpiritType, bool> listener) { if (_ControlAction != null) _ControlAction.OnSpiritAbsorbed += listener; }
    public void RemoveSpiritAbsorbedListener(Action<Spirit.SpiritType, bool> listener) { if (_ControlAction != null) _ControlAction.OnSpiritAbsorbed -= listener; }
    public void AddHoldSpiritChangedListener(Action listener) { if (_ControlAction != null) _ControlAction.OnHoldSpiritChanged += listener; }
    public void RemoveHoldSpiritChangedListener(Action listener) { if (_ControlAction != null) _ControlAction.OnHoldSpiritChanged -= listener; }

    /// <summary>Whether the magnet holds that object or, with none named, any.</summary>
    public bool IsGrabbing(Grabbable? grabbable) => BusyControl?.IsGrabbing(grabbable) == true;

    /// <summary>
    /// Being the current action isn't enough: the hand-holding action must also report IsHolding.
    /// </summary>
    public bool IsHoldingHand() => CurrentAction is HandDeviceHoldHandAction { IsHolding: true };
    /// <summary>
    /// Needs the join action to be enabled, but not to be the current one.
    /// </summary>
    public bool ContainsJoinHandBounds() => _JoinHandAction is { Enabled: true } join && join.ContainsPartnerHandBounds();

    /// <summary>False while the tip is in or behind a wall, seen from the player's middle at the same height.</summary>
    public bool IsDevicePositionValid(int layerMask)
    {
        var tip = _Tip.Position;
        // Taking the tip's height makes the cast horizontal: for a player at (0, 0, 0) and a tip
        // at (0.4, 1.2, 0.3) it starts at (0, 1.2, 0). Triggers are ignored, so only solid
        // colliders in layerMask can block it.
        var middle = Player.Instance.Transform.Position with { Y = tip.Y };
        return !PhysicsUtils.LinecastNonAlloc(middle, tip, out _, layerMask, QueryTriggers.Ignore);
    }

    /// <summary>
    /// Null when there is no current action or it is of another type, which turns the calls made
    /// through it into no-ops.
    /// </summary>
    HandDeviceControlAction? BusyControl => CurrentAction as HandDeviceControlAction;

    /// <summary>
    /// Keeps the object active around both calls: it is activated before EnableAction and
    /// deactivated only after DisableAction. A null action is skipped, so callers needn't check.
    /// </summary>
    static void SetOn(HandDeviceAction? action, bool on)
    {
        if (action == null) return;
        if (on) action.Object.SetActive(true);
        if (on) action.EnableAction();
        else action.DisableAction();
        if (!on) action.Object.SetActive(false);
    }
}
