namespace Game;

/// <summary>A plain switch that any pointing hand sets off, whatever else that hand may do.</summary>
public sealed class Lever : Triggerable
{
}
