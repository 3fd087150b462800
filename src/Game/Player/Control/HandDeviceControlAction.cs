using static Game.HandDevice;

namespace Game;

/// <summary>What a hand does with its device: it points, and a press of the trigger takes, shoots, grabs or sets off.</summary>
public sealed partial class HandDeviceControlAction : HandDeviceAction
{
    /// <summary>The pulses of its deeds.</summary>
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

    /// <summary>After a press of the trigger that did something.</summary>
    public event Action? OnHandleDownTriggered;

    bool IsGrabbingAnything => GrabObject != null;

    public override bool IsLock() => IsGrabbingAnything;
    public override void OnDownIndexTrigger() => _isTriggerDown = true;
    public override void OnUpIndexTrigger() => _isTriggerUp = true;
    public override CanHoldDeviceState GetCanHoldDeviceState() =>
        HoldSpirit != null || IsGrabbingAnything ? CanHoldDeviceState.NoPutDown : 0;

    /// <summary>The hand turns to something else. It keeps its spirit.</summary>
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
        _showTarget = () => ChangePointer(CurrentPointable.Alive());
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
        if (!isHandled) Point();
        CarrySpirit();
    }

    /// <summary>True when the press did something.</summary>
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
        LetGo(isBreak: false);
        return true;
    }
}
