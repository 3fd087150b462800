/*
 * Turns a navigation path into speed and turn parameters and root rotation, frame by frame. Begin
 * copies the agent's corners and chooses between walking and strafing. Each Step then opens a
 * segment if the agent's steering target has changed, updates the braking from the remaining path
 * distance, and hands over to Walk or Strafe. Both send their turn through LimitTurn and
 * TurnByCode, so they share the committed side and the goal facing. StopAtGoal stands apart and
 * only corrects a position it is given.
 */
namespace Game;

/// <summary>
/// Steers a <see cref="LocomotionAgent"/> along its path. The character either walks facing the way she goes, or strafes: she keeps her
/// facing for a while and steps sideways or backwards.
/// </summary>
sealed class PathSteering(LocomotionAgent owner)
{
    const float GoalSnapMetres = 0.01f;
    const float SharpCornerDegrees = 75;
    const float SharpCornerSpeed = 0.5f;
    const float MaxSpeedChange = 0.05f;

    /// <summary>Degrees per frame. A wider turn at once is seen as a jump.</summary>
    const float MaxTurnByCode = 8;

    readonly PathTracker _path = new();
    readonly ApproachSlowDown _slowDown = new();
    /// <summary>
    /// The directions are body facings, not movement: a strafe blends from _currentDirection to
    /// _nextDirection while it steps towards the corner.
    /// </summary>
    Vector3 _currentCorner, _currentDirection, _nextDirection;
    Vector3? _nextCorner;
    /// <summary>
    /// While _isFacingGoal is set, _nextDirection holds the goal facing, and new segments leave it
    /// alone unless the path changes.
    /// </summary>
    bool _useStrafe, _isFacingGoal;
    float _strafeTime, _directionBlend;

    /// <summary>The side that a wide turn has committed to: 1 right, -1 left, 0 undecided.</summary>
    int _turnSide;

    public bool IsOnLastSegment => _path.IsOnLastSegment;

    Transform Root => owner.Root;
    NavAgent Agent => owner.Agent;
    LocomotionMotor Motor => owner.Motor;
    MoveSettingSO Setting => owner.MoveSetting;
    LocomotionAgent.NavigationRequest Request => owner.Request;
    /// <summary>
    /// Both are degrees for this frame: the goal setting is taken as it is, while the agent's speed
    /// is scaled by time, so 120 at a delta of 1/60 gives 2.
    /// </summary>
    float TurnLimit => _isFacingGoal ? Setting.FaceGoalRotateSpeed : Agent.AngularSpeed * Clock.Delta;

    /// <summary>Call when the path is ready.</summary>
    public void Begin()
    {
        // Null differs from any steering target, so the next Step opens a segment, starting at the
        // root's position.
        _nextCorner = null;
        _nextDirection = Root.Forward;
        _isFacingGoal = false;
        _strafeTime = 0;
        _useStrafe = ShouldStrafe();
        // Has to precede the start of the brake, whose distance is measured over the stored
        // corners.
        _path.Store(Agent.Corners);
        _slowDown.Begin(Setting, Request.GoalRadius, _path.Distance(Root.Position, Request.GoalPosition));
        owner.Logger.Info?.Invoke($"Path {_path} UseStrafe = {_useStrafe}");
    }

    /// <summary>Call after a turn on the spot: the walk keeps the new facing, and the rest of the turn must not bend it.</summary>
    public void StartStrafing()
    {
        // Overrides the choice made in Begin, so it must come after it.
        _useStrafe = true;
        _nextDirection = Root.Forward;
        Motor.SetDirection(0);
    }

    public void Step()
    {
        // Comes first because it may replace the stored path or move its index, and the distance
        // below depends on both.
        if (_nextCorner != Agent.SteeringTarget) BeginSegment();

        var distance = _path.Distance(Root.Position, Request.GoalPosition);
        // Read before the brake steps, so that the callback fires only on the frame where braking
        // sets in.
        var wasBraking = _slowDown.Level > 0;
        Agent.Speed = _slowDown.Step(distance, Agent.Speed, Motor.Velocity.Length());
        // A changed path clears _isFacingGoal, so the facing is worked out again and its callback
        // can fire again.
        var startsFacing = Request.HasGoalTurnTarget && !_isFacingGoal && distance <= Setting.FaceGoalDirectionDist;
        if (startsFacing) FaceGoal();

        if (_useStrafe) Strafe(Agent.SteeringTarget);
        else Walk(Agent.SteeringTarget);

        // Last, because a callback may stop or replace the walk.
        if (!wasBraking && _slowDown.Level > 0) Request.OnApproachSlowDown?.Invoke();
        if (startsFacing) Request.OnFaceGoalDirection?.Invoke();
    }

