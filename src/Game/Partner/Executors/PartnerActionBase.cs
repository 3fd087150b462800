namespace Game;

/// <summary>Base of the executors: the actions of the partner's action state machine, each carrying out one kind of command.</summary>
public abstract class PartnerActionBase : FsmAction
{
    protected Partner Partner { get; private set; } = null!;
    protected PartnerAI AI { get; private set; } = null!;
    protected Fetters Fetters => Partner.Fetters;
    protected static Transform? PlayerLookPoint => ReferenceResolver.GetLookTransform(ReferenceResolver.Type.Player);

    public override void Wake()
    {
        Partner = Owner.Get<Partner>()!;
        AI = Owner.Get<PartnerAI>()!;
    }

    protected bool HasAbortRequest() => AI.RequestAbort;

    /// <summary>Reports to the queue, which starts the next command at once. This state is left when the current call returns.</summary>
    protected void FinishAction(PartnerCommand command, bool isSucceeded)
    {
        AI.FinishAction(command, isSucceeded);
        Finish();
    }

    protected void AbortAction(PartnerCommand command) => FinishAction(command, false);
}

/// <summary>An executor that takes the queue's current command on entry.</summary>
public abstract class PartnerActionBase<TCommand> : PartnerActionBase where TCommand : PartnerCommand
{
    protected TCommand Command { get; private set; } = null!;

    public sealed override void Enter()
    {
        Command = AI.CurrentCommand as TCommand ?? throw new InvalidOperationException("コマンドが実行されていません");
        Begin();
    }

    /// <summary>Called on entry, once <see cref="Command"/> is set.</summary>
    protected abstract void Begin();
}
