namespace Content;

/// <summary>
/// Has the partner say a talk without interrupting what she does. If she can't speak, it keeps trying while the talk is still timely.
/// </summary>
public sealed class SayInBackground : FsmAction
{
    [Names(Named.Talk)] public string TalkId = "";

    /// <summary>How long she doesn't repeat the talk, whatever else made her say it.</summary>
    public float CooldownSeconds;

    public int Times = int.MaxValue;

    /// <summary>How long she tries to get a word in while she is busy with other talks.</summary>
    public float PatienceSeconds = 3;

    /// <summary>Whether what she says is true. It has to hold for as long as the text is up.</summary>
    public required Func<bool> When;

    public ScreenText.Urgency Level;

    /// <summary>The name of the object that she looks at meanwhile.</summary>
    [Names(Named.Object)] public string? Subject;

    ScreenText? _text;
    float _deadline;
    int _count;

    public override void Enter()
    {
        _deadline = Clock.Now + PatienceSeconds;
        Step();
    }

    public override void Step()
    {
        if (_count >= Times || PartnerLines.HasSaid(TalkId, CooldownSeconds)) Finish();
        else if (PartnerLines.SayInBackground(TalkId, _text ??= PartnerLines.Advice(When) with { Level = Level }, Subject))
        {
            _count++;
            Finish();
        }
        else if (Clock.Now >= _deadline) Finish();
    }
}