    /// <summary>Corrects a root motion position: snaps it onto a near goal, and keeps a precise walk from overshooting.</summary>
    public Vector3 StopAtGoal(Vector3 position)
    {
        // Compared on the ground plane; the result keeps the height of the given position.
        Vector3 goal = Request.GoalPosition.Flat(), from = Root.Position.Flat(), to = position.Flat();
        if (Vector3.Distance(to, goal) <= GoalSnapMetres) return goal with { Y = position.Y };
        // A step no longer than the way to the goal can't pass it. Going from 0 to 0.3 with the
        // goal at 0.2, the step is too long, and the nearest point on it, 0.2, is returned.
        if (!Request.IsHighPrecisionMode || Vector3.Distance(from, to) <= Vector3.Distance(from, goal)) return position;
        if (!MathUtils.NearestPointOnLine(from, to, goal, out var nearest, allowExtendedLine: false)) return position;

        owner.Logger.Info?.Invoke($"{Clock.Frame} 行き過ぎ処理： ({to.X}, {to.Z}) → ({nearest.X}, {nearest.Z})");
        return nearest with { Y = position.Y };
    }

    /// <summary>
    /// Needs the look target within _LookAtForwardAngle. Then she strafes if the goal lies outside
    /// that angle, where walking would turn her away from the target, or if either of them is
    /// within _PartnerProximityRadius.
    /// </summary>
    bool ShouldStrafe()
    {
        Vector3 look = (Request.LookAtPos - Root.Position).Flat(), goal = (Request.GoalPosition - Root.Position).Flat();
        if (MathF.Abs(owner.GetAngleFromForward(look)) >= owner._LookAtForwardAngle) return false;
        return MathF.Abs(owner.GetAngleFromForward(goal)) >= owner._LookAtForwardAngle
            || MathF.Min(goal.Length(), look.Length()) <= owner._PartnerProximityRadius;
    }

    void BeginSegment()
    {
        owner.Logger.Info?.Invoke($"{Clock.Frame} Steer {_nextCorner} >> {Agent.SteeringTarget}");
        _currentCorner = _nextCorner ?? Root.Position;
        _currentDirection = _nextDirection;
        _nextCorner = Agent.SteeringTarget;
        _turnSide = 0;
        _directionBlend = 0;
        // On the last segment, a path shrunk to its final corner still matches, so it doesn't
        // cancel the goal facing.
        if (!_path.Matches(Agent.Corners))
        {
            var old = owner.Logger.Info == null ? "" : _path.ToString();
            _path.Store(Agent.Corners);
            _isFacingGoal = false;
            owner.Logger.Info?.Invoke($"PathChange {old} {_path}");
        }
        if (_path.AdvanceTo(Agent.SteeringTarget) && !_isFacingGoal) _nextDirection = _path.SegmentDirection;
    }

    void FaceGoal()
    {
        // If the goal position yields no direction, the facing is taken from where she stands.
        var facing = Request.FacingFrom(Request.GoalPosition);
        _nextDirection = (facing == Vector3.Zero ? Request.FacingFrom(Root.Position) : facing).Normalized();
        _isFacingGoal = true;
        owner.Logger.Info?.Invoke($"{Clock.Frame} FaceGoal {_nextDirection}");
    }

    void Walk(Vector3 corner)
    {
        var toCorner = (corner - Root.Position).Flat();
        var velocity = Agent.DesiredVelocity;
        if (toCorner.Length() > owner._PathCorrectionMinDistance)
            velocity = Maths.RotateTowards(velocity, toCorner, MathF.Max(owner._PathCorrectionRadiansDelta, 0) * Maths.RadToDeg);
        if (_slowDown.Level > 0)
        {
            // Caps the speed at the braked agent speed, but not below the target: with 0.5 desired
            // and a target of 0.2, an agent speed of 0.3 gives 0.3, and 0.1 gives 0.2.
            velocity = velocity.Normalized() * MathF.Max(MathF.Min(velocity.Length(), Agent.Speed), _slowDown.TargetSpeed);
            if (MathF.Abs(velocity.Z) < 0.05f && MathF.Abs(velocity.X) is > 0.05f and < 0.2f) velocity.X *= 2;
        }
        Motor.StrafeSpeed = MathF.Max(Motor.StrafeSpeed - Setting.StrafeAcceleration * Clock.Delta, 0);
        Motor.Accelerate(velocity, _slowDown.Level > 0 ? 2 * MaxSpeedChange : MaxSpeedChange);

        var angle = owner.GetAngleFromForward(_isFacingGoal ? _nextDirection : toCorner);
        var turn = LimitTurn(angle);
        // The motor limits the parameter to 0.5 either way, so a half turn just reaches it: 180
        // gives 0.5, 90 gives 0.25.
        Motor.SetDirection(turn / 360);
        TurnByCode(turn, angle);
    }

