using static Content.FigureControls;

namespace Content;

/// <summary>
/// The vocabulary in which figure poses are written, and the poses that many clips start from. Angles are pitch (forwards), yaw and
/// roll in degrees; positions are in metres. <see cref="FigureControls.Limbs"/> explains the limb controls.
/// </summary>
static class FigurePoses
{
    public static readonly KeyPose Stand = Rig.Rest.Hips(0, -0.008f, 0).Face(FacePose.Calm)
        .Hands(0.21f, 0.8f, 0.05f, twist: -15, bend: -12).Fingers(0.15f, 0.28f)
        .Foot(Left, 0, 0, 0, yaw: 5).Foot(Right, 0, 0, 0, yaw: 5);

    /// <summary>Lightly wounded: she holds her left arm.</summary>
    public static readonly KeyPose Sore = Stand.Hips(0.02f, -0.025f, -0.01f).Pelvis(3, 0, 3).Spine(9, -6, -2).Head(2, 4, 4)
        .Hand(Right, -0.08f, 1.02f, 0.12f, bend: 35, elbow: 35).Hand(Left, 0.17f, 0.79f, 0.07f)
        .Face(FacePose.Sad with { Lids = 0.25f }).Breath(0.5f);

    /// <summary>Heavily wounded: doubled over, one hand on her knee.</summary>
    public static readonly KeyPose Hurt = Stand.Hips(0.01f, -0.09f, -0.07f).Pelvis(16, 0, 2).Spine(20, -5, -4).Head(-16, 4, 6)
        .Hand(Right, 0, 0.98f, 0.14f, bend: 25, elbow: 45).Hand(Left, 0.14f, 0.81f, 0.15f, twist: -70, bend: -30)
        .Face(FacePose.Sad with { Lids = 0.5f, Squint = 0.4f, Open = 0.35f }).Breath(1);

    /// <summary>Both hands drawn up to the chest.</summary>
    public static readonly KeyPose Clasp = Stand.Hands(0.055f, 1.08f, 0.17f, bend: 10, elbow: 25).Fingers(0.6f, 0.7f);

    public static KeyPose Hips(this KeyPose pose, float x, float y, float z) => pose.With(HipsOffset, x, y, z);
    public static KeyPose Pelvis(this KeyPose pose, float pitch, float yaw = 0, float roll = 0) => pose.With(HipsAngles, pitch, yaw, roll);
    public static KeyPose Spine(this KeyPose pose, float pitch, float yaw = 0, float roll = 0) => pose.With(SpineAngles, pitch, yaw, roll);
    public static KeyPose Head(this KeyPose pose, float pitch, float yaw = 0, float roll = 0) => pose.With(HeadAngles, pitch, yaw, roll);
    public static KeyPose Look(this KeyPose pose, float eyes, float head, float body) => pose.With(LookShares, eyes, head, body);
    public static KeyPose Flare(this KeyPose pose, float allRound, float back = 0, float gathered = 0) =>
        pose.With(SkirtFlare, allRound, back, gathered);
    public static KeyPose Breath(this KeyPose pose, float exertion) => pose.With(FigureControls.Breath, exertion);

    public static KeyPose Hand(
        this KeyPose pose, Limbs side, float x, float y, float z, float twist = 0, float bend = 0, float elbow = 15) =>
        pose.With(side.Hand, x, y, z).With(side.Wrist, twist, bend, elbow);

    public static KeyPose Hands(this KeyPose pose, float x, float y, float z, float twist = 0, float bend = 0, float elbow = 15) =>
        pose.Hand(Left, x, y, z, twist, bend, elbow).Hand(Right, x, y, z, twist, bend, elbow);

    public static KeyPose Fingers(this KeyPose pose, Limbs side, float index, float others) =>
        pose.With(side.Fingers, index, others, others);
    public static KeyPose Fingers(this KeyPose pose, float index, float others) =>
        pose.Fingers(Left, index, others).Fingers(Right, index, others);

    public static KeyPose Foot(this KeyPose pose, Limbs side, float x, float y, float z, float heel = 0, float yaw = 5, float roll = 0) =>
        pose.With(side.Foot, x, y, z).With(side.FootAngles, heel, yaw, roll);

    public static KeyPose Feet(this KeyPose pose, float x, float y, float z, float heel = 0) =>
        pose.Foot(Left, x, y, z, heel).Foot(Right, x, y, z, heel);

    public static KeyPose Face(this KeyPose pose, FacePose face) =>
        pose.With(Eyes, face.Lids, face.Squint, face.Blush).With(Brows, face.BrowRaise, face.BrowTilt).With(Mouth, face.Smile, face.Open);

    /// <summary>A moving hold: the pose drifts a little, so that it never looks frozen.</summary>
    public static AnimationClip Sway(this KeyPose pose, float seconds = 4) => new KeyClip(pose).With(static (p, c) =>
    {
        c[HipsOffset].X += 0.006f * p.Wave();
        c[SpineAngles].Z += p.Wave();
        c[HeadAngles].Z += 1.5f * (p.Wave(1, 0.1f) - p.Wave(2));
    }).Loop(seconds);

    /// <summary>Adds a shiver. A whole number of cycles leaves no seam in a looping clip.</summary>
    public static KeyClip Trembling(this KeyClip clip, int cycles) => clip.With((p, c) =>
    {
        c[SpineAngles].Y += 0.9f * p.Wave(cycles);
        c[HeadAngles].Z += 0.5f * p.Wave(cycles + 1);
    });
}
