namespace Game;

/// <summary>Lets the partner hold out a hand for a walk, or both, or none.</summary>
public sealed class OfferPartnerHands : InstantAction
{
    public Partner.Offer Hands = Partner.Offer.One;

    protected override void Run()
    {
        if (Partner.IsExists) Partner.Instance.OfferedHands = Hands;
    }
}
