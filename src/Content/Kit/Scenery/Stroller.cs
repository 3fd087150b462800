namespace Content;

/// <summary>A background character who walks a loop of waypoints, skipping unreachable ones and resting at each.</summary>
sealed class Stroller : Component
{
    const float LookAtRangeMetres = 4.5f;

    public required LocomotionAgent Locomotion;
    public required LookAtSystem LookAt;
    public Vector3[] Waypoints = [];
    public float RestSeconds = 3;

    readonly NavPath _path = new();
    readonly LocomotionAgent.NavigationRequest _walk = new()
    {
        GoalRadius = 0.2f,
        MoveSetting = new MoveSettingSO { AgentSpeed = 1.1f },
    };

    LookAtSystem.Handle? _look;
    int _waypoint = -1;
    float _restLeft;

    protected override void Start() => _look = LookAt.SetLookAt("Player", null, LookAtSystem.LayerName.Player);

    protected override void Step()
    {
        var eyes = Camera.Main?.Transform;
        LookAt.SetTarget(_look, eyes != null && Vector3.Distance(eyes.Position, Transform.Position) < LookAtRangeMetres ? eyes : null);

        if (Locomotion.CurrentNavigationState != LocomotionAgent.NavigationState.Stop || (_restLeft -= Clock.Delta) > 0) return;
        _restLeft = RestSeconds;
        for (var tries = 0; tries < Waypoints.Length; tries++)
        {
            _waypoint = (_waypoint + 1) % Waypoints.Length;
            if (!NavMeshUtils.IsReachable(Transform.Position, Waypoints[_waypoint], NavMesh.Walkable, _path)) continue;
            _walk.GoalPosition = _walk.LookAtPos = Waypoints[_waypoint];
            Locomotion.StartNavigation(_walk);
            return;
        }
    }
}
