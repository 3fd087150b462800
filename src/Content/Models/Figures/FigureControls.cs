using static Content.FigureBones;

namespace Content;

/// <summary>The humanoid's control rig: an FK spine, two-bone IK for the limbs, finger curls, the skirt and the face.</summary>
static class FigureControls
{
    /// <summary>An animator curve: 0 at rest, 1 when panting, -1 when not breathing.</summary>
    public const string Exertion = "Body.Exertion";

    /// <summary>The locator bones carry weights as offsets; this offset stands for a weight of 1.</summary>
    const float LocatorUnit = 0.01f;

    public static readonly ControlRig Rig = new(Solve);

    static readonly Vector3 MirroredAngles = new(1, -1, -1);

    public static readonly int HipsOffset = Rig.Add(new RigControl("HipsOffset") { MirrorSigns = new(-1, 1, 1) });
    public static readonly int HipsAngles = Rig.Add(new RigControl(Hips) { MirrorSigns = MirroredAngles });
    public static readonly int SpineAngles = Rig.Add(new RigControl(Spine) { MirrorSigns = MirroredAngles, LagSeconds = 0.02f });
    public static readonly int HeadAngles = Rig.Add(new RigControl(Head) { MirrorSigns = MirroredAngles, LagSeconds = 0.06f });

    /// <summary>The share of eyes, head and body in looking at a target.</summary>
    public static readonly int LookShares = Rig.Add(new RigControl(LookWeights) { Rest = Vector3.One, IsExact = true });

    /// <summary>Degrees by which the skirt flares all round and at the back, and the share of its length that is gathered up.</summary>
    public static readonly int SkirtFlare = Rig.Add(new RigControl("SkirtFlare") { LagSeconds = 0.08f });

    /// <summary>Lids, squint and blush.</summary>
    public static readonly int Eyes = Rig.Add(new RigControl("Eyes") { IsExact = true });

    /// <summary>Raise and tilt.</summary>
    public static readonly int Brows = Rig.Add(new RigControl("Brows"));

    /// <summary>Smile and opening.</summary>
    public static readonly int Mouth = Rig.Add(new RigControl("Mouth") { IsExact = true });
    public static readonly int Breath = Rig.Add(new RigControl("Breath") { IsExact = true });

    public static readonly Limbs Left = new(FigureSide.Left), Right = new(FigureSide.Right);
    public static readonly Limbs[] Both = [Left, Right];

    static readonly (NameHash Bone, NameHash Hem, Vector3 Outwards)[] SkirtPanels =
        [.. Skirt.Select((bone, i) => (NameHash.Of(bone), NameHash.Of(SkirtHem[i]), SkirtDirection(i)))];

    static void Solve(PoseWriter p, Span<Vector3> c)
    {
        var hips = Maths.Euler(c[HipsAngles]);
        p.Translate(Hips, c[HipsOffset].X, c[HipsOffset].Y, c[HipsOffset].Z);
        p.Rotate(Hips, hips);
        p.Rotate(Spine, Maths.Euler(c[SpineAngles] / 2));
        p.Rotate(Torso, Maths.Euler(c[SpineAngles] / 2));
        p.Rotate(Neck, Maths.Euler(c[HeadAngles] * 0.4f));
        p.Rotate(Head, Maths.Euler(c[HeadAngles] * 0.6f));

        var hipsPose = new Pose(c[HipsOffset] + Vector3.UnitY * HipHeight, hips);
        DrapeSkirt(p, Left.SolveLeg(p, c, hipsPose), Right.SolveLeg(p, c, hipsPose), c[SkirtFlare]);
        foreach (var limbs in Both) limbs.SolveArm(p, c);

        var look = c[LookShares];
        p.Translate(LookWeights, -look.X * LocatorUnit, look.X * LocatorUnit, look.Y * LocatorUnit);
        p.Scale(LookWeights, new Vector3(look.Y, look.Z, look.Z));
        p.Translate(FootLock, -c[Right.FootLock].X * LocatorUnit, 0, c[Left.FootLock].X * LocatorUnit);

        new FacePose(c[Eyes].X, c[Eyes].Y, c[Brows].X, c[Brows].Y, c[Mouth].X, c[Mouth].Y, c[Eyes].Z).WriteTo(p);
        p.SetCurve(Exertion, c[Breath].X);
    }

    /// <summary>
    /// Each panel follows the thighs, mostly the one on its side: fully when it swings towards the panel, hardly when it swings away.
    /// </summary>
    static void DrapeSkirt(PoseWriter p, Vector3 leftThigh, Vector3 rightThigh, Vector3 flare)
    {
        foreach (var (bone, hem, outwards) in SkirtPanels)
        {
            var thigh = Maths.Lerp(leftThigh, rightThigh, Maths.Clamp01(0.5f + 0.8f * outwards.X)).Normalized();
            // The skirt is wide enough for a step: only a thigh that is raised further takes the cloth along.
            var raised = Maths.SmoothStep(0.04f, 0.4f, 1 + thigh.Y);
            var follow = (0.4f + 0.6f * raised) * (0.58f + 0.45f * Vector3.Dot(outwards, thigh.Flat().Normalized()));

            // On a raised thigh the cloth lies flat and its hem droops, instead of keeping its flare.
            var lap = follow * Maths.Clamp01(1 + thigh.Y);
            var swing = Maths.Slerp(Quaternion.Identity, Maths.FromTo(-Vector3.UnitY, thigh), follow * (1 - 0.05f * lap));
            var hinge = Vector3.Cross(outwards, Vector3.UnitY);
            var lift = flare.X + flare.Y * Maths.Clamp01(0.4f - outwards.Z);
            p.Rotate(bone, swing * Maths.AngleAxis(lift, hinge));
            p.Rotate(hem, Maths.AngleAxis(-14 * lap - 20 * MathF.Sqrt(MathF.Sin(MathF.PI * Maths.Clamp01(lap))), hinge));
            p.Scale(bone, 1 - flare.Z * Maths.Clamp01(1 - 1.15f * lap));
        }
    }

