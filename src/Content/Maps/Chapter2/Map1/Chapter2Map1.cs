namespace Content;

/// <summary>A dry well, descended in a spiral of galleries and lifts. Shaped stones open its doors.</summary>
public static class Chapter2Map1
{
    public static readonly MapRecipe Recipe = new("Ch2_Map1", WellHead.Build, BucketGallery.Build, WellFloor.Build)
    {
        SunYawDegrees = 150,
        SunElevationDegrees = 68,
        IsIndoors = true,
        Palette = palette => palette with { Stone = Color.Hex("#8F8A88"), Ground = Color.Hex("#46606A") },
        Weather = weather => weather with { SunColor = Color.Hex("#FFEBCB"), MistHeight = -40 },
    };
}
