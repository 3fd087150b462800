using static Content.FigureBones;

namespace Content;

/// <summary>Posing helpers shared by the figure clips.</summary>
static class FigurePosing
{
    /// <summary>Lowers the hips while the feet stay planted.</summary>
    public static void Stand(this PoseWriter p, float hipDrop = 0.006f)
    {
        p.Translate(Hips, 0, -hipDrop, 0);
        foreach (var side in FigureSide.Both) p.Foot(side, default, hipDrop);
    }

    /// <summary>Lifts the skirt's front and back halves so that the knees don't clip through.</summary>
    public static void Drape(this PoseWriter p, float knee, float otherKnee)
    {
        p.Rotate(SkirtFront, -Lift(MathF.Max(knee, otherKnee)));
        p.Rotate(SkirtBack, Lift(-MathF.Min(knee, otherKnee)));

        static float Lift(float knee) => MathF.Max(knee - 0.13f, 0) / 0.33f * Maths.RadToDeg;
    }

    /// <summary>
    /// Two-bone leg IK: places the foot at an offset from its rest position, given how far the hips are lowered. A raised heel pivots about
    /// the toes. Returns the knee's forward offset.
    /// </summary>
    public static float Foot(this PoseWriter p, FigureSide side, Vector3 offset, float hipDrop, float heel = 0, float yaw = 0)
    {
        if (heel > 0) offset += ToeOffset - Maths.Euler(heel, 0, 0).Rotate(ToeOffset);
        var down = 2 * LegSegmentLength - hipDrop - offset.Y;
        var reach = Math.Clamp(new Vector3(offset.X, down, offset.Z).Length(), 0.15f, 2 * LegSegmentLength - 0.001f);
        var knee = 2 * MathF.Acos(reach / (2 * LegSegmentLength)) * Maths.RadToDeg;
        var swing = MathF.Atan2(offset.Z, MathF.Max(down, 0.05f)) * Maths.RadToDeg;
        var spread = MathF.Atan2(offset.X, MathF.Max(down, 0.05f)) * Maths.RadToDeg;
        p.Rotate(side.Thigh, -swing - knee / 2, 0, spread);
        p.Rotate(side.Shin, knee);
        p.Rotate(side.Foot, swing - knee / 2 + heel, yaw);
        p.Rotate(side.Toe, -MathF.Max(heel, 0));
        return MathF.Sin((swing + knee / 2) * Maths.DegToRad) * LegSegmentLength;
    }

    /// <summary>Poses an arm, in degrees: shoulder forwards and outwards, elbow bend, wrist twist.</summary>
    public static void Arm(this PoseWriter p, FigureSide side, float forwards, float outwards, float elbow, float hand = 0)
    {
        p.Rotate(side.Arm, Maths.Euler(-forwards, 0, 0) * Maths.Euler(0, 0, outwards * side.X));
        p.Rotate(side.Forearm, -elbow);
        p.Rotate(side.Hand, 0, hand * side.X);
    }

    /// <summary>Idle overlay: breathing, ribbon sway and one blink per loop.</summary>
    public static void Breathe(this PoseWriter p)
    {
        var breath = p.Wave();
        p.Rotate(Torso, -1.2f * breath);
        p.Rotate(Head, 0.8f * breath);
        p.Flutter(4, 3, 1);
        var blink = MathF.Abs(p.Phase - 0.7f) * 60;
        if (blink > 1) return;
        foreach (var side in FigureSide.Both) p.Scale(side.Eye, new Vector3(1, 0.1f + 0.9f * blink, 1));
    }

    /// <summary>Lifts the hat's ribbon and runs a wave down it, both in degrees.</summary>
    public static void Flutter(this PoseWriter p, float lift, float wave, float cycles)
    {
        for (var i = 0; i < Ribbon.Length; i++)
            p.Rotate(Ribbon[i], (i == 0 ? lift : lift / 5) + wave * p.Wave(cycles, 0.2f * i), 0, wave * p.Wave(cycles, 0.3f + 0.2f * i));
    }

    /// <summary>Smoothstep from 0 at <paramref name="from"/> to 1 at <paramref name="to"/>.</summary>
    public static float Ease(float from, float to, float time) => Maths.SmoothStep(Maths.InverseLerp(from, to, time));
}
