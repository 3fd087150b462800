namespace Content;

/// <summary>Piers on a black lake, curving towards a great lamp. Each gong wants a strong spirit, and lights more of the water.</summary>
public static class Chapter2Map3
{
    /// <summary>The height of the lake.</summary>
    internal const float Water = -1;

    public static readonly MapRecipe Recipe = new("Ch2_Map3", TwinJetty.Build, TwinShrines.Build, JarLookout.Build)
    {
        SunYawDegrees = 120,
        SunElevationDegrees = 50,
        IsIndoors = true,
        Weather = weather => weather with
        {
            SkyTop = Color.Hex("#141A30"),
            SkyHorizon = Color.Hex("#34527A"),
            Fog = Color.Hex("#2D466CD0"),
            SunColor = Color.Hex("#AFC0E0") * 0.7f,
            MistHeight = -40,
        },
    };
}
