using static Content.FigureBones;

namespace Content;

/// <summary>Posing helpers shared by the figure clips.</summary>
static class FigurePosing
{
    /// <summary>Lowers the hips while the feet stay planted.</summary>
    public static void Stand(this Posing p, float hipDrop = 0.006f)
    {
        p.Move(Hips, 0, -hipDrop, 0);
        foreach (var side in FigureSide.Both) p.Foot(side, default, hipDrop);
    }

    /// <summary>Lifts the skirt's front and back halves so that the knees don't clip through.</summary>
    public static void Drape(this Posing p, float knee, float otherKnee)
    {
        p.Turn(SkirtFront, -Lift(MathF.Max(knee, otherKnee)));
        p.Turn(SkirtBack, Lift(-MathF.Min(knee, otherKnee)));

        static float Lift(float knee) => MathF.Max(knee - 0.13f, 0) / 0.33f * Maths.Deg;
    }

    /// <summary>
    /// Two-bone leg IK: places the foot at an offset from its rest position, given how far the hips are lowered. A raised heel pivots about
    /// the toes. Returns the knee's forward offset.
    /// </summary>
    public static float Foot(this Posing p, FigureSide side, Vector3 offset, float hipDrop, float heel = 0, float yaw = 0)
    {
        if (heel > 0) offset += ToeOffset - Maths.Euler(heel, 0, 0).Rotate(ToeOffset);
        var down = 2 * LegSegmentLength - hipDrop - offset.Y;
        var reach = Math.Clamp(new Vector3(offset.X, down, offset.Z).Length(), 0.15f, 2 * LegSegmentLength - 0.001f);
        var knee = 2 * MathF.Acos(reach / (2 * LegSegmentLength)) * Maths.Deg;
        var swing = MathF.Atan2(offset.Z, MathF.Max(down, 0.05f)) * Maths.Deg;
        var spread = MathF.Atan2(offset.X, MathF.Max(down, 0.05f)) * Maths.Deg;
        p.Turn(side.Thigh, -swing - knee / 2, 0, spread);
        p.Turn(side.Shin, knee);
        p.Turn(side.Foot, swing - knee / 2 + heel, yaw);
        p.Turn(side.Toe, -MathF.Max(heel, 0));
        return MathF.Sin((swing + knee / 2) * Maths.Rad) * LegSegmentLength;
    }

    /// <summary>Poses an arm, in degrees: shoulder forwards and outwards, elbow bend, wrist twist.</summary>
    public static void Arm(this Posing p, FigureSide side, float forwards, float outwards, float elbow, float hand = 0)
    {
        p.Turn(side.Arm, Maths.Euler(-forwards, 0, 0) * Maths.Euler(0, 0, outwards * side.X));
        p.Turn(side.Forearm, -elbow);
        p.Turn(side.Hand, 0, hand * side.X);
    }

    /// <summary>Idle overlay: breathing, ribbon sway and one blink per loop.</summary>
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

    /// <summary>Lifts the hat's ribbon and runs a wave down it, both in degrees.</summary>
    public static void Flutter(this Posing p, float lift, float wave, float cycles)
    {
        for (var i = 0; i < Ribbon.Length; i++)
            p.Turn(Ribbon[i], (i == 0 ? lift : lift / 5) + wave * p.Wave(cycles, 0.2f * i), 0, wave * p.Wave(cycles, 0.3f + 0.2f * i));
    }

    /// <summary>Smoothstep from 0 at <paramref name="from"/> to 1 at <paramref name="to"/>.</summary>
    public static float Ease(float from, float to, float time) => Maths.Smooth(Maths.InverseLerp(from, to, time));
}
