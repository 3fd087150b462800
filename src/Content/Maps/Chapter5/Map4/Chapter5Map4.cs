namespace Content;

/// <summary>The ring in which all chains end. Below it Sabi's swords cage the partner.</summary>
public static class Chapter5Map4
{
    public static readonly MapRecipe Recipe = new("Ch5_Map4", Anchor.BuildApproach, Anchor.BuildRing)
    {
        SunYawDegrees = 150,
        SunElevationDegrees = 38,
        Weather = weather => weather with { SkyTop = Color.Hex("#3A1C36") },
    };
}
