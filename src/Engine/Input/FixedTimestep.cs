namespace Engine;

/// <summary>Fixed-timestep accumulator: decides how many steps each frame runs to keep up with real time.</summary>
public sealed class FixedTimestep
{
    /// <summary>If a frame takes longer than this many steps, the game slows down.</summary>
    public const int MostSteps = 4;

    double _owed;

    /// <summary>Render interpolation factor from the previous step (0) to the latest (1).</summary>
    public float Blend => Maths.Clamp01((float)_owed);

    public int StepsFor(double seconds)
    {
        var passed = seconds / Clock.Step;
        _owed += passed;
        var steps = (int)Math.Floor(_owed);

        // When the refresh rate matches the step rate, run exactly one step per frame despite timer jitter.
        if (Math.Abs(passed - 1) < 0.25 && _owed is > 0.5 and < 2.5) steps = 1;

        if (steps > MostSteps)
        {
            _owed = 0;
            return MostSteps;
        }
        _owed -= steps;
        return steps;
    }
}
