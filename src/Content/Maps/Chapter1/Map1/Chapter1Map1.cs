namespace Content;

/// <summary>Teaches pressure plates, spirits and warp stones.</summary>
public static class Chapter1Map1
{
    public static readonly MapRecipe Recipe = new("Ch1_Map1", WeightYard.Build, GongCourt.Build, BellStairs.Build)
    {
        SunYawDegrees = 128,
        SunElevationDegrees = 36,
    };
}
