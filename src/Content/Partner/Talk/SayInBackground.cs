namespace Content;

/// <summary>
/// Has the partner say a talk without interrupting what she does. If she can't speak, it keeps trying while the talk is still timely.
/// </summary>
public sealed class SayInBackground : FsmAction
{
    const float TimelySeconds = 3;

    [Names(Named.Talk)] public string TalkId = "";
    public float CooldownSeconds;
    public int Times = int.MaxValue;

    /// <summary>The terms for its subtitle.</summary>
    public ScreenText? Text;

    /// <summary>The name of the object that she looks at meanwhile.</summary>
    [Names(Named.Object)] public string? Subject;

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
        if (PartnerLines.SayInBackground(TalkId, Text, Subject))
        {
            _count++;
            _cooldownEnd = Clock.Now + CooldownSeconds;
            Finish();
        }
        else if (Clock.Now >= _deadline) Finish();
    }
}
