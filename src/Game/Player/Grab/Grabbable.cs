namespace Game;

/// <summary>Something that the magnet can take hold of.</summary>
public sealed class Grabbable : Pointable
{
    public bool IsBeingGrabbed => Player.IsExists && Player.Instance.IsGrabbing(this);
}
