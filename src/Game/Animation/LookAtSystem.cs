namespace Game;

/// <summary>Chooses what a character looks at.</summary>
public sealed class LookAtSystem : Component;
