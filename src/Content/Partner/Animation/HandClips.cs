using static Content.FigurePoses;
using static Content.FigureControls;
using static Engine.KeyEase;

namespace Content;

/// <summary>The partner's clips for offering her hands, pointing, asking and shooting. Those with a side are made for the right.</summary>
static class HandClips
{
    public const string HoldHandTurn = "Common_HoldHandTurn";
    public const string CureDirection = "Common_CureDirection";

    /// <summary>Switches the arm's aim IK on in a clip that raises the arm, and off in one that lowers it.</summary>
    const string AimEvent = IKManager.AimIKEvent;
    const float TurnSeconds = 1.2f, CureTurnSeconds = 0.7f;

    static readonly KeyPose Offer = Stand.Spine(3, 10).Head(-3, -8, -6).Face(FacePose.Happy with { Open = 0 })
        .Hand(Left, 0.13f, 1.06f, 0.35f, twist: 75, bend: -12).Fingers(Left, 0.05f, 0.15f)
        .Hand(Right, 0.04f, 1.07f, 0.15f, bend: 20, elbow: 25).Fingers(Right, 0.5f, 0.6f);
    static readonly KeyPose Plea = Offer.Mirrored().Hips(0, -0.04f, -0.02f).Spine(10, -10).Head(-12, 8, 5)
        .Hand(Right, 0.13f, 1.14f, 0.37f, twist: 60, bend: -12).Face(FacePose.Sad with { Lids = 0.15f, Open = 0.2f }).Breath(0.8f);
    static readonly KeyPose BothHands = Stand.Spine(2).Head(-6).Hands(0.15f, 1.07f, 0.32f, twist: 75, bend: -12).Fingers(0.05f, 0.15f)
        .Face(FacePose.Shy with { Smile = 0.2f, Blush = 0.5f }).Breath(0.4f);
    static readonly KeyPose Relieved = Clasp.Spine(-5).Head(-8).Feet(0, 0, 0, heel: 12).Hips(0, 0.008f, 0)
        .Face(FacePose.Joy with { Open = 0 });

    static readonly KeyPose Point = Stand.Hips(0.01f, -0.012f, 0.015f).Spine(3, -12).Head(-2, 10).Face(FacePose.Curious)
        .Hand(Right, 0.22f, 1.22f, 0.42f, twist: -50).Fingers(Right, 0, 1)
        .Hand(Left, 0.06f, 1.05f, 0.15f, bend: 20, elbow: 25).Fingers(Left, 0.6f, 0.7f);
    static readonly KeyPose Ask = Point.Head(-2, 8, -10).Hand(Right, 0.24f, 1.1f, 0.38f, twist: 70, bend: -10).Fingers(Right, 0, 0.15f);

    static readonly KeyPose Nocking = Stand.Pelvis(0, 20).Spine(2, 25).Head(4, -40)
        .Face(FacePose.Angry with { Smile = 0, BrowTilt = -0.6f })
        .Hand(Left, 0.2f, 1.12f, 0.3f).Hand(Right, -0.08f, 1.14f, 0.24f, elbow: 60).Fingers(Left, 1, 1).Fingers(Right, 0.6f, 0.6f)
        .Look(1, 0, 0);
    static readonly KeyPose Drawn = Nocking.Pelvis(0, 30).Spine(-3, 42).Head(0, -68)
        .Hand(Left, 0.53f, 1.25f, 0.135f, elbow: 30).Hand(Right, 0.02f, 1.27f, 0.16f, elbow: 95);
    static readonly KeyPose Loosed = Drawn.Hand(Right, 0.3f, 1.3f, 0.08f, bend: -25, elbow: 70).Fingers(Right, 0, 0);

    public static readonly AnimationClip OfferStart = new KeyClip(Stand).To(Clasp.Face(FacePose.Shy), 0.4f).To(Offer, 0.55f, Overshoot)
        .Once();
    public static readonly AnimationClip OfferTurning = new KeyClip(Stand).To(Clasp.Face(FacePose.Shy), 0.8f).To(Offer, 0.6f, Overshoot)
        .With(static (p, c) => Footwork.Turn(p, c, p[HoldHandTurn], TurnSeconds)).Once();
    public static readonly AnimationClip Offering = Offer.Sway();

    public static readonly AnimationClip Calling = new KeyClip(Plea).To(Plea.Spine(13, -13).Fingers(Right, 0.4f, 0.5f), 0.9f).Loop(0.9f);
    public static readonly AnimationClip Curing = BothHands.Sway();
    public static readonly AnimationClip CureTurn = new KeyClip(BothHands).To(Clasp.Face(FacePose.Sad), 0.3f).To(BothHands, 0.4f)
        .With(static (p, c) => Footwork.Turn(p, c, p[CureDirection] * 180, CureTurnSeconds)).Once();
    public static readonly AnimationClip Cured = new KeyClip(BothHands).To(Relieved, 0.6f).Hold(0.3f)
        .To(Clasp.Spine(6).Head(2, 0, 10).Face(FacePose.Joy), 0.45f, Overshoot).Hold(0.45f).To(Stand.Face(FacePose.Happy), 0.6f).Once();

    public static readonly KeyClip PointStart = Raising(Point);
    public static readonly KeyClip PointEnd = Lowering(Point).To(Stand, 0.6f);
    public static readonly KeyClip AskStart = Raising(Ask);
    public static readonly KeyClip AnsweredYes = Answered(Lowering(Ask)
        .To(Relieved.Face(FacePose.Joy), 0.4f, Overshoot).To(Clasp.Head(14).Face(FacePose.Joy), 0.25f)
        .To(Clasp.Face(FacePose.Happy), 0.3f));
    public static readonly KeyClip AnsweredNo = Answered(Lowering(Ask)
        .To(Clasp.Spine(-3).Face(FacePose.Curious), 0.4f).To(Clasp.Spine(6).Head(12, 0, 8).Face(FacePose.Sad with { Smile = 0 }), 0.6f));
    public static readonly KeyClip Unanswered = Answered(Lowering(Ask).To(Stand.Spine(6).Head(10, -8).Face(FacePose.Sad), 0.8f));

    public static readonly AnimationClip DrawBow = new KeyClip(Stand).To(Nocking, 0.6f).Hold(0.15f).To(Drawn, 0.9f).Once();
    public static readonly AnimationClip HoldBow = new KeyClip(Drawn).Loop(2);
    public static readonly AnimationClip ShootBow = new KeyClip(Drawn).To(Loosed, 0.14f, Out).Hold(0.7f).To(Stand, 0.8f).Once();

    public static AnimationClip Pointing(FigureSide side) => (side == FigureSide.Left ? Point.Mirrored() : Point).Sway();
    public static AnimationClip Asking(FigureSide side) => (side == FigureSide.Left ? Ask.Mirrored() : Ask).Sway();
    public static AnimationClip On(this KeyClip clip, FigureSide side) => (side == FigureSide.Left ? clip.Mirrored() : clip).Once();

    public static AnimationClip CallStart(KeyPose stance) => new KeyClip(stance).To(Plea, 0.8f, Anticipate).Once();

    static KeyClip Raising(KeyPose pose) => new KeyClip(Stand)
        .To(Stand.Towards(pose, 0.4f).Hand(Right, 0.16f, 1.1f, 0.18f), 0.28f).Event(AimEvent).To(pose, 0.4f, Overshoot);

    static KeyClip Lowering(KeyPose pose) => new KeyClip(pose).Hold(0.05f).Event(AimEvent);

    static KeyClip Answered(KeyClip reaction) => reaction.To(Stand, 0.5f).Event("DialogEnd");
}
