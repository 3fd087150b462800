namespace Content;

/// <summary>Fights on hostile ground: the route descends over the roots of one great tree into the pit at its foot.</summary>
public static class Chapter4Map3
{
    public static readonly MapRecipe Recipe = new("Ch4_Map3", BrambleRim.Build, RootPit.Build, QuietRoots.Build)
    {
        SunYawDegrees = 160,
        SunElevationDegrees = 40,
        Weather = weather => weather with { MistHeight = -9 },
    };
}
