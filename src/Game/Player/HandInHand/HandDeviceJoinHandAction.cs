namespace Game;

/// <summary>Takes the partner's opposite hand, face to face with her, while the other hand takes her other one.</summary>
public sealed class HandDeviceJoinHandAction : PartnerHandAction
{
    /// <summary>Near enough is who stands near her, wherever the hands are.</summary>
    public bool _UseRootPosition = true;

    /// <summary>How long the player must have stood still, in seconds, and how far aside each may see the other, in degrees.</summary>
    public float _StartStandStillDuration = 0.5f, _StartPartnerToPlayerAngleRange = 60, _StartPlayerToPartnerAngleRange = 60;

    /// <summary>Who then walks so far, in metres, has turned away from it.</summary>
    public float _TerminateMoveDistance = 1;

    Vector3 _startPlayerPos;

    public Const.LeftOrRight Hand { get; set; }

    protected override Transform? Given { get => Partner.Instance.GetJoiningPlayerHand(Hand); set => Partner.Instance.SetJoiningPlayerHand(Hand, value); }
    protected override string HerHand => Partner.HandOpposite(Hand);

    public override void EnableAction()
    {
        base.EnableAction();
        _startPlayerPos = Player.Instance.Transform.Position;
    }

    public bool ContainsPartnerHandBounds()
    {
        if (!Partner.IsExists || !Player.IsExists) return false;
        if (_UseRootPosition)
            return MathUtils.SqrMagnitudeXZ(Player.Instance.Transform.Position, Partner.Instance.Transform.Position) <= _CanHoldHandRange * _CanHoldHandRange;
        if (!Object.Active) FindDistance();
        return IsInReach;
    }

    public bool CanJoinHand()
    {
        if (!ContainsPartnerHandBounds() || !Partner.Instance.IsTaggedMotion(Partner.WaitJoinHandTagHash, acceptInTransition: true)) return false;

        var player = Player.Instance;
        if (Object.Active) return Vector3.Distance(player.Transform.Position, _startPlayerPos) <= _TerminateMoveDistance;
        return player.StandStillDuration >= _StartStandStillDuration && FaceEachOther(player, Partner.Instance);
    }

    protected override Transform TurnOf(Transform hers) => hers;

    bool FaceEachOther(Player player, Partner partner)
    {
        var way = partner.Transform.Position - player.Transform.Position;
        return MathF.Abs(MathUtils.SignedAngleY(player.FaceTransform!.Forward, way)) <= _StartPartnerToPlayerAngleRange
            && MathF.Abs(MathUtils.SignedAngleY(partner.TorsoTransform!.Forward, -way)) <= _StartPlayerToPartnerAngleRange;
    }
}
