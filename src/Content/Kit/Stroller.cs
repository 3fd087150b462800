using static Content.FigureBones;

namespace Content;

/// <summary>
/// A person who walks from place to place in turn, leaving out what can't be reached, rests there a while
/// and looks at whoever comes near.
/// </summary>
[Runs(Late = 50)]
sealed class Stroller : Component, IRootMotionReceiver
{
    const float Pace = 1.1f, Near = 0.4f, Notice = 4.5f;

    public Vector3[] Places = [];
    public float RestTime = 3;

    readonly NavPath _way = new();
    Animator _animator = null!;
    Transform _neck = null!, _head = null!;
    int _place = -1, _corner;
    float _rest;
    Vector2 _look;

    public void OnRootMotion()
    {
        var wanted = _animator.RootPosition;
        if (NavMesh.Sample(wanted, 1, NavMesh.Walkable, out var ground)) wanted = ground.Position;
        // Steps are climbed softly.
        wanted.Y = Maths.Lerp(Transform.Position.Y, wanted.Y, 0.25f);
        Transform.SetPose(wanted, _animator.RootRotation);
    }

    protected override void Wake()
    {
        _animator = Get<Animator>()!;
        _neck = Transform.Find(Neck)!;
        _head = Transform.Find(Head)!;
    }

    protected override void Step()
    {
        if (_rest > 0)
        {
            _rest -= Clock.Delta;
            return;
        }
        while (_corner < _way.Corners.Length && Vector3.Distance(_way.Corners[_corner].Flat(), Transform.Position.Flat()) < Near) _corner++;
        if (_corner < _way.Corners.Length) WalkTo(_way.Corners[_corner]);
        else if (_animator.GetBool("Common_IsLocomotion")) Rest();
        else ChooseWay();
    }

    protected override void LateStep()
    {
        var wanted = Vector2.Zero;
        if (Camera.Main is { } eyes && Vector3.Distance(eyes.Transform.Position, Transform.Position) < Notice)
        {
            var way = Transform.DirectionToLocal(eyes.Transform.Position - _head.Position);
            var (yaw, pitch) = (MathF.Atan2(way.X, way.Z) * Maths.Deg, -MathF.Atan2(way.Y, way.Flat().Length()) * Maths.Deg);
            if (MathF.Abs(yaw) < 110) wanted = new Vector2(Math.Clamp(yaw, -70, 70), Math.Clamp(pitch, -30, 30));
        }
        _look = Vector2.Lerp(_look, wanted, 0.08f);
        foreach (var bone in (ReadOnlySpan<Transform>)[_neck, _head])
            bone.Rotation = Maths.AngleAxis(_look.X / 2, Vector3.UnitY) * Maths.AngleAxis(_look.Y / 2, Transform.Right) * bone.Rotation;
    }

    void WalkTo(Vector3 goal)
    {
        var way = Transform.DirectionToLocal((goal - Transform.Position).Flat());
        var turn = MathF.Atan2(way.X, way.Z) * Maths.Deg;
        _animator.SetBool("Common_IsLocomotion", true);
        _animator.SetFloat(FigureClips.Speed, Pace * Maths.Clamp01(1.3f - MathF.Abs(turn) / 60));
        _animator.SetFloat(FigureClips.Direction, Math.Clamp(turn / 90, -0.4f, 0.4f));
    }

    void Rest()
    {
        _animator.SetBool("Common_IsLocomotion", false);
        _rest = RestTime;
    }

    void ChooseWay()
    {
        _way.Clear();
        _corner = 0;
        for (var tries = 0; tries < Places.Length && _way.Status != NavPathStatus.Complete; tries++)
        {
            _place = (_place + 1) % Places.Length;
            NavMesh.Path(Transform.Position, Places[_place], NavMesh.Walkable, _way);
        }
        if (_way.Status == NavPathStatus.Complete) return;
        _way.Clear();
        _rest = RestTime;
    }
}
