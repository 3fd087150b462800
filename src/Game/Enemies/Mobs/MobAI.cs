namespace Game;

/// <summary>
/// The decision loop of a mob. Without a target it patrols or goes back to its post; with one it closes in and attacks. Its movement and
/// attack handlers carry the decisions out.
/// </summary>
public sealed class MobAI(Mob mob)
{
    public enum State { Move, Attack, MovePostAttack, LookAround }
    public enum MoveAction { Invalid, Stop, WanderingMove, MoveToTarget, ReturningMove, RandomMove }
    public enum DetectionPriority { Nearest, Player, Partner }

    const float ArrivedSqrDistance = 0.01f;
    const float AttackRayCastCoolTime = 1;

    /// <summary>Random delays that keep the mobs of a fight from all casting in the same frame.</summary>
    const float NewDetectJitterSeconds = 0.1f, ContinueDetectJitterSeconds = 0.05f;

    /// <summary>A mob that is nearer to the player than this fills the view, and can't be shot.</summary>
    const float MinPlayerMetres = 1.8f;

    /// <summary>The room that the partner takes up beside a mob's own radius. The hole that she cuts into the mesh is smaller.</summary>
    const float PartnerRadius = 0.3f;

    // The step after an attack: how often it is taken, how often backwards, and when it is given up.
    const int RandomMovePercent = 70, BackwardMovePercent = 5;
    const float ForwardArcDegrees = 135;
    const float RandomMoveStuckSeconds = 0.5f;

    IMobMove _move = null!;
    IMobAttack _attack = null!;
    List<Transform> _waypoints = [];
    int _waypointIndex;
    bool? _moveEnabledOverride;

    /// <summary>Where the mob stood when it began to chase; null while it has nowhere to return to.</summary>
    Pose? _post;
    Vector3 _randomMoveGoal;

    float _detectTimer, _timeInRange, _attackCooldown, _sightTestCooldown, _reactionTimer, _reactionCooldown;
    bool _isBackStepLocked, _isSightClear, _isLookAroundStarted;

    /// <summary>Raised when a mob without a target finds one.</summary>
    public event Action? OnDetectTarget;

    /// <summary>Raised at the start of an attack, with whether its target is the player.</summary>
    public event Action<bool>? OnAttack;

    public MobPerception Perception { get; } = new(mob);
    public State CurrentState { get; private set; }
    public MoveAction CurrentMoveAction { get; private set; }
    public bool CanAttackFlag { get; set; } = true;
    public bool IsBerserker { get; private set; }

    /// <summary>Stands at its post and has noticed nobody.</summary>
    public bool IsIdle => CurrentState == State.Move && CurrentMoveAction == MoveAction.Stop && Perception.Target == null;

    /// <summary>A hit by a wrong element has provoked the mob.</summary>
    public bool IsReactionAttackMode => _reactionTimer > 0;
    public bool IsReactionAttackCoolDown => _reactionCooldown > 0;

    MobParamSO.Data Row => mob.MobParamData;
    bool HasHandlers => _move != null && _attack != null;
    Vector3 Position => mob.Transform.Position;
    bool IsManoeuvring => _move.IsPlayingTurnAnimation() || _move.IsPlayingBackStepAnimation();

    /// <summary>The AI does nothing until it has both handlers.</summary>
    public void SetHandlers(IMobMove? move, IMobAttack? attack)
    {
        _move = move!;
        _attack = attack!;
    }

    public void Initialize(List<Transform> wanderingPointList)
    {
        _waypoints = wanderingPointList;
        if (HasHandlers) _move.SetSkipTurnOnMoveStart(mob.SkipDetectionRayCast || Row.AttackType == Mob.AttackType.Melee);
        Reset();
    }

    public void Reset()
    {
        CurrentState = State.Move;
        CurrentMoveAction = MoveAction.Invalid;
        _waypointIndex = 0;
        _post = null;
        _detectTimer = _timeInRange = _attackCooldown = _sightTestCooldown = _reactionTimer = _reactionCooldown = 0;
        _isBackStepLocked = _isLookAroundStarted = IsBerserker = false;
        Perception.Forget();
        if (!HasHandlers) return;
        mob.StopRoutines();
        _move.Reset();
        _attack.Reset();
    }

    public void OnDeath()
    {
        Perception.Forget();
        if (!HasHandlers) return;
        mob.StopRoutines();
        _attack.ProcessMobDeath();
        _move.ProcessMobDeath();
    }

