namespace Content;

/// <summary>Mending Room: hand in hand they mend a model of the bowl, and find out what its last gap is for.</summary>
public static class Chapter6Map5
{
    static readonly Palette Mended = Palette.LastHalls with { Style = new MendingRoomStyle() };

    public static readonly MapRecipe Recipe = new("Ch6_Map5", MendingRoom.Build, KilnApproach.Build)
    {
        SunYawDegrees = 190,
        SunElevationDegrees = 62,
        Palette = _ => Mended,
        Weather = weather => weather with { MistHeight = -5, FogLength = 300 },
    };
}
