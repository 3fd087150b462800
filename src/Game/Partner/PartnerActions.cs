namespace Game;

/// <summary>Sets which hands the partner offers to the player.</summary>
public sealed class OfferPartnerHands : InstantAction
{
    public Partner.Offer Hands = Partner.Offer.One;

    protected override void Run()
    {
        if (Partner.IsExists) Partner.Instance.OfferedHands = Hands;
    }
}
