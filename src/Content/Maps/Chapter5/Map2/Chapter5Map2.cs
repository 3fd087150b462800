namespace Content;

/// <summary>A snowy crest with nothing but Fire chargers. Every other spirit has to be won from a mob.</summary>
public static class Chapter5Map2
{
    public static readonly MapRecipe Recipe = new("Ch5_Map2", RelayRidge.BuildFoot, RelayRidge.BuildCrest, RelayRidge.BuildPeak)
    {
        SunYawDegrees = 150,
        SunElevationDegrees = 34,
        VistaYawDegrees = 20,
        Weather = weather => weather.WithSky("#4A4F86", "#F0B79A") with { MistHeight = -3, WindForce = 2 },
    };
}
