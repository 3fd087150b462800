namespace Engine;

/// <summary>The size and climbing limits that a navigation mesh is built for.</summary>
public sealed record NavAgentType(int Id, string Name)
{
    public float Radius { get; init; } = 0.25f;
    public float Height { get; init; } = 1.6f;

    public float StepHeight { get; init; } = 0.4f;
    public float MaxSlopeDegrees { get; init; } = 45;

    /// <summary>Height of the mesh above the ground, for flying agents.</summary>
    public float HoverHeight { get; init; }

    public static readonly NavAgentType[] All =
    [
        new(0, "Partner"),
        new(-334000983, "FlyingMob") { Radius = 0.5f, Height = 1, StepHeight = 1, HoverHeight = 2 },
    ];

    public static NavAgentType Of(int id) =>
        Array.Find(All, t => t.Id == id) ?? throw new KeyNotFoundException($"There is no agent type {id}.");
}
