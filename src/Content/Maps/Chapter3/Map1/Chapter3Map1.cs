namespace Content;

/// <summary>
/// A fleet of junks, moored side by side in the afternoon sun. Three times the dark ball comes for the partner, each time further from
/// the player.
/// </summary>
public static class Chapter3Map1
{
    public static readonly MapRecipe Recipe = new("Ch3_Map1", SabisWarning.Build, OneIsleOff.Build, ShutteredLookout.Build)
    {
        SunYawDegrees = 125,
        SunElevationDegrees = 34,
        Weather = weather => weather.WithSky("#EDAE7E", "#FFEFD2") with { MistHeight = -3.5f },
    };
}
