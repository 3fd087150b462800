using static Content.FigureBones;
using static Content.FigurePosing;

namespace Content;

/// <summary>Procedural animation clips for figures. Foot placement is computed, so feet don't slide at any speed.</summary>
public static class FigureClips
{
    public const string Speed = "Common_Speed";
    public const string StrafeSpeed = "Common_StrafeSpeed";
    public const string Direction = "Common_Direction";
    public const string FootContact = "Common_Footstep";

    /// <summary>Root yaw speed at a Direction of 1. Steering overshoots with a higher value and never converges with a lower one.</summary>
    const float MaxTurnDegreesPerSecond = 290;

    public static readonly AnimationClip Idle = new AnimationClip(4, p =>
    {
        p.Stand(0.006f + 0.003f * p.Wave());
        p.Breathe();
        p.Rotate(Spine, 0, 2 * p.Wave(), 0);
        foreach (var side in FigureSide.Both) p.Arm(side, 4, 9 + p.Wave(), 16);
    }).Looping();

    /// <summary>
    /// Blends standing, walking and running in any direction from Speed, StrafeSpeed and Direction. Its state must be paced by
    /// <see cref="Cadence"/>.
    /// </summary>
    public static readonly AnimationClip Locomotion = new AnimationClip(1, p =>
    {
        p.Velocity = new Vector3(p[StrafeSpeed], 0, p[Speed]);
        p.TurnRate = p[Direction] * MaxTurnDegreesPerSecond;
        Stride(p, 1 / CadenceAt(p.Velocity.Length()));
        p.SetCurve(FootContact, MathF.Pow(MathF.Max(MathF.Cos(p.Phase * 2 * MathF.Tau), 0), 3));
    }).Looping().WithEvent("FootstepL", 0).WithEvent("FootstepR", 0.5f);

    public static readonly AnimationClip TurnLeft = TurnInPlace(-90), TurnRight = TurnInPlace(90);

    public static readonly AnimationClip LookAround = new AnimationClip(4, p =>
    {
        p.Stand();
        p.Breathe();
        foreach (var side in FigureSide.Both) p.Arm(side, 4, 9, 16);
    }).Rotate(Torso, (0, 0, 0, 0), (0.7f, 0, -18, 0), (1.5f, 0, -20, 0), (2.4f, 0, 20, 0), (3.2f, 0, 18, 0), (4, 0, 0, 0))
      .Rotate(Neck, (0, 0, 0, 0), (0.5f, 4, -38, 0), (1.5f, -4, -42, 0), (2.2f, 2, 42, 0), (3.2f, -6, 40, 0), (4, 0, 0, 0));

    /// <summary>Holds out the left hand, palm up.</summary>
    public static readonly AnimationClip OfferHand = new AnimationClip(3, p =>
    {
        p.Stand();
        p.Breathe();
        p.Rotate(Torso, 4, 10, 0);
        p.Rotate(Neck, 2, -8, 0);
        p.Arm(FigureSide.Left, 28 + p.Wave(), 8, 62, 70);
        p.Arm(FigureSide.Right, 2, 10, 20);
    }).Looping();

    /// <summary>Holds out both hands and looks up.</summary>
    public static readonly AnimationClip OfferBothHands = new AnimationClip(3, p =>
    {
        p.Stand();
        p.Breathe();
        p.Rotate(Torso, -5);
        p.Rotate(Neck, -16);
        foreach (var side in FigureSide.Both) p.Arm(side, p.Wave(), 6, 75, 70);
    }).Looping();

    /// <summary>Left arm pose for walking hand in hand.</summary>
    public static readonly AnimationClip HoldHand = new AnimationClip(3, p =>
    {
        p.Stand();
        p.Breathe();
        p.Arm(FigureSide.Left, 38 + 2 * p.Wave(), 12, 24, 20);
        p.Arm(FigureSide.Right, 4, 9, 16);
    }).Looping();

