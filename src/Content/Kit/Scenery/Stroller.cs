namespace Content;

/// <summary>A background character who walks a loop of waypoints, skipping unreachable ones and resting at each.</summary>
sealed class Stroller : Component
{
    const float LookAtRangeMetres = 4.5f;

    /// <summary>A waypoint that only a long detour leads to counts as unreachable.</summary>
    const float MaxWalkMetres = 45;

    /// <summary>In world space.</summary>
    public Vector3[] Waypoints = [];
    public float RestSeconds = 3;

    readonly NavPath _path = new();
    readonly LocomotionAgent.NavigationRequest _walk = new()
    {
        GoalRadius = 0.2f,
        StartState = LocomotionAgent.NavigationState.TurnToTarget,
        MoveSetting = new MoveSettingSO { AgentSpeed = 1.1f, StrafeSpeed = 1.1f },
    };

    LocomotionAgent _locomotion = null!;
    LookAtSystem _lookAt = null!;
    LookAtSystem.Handle? _look;
    int _waypoint = -1;
    float _restLeft;

    protected override void Start()
    {
        _locomotion = Object.GetInChildren<LocomotionAgent>()!;
        _lookAt = Get<LookAtSystem>()!;
        _look = _lookAt.SetLookAt("Player", null, LookAtSystem.LayerName.Player);
    }

    protected override void Step()
    {
        var eyes = Camera.Main?.Transform;
        _lookAt.SetTarget(_look, eyes != null && Vector3.Distance(eyes.Position, Transform.Position) < LookAtRangeMetres ? eyes : null);

        if (_locomotion.CurrentNavigationState != LocomotionAgent.NavigationState.Stop || (_restLeft -= Clock.Delta) > 0) return;
        _restLeft = RestSeconds;
        for (var tries = 0; tries < Waypoints.Length; tries++)
        {
            _waypoint = (_waypoint + 1) % Waypoints.Length;
            if (!IsWithinWalk(Waypoints[_waypoint])) continue;
            _walk.GoalPosition = _walk.LookAtPos = Waypoints[_waypoint];
            _locomotion.StartNavigation(_walk);
            return;
        }
    }

    bool IsWithinWalk(Vector3 waypoint)
    {
        if (!NavMeshUtils.IsReachable(Transform.Position, waypoint, NavMesh.Walkable, _path)) return false;
        var length = 0f;
        for (var i = 1; i < _path.Corners.Length; i++) length += Vector3.Distance(_path.Corners[i - 1], _path.Corners[i]);
        return length <= MaxWalkMetres;
    }
}
