namespace Game;

/// <summary>
/// The partner's autonomous behaviour: walks beside the player hand in hand, offers her hands on request, and otherwise follows the
/// fetters. She dies with the player.
/// </summary>
[Runs(Order = 10)]
public sealed partial class PartnerFollower : Component
{
    static readonly NameHash HoldHand = "HoldHand", JoinHand = "JoinHand", HandInHand = "HandInHand", Death = "Common_Death";

    /// <summary>She turns to a player further off her forward axis than this before offering a hand.</summary>
    const float MaxOfferDegrees = 40;

    public Partner _Partner = null!;
    public PartnerArm _LeftArm = null!, _RightArm = null!;

    protected override void Start() => GameManager.Instance.GameHealth.OnDeath += Die;

    protected override void Step()
    {
        if (Clock.Delta <= 0) return;
        var held = _Partner.HoldingPlayerHand.Alive();
        _LeftArm.Target = held ?? _Partner.GetJoiningPlayerHand(Const.LeftOrRight.Right);
        _RightArm.Target = _Partner.GetJoiningPlayerHand(Const.LeftOrRight.Left);

        if (!GameManager.Instance.GameHealth.IsAlive()) Stand();
        else if (held != null) WalkAlong(Player.Instance);
        else if (_Partner.OfferedHands != Partner.Offer.None) Face(Player.Instance.Transform.Position);
        else if (_Partner.AI.Enabled && !IsInEvent) StayNear(_Partner.Fetters.Alive());
        else Stand();

        var animator = _Partner.Animator;
        var isOffering = !IsWalking && _Partner.OfferedHands == Partner.Offer.One;
        animator.SetBool(HoldHand, isOffering);
        animator.SetBool(HandInHand, held != null && !isOffering);
        animator.SetBool(JoinHand, !IsWalking && _Partner.OfferedHands == Partner.Offer.Both);
    }

    static bool IsInEvent => Map.Current?.EventSpotManager?.ActiveEventSpot.Alive() != null;

    void Face(Vector3 position)
    {
        var direction = FlatOffsetTo(position);
        var aside = MathF.Abs(MathUtils.SignedAngleY(Transform.Forward, direction));
        if (aside > MaxOfferDegrees || IsWalking && aside > 1) Walk(Vector3.Zero, direction);
        else Stand();
    }

    void Die()
    {
        _Partner.OfferedHands = Partner.Offer.None;
        _Partner.Animator.SetTrigger(Death);
    }
}
