namespace Content;

/// <summary>A zigzag crest with nothing but Fire chargers. Every other spirit has to be won from a mob.</summary>
public static class Chapter5Map2
{
    public static readonly MapRecipe Recipe = new("Ch5_Map2", RelayRidge.BuildFoot, RelayRidge.BuildCrest, RelayRidge.BuildPeak)
    {
        SunYawDegrees = 150,
        SunElevationDegrees = 34,
        Weather = weather => weather with
        {
            SkyTop = Color.Hex("#4A4470"),
            SkyHorizon = Color.Hex("#E8A98A"),
            MistHeight = -6,
        },
    };
}
