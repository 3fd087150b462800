using static Content.FigurePoses;
using static Content.FigureControls;
using static Engine.KeyEase;

namespace Content;

/// <summary>The gestures that go with the partner's lines, and her delight in each part that returns.</summary>
static class GestureClips
{
    /// <summary>Plays <paramref name="Start"/> and then <paramref name="Loop"/> while the bool "VoAction_" + name is set.</summary>
    public sealed record Gesture(string Name, AnimationClip Start, AnimationClip Loop);

    static readonly KeyPose Explaining = Stand.Spine(2, -5).Head(0, 4, -5).Hand(Right, 0.24f, 1.02f, 0.26f, twist: 70, bend: -15)
        .Fingers(Right, 0.05f, 0.2f).Face(FacePose.Curious with { Smile = 0.4f, Open = 0 });
    static readonly KeyPose Thinking = Stand.Spine(3, 0, 3).Head(-6, -12, 10).Look(0.3f, 0.3f, 0)
        .Hand(Right, 0.05f, 1.22f, 0.17f, twist: 50, bend: 15, elbow: 5).Fingers(Right, 0.15f, 0.9f)
        .Hand(Left, -0.03f, 0.99f, 0.16f, twist: 50, elbow: 45).Face(new FacePose(Lids: 0.2f, BrowRaise: 0.4f, Smile: -0.25f));
    static readonly KeyPose Delighted = Clasp.Spine(-2, 0, 4).Head(-2, 0, 9).Hands(0.04f, 1.13f, 0.19f, bend: -25).Fingers(0, 0)
        .Face(FacePose.Joy);
    static readonly KeyPose Downcast = Stand.Spine(6).Head(11, -8).Hands(0.05f, 0.87f, 0.17f, bend: 15, elbow: 30).Fingers(0.5f, 0.6f)
        .Face(FacePose.Sad).Look(0.4f, 0.15f, 0);
    static readonly KeyPose Polite = Downcast.Spine(0).Head(0).Face(FacePose.Calm).Look(1, 1, 0);
    static readonly KeyPose Bowed = Polite.Hips(0, -0.015f, -0.07f).Pelvis(26).Spine(14).Head(10).Face(FacePose.Calm with { Lids = 1 })
        .Look(0, 0, 0);
    static readonly KeyPose Waving = Stand.Spine(0, 0, 5).Head(0, 0, -7).Hand(Right, 0.36f, 1.32f, 0.18f, twist: -85, bend: -10)
        .Fingers(Right, 0, 0).Face(FacePose.Happy with { Open = 0.5f });
    static readonly KeyPose Beckoning = Waving.Hand(Right, 0.2f, 1.12f, 0.35f, twist: 85, bend: -15);
    static readonly KeyPose Gasp = Clasp.Hips(0, -0.008f, -0.03f).Spine(-7).Hands(0.07f, 1.2f, 0.2f, twist: 40).Fingers(0.1f, 0.2f)
        .Face(FacePose.Surprised);
    static readonly KeyPose HandOnHeart = Stand.Spine(3).Head(8, 0, 6).Hand(Right, 0.04f, 1.08f, 0.14f, bend: 20, elbow: 40)
        .Fingers(Right, 0.05f, 0.1f).Face(FacePose.Shy with { Blush = 0.5f });
    static readonly KeyPose Resolved = Stand.Spine(-3).Head(3).Hands(0.15f, 1.07f, 0.2f, twist: 40).Fingers(1, 1)
        .Face(FacePose.Resolved);
    static readonly KeyPose Presenting = Stand.Head(6).Hands(0.09f, 1.03f, 0.3f, twist: 85, bend: -10).Fingers(0.2f, 0.25f);

    static readonly KeyPose SeeingShoe = Stand.Hips(-0.04f, -0.02f, -0.02f).Spine(4).Head(13, 8).Foot(Right, 0.02f, 0.1f, 0.26f, heel: -15)
        .Hands(0.34f, 0.88f, -0.02f, twist: -40, bend: -35).Face(FacePose.Surprised).Look(0, 0, 0);
    static readonly KeyPose SeeingHand = Stand.Spine(2, -10).Head(10, -20).Hand(Left, 0.24f, 1.2f, 0.3f, twist: 80).Fingers(Left, 0, 0)
        .Face(FacePose.Surprised).Look(0, 0, 0);
    static readonly KeyPose FeelingHeart = Clasp.Spine(9).Head(2).Fingers(0.1f, 0.1f).Face(FacePose.Pain with { Open = 0 }).Look(0, 0, 0);
    static readonly KeyPose CoveringEyes = Gasp.Spine(6).Head(10).Hands(0.06f, 1.3f, 0.2f, twist: 80).Face(FacePose.Asleep).Look(0, 0, 0);

