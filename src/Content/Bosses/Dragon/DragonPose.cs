using static Content.BoneNames;

namespace Content;

/// <summary>Where a sword arm ends, and the Euler angles of its blade. Written for the right arm; the left one is mirrored.</summary>
readonly record struct ArmPose(Vector3 Hand, Vector3 Blade, float Grip = 0.3f)
{
    public static ArmPose Lerp(in ArmPose a, in ArmPose b, float t) =>
        new(Vector3.Lerp(a.Hand, b.Hand, t), Vector3.Lerp(a.Blade, b.Blade, t), float.Lerp(a.Grip, b.Grip, t));
}

/// <summary>
/// A key pose of the Dragon. It places chest, head and hands relative to the waist; the segments of neck and arms are strung along
/// Bézier curves between them.
/// </summary>
readonly record struct DragonPose(Vector3 Chest, Vector3 Head, ArmPose Left, ArmPose Right)
{
    static readonly NameHash[] Spine = Numbered("Spine", DragonBody.SpineSegments), Neck = Numbered("Neck", DragonBody.NeckSegments);
    static readonly ArmBones LeftBones = new(-1), RightBones = new(1);

    /// <summary>The head's Euler angles.</summary>
    public Vector3 Face { get; init; }
    public float Jaw { get; init; }

    /// <summary>How far the whole Dragon is lifted, in metres, and how much its coil is stretched, as a fraction.</summary>
    public float Rise { get; init; }
    public float Spring { get; init; }

    /// <summary>Amplitudes of the slow weaving, in metres, and of a fast tremble.</summary>
    public float Sway { get; init; }
    public float Shake { get; init; }

    /// <summary>A clip that eases from pose to pose and ends at its last key.</summary>
    public static AnimationClip Clip(params (float Time, DragonPose Pose)[] keys) => Clip(null, keys);

    public static AnimationClip Clip(Action<PoseWriter>? curves, params (float Time, DragonPose Pose)[] keys) => new(keys[^1].Time, p =>
    {
        var next = 0;
        while (next < keys.Length - 1 && keys[next].Time < p.Time) next++;
        var from = keys[Math.Max(next - 1, 0)];
        Lerp(from.Pose, keys[next].Pose, p.Ramp(from.Time, keys[next].Time)).Write(p);
        curves?.Invoke(p);
    });

    static DragonPose Lerp(in DragonPose a, in DragonPose b, float t) =>
        new(Vector3.Lerp(a.Chest, b.Chest, t), Vector3.Lerp(a.Head, b.Head, t), ArmPose.Lerp(a.Left, b.Left, t),
            ArmPose.Lerp(a.Right, b.Right, t))
        {
            Face = Vector3.Lerp(a.Face, b.Face, t),
            Jaw = float.Lerp(a.Jaw, b.Jaw, t),
            Rise = float.Lerp(a.Rise, b.Rise, t),
            Spring = float.Lerp(a.Spring, b.Spring, t),
            Sway = float.Lerp(a.Sway, b.Sway, t),
            Shake = float.Lerp(a.Shake, b.Shake, t),
        };

    void Write(PoseWriter p)
    {
        var tremble = Shake * MathF.Sin(p.Time * 43);
        p.Translate("Base", 0, Rise, 0);
        p.Scale("Coil", new Vector3(1 - Spring / 3, 1 + Spring, 1 - Spring / 3));
        p.Translate("Hips", 0, Spring * DragonBody.WaistHeight, 0);
        p.Rotate("Tail", 10 * p.Wave(2, 0.3f), 22 * p.Wave());

        var chest = Chest + Weave(p, delay: 0) * 0.6f + Vector3.UnitX * (0.05f * tremble);
        var head = Head + Weave(p, delay: 0.15f) + Vector3.UnitX * (0.08f * tremble);
        var along = (head - Vector3.UnitY).Normalized();
        Thread(p, Spine, default, Vector3.UnitY * 1.2f, chest - along, chest);
        Thread(p, Neck, chest, chest + along * 1.6f, head + new Vector3(0, 0.3f, -2), head);
        Place(p, "Chest", chest, Along(along));
        Place(p, "Head", head, Maths.Euler(Face + new Vector3(0, 0, 2 * tremble - 8 * Sway * p.Wave(1, 0.15f))));
        p.Rotate("Jaw", Jaw + 4 * Sway * (1 + p.Wave(2)));
        WriteArm(p, LeftBones, Left, chest, tremble);
        WriteArm(p, RightBones, Right, chest, tremble);
    }

    Vector3 Weave(PoseWriter p, float delay) => Sway * new Vector3(p.Wave(1, delay), 0.4f * p.Wave(2, delay), 0);

    void WriteArm(PoseWriter p, ArmBones bones, in ArmPose arm, Vector3 chest, float tremble)
    {
        var side = bones.Side;
        var shoulder = chest + new Vector3(side * 1.7f, 0.3f, 0);
        var hand = arm.Hand * new Vector3(side, 1, 1) + Weave(p, delay: 0.3f) * 0.7f;
        var blade = Maths.Euler(arm.Blade.X + tremble, side * arm.Blade.Y, side * arm.Blade.Z);
        Thread(p, bones.Segments, shoulder, shoulder + new Vector3(side * 1.8f, 0, 0), hand - blade.Forward() * 2, hand);
        Place(p, bones.Hand, hand, blade);
        p.Rotate(bones.Claw, 70 * arm.Grip);
        p.Rotate(bones.Whisker, 12 * p.Wave(2, 0.4f), side * 10 * p.Wave(1, 0.3f));
    }

    static void Thread(PoseWriter p, NameHash[] segments, Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        for (var i = 0; i < segments.Length; i++)
        {
            var from = CurveUtils.CubicBezierCurve(a, b, c, d, (float)i / segments.Length);
            var to = CurveUtils.CubicBezierCurve(a, b, c, d, (i + 1f) / segments.Length);
            Place(p, segments[i], (from + to) / 2, Along(to - from));
        }
    }

    /// <summary>The shortest rotation from upright, which keeps a segment's back turned to the rear without flipping.</summary>
    static Quaternion Along(Vector3 direction) => Maths.FromTo(Vector3.UnitY, direction);

    static void Place(PoseWriter p, NameHash bone, Vector3 at, Quaternion rotation)
    {
        p.Translate(bone, at.X, at.Y, at.Z);
        p.Rotate(bone, rotation);
    }

    sealed class ArmBones(int side)
    {
        public readonly int Side = side;
        public readonly NameHash Hand = $"Hand{Suffix(side)}", Claw = $"Claw{Suffix(side)}";
        public readonly NameHash Whisker = $"Whisker{Suffix(side)}";
        public readonly NameHash[] Segments = Numbered($"Arm{Suffix(side)}", DragonBody.ArmSegments);
    }
}
