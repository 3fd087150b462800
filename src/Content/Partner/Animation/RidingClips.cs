using static Content.FigurePoses;
using static Content.FigureControls;
using static Engine.KeyEase;

namespace Content;

/// <summary>The partner's clips on the fetters. While she rides, her root is at their base and she sits on top.</summary>
static class RidingClips
{
    public const string StaggerX = "Common_FettersStagger_LeftRight";
    public const string StaggerY = "Common_FettersStagger_UpDown";
    public const string StaggerZ = "Common_FettersStagger_FrontBack";

    static readonly KeyPose Seated = Stand.Hips(0, -0.265f, 0.03f).Pelvis(-4).Spine(9).Head(-4).Feet(-0.015f, 0.06f, 0.35f, heel: 22)
        .Hands(0.21f, 0.8f, 0, twist: -80, bend: -45, elbow: 10).Flare(0, 30, 0.4f).Look(1, 1, 0.4f);
    static readonly KeyPose Braced = Seated.Spine(24).Head(-8).Feet(0, 0.12f, 0.28f, heel: 35)
        .Hand(Right, 0.2f, 1.43f, 0.12f, twist: -20, bend: 20, elbow: 10).Fingers(0.7f, 0.8f).Face(FacePose.Afraid).Flare(5, 36, 0.4f);
    static readonly KeyPose Reaching = Seated.Pelvis(6).Spine(16, -14).Head(-18, 10).Feet(0, 0.16f, 0.42f, heel: 25)
        .Hand(Right, 0.12f, 1.34f, 0.4f, twist: -70, bend: -20).Fingers(Right, 0, 0).Fingers(Left, 0.8f, 0.8f)
        .Face(FacePose.Afraid with { Open = 0.8f }).Flare(5, 40, 0.4f).Breath(1);
    static readonly KeyPose Huddled = Seated.Spine(30).Head(16).Feet(-0.02f, 0.22f, 0.27f, heel: 35)
        .Hands(0.04f, 1.1f, 0.17f, elbow: 15).Fingers(1, 1).Face(FacePose.Pain).Look(0, 0, 0).Breath(1);
    static readonly KeyPose Slumped = Seated.Spine(48, 0, -10).Head(26, 0, -12).Feet(0.02f, 0.02f, 0.33f, heel: 30)
        .Hands(0.2f, 0.9f, 0.28f).Face(FacePose.Asleep).Look(0, 0, 0).Breath(-1);

    static readonly KeyPose Crouch = Stand.Hips(0, -0.14f, -0.04f).Pelvis(14).Spine(14).Head(-14).Hands(0.24f, 0.82f, -0.08f);
    static readonly KeyPose Leap = Stand.Hips(0, 0.1f, 0).Spine(4).Foot(Left, 0, 0.46f, 0.2f, heel: 30)
        .Foot(Right, 0, 0.36f, 0.08f, heel: 40)
        .Hands(0.42f, 1.1f, 0.12f, twist: -40, bend: -25).Fingers(0, 0.1f).Face(FacePose.Happy).Flare(3, 12, 0.1f);
    static readonly KeyPose Landing = Crouch.Hands(0.34f, 0.92f, 0.12f, twist: -50, bend: -30).Flare(16);

    /// <summary>Airborne from 0.17 s to 0.6 s, while the game slides her root onto the fetters.</summary>
    public static readonly AnimationClip Mount = new KeyClip(Stand)
        .To(Crouch, 0.15f).To(Leap, 0.23f, Out).To(Seated.Spine(16).Flare(10, 36, 0.3f), 0.24f, In).To(Seated, 0.25f, Overshoot).Once();

    /// <summary>She swings her legs.</summary>
    public static readonly AnimationClip Ride = new KeyClip(Seated.Face(FacePose.Calm with { Smile = 0.6f })).With(static (p, c) =>
    {
        foreach (var side in Both)
        {
            var kick = 0.5f + 0.5f * side.X * p.Wave(2);
            c[side.Foot] += new Vector3(0, 0.03f * kick * kick, 0.12f * kick);
            c[side.FootAngles].X -= 14 * kick;
        }
        c[HeadAngles].Z += 4 * p.Wave();
    }).Loop(3.6f);

