namespace Content;

/// <summary>
/// Teaches carrying, spirits and warp stones, on the way to a great bell that is in view from the start. The route swings out to the left
/// and back to the bell's tower.
/// </summary>
public static class Chapter1Map1
{
    public static readonly MapRecipe Recipe = new("Ch1_Map1", WeightYard.Build, GongCourt.Build, BellDeck.Build)
    {
        SunYawDegrees = -148,
        SunElevationDegrees = 40,
        Weather = weather => weather with { FogDistance = 60, MistHeight = -4 },
    };
}
