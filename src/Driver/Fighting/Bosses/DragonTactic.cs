using static Content.SunkenLanePiece;

namespace Driver;

/// <summary>
/// Leaves the partner in the lane, and waits behind the net that faces the Dragon. Steps off the line of a downward cut, takes the lane
/// for a flat one, and carries her away from the hand.
/// </summary>
public sealed class DragonTactic() : BossTactic(Chapter4Map5.Recipe)
{
    const float LineMarginMetres = 1.8f;

    static readonly Vector3 Hideout = DragonStage.Isles[0] + Maths.Polar(140, LaneMiddle, -LaneDepth);

    Func<bool> _isOpen = null!, _isLineFixed = null!, _isFlatCut = null!, _isGrabbing = null!;
    bool _isPartnerHidden, _hasGrabbed;

    BossDragon Dragon => (BossDragon)Boss;
    int Phase => Math.Min(Boss.InitialHitPoint - Boss.HitPoint, Dragon.PhaseParamList.Count - 1);

    /// <summary>The hand that holds a spirit can't carry her.</summary>
    bool ExpectsGrab => Dragon.CanPredationAttack && !_hasGrabbed && !_isOpen();

    protected override void Begin()
    {
        var senses = Human.Senses;
        _isOpen = senses.Cue(() => Dragon.GetCurrentActiveCore() is { CurrentHp: > 0 });
        _isLineFixed =
            senses.Cue(() => Boss.Animator.GetFloat(DragonAnimator.LineWarning) > 0.9f || Dragon.Left.SwordSlashShockwave.Active);
        _isFlatCut = senses.Cue(() => Boss.Animator.Current().IsNamed("HorizontalSlash"));
        _isGrabbing = senses.Cue(() => Boss.CurrentActionName == "ParasitoidAttack" && !Boss.Animator.Current().IsNamed("eatEnd"));
        Human.Evasion.Hazards.Add(OffLine);
    }

    protected override void Move()
    {
        if (!_isPartnerHidden) HidePartner();
        else if (_isGrabbing() && Dragon.CanPredationAttack) Rescue();
        else if (_isFlatCut()) TakeLane();
        else if (!ChargeForCore() || !_isOpen()) Shelter();
        else if (Human.Shoot(Dragon.CurrentCore!.Object, seconds: 2)) Human.Wait(2);
    }

    /// <summary>Spends no time on it away from the post, or while the hand is needed for a rescue.</summary>
    bool ChargeForCore()
    {
        var isBusy = ExpectsGrab || DistanceTo(DragonStage.Shelter(Phase)) >= 5;
        return Human.Charge((Spirit.SpiritType)Dragon.PhaseParamList[Phase].ActivateCore, isStrong: true, seconds: isBusy ? 0 : 2);
    }

    void HidePartner() => _isPartnerHidden = Carry(Fetters, Hideout) || Fetters.Transform.Position.Y < -LaneDepth / 2;

    void Rescue()
    {
        Carry(Fetters, DragonStage.Isles[0] + new Vector3(3, 0, -1.5f));
        _hasGrabbed = true;
    }

    void TakeLane()
    {
        var centre = DragonStage.Isles[Dragon.PlayerIsleIndex];
        Human.LookAt(() => Dragon.BodyCenterTransform.Position);
        Human.WalkTo(centre + (Feet - centre).Flat().Normalized() * LaneMiddle - Vector3.UnitY * LaneDepth, seconds: 4);
        Human.WaitUntil(() => !_isFlatCut(), seconds: 6);
    }

    void Shelter()
    {
        var post = DragonStage.Shelter(Phase);
        var isFar = DistanceTo(post) > 6;
        Human.LookAt(() => isFar ? post + Vector3.UnitY : Dragon.BodyCenterTransform.Position);
        if (!_isLineFixed() && DistanceTo(post) > 0.7f) Human.WalkTo(post, () => _isFlatCut() || _isLineFixed(), seconds: 1);
        else Human.Wait(0.1f);
    }

    Vector3 OffLine()
    {
        const float LineMetres = 30;
        var along = -Dragon.Left.SwordShockwavePoint.Right * LineMetres;
        return _isLineFixed() ? Evasion.OffTrack(Boss.Transform.Position, along, LineMarginMetres) : Vector3.Zero;
    }
}
