namespace Game;

/// <summary>Asks the player's hands, or one of them, a question. It is over when an event was sent for the answer.</summary>
public abstract class HandTestAction : FsmAction
{
    public bool IsSpecificHand;
    public Const.LeftOrRight Hand;
    [Names(Named.Event)] public string? YesEvent, NoEvent;

    HandDevice[] _hands = [];

    public override void Enter()
    {
        if (!Player.IsExists) Finish(NoEvent);
        else _hands = IsSpecificHand ? [Player.Instance.Hands[(int)Hand]] : Player.Instance.Hands;
    }

    protected abstract bool Test(HandDevice hand);

    /// <summary>An answer without an event leaves the question open.</summary>
    protected void Ask()
    {
        var name = NoEvent;
        foreach (var hand in _hands)
            if (Test(hand)) name = YesEvent;
        if (!string.IsNullOrEmpty(name)) Finish(name);
    }
}

/// <summary>The same again and again, with a pause in between.</summary>
public abstract class HandPollAction : HandTestAction
{
    public Var<float> Interval = 1;

    float _left;

    public override void Enter()
    {
        base.Enter();
        if (!IsFinished) Poll();
    }

    public override void Step()
    {
        if (_left > 0) _left -= Clock.Delta;
        else Poll();
    }

    void Poll()
    {
        _left = Interval.Value;
        Ask();
    }
}

/// <summary>Whether a hand holds its device.</summary>
public sealed class IsHoldingDevice : HandPollAction
{
    protected override bool Test(HandDevice hand) => hand.IsHoldingDevice;
}
