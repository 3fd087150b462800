namespace Engine;

/// <summary>Finishes after some seconds of game time, at the earliest in the next frame.</summary>
public sealed class WaitTime : FsmAction
{
    public Var<float> Seconds = 1;
    [Names(Named.Event)] public string? FinishEvent;

    float _secondsLeft;

    public override void Enter() => _secondsLeft = Seconds.Value;

    public override void Step()
    {
        if ((_secondsLeft -= Clock.Delta) <= 1e-5f) Finish(FinishEvent);
    }
}

/// <summary>Sends an event to this or another state machine, optionally after a delay.</summary>
public sealed class SendEvent : InstantAction
{
    [Names(Named.Event)] public string? Event;
    public EventTarget? Target;
    public Var<float> Delay;

    protected override void Run()
    {
        if (Delay.Value > 0) SendLater(Event, Delay.Value, Target);
        else Send(Event, Target);
    }
}

/// <summary>Invokes a delegate.</summary>
public sealed class Call(Action what) : InstantAction
{
    protected override void Run() => what();
}

/// <summary>Assigns a value or another variable to a variable.</summary>
public sealed class SetValue<T> : RepeatingAction
{
    public Var<T> Variable, Value;

    protected override void Run() => Variable.Value = Value.Value;
}

/// <summary>Adds to or subtracts from a variable.</summary>
public sealed class Add<T> : RepeatingAction where T : INumber<T>
{
    public Var<T> Variable, Amount;
    public bool Subtract;

    protected override void Run() => Variable.Value += Subtract ? -Amount.Value : Amount.Value;
}

/// <summary>Tests two values for equality.</summary>
public sealed class IsEqual<T> : TestAction
{
    public Var<T> Value, To;

    protected override bool Test() => EqualityComparer<T>.Default.Equals(Value.Value, To.Value);
}

/// <summary>Compares two numbers and sends the event for less, equal or greater.</summary>
public sealed class Compare<T> : RepeatingAction where T : INumber<T>
{
    public Var<T> Value, To;
    [Names(Named.Event)] public string? LessEvent, EqualEvent, GreaterEvent;

    protected override void Run() => Send(Value.Value < To.Value ? LessEvent : Value.Value > To.Value ? GreaterEvent : EqualEvent);
}

/// <summary>
/// Iterates over an array, one element each time the state is entered: <c>Next –NEXT→ Work –FINISHED→ Next</c>.
/// After the last element it sends <see cref="EndEvent"/> and rewinds.
/// </summary>
public sealed class NextOfArray<T> : InstantAction
{
    public Var<T[]> Array;
    public Var<T> Item;
    public Var<int> Index;
    [Names(Named.Event)] public string? NextEvent, EndEvent;

    int _next, _run;

    protected override void Run()
    {
        if (_run != Machine.StartCount)
        {
            _next = 0;
            _run = Machine.StartCount;
        }
        if (_next >= Array.Value.Length)
        {
            _next = 0;
            Send(EndEvent);
            return;
        }
        Item.Value = Array.Value[_next];
        Index.Value = _next++;
        Send(NextEvent);
    }
}
