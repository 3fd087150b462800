using static Content.BoneNames;
using static Content.KirinBody;

namespace Content;

/// <summary>The controls that the Kirin's key poses set. Angles are in degrees, and a positive pitch tips forwards.</summary>
static class KirinRig
{
    /// <summary>How far a drumhead slides out.</summary>
    const float AxleLength = 1.3f;

    static readonly ControlRig Rig = new(Solve);

    /// <summary>The offset of the whole body, legs included.</summary>
    public static readonly int Lift = Rig.Add(new("Lift"));

    /// <summary>How far the hips sink over bent stilts.</summary>
    public static readonly int Crouch = Rig.Add(new("Crouch") { IsExact = true });

    /// <summary>Euler angles of the whole body, and of the drum alone.</summary>
    public static readonly int Tilt = Rig.Add(new("Tilt")), Drum = Rig.Add(new("Drum"));
    public static readonly int Neck = Rig.Add(new("Neck") { LagSeconds = 0.06f }), Head = Rig.Add(new("Head") { LagSeconds = 0.12f });
    public static readonly int Jaw = Rig.Add(new("Jaw")), Tail = Rig.Add(new("Tail") { LagSeconds = 0.2f });

    /// <summary>The swing of the thighs (positive trails behind), the fold of the knees, and the splay.</summary>
    public static readonly int Fore = Rig.Add(new("Fore") { LagSeconds = 0.05f }), Hind = Rig.Add(new("Hind") { LagSeconds = 0.05f });

    /// <summary>Raise, backward sweep, and the angle between two feathers.</summary>
    public static readonly int Wings = Rig.Add(new("Wings") { LagSeconds = 0.08f });

    /// <summary>Amplitudes of the wing beat, of the legs' gallop and of a fast tremble.</summary>
    public static readonly int Cycles = Rig.Add(new("Cycles") { IsExact = true });

    /// <summary>From 0 to 1: how far the drumheads are out, and how far the wings have shrunk.</summary>
    public static readonly int Open = Rig.Add(new("Open")), Furl = Rig.Add(new("Furl") { IsExact = true });

    static readonly SideBones[] Sides = Array.ConvertAll(Kit.Sides, side => new SideBones(side));

    public static KeyPose Rest => Rig.Rest;

    /// <summary>Wings and legs cycle once a second, so a looping clip must last whole seconds.</summary>
    static void Solve(PoseWriter p, Span<Vector3> controls)
    {
        var cycles = controls[Cycles];
        var lift = controls[Lift];
        var crouch = controls[Crouch].X;
        var tremble = cycles.Z * MathF.Sin(p.Time * 47);
        p.Translate("Hips", lift.X, lift.Y - crouch - 0.008f * cycles.X * Beat(p, 0.2f) * Maths.Clamp01(cycles.Y / 10), lift.Z);
        p.Rotate("Hips", Maths.Euler(controls[Tilt]));
        p.Rotate("Drum", Maths.Euler(controls[Drum] + Vector3.UnitZ * tremble * 0.5f));
        p.Rotate("Neck", Maths.Euler(controls[Neck] - Vector3.UnitX * 0.12f * cycles.X * Beat(p, 0.3f)));
        p.Rotate("UpperNeck", Maths.Euler(controls[Neck] * 0.6f + Vector3.UnitZ * tremble));
        p.Rotate("Head", Maths.Euler(controls[Head] + Vector3.UnitY * tremble * 2));
        p.Rotate("Jaw", controls[Jaw].X);
        p.Rotate("Tail", Maths.Euler(controls[Tail] + Vector3.UnitY * 9 * Beat(p, 0.4f)));
        p.Scale("Wings", 1 - controls[Furl].X);

        // Equal thigh and shin keep the hoof under the hip.
        var knee = MathF.Acos(1 - Maths.Clamp01(crouch / LegLength)) * Maths.RadToDeg;
        var wings = controls[Wings];
        foreach (var bones in Sides)
        {
            var side = bones.Side;
            p.Translate(bones.Drumhead, side * AxleLength * controls[Open].X, 0, 0);
            p.Rotate(bones.Wing, 0, side * wings.Y, side * (wings.X + tremble));
            for (var i = 0; i < FeatherCount; i++)
                p.Rotate(bones.Feathers[i], 0, 0, side * (cycles.X * Beat(p, 0.025f * i) - i * wings.Z));
            for (var end = 0; end < 2; end++)
            {
                var leg = controls[end == 0 ? Hind : Fore];
                var bend = end == 0 ? knee : -knee;
                var stride = 0.5f * end + 0.1f * side;
                p.Rotate(bones.Thighs[end], leg.X + bend + cycles.Y * Beat(p, stride), 0, side * leg.Z);
                p.Rotate(bones.Shins[end], leg.Y - 2 * bend + cycles.Y * Beat(p, stride + 0.25f));
            }
        }
    }

    static float Beat(PoseWriter p, float delay) => MathF.Sin((p.Time - delay) * MathF.Tau);

    sealed class SideBones(int side)
    {
        public readonly int Side = side;
        public readonly NameHash Wing = $"Wing{Suffix(side)}", Drumhead = $"Drumhead{Suffix(side)}";

        /// <summary>Hind, then fore.</summary>
        public readonly NameHash[] Thighs = Array.ConvertAll(Kit.Sides, end => NameHash.Of($"Thigh{LegSuffix(side, end)}"));
        public readonly NameHash[] Shins = Array.ConvertAll(Kit.Sides, end => NameHash.Of($"Shin{LegSuffix(side, end)}"));
        public readonly NameHash[] Feathers = Numbered($"Feather{Suffix(side)}", FeatherCount);
    }
}
