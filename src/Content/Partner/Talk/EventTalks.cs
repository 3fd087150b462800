namespace Content;

/// <summary>What the partner says on an event.</summary>
/// <param name="CooldownSeconds">She says it again only after this long.</param>
/// <param name="Times">How often she says it at most.</param>
/// <param name="When">Has to hold while the text is up.</param>
public sealed record EventTalk(
    string Event, string TalkId, float CooldownSeconds = 20, int Times = int.MaxValue, Func<bool>? When = null);

/// <summary>
/// A state machine that turns events into talks, for mobs, bosses and maps to send their hint events to:
/// <c>EventTalks.Build(o, new EventTalk("STUN", "VO_P0001_ShootNow"), new EventTalk("DEATH", "VO_P0001_Praise", Times: 1))</c>.
/// </summary>
public static class EventTalks
{
    public static StateMachine Build(SceneObject o, params EventTalk[] talks) => o.Add<StateMachine>(m =>
    {
        m.Title = "Talks";
        m.State("Quiet");
        foreach (var talk in talks)
        {
            m.State(talk.Event, new SayInBackground
            {
                TalkId = talk.TalkId,
                CooldownSeconds = talk.CooldownSeconds,
                Times = talk.Times,
                Text = talk.When != null ? PartnerLines.Advice(talk.When) : null,
            }).Then("Quiet");
            m.On(talk.Event, talk.Event);
        }
    });
}
