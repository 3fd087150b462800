namespace Game;

/// <summary>
/// Turns a <see cref="LocomotionAgent"/> on the spot by animation, before or after its walk, and fits a precise walk onto its goal.
/// </summary>
sealed class GoalFitter(LocomotionAgent owner)
{
    /// <summary>A walk that was stopped farther from its goal than this isn't pulled onto it.</summary>
    public const float MaxPullMetres = 0.1f;

    const float MaxTurningSpeed = 0.25f;
    const float TurnSnapDegrees = 0.5f;
    const float MinTurnParameter = 0.05f;
    const float FitSnapMetres = 0.01f;
    const float FitSnapDegrees = 0.1f;

    /// <summary>Null without a goal facing.</summary>
    float? _goalYaw;

    /// <summary>Null until the position fit is armed.</summary>
    float? _fitTimeLeft;
    float _wholeTurn, _turnTime, _plannedTurnTime;
    bool _isRotationAdjusted, _isPositionAdjusted, _isStartTurn;

    public bool IsTurnEnd { get; private set; }
    public bool IsDone => _isRotationAdjusted && _isPositionAdjusted;

    Transform Root => owner.Root;
    LocomotionMotor Motor => owner.Motor;
    LocomotionAgent.NavigationRequest Request => owner.Request;
    bool FitsPosition => !_isStartTurn && Request is { IsHighPrecisionMode: true, FixPosOnGoalTurnMax: > 0 };
    float RemainingTurn => _goalYaw is { } yaw ? Maths.DeltaAngle(Root.Rotation.Yaw(), yaw) : 0;

    public void Reset()
    {
        _goalYaw = _fitTimeLeft = null;
        _isRotationAdjusted = _isPositionAdjusted = _isStartTurn = IsTurnEnd = false;
    }

    public void SkipTurn()
    {
        _isRotationAdjusted = true;
        ArmFit();
    }

    /// <summary>Takes the goal facing at once.</summary>
    public void FinishTurn()
    {
        Motor.ApplyRootMotionRotation = false;
        Turn(RemainingTurn);
        IsTurnEnd = true;
        SkipTurn();
    }

    /// <summary>Returns true once the turn before the walk is complete. It leaves nothing behind for the turn at the goal.</summary>
    public bool StepStartTurn(Vector3 facing, bool isFirstFrame)
    {
        _isStartTurn = true;
        if (isFirstFrame && !SetUpTurn(facing, owner._FitAcceptableAngleOnStart)) FinishTurn();
        else UpdateTurn();
        if (!_isRotationAdjusted) return false;
        Reset();
        return true;
    }

    /// <summary>Returns true once the turn at the goal is complete.</summary>
    public bool StepTurn(bool isFirstFrame)
    {
        if (isFirstFrame && !SetUpTurn(Request.FacingFrom(Root.Position), owner._FitAcceptableAngleOnGoal)) FinishTurn();
        else if (!_isRotationAdjusted) UpdateTurn();
        if (!_isRotationAdjusted) CheckFit();
        return _isRotationAdjusted;
    }

    public void StepFit()
    {
        if (_fitTimeLeft == null || _isPositionAdjusted) return;

        owner.Animator.ApplyRootMotion = false;
        Motor.UseRootMotion(false);
        Motor.SlowDownToIdle(turnToo: true, Motor.RampedSlowDownRate);
        Root.Position = TowardsGoal(Root.Position, Request.FixPosOnGoalTurnMin);
        Turn(Maths.MoveTowards(0, RemainingTurn, owner._OverrideHighPrecSettings.FixRotOnGoalFit));
        CheckFit();
    }

    /// <summary>Corrects a root motion position during the turn. The stronger the turn animation, the more it can hide.</summary>
    public Vector3 PullToGoal(Vector3 position)
    {
        if (!IsDone) position.Y = Maths.MoveTowards(position.Y, owner.Agent.SimulatedPosition.Y, owner._MaxBaseOffsetStepValue);
        if (!FitsPosition || (owner.IsMoveLimitReached && owner.DistanceToGoal > MaxPullMetres)) return position;
        var pull = MathF.Max(Motor.Direction * Motor.Direction, Request.FixPosOnGoalTurnMin);
        return TowardsGoal(position, MathF.Min(pull, Request.FixPosOnGoalTurnMax));
    }