    public void OverwriteMoveEnabled(bool isEnabled)
    {
        if (isEnabled && !Row.IsMove) Log.Error($"Spawner[{mob.Spawner?.Name}]のMobは元々徘徊設定しないため、徘徊を有効には出来ません");
        else _moveEnabledOverride = isEnabled;
    }

    public void ResetMoveEnabled() => _moveEnabledOverride = null;
    public bool GetCurrentMoveEnabled() => _moveEnabledOverride ?? Row.IsMove;

    /// <summary>Makes the mob flinch and then go for the player, wherever he is.</summary>
    public void ChangeReactionMode()
    {
        if (!HasHandlers || IsReactionAttackMode || IsReactionAttackCoolDown) return;
        _reactionTimer = Row.ReactionAttackDuration;
        if (Perception.IsPartnerDetection || CurrentState == State.Attack) return;
        _attack.PlayReactionAnimation();
        _move.Stop(fitNavMesh: false);
        CurrentMoveAction = MoveAction.Stop;
    }

    public void ChangeBerserker()
    {
        if (!HasHandlers) return;
        IsBerserker = true;
        _move.ChangeBerserker();
        _attack.ChangeBerserker();
    }

    public void Update()
    {
        if (!HasHandlers) return;
        UpdateReaction();
        if (_detectTimer > 0) _detectTimer -= Clock.Delta;
        else if (CurrentState == State.Move) Detect();

        switch (CurrentState)
        {
            case State.Move:
                UpdateMove();
                break;
            case State.Attack:
                UpdateAttack();
                break;
            case State.MovePostAttack:
                UpdatePostAttack();
                break;
            case State.LookAround when !_isLookAroundStarted:
                _isLookAroundStarted = true;
                _move.LookAround(ResumeMove);
                break;
        }
        _move.Update();
        _attack.Update();
        if (Row.AttackType == Mob.AttackType.Melee) GiveWay();
        if (Row.MoveType is Mob.MoveType.Walk or Mob.MoveType.Drive) KeepOffPartner();
    }

    public void LateUpdate()
    {
        if (HasHandlers) _move.LateUpdate();
    }

    void UpdateReaction()
    {
        if (!IsReactionAttackMode) CountDown(ref _reactionCooldown);
        else if (CountDown(ref _reactionTimer)) _reactionCooldown = Row.ReactionAttackCoolTime;
    }

    void Detect()
    {
        var hadTarget = Perception.Target != null;
        Perception.Detect(isProvoked: IsReactionAttackMode && !_attack.IsPlayingReactionAnimation);
        if (Perception.Target != null)
        {
            _detectTimer = mob._ContinueDetectTargetMinIntervalTime + Rng.Range(0, ContinueDetectJitterSeconds);
            if (!hadTarget) OnDetectTarget?.Invoke();
            return;
        }
        _detectTimer = mob._NewDetectTargetMinIntervalTime + Rng.Range(0, NewDetectJitterSeconds);
        if (!hadTarget) return;
        _move.Stop(fitNavMesh: false);
        _isLookAroundStarted = false;
        CurrentState = State.LookAround;
    }

    void UpdateMove()
    {
        if (Perception.Target is { } target) Approach(target);
        else if (_post is { } post) ReturnTo(post);
        else if (GetCurrentMoveEnabled() && _waypoints.Count > 0) Wander();
        else Stop();

        CountDown(ref _attackCooldown);
        CountDown(ref _sightTestCooldown);
        if (!CanAttackFlag || TryBackStep()) return;
        _timeInRange = CheckTargetAttackable() ? _timeInRange + Clock.Delta : 0;
        if (_attackCooldown <= 0 && _timeInRange > Row.FirstAttackInterval) Attack();
    }

    void ReturnTo(Pose post)
    {
        if (!KeepMoving(MoveAction.ReturningMove, post.Position) || !IsAt(post.Position)) return;
        _post = null;
        _move.TurnTo(post.Rotation);
    }

    void Wander()
    {
        var waypoint = _waypoints[_waypointIndex].Position;
        if (!KeepMoving(MoveAction.WanderingMove, waypoint) || !_move.IsOverrun() && !IsAt(waypoint)) return;
        _waypointIndex = (_waypointIndex + 1) % _waypoints.Count;
        _move.MoveTo(_waypoints[_waypointIndex].Position);
    }

    /// <summary>Starts a move unless it is running already. Returns whether it runs.</summary>
    bool KeepMoving(MoveAction action, Vector3 goal)
    {
        if (CurrentMoveAction == action) return true;
        if (_attack.IsPlayingReactionAnimation || !_move.MoveTo(goal)) return false;
        CurrentMoveAction = action;
        _isBackStepLocked = false;
        return true;
    }

