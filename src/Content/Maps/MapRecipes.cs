namespace Content;

/// <summary>All maps that are built from recipes. Each one leads to the next in the list.</summary>
public static class MapRecipes
{
    public static readonly MapRecipe[] All =
    [
        Chapter1Map1.Recipe,
        Chapter1Map2.Recipe,
        Chapter1Map3.Recipe,
        Chapter1Map4.Recipe,
        Chapter2Map1.Recipe,
        Chapter2Map2.Recipe,
        Chapter2Map3.Recipe,
        Chapter2Map4.Recipe,
        Chapter2Map5.Recipe,
        Chapter3Map1.Recipe,
        Chapter3Map2.Recipe,
        Chapter3Map6.Recipe,
        Chapter3Map3.Recipe,
        Chapter3Map4.Recipe,
        Chapter3Map5.Recipe,
        Chapter4Map1.Recipe,
        Chapter4Map2.Recipe,
        Chapter4Map3.Recipe,
        Chapter4Map4.Recipe,
        Chapter4Map5.Recipe,
        Chapter5Map1.Recipe,
        Chapter5Map2.Recipe,
        Chapter5Map3.Recipe,
        Chapter5Map4.Recipe,
        Chapter5Map5.Recipe,
        Chapter6Map1.Recipe,
        Chapter6Map2.Recipe,
        Chapter6Map3.Recipe,
        Chapter6Map4.Recipe,
        Chapter6Map5.Recipe,
        Chapter6Map6.Recipe,
        Chapter6Map7.Recipe,
    ];

    /// <summary>The map that this one leads to, or null after the last.</summary>
    public static MapRecipe? Next(MapRecipe recipe) => All.ElementAtOrDefault(Array.IndexOf(All, recipe) + 1);

    /// <summary>The ID of the map that this one's goal leads to.</summary>
    public static string NextMapId(MapRecipe recipe) => Next(recipe)?.Id ?? Const.ClearMapID;
}
