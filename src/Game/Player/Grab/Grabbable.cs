namespace Game;

/// <summary>Something that the magnet can take hold of.</summary>
public sealed class Grabbable : Pointable;
