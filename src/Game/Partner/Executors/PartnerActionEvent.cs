namespace Game;

/// <summary>
/// Holds the queue while a scripted event controls her. An abort request only notifies the event, which is expected to leave event mode.
/// </summary>
public sealed class PartnerActionEvent : PartnerActionBase<PartnerCommandEvent>
{
    protected override void Begin() { }

    public override void Step()
    {
        if (Command.CancelEventClearFlag) Command.CancelEvent = null;
        if (Command is { CanCancel: true, CancelEvent: { } cancel } && HasAbortRequest())
        {
            Command.CancelEvent = null;
            cancel();
        }
        if (!Partner.IsActiveEventMode) FinishAction(Command, isSucceeded: true);
    }

    public override void Exit() => Command.CancelEvent = null;
}
