namespace Game;

/// <summary>Joins hands with the partner face to face, for the cure. Each of the player's hands takes her opposite one.</summary>
public sealed class HandDeviceJoinHandAction : PartnerHandAction
{
    /// <summary>Measures the range between the two characters' roots instead of between the hands.</summary>
    public bool _UseRootPosition = true;

    /// <summary>
    /// Start conditions: seconds the player has stood still, and the largest angle in degrees by which each may face away.
    /// </summary>
    public float _StartStandStillDuration = 0.5f, _StartPartnerToPlayerAngleRange = 60, _StartPlayerToPartnerAngleRange = 60;

    /// <summary>The action ends once the player has walked this many metres.</summary>
    public float _TerminateMoveDistance = 1;

    Vector3 _startPlayerPos;

    public Const.LeftOrRight Hand { get; set; }

    protected override Transform? HeldTarget
    {
        get => Partner.Instance.GetJoiningPlayerHand(Hand);
        set => Partner.Instance.SetJoiningPlayerHand(Hand, value);
    }
    protected override string PartnerHandBone => Partner.HandOpposite(Hand);

    public override void EnableAction()
    {
        base.EnableAction();
        _startPlayerPos = Player.Instance.Transform.Position;
    }

    public bool ContainsPartnerHandBounds()
    {
        if (_UseRootPosition)
        {
            var distanceSquared = MathUtils.SqrMagnitudeXZ(Player.Instance.Transform.Position, Partner.Instance.Transform.Position);
            return distanceSquared <= _CanHoldHandRange * _CanHoldHandRange;
        }
        if (!Object.Active) UpdateReach();
        return IsInReach;
    }

    public bool CanJoinHand()
    {
        if (!ContainsPartnerHandBounds() || !Partner.Instance.IsTaggedMotion(Partner.WaitJoinHandTagHash, acceptInTransition: true))
            return false;

        var player = Player.Instance;
        if (Object.Active) return Vector3.Distance(player.Transform.Position, _startPlayerPos) <= _TerminateMoveDistance;
        return player.StandStillDuration >= _StartStandStillDuration && FaceEachOther(player, Partner.Instance);
    }

    protected override Transform RotationSource(Transform partnerHand) => partnerHand;

    bool FaceEachOther(Player player, Partner partner)
    {
        var offset = partner.Transform.Position - player.Transform.Position;
        return MathF.Abs(MathUtils.SignedAngleY(player.FaceTransform!.Forward, offset)) <= _StartPartnerToPlayerAngleRange
            && MathF.Abs(MathUtils.SignedAngleY(partner.TorsoTransform!.Forward, -offset)) <= _StartPlayerToPartnerAngleRange;
    }
}
