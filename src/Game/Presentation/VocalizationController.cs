namespace Game;

/// <summary>A character's voice.</summary>
public sealed class VocalizationController : Component;
