namespace Game;

/// <summary>Aims at a place with the stick and takes the player there when it is let go.</summary>
public sealed class HandDeviceWarpAction : HandDeviceAction
{
    public bool IsMoving { get; private set; }

    public void ResetAction() => IsMoving = false;
}
