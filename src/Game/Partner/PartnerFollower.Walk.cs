namespace Game;

public sealed partial class PartnerFollower
{
    static readonly NameHash IsLocomotion = "Common_IsLocomotion";
    static readonly NameHash SpeedAhead = "Common_Speed";
    static readonly NameHash SpeedAside = "Common_StrafeSpeed";
    static readonly NameHash TurnDirection = "Common_Direction";

    /// <summary>
    /// Her offsets from the player: beside and half a step ahead, where she is in view, or behind where the path is too narrow.
    /// </summary>
    static readonly Vector3 Beside = new(0.7f, 0, 0.7f), Behind = new(0.3f, 0, -0.55f);

    // She starts following the fetters beyond the first distance and stops within the second.
    const float StartFollowMetres = 2;
    const float StopFollowMetres = 1.1f;
    const float CornerReachedMetres = 0.15f;
    const float MaxCarryHeightMetres = 4;

    /// <summary>Catch-up speed in m/s for each metre she is behind.</summary>
    const float CatchUpGain = 4;
    const float MaxCatchUpSpeed = 2.5f;
    const float FollowSpeed = 2.6f;
    const float Acceleration = 8;

    const float TurnDegreesPerSecond = 270;

    /// <summary>Degrees per second that the animator turns at a direction of 1.</summary>
    const float AnimatorTurnRate = 290;

    const float RepathSeconds = 0.4f;

    readonly NavPath _path = new();
    float _speed, _nextPlan;
    int _corner;

    public bool IsWalking { get; private set; }

    /// <summary>Matches the player's velocity, plus a correction towards her position at their side. Stands when the player does.</summary>
    void WalkAlong(Player player)
    {
        var direction = FlatOffsetTo(PositionBeside(player));
        var pace = player.DeltaMovement.Flat() / Clock.Delta;
        if (pace == Vector3.Zero && (!IsWalking || direction.Length() < 0.1f)) Stand();
        else Walk(pace + (direction * CatchUpGain).ClampMagnitude(0, MaxCatchUpSpeed), player.Transform.Forward);
    }

    static Vector3 PositionBeside(Player player)
    {
        var beside = player.Transform.PointToWorld(Beside);
        return NavMesh.Ray(player.Transform.Position, beside, player.NavMeshQueryFilter, out _)
            ? player.Transform.PointToWorld(Behind)
            : beside;
    }

    void StayNear(Fetters? fetters)
    {
        var distance = fetters == null ? 0 : FlatOffsetTo(fetters.Transform.Position).Length();
        if (distance < (IsWalking ? StopFollowMetres : StartFollowMetres))
        {
            Stand();
            return;
        }
        if (Clock.Now >= _nextPlan)
        {
            _nextPlan = Clock.Now + RepathSeconds;
            _corner = 1;
            // While the fetters are in the air, head for the ground below them.
            var goal = fetters!.Transform.Position;
            if (NavMesh.Sample(goal, MaxCarryHeightMetres, Player.Instance.NavMeshQueryFilter, out var ground)) goal = ground.Position;
            NavMeshUtils.CalculatePath(Transform.Position, goal, Player.Instance.NavMeshQueryFilter, _path);
        }
        while (_corner < _path.Corners.Length && FlatOffsetTo(_path.Corners[_corner]).Length() < CornerReachedMetres) _corner++;
        if (_corner >= _path.Corners.Length)
        {
            Stand();
            return;
        }
        var direction = FlatOffsetTo(_path.Corners[_corner]);
        _speed = Maths.MoveTowards(_speed, FollowSpeed, Acceleration * Clock.Delta);
        direction = AvoidPlayer(direction.Normalized());
        Walk(direction * _speed, direction);
    }

    /// <summary>Sidesteps the player when they block her path within arm's length.</summary>
    Vector3 AvoidPlayer(Vector3 direction)
    {
        const float ArmLength = 0.8f;
        var player = FlatOffsetTo(Player.Instance.Transform.Position);
        if (player.Length() > ArmLength || Vector3.Dot(player, direction) <= 0) return direction;
        var aside = new Vector3(player.Z, 0, -player.X).Normalized();
        return Vector3.Dot(aside, direction) < 0 ? -aside : aside;
    }

    Vector3 FlatOffsetTo(Vector3 position) => (position - Transform.Position).Flat();

    void Walk(Vector3 velocity, Vector3 ahead)
    {
        IsWalking = true;
        var start = Transform.Position;
        var end = GroundMovement.Move(start, start + velocity * Clock.Delta, Player.Instance.NavMeshSettings, _Partner.PhysicsCollider);
        var turn = Math.Clamp(
            MathUtils.SignedAngleY(Transform.Forward, ahead), -TurnDegreesPerSecond * Clock.Delta, TurnDegreesPerSecond * Clock.Delta);
        Transform.SetPose(end, Maths.Euler(0, turn, 0) * Transform.Rotation);
        Animate(Transform.DirectionToLocal(end - start) / Clock.Delta, turn / Clock.Delta / AnimatorTurnRate);
    }

    void Stand()
    {
        IsWalking = false;
        _speed = 0;
        Animate(Vector3.Zero, 0);
    }

    void Animate(Vector3 velocity, float turning)
    {
        var animator = _Partner.Animator;
        animator.SetBool(IsLocomotion, IsWalking);
        animator.SetFloat(SpeedAhead, velocity.Z);
        animator.SetFloat(SpeedAside, velocity.X);
        animator.SetFloat(TurnDirection, turning);
    }
}
