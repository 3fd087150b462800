namespace Game;

/// <summary>Lets a character's steps be heard.</summary>
public sealed class Footstep : Component;