    /// <summary>Returns false if no animated turn is needed.</summary>
    bool SetUpTurn(Vector3 direction, float toleranceDegrees)
    {
        var facing = direction.Flat().Normalized();
        if (facing == Vector3.Zero) return false;

        _goalYaw = Maths.LookRotation(facing).ToEuler().Y;
        if (MathF.Abs(_goalYaw.Value - Root.Euler.Y) <= toleranceDegrees) return false;

        _wholeTurn = MathF.Abs(RemainingTurn);
        _turnTime = 0;
        _plannedTurnTime = owner._RotationSetting.Seconds(_wholeTurn);
        owner.Animator.ApplyRootMotion = true;
        return true;
    }

    void UpdateTurn()
    {
        Motor.SlowDownToIdle(turnToo: false, Motor.RampedSlowDownRate);
        var speed = Motor.Velocity.Length();
        if (speed > MaxTurningSpeed)
        {
            // Still walking: coast only while that leads towards the goal.
            var toGoal = (Request.GoalPosition - Root.Position).Flat();
            Motor.UseRootMotion(Maths.Angle(Root.DirectionToWorld(Motor.Velocity), toGoal) < 30 && speed <= toGoal.Length());
            return;
        }
        Motor.UseRootMotion(true);
        ArmFit();
        _turnTime += Clock.Delta;
        if (MathF.Abs(RemainingTurn) > TurnSnapDegrees)
        {
            DriveTurn(RemainingTurn);
            return;
        }
        FinishTurn();
        owner.Logger.Info?.Invoke($"回転処理時間： {_turnTime}s (誤差 {owner.DistanceToGoal})");
    }

    void DriveTurn(float angle)
    {
        var s = owner._OnSpotRotateSettings;
        var (gain, minChange, maxChange) = 2 * MathF.Abs(angle) > _wholeTurn || MathF.Abs(angle) > s.DecelAngle
            ? (s.AccelDirectionMultiplier, s.AccelMinSmoothThreshold, s.AccelMaxSmoothThreshold)
            : (s.DecelDirectionMultiplier, s.DecelMinSmoothThreshold, s.DecelMaxSmoothThreshold);
        var target = MathF.CopySign(MathF.Max(MathF.Abs(angle) / 360 * gain / _plannedTurnTime, MinTurnParameter), angle);
        Motor.SmoothDirection(target, _turnTime / _plannedTurnTime, minChange * Clock.Delta, maxChange * Clock.Delta);
    }

    void ArmFit()
    {
        if (FitsPosition) _fitTimeLeft ??= owner._HighPrecisionGoalFitTime;
        else _isPositionAdjusted = true;
    }

    /// <summary>Snaps onto the goal when it is near enough, or when the time for the fit has run out.</summary>
    void CheckFit()
    {
        if (_fitTimeLeft == null || _isPositionAdjusted) return;

        Vector3 from = Root.Position, goal = Request.GoalPosition;
        if (owner.DistanceToGoal > FitSnapMetres || MathF.Abs(RemainingTurn) > FitSnapDegrees)
        {
            if ((_fitTimeLeft -= Clock.Delta) > 0) return;
            owner.Logger.Warning?.Invoke($"{Clock.Frame} ゴールワープ ({from.X}, {from.Z}) → ({goal.X}, {goal.Z}) "
                + $"(誤差 {owner.DistanceToGoal} / 角度 {MathF.Abs(RemainingTurn)})");
        }
        Root.Position = goal with { Y = from.Y };
        Turn(RemainingTurn);
        _isPositionAdjusted = true;
        Motor.UseRootMotion(false);
    }

    void Turn(float degrees) => Root.Rotation = Maths.Euler(0, degrees, 0) * Root.Rotation;

    Vector3 TowardsGoal(Vector3 position, float metres) => MathUtils.MoveTowards(position, Request.GoalPosition, metres, 0);
}
