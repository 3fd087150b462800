namespace Game;

public sealed partial class Partner
{
    /// <summary>One hand to walk along, or both for the cure.</summary>
    public enum Offer { None, One, Both }

    /// <summary>Where her hands hold something.</summary>
    public const string LeftHandBone = "SKLk_L_weapon", RightHandBone = "SKLk_R_weapon";

    readonly Transform?[] _joiningHands = new Transform?[2];

    /// <summary>What she holds out to the player.</summary>
    public Offer OfferedHands { get; set; }

    /// <summary>What holds her hand on a walk; whoever clears it lets go.</summary>
    public Transform? HoldingPlayerHand { get; set; }
    public HoldHandBone? HoldHandBone => CurrentModelBinding.HoldHandBone;
    public bool IsHoldingHand => HoldingPlayerHand.Alive() != null || _joiningHands[0].Alive() != null || _joiningHands[1].Alive() != null;

    public Transform? GetJoiningPlayerHand(Const.LeftOrRight hand) => IsHand(hand) ? _joiningHands[(int)hand] : null;

    public void SetJoiningPlayerHand(Const.LeftOrRight hand, Transform? value)
    {
        if (IsHand(hand)) _joiningHands[(int)hand] = value;
    }

    /// <summary>Her hand that waits for this one of the player's, or lies in it: for a walk her left one, for the cure both.</summary>
    public Transform? GetOfferedHand(Const.LeftOrRight playerHand)
    {
        var walk = playerHand == Const.LeftOrRight.Right && (HoldingPlayerHand.Alive() != null || IsTaggedMotion(WaitHoldHandTagHash, acceptInTransition: true));
        if (!walk && GetJoiningPlayerHand(playerHand).Alive() == null && !IsTaggedMotion(WaitJoinHandTagHash, acceptInTransition: true)) return null;
        return SkeletonRoot?.FindBone(HandOpposite(playerHand));
    }

    /// <summary>Her hand that a hand of the player finds, face to face and side by side.</summary>
    public static string HandOpposite(Const.LeftOrRight playerHand) => playerHand == Const.LeftOrRight.Right ? LeftHandBone : RightHandBone;

    static bool IsHand(Const.LeftOrRight hand) => hand is Const.LeftOrRight.Left or Const.LeftOrRight.Right;
}
