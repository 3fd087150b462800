namespace Game;

/// <summary>Enables the boss's state machine and lets the boss look up its bullets. Runs in a state machine of the map.</summary>
public sealed class BossRunEnterMapProcess : InstantAction
{
    public Var<SceneObject?> Boss;

    protected override void Run() => Boss.Value!.Get<BossBase>()!.RunEnterMapProcess();
}

/// <summary>Marks the entrance as playing, and optionally waits for its end.</summary>
public sealed class BossEntryAction : FsmAction
{
    public BossBase Boss = null!;
    public bool WaitEntryProcess;

    public override void Enter()
    {
        Boss.RunEntryProcess();
        if (!WaitEntryProcess) Finish();
    }

    public override void Step()
    {
        if (!Boss.IsPlayingAppearEvent) Finish();
    }
}

public sealed class BossWaitEntryAction : FsmAction
{
    public BossBase Boss = null!;

    public override void Step()
    {
        if (!Boss.IsPlayingAppearEvent) Finish();
    }
}

/// <summary>Tells the boss that its entrance is over. Only the first entry has an effect.</summary>
public sealed class BossOnAppearEventFinished : InstantAction
{
    public Var<SceneObject?> Boss;
    public Var<bool> IsSkipped = false;

    bool _hasRun;

    protected override void Run()
    {
        if (_hasRun) return;
        _hasRun = true;
        Boss.Value!.Get<BossBase>()!.OnAppearEventFinished(IsSkipped.Value);
    }
}

public sealed class BossStartBattle : InstantAction
{
    public BossBase Boss = null!;

    protected override void Run() => Boss.StartBattle();
}

/// <summary>Starts the death cut-scene.</summary>
public sealed class BossDeadAction : InstantAction
{
    public BossBase Boss = null!;

    protected override void Run() => Boss.RunDeadProcess();
}

/// <summary>A hook for development builds; it has no effect in the game.</summary>
public sealed class BossDebugKill : InstantAction
{
    public BossBase Boss = null!;

    protected override void Run() { }
}

public sealed class BossGetRemainHP : InstantAction
{
    public BossBase Boss = null!;
    public Var<int> StoreBossRemainHP;

    public void SetRemainHitPoint(int remainHP) => StoreBossRemainHP.Value = remainHP;

    protected override void Run() => SetRemainHitPoint(Boss.GetCurrentHP());
}

public sealed class BossGetActionName : InstantAction
{
    public BossBase Boss = null!;
    public Var<string> StoreActionName;

    protected override void Run()
    {
        if (!StoreActionName.IsNone) StoreActionName.Value = Boss.CurrentActionName;
    }
}

/// <summary>Stores the object that carries the boss's animator.</summary>
public sealed class BossGetAnimator : InstantAction
{
    public Var<SceneObject?> Boss, BossAnimator;

    protected override void Run() => BossAnimator.Value = Boss.Value!.Get<BossBase>()!.Animator.Object;
}

/// <summary>Lets a hint that was already given be given again.</summary>
public sealed class ResetBossFlavorListener : InstantAction
{
    public OwnerOr TargetBossFlavorListener;
    public BossFlavorListener.ResetTarget ResetTargets;

    protected override void Run() => TargetBossFlavorListener.Of(this)?.Get<BossFlavorListener>()?.Reset(ResetTargets);
}
