namespace Engine;

/// <summary>Says how many steps each picture holds, so that the game's time keeps up with the clock on the wall.</summary>
public sealed class FixedTimestep
{
    /// <summary>Where a picture takes longer than this many steps, the game slows down.</summary>
    public const int MostSteps = 4;

    double _owed;

    /// <summary>How far the picture is on its way from the last step but one to the last.</summary>
    public float Blend => Maths.Clamp01((float)_owed);

    public int StepsFor(double seconds)
    {
        var passed = seconds / Clock.Step;
        _owed += passed;
        var steps = (int)Math.Floor(_owed);

        // A screen with as many pictures as the game has steps gets one step for each, whatever the noise of the timer.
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