    /// <summary>Sinks to the knees, then falls sideways.</summary>
    public static readonly AnimationClip Die = new AnimationClip(2.6f, p =>
    {
        float knees = Ease(0.1f, 1, p.Time), fall = Ease(1.1f, 1.9f, p.Time), limp = Ease(0.9f, 2.2f, p.Time);
        var hipDrop = 0.42f * knees;
        p.Translate(Hips, 0, -hipDrop, 0);
        foreach (var side in FigureSide.Both)
        {
            p.Foot(side, new Vector3(0, 0.03f, -0.33f) * knees, hipDrop, 70 * knees);
            p.Rotate(side.Thigh, -45 * fall);
            p.Arm(side, 40 * knees + 10 * limp, 8 + 10 * limp, 70 * knees - 30 * limp);
            p.Scale(side.Eye, new Vector3(1, 1 - 0.9f * knees, 1));
        }
        p.Drape(0.25f * fall, 0);
        p.Rotate(Torso, 14 * knees + 12 * limp);
        p.Rotate(Neck, 22 * knees, 0, -14 * fall);
        p.Rotate(Root, 0, 0, -84 * fall);
        p.Translate(Root, -0.4f * fall, 0.13f * fall, 0);
    }).WithEvent("PlayerDeath", 1.9f);

    /// <summary>Gait cycles per second.</summary>
    public static float Cadence(Animator animator) =>
        CadenceAt(new Vector2(animator.GetFloat(Speed), animator.GetFloat(StrafeSpeed)).Length());

    static float CadenceAt(float speed) => 0.78f + 0.25f * speed;

    static AnimationClip TurnInPlace(float degrees)
    {
        // Root rotation starts after the cross-fade into the clip, which would otherwise swallow part of it.
        const float Seconds = 1, StartSeconds = 0.15f;
        return new AnimationClip(Seconds, p =>
        {
            var t = Maths.InverseLerp(StartSeconds, Seconds, p.Time);
            p.TurnRate = degrees / (Seconds - StartSeconds) * 6 * t * (1 - t);
            p.Rotate(Neck, 0, MathF.Sign(degrees) * 20 * MathF.Sin(p.Phase * MathF.PI), 0);
            Stride(p, Seconds);
        });
    }

    /// <summary>One gait cycle of two steps. The planted foot stays fixed in world space while the root moves and turns.</summary>
    static void Stride(PoseWriter p, float seconds)
    {
        var speed = p.Velocity.Length();
        var run = Ease(1.4f, 2.8f, speed);
        var effort = Maths.Clamp01(speed / 0.15f + MathF.Abs(p.TurnRate) / 60);
        var stanceFraction = 0.58f - 0.2f * run;
        var halfStep = speed * stanceFraction * seconds / 2;
        var bob = MathF.Cos(p.Phase * 2 * MathF.Tau);
        var hipDrop = 0.012f + MathF.Min(halfStep * halfStep / 1.3f, 0.1f) * (1 + 0.5f * bob) - 0.03f * run * bob;

        p.Translate(Hips, 0, -hipDrop, 0);
        p.Rotate(Spine, 2 * speed + 5 * run, 7 * effort * MathF.Cos(p.Phase * MathF.Tau), 0);
        p.Rotate(Neck, -2 * speed - 4 * run, -7 * effort * MathF.Cos(p.Phase * MathF.Tau), 0);
        p.Flutter(MathF.Min(18 * speed, 55), 5 + speed, 2);

        float knee = 0, otherKnee = 0;
        foreach (var side in FigureSide.Both)
        {
            var phase = Maths.Repeat(p.Phase + (side == FigureSide.Left ? 0 : 0.5f), 1);
            var ground = p.Velocity with { Z = p.Velocity.Z - p.TurnRate * Maths.DegToRad * HipOffset * side.X };
            float along, lift = 0, heel = 0;
            if (phase < stanceFraction)
            {
                along = 0.5f - phase / stanceFraction;
                heel = 24 * effort * Ease(0.75f, 1, phase / stanceFraction);
            }
            else
            {
                var t = (phase - stanceFraction) / (1 - stanceFraction);
                along = Ease(0, 1, t) - 0.5f;
                lift = MathF.Sin(t * MathF.PI) * (0.1f + 0.12f * run) * effort;
                heel = effort * (24 + 30 * run) * (1 - Ease(0, 0.7f, t)) - 12 * effort * MathF.Sin(t * MathF.PI);
            }
            otherKnee = knee;
            knee = p.Foot(side, ground * (along * stanceFraction * seconds) + new Vector3(0, lift, 0), hipDrop, heel,
                along * stanceFraction * seconds * p.TurnRate);

            var swing = -MathF.Cos(phase * MathF.Tau);
            p.Arm(side, 4 + (8 + 12 * MathF.Min(speed, 2)) * effort * swing, 9, 18 + 50 * run + 5 * speed * (1 + swing));
        }
        p.Drape(knee, otherKnee);
    }
}
