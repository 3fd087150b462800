namespace Game;

/// <summary>The hand that she gives on a walk.</summary>
public sealed class HoldHandBone : Component;
