namespace Content;

/// <summary>All maps that are built from recipes.</summary>
public static class Recipes
{
    public static readonly MapRecipe[] All =
    [
        new("Ch1_Map1", "Ch1_Map2", WeightYard.Build, GongCourt.Build, BellStairs.Build),
        new("Ch1_Map2", "Ch3_Map2", SlideYard.Build, ShutterGallery.Build, Needles.Build),
        new("Ch3_Map2", "Ch3_Map6", HoopGarden.Build, ScaleIsles.Build) { IsFirstHalf = true },
        new("Ch3_Map6", "Clear", HeavyCourt.Build, LastLight.Build) { FirstArea = 3 },
    ];
}
