namespace Game;

/// <summary>Tells the Rival a fact from another state machine. Without a Rival on the object it does nothing.</summary>
public abstract class BossRivalNotice : InstantAction
{
    public Var<SceneObject?> BossRivalObject;

    protected sealed override void Run()
    {
        if (BossRivalObject.Value.Alive()?.Get<BossRival>() is { } rival) Tell(rival);
    }

    protected abstract void Tell(BossRival rival);
}

public sealed class BossRivalActivateAI : BossRivalNotice
{
    public Var<bool> Activate;

    protected override void Tell(BossRival rival) => rival.IsAIActive = Activate.Value;
}

/// <summary>Reports the bow stage that the partner stands on or, without an object, that she stands on none.</summary>
public sealed class BossRivalNoticeBowStageActivation : BossRivalNotice
{
    public Var<SceneObject?> BowStageObject;

    protected override void Tell(BossRival rival) => rival.OnActiveBowStage(BowStageObject.Value.Alive()?.Get<BossRivalBowStage>());
}

/// <summary>Raised shields are counted, so every rise needs one matching fall.</summary>
public sealed class BossRivalNoticeShieldActivation : BossRivalNotice
{
    public bool IsActive;

    protected override void Tell(BossRival rival) => rival.OnActiveShield(IsActive);
}

/// <summary>Reports whether the player is working the launch pad, during which the Rival leaves the punch on it.</summary>
public sealed class BossRivalNoticeControlRocketPunch : BossRivalNotice
{
    public bool ControlFlag;

    protected override void Tell(BossRival rival) => rival.RocketPunchManager.SetRocketPunchControlling(ControlFlag);
}

/// <summary>Marks a bow stage as used, so that the next thunder breaks it.</summary>
public sealed class BossRivalSetBowStageInvoked : InstantAction
{
    public Var<SceneObject?> BowStageObject;

    protected override void Run() => BowStageObject.Value.Alive()?.Get<BossRivalBowStage>()?.IsInvoked = true;
}
