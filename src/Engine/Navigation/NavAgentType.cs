namespace Engine;

/// <summary>A kind of walker: what it can pass, climb and stand on.</summary>
public sealed record NavAgentType(int Id, string Name)
{
    public float Radius { get; init; } = 0.25f;
    public float Height { get; init; } = 1.6f;

    /// <summary>The highest step that it takes, and the steepest ground in degrees.</summary>
    public float StepHeight { get; init; } = 0.4f;
    public float Slope { get; init; } = 45;

    /// <summary>How high above the ground it moves.</summary>
    public float Hover { get; init; }

    public static readonly NavAgentType[] All =
    [
        new(0, "Partner"),
        new(-334000983, "FlyingMob") { Radius = 0.5f, Height = 1, StepHeight = 1, Hover = 2 },
    ];

    public static NavAgentType Of(int id) => Array.Find(All, t => t.Id == id) ?? throw new KeyNotFoundException($"There is no agent type {id}.");
}
