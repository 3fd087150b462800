namespace Content;

/// <summary>Ware Hall: timed waves of mobs, as the last fight sends them, among shelves of bowls that are all alike.</summary>
public static class Chapter6Map2
{
    public static readonly MapRecipe Recipe = new("Ch6_Map2", CandleRoom.Build, WareRing.Build, PackingRoom.Build)
    {
        SunYawDegrees = 200,
        SunElevationDegrees = 68,
        IsIndoors = true,
    };
}
