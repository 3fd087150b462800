namespace Content;

/// <summary>What the partner says on an event.</summary>
/// <param name="CooldownSeconds">She says it again only after this long.</param>
/// <param name="Times">How often she says it at most.</param>
/// <param name="When">Has to hold while the text is up.</param>
public sealed record Remark(
    string Event, string TalkId, float CooldownSeconds = 20, int Times = int.MaxValue, Func<bool>? When = null);

/// <summary>
/// A state machine that turns events into remarks, for mobs, bosses and maps to send their hint events to:
/// <c>RemarkTable.Build(o, new Remark("STUN", "VO_P0001_ShootNow"), new Remark("DEATH", "VO_P0001_Praise", Times: 1))</c>.
/// </summary>
public static class RemarkTable
{
    public static StateMachine Build(SceneObject o, params Remark[] remarks) => o.Add<StateMachine>(m =>
    {
        m.Title = "Remarks";
        m.State("Quiet");
        foreach (var remark in remarks)
        {
            m.State(remark.Event, new MakeRemark
            {
                TalkId = remark.TalkId,
                CooldownSeconds = remark.CooldownSeconds,
                Times = remark.Times,
                Text = remark.When != null ? PartnerLines.Advice(remark.When) : null,
            }).Then("Quiet");
            m.On(remark.Event, remark.Event);
        }
    });
}
