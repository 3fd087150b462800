namespace Game;

/// <summary>The bare hand with a pointer, in place of a device where there are only menus.</summary>
public sealed class MenuHand : Component
{
    public VRUIPointer _Pointer = null!;
    public Renderer _Hand = null!;

    int _hiders;

    public VRUIPointer Pointer => _Pointer;

    public void RequestReset() => _hiders = 0;

    /// <summary>Lights up with every press, also where there is nothing to press.</summary>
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

    /// <summary>Who hides it must show it again; it is seen when all have.</summary>
    public void SetVRControlsVisible(bool visible)
    {
        _hiders = visible ? Math.Max(_hiders - 1, 0) : _hiders + 1;
        SetVisible(_hiders == 0);
    }

    public void SetVisible(bool visible)
    {
        _Pointer.SetVRControlsVisible(visible);
        _Hand.ForcedOff = !visible;
    }
}
