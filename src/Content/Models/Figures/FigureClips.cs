using static Content.FigurePoses;
using static Content.FigureControls;
using static Engine.KeyEase;

namespace Content;

/// <summary>The clips that every figure needs: standing, walking, turning, breathing and dying.</summary>
public static class FigureClips
{
    public const string Speed = "Common_Speed";
    public const string StrafeSpeed = "Common_StrafeSpeed";
    public const string Direction = "Common_Direction";
    public const string FootContact = "Common_Footstep";

    static readonly KeyPose OnRightLeg = Stand.Hips(0.025f, -0.012f, 0).Pelvis(0, -3, 3.5f).Spine(0, 3, -5).Head(1, 0, 4);
    static readonly KeyPose HandsFolded = OnRightLeg.Mirrored()
        .Hand(Left, 0.06f, 0.87f, 0.17f, bend: 15, elbow: 35).Hand(Right, 0.06f, 0.88f, 0.185f, bend: 15, elbow: 35);

    static readonly KeyPose Kneeling = Stand.Hips(0, -0.37f, 0.2f).Pelvis(5).Spine(16).Head(22).Feet(0, 0, -0.04f, heel: 65)
        .Hands(0.19f, 0.79f, 0.12f).Face(FacePose.Asleep).Look(0, 0, 0).Flare(8);

    /// <summary>Curled up on her right side, the cheek by her hands.</summary>
    internal static readonly KeyPose Lying = Kneeling.Hips(0.12f, -0.63f, 0.14f).Pelvis(0, -25, -76).Spine(20, 0, 0).Head(8, -10, 10)
        .Foot(Right, -0.36f, 0, -0.04f, heel: 20, yaw: -40, roll: -70).Foot(Left, 0.34f, 0.05f, 0.1f, heel: 20, yaw: 40, roll: 70)
        .Hand(Right, 0.16f, 1.3f, 0.27f, twist: 20, elbow: 0).Hand(Left, -0.12f, 1.12f, 0.26f, elbow: 10).Flare(-24).Breath(-1);

    public static readonly AnimationClip Idle = new KeyClip(Stand)
        .To(OnRightLeg, 1.4f).To(OnRightLeg.Head(-2, 4, 6), 2.2f)
        .To(HandsFolded, 1.3f).To(HandsFolded.Head(3, -3, -7), 2.6f).To(HandsFolded, 1.5f)
        .Loop(1.5f);

    /// <summary>Blends standing, walking and running in any direction. Its state must be paced by <see cref="Cadence"/>.</summary>
    public static readonly AnimationClip Locomotion = new KeyClip(Stand).With((p, c) => Footwork.Walk(p, c, armSwing: 1)).Loop(1);

    public static readonly AnimationClip TurnLeft = TurnInPlace(-90), TurnRight = TurnInPlace(90);

    public static readonly AnimationClip LookAround = new KeyClip(Stand)
        .To(Stand.Spine(0, -18).Head(4, -40), 0.7f, Overshoot).To(Stand.Spine(0, -20).Head(-4, -42), 0.8f)
        .To(Stand.Spine(0, 20).Head(2, 42), 0.9f, Overshoot).To(Stand.Spine(0, 18).Head(-6, 40), 0.8f)
        .To(Stand, 0.8f).Once();

    /// <summary>Reels, sinks to the knees, then falls sideways.</summary>
    public static readonly AnimationClip Die = new KeyClip(Stand)
        .To(Clasp.Spine(-14).Head(-18).Face(FacePose.Pain).Look(0, 0, 0), 0.3f, Out).Hold(0.15f)
        .To(Kneeling.Spine(2).Head(0), 0.5f, In).To(Kneeling, 0.5f, Out)
        .To(Lying, 0.7f, In).Event("PlayerDeath").To(Lying.Spine(17, 0, 5), 0.12f, Out).To(Lying, 0.35f).Once();

    /// <summary>For an additive layer. Its state must be paced by <see cref="BreathRate"/>.</summary>
    public static readonly AnimationClip Breathe = new AnimationClip(3.6f, p =>
    {
        var breath = p.Wave() * (1 + p[Exertion]);
        p.Rotate(FigureBones.Torso, -1.2f * breath);
        p.Rotate(FigureBones.Neck, 0.9f * breath);
        foreach (var side in FigureSide.Both) p.Translate(side.Arm, 0, 0.0025f * breath, 0);
    }).Looping();

    /// <summary>Gait cycles per second.</summary>
    public static float Cadence(Animator animator) =>
        Footwork.CadenceAt(new Vector2(animator.GetFloat(Speed), animator.GetFloat(StrafeSpeed)).Length());

    public static float BreathRate(Animator animator) => 1 + 1.5f * MathF.Max(animator.GetFloat(Exertion), 0);

    static AnimationClip TurnInPlace(float degrees) => new KeyClip(Stand).Hold(1).With((p, c) => Footwork.Turn(p, c, degrees, 1)).Once();
}
