namespace Content;

/// <summary>Teaches guarding the partner: against mobs, fire and thorns. The route turns right, then left and down.</summary>
public static class Chapter1Map3
{
    public static readonly MapRecipe Recipe = new("Ch1_Map3", PaperLanes.Build, FiringGround.Build, ThornVeil.Build)
    {
        SunYawDegrees = -125,
        SunElevationDegrees = 47,
        Palette = palette => palette with { Ground = Color.Hex("#A2BB80"), Leaf = Color.Hex("#5C8A58") },
        Weather = weather => weather.WithSky("#84C8DC", "#FAF6DE") with { MistHeight = -5 },
    };
}
