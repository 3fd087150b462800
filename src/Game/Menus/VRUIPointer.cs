namespace Game;

/// <summary>The pointer of a menu hand.</summary>
public sealed class VRUIPointer : Component
{
    public Effect.HandDeviceAimLineRenderer? _AimLineRenderer;

    /// <summary>It points at something that answers, or at what the other hand points at already.</summary>
    public bool IsActivePointing { get; private set; }
    public bool IsInactivePointing { get; private set; }

    /// <summary>Tells the thing once more that it is being pointed at.</summary>
    public void SetPointerIn() { }

    public void SetVRControlsVisible(bool visible) => Enabled = visible;
}
