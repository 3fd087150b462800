namespace Game;

// What others ask of the hand's magnet, spirit and pointer.
public sealed partial class HandDevice
{
    public Spirit? HoldSpirit => _ControlAction?.HoldSpirit;
    public Grabbable? HoldGrabbable => _ControlAction?.GrabObject;
    public bool IsMagnetPullingByButton => _ControlAction?.IsMagnetPullingByButton == true;

    HandDeviceControlAction? BusyControl => CurrentAction as HandDeviceControlAction;

    /// <summary>Whether the magnet holds that object or, with none named, any.</summary>
    public bool IsGrabbing(Grabbable? grabbable) => BusyControl?.IsGrabbing(grabbable) == true;

    public void ForcedEndGrab(Grabbable? grabbable, bool playSE, bool vibrate, bool forceResetPointer) =>
        _ControlAction?.ForcedEndGrab(grabbable, resetPointer: true, isBreak: true, playSE, vibrate, forceResetPointer);

    public void ForcedReleaseSpirit() => _ControlAction?.ForcedReleaseSpirit(true);

    public void GrabPull() => BusyControl?.GrabPull();
    public void GrabPush() => BusyControl?.GrabPush();
    public void GrabPullRelease() => _ControlAction?.GrabPullRelease();
    public void SetTetherUnbreakable(Grabbable grabbable) => BusyControl?.SetTetherUnbreakable(grabbable);
    public void ResetDefaultTetherParams(Grabbable grabbable) => BusyControl?.ApplyDefaultTetherParams(grabbable);
    public void OnEnteredFitGrabbableRange(Grabbable grabbable) => BusyControl?.VibrationThatEnteredFitGrabbableRange(grabbable);

    public void SetMagnetMoveUIActive(bool active) => _ControlAction?.SetMagnetMoveUIActive(active);
    public void SetMagnetHeightLimit(float limit) { if (_ControlAction != null) _ControlAction.MagnetHeightLimit = limit; }
    public void AddIgnorePointerCollider(Collider collider) => _ControlAction?.AddIgnorePointerRaycastCollider(collider);
    public void RemoveIgnorePointerCollider(Collider collider) => _ControlAction?.RemoveIgnorePointerRaycastCollider(collider);

    public void AddHandleDownTriggeredListener(Action listener) { if (_ControlAction != null) _ControlAction.OnHandleDownTriggered += listener; }
    public void RemoveHandleDownTriggeredListener(Action listener) { if (_ControlAction != null) _ControlAction.OnHandleDownTriggered -= listener; }
    public void AddSpiritAbsorbedListener(Action<Spirit.SpiritType, bool> listener) { if (_ControlAction != null) _ControlAction.OnSpiritAbsorbed += listener; }
    public void RemoveSpiritAbsorbedListener(Action<Spirit.SpiritType, bool> listener) { if (_ControlAction != null) _ControlAction.OnSpiritAbsorbed -= listener; }
    public void AddHoldSpiritChangedListener(Action listener) { if (_ControlAction != null) _ControlAction.OnHoldSpiritChanged += listener; }
    public void RemoveHoldSpiritChangedListener(Action listener) { if (_ControlAction != null) _ControlAction.OnHoldSpiritChanged -= listener; }

    /// <summary>False while the tip is in or behind a wall, seen from the player's middle at the same height.</summary>
    public bool IsDevicePositionValid(int layerMask)
    {
        var tip = _Tip.Position;
        var middle = Player.Instance.Transform.Position with { Y = tip.Y };
        return !PhysicsUtils.LinecastNonAlloc(middle, tip, out _, layerMask, QueryTriggers.Ignore);
    }
}
