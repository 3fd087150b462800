/*
 * StartNavigation stores a request and enters PathPending; from there the states run through an
 * optional turn on the spot and AgentMove to GoalTurn or GoalFit. Each unpaused Step first tries
 * the hand-off to the short-step agent, then checks for an end, then advances the current state,
 * while OnRootMotion carries the animator's movement over to Root. Ends found by Step go through
 * End, which sets the result and calls StopNavigation. The navigation agent is enabled only during
 * a walk, and that, not _request, tells whether one is running.
 */
namespace Game;

/// <summary>
/// Walks a character to a goal by root motion. A <see cref="NavAgent"/> on a parent plans the path; <see cref="PathSteering"/> turns it
/// into animator parameters, and <see cref="GoalFitter"/> turns and places the body at the goal. Lives on the animator's object.
/// </summary>
public sealed partial class LocomotionAgent : Component, IRootMotionReceiver
{
    const float GrounderFadeSpeed = 10;

    /// <summary>Hands the last step to the <see cref="ShortLocomotionAgent"/>, timed by a <see cref="FootPoseChecker"/>.</summary>
    public bool _UseShortLocomotion, _UseFootPoseChecker;

    /// <summary>Seconds allowed in one navigation state; 0 for no limit.</summary>
    public float _MoveTimeout = 60;
    /// <summary>
    /// When false, the Body's kinematic flag is left alone.
    /// </summary>
    public bool _ControlKinematic = true;

    /// <summary>Turns on the spot of up to this many degrees are made at once, without animation.</summary>
    public float _FitAcceptableAngleOnStart, _FitAcceptableAngleOnGoal;
    /// <summary>
    /// With these defaults any turn is planned to take one second, whatever its angle.
    /// </summary>
    public RotationParams _RotationSetting = new(RotationMethod.ConstantTime, UnitTime: 1, UnitAngle: 0);
    public float _LookAtForwardAngle = 120;
    public float _PartnerProximityRadius = 2;

    /// <summary>Seconds after which a strafing body turns to the path; negative for never.</summary>
    public float _EndStrafeTime = 1;
    public float _PathCorrectionRadiansDelta = 1;
    public float _PathCorrectionMinDistance = 0.05f;
    public float _BaseOffsetRecalcDist = 0.01f;
    /// <summary>
    /// Metres per frame, not per second: at 0.001, a height difference of 3 cm takes 30 frames to
    /// even out.
    /// </summary>
    public float _MaxBaseOffsetStepValue = 0.001f;
    /// <summary>
    /// Seconds the goal fit may take. When they run out, GoalFitter puts the character on the goal
    /// in one step.
    /// </summary>
    public float _HighPrecisionGoalFitTime = 1.8f;
    public float _RotateByCodeAngleThreshold = 120;
    public float _RotateByCodeSpeedThreshold;
    public OnSpotRotateSettings _OnSpotRotateSettings = new();
    public bool _OverrideHighPrecFlag = true;
    public HighPrecSettings _OverrideHighPrecSettings = new();
    public float _HeadDirectionTurnAngleThreshold = 150;
    public float _BodyToHeadAngleThreshold = 5;

    readonly PathSteering _steering;
    readonly GoalFitter _fitter;
    readonly GroundOffset _ground;
    readonly StallDetector _stall = new();
    FootPoseChecker? _footPose;
    /// <summary>
    /// Kept after the walk has ended, so that late checks and logs can still use it. It is null
    /// only before the first walk.
    /// </summary>
    NavigationRequest? _request;
    /// <summary>
    /// StartNavigation settles the flags of the previous walk, except _isGrounded, which
    /// StopNavigation clears, and _isFirstFrameOfState, which ChangeState sets.
    /// </summary>
    bool _allowShortLocomotion, _isGoalReached, _isFirstFrameOfState, _isSettlingAfterHandOff, _isGrounded;
    float _walkedTime;

    public LocomotionAgent()
    {
        // The helpers take this agent as their owner, which a field initializer can't pass, so
        // they are built here.
        Motor = new LocomotionMotor(this);
        _steering = new PathSteering(this);
        _fitter = new GoalFitter(this);
        _ground = new GroundOffset(this);
    }

    /// <summary>The layers that a character walks on.</summary>
    public static int FloorMask => Layers.Mask("Default", "PartnerBlock");

