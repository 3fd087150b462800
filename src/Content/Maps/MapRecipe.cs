namespace Content;

/// <summary>
/// A map as it is written down: the areas in their order of play, each beginning where the last one ends, and the map that follows.
/// Every one of them has its row in the table of maps.
/// </summary>
public sealed record MapRecipe(string Id, string Next, params Action<Site>[] Areas)
{
    /// <summary>The number of the first area. A map of two scenes counts on in the second.</summary>
    public int FirstArea { get; init; } = 1;

    /// <summary>The next map is the rest of this one.</summary>
    public bool IsFirstHalf { get; init; }

    /// <summary>Where the sun stands, in degrees: its yaw, and its height over the horizon. Who walks on looks along the z axis.</summary>
    public required Vector2 Sun { get; init; }

    public int Chapter => Id[2] - '0';
}
