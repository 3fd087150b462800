using static Content.FigureBones;

namespace Content;

/// <summary>
/// A background character who walks a loop of waypoints, skipping unreachable ones and resting at each,
/// and turns their head towards a nearby player.
/// </summary>
[Runs(Late = 50)]
sealed class Stroller : Component, IRootMotionReceiver
{
    const float WalkSpeed = 1.1f;
    const float CornerReachedMetres = 0.4f;
    const float LookAtRangeMetres = 4.5f;

    public Vector3[] Waypoints = [];
    public float RestSeconds = 3;

    readonly NavPath _path = new();
    Animator _animator = null!;
    Transform _neck = null!, _head = null!;
    int _waypoint = -1, _corner;
    float _restLeft;
    Vector2 _lookAngles;

    public void OnRootMotion()
    {
        var target = _animator.RootPosition;
        if (NavMesh.Sample(target, 1, NavMesh.Walkable, out var ground)) target = ground.Position;
        // Smooth the height, so that stairs cause no jumps.
        target.Y = Maths.Lerp(Transform.Position.Y, target.Y, 0.25f);
        Transform.SetPose(target, _animator.RootRotation);
    }

    protected override void Wake()
    {
        _animator = Get<Animator>()!;
        _neck = Transform.Find(Neck)!;
        _head = Transform.Find(Head)!;
    }

    protected override void Step()
    {
        if (_restLeft > 0)
        {
            _restLeft -= Clock.Delta;
            return;
        }
        while (_corner < _path.Corners.Length && IsAt(_path.Corners[_corner])) _corner++;
        if (_corner < _path.Corners.Length) WalkTo(_path.Corners[_corner]);
        else if (_animator.GetBool("Common_IsLocomotion")) Rest();
        else PlanNextPath();
    }

    protected override void LateStep()
    {
        var target = Vector2.Zero;
        if (Camera.Main is { } camera && Vector3.Distance(camera.Transform.Position, Transform.Position) < LookAtRangeMetres)
        {
            var direction = Transform.DirectionToLocal(camera.Transform.Position - _head.Position);
            var yaw = MathF.Atan2(direction.X, direction.Z) * Maths.RadToDeg;
            var pitch = -MathF.Atan2(direction.Y, direction.Flat().Length()) * Maths.RadToDeg;
            if (MathF.Abs(yaw) < 110) target = new Vector2(Math.Clamp(yaw, -70, 70), Math.Clamp(pitch, -30, 30));
        }
        _lookAngles = Vector2.Lerp(_lookAngles, target, 0.08f);
        // The neck and the head each take half of the angles.
        var half = Maths.AngleAxis(_lookAngles.X / 2, Vector3.UnitY) * Maths.AngleAxis(_lookAngles.Y / 2, Transform.Right);
        _neck.Rotation = half * _neck.Rotation;
        _head.Rotation = half * _head.Rotation;
    }

    bool IsAt(Vector3 corner) => Vector3.Distance(corner.Flat(), Transform.Position.Flat()) < CornerReachedMetres;

    void WalkTo(Vector3 goal)
    {
        var direction = Transform.DirectionToLocal((goal - Transform.Position).Flat());
        var angle = MathF.Atan2(direction.X, direction.Z) * Maths.RadToDeg;
        _animator.SetBool("Common_IsLocomotion", true);
        _animator.SetFloat(FigureClips.Speed, WalkSpeed * Maths.Clamp01(1.3f - MathF.Abs(angle) / 60));
        _animator.SetFloat(FigureClips.Direction, Math.Clamp(angle / 90, -0.4f, 0.4f));
    }

    void Rest()
    {
        _animator.SetBool("Common_IsLocomotion", false);
        _restLeft = RestSeconds;
    }

    void PlanNextPath()
    {
        _path.Clear();
        _corner = 0;
        for (var tries = 0; tries < Waypoints.Length && _path.Status != NavPathStatus.Complete; tries++)
        {
            _waypoint = (_waypoint + 1) % Waypoints.Length;
            NavMesh.Path(Transform.Position, Waypoints[_waypoint], NavMesh.Walkable, _path);
        }
        if (_path.Status == NavPathStatus.Complete) return;
        _path.Clear();
        _restLeft = RestSeconds;
    }
}
