namespace Game;

/// <summary>Base of state machine actions that test a condition on one or both hands. Finishes when it sends an event.</summary>
public abstract class HandConditionAction : FsmAction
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

    /// <summary>Sends the event for the result. If that event is unset, the action keeps running.</summary>
    protected void Evaluate()
    {
        var name = NoEvent;
        foreach (var hand in _hands)
            if (Test(hand)) name = YesEvent;
        if (!string.IsNullOrEmpty(name)) Finish(name);
    }
}

/// <summary>A hand test that is repeated at an interval.</summary>
public abstract class HandPollAction : HandConditionAction
{
    public Var<float> Interval = 1;

    float _secondsToNextPoll;

    public override void Enter()
    {
        base.Enter();
        if (!IsFinished) Poll();
    }

    public override void Step()
    {
        if (_secondsToNextPoll > 0) _secondsToNextPoll -= Clock.Delta;
        else Poll();
    }

    void Poll()
    {
        _secondsToNextPoll = Interval.Value;
        Evaluate();
    }
}

/// <summary>Tests whether a hand holds its device.</summary>
public sealed class IsHoldingDevice : HandPollAction
{
    protected override bool Test(HandDevice hand) => hand.IsHoldingDevice;
}
