namespace Game;

/// <summary>Tests whether a ride is requested or under way. Keeps testing until it has an event to send.</summary>
public sealed class CheckFettersActionDoing : FsmAction
{
    [Names(Named.Event)] public string? YesEvent, NoEvent;

    /// <summary>An event sent on entry doesn't finish the action.</summary>
    public bool EveryFrame;

    public override void Enter()
    {
        if (Test() && !EveryFrame) Finish();
    }

    public override void Step()
    {
        if (Test()) Finish();
    }

    bool Test() => Send(Partner.Instance.Fetters.IsFettersCommandExecuting ? YesEvent : NoEvent);
}

public sealed class SetFettersObstructionCheckerEnabled : InstantAction
{
    public Var<bool> Enable = true;

    protected override void Run()
    {
        if (Partner.IsExists) Partner.Instance.Fetters.SetObstructionCheckerEnabled(Enable.Value);
        else Log.Warning("Fettersが存在しない");
    }
}

/// <summary>Switches a body's use of the world's gravity.</summary>
public sealed class SetGravityEnable : InstantAction
{
    public Var<SceneObject?> Body;
    public bool Enable;

    protected override void Run() => Body.Value.Alive()?.Get<Body>()?.UseGravity = Enable;
}

/// <summary>Reads whether the partner stands at a panel's place.</summary>
public sealed class GetGimmickRetryableStatus : FsmAction
{
    public Var<SceneObject?> Target;
    public Var<bool> IsPartnerInPlace, IsPartnerReady;

    public override void Enter()
    {
        if (Target.Value.Alive()?.Get<PartnerGimmickRetryable>() is not { } panel)
        {
            FsmActionUtils.LogError(this, $"対象は PartnerGimmickRetryable ではない： {Target.Value?.Name}");
            return;
        }
        IsPartnerInPlace.Value = panel.IsPartnerInPlace;
        IsPartnerReady.Value = panel.IsPartnerReady;
        Finish();
    }
}

/// <summary>Lets the next short grab of the fetters repeat their place's dismount event instead of calling her onto them.</summary>
public sealed class SetPartnerActionRetryable : InstantAction
{
    protected override void Run() => Partner.Instance.Fetters.RequestDelayMount();
}
