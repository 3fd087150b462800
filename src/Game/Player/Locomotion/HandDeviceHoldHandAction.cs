namespace Game;

/// <summary>Takes the partner's hand to walk along.</summary>
public sealed class HandDeviceHoldHandAction : HandDeviceAction
{
    public bool IsHolding { get; private set; }

    public bool CanHoldHand() => false;
}
