namespace Game;

/// <summary>Marks a wall that one can look through, but not reach through.</summary>
public sealed class Lattice : Component
{
}
