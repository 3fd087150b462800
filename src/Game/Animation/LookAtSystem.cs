namespace Game;

/// <summary>Selects a character's look-at target.</summary>
public sealed class LookAtSystem : Component;
