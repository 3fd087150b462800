namespace Game;

public sealed partial class HandDeviceControlAction
{
    public Grabbable? GrabObject { get; set; }
    public bool IsMagnetPullingByButton { get; private set; }

    /// <summary>Metres above the player's feet at which a grab breaks; 0 for none.</summary>
    public float MagnetHeightLimit { get; set; }

    public override void OnPressingButton1() { if (IsGrabbingAnything) GrabPull(); }
    public override void OnPressingButton2() { if (IsGrabbingAnything) GrabPush(); }
    public override void OnUpButton1() => GrabPullRelease();

    public bool IsGrabbing(Grabbable? grabbable) => IsGrabbingAnything && (grabbable == null || grabbable == GrabObject);

    public void GrabPull() => IsMagnetPullingByButton = true;
    public void GrabPush() { }
    public void GrabPullRelease() => IsMagnetPullingByButton = false;

    public void ForcedEndGrab(Grabbable? grabbable, bool resetPointer, bool isBreak, bool playSE, bool vibrate, bool forceResetPointer)
    {
        if (!IsGrabbing(grabbable)) return;
        IsMagnetPullingByButton = false;
        GrabObject = null;
    }

    public void SetTetherUnbreakable(Grabbable grabbable) { }
    public void ApplyDefaultTetherParams(Grabbable grabbable) { }
    public void VibrationThatEnteredFitGrabbableRange(Grabbable grabbable) { }
    public void SetMagnetMoveUIActive(bool active) => Device._Model?._MagnetMoveUI?.SetBool("Active", active);

    void WakeMagnet() { }

    /// <summary>True when the object is in the magnet's hold now.</summary>
    bool BeginGrab(Grabbable grabbable)
    {
        GrabObject = grabbable;
        return true;
    }

    /// <summary>Each frame while something is held.</summary>
    void CarryObject() { }

    void ResetGrab() => ForcedEndGrab(null, false, true, true, true, true);
}
