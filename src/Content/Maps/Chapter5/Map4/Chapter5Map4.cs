namespace Content;

/// <summary>The ring in which all chains end. Below it Sabi's swords cage the partner.</summary>
public static class Chapter5Map4
{
    public static readonly MapRecipe Recipe = new("Ch5_Map4", Anchor.BuildApproach, Anchor.BuildRing)
    {
        // The sun sets inside the ring.
        SunYawDegrees = 0,
        SunElevationDegrees = 18,
        VistaYawDegrees = 17,
        Weather = weather => weather.WithSky("#5A2038", "#E8824F") with { SunColor = Color.Hex("#FFD9A8") * 1.7f },
    };
}
