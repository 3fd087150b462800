namespace Content;

/// <summary>A field of masts, cut up by lightning fences. Rods drain the posts that feed their gates.</summary>
public static class Chapter5Map3
{
    public static readonly MapRecipe Recipe = new("Ch5_Map3", MastField.BuildEntrance, MastField.BuildMaze, MastField.BuildTower)
    {
        SunYawDegrees = -100,
        SunElevationDegrees = 50,
        Weather = weather => weather with
        {
            SkyTop = Color.Hex("#182238"),
            SkyHorizon = Color.Hex("#5F8A99"),
            Fog = Color.Hex("#557A8A").WithAlpha(0.88f),
            Mist = Color.Hex("#5F8A99"),
        },
    };
}
