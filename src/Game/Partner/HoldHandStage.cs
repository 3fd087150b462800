namespace Game;

/// <summary>A way that player and partner walk hand in hand.</summary>
public sealed class HoldHandStage : Component;
