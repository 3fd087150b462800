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
        Weather = weather => weather with { MistHeight = -8 },
    };
}
