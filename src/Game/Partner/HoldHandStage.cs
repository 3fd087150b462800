namespace Game;

/// <summary>A section that player and partner walk hand in hand.</summary>
public sealed class HoldHandStage : Component;
