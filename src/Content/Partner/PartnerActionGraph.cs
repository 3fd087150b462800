namespace Content;

/// <summary>The partner's action state machine: an idle state, and one state with an executor for each kind of command.</summary>
static class PartnerActionGraph
{
    public static StateMachine Build(SceneObject o) => o.Add<StateMachine>(m =>
    {
        m.Title = "Actions";
        m.State(PartnerAI.IdleStateName);
        m.AddExecutor(PartnerCommandGeneric.GenericActionEventName, new PartnerActionGeneric());
        m.AddExecutor(PartnerCommandTransport.EventName, new PartnerActionTransport());
        m.AddExecutor(PartnerCommandMount.EventName, new PartnerActionMount());
        m.AddExecutor(PartnerCommandAbsorption.EventName, new PartnerActionAbsorption());
    });

    /// <summary>Binds an executor to the event of its commands.</summary>
    public static void AddExecutor(this StateMachine actions, string commandEvent, PartnerActionBase executor)
    {
        actions.State(commandEvent, executor).Then(PartnerAI.IdleStateName);
        actions.On(commandEvent, commandEvent);
    }
}
