namespace Game;

/// <summary>
/// What is counted while a map is played. The map, its checkpoint and its result hold the same record, so that a new figure is one
/// property here.
/// </summary>
public sealed record MapRun
{
    public int TimeMs { get; init; }

    /// <summary>The IDs of the secret points found, in the order found.</summary>
    public int[] SecretPoints { get; init; } = [];
    public PlayerOptions.DifficultyMode Difficulty { get; init; }
}
