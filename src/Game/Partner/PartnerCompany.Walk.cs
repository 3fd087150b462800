namespace Game;

public sealed partial class PartnerCompany
{
    static readonly NameHash IsLocomotion = "Common_IsLocomotion", SpeedAhead = "Common_Speed", SpeedAside = "Common_StrafeSpeed", Turning = "Common_Direction";

    /// <summary>Her places half a step ahead at the player's side, where she is in view, and behind the player where that is too narrow.</summary>
    static readonly Vector3 Beside = new(0.7f, 0, 0.7f), Behind = new(0.3f, 0, -0.55f);

    /// <summary>She sets out when the fetters are farther away than the first distance and stops at the second, in metres.</summary>
    const float FettersFar = 2, FettersNear = 1.1f, AtCorner = 0.15f, CarriedHeight = 4;

    /// <summary>Metres a second for each metre that is left, the most that she runs after somebody, and her own pace, which she finds softly.</summary>
    const float WayRate = 4, CatchUpSpeed = 2.5f, FettersSpeed = 2.6f, Acceleration = 8;

    /// <summary>Degrees a second. The controller turns so fast at a direction of 1.</summary>
    const float TurnSpeed = 270, FullTurn = 290;

    const float PlanInterval = 0.4f;

    readonly NavPath _path = new();
    float _speed, _nextPlan;
    int _corner;

    public bool IsWalking { get; private set; }

    /// <summary>As fast as the player, and a little faster or slower until she is in her place. Who stands still is let stand.</summary>
    void WalkAlong(Player player)
    {
        var way = WayTo(PlaceAt(player));
        var pace = player.DeltaMovement.Flat() / Clock.Delta;
        if (pace == Vector3.Zero && (!IsWalking || way.Length() < 0.1f)) Stand();
        else Walk(pace + (way * WayRate).ClampMagnitude(0, CatchUpSpeed), player.Transform.Forward);
    }

    static Vector3 PlaceAt(Player player)
    {
        var beside = player.Transform.PointToWorld(Beside);
        return NavMesh.Ray(player.Transform.Position, beside, player.NavMeshQueryFilter, out _) ? player.Transform.PointToWorld(Behind) : beside;
    }

    void StayNear(Fetters? fetters)
    {
        var distance = fetters == null ? 0 : WayTo(fetters.Transform.Position).Length();
        if (distance < (IsWalking ? FettersNear : FettersFar))
        {
            Stand();
            return;
        }
        if (Clock.Now >= _nextPlan)
        {
            _nextPlan = Clock.Now + PlanInterval;
            _corner = 1;
            // Carried through the air, they are followed on the ground.
            var goal = fetters!.Transform.Position;
            if (NavMesh.Sample(goal, CarriedHeight, Player.Instance.NavMeshQueryFilter, out var ground)) goal = ground.Position;
            NavMeshUtils.CalculatePath(Transform.Position, goal, Player.Instance.NavMeshQueryFilter, _path);
        }
        while (_corner < _path.Corners.Length && WayTo(_path.Corners[_corner]).Length() < AtCorner) _corner++;
        if (_corner >= _path.Corners.Length)
        {
            Stand();
            return;
        }
        var way = WayTo(_path.Corners[_corner]);
        _speed = Maths.MoveTowards(_speed, FettersSpeed, Acceleration * Clock.Delta);
        way = RoundPlayer(way.Normal());
        Walk(way * _speed, way);
    }

    /// <summary>Who stands in her way is passed at arm's length.</summary>
    Vector3 RoundPlayer(Vector3 way)
    {
        const float ArmLength = 0.8f;
        var player = WayTo(Player.Instance.Transform.Position);
        if (player.Length() > ArmLength || Vector3.Dot(player, way) <= 0) return way;
        var aside = new Vector3(player.Z, 0, -player.X).Normal();
        return Vector3.Dot(aside, way) < 0 ? -aside : aside;
    }

    Vector3 WayTo(Vector3 place) => (place - Transform.Position).Flat();

    void Walk(Vector3 velocity, Vector3 ahead)
    {
        IsWalking = true;
        var start = Transform.Position;
        var end = GroundStep.From(start, start + velocity * Clock.Delta, Player.Instance.NavMeshSettings, _Partner.PhysicsCollider);
        var turn = Math.Clamp(MathUtils.SignedAngleY(Transform.Forward, ahead), -TurnSpeed * Clock.Delta, TurnSpeed * Clock.Delta);
        Transform.SetPose(end, Maths.Euler(0, turn, 0) * Transform.Rotation);
        Animate(Transform.DirectionToLocal(end - start) / Clock.Delta, turn / Clock.Delta / FullTurn);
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
        animator.SetFloat(Turning, turning);
    }
}
