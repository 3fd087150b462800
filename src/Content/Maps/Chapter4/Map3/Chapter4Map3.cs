namespace Content;

/// <summary>Fights on hostile ground: the route descends over the roots of one great tree into the pit at its foot.</summary>
public static class Chapter4Map3
{
    public static readonly MapRecipe Recipe = new("Ch4_Map3", BrambleRim.Build, RootPit.Build, QuietRoots.Build)
    {
        SunYawDegrees = 160,
        SunElevationDegrees = 40,
        Palette = palette => palette with { Ground = Color.Hex("#55785A"), Leaf = Color.Hex("#27544A") },
        Weather = weather => weather.WithSky("#0E2226", "#4E7D66") with { SunColor = Color.Hex("#D5EBD8") * 0.9f, MistHeight = -9 },
    };
}
