/*
 * Chooses the look of the hand pointer and swaps it, together with its sounds. A target passes
 * through ChangePointer to PointerFor, which picks a HandDevicePointer from _PointerEffectSetting
 * by what is held, what is aimed at and which functions the device has. The other ChangePointer
 * overload then turns the old look off and the new one on. CurrentPointer is the state they share:
 * it decides whether an idle look may take over. The spirit code calls that second overload
 * directly with its own looks.
 */
namespace Game;

// What the pointer shows and sounds like.
public sealed partial class HandDeviceControlAction
{
    /// <summary>What the pointer shows when it meets something that can be set off.</summary>
    public enum PointerEffectType { Idle, AimCharger, AimGrabbable, AimWarpStone }

    /// <summary>All looks of the pointer. Those in lists go by the element.</summary>
    public sealed record PointerEffects
    {
        public HandDevicePointer? SpiritIdle, MagnetIdle, WarpStoneIdle, Disable;
        public HandDevicePointer? AimCharger, AimGrabbable, AimWarpStone;

        /// <summary>Aims at a charger of another element than that of the held spirit.</summary>
        public HandDevicePointer? AimRepick;

        /// <summary>
        /// Indexed by (int)SpiritType, so those values must stay within 0 to 2. A fourth element
        /// needs longer arrays here and longer sound lists in the spirit code.
        /// </summary>
        public HandDevicePointer?[]
            AbsorbSpirits = new HandDevicePointer?[3], Lv2Spirits = new HandDevicePointer?[3],
            ShootSpirits = new HandDevicePointer?[3], ShootLv2Spirits = new HandDevicePointer?[3];
        public HandDevicePointer? ReleaseSpirit, MagnetOn, MagnetOff;
    }

    /// <summary>Seconds between two sounds of pointers that may be left out.</summary>
    const float ChangeSEInterval = 0.2f;

    public PointerEffects _PointerEffectSetting = new();

    Action _showTarget = null!;
    /// <summary>
    /// Clock time before which looks with ReduceSEFrequency change silently; one limit shared
    /// between them.
    /// </summary>
    float _nextChangeSE;

    public HandDevicePointer? CurrentPointer { get; private set; }

    /// <summary>
    /// Spirit outranks Magnet, and Magnet outranks WarpStone: a device with the first two shows
    /// SpiritIdle.
    /// </summary>
    public HandDevicePointer? IdlePointer =>
        Device.Has(HandDevice.Functions.Spirit) ? _PointerEffectSetting.SpiritIdle :
        Device.Has(HandDevice.Functions.Magnet) ? _PointerEffectSetting.MagnetIdle :
        Device.Has(HandDevice.Functions.WarpStone) ? _PointerEffectSetting.WarpStoneIdle : _PointerEffectSetting.Disable;

    /// <summary>Shows what a press of the trigger would do there.</summary>
    public void ChangePointer(Pointable? pointable) => ChangePointer(PointerFor(pointable));

    /// <summary>Shows another look, unless it is idle and the current one has more to say.</summary>
    public void ChangePointer(HandDevicePointer? pointer, Action? onFinished = null, bool forceOverwrite = false)
    {
        if (pointer == CurrentPointer)
        {
            // Nothing restarts when the look is already shown, but the caller's follow-up still
            // has to run.
            onFinished?.Invoke();
            return;
        }
        // Null counts as idle here. A refused change drops onFinished without calling it.
        if (!forceOverwrite && CurrentPointer is { _CanOverwriteByIdle: false } && pointer is null or { _IsIdle: true }) return;

        // Read before the swap, because CurrentPointer is replaced below. Having no pointer counts
        // as a closed arm.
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
            // After a sound at 10.0 the next one waits until 10.2. A change at 10.1 still shows
            // its look, but leaves here and so skips the arm sound below as well.
            if (pointer.ReduceSEFrequency && Clock.Now < _nextChangeSE) return;
            if (pointer.ReduceSEFrequency) _nextChangeSE = Clock.Now + ChangeSEInterval;
            Device.Play3D(pointer.ChangeSEID, HandDevice.SELifeCycleType.Discrete);
        }
        if (wasClosed && pointer.IsArmOpenOnPlay) Device.Play3D("SE_PLY_POINT_GUN_GIMMICK", HandDevice.SELifeCycleType.Discrete);
    }

    public HandDevicePointer? GetPointerByType(PointerEffectType type)
    {
        switch (type)
        {
            case PointerEffectType.Idle: return IdlePointer;
            case PointerEffectType.AimCharger: return _PointerEffectSetting.AimCharger;
            case PointerEffectType.AimGrabbable: return _PointerEffectSetting.AimGrabbable;
            case PointerEffectType.AimWarpStone: return _PointerEffectSetting.AimWarpStone;
            default:
                Log.Warning($"未対応のポインタ種類: {type}");
                return IdlePointer;
        }
    }

    HandDevicePointer? PointerFor(Pointable? pointable)
    {
        // What the hand holds outranks the target: a grab first, then a spirit, then the
        // pointable.
        if (IsGrabbingAnything) return _PointerEffectSetting.MagnetOn;
        if (HoldSpirit is { } spirit)
        {
            if (pointable is Charger other) return other.SpiritType == spirit.Type ? _PointerEffectSetting.AimCharger : _PointerEffectSetting.AimRepick;
            // Returning the current look makes ChangePointer stop at its equality check, so a look
            // that idle may not replace stays on.
            return CurrentPointer is { _CanOverwriteByIdle: false } ? CurrentPointer : IdlePointer;
        }
        switch (pointable)
        {
            // Tested first, so that a device failing this check gets no look, whatever the target.
            case var _ when !Device.Has(HandDevice.ControlFunctionsMask):
                return null;
            case Grabbable when Device.Has(HandDevice.Functions.Magnet):
                return _PointerEffectSetting.AimGrabbable;
            case Charger when Device.Has(HandDevice.Functions.Spirit):
                return _PointerEffectSetting.AimCharger;
            // Must precede the Triggerable case, or a stone could show its aiming look on a device
            // that can't use it.
            case WarpStone when !Device.Has(HandDevice.Functions.WarpStone):
                return IdlePointer;
            case Triggerable triggerable:
                return GetPointerByType(triggerable.PointerEffectType);
            // A Grabbable or Charger gets this far only when the device lacks the matching
            // function.
            case null or Grabbable or Charger or WeaknessPointable:
                return IdlePointer;
            default:
                if (pointable.GetType() != typeof(Pointable)) Log.Warning($"不明なタイプのPointableです: {pointable.GetType().Name}");
                return IdlePointer;
        }
    }
}
