namespace Content;

/// <summary>Three open fans, one above the other, under the large bullets of Mortars. The route climbs in a zigzag.</summary>
public static class Chapter3Map3
{
    public static readonly MapRecipe Recipe = new("Ch3_Map3", SunTerraces.BuildLowest, SunTerraces.BuildMiddle, SunTerraces.BuildTop)
    {
        SunYawDegrees = -130,
        SunElevationDegrees = 32,
        Weather = weather => weather.WithSky("#C9594F", "#FFD2A6"),
    };
}
