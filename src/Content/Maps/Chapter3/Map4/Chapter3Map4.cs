namespace Content;

/// <summary>
/// Bells on jibs over the abyss, which are pulled back and swung against drums. At dusk, piers lead round a bell as tall as a house.
/// </summary>
public static class Chapter3Map4
{
    public static readonly MapRecipe Recipe = new("Ch3_Map4", BellCranes.BuildFirst, BellCranes.BuildCrosswise, BellCranes.BuildHopping)
    {
        SunYawDegrees = -100,
        SunElevationDegrees = 24,
        Weather = weather => weather.WithSky("#565A9E", "#EFC0C4") with { MistHeight = -4 },
        Palette = palette => palette with { Ground = Color.Hex("#B49C8C") },
    };
}
