namespace Game;

public sealed class BossTigerCanFinishSwordCage : InstantBossAction<BossTiger>
{
    [Names(Named.Event)] public string? ReadyEvent, NotReadyEvent;

    protected override void Run() => Send(Boss.SwordCage is { IsActive: true, IsFinishable: true } ? ReadyEvent : NotReadyEvent);
}

public sealed class BossTigerIsActiveSwordCage : InstantBossAction<BossTiger>
{
    [Names(Named.Event)] public string? ActiveEvent, InactiveEvent;

    protected override void Run() => Send(Boss.SwordCage.IsActive ? ActiveEvent : InactiveEvent);
}

public sealed class BossTigerIsReadySwordFence : InstantBossAction<BossTiger>
{
    [Names(Named.Event)] public string? ReadyEvent, NotReadyEvent;

    protected override void Run() => Send(Boss.SwordFence.IsReady ? ReadyEvent : NotReadyEvent);
}

public sealed class BossTigerIsActiveThunder : InstantBossAction<BossTiger>
{
    [Names(Named.Event)] public string? ActiveEvent, InactiveEvent;

    protected override void Run() => Send(Boss.IsActiveThunder() ? ActiveEvent : InactiveEvent);
}

/// <summary>Lights the fence's next pattern.</summary>
public sealed class BossTigerChangeSwordFencePattern : InstantBossAction<BossTiger>
{
    protected override void Run()
    {
        if (Boss.SwordFence.IsReady) Boss.SwordFence.Activate(patternIndex: -1, activeTime: 0, forNotice: false);
        else FsmActionUtils.LogWarning(this, "電気柵剣の準備が出来ていません");
    }
}

public sealed class BossTigerReleaseSwordFence : InstantBossAction<BossTiger>
{
    protected override void Run()
    {
        if (Boss.SwordFence.IsReady) Boss.SwordFence.Release();
        else FsmActionUtils.LogWarning(this, "電気柵剣は既に解放済みです");
    }
}

public sealed class BossTigerGetCoolTime : InstantBossAction<BossTiger>
{
    public Var<float> StoreCoolTime;

    protected override void Run() => StoreCoolTime.Value = Boss.AICoolTime;
}

/// <summary>Draws the targets of a series of tackles, true for the player: first the nearer of the two, then by chance.</summary>
public sealed class BossTigerGetTackleTargets : InstantBossAction<BossTiger>
{
    public Var<bool[]> StorePlayerTargets;

    protected override void Run()
    {
        if (StorePlayerTargets.Value is not { Length: > 0 } targets)
        {
            FsmActionUtils.LogWarning(this, "配列のサイズが0です");
            return;
        }
        targets[0] = Boss.IsPlayerNearer;
        for (var i = 1; i < targets.Length; i++) targets[i] = Rng.Range(0, 100) < 50;
    }
}
