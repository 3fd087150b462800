namespace Game;

/// <summary>The bare hand with a UI pointer that replaces the device in menus.</summary>
public sealed class MenuHand : Component
{
    public VRUIPointer _Pointer = null!;
    public Renderer _Hand = null!;

    int _hideCount;

    public VRUIPointer Pointer => _Pointer;

    public void RequestReset() => _hideCount = 0;

    /// <summary>Flashes and clicks on every press, also when nothing is under the pointer.</summary>
    protected override void Step()
    {
        if (VRInput.GetInteractUIDown(_Pointer._AttachHand))
        {
            _Hand.Values.Set("_Flash", 0.3f);
            SoundManager.Instance.Play3D("SE_UI_PRESS", _Hand.Transform.Pose, isUISound: true);
        }
        if (VRInput.GetInteractUIUp(_Pointer._AttachHand)) _Hand.Values.Set("_Flash", 0);
    }

    protected override void OnDisable() => _Hand.Values.Set("_Flash", 0);

    /// <summary>Counted: the hand is visible only when every hide has been matched by a show.</summary>
    public void SetVRControlsVisible(bool visible)
    {
        _hideCount = visible ? Math.Max(_hideCount - 1, 0) : _hideCount + 1;
        SetVisible(_hideCount == 0);
    }

    public void SetVisible(bool visible)
    {
        _Pointer.SetVRControlsVisible(visible);
        _Hand.ForcedOff = !visible;
    }
}
