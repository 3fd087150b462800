namespace Game;

/// <summary>A panel that works only while the partner stands at its fetters place.</summary>
public sealed class PartnerGimmickRetryable : Triggerable
{
    public FettersPlace? _FettersPlace;

    public bool IsPartnerInPlace => _FettersPlace.Alive()?.HasPartnerDismounted == true;
    public bool IsPartnerReady => IsPartnerInPlace;
    public override bool CanActivate => IsPartnerReady && base.CanActivate;
    public override ClickRefusal Refusal => IsPartnerReady ? ClickRefusal.None : ClickRefusal.NeedsPartner;

    public override void Activate()
    {
        if (IsPartnerInPlace) base.Activate();
    }
}
