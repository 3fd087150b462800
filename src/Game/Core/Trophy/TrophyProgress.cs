namespace Game;

/// <summary>How far a trophy has come on this device.</summary>
public sealed class TrophyProgress(string id)
{
    public string Id { get; } = id;

    /// <summary>What has been counted and doesn't count again.</summary>
    public List<string> CurrentStates { get; init; } = [];
    public int CurrentCount { get; set; }
    public bool IsCompleted { get; set; }
}
