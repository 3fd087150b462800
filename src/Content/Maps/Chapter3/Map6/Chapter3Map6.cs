namespace Content;

/// <summary>
/// The second scene of <see cref="Chapter3Map2"/>: an avenue of hanging towers that leads straight into the sunset, and great balances
/// that are loaded hand in hand with the partner.
/// </summary>
public static class Chapter3Map6
{
    public static readonly MapRecipe Recipe = new("Ch3_Map6", HeavyCourt.Build, LastLight.Build)
    {
        SunYawDegrees = 0,
        SunElevationDegrees = 26,
        VistaYawDegrees = 16,
        Weather = weather => weather.WithSky("#7C4C86", "#FFB27A"),
        FirstAreaId = 3,
    };
}
