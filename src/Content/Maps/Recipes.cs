namespace Content;

/// <summary>All maps that are built from recipes.</summary>
public static class Recipes
{
    public static readonly MapRecipe[] All =
    [
        new("Ch1_Map1", "Main", WeightYard.Build, GongCourt.Build, BellStairs.Build),
    ];
}
