using static Content.FigureBones;
using static Content.FigurePosing;

namespace Content;

/// <summary>How figures move. Formulas keep the feet on the ground at every speed.</summary>
public static class FigureClips
{
    public const string Speed = "Common_Speed", StrafeSpeed = "Common_StrafeSpeed", Direction = "Common_Direction", FootContact = "Common_Footstep";

    /// <summary>Degrees a second at a direction of 1. Faster, and a figure turns too far; slower, and it never arrives.</summary>
    const float TurnRate = 290;

    public static readonly AnimationClip Idle = new AnimationClip(4, p =>
    {
        p.Stand(0.006f + 0.003f * p.Wave());
        p.Breathe();
        p.Turn(Spine, 0, 2 * p.Wave(), 0);
        foreach (var side in FigureSide.Both) p.Arm(side, 4, 9 + p.Wave(), 16);
    }).Looping();

    /// <summary>Standing, walking and running in any direction, as the three parameters say. Its state wants <see cref="Cadence"/>.</summary>
    public static readonly AnimationClip Locomotion = new AnimationClip(1, p =>
    {
        p.Velocity = new Vector3(p[StrafeSpeed], 0, p[Speed]);
        p.TurnRate = p[Direction] * TurnRate;
        Stride(p, 1 / CadenceAt(p.Velocity.Length()));
        p.Drive(FootContact, MathF.Pow(MathF.Max(MathF.Cos(p.Phase * 2 * MathF.Tau), 0), 3));
    }).Looping().Says("FootstepL", 0).Says("FootstepR", 0.5f);

    public static readonly AnimationClip TurnLeft = Turning(-90), TurnRight = Turning(90);

    public static readonly AnimationClip LookRound = new AnimationClip(4, p =>
    {
        p.Stand();
        p.Breathe();
        foreach (var side in FigureSide.Both) p.Arm(side, 4, 9, 16);
    }).Turn(Torso, (0, 0, 0, 0), (0.7f, 0, -18, 0), (1.5f, 0, -20, 0), (2.4f, 0, 20, 0), (3.2f, 0, 18, 0), (4, 0, 0, 0))
      .Turn(Neck, (0, 0, 0, 0), (0.5f, 4, -38, 0), (1.5f, -4, -42, 0), (2.2f, 2, 42, 0), (3.2f, -6, 40, 0), (4, 0, 0, 0));

    /// <summary>The left hand held out, palm up, for somebody to take.</summary>
    public static readonly AnimationClip OfferHand = new AnimationClip(3, p =>
    {
        p.Stand();
        p.Breathe();
        p.Turn(Torso, 4, 10, 0);
        p.Turn(Neck, 2, -8, 0);
        p.Arm(FigureSide.Left, 28 + p.Wave(), 8, 62, 70);
        p.Arm(FigureSide.Right, 2, 10, 20);
    }).Looping();

    /// <summary>Both hands held out to somebody who stands close, and the face lifted.</summary>
    public static readonly AnimationClip OfferBothHands = new AnimationClip(3, p =>
    {
        p.Stand();
        p.Breathe();
        p.Turn(Torso, -5);
        p.Turn(Neck, -16);
        foreach (var side in FigureSide.Both) p.Arm(side, p.Wave(), 6, 75, 70);
    }).Looping();

    /// <summary>The left hand in that of somebody who walks beside or ahead.</summary>
    public static readonly AnimationClip HoldHand = new AnimationClip(3, p =>
    {
        p.Stand();
        p.Breathe();
        p.Arm(FigureSide.Left, 38 + 2 * p.Wave(), 12, 24, 20);
        p.Arm(FigureSide.Right, 4, 9, 16);
    }).Looping();