    void Approach(Transform target)
    {
        if (Row.IsDetectionMove && !CheckTargetAttackable())
        {
            Chase(target.Position);
            return;
        }
        Stop(mayFit: !Row.IsDetectionMove);
        FaceTarget();
    }

    void Chase(Vector3 goal)
    {
        if (CurrentMoveAction != MoveAction.MoveToTarget)
        {
            if (_attack.IsPlayingReactionAnimation) return;
            CurrentMoveAction = MoveAction.MoveToTarget;
            _post ??= mob.Transform.Pose;
        }
        // The partner cuts a hole into the mesh; go for its rim.
        if (Perception.IsPartnerDetection && mob.Spawner is { MoveHighPrecision: true }
            && NavMesh.Sample(goal, maxDistance: 1, NavMesh.AllAreas, out var rim))
            goal = rim.Position;

        var toSpawner = (mob.Spawner?.Transform.Position ?? Position) - Position;
        var isAtEndOfLeash = toSpawner.Length() > Row.MoveRadius && Vector3.Dot(goal - Position, toSpawner) <= 0;
        if (!isAtEndOfLeash)
        {
            _move.MoveTo(goal);
            return;
        }
        // It waits there for the target to come back, and watches it.
        _move.Stop(fitNavMesh: false);
        FaceTarget();
    }

    /// <summary>A mob that has never moved settles onto the ground as it stops.</summary>
    void Stop(bool mayFit = true)
    {
        if (CurrentMoveAction == MoveAction.Stop) return;
        _move.Stop(fitNavMesh: mayFit && CurrentMoveAction == MoveAction.Invalid);
        CurrentMoveAction = MoveAction.Stop;
    }

    void FaceTarget()
    {
        if (Perception.Target is { } target && !IsAt(target.Position)) _move.TurnTo(MathUtils.LookRotationXZ(target.Position - Position));
    }

    bool CheckTargetAttackable()
    {
        if (Perception.Target == null) return false;
        if (!Row.Chases && IsReactionAttackMode) return true;
        if (IsManoeuvring || !Perception.IsTargetWithin(Row.AttackDistance)) return false;
        if (!mob.SkipDetectionRayCast) return true;

        if (_sightTestCooldown <= 0)
        {
            _sightTestCooldown = AttackRayCastCoolTime;
            _isSightClear = Perception.HasLineOfSight(Perception.AimPoint);
        }
        return _isSightClear;
    }

    bool TryBackStep()
    {
        if (Row.AttackType != Mob.AttackType.Melee || _isBackStepLocked || IsManoeuvring) return false;
        if (!Perception.IsTargetWithin(mob._BackStepTriggerDistance) || !_move.IsThereBackStepSpace(out var point)) return false;
        _move.PlayBackStep(point);
        return _isBackStepLocked = true;
    }

    void Attack()
    {
        if (Perception.AimPoint is not { } aimPoint) return;
        _attack.AttackTo(aimPoint, Perception.IsPlayerDetection);
        CurrentState = State.Attack;
        _timeInRange = 0;
        _attackCooldown = IsBerserker ? Row.BerserkerAttackInterval : Row.AttackInterval;
        _isBackStepLocked = false;
        OnAttack?.Invoke(Perception.IsPlayerDetection);
    }

    void UpdateAttack()
    {
        Stop();
        if (Row.MoveType is Mob.MoveType.Fly or Mob.MoveType.Stationary) FaceTarget();
        if (_attack.IsAttacking) return;
        if (Row.CanMovePostAttack) CurrentState = State.MovePostAttack;
        else ResumeMove();
    }

    void UpdatePostAttack()
    {
        if (CurrentMoveAction != MoveAction.RandomMove) StartRandomMove();
        else if (_move.GetStuckTime() >= RandomMoveStuckSeconds || IsAt(_randomMoveGoal) || PassesPlayer(_randomMoveGoal - Position))
            _move.Stop(fitNavMesh: false);
        if (_move.IsStopped()) ResumeMove();
    }

    void StartRandomMove()
    {
        CurrentMoveAction = MoveAction.RandomMove;
        if (Rng.Range(0, 100) >= RandomMovePercent)
        {
            if (!_move.IsStopped()) _move.Stop(fitNavMesh: false);
            return;
        }
        var distance = Rng.Range(1, Row.MovePostAttackMaxDistance);
        var angle = Rng.Range(0, 100) < BackwardMovePercent
            ? Rng.Range(ForwardArcDegrees, 360 - ForwardArcDegrees)
            : Rng.Range(-ForwardArcDegrees, ForwardArcDegrees);
        var step = Maths.Euler(0, angle, 0).Rotate(mob.Transform.Forward) * distance;
        if (PassesPlayer(step)) step = -step;
        _randomMoveGoal = Position + step;
        _move.MoveTo(_randomMoveGoal);
    }

