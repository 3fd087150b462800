namespace Content;

/// <summary>Gives the partner her executors for talking, asking, pointing and scripted events, and her arrows.</summary>
static class PartnerTalkSetup
{
    public static void Add(Partner partner, StateMachine actions)
    {
        actions.AddExecutor(PartnerCommandTalk.EventName, new PartnerActionTalk());
        actions.AddExecutor(PartnerCommandDialog.EventName, new PartnerActionDialog());
        actions.AddExecutor(PartnerCommandAim.EventName, new PartnerActionAim());
        actions.AddExecutor(PartnerCommandEvent.EventName, new PartnerActionEvent());
        partner._PartnerArrowManager = BowModel.AddArrows(partner.Object);
    }
}
