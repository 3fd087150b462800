namespace Content;

/// <summary>Element-changing hoops and a search for weights. Continues in <see cref="Chapter3Map6"/>.</summary>
public static class Chapter3Map2
{
    public static readonly MapRecipe Recipe = new("Ch3_Map2", HoopGarden.Build, ScaleIsles.Build)
    {
        SunYawDegrees = 68,
        SunElevationDegrees = 24,
        IsFirstHalf = true,
    };
}
