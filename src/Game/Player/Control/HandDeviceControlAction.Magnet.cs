using static Game.HandDevice;

namespace Game;

// What the magnet takes, holds and lets go.
public sealed partial class HandDeviceControlAction
{
    /// <summary>What leaves the hand is not thrown faster than this.</summary>
    const float FastestRelease = 5;

    Routine? _pulse, _hum;

    public Grabbable? GrabObject { get; private set; }

    /// <summary>Metres above the player's feet at which a grab breaks; 0 for none.</summary>
    public float MagnetHeightLimit { get; set; }

    public bool IsGrabbing(Grabbable? grabbable) => IsGrabbingAnything && (grabbable == null || grabbable == GrabObject);

    public void SetMagnetMoveUIActive(bool active) => Device._Model?._MagnetMoveUI?.SetBool("Active", active);

    /// <summary>What is held has come to a place where it fits in.</summary>
    public void VibrationThatEnteredFitGrabbableRange(Grabbable grabbable)
    {
        if (grabbable.IsEnabled && IsGrabbing(grabbable)) Pulse(_VibrationSettings.EnteringFitGrabbableRange);
    }

    /// <summary>Ends the hold, of whatever it is or only if it is that object.</summary>
    public void ForcedEndGrab(Grabbable? grabbable, bool resetPointer, bool isBreak, bool playSE, bool vibrate, bool forceResetPointer)
    {
        if (IsGrabbing(grabbable)) LetGo(isBreak, resetPointer, playSE, vibrate);
        if (forceResetPointer) ChangePointer(IdlePointer);
    }

    /// <summary>True when the object is in the magnet's hold now.</summary>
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
        // Whoever heard of it may have taken it away again.
        if (GrabObject != grabbable) return true;

        SetMagnetMoveUIActive(true);
        Pulse(_VibrationSettings.MagnetStart);
        Device.Play3D("SE_PLY_MAGNET_START", SELifeCycleType.SequentialStart);
        _hum = Timers.After(this, _VibrationSettings.MagnetStart.Duration, () => Device.Play3D("SE_PLY_MAGNET_LOOP", SELifeCycleType.SequentialLoop));
        ChangePointer(pointable: null);

        IsLevelUpMagnet = IsPartnerHelping;
        BeginCarrying();
        Tie(grabbable, CurrentHitInfo.Hit);
        return true;
    }

    /// <summary>One pulse, and then the quiet one that lasts as long as something is held.</summary>
    void Pulse(VibrationSetting first)
    {
        _pulse?.Stop();
        Device.Vibrate(first, VibrateType.Ingame);
        _pulse = Timers.After(this, first.Duration, () => Device.Vibrate(_VibrationSettings.MagnetLoop, VibrateType.Ingame));
    }

    /// <summary>The player lets go or, in a break, loses it.</summary>
    void LetGo(bool isBreak, bool resetPointer = true, bool playSE = true, bool vibrate = true)
    {
        var it = GrabObject!;
        _pulse?.Stop();
        _hum?.Stop();
        Untie();
        RevertConstraints();
        var speed = it._Rigidbody.Velocity;
        if (IsTooHeavy) speed.Y = MathF.Min(speed.Y, 0);
        it._Rigidbody.Velocity = speed.ClampMagnitude(0, FastestRelease);
        GrabObject = null;
        IsLevelUpMagnet = IsMagnetPullingByButton = false;
        it.EndGrab();

        if (vibrate) Device.Vibrate(isBreak ? _VibrationSettings.MagnetBreak : _VibrationSettings.MagnetEnd, VibrateType.Ingame);
        else Device.StopVibrate();
        if (playSE) Device.Play3D(isBreak ? "SE_PLY_MAGNET_BREAK" : "SE_PLY_MAGNET_END", SELifeCycleType.SequentialEnd);
        else Device.StopSE();
        SetMagnetMoveUIActive(false);
        if (resetPointer) ChangePointer(_PointerEffectSetting.MagnetOff, _showTarget);
    }

    void ResetGrab()
    {
        if (IsGrabbingAnything) LetGo(isBreak: true, resetPointer: false);
        ChangePointer(IdlePointer);
        _MagnetConnectionEffect.SetLevelUp(false);
    }
}
