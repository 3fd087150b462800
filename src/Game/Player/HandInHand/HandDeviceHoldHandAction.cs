namespace Game;

/// <summary>Takes the partner's left hand to walk along.</summary>
public sealed class HandDeviceHoldHandAction : PartnerHandAction
{
    protected override Transform? Given { get => Partner.Instance.HoldingPlayerHand; set => Partner.Instance.HoldingPlayerHand = value; }
    protected override string HerHand => Partner.LeftHandBone;

    /// <summary>She offers her hand, and it doesn't lie in the player's other one.</summary>
    public bool CanHoldHand()
    {
        if (!Object.Active) FindDistance();
        return IsInReach && Given.Alive() == null && Partner.Instance.IsTaggedMotion(Partner.WaitHoldHandTagHash, acceptInTransition: true);
    }

    protected override Transform TurnOf(Transform hers) => Partner.Instance.HoldHandBone.Alive()?.Transform ?? hers;
}
