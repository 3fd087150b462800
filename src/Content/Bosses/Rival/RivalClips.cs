using static Content.FigureControls;
using static Content.FigurePoses;
using static Engine.KeyEase;

namespace Content;

/// <summary>The Rival's poses and clips. The sword is in his right hand. The actions wait for these clips, so lengths matter.</summary>
static class RivalClips
{
    /// <summary>Curves from 0 to 1: sunk to the floor, shrunk to a point for a warp, and about to slash all round.</summary>
    public const string Sink = "Sink", Shrink = "Shrink", Warning = "Warning";

    static readonly FacePose Shout = FacePose.Angry with { Lids = -0.1f, Open = 0.9f, Blush = 0 };
    static readonly FacePose Dazed = FacePose.Sad with { Lids = 0.6f, Open = 0.35f };

    static readonly NameHash[] CoatHem = [.. FigureBones.SkirtHem.Select(NameHash.Of)];

    static readonly KeyPose Afloat = Stand.Face(FacePose.Stern).Head(6)
        .Foot(Left, -0.02f, -0.03f, -0.02f, heel: 60).Foot(Right, -0.01f, 0.02f, -0.12f, heel: 75)
        .Hand(Left, 0.27f, 0.82f, 0.02f, twist: -20, bend: -20).Hand(Right, 0.27f, 0.82f, 0.04f, twist: 25).Fingers(Right, 1, 1);
    static readonly KeyPose Guard = Afloat.Pelvis(4, 14).Spine(3, 6).Head(4, -16).Flare(2)
        .Hand(Left, 0.2f, 1.04f, 0.3f, twist: -60, bend: -35).Fingers(Left, 0, 0.6f).Hand(Right, 0.38f, 0.9f, 0.04f, twist: 60);
    static readonly KeyPose Denying = Afloat.Spine(-4, 8).Head(-2, -6).Hand(Left, 0.42f, 1.08f, 0.2f, twist: 80, bend: -20)
        .Fingers(Left, 0, 0.1f);

    static readonly KeyPose Gathering = Guard.Pelvis(-4, -22).Spine(-8, -18).Head(6, 34).Flare(4)
        .Hand(Left, 0.42f, 1.36f, 0.02f, twist: 0, bend: -60, elbow: 30).Fingers(Left, 0.4f, 0.4f).Face(FacePose.Angry);
    static readonly KeyPose Thrusting = Guard.Hips(0, 0, 0.06f).Pelvis(10, 24).Spine(10, 18).Head(-10, -36).Flare(0, 14)
        .Hand(Left, 0.3f, 1.24f, 0.39f, twist: -85, bend: -60).Fingers(Left, 0, 0).Face(Shout);
    static readonly KeyPose Cocked = Gathering.Hand(Left, 0.3f, 1.08f, -0.1f, twist: 60, elbow: 10).Fingers(Left, 1, 1);
    static readonly KeyPose Punching = Thrusting.Hand(Left, 0.3f, 1.24f, 0.4f, twist: -70).Fingers(Left, 1, 1);

    static readonly KeyPose Overhead = Afloat.Hips(0, 0.05f, -0.04f).Spine(-20, 0, 6).Head(16).Flare(4).Face(FacePose.Angry)
        .Hand(Right, 0.27f, 1.6f, 0.1f, elbow: 40).Hand(Left, 0.4f, 1.1f, 0.2f, twist: -70, bend: -30);
    static readonly KeyPose CutDown = Afloat.Hips(0, -0.1f, 0.08f).Pelvis(22, -12).Spine(22, -10).Head(-30, 18).Flare(0, 20).Face(Shout)
        .Hand(Right, 0.1f, 0.98f, 0.36f).Hand(Left, 0.36f, 0.95f, -0.2f).Foot(Right, 0, 0.14f, -0.3f, heel: 85);
    static readonly KeyPose Invoking = Overhead.Head(-22).Hand(Left, 0.45f, 1.42f, 0.06f, twist: 60, bend: -30).Fingers(Left, 0, 0)
        .Flare(4).Face(Shout);
    static readonly KeyPose Beckoning = Guard.Spine(-8, 0, -6).Head(2).Hand(Left, 0.3f, 1.58f, 0.1f).Fingers(Left, 0, 1);
    static readonly KeyPose Pointing = Thrusting.Hand(Left, 0.28f, 1.14f, 0.39f, twist: -70).Fingers(Left, 0, 1).Face(FacePose.Angry);

