namespace Content;

/// <summary>
/// The clay works: three flights of a great stair climb to a mill, under chutes. Balls that roll down them open the way, and the last
/// chute is for the partner.
/// </summary>
public static class Chapter1Map2
{
    public static readonly MapRecipe Recipe = new("Ch1_Map2", SlideYard.Build, ShutterGallery.Build, Needles.Build)
    {
        SunYawDegrees = -158,
        SunElevationDegrees = 40,
        Palette = palette => palette with { Ground = Color.Hex("#D3A878"), Leaf = Color.Hex("#A39A48") },
        Weather = weather => weather with { SkyTop = Color.Hex("#5FA8DE"), FogDistance = 55 },
    };

    internal static readonly Color Maple = Color.Hex("#E2672F");
}
