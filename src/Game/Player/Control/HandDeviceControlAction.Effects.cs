namespace Game;

public sealed partial class HandDeviceControlAction
{
    /// <summary>What the pointer shows when it meets something that can be set off.</summary>
    public enum PointerEffectType { Idle, AimCharger, AimGrabbable, AimWarpStone }

    public void ChangePointer(Pointable? pointable) { }
}
