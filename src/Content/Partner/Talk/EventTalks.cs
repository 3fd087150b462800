namespace Content;

/// <summary>What the partner says on an event. Of several talks for one event, she says those that are true.</summary>
/// <param name="When">Whether what she says is true. It has to hold for as long as the text is up.</param>
/// <param name="CooldownSeconds">She says it again only after this long.</param>
/// <param name="Times">How often she says it at most.</param>
public sealed record EventTalk(string Event, string TalkId, Func<bool> When, float CooldownSeconds = 20, int Times = int.MaxValue);

/// <summary>
/// A state machine that turns events into talks, for mobs, bosses and maps to send their hint events to:
/// <c>EventTalks.Build(o, new EventTalk("STUN", "VO_P0001_ShootNow", When: () => boss.IsStunning))</c>.
/// </summary>
public static class EventTalks
{
    public static StateMachine Build(SceneObject o, params EventTalk[] talks) => o.Add<StateMachine>(m =>
    {
        m.Title = "Talks";
        m.State("Quiet");
        foreach (var group in talks.GroupBy(talk => talk.Event))
        {
            m.State(group.Key, [.. group.Select(talk => new SayInBackground
            {
                TalkId = talk.TalkId,
                CooldownSeconds = talk.CooldownSeconds,
                Times = talk.Times,
                When = talk.When,
            })]).Then("Quiet");
            m.On(group.Key, group.Key);
        }
    });
}
