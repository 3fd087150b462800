/*
 * Mirrors the partner's hand state each step into arm targets and animator bools, so that arms and
 * pose agree. The shared health's death event withdraws her offer and triggers her death
 * animation.
 */
namespace Game;

/// <summary>What she does by herself: she offers the hands that she was asked to, and dies with the player.</summary>
[Runs(Order = 10)]
public sealed class PartnerCompany : Component
{
    static readonly NameHash HoldHand = "HoldHand", JoinHand = "JoinHand", HandInHand = "HandInHand", Death = "Common_Death";

    public Partner _Partner = null!;
    public PartnerArm _LeftArm = null!, _RightArm = null!;

    protected override void Start() => GameManager.Instance.GameHealth.OnDeath += Die;

    protected override void Step()
    {
        var animator = _Partner.Animator;
        var held = _Partner.HoldingPlayerHand.Alive();
        // A hand already held goes before one that is merely joining.
        _LeftArm.Target = held ?? _Partner.GetJoiningPlayerHand(Const.LeftOrRight.Right);
        _RightArm.Target = _Partner.GetJoiningPlayerHand(Const.LeftOrRight.Left);
        animator.SetBool(HandInHand, held != null);
        // Holding wins over offering: this goes false once a hand is held, even if the offer still
        // stands.
        animator.SetBool(HoldHand, held == null && _Partner.OfferedHands == Partner.Offer.One);
        animator.SetBool(JoinHand, _Partner.OfferedHands == Partner.Offer.Both);
    }

    void Die()
    {
        _Partner.OfferedHands = Partner.Offer.None;
        _Partner.Animator.SetTrigger(Death);
    }
}
