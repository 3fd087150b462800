using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

/// <summary>
/// A lacquered trough on stilts, along a spline. It has no collider: <see cref="SlideDown"/> moves whatever goes down it. A flap is a
/// section that hangs down, leaving a gap, except while it is active.
/// </summary>
public sealed class Chute
{
    const float Spacing = 0.7f;
    const int FlapPoints = 5;
    const float HangDegrees = 68;

    /// <summary>No stilt stands this close to the kit's z axis, where the path runs.</summary>
    const float PathHalfWidth = 5;

    const float StiltLength = 22;

    readonly Transform _root;
    readonly List<Vector3> _points;
    readonly int[] _flapStarts;

    /// <summary><paramref name="flapsAt"/> lists the indices of the control points at which a flap begins.</summary>
    public Chute(Kit kit, Vector3[] controlPoints, params int[] flapsAt)
    {
        _root = kit.Root.Transform;
        _points = CurveUtils.Resample(controlPoints, Spacing);
        _flapStarts = Array.ConvertAll(flapsAt, i => _points.IndexOf(_points.MinBy(p => Vector3.Distance(p, controlPoints[i]))));
        int[] ends = [0, .. _flapStarts.SelectMany(start => (int[])[start, start + FlapPoints]), _points.Count - 1];
        kit.AddStaticMesh(kit.Put("Chute", default), m =>
        {
            for (var i = 0; i < ends.Length; i += 2) AddTrough(m, kit.Palette.Accent * 1.15f, _points[ends[i]..(ends[i + 1] + 1)]);
        });
        Flaps = Array.ConvertAll(_flapStarts, start => BuildFlap(kit, _points.GetRange(start, FlapPoints + 1)));
        foreach (var point in controlPoints[1..^1].Where(p => MathF.Abs(p.X) > PathHalfWidth)) BuildStilt(kit, point);
    }

    public SceneObject[] Flaps { get; }
    public bool IsWhole => Array.TrueForAll(Flaps, flap => flap.IsIn("On"));
    public float Length => (_points.Count - 1) * Spacing;

    /// <summary>The ends of the chute, in the kit's space.</summary>
    public Vector3 Head => _points[0];
    public Vector3 Foot => _points[^1];

    /// <summary>The world position of the trough's floor, at a distance from its head. Past the foot it goes straight on.</summary>
    public Vector3 PointAt(float metres)
    {
        var index = Math.Min((int)(metres / Spacing), _points.Count - 2);
        return _root.PointToWorld(Vector3.Lerp(_points[index], _points[index + 1], metres / Spacing - index));
    }

    public bool HasGapAt(float metres)
    {
        for (var i = 0; i < Flaps.Length; i++)
            if (metres / Spacing - _flapStarts[i] is > 0 and < FlapPoints && !Flaps[i].IsIn("On")) return true;
        return false;
    }

    static SceneObject BuildFlap(Kit kit, List<Vector3> points) =>
        kit.Put("Flap", points[0], Maths.LookRotation((points[^1] - points[0]).Flat()).Yaw(), o =>
        {
            var trough = o.Child("Trough", t => t.Transform.LocalRotation = Maths.Euler(HangDegrees, 0, 0));
            var local = points.ConvertAll(p => o.Transform.LocalRotation.Inverse().Rotate(p - points[0]));
            kit.AddDynamicMesh(trough, m => AddTrough(m, Palette.Gold, local));
            AddOnOffStateMachine(o, on: Swing(0), off: Swing(HangDegrees));

            FsmAction[] Swing(float pitch) => [PlaySound(o, "SE_MAP_LEVER"), new PitchTo { Part = trough.Transform, Degrees = pitch }];
        });

    static void BuildStilt(Kit kit, Vector3 top) => kit.Put("Stilt", top, 0, o =>
    {
        AddSolidBox(o, Vector3.UnitY * (-StiltLength / 2 - 0.6f), new Vector3(0.3f, StiltLength, 0.3f));
        kit.AddStaticMesh(o, m => m.Paper(Palette.Wood * 0.8f).At(0, -StiltLength - 0.2f, 0).Prism(6, 0.15f, StiltLength)
            .Lacquer(kit.Palette.Accent).At(0, -0.8f, 0).Prism(6, 0.18f, 0.65f, top: 2.4f));
    });

    /// <summary>A floor and two slanted sides, with a rib at every third point.</summary>
    static void AddTrough(MeshBuilder m, Color color, List<Vector3> points)
    {
        m.Lacquer(color, glow: 0.12f).At(0, 0, 0).Loft(Sweep(new(-0.35f, 0), new(0.35f, 0), new(0.4f, -0.12f), new(-0.4f, -0.12f)))
            .Loft(Sweep(new(-0.7f, 0.14f), new(-0.6f, 0.18f), new(-0.35f, 0), new(-0.4f, -0.12f)))
            .Loft(Sweep(new(0.6f, 0.18f), new(0.7f, 0.14f), new(0.4f, -0.12f), new(0.35f, 0)));
        for (var i = 0; i < points.Count; i += 3)
            m.Paper(Palette.Paper)
                .Tube([At(i, new(-0.72f, 0.18f)), At(i, new(-0.42f, -0.15f)), At(i, new(0.42f, -0.15f)), At(i, new(0.72f, 0.18f))], 0.08f,
                4);

        Vector3[][] Sweep(params Vector2[] section) => [.. points.Select((_, i) => Array.ConvertAll(section, corner => At(i, corner)))];

        Vector3 At(int i, Vector2 offset) => points[i]
            + Maths.LookRotation(points[Math.Min(i + 1, points.Count - 1)] - points[Math.Max(i - 1, 0)]).Rotate(new Vector3(offset, 0));
    }

    sealed class PitchTo : FsmAction
    {
        const float DegreesPerSecond = 110;

        public Transform Part = null!;
        public float Degrees;

        public override void Step()
        {
            var pitch = Maths.MoveTowards(Maths.DeltaAngle(0, Part.LocalEuler.X), Degrees, DegreesPerSecond * Clock.Delta);
            Part.LocalRotation = Maths.Euler(pitch, 0, 0);
            if (pitch == Degrees) Finish();
        }
    }
}

/// <summary>Moves something down a chute, faster and faster up to a limit. Sends "ARRIVED" at its foot, or "FELL" at a gap.</summary>
sealed class SlideDown : FsmAction
{
    const float Acceleration = 3.5f, MaxSpeed = 7.5f;

    public Chute Chute = null!;

    /// <summary>How far the slide goes on past the foot.</summary>
    public float RunOutMetres;

    /// <summary>Called with the world position on each physics step.</summary>
    public Action<Vector3> Move = null!;

    float _metres, _speed;

    public override void Enter() => _metres = _speed = 0;

    public override void PhysicsStep()
    {
        _speed = MathF.Min(_speed + Acceleration * Clock.Step, MaxSpeed);
        _metres += _speed * Clock.Step;
        Move(Chute.PointAt(_metres));
        if (_metres >= Chute.Length + RunOutMetres) Finish("ARRIVED");
        else if (Chute.HasGapAt(_metres - 1)) Finish("FELL");
    }
}
