namespace Game;

/// <summary>Takes the player to its place when a hand calls it.</summary>
public sealed class WarpStone : Triggerable;
