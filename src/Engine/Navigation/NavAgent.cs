namespace Engine;

/// <summary>
/// Plans a path and proposes a velocity along it. Root motion moves the character, and its owner writes the result back to <see
/// cref="SimulatedPosition"/>.
/// </summary>
[Runs(In = Phase.Agents)]
public sealed class NavAgent : Component
{
    const float ArrivalMetres = 0.03f;

    /// <summary>How far off the mesh the agent or its goal may be and still snap onto it.</summary>
    const float SnapMetres = 3;

    /// <summary>The agent replans when it is blocked farther than this from its next corner.</summary>
    const float BlockedMetres = 0.1f;
    const float MinReplanIntervalSeconds = 0.5f;

    public int AgentType;
    public int Areas = NavMesh.AllAreas;
    public float Speed = 3.5f;
    public float Acceleration = 8;

    /// <summary>Degrees per second.</summary>
    public float AngularSpeed = 120;

    /// <summary>Height of the object above the mesh.</summary>
    public float BaseOffset;

    /// <summary>A stopped agent still plans, but does not advance on its own.</summary>
    public bool IsStopped;

    readonly NavPath _path = new();
    Vector3 _goal, _position;
    int _nextCorner;
    float _speed, _lastPlanTime;

    /// <summary>True until the first step after <see cref="SetDestination"/>.</summary>
    public bool PathPending { get; private set; }

    /// <summary>The path's corners; unchanged until the next plan.</summary>
    public ReadOnlySpan<Vector3> Corners => _path.Corners;

    /// <summary>The next corner, or the agent's position if it has no path.</summary>
    public Vector3 SteeringTarget => HasPath ? _path.Corners[_nextCorner] : _position;

    /// <summary>The remaining path length; exactly 0 on arrival or without a path.</summary>
    public float RemainingDistance
    {
        get
        {
            if (!HasPath) return 0;
            var distance = Vector3.Distance(_position, SteeringTarget);
            for (var i = _nextCorner + 1; i < _path.Corners.Length; i++)
                distance += Vector3.Distance(_path.Corners[i - 1], _path.Corners[i]);
            return distance <= ArrivalMetres ? 0 : distance;
        }
    }

    public Vector3 DesiredVelocity => RemainingDistance == 0 ? Vector3.Zero : (SteeringTarget - _position).Flat().Normalized() * Speed;

    /// <summary>The agent's position, <see cref="BaseOffset"/> above the mesh. Written values snap onto the mesh.</summary>
    public Vector3 SimulatedPosition
    {
        get => _position + new Vector3(0, BaseOffset, 0);
        set
        {
            _position = value - new Vector3(0, BaseOffset, 0);
            if (NavMesh.Sample(_position, SnapMetres, Filter, out var hit)) _position = hit.Position;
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
        if (_lastPlanTime + MinReplanIntervalSeconds < Clock.Now && IsBlocked()) Plan();
    }

    void Plan()
    {
        PathPending = false;
        _lastPlanTime = Clock.Now;
        _nextCorner = 1;
        // A goal off the mesh is replaced by the nearest point on it.
        var goal = NavMesh.Sample(_goal, SnapMetres, Filter, out var hit) ? hit.Position : _goal;
        NavMesh.Path(_position, goal, Filter, _path);
    }

    void Advance()
    {
        _speed = Maths.MoveTowards(_speed, Speed, Acceleration * Clock.Delta);
        var to = Maths.MoveTowards(_position, SteeringTarget, _speed * Clock.Delta);
        if (NavMesh.Sample(to, SnapMetres, Filter, out var hit)) _position = hit.Position;
    }

    /// <summary>Skips a corner as soon as the following one is in line of sight.</summary>
    void FindNextCorner()
    {
        while (_nextCorner + 1 < _path.Corners.Length && !NavMesh.Ray(_position, _path.Corners[_nextCorner + 1], Filter, out _))
            _nextCorner++;
    }

    bool IsBlocked() =>
        NavMesh.Ray(_position, SteeringTarget, Filter, out var hit)
        && Vector3.DistanceSquared(hit.Position, SteeringTarget) > BlockedMetres * BlockedMetres;
}
