namespace Content;

/// <summary>Ware Hall: timed waves of mobs, as the last fight sends them, among shelves of bowls that are all alike.</summary>
public static class Chapter6Map2
{
    static readonly Palette BlueAndWhite = Palette.LastHalls with
    {
        Stone = Color.Hex("#4C5578"),
        Ground = Color.Hex("#5C6488"),
        Glaze = Color.Hex("#27408C"),
        Style = new WareHallStyle(),
        Weather = Palette.LastHalls.Weather with { SkyHorizon = Color.Hex("#6C7CD0") },
    };

    public static readonly MapRecipe Recipe = new("Ch6_Map2", CandleRoom.Build, WareRing.Build, PackingRoom.Build)
    {
        SunYawDegrees = 200,
        SunElevationDegrees = 68,
        IsIndoors = true,
        Palette = _ => BlueAndWhite,
    };
}
