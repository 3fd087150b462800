namespace Game;

/// <summary>Sees the player say yes or no by moving the head.</summary>
public sealed class PlayerHeadGesture : Component;
