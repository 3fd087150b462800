namespace Game;

public sealed partial class Partner
{
    /// <summary>The attachment bones of her hands.</summary>
    public const string LeftHandBone = "SKLk_L_weapon";
    public const string RightHandBone = "SKLk_R_weapon";

    public HoldHandEffect? _HoldHandEffect;

    static readonly NameHash ParamJoy = "Face_Joy";

    readonly Transform?[] _joiningHands = new Transform?[2];

    internal HandRequest HandRequest { get; }

    /// <summary>The player's hand that holds hers; set it to null to let go.</summary>
    public Transform? HoldingPlayerHand { get; set; }
    public HoldHandBone? HoldHandBone => CurrentModelBinding.HoldHandBone;
    public HoldHandBone? JoinLeftHandBone => CurrentModelBinding.JoinLeftHandBone;
    public HoldHandBone? JoinRightHandBone => CurrentModelBinding.JoinRightHandBone;
    public bool IsHoldingHand => HoldingPlayerHand.Alive() != null;

    /// <summary>Whether the player holds one or both of her hands for the cure.</summary>
    public bool IsJoiningHand => _joiningHands[0].Alive() != null || _joiningHands[1].Alive() != null;

    /// <summary>The player has asked to be healed, and she offers her hands as soon as she can.</summary>
    internal static bool IsCureAwaited => IsExists && Instance.HandRequest.IsStanding && Instance.JoinHandCure.IsDue;

    /// <summary>He has been hit since he asked, so that he has to wait for her hands.</summary>
    internal bool IsCurePutOff => IsCureAwaited && JoinHandCure.LastHitTime > HandRequest.AskedAt && !IsJoiningHand;

    /// <summary>
    /// The player holds her hands for the cure, or is near her and has asked for them. What presses for time waits meanwhile, but attacks
    /// go on.
    /// </summary>
    public static bool IsCureUnderWay => IsExists && (Instance.IsJoiningHand || IsCureAwaited && WayToPartner.IsNear);

    public void ShowHoldHandEffect()
    {
        if (HoldHandBone is { } hand) _HoldHandEffect?.Show(hand.Transform);
    }

    /// <summary>Makes it plain that the player has got hold of her hand: it flashes, and she beams.</summary>
    public void WelcomeHand(Transform partnerHand)
    {
        _HoldHandEffect?.Show(partnerHand);
        Animator.SetTrigger(ParamJoy);
    }

    public HoldHandBone? JoinHandBone(Const.LeftOrRight hand) => hand == Const.LeftOrRight.Right ? JoinRightHandBone : JoinLeftHandBone;
    public Transform? GetJoiningPlayerHand(Const.LeftOrRight hand) => IsHand(hand) ? _joiningHands[(int)hand] : null;

    public void SetJoiningPlayerHand(Const.LeftOrRight hand, Transform? value)
    {
        if (IsHand(hand)) _joiningHands[(int)hand] = value;
    }

    /// <summary>
    /// Returns her hand bone that is offered to, or held by, the given player hand; null if there is none. For the cure the player can
    /// reach out while she still raises her hands.
    /// </summary>
    public Transform? GetOfferedHand(Const.LeftOrRight playerHand)
    {
        var isForHolding = playerHand == Const.LeftOrRight.Right
            && (IsHoldingHand || IsTaggedMotion(WaitHoldHandTagHash, acceptInTransition: true));
        var isForCure = GetJoiningPlayerHand(playerHand).Alive() != null
            || IsTaggedMotion(WaitJoinHandTagHash, acceptInTransition: true) || IsTransitionToTag(WaitJoinHandTagHash);
        return isForHolding || isForCure ? SkeletonRoot.FindBone(HandOpposite(playerHand)) : null;
    }

    /// <summary>The bone of her hand that meets the given player hand, both face to face and side by side.</summary>
    public static string HandOpposite(Const.LeftOrRight playerHand) => playerHand == Const.LeftOrRight.Right ? LeftHandBone : RightHandBone;

    static bool IsHand(Const.LeftOrRight hand) => hand is Const.LeftOrRight.Left or Const.LeftOrRight.Right;
}
