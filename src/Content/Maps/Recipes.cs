namespace Content;

/// <summary>All maps that are built from recipes, in their order of play.</summary>
public static class Recipes
{
    public static readonly MapRecipe[] All =
    [
        new("Ch1_Map1", "Ch1_Map2", WeightYard.Build, GongCourt.Build, BellStairs.Build) { Sun = new(128, 36) },
        new("Ch1_Map2", "Ch3_Map2", SlideYard.Build, ShutterGallery.Build, Needles.Build) { Sun = new(-112, 44) },
        new("Ch3_Map2", "Ch3_Map6", HoopGarden.Build, ScaleIsles.Build) { Sun = new(68, 24), IsFirstHalf = true },
        new("Ch3_Map6", "Clear", HeavyCourt.Build, LastLight.Build) { Sun = new(-24, 18), FirstArea = 3 },
    ];
}