    /// <summary>Holds on to her hat and is thrown against the direction in which the fetters move.</summary>
    public static readonly AnimationClip Stagger =
        new KeyClip(Seated).To(Braced, 0.22f, Out).Hold(0.35f).To(Seated, 0.43f).With(LeanAgainstPush).Once();

    /// <summary>Airborne for the half second in which the game moves her root off the fetters.</summary>
    public static readonly AnimationClip Dismount = new KeyClip(Seated)
        .To(Leap, 0.25f, Out).To(Landing.Hips(0, -0.03f, 0), 0.25f, In).Event("FootstepL").To(Landing, 0.12f, Out).To(Stand, 0.3f).Once();

    public static readonly AnimationClip Clinging = Kicking(new KeyClip(Braced).Trembling(8), 0.03f).Loop(1);
    public static readonly AnimationClip Pulled =
        Kicking(new KeyClip(Reaching).To(Reaching.Spine(22, -20).Fingers(Right, 0.5f, 0.6f), 0.5f), 0.08f).Loop(0.5f);
    public static readonly AnimationClip Absorbed = new KeyClip(Reaching).To(Huddled, 0.6f).Hold(3.4f).Trembling(30).Once();
    public static readonly AnimationClip Restrained = Kicking(
        new KeyClip(Huddled.Spine(10, -18).Head(-10, -16)).To(Huddled.Spine(14, 18).Head(0, 16).Face(FacePose.Afraid), 0.55f), 0.07f)
            .Loop(0.55f);

    public static readonly AnimationClip Die = new KeyClip(Seated)
        .To(Huddled.Spine(-12).Head(-20), 0.3f, Out).Hold(0.25f).To(Slumped, 1.1f, Overshoot).Event("PlayerDeath").Hold(0.4f).Once();

    /// <summary>Thrown clear of the fetters by root motion; she lies for a moment and picks herself up.</summary>
    public static readonly AnimationClip ShakenOff = Thrown().To(FigureClips.Lying.Face(FacePose.Pain).Breath(1), 0.2f).Hold(0.7f)
        .To(Crouch.Hips(0, -0.45f, 0).Pelvis(35).Feet(0, 0, 0, heel: 30).Hands(0.2f, 0.98f, 0.34f).Face(FacePose.Sad), 0.8f)
        .To(Hurt, 0.7f).Hold(0.2f).Once();

    public static readonly AnimationClip DieShakenOff = new KeyClip(FigureClips.Lying).Hold(1.2f).Event("PlayerDeath").Hold(0.3f).Once();

    static void LeanAgainstPush(PoseWriter p, Span<Vector3> c)
    {
        var push = Vector3.Clamp(new Vector3(p[StaggerX], p[StaggerY], p[StaggerZ]), -Vector3.One, Vector3.One);
        var swing = MathF.Sin(p.Phase * MathF.Tau) * (1 - p.Phase);
        var lean = new Vector3(25 * push.Y - 60 * push.Z, 0, 45 * push.X) * swing;
        c[SpineAngles] += lean;
        c[HeadAngles] += lean * 0.3f;
    }

    static KeyClip Thrown() => new KeyClip(Huddled)
        .To(Leap.Hips(0, 0, 0).Pelvis(10, 0, -30).Face(FacePose.Pain).Look(0, 0, 0), 0.22f, Out)
        .To(FigureClips.Lying.Face(FacePose.Pain), 0.43f, In)
        .With(static (p, _) => p.Velocity = Vector3.UnitZ * (p.Time < 0.65f ? 1.5f : 0));

    static KeyClip Kicking(KeyClip clip, float metres) => clip.With((p, c) =>
    {
        foreach (var side in Both) c[side.Foot] += new Vector3(0, 0.5f, 1) * (metres * side.X * p.Wave(2));
    });
}
