using static Content.FigureBones;

namespace Content;

/// <summary>
/// Keeps the skirt outside the legs. Clips drape it over the animated thighs, but foot IK moves the legs afterwards, most of all on
/// stairs. Each panel bone turns outwards about its upper end until it clears them.
/// </summary>
[Runs(In = Phase.Agents, Order = -LateOrder.Cloth - 1, Late = LateOrder.Cloth + 1)]
public sealed class SkirtCollision : IKSolver
{
    const float LegRadius = 0.075f;

    /// <summary>How steeply the cloth falls off beside a leg that lifts it.</summary>
    const float TentSlope = 0.7f;

    /// <summary>A point higher than this below a panel's joint counts as this deep, or the panel would fold over.</summary>
    const float MinDepth = 0.06f;

    /// <summary>The cloth gives way at this speed, so that a panel the leg catches from the side doesn't jump.</summary>
    const float DegreesPerSecond = 480;

    /// <summary>The points of a leg that each half of a panel is tested against: 0 is the hip, 1 the knee, 2 the ankle.</summary>
    static readonly float[] UpperPoints = [0.4f, 0.6f], HemPoints = [0.7f, 0.85f, 1, 1.15f];

    readonly Vector3[] _upper = new Vector3[2 * UpperPoints.Length], _hem = new Vector3[2 * HemPoints.Length];
    readonly float[] _lifts = new float[2 * Skirt.Length];
    Transform _hips = null!;
    (Transform Hip, Transform Knee, Transform Ankle)[] _legs = [];
    (Transform Upper, Transform Hem, Transform Tip, Vector3 Outwards)[] _panels = [];

    protected override void Wake()
    {
        _hips = Bone(Hips);
        _legs = Array.ConvertAll(FigureSide.Both, side => (Bone(side.Thigh), Bone(side.Shin), Bone(side.Foot)));
        _panels = [.. Skirt.Select((upper, i) => (Bone(upper), Bone(SkirtHem[i]), Bone(SkirtTip[i]), SkirtDirection(i)))];

        Transform Bone(string name) => Transform.Find(name)!;
    }

    protected override void Solve()
    {
        for (var i = 0; i < _legs.Length; i++)
        {
            var (hip, knee, ankle) = (InHips(_legs[i].Hip), InHips(_legs[i].Knee), InHips(_legs[i].Ankle));
            Sample(UpperPoints, _upper.AsSpan(i * UpperPoints.Length));
            Sample(HemPoints, _hem.AsSpan(i * HemPoints.Length));

            void Sample(float[] points, Span<Vector3> to)
            {
                for (var p = 0; p < points.Length; p++)
                    to[p] = points[p] < 1 ? Vector3.Lerp(hip, knee, points[p]) : Vector3.Lerp(knee, ankle, points[p] - 1);
            }
        }
        for (var i = 0; i < _panels.Length; i++)
        {
            var (upper, hem, tip, outwards) = _panels[i];
            Clear(upper, hem, outwards, _upper, ref _lifts[2 * i]);
            Clear(hem, tip, outwards, _hem, ref _lifts[2 * i + 1]);
        }
    }

    Vector3 InHips(Transform bone) => _hips.Rotation.Inverse().Rotate(bone.Position - _hips.Position);

    void Clear(Transform bone, Transform end, Vector3 outwards, Vector3[] leg, ref float lift)
    {
        var hinge = InHips(bone);
        var cloth = InHips(end) - hinge;
        var angle = MathF.Atan2(Vector3.Dot(cloth, outwards), -cloth.Y);
        var clear = angle;
        foreach (var point in leg)
        {
            var offset = point - hinge;
            var ahead = Vector3.Dot(offset, outwards);
            var beside = MathF.Max((offset.Flat() - outwards * ahead).Length() - LegRadius, 0);
            clear = MathF.Max(clear, MathF.Atan2(ahead + LegRadius - TentSlope * beside, MathF.Max(-offset.Y, MinDepth)));
        }
        lift = Maths.MoveTowards(lift, float.RadiansToDegrees(clear - angle), DegreesPerSecond * Clock.Delta);
        if (lift <= 0) return;
        var turn = Maths.AngleAxis(lift, Vector3.Cross(outwards, Vector3.UnitY));
        StoreLocalState(bone);
        bone.Rotation = _hips.Rotation * turn * _hips.Rotation.Inverse() * bone.Rotation;
    }
}
