using SpotState = Game.BossKirinSpot.State;

namespace Game;

/// <summary>Draws lost spots out of the gravity ball, one after another, and swings each past the player to its home.</summary>
public sealed class BossKirinActionSummonSpotAttack : BossKirinFsmStateAction
{
    const string StartTrigger = "Summon_Start", EndTrigger = "Summon_End";
    const float TurnDegreesPerSecond = 150, DropSpeed = 8;

    /// <summary>In the entrance the swing is aimed this far short of the partner.</summary>
    const float AppearMissMetres = 2;

    /// <summary>Seconds until the ball is shown; less than the opening animation takes.</summary>
    public Var<float> GravityBallAppearTime = 1;

    /// <summary>The variant for the entrance: only the initial spot, aimed near the partner.</summary>
    public bool ForAppear;
    public Var<int> SummonSpotMaxNum;

    /// <summary>The spot in the ball or in the air.</summary>
    BossKirinSpot? _spot;

    protected override string ActionName => "GenerateSpotAttack";

    float SwingHeight => Kirin.SpotBaseHeightLocator.Position.Y;

    protected override void LateUpdate() => AimTractorBeam(_spot);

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
        RememberReturnPosition();
        Play(Attack());
    }

    protected override void Abort()
    {
        Kirin.HideGravityBall(immediately: ForAppear, isAbort: true);
        Kirin.TractorBeamRoot.SetActive(false);
        ResetTriggers(StartTrigger, EndTrigger);
        if (_spot?.CurrentState == SpotState.CurveBullet) _spot.Unlink();
        else if (_spot?.CurrentState == SpotState.Summon) _spot.Break(explode: false);
        _spot = null;
    }

    BossKirinSpot? FindLostSpot() => Kirin.SpotList.GetRandomSpecificStateVisibleSpot(SpotState.Lost);

    IEnumerator<Wait> Attack()
    {
        var facing = !ForAppear && Kirin.CurrentSpot is { } stand
            ? MathUtils.LookRotationXZ(stand.StandLocator.Forward)
            : FacingTowards(BossTarget.Player.Position);
        var ball = Start(ShowBall());
        yield return Wait.Steps(AnimateTurn(StartTrigger, facing, TurnDegreesPerSecond));
        // The ball can only be activated once it is shown.
        yield return Wait.Done(ball);

        for (var swings = 1; _spot != null; swings++)
        {
            yield return Wait.Steps(Summon(_spot));
            yield return Wait.Steps(Swing(_spot));
            _spot = !ForAppear && swings < SummonSpotMaxNum.Value ? FindLostSpot() : null;
        }

        Kirin.HideGravityBall(immediately: false, isAbort: false);
        Kirin.TractorBeamRoot.SetActive(false);
        yield return Wait.Steps(AnimateReturn(EndTrigger, fromPhase: 0.6f, toPhase: 0.9f));
    }

    IEnumerator<Wait> ShowBall()
    {
        yield return Wait.Seconds(GravityBallAppearTime.Value);
        RaiseGravityBall();
    }

    /// <summary>Draws the spot out of the ball and lets it down to the height of the swing.</summary>
    IEnumerator<Wait> Summon(BossKirinSpot spot)
    {
        const float ToleranceMetres = 0.01f;
        var ball = Kirin.GravityBallEffect;
        Kirin.ActivateGravityBall();
        yield return Wait.Until(() => ball.Current().IsNamed("ActiveAnim") && !ball.InTransition());

        Kirin.TractorBeamRoot.SetActive(true);
        spot.Summon(ball.Transform.Position);
        BossSound.Play("SE_BOSS_03_BLOCK_GENERATE", ball.Transform);
        var block = spot.Grabbable.Transform;
        block.Position += ball.Transform.Position - spot.CenterLocator.Position;
        var goal = block.Position with { Y = SwingHeight };
        while (Vector3.Distance(block.Position, goal) > ToleranceMetres)
        {
            yield return Wait.Frame;
            block.Position = Maths.MoveTowards(block.Position, goal, DropSpeed * Clock.Delta);
        }
        block.Position = goal;
    }

    /// <summary>Waits until the spot is home again or lost.</summary>
    IEnumerator<Wait> Swing(BossKirinSpot spot)
    {
        spot.ShootToOrigin(SwingTarget(spot), SwingHeight, Kirin.SpotAttackParam, Kirin.SpotExplosionPool);
        var wasTornFree = false;
        while (spot.CurrentState is not (SpotState.Free or SpotState.Lost))
        {
            wasTornFree |= spot.CurrentState == SpotState.BombBullet;
            yield return Wait.Frame;
        }
        if (spot.CurrentState == SpotState.Lost && wasTornFree) Kirin.OnBreakSpot();
    }

    Vector3 SwingTarget(BossKirinSpot spot)
    {
        if (!ForAppear) return Player.Instance.Transform.Position;
        var partner = Partner.Instance.Transform.Position;
        return partner + (spot.Grabbable.Transform.Position - partner).Flat().Normalized() * AppearMissMetres;
    }
}
