using static Game.HandDeviceAction;

namespace Game;

public sealed partial class HandDevice
{
    public RenderableCollectionRoot?[] _RenderableCollectionRoots = [];

    /// <summary>What hangs on the device, and where it hangs while the device is put down.</summary>
    public SceneObject[] _HandDeviceUIRoots = [];
    public Transform? _InactiveParent;

    public GroupId _HoldDeviceSEId = "SE_PLY_DEVICE_HOLD", _PutDownDeviceSEId = "SE_PLY_DEVICE_PUTDOWN";

    ParentInfo[] _defaultParents = [], _inactiveParents = [];
    CanHoldDeviceState _holdLock;
    bool _holdsByGrip, _isGripped, _isOtherHandType;
    int _hiders;

    /// <summary>Tells whether it is held now. Also when nothing has changed by it.</summary>
    public event Action<HandDevice, bool>? OnHoldDeviceStateChanged;

    public bool IsHoldingDevice { get; private set; }

    bool IsSeen => _hiders == 0 && !_isOtherHandType;

    /// <summary>From now on the device is held as long as the grip is.</summary>
    public void EnableHoldDeviceWithHandTrigger(bool enable)
    {
        _holdsByGrip = enable && VRInput.IsHoldToGripSupported();
        if (!_holdsByGrip) SetHoldDevice(Has(Functions.HoldDevice), isPlayerControl: false, forced: true);
    }

    public void SetLockCanHoldDeviceState(CanHoldDeviceState state, bool enable) =>
        _holdLock = enable ? _holdLock | state : _holdLock & ~state;

    public void SetHoldDevice(bool enable, bool isPlayerControl, bool forced)
    {
        if (IsHoldingDevice == enable && !forced) return;

        var held = isPlayerControl || !_holdsByGrip ? enable : _isGripped;
        var isHeard = isPlayerControl && held != IsHoldingDevice && IsSeen && (!_holdsByGrip || held == _isGripped);
        IsHoldingDevice = held;
        var parents = held ? _defaultParents : _inactiveParents;
        for (var i = 0; i < parents.Length; i++) parents[i].ApplyTo(_HandDeviceUIRoots[i].Transform);
        _ControlAction?.SetPointerVisible(held);
        _PlayerHand?.OpenHand(!held);
        if (isHeard) Play3D((held ? _HoldDeviceSEId : _PutDownDeviceSEId).Get(), SELifeCycleType.Discrete, false);
        OnHoldDeviceStateChanged?.Invoke(this, held);
    }

    /// <summary>Who hides the hand's controls must show them again; they are seen when all have.</summary>
    public void SetVRControlsVisible(bool visible)
    {
        _hiders = visible ? Math.Max(_hiders - 1, 0) : _hiders + 1;
        SetVisible(IsSeen);
    }

    /// <summary>Whether the player's hands are devices at the moment, or something else in their place.</summary>
    public void SetHandType(bool isDevice)
    {
        _isOtherHandType = !isDevice;
        SetVisible(IsSeen);
    }

    public void SetVisible(bool visible)
    {
        foreach (var root in _RenderableCollectionRoots) root?.SetRenderingOn(visible);
    }

    void ResetHolding()
    {
        _hiders = 0;
        _holdLock = 0;
        SetVisible(IsSeen);
    }

    void NoteUIRoots()
    {
        _defaultParents = [.. _HandDeviceUIRoots.Select(r => ParentInfo.Create(r.Transform))];
        _inactiveParents = [.. _HandDeviceUIRoots.Select(r => ParentInfo.Create(r.Transform))];
        foreach (var info in _inactiveParents) info.Parent = _InactiveParent;
    }
}
