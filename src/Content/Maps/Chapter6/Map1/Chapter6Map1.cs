namespace Content;

/// <summary>Three Arrows: a long gallery between trenches of fire, whose locks only her bow can reach.</summary>
public static class Chapter6Map1
{
    public static readonly MapRecipe Recipe = new("Ch6_Map1", FirstArrow.Build, SealedStand.Build, ShutteredApse.Build)
    {
        SunYawDegrees = 168,
        SunElevationDegrees = 64,
        IsIndoors = true,
        Weather = weather => weather with { MistHeight = -4 },
    };
}
