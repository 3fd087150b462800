using SpotState = Game.BossKirinSpot.State;

namespace Game;

/// <summary>Grabs the resting spots with the tractor beam, one after another, and throws each straight at the player.</summary>
public sealed class BossKirinActionShootSpotAttack : BossKirinRearingAttack
{
    /// <summary>Grab and Throw repeat for every spot.</summary>
    enum State { MoveToLocator, PrepareShoot, Grab, Throw, Finish }

    readonly SimpleStateMachine<State> _steps = new();
    List<BossKirinSpot> _spotsLeft = [];
    BossKirinSpot? _spot;

    protected override string ActionName => "SpotAttack";

    protected override void LateUpdate() => AimTractorBeam(_spot);

    protected override void Begin()
    {
        RememberReturnPosition();
        _spotsLeft = Kirin.SpotList.GetVisibleSpots().FindAll(spot => spot.CurrentState == SpotState.Free);
        // It keeps one block to land on.
        if (_spotsLeft.Count > 0 && Kirin.CurrentSpot is not { IsHidden: false }) _spotsLeft.RemoveAt(Rng.Range(0, _spotsLeft.Count));
        LookAt("Kirin:ShootSpotAttack", BossTarget.Player);
        StartSteps(_steps, State.MoveToLocator, Step);
    }

    protected override void Abort()
    {
        ReleaseSpot();
        ResetTriggers(StartTrigger, EndTrigger);
    }

    void Step(State state, float time)
    {
        switch (state)
        {
            case State.MoveToLocator when StepRise(time, Player.Instance.Transform.Position): _steps.ChangeState(State.PrepareShoot); break;
            case State.PrepareShoot when StepOpenBall(time): StartThrowing(); break;
            case State.Grab: Grab(time); break;
            case State.Throw: Throw(time, _spot!); break;
            case State.Finish: Conclude(time); break;
        }
        if (state is State.Grab or State.Throw) FacePlayer();
    }

    void StartThrowing()
    {
        Kirin.ActivateGravityBall();
        _steps.ChangeState(State.Grab);
    }

    void Grab(float time)
    {
        if (time == 0)
        {
            if (_spotsLeft.Count == 0)
            {
                _steps.ChangeState(State.Finish);
                return;
            }
            _spot = _spotsLeft[0];
            _spotsLeft.RemoveAt(0);
            Kirin.TractorBeamRoot.SetActive(true);
            _spot.Grab();
        }
        if (time >= Kirin.ShootSpotAttackPrepareTime) _steps.ChangeState(State.Throw);
    }

    void Throw(float time, BossKirinSpot spot)
    {
        if (time == 0)
            spot.ShootToTarget(
                Player.Instance.Transform.Position, Kirin.SpotBaseHeightLocator.Position.Y, Kirin.SpotAttackParam, Kirin.SpotExplosionPool);
        if (spot.CurrentState == SpotState.StraightBullet) return;
        if (spot.CurrentState == SpotState.BombBullet) Kirin.OnBreakSpot();
        _steps.ChangeState(State.Grab);
    }

    /// <summary>A player straight below it has no direction to face.</summary>
    void FacePlayer()
    {
        var player = BossTarget.Player.Position;
        if ((player - Body.Position).Normalized().Y > -0.999f) Body.Rotation = FacingTowards(player);
    }

    void Conclude(float time)
    {
        if (time == 0)
        {
            Animate(EndTrigger);
            ReleaseSpot();
        }
        if (IsAnimationOver()) FinishAtReturnPosition();
    }

    void ReleaseSpot()
    {
        Kirin.TractorBeamRoot.SetActive(false);
        Kirin.HideGravityBall(immediately: false, isAbort: true);
        if (_spot?.CurrentState == SpotState.Using) _spot.Ungrab();
        _spot = null;
    }
}
