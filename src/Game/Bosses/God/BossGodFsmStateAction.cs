namespace Game;

/// <summary>Base of the God's actions that take time.</summary>
public abstract class BossGodFsmStateAction : BossAction<BossGod>;
