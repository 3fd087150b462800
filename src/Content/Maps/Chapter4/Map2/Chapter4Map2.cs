namespace Content;

/// <summary>Pods that only spirits can move. Three terraces climb to the right around a hill with a stupa.</summary>
public static class Chapter4Map2
{
    public static readonly MapRecipe Recipe = new("Ch4_Map2", PodFurrows.Build, PodNest.Build, WalledBed.Build)
    {
        SunYawDegrees = -120,
        SunElevationDegrees = 44,
    };
}
