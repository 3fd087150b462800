namespace Game;

/// <summary>A trophy's locally saved progress.</summary>
public sealed class TrophyProgress(string id)
{
    public string Id { get; } = id;

    /// <summary>The condition IDs counted so far; each counts once.</summary>
    public List<string> CurrentStates { get; init; } = [];
    public int CurrentCount { get; set; }
    public bool IsCompleted { get; set; }
}
