namespace Game;

/// <summary>Marks the bone of the hand that the partner offers for walking.</summary>
public sealed class HoldHandBone : Component;
