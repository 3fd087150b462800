using static Game.HandDeviceAction;

namespace Game;

public sealed partial class HandDevice
{
    public RenderableCollectionRoot?[] _RenderableCollectionRoots = [];

    /// <summary>UI attached to the device, and the parent it moves to while the device is put down.</summary>
    public SceneObject[] _HandDeviceUIRoots = [];
    public Transform? _InactiveParent;

    public GroupId _HoldDeviceSEId = "SE_PLY_DEVICE_HOLD", _PutDownDeviceSEId = "SE_PLY_DEVICE_PUTDOWN";

    ParentInfo[] _defaultParents = [], _inactiveParents = [];
    CanHoldDeviceState _holdLock;
    bool _holdsByGrip, _isGripped, _isOtherHandType;
    int _hideCount;

    /// <summary>Passes whether the device is held. May also be raised without a change.</summary>
    public event Action<HandDevice, bool>? OnHoldDeviceStateChanged;

    public bool IsHoldingDevice { get; private set; }

    /// <summary>The device would stay in the hand if the grip were opened, because it holds something.</summary>
    internal bool IsKeptByContents => _holdsByGrip && (HoldState & CanHoldDeviceState.NoPutDown) != 0;

    CanHoldDeviceState HoldState => _holdLock | (CurrentAction?.GetCanHoldDeviceState() ?? 0);

    bool IsVisible => _hideCount == 0 && !_isOtherHandType;

    /// <summary>When enabled, the device is held only while the grip button is.</summary>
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
        var playsSound = isPlayerControl && held != IsHoldingDevice && IsVisible && (!_holdsByGrip || held == _isGripped);
        IsHoldingDevice = held;
        var parents = held ? _defaultParents : _inactiveParents;
        for (var i = 0; i < parents.Length; i++) parents[i].ApplyTo(_HandDeviceUIRoots[i].Transform);
        _ControlAction?.Pointer.SetPointerVisible(held);
        _PlayerHand?.OpenHand(!held);
        if (playsSound) Play3D((held ? _HoldDeviceSEId : _PutDownDeviceSEId).Get(), SELifeCycleType.Discrete);
        OnHoldDeviceStateChanged?.Invoke(this, held);
    }

    /// <summary>Counted: the controls are visible only when every hide has been matched by a show.</summary>
    public void SetVRControlsVisible(bool visible)
    {
        _hideCount = visible ? Math.Max(_hideCount - 1, 0) : _hideCount + 1;
        SetVisible(IsVisible);
    }

    /// <summary>Hides the device while another hand type, such as the menu hand, is in use.</summary>
    public void SetHandType(bool isDevice)
    {
        _isOtherHandType = !isDevice;
        SetVisible(IsVisible);
    }

    public void SetVisible(bool visible)
    {
        foreach (var root in _RenderableCollectionRoots) root?.SetRenderingOn(visible);
    }

    void ResetHolding()
    {
        _hideCount = 0;
        _holdLock = 0;
        SetVisible(IsVisible);
    }

    void RecordUIParents()
    {
        _defaultParents = [.. _HandDeviceUIRoots.Select(r => ParentInfo.Create(r.Transform))];
        _inactiveParents = [.. _HandDeviceUIRoots.Select(r => ParentInfo.Create(r.Transform))];
        foreach (var info in _inactiveParents) info.Parent = _InactiveParent;
    }
}
