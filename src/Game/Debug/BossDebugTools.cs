namespace Game;

/// <summary>A developer's handle on a boss. In the released game it removes itself when it starts.</summary>
public abstract class BossDebugTool<TBoss> : Component where TBoss : BossBase
{
    public TBoss? Boss { get; init; }

    protected override void Start() => Destroy();
}

public sealed class BossBirdDebugTool : BossDebugTool<BossBird>;

public sealed class BossKirinDebugTool : BossDebugTool<BossKirin>;

public sealed class BossDragonDebugTool : BossDebugTool<BossDragon>;

public sealed class BossRivalDebugTool : BossDebugTool<BossRival>;

public sealed class BossGiantDebugTool : BossDebugTool<BossGiant>;

public sealed class BossGodDebugTool : BossDebugTool<BossGod>;

public sealed class BossTigerDebugTool : BossDebugTool<BossTiger>;
