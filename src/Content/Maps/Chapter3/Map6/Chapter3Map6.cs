namespace Content;

/// <summary>The second scene of <see cref="Chapter3Map2"/>: heavy blocks, carried hand in hand with the partner.</summary>
public static class Chapter3Map6
{
    public static readonly MapRecipe Recipe = new("Ch3_Map6", HeavyCourt.Build, LastLight.Build)
    {
        SunYawDegrees = -24,
        SunElevationDegrees = 18,
        FirstAreaId = 3,
    };
}
