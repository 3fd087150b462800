namespace Content;

/// <summary>Pods that only spirits can move. Three terraces climb to the right around a hill with a stupa, in harvest colours.</summary>
public static class Chapter4Map2
{
    public static readonly MapRecipe Recipe = new("Ch4_Map2", PodFurrows.Build, PodNest.Build, WalledBed.Build)
    {
        SunYawDegrees = -120,
        SunElevationDegrees = 38,
        Palette = palette => palette with { Ground = Color.Hex("#B4B460"), Leaf = Color.Hex("#B5712F"), Stone = Color.Hex("#C2B291") },
        Weather = weather => weather.WithSky("#5E9A9C", "#F8E3AC") with { SunColor = Color.Hex("#FFE2AE") * 1.1f },
    };
}