    public Logger Logger { get; set; } = Logger.Default;
    public int AreaMask { get; set; } = NavMesh.Walkable;
    /// <summary>
    /// Looked up on first use and then kept. Root depends on it, so the component can't work
    /// without a NavAgent on its object's parents.
    /// </summary>
    public NavAgent Agent => field ??= Object.GetInParents<NavAgent>()!;
    public Animator Animator => field ??= Get<Animator>()!;
    public AgentState CurrentAgentState { get; private set; }
    public NavigationState CurrentNavigationState { get; private set; }
    public bool IsTurnEnd => _fitter.IsTurnEnd;

    internal LocomotionMotor Motor { get; }
    internal IKManager? IK => field ??= Get<IKManager>();
    internal NavigationRequest Request => _request!;
    internal MoveSettingSO MoveSetting => _request?.MoveSetting ?? MoveSettingSO.Default;
    internal float NavigationStateTime { get; private set; }

    /// <summary>The walk got as near to the goal as it could, without reaching it.</summary>
    internal bool IsMoveLimitReached { get; private set; }

    /// <summary>The character's root, which this component moves.</summary>
    internal Transform Root => Agent.Transform;
    internal float DistanceToGoal => (Request.GoalPosition - Root.Position).Flat().Length();

    ShortLocomotionAgent? ShortAgent => field ??= Get<ShortLocomotionAgent>();
    bool IsTimedOut => _MoveTimeout > 0 && NavigationStateTime > _MoveTimeout;

    /// <summary>
    /// Stays true after the request's walk has ended, until another one starts. Null matches only
    /// before the first walk.
    /// </summary>
    public bool IsCurrentRequest(NavigationRequest? request) => request == _request;
    /// <summary>
    /// With a radius of 0 this holds only exactly on the goal; such walks normally arrive through
    /// ReachMoveLimit.
    /// </summary>
    public bool InGoalRadius() => _request != null && DistanceToGoal <= _request.GoalRadius;

    /// <summary>Positive to the right.</summary>
    public float GetAngleFromForward(Vector3 worldDirection) => MathUtils.SignedAngleY(Root.Forward, worldDirection);

    /// <summary>Starts a walk, replacing the current one. A high-precision request is given this agent's precision settings.</summary>
    public void StartNavigation(NavigationRequest request)
    {
        _request = request;
        // Writes into the caller's own request object, so its radius and pull limits are replaced
        // for good.
        if (request.IsHighPrecisionMode && _OverrideHighPrecFlag)
        {
            request.GoalRadius = _OverrideHighPrecSettings.GoalRadius;
            request.FixPosOnGoalTurnMin = _OverrideHighPrecSettings.FixPosOnGoalTurnMin;
            request.FixPosOnGoalTurnMax = _OverrideHighPrecSettings.FixPosOnGoalTurnMax;
            Logger.Info?.Invoke("HighPrec Setting Override");
        }
        if (request.MoveSetting == null) Logger.Info?.Invoke("既定のMoveSettingを使う");

        Agent.Enabled = true;
        Agent.Speed = MoveSetting.AgentSpeed;
        Agent.Acceleration = MoveSetting.AgentAcceleration;
        SetKinematic(true);
        // Reads the root's present height, so that switching the agent on doesn't make the
        // character jump.
        _ground.Begin();
        Agent.SimulatedPosition = Root.Position;
        Agent.ResetPath();
        Agent.SetDestination(request.GoalPosition);
        // The agent has to wait while the path is computed and during a turn on the spot; the
        // first frame of Move releases it.
        Agent.IsStopped = true;

        _isGoalReached = IsMoveLimitReached = _isSettlingAfterHandOff = false;
        _allowShortLocomotion = request.AllowShortLocomotion && _UseShortLocomotion;
        _fitter.Reset();
        _stall.Reset();
        Motor.Start();
        CurrentAgentState = AgentState.Move;
        ChangeState(NavigationState.PathPending);
    }

    public void StopNavigation(bool stopImmediately)
    {
        // A character that is being destroyed may have outlived its map's navigation mesh.
        if (CurrentNavigationState != NavigationState.Stop && Agent.IsActiveAndEnabled)
        {
            _ground.PlaceOnGround();
            IK?.GrounderFBBIK?.Weight = 0;
        }
        Agent.Enabled = false;
        SetKinematic(false);
        _isGrounded = false;
        // Rate 1 stops the animation at once. With the ramped rate this is only the first step,
        // and StepInactive goes on until the motor is idle.
        Motor.SlowDownToIdle(turnToo: true, stopImmediately ? 1 : Motor.RampedSlowDownRate);
        ChangeState(NavigationState.Stop);

        if (_request == null) return;
        Logger.Info?.Invoke($"{Clock.Frame} ロコモーション時間 {_walkedTime} 座標 {Root.Position} （誤差 {DistanceToGoal}）");
        // Comes last because the callback may start another walk, whose state the lines above
        // would otherwise undo.
        _request.OnNavigationStop?.Invoke();
    }

