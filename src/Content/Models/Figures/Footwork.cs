using static Content.FigureBones;
using static Content.FigureClips;
using static Content.FigureControls;

namespace Content;

/// <summary>Procedural foot placement. A planted foot is moved against the root's motion, so it stays fixed in world space.</summary>
static class Footwork
{
    /// <summary>Root yaw speed at a Direction of 1. Steering overshoots with a higher value and never converges with a lower one.</summary>
    const float MaxTurnDegreesPerSecond = 290;

    /// <summary>A turn starts after the cross-fade into its clip, which would otherwise swallow part of the root motion.</summary>
    const float TurnStartSeconds = 0.15f;

    /// <summary>Gait cycles per second.</summary>
    public static float CadenceAt(float speed) => 0.78f + 0.25f * speed;

    /// <summary>One gait cycle of two steps, blending standing, walking and running in any direction.</summary>
    public static void Walk(PoseWriter p, Span<Vector3> c, float armSwing)
    {
        p.Velocity = new Vector3(p[StrafeSpeed], 0, p[Speed]);
        p.TurnRate = p[Direction] * MaxTurnDegreesPerSecond;
        var speed = p.Velocity.Length();
        var run = Maths.SmoothStep(1.4f, 2.8f, speed);
        var effort = Maths.Clamp01(speed / 0.15f + MathF.Abs(p.TurnRate) / 60);
        var stanceFraction = 0.58f - 0.2f * run;
        var stanceSeconds = stanceFraction / CadenceAt(speed);
        var halfStep = speed * stanceSeconds / 2;
        var bob = MathF.Cos(p.Phase * 2 * MathF.Tau);
        var twist = effort * MathF.Cos(p.Phase * MathF.Tau);
        var weightShift = effort * (1 - run) * p.Wave();

        c[HipsOffset].X -= 0.014f * weightShift;
        c[HipsOffset].Y -= MathF.Min(halfStep * halfStep / 1.3f, 0.1f) * (0.9f + 0.45f * bob) - 0.03f * run * bob;
        c[HipsAngles] += new Vector3(0, 5 * twist, -2.5f * weightShift);
        c[SpineAngles] += new Vector3(3 * p.Velocity.Z + 5 * run, -10 * twist, 3 * weightShift);
        c[HeadAngles] += new Vector3(-2 * p.Velocity.Z - 4 * run, 5 * twist + 0.12f * p.TurnRate, 0);
        p.SetCurve(FootContact, effort * MathF.Pow(MathF.Max(bob, 0), 3));

        foreach (var side in Both)
        {
            var phase = Maths.Repeat(p.Phase + (side == Left ? 0 : 0.5f), 1);
            var swing = Maths.InverseLerp(stanceFraction, 1, phase);
            var arc = MathF.Sin(swing * MathF.PI);
            var secondsAhead = stanceSeconds * (swing > 0 ? Maths.SmoothStep(swing) - 0.5f : 0.5f - phase / stanceFraction);
            var heel = (24 + 30 * run) * Maths.SmoothStep(0.7f * stanceFraction, stanceFraction, phase)
                * (1 - Maths.SmoothStep(0, 0.7f, swing)) - 10 * arc;
            Place(c, side, p.Velocity * secondsAhead + Vector3.UnitY * (arc * (0.095f + 0.12f * run) * effort), p.TurnRate * secondsAhead);
            c[side.FootAngles].X += heel * effort;

            var reach = -MathF.Cos(phase * MathF.Tau - 0.3f) * effort * (0.04f + 0.07f * MathF.Min(speed, 2));
            c[side.Hand] += armSwing * new Vector3(0.015f * effort, 0.2f * run + 2 * reach * reach + 0.15f * reach, reach + 0.08f * run);
        }
    }

    /// <summary>Turns the root on the spot by root motion, over a clip of the given length.</summary>
    public static void Turn(PoseWriter p, Span<Vector3> c, float degrees, float seconds)
    {
        var t = Maths.InverseLerp(TurnStartSeconds, seconds, p.Time);
        p.TurnRate = degrees / (seconds - TurnStartSeconds) * 6 * t * (1 - t);
        Step(p, c, t, Vector3.Zero, degrees);
    }

    /// <summary>
    /// Steps along while the root moves by <paramref name="offset"/> and turns by <paramref name="degrees"/>, both eased by a smoothstep
    /// of <paramref name="t"/>. A wide turn takes two steps with each foot. The lifted foot goes first or, if both stand, the one on the
    /// side to which she moves.
    /// </summary>
    public static void Step(PoseWriter p, Span<Vector3> c, float t, Vector3 offset, float degrees, FootPose lifted = FootPose.None)
    {
        var root = Maths.SmoothStep(t);
        var rootInverse = Maths.Euler(0, -degrees * root, 0);
        var steps = MathF.Abs(degrees) > 100 ? 2 : 1;
        var leading = lifted switch
        {
            FootPose.LeftFootUp => Left,
            FootPose.RightFootUp => Right,
            _ => offset.X * 300 + degrees < 0 ? Left : Right,
        };
        var cycle = MathF.Min(MathF.Floor(t * steps), steps - 1);
        foreach (var side in Both)
        {
            var swing = Maths.Clamp01((t * steps - cycle) * 2 - (side == leading ? 0 : 1));
            var lead = (cycle + Maths.SmoothStep(swing)) / steps - root;
            var arc = MathF.Sin(swing * MathF.PI);
            Place(c, side, rootInverse.Rotate(offset * lead) + Vector3.UnitY * (0.05f * arc), degrees * lead);
            c[side.FootLock].X = swing is > 0 and < 1 || t >= 1 ? 0 : 1;
            c[HipsOffset].X -= 0.015f * arc * side.X;
        }
        var effort = MathF.Sin(t * MathF.PI);
        c[HipsOffset].Y -= (0.012f + 0.06f * offset.Length()) * effort;
        c[SpineAngles].Y += 0.08f * degrees * effort;
        c[HeadAngles].Y += 0.15f * degrees * effort;
        p.SetCurve(FootContact, t > 0.2f / steps ? MathF.Pow(MathF.Max(MathF.Cos((t * steps + 0.05f) * 2 * MathF.Tau), 0), 3) : 0);
    }

    /// <summary>Moves a foot by an offset and swings it about the root.</summary>
    static void Place(Span<Vector3> c, Limbs side, Vector3 offset, float yaw)
    {
        var outwards = new Vector3(side.X, 1, 1);
        var rest = Vector3.UnitX * HipOffset;
        c[side.Foot] = (Maths.Euler(0, yaw, 0).Rotate((rest + c[side.Foot]) * outwards) + offset) * outwards - rest;
        c[side.FootAngles].Y += yaw * side.X;
    }
}
