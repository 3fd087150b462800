namespace Content;

/// <summary>
/// Bells on jibs over the abyss, which are pulled back and swung against drums. The route runs round three sides of a square.
/// </summary>
public static class Chapter3Map4
{
    public static readonly MapRecipe Recipe = new("Ch3_Map4", BellCranes.BuildFirst, BellCranes.BuildCrosswise, BellCranes.BuildHopping)
    {
        SunYawDegrees = -70,
        SunElevationDegrees = 16,
        Weather = weather => weather with { SkyTop = Color.Hex("#B98FB4"), MistHeight = -5 },
    };
}
