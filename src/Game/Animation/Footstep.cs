namespace Game;

/// <summary>Plays a character's footstep sounds.</summary>
public sealed class Footstep : Component;