    /// <summary>Sinks to the knees, falls to the side and stays there.</summary>
    public static readonly AnimationClip Die = new AnimationClip(2.6f, p =>
    {
        float knees = Ease(0.1f, 1, p.Time), fall = Ease(1.1f, 1.9f, p.Time), limp = Ease(0.9f, 2.2f, p.Time);
        var lower = 0.42f * knees;
        p.Move(Hips, 0, -lower, 0);
        foreach (var side in FigureSide.Both)
        {
            p.Foot(side, new Vector3(0, 0.03f, -0.33f) * knees, lower, 70 * knees);
            p.Turn(side.Thigh, -45 * fall);
            p.Arm(side, 40 * knees + 10 * limp, 8 + 10 * limp, 70 * knees - 30 * limp);
            p.Grow(side.Eye, new Vector3(1, 1 - 0.9f * knees, 1));
        }
        p.Drape(0.25f * fall, 0);
        p.Turn(Torso, 14 * knees + 12 * limp);
        p.Turn(Neck, 22 * knees, 0, -14 * fall);
        p.Turn(Root, 0, 0, -84 * fall);
        p.Move(Root, -0.4f * fall, 0.13f * fall, 0);
    }).Says("PlayerDeath", 1.9f);

    /// <summary>Rounds of the walk in a second.</summary>
    public static float Cadence(Animator animator) => CadenceAt(new Vector2(animator.GetFloat(Speed), animator.GetFloat(StrafeSpeed)).Length());

    static float CadenceAt(float speed) => 0.78f + 0.25f * speed;

    static AnimationClip Turning(float degrees)
    {
        // It begins when the way into the clip is over: until then a part of the turn would be lost.
        const float Length = 1, Begin = 0.15f;
        return new AnimationClip(Length, p =>
        {
            var t = Maths.InverseLerp(Begin, Length, p.Time);
            p.TurnRate = degrees / (Length - Begin) * 6 * t * (1 - t);
            p.Turn(Neck, 0, MathF.Sign(degrees) * 20 * MathF.Sin(p.Phase * MathF.PI), 0);
            Stride(p, Length);
        });
    }

    /// <summary>One round of two steps. A foot on the ground stays where it is while the body moves and turns above it.</summary>
    static void Stride(Posing p, float seconds)
    {
        var speed = p.Velocity.Length();
        var run = Ease(1.4f, 2.8f, speed);
        var effort = Maths.Clamp01(speed / 0.15f + MathF.Abs(p.TurnRate) / 60);
        var grounded = 0.58f - 0.2f * run;
        var reach = speed * grounded * seconds / 2;
        var bob = MathF.Cos(p.Phase * 2 * MathF.Tau);
        var lower = 0.012f + MathF.Min(reach * reach / 1.3f, 0.1f) * (1 + 0.5f * bob) - 0.03f * run * bob;

        p.Move(Hips, 0, -lower, 0);
        p.Turn(Spine, 2 * speed + 5 * run, 7 * effort * MathF.Cos(p.Phase * MathF.Tau), 0);
        p.Turn(Neck, -2 * speed - 4 * run, -7 * effort * MathF.Cos(p.Phase * MathF.Tau), 0);
        p.Flutter(MathF.Min(18 * speed, 55), 5 + speed, 2);

        float knee = 0, otherKnee = 0;
        foreach (var side in FigureSide.Both)
        {
            var phase = Maths.Repeat(p.Phase + (side == FigureSide.Left ? 0 : 0.5f), 1);
            var ground = p.Velocity with { Z = p.Velocity.Z - p.TurnRate * Maths.Rad * HipWidth * side.X };
            float along, lift = 0, heel = 0;
            if (phase < grounded)
            {
                along = 0.5f - phase / grounded;
                heel = 24 * effort * Ease(0.75f, 1, phase / grounded);
            }
            else
            {
                var t = (phase - grounded) / (1 - grounded);
                along = Ease(0, 1, t) - 0.5f;
                lift = MathF.Sin(t * MathF.PI) * (0.1f + 0.12f * run) * effort;
                heel = effort * (24 + 30 * run) * (1 - Ease(0, 0.7f, t)) - 12 * effort * MathF.Sin(t * MathF.PI);
            }
            otherKnee = knee;
            knee = p.Foot(side, ground * (along * grounded * seconds) + new Vector3(0, lift, 0), lower, heel, along * grounded * seconds * p.TurnRate);

            var swing = -MathF.Cos(phase * MathF.Tau);
            p.Arm(side, 4 + (8 + 12 * MathF.Min(speed, 2)) * effort * swing, 9, 18 + 50 * run + 5 * speed * (1 + swing));
        }
        p.Drape(knee, otherKnee);
    }
}
