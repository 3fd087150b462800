using SpotState = Game.BossKirinSpot.State;

namespace Game;

/// <summary>Draws lost spots out of the gravity ball, one after another, and swings each past the player to its home.</summary>
public sealed class BossKirinActionSummonSpotAttack : BossKirinFsmStateAction
{
    enum State { Prepare, Summon, Shoot, Finish }

    const string StartTrigger = "Summon_Start", EndTrigger = "Summon_End";
    const float TurnDegreesPerSecond = 150, DropSpeed = 8;

    /// <summary>In the entrance the swing is aimed this far short of the partner.</summary>
    const float AppearMissMetres = 2;

    /// <summary>Seconds until the ball is shown; less than the opening animation takes.</summary>
    public Var<float> GravityBallAppearTime = 1;

    /// <summary>The variant for the entrance: only the initial spot, aimed near the partner.</summary>
    public bool ForAppear;
    public Var<int> SummonSpotMaxNum;

    readonly SimpleStateMachine<State> _steps = new();
    BossKirinSpot? _spot;
    Routine? _ballTimer;
    Quaternion _facing;
    Vector3 _dropPosition;
    int _swings;
    bool _isSummoning, _wasTornFree;

    protected override string ActionName => "GenerateSpotAttack";

    float SwingHeight => Kirin.SpotBaseHeightLocator.Position.Y;

    protected override void LateUpdate()
    {
        AimTractorBeam(_spot);
        base.LateUpdate();
    }

    protected override void Begin()
    {
        _spot = ForAppear ? Kirin.InitialSpot : FindLostSpot();
        if (_spot == null)
        {
            FsmActionUtils.LogError(this, "召喚可能な足場がありません");
            Finish();
            return;
        }
        if (!ForAppear) LookAt("Kirin:SummonSpot", null);
        _facing = !ForAppear && Kirin.CurrentSpot is { } stand
            ? MathUtils.LookRotationXZ(stand.StandLocator.Forward)
            : FacingTowards(BossTarget.Player.Position);
        _swings = 0;
        RememberReturnPosition();
        StartSteps(_steps, State.Prepare, Step);
    }

    protected override void Abort()
    {
        _ballTimer?.Stop();
        Kirin.HideGravityBall(immediately: ForAppear, isAbort: true);
        Kirin.TractorBeamRoot.SetActive(false);
        ResetTriggers(StartTrigger, EndTrigger);
        if (_spot?.CurrentState == SpotState.CurveBullet) _spot.Unlink();
        else if (_spot?.CurrentState == SpotState.Summon) _spot.Break(explode: false);
        _spot = null;
    }

    BossKirinSpot? FindLostSpot() => Kirin.SpotList.GetRandomSpecificStateVisibleSpot(SpotState.Lost);

    void Step(State state, float time)
    {
        switch (state)
        {
            case State.Prepare: Prepare(time); break;
            case State.Summon: Summon(time, _spot!); break;
            case State.Shoot: Shoot(time, _spot!); break;
            case State.Finish: Conclude(time); break;
        }
    }

    void Prepare(float time)
    {
        if (time == 0)
        {
            _ballTimer = Timers.After(Kirin, GravityBallAppearTime.Value, RaiseGravityBall);
            Animate(StartTrigger);
        }
        TurnTowards(_facing, TurnDegreesPerSecond);
        // The ball can only be activated once it is shown.
        if (IsAnimationOver() && _ballTimer is not { IsDone: false }) _steps.ChangeState(State.Summon);
    }

    void Summon(float time, BossKirinSpot spot)
    {
        var ball = Kirin.GravityBallEffect;
        var block = spot.Grabbable.Transform;
        if (time == 0)
        {
            Kirin.ActivateGravityBall();
            _isSummoning = false;
        }
        if (!ball.Current().IsNamed("ActiveAnim") || ball.InTransition()) return;
        if (!_isSummoning)
        {
            _isSummoning = true;
            Kirin.TractorBeamRoot.SetActive(true);
            spot.Summon(ball.Transform.Position);
            block.Position += ball.Transform.Position - spot.CenterLocator.Position;
            _dropPosition = block.Position with { Y = SwingHeight };
            BossSound.Play("SE_BOSS_03_BLOCK_GENERATE", ball.Transform);
        }
        block.Position = Maths.MoveTowards(block.Position, _dropPosition, DropSpeed * Clock.Delta);
        if (Vector3.Distance(block.Position, _dropPosition) > 0.01f) return;
        block.Position = _dropPosition;
        _steps.ChangeState(State.Shoot);
    }

    void Shoot(float time, BossKirinSpot spot)
    {
        if (time == 0)
        {
            spot.ShootToOrigin(SwingTarget(spot), SwingHeight, Kirin.SpotAttackParam, Kirin.SpotExplosionPool);
            _wasTornFree = false;
            _swings++;
        }
        _wasTornFree |= spot.CurrentState == SpotState.BombBullet;
        if (spot.CurrentState is not (SpotState.Free or SpotState.Lost)) return;

        if (spot.CurrentState == SpotState.Lost && _wasTornFree) Kirin.OnBreakSpot();
        _spot = !ForAppear && _swings < SummonSpotMaxNum.Value ? FindLostSpot() : null;
        _steps.ChangeState(_spot != null ? State.Summon : State.Finish);
    }

    Vector3 SwingTarget(BossKirinSpot spot)
    {
        if (!ForAppear) return Player.Instance.Transform.Position;
        var partner = Partner.Instance.Transform.Position;
        return partner + (spot.Grabbable.Transform.Position - partner).Flat().Normalized() * AppearMissMetres;
    }

    void Conclude(float time)
    {
        if (time == 0)
        {
            Kirin.HideGravityBall(immediately: false, isAbort: false);
            Kirin.TractorBeamRoot.SetActive(false);
            Animate(EndTrigger);
        }
        StepReturn(fromPhase: 0.6f, toPhase: 0.9f);
    }
}