    void Strafe(Vector3 corner)
    {
        // The body's direction blends from one segment to the next over the first third of the new one.
        var segment = Vector3.DistanceSquared(corner, _currentCorner);
        var travelled = Vector3.DistanceSquared(Root.Position, _currentCorner);
        // Both distances are squared, hence 9 for a third: on a 3 m segment, 0.5 m gives 9 * 0.25
        // / 9 = 0.25, and 1 m gives 1. The maximum keeps the blend from running back, and a
        // segment without length counts as blended.
        _directionBlend = MathF.Max(_directionBlend, segment > 0 ? 9 * travelled / segment : 1);
        var angle = owner.GetAngleFromForward(Maths.Lerp(_currentDirection, _nextDirection, _directionBlend));

        Motor.StrafeSpeed = NextStrafeSpeed(Motor.StrafeSpeed, (corner - Root.Position).Flat().Length(), angle);
        var next = AdvanceAlongPath(corner, Motor.StrafeSpeed * Clock.Delta);
        Agent.SimulatedPosition = next;
        Motor.Accelerate((next - Root.Position).Flat() / Clock.Delta, MaxSpeedChange);

        _strafeTime += Clock.Delta;
        // Until here she has only moved, not turned. A negative _EndStrafeTime keeps her facing
        // until the goal facing begins.
        if (!_isFacingGoal && (owner._EndStrafeTime < 0 || _strafeTime <= owner._EndStrafeTime)) return;

        var turn = LimitTurn(angle);
        var wanted = Maths.Euler(0, turn, 0).Rotate(Root.Forward);
        // For unit vectors 0.01 is a gap of 0.1, about 6 degrees; smaller turns are taken whole,
        // wider ones are smoothed.
        if (Vector3.DistanceSquared(Root.Forward, wanted) >= 0.01f)
            turn = owner.GetAngleFromForward(Maths.Lerp(Root.Forward, wanted, LocomotionMotor.Smoothing));
        Motor.SmoothDirection(turn / 360, LocomotionMotor.Smoothing, LocomotionMotor.MinChange);
        TurnByCode(turn, angle);
    }

    float NextStrafeSpeed(float speed, float distanceToCorner, float angle)
    {
        var target = _slowDown.TargetSpeed;
        // Braking doesn't go below the target, and a speed already under it is held, not raised.
        if (_slowDown.Level > 0)
            return speed > target ? MathF.Max(speed * (1 - Setting.ApproachSlowDownRate * Clock.Delta), target) : speed;

        var change = Setting.StrafeAcceleration * Clock.Delta;
        // From v² = u² + 2as: slowing from 1.5 to 0.5 at 8 takes (2.25 - 0.25) / 16 = 0.125 m. The
        // angle tested below is the body's remaining turn, not the bend of the path.
        var brakingDistance = (speed * speed - SharpCornerSpeed * SharpCornerSpeed) / (2 * Setting.StrafeAcceleration);
        if (MathF.Abs(angle) > SharpCornerDegrees && speed > SharpCornerSpeed && distanceToCorner <= brakingDistance)
            return MathF.Max(speed - change, SharpCornerSpeed);
        return speed < Setting.StrafeSpeed ? MathF.Min(speed + change, Setting.StrafeSpeed) : speed;
    }

    Vector3 AdvanceAlongPath(Vector3 corner, float distance)
    {
        var from = Root.Position;
        // Carries the rest of the step round corners: with 0.05 m to go and the corner 0.02 m
        // away, 0.03 m is left for the next segment. The last-segment test also keeps the index
        // within the list.
        while (!_path.IsOnLastSegment && (corner - from).Flat().Length() is var toCorner && toCorner < distance)
        {
            distance -= toCorner;
            from = corner;
            _path.Index++;
            _turnSide = 0;
            corner = _path.Corner;
        }
        return MathUtils.MoveTowards(from, corner, distance, distance);
    }

    /// <summary>This frame's share of a turn. An about-turn goes towards the side that the head already looks to.</summary>
    float LimitTurn(float angle)
    {
        if (MathF.Abs(angle) <= TurnLimit) return angle;
        if (_turnSide == 0 && MathF.Abs(angle) > owner._HeadDirectionTurnAngleThreshold && owner.IK?.FBBIK is { } body)
        {
            var head = MathUtils.SignedAngleY(body.Spine.Forward, body.Head.Forward);
            if (MathF.Abs(head) > owner._BodyToHeadAngleThreshold) _turnSide = MathF.Sign(head);
        }
        // Once that side is also the shorter one, drop it: an overshoot must not cause a full circle.
        if (MathF.Abs(angle) < 90) _turnSide = 0;
        // A committed side overrides the shorter way: at -170 with side 1 she turns right, the
        // angle passes 180 and comes down from the positive side, and below 90 its own sign
        // decides again.
        return TurnLimit * (_turnSide != 0 ? _turnSide : MathF.Sign(angle));
    }

    /// <summary>Near the goal, moderate turns are left to the animation.</summary>
    void TurnByCode(float turn, float wholeAngle)
    {
        if (_isFacingGoal && MathF.Abs(wholeAngle) < owner._RotateByCodeAngleThreshold) return;
        if (Motor.Velocity.Length() < owner._RotateByCodeSpeedThreshold) return;
        // A goal turn of 30 still rotates the root by only 8 here. Rebuilding the rotation from
        // yaw alone drops any pitch and roll.
        Root.Rotation = Maths.Euler(0, Root.Rotation.Yaw() + Math.Clamp(turn, -MaxTurnByCode, MaxTurnByCode), 0);
    }
}