    static readonly KeyPose Coiled = Afloat.Hips(0, -0.03f, -0.04f).Pelvis(8, -30).Spine(24, -34).Head(-20, 55).Flare(4)
        .Feet(0, -0.06f, -0.12f, heel: 60).Hand(Right, -0.16f, 1.12f, 0.2f, twist: -80, elbow: 60).Hand(Left, 0.3f, 0.9f, -0.1f)
        .Face(FacePose.Angry);
    static readonly KeyPose Swept = Coiled.Pelvis(8, 34).Spine(22, 34).Head(-16, -50).Flare(4)
        .Hand(Right, 0.52f, 1.08f, 0.1f, twist: -80).Hand(Left, 0.44f, 1.05f, 0).Face(Shout);

    static readonly KeyPose Reeling = Afloat.Hips(0, 0.03f, -0.14f).Pelvis(-4).Spine(-30, 8).Head(-24).Flare(4).Face(FacePose.Pain)
        .Hands(0.44f, 1.2f, 0.2f, twist: 20).Feet(0.02f, 0, -0.16f, heel: 50);
    static readonly KeyPose Hunched = Afloat.Hips(0, -0.05f, -0.08f).Pelvis(14).Spine(20, -6).Head(-4).Breath(1)
        .Hand(Left, -0.02f, 1.1f, 0.15f, bend: 25, elbow: 45).Face(FacePose.Pain with { Lids = 0.5f });
    static readonly KeyPose Fallen = Afloat.Hips(0, -0.37f, 0.2f).Pelvis(5).Spine(14).Head(-2).Feet(0.02f, 0, -0.04f, heel: 65).Flare(6)
        .Hand(Left, 0.26f, 0.82f, 0.14f, twist: -70, bend: -40).Hand(Right, 0.36f, 0.95f, 0.16f, twist: 80).Face(Dazed).Breath(1);
    static readonly KeyPose Flinching = Fallen.Spine(-24).Head(-26).Hands(0.42f, 1.25f, 0.12f).Face(FacePose.Pain with { Open = 1 });
    static readonly KeyPose Clutching = Fallen.Spine(26).Head(6).Hand(Left, -0.02f, 1.1f, 0.15f, bend: 25, elbow: 45).Face(FacePose.Pain);
    static readonly KeyPose Unfolding = Afloat.Spine(-8).Head(-6).Hands(0.52f, 1.15f, 0.08f, twist: 70).Flare(4).Face(FacePose.Angry);

    public static readonly AnimationClip Idle = Hover(Afloat), BattleIdle = Hover(Guard), Talk = Hover(Denying);
    public static readonly AnimationClip Ascend = Hover(Unfolding.Head(-14).Face(FacePose.Asleep));

    public static readonly AnimationClip ShootStart = From(Guard).To(Gathering, 0.6f, Overshoot).Hold(2.4f).Trembling(24).Once();
    public static readonly AnimationClip Shoot = From(Gathering).To(Thrusting, 0.33f, In).Hold(0.5f).To(Guard, 0.7f).Once();

    /// <summary>The blade falls as the target beam ends, and he stays down until the shockwave has crossed the arena.</summary>
    public static readonly AnimationClip SwordAttack = From(Guard).To(Overhead, 0.7f, Overshoot).To(Overhead.Spine(-27, 0, 6), 1.15f)
        .Event("SwordSlashOn").To(CutDown, 0.15f, In).Event("Shockwave").To(CutDown.Spine(16, -10), 1.2f, Out).To(Guard, 1).Once();

    public static readonly AnimationClip ThrowSword =
        From(Guard).To(Beckoning, 0.4f, Overshoot).Hold(0.6f).To(Pointing, 0.25f, In).Hold(0.4f).To(Guard, 0.5f).Once();

    /// <summary>Outlasts the strike, so that the stage is clear when he chooses his next attack.</summary>
    public static readonly AnimationClip ThunderAttack = From(Guard).To(Invoking, 0.7f, Overshoot).Hold(2.1f).To(CutDown, 0.2f, In)
        .Hold(1).To(Guard, 0.9f).Trembling(36).Once();

