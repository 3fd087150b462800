namespace Content;

/// <summary>The partner's action state machine: an idle state, and one state with an executor for each kind of command.</summary>
static class PartnerActionGraph
{
    /// <param name="heldHand">The hand that she offers to the player.</param>
    public static StateMachine Build(SceneObject o, HandFollower heldHand) => o.Add<StateMachine>(m =>
    {
        (string Event, PartnerActionBase Executor)[] executors =
        [
            (PartnerCommandGeneric.GenericActionEventName, new PartnerActionGeneric()),
            (PartnerCommandTransport.EventName, new PartnerActionTransport()),
            (PartnerCommandMount.EventName, new PartnerActionMount()),
            (PartnerCommandAbsorption.EventName, new PartnerActionAbsorption()),
            (PartnerCommandTalk.EventName, new PartnerActionTalk()),
            (PartnerCommandDialog.EventName, new PartnerActionDialog()),
            (PartnerCommandAim.EventName, new PartnerActionAim()),
            (PartnerCommandEvent.EventName, new PartnerActionEvent()),
            (PartnerCommandHoldHand.EventName, new PartnerActionHoldHand { Hand = heldHand }),
            (PartnerCommandCureTurn.EventName, new PartnerActionCureTurn()),
            (PartnerCommandThreat.EventName, new PartnerActionThreat()),
        ];
        m.Title = "Actions";
        m.State(PartnerAI.IdleStateName);
        foreach (var (commandEvent, executor) in executors)
        {
            m.State(commandEvent, executor).Then(PartnerAI.IdleStateName);
            m.On(commandEvent, commandEvent);
        }
    });
}
