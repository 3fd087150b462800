using static Game.HandDevice;

namespace Game;

// Magnet: starting and ending a grab.
public sealed partial class HandDeviceControlAction
{
    /// <summary>Speed limit in m/s for an object that is released.</summary>
    const float MaxReleaseSpeed = 5;

    Routine? _vibrationLoopTimer, _soundLoopTimer;

    public Grabbable? GrabObject { get; private set; }

    /// <summary>Height in metres above the player's feet at which a grab breaks; 0 for no limit.</summary>
    public float MagnetHeightLimit { get; set; }

    public bool IsGrabbing(Grabbable? grabbable) => IsGrabbingAnything && (grabbable == null || grabbable == GrabObject);

    public void SetMagnetMoveUIActive(bool active) => Device._Model?._MagnetMoveUI?.SetBool("Active", active);

    /// <summary>Haptic cue for the held object entering a socket's trigger.</summary>
    public void VibrationThatEnteredFitGrabbableRange(Grabbable grabbable)
    {
        if (grabbable.IsEnabled && IsGrabbing(grabbable)) VibrateThenLoop(_VibrationSettings.EnteringFitGrabbableRange);
    }

    /// <summary>Ends the grab of the given object, or of any object when it is null.</summary>
    public void ForcedEndGrab(Grabbable? grabbable, bool resetPointer, bool isBreak, bool playSE, bool vibrate, bool forceResetPointer)
    {
        if (IsGrabbing(grabbable)) EndGrab(isBreak, resetPointer, playSE, vibrate);
        if (forceResetPointer) ChangePointer(IdlePointer);
    }

    /// <summary>Returns false when the grab is refused.</summary>
    bool BeginGrab(Grabbable grabbable)
    {
        if (!grabbable.IsEnabled || grabbable.IsBeingGrabbed)
        {
            Log.Info($"対象物が今掴めないので、掴む動作を止めた: {grabbable.Name}");
            return false;
        }
        if (IsOtherHandGrabbing) return false;

        LeavePointable();
        GrabObject = grabbable;
        grabbable.BeginGrab(Device);
        // An OnBeginGrab listener may have ended the grab already.
        if (GrabObject != grabbable) return true;

        SetMagnetMoveUIActive(true);
        VibrateThenLoop(_VibrationSettings.MagnetStart);
        Device.Play3D("SE_PLY_MAGNET_START", SELifeCycleType.SequentialStart);
        _soundLoopTimer = Timers.After(this, _VibrationSettings.MagnetStart.Duration,
            () => Device.Play3D("SE_PLY_MAGNET_LOOP", SELifeCycleType.SequentialLoop));
        ChangePointer(pointable: null);

        IsLevelUpMagnet = IsPartnerHoldingHand;
        BeginCarrying();
        CreateTether(grabbable, CurrentHitInfo.Hit);
        return true;
    }

    /// <summary>Plays one vibration, then the weak loop that lasts for the rest of the grab.</summary>
    void VibrateThenLoop(VibrationSetting first)
    {
        _vibrationLoopTimer?.Stop();
        Device.Vibrate(first, VibrateType.Ingame);
        _vibrationLoopTimer = Timers.After(this, first.Duration, () => Device.Vibrate(_VibrationSettings.MagnetLoop, VibrateType.Ingame));
    }

    /// <summary>Ends the grab. A break is an end the player didn't ask for; it has its own sound and vibration.</summary>
    void EndGrab(bool isBreak, bool resetPointer = true, bool playSE = true, bool vibrate = true)
    {
        var grabbable = GrabObject!;
        _vibrationLoopTimer?.Stop();
        _soundLoopTimer?.Stop();
        DestroyTether();
        RevertConstraints();
        var velocity = grabbable._Rigidbody.Velocity;
        if (IsTooHeavy) velocity.Y = MathF.Min(velocity.Y, 0);
        grabbable._Rigidbody.Velocity = velocity.ClampMagnitude(0, MaxReleaseSpeed);
        GrabObject = null;
        IsLevelUpMagnet = IsMagnetPullingByButton = false;
        grabbable.EndGrab();

        if (vibrate) Device.Vibrate(isBreak ? _VibrationSettings.MagnetBreak : _VibrationSettings.MagnetEnd, VibrateType.Ingame);
        else Device.StopVibrate();
        if (playSE) Device.Play3D(isBreak ? "SE_PLY_MAGNET_BREAK" : "SE_PLY_MAGNET_END", SELifeCycleType.SequentialEnd);
        else Device.StopSE();
        SetMagnetMoveUIActive(false);
        if (resetPointer) ChangePointer(_PointerEffectSetting.MagnetOff, _refreshPointer);
    }

    void ResetGrab()
    {
        if (IsGrabbingAnything) EndGrab(isBreak: true, resetPointer: false);
        ChangePointer(IdlePointer);
        _MagnetConnectionEffect.SetLevelUp(false);
    }
}