    public static readonly AnimationClip WarpCharge = From(Guard).To(Coiled, 1.2f, Anticipate).Hold(1.8f).Trembling(30).Once();
    public static readonly AnimationClip Warp = From(Coiled).Hold(0.02f).Event("WarpTrailOn").Hold(0.28f).Once()
        .WithCurve(Shrink, Curve.Linear(0, 0, 0.3f, 1));
    /// <summary>He draws back for long enough that the player can leave his reach.</summary>
    public static readonly AnimationClip WarpSlash = From(Coiled).To(Coiled.Spine(24, -48), 1.95f).Event("WarpSlashOn")
        .To(Swept, 0.14f, In).Event("TriggerOn").Hold(0.2f).Event("TriggerOff").Hold(0.6f).Event("WarpTrailOn").Hold(0.3f).Once()
        .WithCurve(Shrink, Curve.Through((0, 1), (0.15f, 0), (2.9f, 0), (3.19f, 1)))
        .WithCurve(Sink, Curve.Constant(1))
        .WithCurve(Warning, Curve.Linear(2.2f, 1, 2.3f, 0));
    public static readonly AnimationClip WarpBack = From(Swept).To(Guard, 0.8f).Once().WithCurve(Shrink, Curve.Linear(0, 1, 0.2f, 0));

    public static readonly AnimationClip PunchCharge = From(Guard).To(Cocked, 0.65f, Overshoot).Hold(1.5f).Trembling(18).Once();
    public static readonly AnimationClip Punch = From(Cocked).To(Punching, 0.5f, Anticipate).Hold(0.7f).To(Guard, 0.7f).Once();
    public static readonly AnimationClip RemovePunch = From(Guard).To(Guard.Hand(Left, -0.1f, 1.2f, 0.22f), 0.3f)
        .To(Denying, 0.3f, Overshoot).Hold(0.3f).To(Guard, 0.5f).Once();

    public static readonly AnimationClip StunStart = Collapse(hangSeconds: 0.5f);
    public static readonly AnimationClip Stunned = new KeyClip(Fallen).To(Fallen.Spine(19, 0, 4).Head(4, 8), 1.1f).Loop(1.1f)
        .WithCurve(Sink, Curve.Constant(1));
    public static readonly AnimationClip StunRecover = GetUp(From(Fallen).Hold(0.1f), after: 0.1f);
    public static readonly AnimationClip Damage =
        GetUp(From(Fallen).To(Flinching, 0.15f, Out).Hold(0.6f).To(Clutching, 0.6f).Hold(2.25f).Trembling(44), after: 3.6f);
    public static readonly AnimationClip ArrowStun = From(Guard).To(Reeling, 0.15f, Out).Hold(0.5f).To(Hunched, 0.6f).Hold(1.2f)
        .To(Invoking, 0.5f, Overshoot).Hold(0.5f).To(Guard, 0.5f).Trembling(32).Once();

    /// <summary>He hangs in the sphere until it bursts.</summary>
    public static readonly AnimationClip Death = Collapse(hangSeconds: 3);

    static KeyClip From(KeyPose pose) => new KeyClip(pose).With(Flutter);

    static AnimationClip Hover(KeyPose pose) => From(pose).With(static (p, c) =>
    {
        c[HipsOffset].Y += 0.035f * p.Wave();
        c[Left.Foot].Y += 0.035f * p.Wave(delay: 0.08f);
        c[Right.Foot].Y += 0.045f * p.Wave(delay: 0.15f);
        c[Left.Hand].Y += 0.02f * p.Wave(delay: 0.2f);
        c[SkirtFlare].X -= 4 * p.Wave(delay: -0.2f);
    }).Loop(3);

    /// <summary>A travelling wave round the hem of his coat, with a period of one second. It swings each panel outwards and back.</summary>
    static void Flutter(PoseWriter p, Span<Vector3> controls)
    {
        for (var i = 0; i < CoatHem.Length; i++)
        {
            var outwards = FigureBones.SkirtDirection(i);
            p.Rotate(CoatHem[i], Maths.AngleAxis(8 + 8 * MathF.Sin(p.Time * MathF.Tau - i), Vector3.Cross(outwards, Vector3.UnitY)));
        }
    }

    static AnimationClip Collapse(float hangSeconds) => From(Guard).To(Reeling, 0.15f, Out).To(Reeling.Spine(-36, -8), hangSeconds)
        .To(Fallen.Spine(28).Head(14), 0.5f, In).To(Fallen, 0.5f, Out).Once()
        .WithCurve(Sink, Curve.Ease(hangSeconds + 0.15f, 0, hangSeconds + 0.65f, 1));

    static AnimationClip GetUp(KeyClip down, float after) => down.To(Hunched, 0.7f).To(Unfolding, 0.4f, Overshoot).Event("Barrier")
        .Hold(0.8f).To(Guard, 0.6f).Once().WithCurve(Sink, Curve.Ease(after, 1, after + 1, 0));
}
