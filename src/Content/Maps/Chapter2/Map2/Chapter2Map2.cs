namespace Content;

/// <summary>A straight aqueduct over black water, under fire from Masks. Shield walls give cover while they last.</summary>
public static class Chapter2Map2
{
    static readonly CisternStyle Style = new() { Paving = CisternStyle.AddChannel };

    public static readonly MapRecipe Recipe = new("Ch2_Map2", FirstSpan.Build, WheelSpan.Build, BarredSpan.Build)
    {
        SunYawDegrees = -125,
        SunElevationDegrees = 48,
        IsIndoors = true,
        Palette = palette => palette with { Style = Style },
        Weather = weather => weather with { MistHeight = -40 },
    };
}
