namespace Game;

/// <summary>A simple switch that any pointing hand can activate, regardless of its function mask.</summary>
public sealed class Lever : Triggerable
{
}
