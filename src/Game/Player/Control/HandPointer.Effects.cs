/*
 * Picks the timeline effect that suits what the hand aims at, holds and is able to do, and swaps
 * it in with its sounds. PointerFor maps a target to an effect, and ChangePointer then compares
 * that with CurrentPointer, the state that decides whether a switch happens at all. An effect
 * meant to be brief, such as the one after a grab, is started with RefreshPointer as its callback,
 * so the choice is made anew when its timeline stops.
 */
namespace Game;

// Visual effects and sounds.
public sealed partial class HandPointer
{
    /// <summary>Minimum seconds between the sounds of rate-limited pointers.</summary>
    const float ChangeSEInterval = 0.2f;

    float _nextChangeSE;

    /// <summary>
    /// Stays set after the timeline has stopped, so aiming on at the same kind of target doesn't
    /// replay the effect.
    /// </summary>
    public HandDevicePointer? CurrentPointer { get; private set; }

    /// <summary>Shows the effect for the current target. Passed as a callback to effects that should give way to it.</summary>
    internal Action RefreshPointer { get; }

    HandDeviceControlAction.PointerEffects Effects => _action._PointerEffectSetting;

    /// <summary>
    /// The first function found wins: a device with both Spirit and Magnet shows SpiritIdle.
    /// </summary>
    public HandDevicePointer? IdlePointer =>
        Device.Has(HandDevice.Functions.Spirit) ? Effects.SpiritIdle :
        Device.Has(HandDevice.Functions.Magnet) ? Effects.MagnetIdle :
        Device.Has(HandDevice.Functions.WarpStone) ? Effects.WarpStoneIdle : Effects.Disable;

    /// <summary>Shows the pointer effect that fits the target.</summary>
    public void ChangePointer(Pointable? pointable) => ChangePointer(PointerFor(pointable));

    /// <summary>Switches the pointer effect. An idle effect replaces the current one only if that allows it, or when forced.</summary>
    public void ChangePointer(HandDevicePointer? pointer, Action? onFinished = null, bool forceOverwrite = false)
    {
        if (pointer == CurrentPointer)
        {
            onFinished?.Invoke();
            return;
        }
        // Null counts as idle here. A refused switch also drops onFinished without calling it.
        if (!forceOverwrite && CurrentPointer is { _CanOverwriteByIdle: false } && pointer is null or { _IsIdle: true }) return;

        // Must be read before CurrentPointer changes. No previous effect counts as a closed arm.
        var wasClosed = CurrentPointer?.IsArmCloseOnStop ?? true;
        CurrentPointer?.SetEnablePointer(false);
        CurrentPointer = pointer;
        if (pointer == null)
        {
            onFinished?.Invoke();
            return;
        }
        pointer.SetEnablePointer(true, onFinished);
        if (!string.IsNullOrEmpty(pointer.ChangeSEID))
        {
            // A sound at 10.0 s blocks others until 10.2 s; one skipped at 10.1 s doesn't extend
            // that. The return also skips the arm's sound below.
            if (pointer.ReduceSEFrequency && Clock.Now < _nextChangeSE) return;
            if (pointer.ReduceSEFrequency) _nextChangeSE = Clock.Now + ChangeSEInterval;
            Device.Play3D(pointer.ChangeSEID, HandDevice.SELifeCycleType.Discrete);
        }
        if (wasClosed && pointer.IsArmOpenOnPlay) Device.Play3D("SE_PLY_POINT_GUN_GIMMICK", HandDevice.SELifeCycleType.Discrete);
    }

    public HandDevicePointer? GetPointerByType(HandDeviceControlAction.PointerEffectType type)
    {
        switch (type)
        {
            case HandDeviceControlAction.PointerEffectType.Idle: return IdlePointer;
            case HandDeviceControlAction.PointerEffectType.AimCharger: return Effects.AimCharger;
            case HandDeviceControlAction.PointerEffectType.AimGrabbable: return Effects.AimGrabbable;
            case HandDeviceControlAction.PointerEffectType.AimWarpStone: return Effects.AimWarpStone;
            default:
                Log.Warning($"未対応のポインタ種類: {type}");
                return IdlePointer;
        }
    }

    HandDevicePointer? PointerFor(Pointable? pointable)
    {
        if (_action.Magnet.IsHolding) return Effects.MagnetOn;
        if (_action.Spirits.HoldSpirit is { } spirit)
        {
            if (pointable is Charger other)
                return other.SpiritType == spirit.Type ? Effects.AimCharger : Effects.AimRepick;
            // Returning the current effect makes ChangePointer see no change.
            return CurrentPointer is { _CanOverwriteByIdle: false } ? CurrentPointer : IdlePointer;
        }
        switch (pointable)
        {
            case var _ when !Device.Has(HandDevice.ControlFunctionsMask):
                return null;
            case Grabbable when Device.Has(HandDevice.Functions.Magnet):
                return Effects.AimGrabbable;
            case Charger when Device.Has(HandDevice.Functions.Spirit):
                return Effects.AimCharger;
            // Must precede the Triggerable case, which handles a warp stone that the device can
            // use.
            case WarpStone when !Device.Has(HandDevice.Functions.WarpStone):
                return IdlePointer;
            case Triggerable triggerable:
                // Update calls ChangePointer again when CanActivate flips, so the effect follows
                // it while the target stays the same.
                return triggerable.CanActivate ? GetPointerByType(triggerable.PointerEffectType) : IdlePointer;
            case null or Grabbable or Charger or WeaknessPointable:
                return IdlePointer;
            default:
                // A plain Pointable is expected and gets the idle effect silently; only unlisted
                // subclasses are logged.
                if (pointable.GetType() != typeof(Pointable)) Log.Warning($"不明なタイプのPointableです: {pointable.GetType().Name}");
                return IdlePointer;
        }
    }
}
