namespace Engine;

/// <summary>
/// Plans a way and proposes how to walk it. The body is moved by its animator, which tells through
/// <see cref="SimulatedPosition"/> how far it has come.
/// </summary>
[Runs(In = Phase.Agents)]
public sealed class NavAgent : Component
{
    /// <summary>In metres: at the end of the way, off the mesh at a start or goal, and off the way before it plans again.</summary>
    const float Arrived = 0.03f, Reach = 3, Astray = 0.1f;

    /// <summary>In seconds, at least, from one plan that it makes by itself to the next.</summary>
    const float PlanAgain = 0.5f;

    public int AgentType;
    public int Areas = NavMesh.AllAreas;
    public float Speed = 3.5f;
    public float Acceleration = 8;

    /// <summary>Degrees a second.</summary>
    public float AngularSpeed = 120;

    /// <summary>How far the body stands above the mesh.</summary>
    public float BaseOffset;

    /// <summary>It still plans, but does not advance by itself.</summary>
    public bool IsStopped;

    readonly NavPath _path = new();
    Vector3 _goal, _position;
    int _next;
    float _speed, _planned;

    /// <summary>True until the first step after <see cref="SetDestination"/>.</summary>
    public bool PathPending { get; private set; }

    /// <summary>They stay as they are until the next plan.</summary>
    public ReadOnlySpan<Vector3> Corners => _path.Corners;

    /// <summary>The corner it heads for; where it stands without a way.</summary>
    public Vector3 SteeringTarget => HasPath ? _path.Corners[_next] : _position;

    /// <summary>The length of the way that is left, and exactly 0 at its end or without one.</summary>
    public float RemainingDistance
    {
        get
        {
            if (!HasPath) return 0;
            var distance = Vector3.Distance(_position, SteeringTarget);
            for (var i = _next + 1; i < _path.Corners.Length; i++) distance += Vector3.Distance(_path.Corners[i - 1], _path.Corners[i]);
            return distance <= Arrived ? 0 : distance;
        }
    }

    public Vector3 WantedVelocity => RemainingDistance == 0 ? Vector3.Zero : (SteeringTarget - _position).Flat().Normal() * Speed;

    /// <summary>Where it walks, <see cref="BaseOffset"/> above the mesh. What is written is brought onto the mesh.</summary>
    public Vector3 SimulatedPosition
    {
        get => _position + new Vector3(0, BaseOffset, 0);
        set
        {
            _position = value - new Vector3(0, BaseOffset, 0);
            if (NavMesh.Sample(_position, Reach, Filter, out var hit)) _position = hit.Position;
        }
    }

    NavFilter Filter => new(Areas, AgentType);
    bool HasPath => _path.Status != NavPathStatus.None;

    public void SetDestination(Vector3 goal)
    {
        _goal = goal;
        PathPending = true;
    }

    public void ResetPath()
    {
        _path.Clear();
        PathPending = false;
        _speed = 0;
    }

    protected override void OnEnable() => SimulatedPosition = Transform.Position;
    protected override void OnDisable() => ResetPath();

    protected override void Step()
    {
        if (PathPending) Plan();
        if (!HasPath || Clock.Delta == 0) return;

        if (!IsStopped) Advance();
        FindNextCorner();
        if (_planned + PlanAgain < Clock.Now && IsAstray()) Plan();
    }

    void Plan()
    {
        PathPending = false;
        _planned = Clock.Now;
        _next = 1;
        // A goal beside the mesh is gone to as near as can be.
        var goal = NavMesh.Sample(_goal, Reach, Filter, out var hit) ? hit.Position : _goal;
        NavMesh.Path(_position, goal, Filter, _path);
    }

    void Advance()
    {
        _speed = Maths.MoveTowards(_speed, Speed, Acceleration * Clock.Delta);
        var to = Maths.MoveTowards(_position, SteeringTarget, _speed * Clock.Delta);
        if (NavMesh.Sample(to, Reach, Filter, out var hit)) _position = hit.Position;
    }

    /// <summary>A corner is done with as soon as the one behind it is in sight.</summary>
    void FindNextCorner()
    {
        while (_next + 1 < _path.Corners.Length && !NavMesh.Ray(_position, _path.Corners[_next + 1], Filter, out _)) _next++;
    }

    bool IsAstray() =>
        NavMesh.Ray(_position, SteeringTarget, Filter, out var hit) && Vector3.DistanceSquared(hit.Position, SteeringTarget) > Astray * Astray;
}