    public void OnRootMotion()
    {
        if (_request == null || !Agent.Enabled || Clock.Delta <= 0) return;
        if (!Animator.ApplyRootMotion)
        {
            // Without root motion the agent's simulated position leads, and the root follows it.
            if (Motor.ApplyRootMotionPosition) Root.Position = Agent.SimulatedPosition;
            return;
        }
        if (Motor.ApplyRootMotionRotation)
        {
            Root.Rotation = Animator.RootRotation;
            // If the animator sits on a child of the root, the child is set back to neutral;
            // otherwise it would add the same rotation a second time.
            if (Transform != Root) Transform.LocalRotation = Quaternion.Identity;
        }
        if (!Motor.ApplyRootMotionPosition) return;

        var isWalking = CurrentNavigationState == NavigationState.AgentMove;
        // A walk must not overshoot its goal, while a turn at the goal may be drawn onto it, so
        // each has its own correction.
        var position = isWalking ? _steering.StopAtGoal(Animator.RootPosition) : _fitter.PullToGoal(Animator.RootPosition);
        // Has to be set before the height is read back below, or the walk would use the height of
        // the previous place.
        Agent.SimulatedPosition = position;
        // The clips are flat, so on slopes and stairs the height comes from the navigation mesh.
        Root.Position = isWalking ? position with { Y = Agent.SimulatedPosition.Y } : position;
        if (Transform != Root) Transform.LocalPosition = Vector3.Zero;
    }

    /// <summary>
    /// Off until StartNavigation, since an enabled agent means a running walk.
    /// </summary>
    protected override void Wake() => Agent.Enabled = false;

    /// <summary>
    /// Without a body IK the checker stays null, and the hand-off then doesn't wait for a foot
    /// pose.
    /// </summary>
    protected override void Start()
    {
        if (_UseFootPoseChecker && IK?.FBBIK is { } body) _footPose = new FootPoseChecker(body);
    }

    protected override void Step()
    {
        // Many of the rules work per frame, and callers must not miss a result during a pause.
        if (Clock.Delta <= 0) return;

        // Runs before TryHandOff, so that the hand-off judges this frame's pose.
        _footPose?.Update();
        FadeGrounder();
        if (!Agent.Enabled || _request == null) StepInactive();
        else if (TryHandOff()) return;
        else CheckResult();

        var state = CurrentNavigationState;
        // The walk waits for the animator to enter locomotion. State time stands still meanwhile,
        // so the wait counts neither towards the timeout nor towards the stall check's grace
        // period.
        if (state == NavigationState.AgentMove && !Motor.IsEnteringOrInLocomotion) return;

        StepState();
        if (Agent.Enabled) _ground.Step();
        // Skipped when the state has just changed, so a new state starts its clock at exactly 0.
        if (state == CurrentNavigationState) NavigationStateTime += Clock.Delta;
        // The agent is released on the first frame of Move, so path finding and the turn before
        // the walk aren't counted.
        if (Agent is { Enabled: true, IsStopped: false }) _walkedTime += Clock.Delta;
    }

    void StepInactive()
    {
        CurrentAgentState = AgentState.Inactive;
        if (Motor.IsIdle) return;

        Motor.UseRootMotion(false);
        Motor.SlowDownToIdle(turnToo: true, Motor.RampedSlowDownRate);
        if (!_isSettlingAfterHandOff) return;
        // A second slowdown in the same frame makes the walk fade faster under the short step.
        // Once the gait can't be seen, the rest is dropped at once.
        Motor.SlowDownToIdle(turnToo: true, Motor.IsGaitVisible ? Motor.SlowDownRate : 1);
        if (Motor.IsIdle) _footPose?.Reset();
    }