    /// <summary>The controls of one arm and one leg. X points outwards on both sides, so a mirrored pose only swaps them.</summary>
    public sealed class Limbs(FigureSide side)
    {
        /// <summary>The wrist's position, as if the figure stood upright: it moves with the torso.</summary>
        public readonly int Hand = Rig.Add(new RigControl(side.Hand) { LagSeconds = 0.04f });

        /// <summary>Degrees: forearm twist (90 is palm up), wrist flexion, elbow swivel outwards.</summary>
        public readonly int Wrist = Rig.Add(new RigControl(side.Forearm) { LagSeconds = 0.08f });

        /// <summary>Curl of the index finger, the other fingers and the thumb; 1 is a fist.</summary>
        public readonly int Fingers = Rig.Add(new RigControl(side.Fingers[0]) { LagSeconds = 0.08f });

        /// <summary>The foot's offset from where it stands at rest.</summary>
        public readonly int Foot = Rig.Add(new RigControl(side.Foot) { IsExact = true });

        /// <summary>Degrees: heel raised about the toes, toes turned outwards, roll.</summary>
        public readonly int FootAngles = Rig.Add(new RigControl(side.Toe) { IsExact = true });

        /// <summary>1 while the foot is to be pinned to the ground.</summary>
        public readonly int FootLock = Rig.Add(new RigControl($"Lock_{side.Letter}_Foot") { IsExact = true });

        // The elbow's direction is carried along the shortest arc from this reach, which keeps it stable everywhere in front of the body.
        static readonly Vector3 ReferenceReach = new(0, -0.6f, 0.8f), ReferenceElbow = new(0, -0.8f, -0.6f);

        readonly Vector3 _shoulder = FigureSkeleton.PositionOf(side.Arm);

        public float X => side.X;

        /// <summary>Returns the thigh's direction in the space of the hips.</summary>
        public Vector3 SolveLeg(PoseWriter p, Span<Vector3> c, Pose hips)
        {
            var angles = c[FootAngles] * new Vector3(1, X, X);
            var heel = MathF.Max(angles.X, 0);
            var ankle = new Vector3((HipOffset + c[Foot].X) * X, AnkleHeight + c[Foot].Y, c[Foot].Z)
                + Maths.Euler(0, angles.Y, 0).Rotate(ToeOffset) - Maths.Euler(heel, angles.Y, 0).Rotate(ToeOffset);
            var reach = hips.Rotation.Inverse().Rotate(ankle - hips.Position) - Vector3.UnitX * (HipOffset * X);

            var hinge = Maths.Euler(0, (angles.Y - c[HipsAngles].Y) * 0.6f - 4 * X, 0).Rotate(Vector3.UnitX);
            var (thigh, bend) = TwoBone(reach, Vector3.Cross(reach, hinge).Normalized(), LegSegmentLength, facing: 1);
            var shin = Maths.Euler(bend, 0, 0);
            p.Rotate(side.Thigh, thigh);
            p.Rotate(side.Shin, shin);
            p.Rotate(side.Foot, (hips.Rotation * thigh * shin).Inverse() * Maths.Euler(angles));
            p.Rotate(side.Toe, -MathF.Min(heel, 45) * (1 - Maths.InverseLerp(0, 0.05f, c[Foot].Y)));
            return thigh.Rotate(-Vector3.UnitY);
        }

        public void SolveArm(PoseWriter p, Span<Vector3> c)
        {
            var reach = c[Hand] * new Vector3(X, 1, 1) - _shoulder;
            var wrist = c[Wrist];
            var elbow = (Maths.AngleAxis(wrist.Z * X, reach.Normalized()) * Maths.FromTo(ReferenceReach, reach)).Rotate(ReferenceElbow);
            var (arm, bend) = TwoBone(reach, elbow, ArmSegmentLength, facing: -1);
            p.Rotate(side.Arm, arm);
            p.Rotate(side.Forearm, -bend);
            p.Rotate(side.Hand, 0, wrist.X * X, -wrist.Y * X);

            var curl = c[Fingers];
            for (var i = 0; i < side.Index.Length; i++)
            {
                p.Rotate(side.Index[i], 0, 0, -85 * curl.X * X);
                p.Rotate(side.Fingers[i], 0, 0, -85 * curl.Y * X);
            }
            p.Rotate(side.Thumb, 30 * curl.Z, 0, -40 * curl.Z * X);
        }

        /// <summary>
        /// Analytic IK for two equal segments that hang down at rest. Returns the upper segment's rotation and the joint's bend. The joint
        /// points to <paramref name="pole"/>, along the segment's own z axis times <paramref name="facing"/>.
        /// </summary>
        static (Quaternion Upper, float Bend) TwoBone(Vector3 reach, Vector3 pole, float segment, float facing)
        {
            var half = MathF.Acos(Math.Clamp(reach.Length() / (2 * segment), 0.15f, 0.9995f));
            var (sin, cos) = MathF.SinCos(half);
            var along = reach.Normalized();
            return (Maths.LookRotation((pole * cos - along * sin) * facing, -(along * cos + pole * sin)), 2 * half * Maths.RadToDeg);
        }
    }
}
