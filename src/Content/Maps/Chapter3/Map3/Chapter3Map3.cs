namespace Content;

/// <summary>Three bare terraces, one above the other, under the large bullets of Mortars. The route climbs in a zigzag.</summary>
public static class Chapter3Map3
{
    public static readonly MapRecipe Recipe = new("Ch3_Map3", SunTerraces.BuildLowest, SunTerraces.BuildMiddle, SunTerraces.BuildTop)
    {
        SunYawDegrees = 8,
        SunElevationDegrees = 20,
        Weather = weather => weather with { SkyTop = Color.Hex("#E2897C") },
    };
}
