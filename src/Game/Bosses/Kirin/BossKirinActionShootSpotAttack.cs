using SpotState = Game.BossKirinSpot.State;

namespace Game;

/// <summary>Grabs the resting spots with the tractor beam, one after another, and throws each straight at the player.</summary>
public sealed class BossKirinActionShootSpotAttack : BossKirinRearingAttack
{
    /// <summary>The spot in hand or in the air.</summary>
    BossKirinSpot? _spot;

    protected override string ActionName => "SpotAttack";

    protected override void LateUpdate() => AimTractorBeam(_spot);

    protected override void Begin()
    {
        RememberReturnPosition();
        LookAt("Kirin:ShootSpotAttack", BossTarget.Player);
        Play(Attack(ChooseSpots()));
    }

    protected override void Abort()
    {
        ReleaseSpot();
        ResetTriggers(StartTrigger, EndTrigger);
    }

    List<BossKirinSpot> ChooseSpots()
    {
        var spots = Kirin.SpotList.GetVisibleSpots().FindAll(spot => spot.CurrentState == SpotState.Free);
        // It keeps one block to land on.
        if (spots.Count > 0 && Kirin.CurrentSpot is not { IsHidden: false }) spots.RemoveAt(Rng.Range(0, spots.Count));
        return spots;
    }

    IEnumerator<Wait> Attack(List<BossKirinSpot> spots)
    {
        yield return Wait.Steps(RearUp(Player.Instance.Transform.Position));
        var facing = Start(FacePlayer());
        foreach (var spot in spots) yield return Wait.Steps(Throw(spot));
        facing?.Stop();

        ReleaseSpot();
        yield return Animate(EndTrigger);
        Body.Position = ReturnPosition;
    }

    IEnumerator<Wait> Throw(BossKirinSpot spot)
    {
        _spot = spot;
        Kirin.TractorBeamRoot.SetActive(true);
        spot.Grab();
        yield return Wait.Seconds(Kirin.ShootSpotAttackPrepareTime);

        spot.ShootToTarget(
            Player.Instance.Transform.Position, Kirin.SpotBaseHeightLocator.Position.Y, Kirin.SpotAttackParam, Kirin.SpotExplosionPool);
        yield return Wait.Until(() => spot.CurrentState != SpotState.StraightBullet);
        if (spot.CurrentState == SpotState.BombBullet) Kirin.OnBreakSpot();
    }

    /// <summary>A player straight below it has no direction to face.</summary>
    IEnumerator<Wait> FacePlayer()
    {
        while (true)
        {
            var player = BossTarget.Player.Position;
            if ((player - Body.Position).Normalized().Y > -0.999f) Body.Rotation = FacingTowards(player);
            yield return Wait.Frame;
        }
    }

    void ReleaseSpot()
    {
        Kirin.TractorBeamRoot.SetActive(false);
        Kirin.HideGravityBall(immediately: false, isAbort: true);
        if (_spot?.CurrentState == SpotState.Using) _spot.Ungrab();
        _spot = null;
    }
}
