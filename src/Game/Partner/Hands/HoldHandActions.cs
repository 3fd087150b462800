namespace Game;

public sealed class HoldHandStageActivate : InstantAction
{
    public Var<SceneObject?> HoldHandStageObject;
    public Var<bool> ActiveFlag = true;

    protected override void Run()
    {
        if (HoldHandStageObject.Value.Alive()?.Get<HoldHandStage>() is not { } stage) Log.Error("HoldHandStageオブジェクトが見つかりません");
        else if (stage.IsStandActive == ActiveFlag.Value) Log.Info($"HoldHandStageが既に{(ActiveFlag.Value ? "有効" : "無効")}になっている");
        else stage.Activate(ActiveFlag.Value);
    }
}

/// <summary>From now on she declines the player's hand at this stage.</summary>
public sealed class ForbidHoldHand : InstantAction
{
    public Var<SceneObject?> HoldHandStageObject;

    protected override void Run() => HoldHandStageObject.Value.Alive()?.Get<HoldHandStage>()?.ForbidHoldHand();
}

/// <summary>Tests whether the player holds the partner's hand. It finishes as soon as it has sent an event.</summary>
public sealed class IsHoldingHand : FsmAction
{
    [Names(Named.Event)] public string? YesEvent, NoEvent;
    public bool EveryFrame;

    public override void Enter()
    {
        Step();
        if (!EveryFrame) Finish();
    }

    public override void Step()
    {
        if (Send(Player.Instance.IsHoldingHand() ? YesEvent : NoEvent)) Finish();
    }
}
