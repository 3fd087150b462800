using Game.Effect;

namespace Game;

/// <summary>A menu hand's laser pointer. The first hand on a target has priority; meanwhile the other can aim but not press.</summary>
[Runs(Order = StepOrder.Player)]
public sealed class VRUIPointer : Component
{
    const float MaxLength = 10;

    public Const.LeftOrRight _AttachHand;
    public HandDeviceAimLineRenderer? _AimLineRenderer;
    public VibrationSetting _ShortVibration = new(0.1f, 0.1f, 0.2f), _LongVibration = new(0.1f, 0.4f, 0.2f);

    /// <summary>Minimum seconds between two sound and vibration feedbacks.</summary>
    public float _SECoolTime;

    VRUIPointable? _pointable;
    VRUIButton? _pressedButton;
    bool _isVisible = true, _isPointEffected, _isCoolTime;
    int _hitLayerMask;

    /// <summary>Pointing at an enabled target, with priority.</summary>
    public bool IsActivePointing { get; private set; }

    /// <summary>Pointing at an enabled target while the other hand has priority.</summary>
    public bool IsInactivePointing { get; private set; }

    public void SetVRControlsVisible(bool visible)
    {
        _isVisible = visible;
        if (!visible) SetLength(0);
    }

    /// <summary>Called when the other hand leaves its target.</summary>
    public void SetPointerIn() => _pointable.Alive()?.OnPointerIn();

    protected override void Wake()
    {
        _hitLayerMask = 1 << Const.LayerUI;
        _AimLineRenderer?.SetMode((int)HandDeviceAimLineRenderer.Mode.Default);
    }

    protected override void Step()
    {
        var length = _isVisible ? FreeLength : 0;
        VRUIPointable? pointable = null;
        if (_isVisible && PhysicsUtils.RaycastNonAlloc(Transform.Position, Transform.Forward, out var hit, MaxLength, _hitLayerMask))
        {
            pointable = hit.Collider!.Get<VRUIPointable>();
            length = hit.Distance;
        }
        if (pointable is not { IsEnabled: true }) IsActivePointing = IsInactivePointing = false;
        if (pointable != _pointable.Alive()) ChangeTarget(pointable);
        SetLength(length);
        if (_pointable.Alive() is VRUIButton { IsEnabled: true, IsBeingPointed: true } button) Hover(button);
        if (VRInput.GetInteractUIUp(_AttachHand)) Release();
    }

    protected override void OnDisable()
    {
        _pointable.Alive()?.OnPointerOut();
        _pointable = null;
        _pressedButton = null;
        IsActivePointing = IsInactivePointing = _isPointEffected = _isCoolTime = false;
    }

    /// <summary>The line's length where it meets no menu. On the desktop its end is the pointer that the player moves.</summary>
    float FreeLength =>
        Devices.Source is DesktopPlayer desktop ? Vector3.Distance(Transform.Position, desktop.MenuPoint) : MaxLength;

    bool IsOtherPointing => Player.Instance.GetAnotherMenuHandPointing(_AttachHand);

    void SetLength(float length)
    {
        if (_AimLineRenderer != null) _AimLineRenderer.Length = length;
    }

    void ChangeTarget(VRUIPointable? next)
    {
        var isOtherPointing = IsOtherPointing;
        IsActivePointing = IsInactivePointing = _isPointEffected = false;
        if (_pointable.Alive() is { } last)
        {
            last.OnPointerOut();
            if (isOtherPointing) Player.Instance.AnotherMenuHandPointerIn(_AttachHand);
        }
        _pointable = next;
        if (next is not { IsEnabled: true }) return;
        IsInactivePointing = isOtherPointing;
        IsActivePointing = !isOtherPointing;
        if (IsActivePointing) next.OnPointerIn();
    }

    void Hover(VRUIButton button)
    {
        if (!_isPointEffected) HandDeviceEffect(_ShortVibration, "SE_UI_HOVER");
        _isPointEffected = true;
        if (!VRInput.GetInteractUIDown(_AttachHand) || !MenuBoard.TakesPresses) return;
        button.OnButtonPress();
        _pressedButton = button;
    }

    void Release()
    {
        var pressed = _pressedButton;
        _pressedButton = null;
        if (pressed.Alive() == null || pressed != _pointable) return;
        // The click handler may deactivate or destroy anything, including this hand.
        pressed!.OnButtonRelease();
        HandDeviceEffect(_LongVibration, "SE_UI_OK");
    }

    void HandDeviceEffect(VibrationSetting setting, string seId)
    {
        if (_isCoolTime) return;
        var device = Player.Instance.Hands[(int)_AttachHand];
        device.Vibrate(setting, HandDevice.VibrateType.Outgame);
        device.Play3D(seId, HandDevice.SELifeCycleType.Discrete, isUISound: true);
        if (!Object.Active) return;
        _isCoolTime = true;
        Run(WaitForCoolTime());
    }

    IEnumerator<Wait> WaitForCoolTime()
    {
        yield return Wait.RealSeconds(_SECoolTime);
        _isCoolTime = false;
    }
}
