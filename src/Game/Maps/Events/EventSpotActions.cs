namespace Game;

/// <summary>Starts an event, or restarts it after a delay.</summary>
public sealed class EventSpotStartEvent : FsmAction
{
    public EventSpot EventSpot = null!;
    public Var<bool> RestartFlag = false;
    public Var<float> RestartWaitTime = 5;

    float _remainingSeconds;

    public override void Enter()
    {
        _remainingSeconds = RestartWaitTime.Value;
        if (RestartFlag.Value) return;
        if (EventSpot.IsRunning) FsmActionUtils.LogWarning(this, "イベントが既に起動しています");
        else EventSpot.StartEvent(restart: false);
        Finish();
    }

    public override void Step()
    {
        _remainingSeconds -= Clock.Delta;
        if (_remainingSeconds > 0) return;
        EventSpot.EndEvent(restart: true);
        EventSpot.StartEvent(restart: true);
        Finish();
    }
}

public sealed class EventSpotEndEvent : InstantAction
{
    public EventSpot EventSpot = null!;

    protected override void Run()
    {
        if (EventSpot.IsRunning) EventSpot.EndEvent(restart: false);
        else FsmActionUtils.LogWarning(this, "イベントが起動していません");
    }
}

public sealed class EventSpotSetActive : InstantAction
{
    public EventSpot EventSpot = null!;
    public bool IsActive = true;

    protected override void Run() => EventSpot.SetActive(IsActive);
}

/// <summary>
/// Allows or forbids skipping; every event start allows it again. The skip button also holds the magnet, so events that allow the magnet
/// should forbid skipping first.
/// </summary>
public sealed class EventSpotSetCanSkip : InstantAction
{
    public Var<bool> CanSkip = true;

    protected override void Run()
    {
        if (Map.Current?.EventSpotManager is { } spots) spots.CanSkipEventWithLongPress = CanSkip.Value;
    }
}

public sealed class EventSpotSetPlayerActionMask : InstantAction
{
    public EventSpot EventSpot = null!;
    public EventSpot.PlayerActions PlayerActionMask;

    protected override void Run()
    {
        if (EventSpot.IsRunning) EventSpot.SetPlayerActionMask(PlayerActionMask);
        else FsmActionUtils.LogWarning(this, "イベントが起動していません");
    }
}

public sealed class EventSpotIsRunning : TestAction
{
    public EventSpot EventSpot = null!;

    protected override bool Test() => EventSpot.IsRunning;
}

public sealed class EventSpotIsStarted : TestAction
{
    public EventSpot EventSpot = null!;

    protected override bool Test() => EventSpot.IsStarted;
}
