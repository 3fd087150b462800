using static Content.BoneNames;

namespace Content;

/// <summary>A key pose of the Bird. Angles are in degrees.</summary>
readonly record struct BirdPose
{
    static readonly SideBones[] Sides = Array.ConvertAll(Kit.Sides, side => new SideBones(side));

    /// <summary>How far the hips sink over bent legs, in metres.</summary>
    public float Crouch { get; init; }

    /// <summary>Positive leans forwards; for the tail, up.</summary>
    public float Lean { get; init; }
    public float Neck { get; init; }
    public float Head { get; init; }
    public float Jaw { get; init; }
    public float Tail { get; init; }

    /// <summary>The wings: lifted, swept back, and with the trailing edge turned down to show the fan.</summary>
    public float Raise { get; init; }
    public float Sweep { get; init; }
    public float Twist { get; init; }

    /// <summary>From 0, folded, to 1, spread.</summary>
    public float Fan { get; init; }

    /// <summary>The amplitude of the wing beat.</summary>
    public float Flap { get; init; }

    /// <summary>Positive trails the legs behind.</summary>
    public float Legs { get; init; }

    /// <summary>The amplitude of a fast tremble.</summary>
    public float Shake { get; init; }

    /// <summary>A clip that eases from pose to pose and beats the wings a whole number of times. It ends at its last key.</summary>
    public static AnimationClip Clip(int beats, params (float Time, BirdPose Pose)[] keys) => new(keys[^1].Time, p =>
    {
        var next = 0;
        while (next < keys.Length - 1 && keys[next].Time < p.Time) next++;
        var from = keys[Math.Max(next - 1, 0)];
        Lerp(from.Pose, keys[next].Pose, p.Ramp(from.Time, keys[next].Time)).Write(p, beats);
    });

    static BirdPose Lerp(in BirdPose a, in BirdPose b, float t) => new()
    {
        Crouch = float.Lerp(a.Crouch, b.Crouch, t),
        Lean = float.Lerp(a.Lean, b.Lean, t),
        Neck = float.Lerp(a.Neck, b.Neck, t),
        Head = float.Lerp(a.Head, b.Head, t),
        Jaw = float.Lerp(a.Jaw, b.Jaw, t),
        Tail = float.Lerp(a.Tail, b.Tail, t),
        Raise = float.Lerp(a.Raise, b.Raise, t),
        Sweep = float.Lerp(a.Sweep, b.Sweep, t),
        Twist = float.Lerp(a.Twist, b.Twist, t),
        Fan = float.Lerp(a.Fan, b.Fan, t),
        Flap = float.Lerp(a.Flap, b.Flap, t),
        Legs = float.Lerp(a.Legs, b.Legs, t),
        Shake = float.Lerp(a.Shake, b.Shake, t),
    };

    /// <summary>Body, neck, tail and fans follow the wing beat with growing delays.</summary>
    void Write(PoseWriter p, int beats)
    {
        var tremble = Shake * MathF.Sin(p.Time * 47);
        p.Translate("Hips", 0, -Crouch - 0.012f * Flap * p.Wave(beats, 0.15f), 0);
        p.Rotate("Trunk", Lean + 0.08f * Flap * p.Wave(beats, 0.2f), 0, tremble * 0.4f);
        p.Rotate("Neck", Neck - Lean * 0.5f - 0.15f * Flap * p.Wave(beats, 0.3f));
        p.Rotate("UpperNeck", Neck * 0.7f, 0, tremble);
        p.Rotate("Head", Head - Neck * 1.7f - Lean * 0.5f, tremble * 2);
        p.Rotate("Jaw", Jaw);
        p.Rotate("Tail", -Tail + 0.25f * Flap * p.Wave(beats, 0.4f));

        var knee = MathF.Acos(1 - Maths.Clamp01(Crouch / BirdBody.LegLength)) * Maths.RadToDeg;
        foreach (var bones in Sides)
        {
            var side = bones.Side;
            p.Rotate(bones.Wing, 0, side * Sweep);
            p.Rotate(bones.Wing, 0, 0, side * (Raise + Flap * p.Wave(beats) + tremble));
            p.Rotate(bones.Wing, -Twist + 0.35f * Flap * p.Wave(beats, 0.25f));
            for (var i = 0; i < bones.Blades.Length; i++)
                p.Rotate(bones.Blades[i], 0.25f * Flap * p.Wave(beats, 0.2f + 0.03f * i), side * i * (2.5f + 10 * Fan));
            p.Rotate(bones.Thigh, Legs + knee + 0.1f * Flap * p.Wave(beats, 0.45f));
            p.Rotate(bones.Shin, -2 * knee + 0.2f * Legs);
            p.Rotate(bones.Foot, knee + 0.8f * MathF.Max(Legs, 0));
        }
    }

    sealed class SideBones(int side)
    {
        public readonly int Side = side;
        public readonly NameHash Wing = $"Wing{Suffix(side)}", Thigh = $"Thigh{Suffix(side)}";
        public readonly NameHash Shin = $"Shin{Suffix(side)}", Foot = $"Foot{Suffix(side)}";
        public readonly NameHash[] Blades = Numbered($"Blade{Suffix(side)}", BirdBody.BladeCount);
    }
}
