namespace Content;

/// <summary>A field of masts, cut up by lightning fences. Rods drain the posts that feed their gates.</summary>
public static class Chapter5Map3
{
    public static readonly MapRecipe Recipe = new("Ch5_Map3", MastField.BuildEntrance, MastField.BuildMaze, MastField.BuildTower)
    {
        SunYawDegrees = -130,
        SunElevationDegrees = 50,
        Weather = weather => weather.WithSky("#0F1830", "#467488") with { SunColor = Color.Hex("#C8E0F5") * 1.25f },
    };
}
