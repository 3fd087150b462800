namespace Content;

/// <summary>What the partner says on an event.</summary>
/// <param name="CooldownSeconds">She says it again only after this long.</param>
/// <param name="Times">How often she says it at most.</param>
public sealed record Remark(string Event, string TalkId, float CooldownSeconds = 20, int Times = int.MaxValue);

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
            m.State(remark.Event, new MakeRemark { TalkId = remark.TalkId, CooldownSeconds = remark.CooldownSeconds, Times = remark.Times })
                .Then("Quiet");
            m.On(remark.Event, remark.Event);
        }
    });
}

/// <summary>
/// Has the partner make a remark in the background. If she can't speak, it keeps trying while the remark is still timely.
/// </summary>
public sealed class MakeRemark : FsmAction
{
    const float TimelySeconds = 3;

    [Names(Named.Talk)] public string TalkId = "";
    public float CooldownSeconds;
    public int Times = int.MaxValue;

    float _deadline, _cooldownEnd;
    int _count;

    public override void Enter()
    {
        _deadline = Clock.Now + TimelySeconds;
        if (_count >= Times || Clock.Now < _cooldownEnd) Finish();
        else Step();
    }

    public override void Step()
    {
        if (PartnerLines.Remark(TalkId))
        {
            _count++;
            _cooldownEnd = Clock.Now + CooldownSeconds;
            Finish();
        }
        else if (Clock.Now >= _deadline) Finish();
    }
}
