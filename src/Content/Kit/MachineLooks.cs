namespace Content;

/// <summary>How machines answer by light and movement.</summary>
static class MachineLooks
{
    /// <summary>An arm that leans to one side or, active, to the other; its knob shines when a hand points at it.</summary>
    public static readonly AnimatorController Lever = MakeLever();

    /// <summary>Dark, ready or pointed at; its rings turn faster with each.</summary>
    public static readonly AnimatorController WarpStone = MakeWarpStone();

    /// <summary>A disc that hangs still and swings out when it was struck.</summary>
    public static readonly AnimatorController Gong = MakeGong();

    /// <summary>A hand at an angle, and a disc that turns on by a third and is then at rest as if it had never moved.</summary>
    public static readonly AnimatorController Dial = MakeDial();

    static AnimatorController MakeDial()
    {
        var it = new AnimatorController("Dial").Floats("Angle").Triggers("Turn", "Rest");
        it.Layer("Hand").State("Hand", new AnimationClip(1, p => p.Turn("Hand", 0, 0, -p["Angle"])).Looping());
        var disc = it.Layer("Disc");
        disc.State("Still", new AnimationClip(1)).To("Turn").When("Turn").Over(0);
        disc.State("Turn", new AnimationClip(0.7f, p => p.Turn("Disc", 0, 0, -120 * Maths.Smooth(p.Phase)))).To("Still").When("Rest").Over(0);
        return it;
    }

    static AnimatorController MakeGong()
    {
        var it = new AnimatorController("Gong").Triggers("Strike");
        var disc = it.Layer("Disc");
        disc.AnyState.To("Swing").When("Strike").Over(0.05f);
        disc.State("Still", new AnimationClip(1));
        disc.State("Swing", new AnimationClip(4, p => p.Turn("Disc", 17 * MathF.Exp(-1.1f * p.Time) * MathF.Sin(p.Time * 5)))).To("Still").Over(0.2f);
        return it;
    }

    static AnimatorController MakeLever()
    {
        var it = new AnimatorController("Lever").Bools("Active").Ints("PointEmissionState").Curves(Glow.Strength);
        var arm = it.Layer("Arm");
        arm.State("Off", Leaning(-32)).To("On").When("Active").Over(0.2f);
        arm.State("On", Leaning(32)).To("Off").Unless("Active").Over(0.2f);
        AddGlow(it, "PointEmissionState", Shining(0.3f), Shining(0.6f), Shining(1));
        return it;

        static AnimationClip Leaning(float degrees) => new AnimationClip(1, p => p.Turn("Arm", 0, 0, degrees)).Looping();
    }

    static AnimatorController MakeWarpStone()
    {
        var it = new AnimatorController("WarpStone").Ints("Mode").Curves(Glow.Strength);
        AddGlow(it, "Mode", new AnimationClip(1), Turning(8, 0.7f), Turning(3, 1.2f));
        return it;

        static AnimationClip Turning(float seconds, float strength) => new AnimationClip(seconds, p =>
        {
            p.Turn("Ring", 0, 360 * p.Phase, 0);
            p.Turn("Outer", 0, -360 * p.Phase, 0);
            p.Move("Ring", 0, 0.05f * p.Wave(2), 0);
            p.Drive(Glow.Strength, strength * (0.9f + 0.1f * p.Wave(4)));
        }).Looping();
    }

    static AnimationClip Shining(float strength) => new AnimationClip(1, p => p.Drive(Glow.Strength, strength)).Looping();

    /// <summary>A state for each value of a parameter from 0 on.</summary>
    static void AddGlow(AnimatorController it, string parameter, params AnimationClip[] clips)
    {
        var layer = it.Layer(Glow.Strength);
        for (var i = 0; i < clips.Length; i++)
        {
            var state = layer.State($"{parameter}{i}", clips[i]);
            for (var other = 0; other < clips.Length; other++)
                if (other != i) state.To($"{parameter}{other}").When(parameter, other);
        }
    }
}
