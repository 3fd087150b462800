namespace Game;

/// <summary>Holds the partner's left hand, to walk hand in hand.</summary>
public sealed class HandDeviceHoldHandAction : PartnerHandAction
{
    protected override Transform? HeldTarget
    {
        get => Partner.Instance.HoldingPlayerHand;
        set => Partner.Instance.HoldingPlayerHand = value;
    }
    protected override string PartnerHandBone => Partner.LeftHandBone;

    /// <summary>True when she offers her hand within reach and the player's other hand isn't holding it.</summary>
    public bool CanHoldHand()
    {
        if (!Object.Active) UpdateReach();
        return IsInReach && HeldTarget.Alive() == null
            && Partner.Instance.IsTaggedMotion(Partner.WaitHoldHandTagHash, acceptInTransition: true);
    }

    protected override Transform RotationSource(Transform partnerHand) => Partner.Instance.HoldHandBone.Alive()?.Transform ?? partnerHand;
}