    /// <summary>Passes the last step to the short-step agent, once the goal is in its range and the feet are in a fitting pose.</summary>
    bool TryHandOff()
    {
        if (!_allowShortLocomotion || CurrentNavigationState == NavigationState.PathPending || ShortAgent is not { } shortAgent)
            return false;
        // Too near for a short step. The flag stays off until the next StartNavigation, so this
        // walk ends in the normal way even if the distance grows again.
        if (DistanceToGoal <= shortAgent.MinDistance)
        {
            _allowShortLocomotion = false;
            return false;
        }
        // Without a foot pose checker the comparison with false fails, and distance and path alone
        // decide.
        if (DistanceToGoal > shortAgent.MaxDistance || !_steering.IsOnLastSegment || _footPose?.IsGoodToTransit == false) return false;

        var request = Request;
        // With a facing wanted, the direction is taken from the goal, where the character will
        // stand, and not from her present place. Without one she faces along the last step.
        var facing = request.HasGoalTurnTarget ? request.FacingFrom(request.GoalPosition) : request.GoalPosition - Root.Position;
        var rotation = facing.Flat() == Vector3.Zero ? Root.Rotation : MathUtils.LookRotationXZ(facing);
        Animator.ApplyRootMotion = false;
        Motor.LeaveLocomotion();
        // Set before End, whose callback may start a walk that clears the flag; set afterwards, it
        // would leak into that walk.
        _isSettlingAfterHandOff = true;
        End(AgentState.ShortLocomotion);
        shortAgent.StartMove(new(request.GoalPosition, rotation, request.OnGoalStop, _footPose?.FootPose ?? FootPose.None));
        return true;
    }

    void CheckResult()
    {
        // Held in a local because End may replace the current request through its callback.
        // OnGoalStop has to go to the walk that ended.
        var request = Request;
        if (_isGoalReached || InGoalRadius())
        {
            if (CurrentNavigationState == NavigationState.GoalTurn && IsTimedOut) _fitter.FinishTurn();
            // Being within the radius isn't the end yet: Move still has to call Arrive, and the
            // fitter to complete the turn and the fit.
            if (!_fitter.IsDone) return;
            Animator.ApplyRootMotion = false;
            End(AgentState.GoalStop);
            request.OnGoalStop?.Invoke();
            return;
        }
        // No distance left outside the goal radius means that the path ends short of the goal.
        var isPathEnd = !Agent.PathPending && Agent.RemainingDistance == 0;
        if (!isPathEnd && !IsTimedOut) return;

        // If this counts as arrival, the walk isn't ended here: _isGoalReached makes the next Move
        // call Arrive, so the turn at the goal still takes place.
        if (!ReachMoveLimit(request.IsHighPrecisionMode, isPathEnd ? $"{DistanceToGoal}" : "タイムアウト")) return;
        var reason = isPathEnd ? "止まった" : "タイムアウトのため止まった";
        Logger.Info?.Invoke($"{Clock.Frame} {_walkedTime} {reason} {Agent.RemainingDistance} 座標 {Root.Position} （誤差 {DistanceToGoal}）");
    }

    /// <summary>The walk can't go on. Returns true if that counts as arrival; otherwise it fails.</summary>
    bool ReachMoveLimit(bool isNearEnough, string reason)
    {
        IsMoveLimitReached = true;
        // A high-precision walk or a radius of 0 accepts the spot. A normal walk with a radius of
        // 0.2 that is stuck at 0.3 ends as NoRouteStop.
        _isGoalReached = isNearEnough || Request.GoalRadius <= 0;
        if (_isGoalReached) return true;

        Logger.Info?.Invoke($"{Clock.Frame} ルートが見つからなかった {Request.GoalPosition} ({reason}) 座標 {Root.Position}");
        End(AgentState.NoRouteStop);
        return false;
    }

    /// <summary>The result is set first, because the stop callback may start the next walk.</summary>
    void End(AgentState result)
    {
        CurrentAgentState = result;
        StopNavigation(stopImmediately: false);
    }

    void StepState()
    {
        var isFirstFrame = _isFirstFrameOfState;
        // Cleared before the switch, because a case may change the state and so set the flag for
        // the next frame.
        _isFirstFrameOfState = false;
        switch (CurrentNavigationState)
        {
            // While the path is still pending no case matches, and the state simply waits;
            // CheckResult watches the timeout.
            case NavigationState.PathPending when !Agent.PathPending:
                _walkedTime = 0;
                _steering.Begin();
                // The state changes before the callback runs, so a callback that stops or replaces
                // the walk has the last word.
                ChangeState(Request.StartState);
                Request.OnNavigationStart?.Invoke();
                break;
            case NavigationState.TurnToTarget:
                TurnBeforeWalking(Agent.SteeringTarget, isFirstFrame);
                break;
            case NavigationState.TurnToLookAt:
                TurnBeforeWalking(Request.LookAtPos, isFirstFrame);
                break;
            case NavigationState.AgentMove:
                Move(isFirstFrame);
                break;
            case NavigationState.GoalTurn:
                // A walk without high precision stays in GoalTurn; CheckResult ends it once the
                // fitter is done.
                if (_fitter.StepTurn(isFirstFrame) && Request.IsHighPrecisionMode) ChangeState(NavigationState.GoalFit);
                break;
            case NavigationState.GoalFit:
                _fitter.StepFit();
                break;
        }
    }

