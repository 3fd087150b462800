using static Game.HandDevice;

namespace Game;

/// <summary>Grabs an object and carries it on an elastic tether until the trigger is released or the tether breaks.</summary>
public sealed class Magnet
{
    /// <summary>Speed limit in m/s for an object that is released.</summary>
    const float MaxReleaseSpeed = 5;

    readonly HandDeviceControlAction _action;
    readonly MagnetTether _tether;
    readonly MagnetSteering _steering;
    readonly HeavyObjectLimit _heavyLimit;

    Routine? _vibrationLoopTimer, _soundLoopTimer;

    public Magnet(HandDeviceControlAction action)
    {
        _action = action;
        _tether = new MagnetTether(action, onBroke: () => EndGrab(isBreak: true));
        _steering = new MagnetSteering(action, _tether);
        _heavyLimit = new HeavyObjectLimit(action, _tether);
    }

    public Grabbable? GrabObject { get; private set; }
    public bool IsHolding => GrabObject != null;

    /// <summary>True while the partner holds the player's hand, which lets the magnet carry heavy objects.</summary>
    public bool IsLevelUpMagnet { get; private set; }
    public bool IsMagnetPullingByButton { get; private set; }

    /// <summary>The held object needs the partner's help, so it doesn't move along with the player.</summary>
    public bool IsTooHeavy => GrabObject is { IsLv2Grabbable: true } && !IsLevelUpMagnet;

    /// <summary>The held object is too heavy to follow the hand any higher.</summary>
    public bool IsHeldDown { get; private set; }

    /// <summary>The partner rides on the held object, her fetters.</summary>
    public bool CarriesPartner => Partner.Instance.Fetters is { IsMountedPartner: true } fetters && fetters.Grabbable == GrabObject;

    /// <summary>The space that the held object takes up.</summary>
    public Bounds HeldBounds => _tether.Held.Bounds;

    /// <summary>How far the held object reaches below the point at which it was caught.</summary>
    public float HangMetres => _tether.GrabPoint.Y - _tether.Held.Bounds.Min.Y;

    /// <summary>Height in metres above the player's feet at which a grab breaks; 0 for no limit.</summary>
    public float MagnetHeightLimit { get; set; }

    /// <summary>The place above which the held object hangs, or to which it is gliding.</summary>
    public DropTarget? DropTarget => IsHolding ? _steering.DropTarget : null;

    static bool IsPartnerHoldingHand => Partner.Instance.IsHoldingHand;

    HandDevice Device => _action.Device;
    Grabbable.TetherParams CurrentTetherParams => IsLevelUpMagnet ? GrabObject!._Lv2TetherOnGrabParams : GrabObject!._TetherOnGrabParams;

    public bool IsGrabbing(Grabbable? grabbable) => IsHolding && (grabbable == null || grabbable == GrabObject);

    public void GrabPull()
    {
        IsMagnetPullingByButton = true;
        _steering.MoveByButton(-Device.Transform.Forward);
    }

    public void GrabPush() => _steering.MoveByButton(Device.Transform.Forward);
    public void GrabPullRelease() => IsMagnetPullingByButton = false;

    public void SetMagnetMoveUIActive(bool active) => Device._Model?._MagnetMoveUI?.SetBool("Active", active);

    /// <summary>Haptic cue for the held object entering a socket's trigger.</summary>
    public void VibrationThatEnteredFitGrabbableRange(Grabbable grabbable)
    {
        if (grabbable.IsEnabled && IsGrabbing(grabbable)) VibrateThenLoop(_action._VibrationSettings.EnteringFitGrabbableRange);
    }

    /// <summary>Removes the tether's break limits until <see cref="ApplyDefaultTetherParams"/> is called.</summary>
    public void SetTetherUnbreakable(Grabbable grabbable)
    {
        if (IsGrabbing(grabbable)) _tether.SetUnbreakable(true);
    }

    public void ApplyDefaultTetherParams(Grabbable grabbable)
    {
        if (!IsGrabbing(grabbable)) return;
        _tether.SetUnbreakable(false);
        _tether.Apply(grabbable._TetherOnGrabParams);
    }

    /// <summary>Ends the grab of the given object, or of any object when it is null.</summary>
    public void ForcedEndGrab(Grabbable? grabbable, bool resetPointer, bool isBreak, bool playSE, bool vibrate, bool forceResetPointer)
    {
        if (IsGrabbing(grabbable)) EndGrab(isBreak, resetPointer, playSE, vibrate);
        if (forceResetPointer) _action.Pointer.ChangePointer(_action.Pointer.IdlePointer);
    }

    /// <summary>Called for each contact of the held object. The normal points towards the object.</summary>
    internal void OnHeldObjectContact(Vector3 normal) => _tether.OnHeldObjectContact(normal);

