namespace Game;

/// <summary>Takes the partner's hands, face to face.</summary>
public sealed class HandDeviceJoinHandAction : HandDeviceAction
{
    public Const.LeftOrRight Hand { get; set; }

    public bool CanJoinHand() => false;
    public bool ContainsPartnerHandBounds() => false;
}