    /// <summary>Whether a step would bring the mob too near to the player.</summary>
    bool PassesPlayer(Vector3 step)
    {
        var toPlayer = (Player.Instance.Transform.Position - Position).Flat();
        var nearest = step.Flat() * Maths.Clamp01(Vector3.Dot(toPlayer, step) / step.LengthSquared());
        return Vector3.Dot(toPlayer, step) > 0 && Vector3.Distance(toPlayer, nearest) < MinPlayerMetres;
    }

    /// <summary>
    /// Keeps a striker out of the face of a player who walks into it, or who stands beside the partner whom it attacks. From a player whom
    /// it attacks itself it steps back; with its back to a wall it slides along that.
    /// </summary>
    void GiveWay()
    {
        const float MetresPerSecond = 10, AlongWallMetresPerSecond = 2.5f;
        if (Player.Instance.FaceTransform is not { } face) return;
        var offset = (Position - face.Position).Flat();
        var missing = MinPlayerMetres - offset.Length();
        if (missing <= 0) return;
        var away = offset.Normalized();
        if (Perception.IsPlayerDetection && Player.Instance.DeltaMovement == Vector3.Zero)
        {
            if (CurrentState == State.Attack || IsManoeuvring || _move.IsThereBackStepSpace(out _)) return;
            var slide = MathF.Min(missing, AlongWallMetresPerSecond * Clock.Delta);
            if (FindWayAlongWall(away, MinPlayerMetres) is { } along) TryShift(along * slide);
            return;
        }
        ShiftAway(away, MathF.Min(missing, MetresPerSecond * Clock.Delta));
    }

    /// <summary>Moves a mob off the partner, or round her. The two don't collide, so its path or its attack may lead into her.</summary>
    void KeepOffPartner()
    {
        const float MetresPerSecond = 5, MaxHeightMetres = 1.5f;
        var offset = Position - Partner.Instance.Transform.Position;
        var missing = mob.ColliderRadius + PartnerRadius - offset.Flat().Length();
        if (missing <= 0 || MathF.Abs(offset.Y) > MaxHeightMetres) return;
        // Tests the whole way, since the first part of it may lie in the hole that she cuts into the mesh.
        ShiftAway(offset.Flat().Normalized(), missing, MathF.Min(MetresPerSecond * Clock.Delta / missing, 1));
    }

    /// <summary>Takes the mob a part of the way in a direction or, if something is in the way there, aside.</summary>
    void ShiftAway(Vector3 away, float metres, float part = 1)
    {
        var aside = Vector3.Cross(Vector3.UnitY, away);
        foreach (var direction in (ReadOnlySpan<Vector3>)[away, away + aside, away - aside, aside, -aside])
            if (TryShift(direction * metres, part)) return;
    }

    /// <summary>The direction along the wall behind the mob in which it gets away from the player; null if there is no room.</summary>
    Vector3? FindWayAlongWall(Vector3 away, float metres)
    {
        if (!NavMesh.Ray(Position, Position + away * metres, NavMesh.AllAreas, out var wall)) return null;
        var along = Vector3.Cross(Vector3.UnitY, wall.Normal);
        if (Vector3.Dot(along, away) < 0) along = -along;
        foreach (var direction in (ReadOnlySpan<Vector3>)[along, -along])
            if (!NavMesh.Ray(Position, Position + direction * metres, NavMesh.AllAreas, out _)) return direction;
        return null;
    }

    bool TryShift(Vector3 way, float part = 1)
    {
        if (NavMesh.Ray(Position, Position + way, NavMesh.AllAreas, out var reached)) return false;
        mob.Transform.Position = Maths.Lerp(Position, reached.Position, part) with { Y = Position.Y };
        return true;
    }

    void ResumeMove()
    {
        CurrentState = State.Move;
        _detectTimer = _sightTestCooldown = 0;
    }

    bool IsAt(Vector3 point) => MathUtils.SqrMagnitudeXZ(Position, point) <= ArrivedSqrDistance;

    /// <summary>Returns whether the timer has run out.</summary>
    static bool CountDown(ref float timer)
    {
        timer = MathF.Max(timer - Clock.Delta, 0);
        return timer == 0;
    }
}
