using static Content.FigureBones;

namespace Content;

/// <summary>The humanoid skeleton in its bind pose: upright, arms hanging, palms inwards. No bone is rotated.</summary>
static class FigureSkeleton
{
    /// <summary>A bone with its bind position in model space.</summary>
    public readonly record struct Joint(string Name, string? Parent, Vector3 Position);

    public static readonly IReadOnlyList<Joint> Joints = MakeJoints();

    static readonly Dictionary<string, int> Indices = Joints.Index().ToDictionary(j => j.Item.Name, j => j.Index);

    public static int IndexOf(string bone) => Indices[bone];
    public static Vector3 PositionOf(string bone) => Joints[IndexOf(bone)].Position;

    /// <summary>Creates the bones and returns them in the order of <see cref="Joints"/>.</summary>
    public static Transform[] AddTo(Animator animator)
    {
        var bones = new Transform[Joints.Count];
        foreach (var (i, (name, parent, position)) in Joints.Index())
            bones[i] = parent == null ? animator.Bone(name) : animator.Bone(name, bones[IndexOf(parent)], position - PositionOf(parent));
        return bones;
    }

    static List<Joint> MakeJoints()
    {
        List<Joint> joints = [new(Root, null, Vector3.Zero)];
        Add(LookWeights, Root, Vector3.Zero);
        Add(FootLock, Root, Vector3.Zero);
        Add(Hips, Root, new(0, HipHeight, 0));
        Add(Spine, Hips, new(0, 0.12f, 0));
        Add(Torso, Spine, new(0, 0.12f, 0));
        Add(Neck, Torso, new(0, 0.24f, 0));
        Add(Head, Neck, new(0, 0.05f, 0));
        AddChain(Ribbon, Head, new(0, 0.19f, -0.2f), new(0, -0.16f, -0.01f));
        AddChain(BackHair, Head, new(0, 0.04f, -0.11f), new(0, -0.17f, -0.015f));
        for (var panel = 0; panel < Skirt.Length; panel++)
        {
            var outwards = SkirtDirection(panel);
            AddChain([Skirt[panel], SkirtHem[panel], SkirtTip[panel]], Hips, outwards * 0.1f, outwards * 0.075f - Vector3.UnitY * 0.2f);
        }
        foreach (var side in FigureSide.Both)
        {
            var x = side.X;
            AddChain([side.Arm, side.Forearm, side.Hand], Torso, new(0.125f * x, 0.19f, 0), new(0, -ArmSegmentLength, 0));
            Add(side.Sleeve, side.Forearm, new(0, -0.09f, -0.2f));
            Add(side.Shoulder, Torso, new(0.125f * x, 0.19f, 0));
            Add(side.Weapon, side.Hand, new(-0.01f * x, -0.06f, 0));
            Add(side.Thumb, side.Hand, new(-0.004f * x, -0.022f, 0.022f));
            AddChain(side.Index, side.Hand, new(0, -0.066f, 0.021f), new(0, -0.028f, 0));
            AddChain(side.Fingers, side.Hand, new(0, -0.066f, -0.007f), new(0, -0.028f, 0));
            AddChain([side.Thigh, side.Shin, side.Foot], Hips, new(HipOffset * x, 0, 0), new(0, -LegSegmentLength, 0));
            Add(side.Toe, side.Foot, ToeOffset);
            Add(side.Eye, Head, new(0.055f * x, 0.105f, 0.11f));
            AddChain(side.SideLock, Head, new(0.128f * x, 0.1f, 0.055f), new(-0.004f * x, -0.11f, 0.012f));
        }
        return joints;

        void Add(string name, string parent, Vector3 offset) =>
            joints.Add(new Joint(name, parent, joints.Find(j => j.Name == parent).Position + offset));

        void AddChain(string[] names, string parent, Vector3 offset, Vector3 step)
        {
            for (var i = 0; i < names.Length; i++) Add(names[i], i == 0 ? parent : names[i - 1], i == 0 ? offset : step);
        }
    }
}
