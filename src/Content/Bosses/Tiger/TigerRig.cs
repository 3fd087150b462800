using static Content.BoneNames;

namespace Content;

/// <summary>The controls of the Tiger's key poses. Its feet are placed freely, and each leg telescopes between foot and hip.</summary>
static class TigerRig
{
    static readonly Vector3 MirrorPosition = new(-1, 1, 1), MirrorAngles = new(1, -1, -1);
    static readonly ControlRig Rig = new(Solve);

    /// <summary>The chest's offset in metres, and its angles.</summary>
    public static readonly int Chest = Rig.Add(new("Chest") { MirrorSigns = MirrorPosition });
    public static readonly int Tilt = Rig.Add(new("Tilt") { MirrorSigns = MirrorAngles, LagSeconds = 0.03f });
    public static readonly int Head = Rig.Add(new("Head") { MirrorSigns = MirrorAngles, LagSeconds = 0.07f });
    public static readonly int Jaw = Rig.Add(new("Jaw") { LagSeconds = 0.07f });
    public static readonly int Tail = Rig.Add(new("Tail") { MirrorSigns = MirrorAngles, LagSeconds = 0.16f });

    /// <summary>Degrees between two blades, and their forward lean.</summary>
    public static readonly int Fan = Rig.Add(new("Fan") { Rest = new(13, -14, 0), LagSeconds = 0.1f });

    /// <summary>The amplitude of a fast tremble, in degrees.</summary>
    public static readonly int Shake = Rig.Add(new("Shake"));

    /// <summary>Offsets in metres, in the order of <see cref="TigerBody.Hips"/>.</summary>
    public static readonly int[] Feet = Array.ConvertAll(["Foot_R_Front", "Foot_L_Front", "Foot_L_Hind", "Foot_R_Hind"],
        (string name) => Rig.Add(new(name) { MirrorSigns = MirrorPosition, IsExact = true }));

    public static readonly KeyPose Stand = Rig.Rest;

    static readonly NameHash[] Thighs = Numbered("Thigh", 4), Shins = Numbered("Shin", 4), Paws = Numbered("Paw", 4);
    static readonly NameHash[] Blades = Numbered("Blade", TigerBody.BladeCount), TailBones = Numbered("Tail", TigerBody.TailCount);

    /// <summary>Places both front feet, symmetrically.</summary>
    public static KeyPose Front(this KeyPose pose, float outwards, float up, float forwards) =>
        pose.With(Feet[0], outwards, up, forwards).With(Feet[1], -outwards, up, forwards);

    public static KeyPose Hind(this KeyPose pose, float outwards, float up, float forwards) =>
        pose.With(Feet[3], outwards, up, forwards).With(Feet[2], -outwards, up, forwards);

    static void Solve(PoseWriter p, Span<Vector3> controls)
    {
        var tremble = controls[Shake].X * MathF.Sin(p.Time * 47);
        var offset = controls[Chest];
        var tilt = Maths.Euler(controls[Tilt] + Vector3.UnitZ * (0.5f * tremble));
        p.Translate("Chest", offset.X, offset.Y, offset.Z);
        p.Rotate("Chest", tilt);
        p.Rotate("Head", Maths.Euler(controls[Head] + Vector3.UnitY * tremble));
        p.Rotate("Jaw", controls[Jaw].X);
        p.Rotate("Fan", controls[Fan].Y);
        for (var i = 0; i < Blades.Length; i++) p.Rotate(Blades[i], 0, 0, (i - Blades.Length / 2) * (controls[Fan].X + 0.3f * tremble));
        for (var i = 0; i < TailBones.Length; i++) p.Rotate(TailBones[i], Maths.Euler(controls[Tail] * (i == 0 ? 1 : 0.3f)));
        for (var i = 0; i < Feet.Length; i++)
        {
            var hip = Vector3.UnitY * TigerBody.ChestHeight + offset + tilt.Rotate(TigerBody.Hips[i]);
            SolveLeg(p, i, hip, TigerBody.Hips[i] with { Y = TigerBody.PawHeight } + controls[Feet[i]]);
        }
    }

    static void SolveLeg(PoseWriter p, int leg, Vector3 hip, Vector3 foot)
    {
        const float MaxLength = TigerBody.ThighLength + TigerBody.ShinLength;
        foot = Maths.MoveTowards(hip, foot, MaxLength);
        var lean = Maths.FromTo(Vector3.UnitY, hip - foot);
        p.Translate(Thighs[leg], hip.X, hip.Y, hip.Z);
        p.Rotate(Thighs[leg], lean);
        p.Translate(Shins[leg], foot.X, foot.Y, foot.Z);
        p.Rotate(Shins[leg], lean);
        p.Translate(Paws[leg], foot.X, foot.Y, foot.Z);
        // A lifted paw follows its leg; a planted one lies flat.
        p.Rotate(Paws[leg], Maths.Slerp(Quaternion.Identity, lean, foot.Y - TigerBody.PawHeight));
    }
}
