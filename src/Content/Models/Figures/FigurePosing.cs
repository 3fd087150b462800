using static Content.FigureBones;

namespace Content;

/// <summary>What the clips of a figure have in common.</summary>
static class FigurePosing
{
    /// <summary>Lowers the hips and keeps the feet where they stand.</summary>
    public static void Stand(this Posing p, float lower = 0.006f)
    {
        p.Move(Hips, 0, -lower, 0);
        foreach (var side in FigureSide.Both) p.Foot(side, default, lower);
    }

    /// <summary>Lets the skirt give way to the knee that is farthest in front or behind.</summary>
    public static void Drape(this Posing p, float knee, float otherKnee)
    {
        p.Turn(SkirtFront, -Lift(MathF.Max(knee, otherKnee)));
        p.Turn(SkirtBack, Lift(-MathF.Min(knee, otherKnee)));

        static float Lift(float knee) => MathF.Max(knee - 0.13f, 0) / 0.33f * Maths.Deg;
    }

    /// <summary>
    /// Puts a foot at a distance from where it rests, with the hips lowered so much. A lifted heel leaves the toes where they are.
    /// Answers how far in front the knee is.
    /// </summary>
    public static float Foot(this Posing p, FigureSide side, Vector3 from, float lower, float heel = 0, float turned = 0)
    {
        if (heel > 0) from += ToeAt - Maths.Euler(heel, 0, 0).Rotate(ToeAt);
        var down = 2 * LegPart - lower - from.Y;
        var reach = Math.Clamp(new Vector3(from.X, down, from.Z).Length(), 0.15f, 2 * LegPart - 0.001f);
        var knee = 2 * MathF.Acos(reach / (2 * LegPart)) * Maths.Deg;
        var swing = MathF.Atan2(from.Z, MathF.Max(down, 0.05f)) * Maths.Deg;
        var spread = MathF.Atan2(from.X, MathF.Max(down, 0.05f)) * Maths.Deg;
        p.Turn(side.Thigh, -swing - knee / 2, 0, spread);
        p.Turn(side.Shin, knee);
        p.Turn(side.Foot, swing - knee / 2 + heel, turned);
        p.Turn(side.Toe, -MathF.Max(heel, 0));
        return MathF.Sin((swing + knee / 2) * Maths.Rad) * LegPart;
    }

    /// <summary>Degrees: the upper arm forwards and away from the body, the elbow bent, the hand turned about the forearm.</summary>
    public static void Arm(this Posing p, FigureSide side, float forwards, float away, float elbow, float hand = 0)
    {
        p.Turn(side.Arm, Maths.Euler(-forwards, 0, 0) * Maths.Euler(0, 0, away * side.X));
        p.Turn(side.Forearm, -elbow);
        p.Turn(side.Hand, 0, hand * side.X);
    }

    /// <summary>A still moment of breathing, with the ribbon in a light wind and a blink now and then.</summary>
    public static void Breathe(this Posing p)
    {
        var breath = p.Wave();
        p.Turn(Torso, -1.2f * breath);
        p.Turn(Head, 0.8f * breath);
        p.Flutter(4, 3, 1);
        var blink = MathF.Abs(p.Phase - 0.7f) * 60;
        if (blink > 1) return;
        foreach (var side in FigureSide.Both) p.Grow(side.Eye, new Vector3(1, 0.1f + 0.9f * blink, 1));
    }

    /// <summary>Lifts the ribbon by some degrees and lets waves run down it.</summary>
    public static void Flutter(this Posing p, float lift, float wave, float times)
    {
        for (var i = 0; i < Ribbon.Length; i++) p.Turn(Ribbon[i], (i == 0 ? lift : lift / 5) + wave * p.Wave(times, 0.2f * i), 0, wave * p.Wave(times, 0.3f + 0.2f * i));
    }

    /// <summary>0 before, 1 after, and softly between.</summary>
    public static float Ease(float from, float to, float time) => Maths.Smooth(Maths.InverseLerp(from, to, time));
}