    public static readonly Gesture[] Talk =
    [
        Between("Explain", Explaining, Explaining.Head(3, -2, 3).Hand(Right, 0.16f, 1.06f, 0.29f, twist: 45, bend: 5), 0.8f),
        Between("Think", Thinking, Thinking.Head(-8, -8, 13), 1.6f),
        Between("Happy", Delighted, Delighted.Spine(-2, 0, -4).Head(-2, 0, -7), 0.8f),
        Between("Sad", Downcast, Downcast.Head(13, -3), 2),
        Between("Wave", Waving, Waving.Hand(Right, 0.27f, 1.35f, 0.2f, twist: -85, bend: -10, elbow: 40), 0.24f),
        Between("Beckon", Beckoning, Beckoning.Hand(Right, 0.17f, 1.16f, 0.22f, twist: 85, bend: 45).Fingers(Right, 0.5f, 0.5f), 0.35f),
        Between("Surprised", Gasp, Gasp.Spine(-4), 1.2f),
        Between("Heart", HandOnHeart, HandOnHeart.Head(4, 0, 9), 1.8f),
        Between("Resolve", Resolved, Resolved.Head(6), 1.2f),
        Between("Offer", Presenting, Presenting.Head(4, 0, 4), 2),
        Then("Bow", new KeyClip(Stand).To(Polite, 0.35f).To(Bowed, 0.6f).Hold(0.5f).To(Polite, 0.7f), Polite),
        Then("Nod", Twice(Polite.Head(18).Look(1, 0.3f, 0), Polite.Head(-4).Look(1, 0.3f, 0)), Polite),
        Then("Shake", Twice(Downcast.Head(6, -22), Downcast.Head(6, 22)), Polite),
    ];

    /// <summary>By the name of the part; the trigger is "Recover_" + name.</summary>
    public static readonly (string Part, AnimationClip Clip)[] Recoveries =
    [
        ("Foot", Rejoicing(new KeyClip(Stand).To(SeeingShoe, 0.6f).To(SeeingShoe.Foot(Right, 0.04f, 0.12f, 0.26f, heel: 15, yaw: 30), 0.7f)
            .To(SeeingShoe.Face(FacePose.Happy), 0.7f))),
        ("Arm", Rejoicing(new KeyClip(Stand).To(SeeingHand, 0.7f, Overshoot).Hold(0.3f).To(SeeingHand.Fingers(Left, 1, 1), 0.5f)
            .To(SeeingHand.Face(FacePose.Happy), 0.5f))),
        ("Heart", Rejoicing(new KeyClip(Stand).To(FeelingHeart, 0.4f, Out).Hold(0.9f).To(HandOnHeart, 0.7f))),
        ("Eye", Rejoicing(new KeyClip(Stand).To(CoveringEyes, 0.5f).Hold(0.7f).To(Gasp.Hands(0.16f, 1.12f, 0.2f, twist: 40), 0.6f)
            .Hold(0.4f))),
    ];

    static Gesture Between(string name, KeyPose pose, KeyPose other, float seconds) =>
        new(name, new KeyClip(Stand).To(pose, 0.6f, Overshoot).Once(), new KeyClip(pose).To(other, seconds).Loop(seconds));

    static Gesture Then(string name, KeyClip start, KeyPose rest) => new(name, start.Once(), rest.Sway());

    static KeyClip Twice(KeyPose there, KeyPose back) =>
        new KeyClip(Stand).To(there, 0.35f).To(back, 0.24f).To(there, 0.24f).To(back, 0.24f).To(Polite, 0.35f);

    static AnimationClip Rejoicing(KeyClip clip) =>
        clip.To(Delighted, 0.6f, Overshoot).Hold(0.7f).To(Stand.Face(FacePose.Happy), 0.6f).Once();
}
