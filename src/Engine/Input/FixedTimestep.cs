namespace Engine;

/// <summary>Fixed-timestep accumulator: decides how many steps each frame runs to keep up with real time.</summary>
public sealed class FixedTimestep
{
    /// <summary>If a frame takes longer than this many steps, the game slows down.</summary>
    public const int MaxStepsPerFrame = 4;

    double _accumulatedSteps;

    /// <summary>Render interpolation factor from the previous step (0) to the latest (1).</summary>
    public float Blend => Maths.Clamp01((float)_accumulatedSteps);

    public int StepsFor(double seconds)
    {
        var elapsedSteps = seconds / Clock.Step;
        _accumulatedSteps += elapsedSteps;
        var steps = (int)Math.Floor(_accumulatedSteps);

        // When the refresh rate matches the step rate, run exactly one step per frame despite timer jitter.
        if (Math.Abs(elapsedSteps - 1) < 0.25 && _accumulatedSteps is > 0.5 and < 2.5) steps = 1;

        if (steps > MaxStepsPerFrame)
        {
            _accumulatedSteps = 0;
            return MaxStepsPerFrame;
        }
        _accumulatedSteps -= steps;
        return steps;
    }
}
