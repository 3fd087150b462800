namespace Game;

// Forwards magnet, spirit and pointer calls to the control action.
public sealed partial class HandDevice
{
    public Spirit? HoldSpirit => _ControlAction?.HoldSpirit;
    public Grabbable? HoldGrabbable => _ControlAction?.GrabObject;
    public bool IsMagnetPullingByButton => _ControlAction?.IsMagnetPullingByButton == true;

    HandDeviceControlAction? ActiveControlAction => CurrentAction as HandDeviceControlAction;

    /// <summary>Whether the magnet holds the given object, or any object when it is null.</summary>
    public bool IsGrabbing(Grabbable? grabbable) => ActiveControlAction?.IsGrabbing(grabbable) == true;

    public void ForcedEndGrab(Grabbable? grabbable, bool playSE, bool vibrate, bool forceResetPointer) =>
        _ControlAction?.ForcedEndGrab(grabbable, resetPointer: true, isBreak: true, playSE, vibrate, forceResetPointer);

    public void ForcedReleaseSpirit() => _ControlAction?.ForcedReleaseSpirit(resetPointer: true);

    public void GrabPull() => ActiveControlAction?.GrabPull();
    public void GrabPush() => ActiveControlAction?.GrabPush();
    public void GrabPullRelease() => _ControlAction?.GrabPullRelease();
    public void SetTetherUnbreakable(Grabbable grabbable) => ActiveControlAction?.SetTetherUnbreakable(grabbable);
    public void ResetDefaultTetherParams(Grabbable grabbable) => ActiveControlAction?.ApplyDefaultTetherParams(grabbable);
    public void OnEnteredFitGrabbableRange(Grabbable grabbable) => ActiveControlAction?.VibrationThatEnteredFitGrabbableRange(grabbable);

    public void SetMagnetMoveUIActive(bool active) => _ControlAction?.SetMagnetMoveUIActive(active);
    public void SetMagnetHeightLimit(float limit) { if (_ControlAction != null) _ControlAction.MagnetHeightLimit = limit; }
    public void AddIgnorePointerCollider(Collider collider) => _ControlAction?.AddIgnorePointerRaycastCollider(collider);
    public void RemoveIgnorePointerCollider(Collider collider) => _ControlAction?.RemoveIgnorePointerRaycastCollider(collider);

    public void AddHandleDownTriggeredListener(Action listener)
    {
        if (_ControlAction != null) _ControlAction.OnHandleDownTriggered += listener;
    }

    public void RemoveHandleDownTriggeredListener(Action listener)
    {
        if (_ControlAction != null) _ControlAction.OnHandleDownTriggered -= listener;
    }

    public void AddSpiritAbsorbedListener(Action<Spirit.SpiritType, bool> listener)
    {
        if (_ControlAction != null) _ControlAction.OnSpiritAbsorbed += listener;
    }

    public void RemoveSpiritAbsorbedListener(Action<Spirit.SpiritType, bool> listener)
    {
        if (_ControlAction != null) _ControlAction.OnSpiritAbsorbed -= listener;
    }

    public void AddHoldSpiritChangedListener(Action listener)
    {
        if (_ControlAction != null) _ControlAction.OnHoldSpiritChanged += listener;
    }

    public void RemoveHoldSpiritChangedListener(Action listener)
    {
        if (_ControlAction != null) _ControlAction.OnHoldSpiritChanged -= listener;
    }

    /// <summary>False while a wall lies between the player's vertical axis and the tip.</summary>
    public bool IsDevicePositionValid(int layerMask)
    {
        var tip = _Tip.Position;
        var middle = Player.Instance.Transform.Position with { Y = tip.Y };
        return !PhysicsUtils.LinecastNonAlloc(middle, tip, out _, layerMask, QueryTriggers.Ignore);
    }
}
