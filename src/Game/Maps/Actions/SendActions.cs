/*
 * Sends events to other state machines or picks a random one for its own, both with an optional
 * delay. Enter resolves the targets or draws the event, then sends at once or queues a
 * DelayedEvent; Step waits for the queued event before finishing. With EveryFrame, Step does the
 * sending itself.
 */
namespace Game;

/// <summary>Sends an event to all state machines on several objects and their descendants: at once, delayed, or every frame.</summary>
public sealed class AdvancedSendEvent : FsmAction
{
    /// <summary>Shorter delays count as zero.</summary>
    public const float DelayMinValue = 0.001f;

    public Var<SceneObject?[]> EventTargets;
    [Names(Named.OthersEvent)] public string? SendEvent;
    public Var<float> Delay;
    public bool EveryFrame;

    readonly List<EventTarget> _targets = [];
    DelayedEvent? _last;
    float _elapsed;

    public override bool NeverFinishes => EveryFrame;

    public override void Enter()
    {
        _targets.Clear();
        foreach (var target in EventTargets.Value ?? [])
        {
            FsmActionUtils.Assert(target != null, this, "Event対象がnull");
            if (FsmActionUtils.CreateFsmEventTarget(target) is { } it) _targets.Add(it);
        }
        _elapsed = 0;
        _last = null;
        if (Delay.Value < DelayMinValue) SendToAll();
        else if (!EveryFrame)
            foreach (var target in _targets) _last = SendLater(SendEvent, Delay.Value, target);
        // All queued events share one delay, so the last stands for the whole group. It is null
        // after an immediate send or without targets, and then nothing is left to wait for.
        if (!EveryFrame && _last == null) Finish();
    }

    public override void Step()
    {
        // Not reset after sending: with EveryFrame and a delay of 0.5, events go out in every step
        // from 0.5 seconds on.
        _elapsed += Clock.Delta;
        if (!EveryFrame)
        {
            if (_last!.Sent) Finish();
        }
        else if (Delay.Value < DelayMinValue || _elapsed >= Delay.Value - 1e-5f) SendToAll();
    }

    void SendToAll()
    {
        foreach (var target in _targets) Send(SendEvent, target);
    }
}

/// <summary>Sends one of several events, picked at random by weight.</summary>
public sealed class AdvancedSendRandomEvent : FsmAction
{
    [Names(Named.Event)] public string?[] Events = [];

    /// <summary>One for each event.</summary>
    public float[] Weights = [1, 1, 1];
    public Var<float> Delay;

    DelayedEvent? _delayed;

    public override void Enter()
    {
        _delayed = null;
        // Surplus weights are cut off: three weights with two events draw from the first two. A
        // negative index finishes without an event.
        var index = Rng.Weighted(Weights.AsSpan(0, Math.Min(Weights.Length, Events.Length)));
        if (index >= 0 && Delay.Value >= AdvancedSendEvent.DelayMinValue) _delayed = SendLater(Events[index], Delay.Value);
        else Finish(index < 0 ? null : Events[index]);
    }

    public override void Step()
    {
        if (_delayed!.Sent) Finish();
    }
}