    /// <summary>Returns false when the grab is refused.</summary>
    internal bool Grab(Grabbable grabbable)
    {
        if (!grabbable.IsEnabled || grabbable.IsBeingGrabbed)
        {
            Log.Info($"対象物が今掴めないので、掴む動作を止めた: {grabbable.Name}");
            return false;
        }
        var pointer = _action.Pointer;
        if (pointer.IsOtherHandGrabbing) return false;

        pointer.LeavePointable();
        GrabObject = grabbable;
        grabbable.BeginGrab(Device);
        // An OnBeginGrab listener may have ended the grab already.
        if (GrabObject != grabbable) return true;

        SetMagnetMoveUIActive(true);
        VibrateThenLoop(_action._VibrationSettings.MagnetStart);
        Device.Play3D("SE_PLY_MAGNET_START", SELifeCycleType.SequentialStart);
        _soundLoopTimer = Timers.After(_action, _action._VibrationSettings.MagnetStart.Duration,
            () => Device.Play3D("SE_PLY_MAGNET_LOOP", SELifeCycleType.SequentialLoop));
        pointer.ChangePointer(pointable: null);

        IsLevelUpMagnet = IsPartnerHoldingHand;
        _steering.Begin();
        _tether.Create(grabbable, CurrentTetherParams, pointer.CurrentHitInfo.Hit);
        _tether.ShowLevel(IsLevelUpMagnet);
        _heavyLimit.Begin(grabbable);
        return true;
    }

    /// <summary>Returns false when nothing was held.</summary>
    internal bool Release()
    {
        if (!IsHolding) return false;
        EndGrab(isBreak: false);
        return true;
    }

    internal void Reset()
    {
        if (IsHolding) EndGrab(isBreak: true, resetPointer: false);
        _action.Pointer.ChangePointer(_action.Pointer.IdlePointer);
        _tether.ShowLevel(false);
    }

    internal void Carry()
    {
        _steering.Step(CurrentTetherParams.MagnetFollowSpeed);
        _tether.UpdateVisuals();
    }

    internal void PhysicsStep()
    {
        if (IsPartnerHoldingHand != IsLevelUpMagnet && !ChangeLevel()) return;

        _tether.LimitCatchUpSpeed();
        var heldDown = IsTooHeavy ? _heavyLimit.Apply() : null;
        if (!IsTooHeavy) _heavyLimit.Revert();
        IsHeldDown = heldDown != null;
        _tether.Yield(heldDown, IsTooHeavy);
    }

    internal void LateStep()
    {
        if (MagnetHeightLimit > 0 && GrabObject!.Transform.Position.Y > Player.Instance.Transform.Position.Y + MagnetHeightLimit)
            EndGrab(isBreak: true);
        else
            _steering.RecordHandMotion();
    }

    /// <summary>
    /// Levels the magnet up when the partner takes the player's hand. When she lets go, breaks the grab and returns false, except that
    /// it keeps her fetters, which she lets go to mount.
    /// </summary>
    bool ChangeLevel()
    {
        if (GrabObject == Partner.Instance.Fetters.Grabbable)
        {
            IsLevelUpMagnet = IsPartnerHoldingHand;
            _tether.ShowLevel(IsLevelUpMagnet);
            return true;
        }
        if (IsLevelUpMagnet)
        {
            EndGrab(isBreak: true);
            return false;
        }
        IsLevelUpMagnet = true;
        _tether.Apply(CurrentTetherParams);
        _tether.ShowLevel(true);
        return true;
    }

    /// <summary>Plays one vibration, then the weak loop that lasts for the rest of the grab.</summary>
    void VibrateThenLoop(VibrationSetting first)
    {
        _vibrationLoopTimer?.Stop();
        Device.Vibrate(first, VibrateType.Ingame);
        _vibrationLoopTimer = Timers.After(_action, first.Duration,
            () => Device.Vibrate(_action._VibrationSettings.MagnetLoop, VibrateType.Ingame));
    }

    /// <summary>Ends the grab. A break is an end the player didn't ask for; it has its own sound and vibration.</summary>
    void EndGrab(bool isBreak, bool resetPointer = true, bool playSE = true, bool vibrate = true)
    {
        var grabbable = GrabObject!;
        var settings = _action._VibrationSettings;
        _vibrationLoopTimer?.Stop();
        _soundLoopTimer?.Stop();
        var velocity = grabbable._Rigidbody.Velocity;
        if (IsTooHeavy) velocity.Y = MathF.Min(velocity.Y, 0);
        velocity = _steering.LimitToDropTarget(velocity);
        _tether.Destroy();
        _heavyLimit.Revert();
        grabbable._Rigidbody.Velocity = velocity.ClampMagnitude(0, MaxReleaseSpeed);
        GrabObject = null;
        IsLevelUpMagnet = IsMagnetPullingByButton = IsHeldDown = false;
        grabbable.EndGrab();

        if (vibrate) Device.Vibrate(isBreak ? settings.MagnetBreak : settings.MagnetEnd, VibrateType.Ingame);
        else Device.StopVibrate();
        if (playSE) Device.Play3D(isBreak ? "SE_PLY_MAGNET_BREAK" : "SE_PLY_MAGNET_END", SELifeCycleType.SequentialEnd);
        else Device.StopSE();
        SetMagnetMoveUIActive(false);
        var pointer = _action.Pointer;
        if (resetPointer) pointer.ChangePointer(_action._PointerEffectSetting.MagnetOff, pointer.RefreshPointer);
    }
}
