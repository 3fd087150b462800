namespace Content;

/// <summary>
/// With her heart back, the partner asks questions. The route forks between hedges, turns left and ends under great leaves.
/// </summary>
public static class Chapter4Map1
{
    public static readonly MapRecipe Recipe = new("Ch4_Map1", HedgeFork.Build, HiddenLamps.Build, Arbour.Build)
    {
        SunYawDegrees = 140,
        SunElevationDegrees = 48,
        Weather = weather => weather.WithSky("#6FA8A4", "#EEF0CF"),
    };
}
