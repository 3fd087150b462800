namespace Content;

/// <summary>Chutes, timed shutters, and gongs that are visible only from other isles.</summary>
public static class Chapter1Map2
{
    public static readonly MapRecipe Recipe = new("Ch1_Map2", SlideYard.Build, ShutterGallery.Build, Needles.Build)
    {
        SunYawDegrees = -112,
        SunElevationDegrees = 44,
    };
}
