namespace Game;

/// <summary>The pointer of a menu hand. A click is a press and a release on the same button.</summary>
public sealed class VRUIPointer : Component
{
    const float MaxLength = 10;

    public Const.LeftOrRight _AttachHand;
    public Effect.HandDeviceAimLineRenderer? _AimLineRenderer;

    VRUIButton? _pointed, _pressed;

    /// <summary>It points at something that answers, or at what the other hand points at already.</summary>
    public bool IsActivePointing => _pointed.Alive() != null;
    public bool IsInactivePointing => false;

    /// <summary>Tells the thing once more that it is being pointed at.</summary>
    public void SetPointerIn() => _pointed.Alive()?.OnPointerIn();

    public void SetVRControlsVisible(bool visible)
    {
        Enabled = visible;
        SetLength(0);
    }

    protected override void OnDisable()
    {
        PointAt(null);
        _pressed = null;
    }

    protected override void Step()
    {
        var hasHit = Physics.Ray(Transform.Position, Transform.Forward, out var hit, MaxLength, 1 << Const.LayerUI);
        SetLength(hasHit ? hit.Distance : MaxLength);
        PointAt(hit.Collider?.Get<VRUIButton>());

        if (VRInput.GetInteractUIDown(_AttachHand)) _pressed = _pointed;
        if (!VRInput.GetInteractUIUp(_AttachHand)) return;
        var pressed = _pressed;
        _pressed = null;
        if (pressed == null || pressed != _pointed) return;
        SoundManager.Instance.Play2D("SE_UI_OK");
        pressed.OnButtonRelease();
    }

    void PointAt(VRUIButton? button)
    {
        if (button == _pointed) return;
        _pointed.Alive()?.OnPointerOut();
        _pointed = button;
        if (button == null) return;
        button.OnPointerIn();
        SoundManager.Instance.Play2D("SE_UI_HOVER");
    }

    void SetLength(float length)
    {
        if (_AimLineRenderer != null) _AimLineRenderer.Length = length;
    }
}
