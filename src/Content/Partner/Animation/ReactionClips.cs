using static Content.FigurePoses;
using static Content.FigureControls;
using static Engine.KeyEase;

namespace Content;

/// <summary>The partner's clips for being hurt, startled and afraid.</summary>
static class ReactionClips
{
    static readonly KeyPose Wince = Clasp.Hips(0, -0.05f, -0.04f).Spine(16, 12, 4).Head(14, 14, 6).Face(FacePose.Pain).Look(0, 0, 0);
    static readonly KeyPose Reel = Stand.Hips(0, -0.07f, -0.1f).Pelvis(-6).Spine(-20, -10).Head(-18, -10)
        .Hands(0.3f, 1.1f, 0.24f, twist: -60, bend: -25).Fingers(0, 0).Face(FacePose.Pain).Look(0, 0, 0).Flare(8);
    static readonly KeyPose Startled = Stand.Hips(0, -0.004f, -0.03f).Spine(-9).Head(-5).Feet(0, 0, 0, heel: 14)
        .Hands(0.2f, 1.16f, 0.18f, twist: -80, bend: -35).Fingers(0, 0).Face(FacePose.Surprised).Flare(6);

    /// <summary>Crouched, pulling the hat down over her head.</summary>
    static readonly KeyPose Cower = Stand.Hips(0, -0.3f, -0.08f).Pelvis(18).Spine(20).Head(8).Feet(0, 0, 0, heel: 18)
        .Hands(0.21f, 1.4f, 0.14f, twist: -20, bend: 20, elbow: 5).Fingers(0.7f, 0.8f)
        .Face(FacePose.Pain with { Open = 0.1f }).Look(1, 0.2f, 0).Breath(0.8f).Flare(6);
    static readonly KeyPose Wary = Clasp.Hips(0, -0.035f, -0.025f).Spine(7).Head(-3).Face(FacePose.Afraid with { Open = 0.1f })
        .Breath(0.6f);
    static readonly KeyPose Cross = Stand.Hips(0, -0.015f, -0.03f).Pelvis(6).Spine(8).Head(-10, 0, 6)
        .Hands(0.17f, 0.9f, 0.04f, twist: -40, bend: 45, elbow: 75).Fingers(1, 1).Face(FacePose.Angry);
    static readonly KeyPose Scolding = Cross.Hand(Right, 0.15f, 1.2f, 0.26f, twist: -70, bend: -20).Fingers(Right, 0, 1)
        .Face(FacePose.Angry with { Open = 0.4f });
    static readonly KeyPose Dusting = Stand.Spine(14, -8).Head(20, -8).Hand(Right, 0.04f, 0.93f, 0.2f, elbow: 40).Fingers(Right, 0, 0)
        .Face(FacePose.Sad with { Blush = 0.6f }).Look(0.3f, 0, 0);

    /// <summary>The stances by wound level, with the name that ends their states' names.</summary>
    public static readonly (string Name, KeyPose Pose)[] Stances = [("Healthy", Stand), ("LightWound", Sore), ("HeavyWound", Hurt)];

    public static readonly AnimationClip Flinch = new KeyClip(Stand).To(Startled, 0.14f, Out).Hold(0.12f).To(Wary, 0.3f).Once();
    public static readonly AnimationClip Guard = new KeyClip(Cower).Hold(1.6f)
        .To(Cower.Head(-12, 8).Face(FacePose.Afraid), 0.4f).Hold(0.7f).Trembling(24).Loop(0.3f);
    public static readonly AnimationClip Nervous = new KeyClip(Wary)
        .To(Wary.Spine(7, -8).Head(-3, -14), 0.35f, Overshoot).Hold(0.9f)
        .To(Wary.Spine(7, 8).Head(-3, 14), 0.45f, Overshoot).Hold(0.8f).Trembling(20).Loop(0.5f);

    /// <summary>Her answers to being shot with a spirit: she scolds, sulks or dusts herself off.</summary>
    public static readonly AnimationClip[] SpiritReactions =
    [
        Wagging(new KeyClip(Stand).To(Scolding, 0.4f, Overshoot), Scolding, Scolding.Hand(Right, 0.14f, 1.16f, 0.3f, twist: -70, bend: 15))
            .To(Cross, 0.35f).Hold(0.3f).To(Stand, 0.5f).Once(),
        new KeyClip(Stand).To(Cross, 0.4f, Overshoot).Hold(0.4f)
            .To(Cross.Spine(-4, 14).Head(-12, 38).Face(FacePose.Angry with { Lids = 1, Blush = 0.8f }).Look(0, 0, 0), 0.4f, Anticipate)
            .Hold(0.8f).To(Stand, 0.6f).Once(),
        Wagging(new KeyClip(Stand).To(Dusting, 0.45f), Dusting, Dusting.Hand(Right, 0.14f, 0.84f, 0.2f, bend: -25, elbow: 30))
            .To(Stand.Face(FacePose.Shy), 0.6f).Once(),
    ];

    public static readonly AnimationClip DamageFatal = new KeyClip(Hurt).To(Reel, 0.14f, Out).To(Hurt.Face(FacePose.Pain), 0.46f).Once();

    /// <summary>Hangs unconscious in whatever holds her.</summary>
    public static readonly AnimationClip Faint = Stand.Hips(0, -0.02f, 0).Spine(10, 0, 5).Head(28, 0, 14).Hands(0.17f, 0.78f, 0.1f)
        .Foot(Left, -0.03f, 0, -0.06f, heel: 40, yaw: -8).Foot(Right, -0.02f, 0, 0, heel: 30, yaw: -8)
        .Face(FacePose.Asleep).Look(0, 0, 0).Breath(-0.4f).Sway(6);

    public static AnimationClip DamageLow(KeyPose stance) =>
        new KeyClip(stance).To(stance.Towards(Wince, 0.9f), 0.12f, Out).Hold(0.13f).To(stance.Face(FacePose.Sad), 0.35f).Once();

    public static AnimationClip DamageHeavy(KeyPose stance) =>
        new KeyClip(stance).To(Reel, 0.14f, Out).To(Wince.Hips(0, -0.12f, -0.07f), 0.22f).To(stance.Towards(Wince, 0.5f), 0.24f).Once();

    /// <summary>A walk that dips whenever the weight is on the left leg.</summary>
    public static AnimationClip Limp(KeyPose stance, float severity) => new KeyClip(stance).With((p, c) =>
    {
        Footwork.Walk(p, c, armSwing: 0.15f);
        var dip = severity * MathF.Pow(MathF.Max(p.Wave(), 0), 2) * Maths.Clamp01(p.Velocity.Length() / 0.2f);
        c[HipsOffset].Y -= 0.035f * dip;
        c[SpineAngles] += new Vector3(5, 0, 7) * dip;
    }).Loop(1);

    static KeyClip Wagging(KeyClip clip, KeyPose up, KeyPose down) =>
        clip.To(down, 0.16f).To(up, 0.16f).To(down, 0.16f).To(up, 0.16f).To(down, 0.16f);
}
