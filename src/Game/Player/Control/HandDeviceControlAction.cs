using static Game.HandDevice;

namespace Game;

/// <summary>The device's main action: aims the pointer, and on a trigger press absorbs, shoots, grabs or activates.</summary>
public sealed partial class HandDeviceControlAction : HandDeviceAction
{
    /// <summary>Haptic presets.</summary>
    public sealed record VibrationSettings
    {
        public VibrationSetting
            SpiritAbsorb = new(0.1f, 0.5f, 0.2f, Delay: 0.45f),
            SpiritShoot = new(0.1f, 1, 0.2f),
            MagnetStart = new(0.1f, 1, 0.5f),
            MagnetLoop = new(0.1f, 0.25f),
            MagnetEnd = new(0.1f, 0.5f, 0.2f),
            MagnetBreak = new(0.1f, 1, 0.2f),
            EnteringFitGrabbableRange = new(0.1f, 0.75f, 0.2f);
    }

    public VibrationSettings _VibrationSettings = new();

    Player _player = null!;
    bool _isTriggerDown, _isTriggerUp;

    /// <summary>Raised after a trigger press that had an effect.</summary>
    public event Action? OnHandleDownTriggered;

    bool IsGrabbingAnything => GrabObject != null;

    public override bool IsLock() => IsGrabbingAnything;
    public override void OnDownIndexTrigger() => _isTriggerDown = true;
    public override void OnUpIndexTrigger() => _isTriggerUp = true;
    public override CanHoldDeviceState GetCanHoldDeviceState() =>
        HoldSpirit != null || IsGrabbingAnything ? CanHoldDeviceState.NoPutDown : 0;

    /// <summary>Ends any grab but keeps the held spirit.</summary>
    public override void DisableAction()
    {
        if (GameManager.IsQuitting) return;
        _AimLineRenderer.Length = 0;
        Reset(releaseSpirit: false, endGrab: true);
    }

    public override void Reset() => Reset(releaseSpirit: true, endGrab: true);

    public void Reset(bool releaseSpirit, bool endGrab)
    {
        if (releaseSpirit)
        {
            ForcedReleaseSpirit(resetPointer: false);
            ChangePointer(IdlePointer, forceOverwrite: true);
        }
        if (endGrab) ResetGrab();
        LeavePointable();
    }

    protected override void Wake()
    {
        _refreshPointer = () => ChangePointer(CurrentPointable.Alive());
        _AimLineRenderer.Length = 0;
    }

    protected override void Start()
    {
        _player = Player.Instance;
        ChangePointer(pointable: null);
    }

    protected override void Step()
    {
        if (IsPaused) return;

        var isHandled = false;
        if (_isTriggerDown)
        {
            _isTriggerDown = false;
            isHandled = Device.IsHoldingDevice && HandleDownTriggerAction();
            if (isHandled) OnHandleDownTriggered?.Invoke();
        }
        if (_isTriggerUp)
        {
            _isTriggerUp = false;
            isHandled |= HandleUpTriggerAction();
        }
        if (IsGrabbingAnything)
        {
            CarryObject();
            return;
        }
        if (!isHandled) UpdatePointer();
        CarrySpirit();
    }

    /// <summary>Returns true when the press had an effect.</summary>
    bool HandleDownTriggerAction()
    {
        if (IsGrabbingAnything) return false;
        if (HoldSpirit != null) return UseSpirit();

        switch (CurrentPointable.Alive())
        {
            case Grabbable grabbable:
                return Device.Has(Functions.Magnet) && BeginGrab(grabbable);
            case Charger charger:
                return Device.Has(Functions.Spirit) && AbsorbSpirit(charger);
            case WarpStone when !Device.Has(Functions.WarpStone):
            case null or WeaknessPointable:
                return false;
            case Triggerable triggerable:
                triggerable.Activate();
                return true;
            case var other:
                if (other.GetType() != typeof(Pointable)) Log.Warning($"未対応 [{other.GetType().Name} ({other.Name})]");
                return false;
        }
    }

    bool HandleUpTriggerAction()
    {
        if (!IsGrabbingAnything) return false;
        EndGrab(isBreak: false);
        return true;
    }
}
