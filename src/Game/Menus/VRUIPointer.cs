namespace Game;

/// <summary>The pointer of a menu hand.</summary>
public sealed class VRUIPointer : Component
{
    public Effect.HandDeviceAimLineRenderer? _AimLineRenderer;

    public void SetVRControlsVisible(bool visible) => Enabled = visible;
}