    void TurnBeforeWalking(Vector3 point, bool isFirstFrame)
    {
        // The direction is taken anew each frame, but the fitter sets its goal angle only on the
        // first. When it reports the end, it has reset itself for the turn at the goal.
        if (!_fitter.StepStartTurn(point - Root.Position, isFirstFrame)) return;
        _steering.StartStrafing();
        ChangeState(NavigationState.AgentMove);
    }

    void Move(bool isFirstFrame)
    {
        if (isFirstFrame)
        {
            Animator.ApplyRootMotion = true;
            Motor.UseRootMotion(true);
            Agent.IsStopped = false;
        }
        // _isGoalReached covers walks that stopped outside the radius but were accepted as
        // arrived.
        if (_isGoalReached || InGoalRadius())
        {
            Arrive(isFirstFrame);
            return;
        }
        // Lets FadeGrounder bring in the foot grounding. It is set only here, so a turn before the
        // walk runs without it.
        _isGrounded = true;
        _steering.Step();
        // If the steering step has taken the walk out of AgentMove, there is no movement left to
        // judge for a stall.
        if (CurrentNavigationState != NavigationState.AgentMove) return;

        // IsStalled stands first so that it is called with each frame's velocity, even during the
        // grace period. Swapping the two conditions would withhold those frames from it.
        if (!_stall.IsStalled(Motor.Velocity, Request) || NavigationStateTime <= StallDetector.GraceSeconds) return;
        // Stricter than at a path's end: a stalled high-precision walk counts as arrived only
        // within 0.1 m, for example at 0.08 but not at 0.15, unless its radius is 0.
        if (!ReachMoveLimit(Request.IsHighPrecisionMode && DistanceToGoal < GoalFitter.MaxPullMetres, "限界まで")) return;
        Logger.Info?.Invoke($"{Clock.Frame} {_walkedTime} 限界まで移動した (距離 = {DistanceToGoal} / 履歴数 {_stall.Window}) 座標 {Root.Position}");
    }

    void Arrive(bool withoutWalking)
    {
        if (!_isGoalReached)
            Logger.Info?.Invoke($"{Clock.Frame} {_walkedTime} ゴールに到着した。座標 {Root.Position} （誤差 {DistanceToGoal}） "
                + $"現在速度 {Motor.Velocity.Length()} Agent速度 {Agent.Speed}");
        // Once set it holds, so drifting out of the radius during the turn doesn't restart the
        // walk.
        _isGoalReached = true;
        if (!Request.HasGoalTurnTarget)
        {
            _fitter.SkipTurn();
            // Also used without high precision: SkipTurn has then marked the position as done too,
            // StepFit does nothing, and the next CheckResult ends the walk.
            ChangeState(NavigationState.GoalFit);
            return;
        }
        ChangeState(NavigationState.GoalTurn);
        // Raised here only if the character had already arrived in the first frame of AgentMove.
        if (withoutWalking) Request.OnFaceGoalDirection?.Invoke();
    }

    void ChangeState(NavigationState state)
    {
        Logger.Info?.Invoke($"{Clock.Frame} NavigationState {CurrentNavigationState} >> {state}");
        CurrentNavigationState = state;
        NavigationStateTime = 0;
        // Even a change to the same state counts as a fresh start, with its time at 0 and its
        // first-frame work done again.
        _isFirstFrameOfState = true;
    }

    void SetKinematic(bool isKinematic)
    {
        if (_ControlKinematic) Agent.Get<Body>()?.IsKinematic = isKinematic;
    }

    void FadeGrounder()
    {
        if (IK?.GrounderFBBIK is not { } grounder) return;
        // A disabled grounder counts as weight 0, whatever it last held, so it fades in from
        // nothing. At 10 per second a full fade takes 0.1 s.
        grounder.Weight = Maths.MoveTowards(grounder.Enabled ? grounder.Weight : 0, _isGrounded ? 1 : 0, GrounderFadeSpeed * Clock.Delta);
        grounder.Enabled = grounder.Weight > 0;
    }
}
