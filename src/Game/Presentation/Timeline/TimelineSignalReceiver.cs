namespace Game;

/// <summary>A flag that a sequence's signal sets and a state machine waits for.</summary>
public sealed class TimelineSignalReceiver : Component
{
    public bool SignalOn { get; set; }

    public void On() => SignalOn = true;
    public void Off() => SignalOn = false;
}
