namespace Content;

/// <summary>Teaches guarding the partner: against mobs, fire and thorns. The route turns right, then left and down.</summary>
public static class Chapter1Map3
{
    public static readonly MapRecipe Recipe = new("Ch1_Map3", PaperLanes.Build, FiringGround.Build, ThornVeil.Build)
    {
        SunYawDegrees = 62,
        SunElevationDegrees = 40,
        Weather = weather => weather with { MistHeight = -5 },
    };
}
