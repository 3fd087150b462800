/*
 * Chooses the pointer effect that suits the hand's state and target, and swaps it in together with
 * its sounds. PointerFor decides in a fixed order: a grab comes first, then a held spirit, then
 * the kind of target, with IdlePointer as the usual fallback. The ChangePointer overload that
 * takes an effect does the swap. CurrentPointer is the state they share: its flags decide whether
 * an idle effect may replace it and whether the arm sound plays.
 */
namespace Game;

// Pointer: visual effects and sounds.
public sealed partial class HandDeviceControlAction
{
    /// <summary>The pointer effect shown while aiming at a triggerable.</summary>
    public enum PointerEffectType { Idle, AimCharger, AimGrabbable, AimWarpStone }

    /// <summary>All pointer effects. The arrays are indexed by spirit type.</summary>
    public sealed record PointerEffects
    {
        public HandDevicePointer? SpiritIdle, MagnetIdle, WarpStoneIdle, Disable;
        public HandDevicePointer? AimCharger, AimGrabbable, AimWarpStone;

        /// <summary>Shown while aiming at a charger whose element differs from the held spirit's.</summary>
        public HandDevicePointer? AimRepick;

        public HandDevicePointer?[]
            AbsorbSpirits = new HandDevicePointer?[3], Lv2Spirits = new HandDevicePointer?[3],
            ShootSpirits = new HandDevicePointer?[3], ShootLv2Spirits = new HandDevicePointer?[3];
        public HandDevicePointer? ReleaseSpirit, MagnetOn, MagnetOff;
    }

    /// <summary>Minimum seconds between the sounds of rate-limited pointers.</summary>
    const float ChangeSEInterval = 0.2f;

    public PointerEffects _PointerEffectSetting = new();

    Action _refreshPointer = null!;
    float _nextChangeSE;

    public HandDevicePointer? CurrentPointer { get; private set; }

    /// <summary>
    /// On a device with several functions, Spirit outranks Magnet and Magnet outranks WarpStone.
    /// </summary>
    public HandDevicePointer? IdlePointer =>
        Device.Has(HandDevice.Functions.Spirit) ? _PointerEffectSetting.SpiritIdle :
        Device.Has(HandDevice.Functions.Magnet) ? _PointerEffectSetting.MagnetIdle :
        Device.Has(HandDevice.Functions.WarpStone) ? _PointerEffectSetting.WarpStoneIdle : _PointerEffectSetting.Disable;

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
        // Null counts as idle here, so clearing the pointer can be refused too. A refused change
        // returns without calling onFinished.
        if (!forceOverwrite && CurrentPointer is { _CanOverwriteByIdle: false } && pointer is null or { _IsIdle: true }) return;

        // Must be read before CurrentPointer is replaced. Having no pointer counts as a closed
        // arm, so the first one that opens it can play the arm sound.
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
            // Rate-limited pointers share one timestamp: a sound at 10.0 s silences them until
            // 10.2 s, while other pointers neither check nor move it. The effect has already
            // switched by now, but this return also skips the arm sound below.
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
        if (IsGrabbingAnything) return _PointerEffectSetting.MagnetOn;
        if (HoldSpirit is { } spirit)
        {
            if (pointable is Charger other)
                return other.SpiritType == spirit.Type ? _PointerEffectSetting.AimCharger : _PointerEffectSetting.AimRepick;
            // Handing back the current pointer makes ChangePointer take its no-change path, so an
            // effect that idle may not overwrite stays on while the spirit is held.
            return CurrentPointer is { _CanOverwriteByIdle: false } ? CurrentPointer : IdlePointer;
        }
        switch (pointable)
        {
            // Comes before the type cases so that a device without control functions gets no
            // effect, whatever the target.
            case var _ when !Device.Has(HandDevice.ControlFunctionsMask):
                return null;
            case Grabbable when Device.Has(HandDevice.Functions.Magnet):
                return _PointerEffectSetting.AimGrabbable;
            case Charger when Device.Has(HandDevice.Functions.Spirit):
                return _PointerEffectSetting.AimCharger;
            // Must precede the Triggerable case, which would otherwise show the aiming effect for
            // a stone that this device cannot use.
            case WarpStone when !Device.Has(HandDevice.Functions.WarpStone):
                return IdlePointer;
            case Triggerable triggerable:
                return GetPointerByType(triggerable.PointerEffectType);
            // Grabbables and chargers get here only when the device lacks the matching function,
            // because the guarded cases above take the others.
            case null or Grabbable or Charger or WeaknessPointable:
                return IdlePointer;
            default:
                // A plain Pointable is expected here and goes idle silently; only a subclass that
                // no case handles is logged.
                if (pointable.GetType() != typeof(Pointable)) Log.Warning($"不明なタイプのPointableです: {pointable.GetType().Name}");
                return IdlePointer;
        }
    }
}
