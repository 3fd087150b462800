namespace Content;

/// <summary>A map's ID in <c>maps.json</c> and its areas in order of play. Each area starts where the previous one ends.</summary>
public sealed record MapRecipe(string Id, params Action<AreaBuilder>[] Areas)
{
    /// <summary>A boss map: one area without a goal, which ends when its boss is beaten.</summary>
    public MapRecipe(string id, Func<AreaBuilder, BossEncounter> arena) : this(id, area => BossFight.Build(area, arena(area), id)) =>
        IsBossMap = true;

    public bool IsBossMap { get; }

    /// <summary>The second scene of a split map continues the numbering of the first.</summary>
    public int FirstAreaId { get; init; } = 1;

    /// <summary>The first scene of a split map: its exit gate leads on to the second scene, without a result room.</summary>
    public bool IsFirstHalf { get; init; }

    /// <summary>Measured from +Z, the direction in which the player sets out.</summary>
    public required float SunYawDegrees { get; init; }

    public required float SunElevationDegrees { get; init; }

    /// <summary>Changes the chapter's sky, light and fog for this map. A map that descends lowers the mist with it.</summary>
    public Func<Weather, Weather> Weather { get; init; } = weather => weather;

    /// <summary>Changes the chapter's colours for this map.</summary>
    public Func<Palette, Palette> Palette { get; init; } = palette => palette;

    /// <summary>Turns the ring of distant isles, to clear the view behind a set piece.</summary>
    public float VistaYawDegrees { get; init; }

    /// <summary>An indoor map has no distant isles and no view of the kiln.</summary>
    public bool IsIndoors { get; init; }

    public int Chapter => Id[2] - '0';
}
