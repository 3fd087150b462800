namespace Game;

// Shortcuts to the pointer, the spirits and the magnet of the control action. Grabbing works only while that is the current action.
public sealed partial class HandDevice
{
    public HandPointer Pointer => _ControlAction!.Pointer;
    public Magnet Magnet => _ControlAction!.Magnet;

    public Spirit? HoldSpirit => _ControlAction?.Spirits.HoldSpirit;
    public Grabbable? HoldGrabbable => _ControlAction?.Magnet.GrabObject;
    public bool IsMagnetPullingByButton => _ControlAction?.Magnet.IsMagnetPullingByButton == true;

    Magnet? ActiveMagnet => (CurrentAction as HandDeviceControlAction)?.Magnet;

    /// <summary>Whether the magnet holds the given object, or any object when it is null.</summary>
    public bool IsGrabbing(Grabbable? grabbable) => ActiveMagnet?.IsGrabbing(grabbable) == true;

    public void ForcedEndGrab(Grabbable? grabbable, bool playSE, bool vibrate, bool forceResetPointer) =>
        _ControlAction?.Magnet.ForcedEndGrab(grabbable, resetPointer: true, isBreak: true, playSE, vibrate, forceResetPointer);

    public void ForcedReleaseSpirit() => _ControlAction?.Spirits.ForcedReleaseSpirit(resetPointer: true);

    public void GrabPull() => ActiveMagnet?.GrabPull();
    public void GrabPush() => ActiveMagnet?.GrabPush();
    public void GrabPullRelease() => _ControlAction?.Magnet.GrabPullRelease();
    public void SetTetherUnbreakable(Grabbable grabbable) => ActiveMagnet?.SetTetherUnbreakable(grabbable);
    public void ResetDefaultTetherParams(Grabbable grabbable) => ActiveMagnet?.ApplyDefaultTetherParams(grabbable);
    public void OnEnteredFitGrabbableRange(Grabbable grabbable) => ActiveMagnet?.VibrationThatEnteredFitGrabbableRange(grabbable);

    public void SetMagnetMoveUIActive(bool active) => _ControlAction?.Magnet.SetMagnetMoveUIActive(active);
    public void SetMagnetHeightLimit(float limit) { if (_ControlAction != null) _ControlAction.Magnet.MagnetHeightLimit = limit; }
    public void AddIgnorePointerCollider(Collider collider) => _ControlAction?.Pointer.AddIgnorePointerRaycastCollider(collider);
    public void RemoveIgnorePointerCollider(Collider collider) => _ControlAction?.Pointer.RemoveIgnorePointerRaycastCollider(collider);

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
        if (_ControlAction != null) _ControlAction.Spirits.OnSpiritAbsorbed += listener;
    }

    public void RemoveSpiritAbsorbedListener(Action<Spirit.SpiritType, bool> listener)
    {
        if (_ControlAction != null) _ControlAction.Spirits.OnSpiritAbsorbed -= listener;
    }

    public void AddHoldSpiritChangedListener(Action listener)
    {
        if (_ControlAction != null) _ControlAction.Spirits.OnHoldSpiritChanged += listener;
    }

    public void RemoveHoldSpiritChangedListener(Action listener)
    {
        if (_ControlAction != null) _ControlAction.Spirits.OnHoldSpiritChanged -= listener;
    }

    /// <summary>False while a wall lies between the player's vertical axis and the tip.</summary>
    public bool IsDevicePositionValid(int layerMask) => !IsTipBlocked(layerMask, out _);

    internal bool IsTipBlocked(int layerMask, out RayHit obstacle)
    {
        var tip = _Tip.Position;
        var middle = Player.Instance.Transform.Position with { Y = tip.Y };
        return PhysicsUtils.LinecastNonAlloc(middle, tip, out obstacle, layerMask, QueryTriggers.Ignore);
    }
}
