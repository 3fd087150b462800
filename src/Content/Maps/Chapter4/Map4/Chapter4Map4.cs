namespace Content;

/// <summary>
/// A gorge that bends between crags. In each stretch a stone toad spits rocks, and a net returns them at the wall that bars it.
/// </summary>
public static class Chapter4Map4
{
    public static readonly MapRecipe Recipe = new("Ch4_Map4", NetGorge.FirstNet, NetGorge.DriftingNet, NetGorge.PartnersNet)
    {
        SunYawDegrees = 190,
        SunElevationDegrees = 55,
        Palette = palette => palette with { Stone = Color.Hex("#A3AEAA"), Clay = Color.Hex("#8D948C"), Ground = Color.Hex("#6A9A66") },
        Weather = weather => weather.WithSky("#5C8A90", "#D9EAE0") with { FogDistance = 20, FogLength = 90, MistHeight = -6 },
    };
}
