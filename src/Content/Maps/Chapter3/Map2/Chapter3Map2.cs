namespace Content;

/// <summary>
/// Hoops that change a spirit's element, on a ring of lawn and below a paper tower. Continues in <see cref="Chapter3Map6"/>.
/// </summary>
public static class Chapter3Map2
{
    public static readonly MapRecipe Recipe = new("Ch3_Map2", HoopGarden.Build, ThreePlates.Build)
    {
        SunYawDegrees = 140,
        SunElevationDegrees = 30,
        VistaYawDegrees = 16,
        Palette = palette => palette with { Ground = Color.Hex("#86BFA6") },
        IsFirstHalf = true,
    };
}
