namespace Engine;

/// <summary>An action of a state. It lives as long as its state machine, so its fields persist between entries.</summary>
public abstract class FsmAction
{
    public StateMachine Machine { get; internal set; } = null!;
    public string StateName { get; internal set; } = "";
    public SceneObject Owner => Machine.Object;

    /// <summary>Reset on entry. Once all actions are finished, the state machine raises <see cref="StateMachine.Finished"/>.</summary>
    public bool IsFinished { get; internal set; }

    /// <summary>Whether it listens or repeats until the state is left. The state finishes with its other actions.</summary>
    public virtual bool NeverFinishes => false;

    internal bool IsEntered, IsAwake;

    /// <summary>Called once, before the first <see cref="Enter"/>.</summary>
    public virtual void Wake() { }
    public virtual void Enter() { }
    public virtual void Step() { }
    public virtual void PhysicsStep() { }
    public virtual void LateStep() { }

    /// <summary>Called however the state is left, provided that <see cref="Enter"/> was called.</summary>
    public virtual void Exit() { }

    public virtual void OnTrigger(ContactKind kind, Collider other) { }
    public virtual void OnCollision(ContactKind kind, Collision collision) { }

    protected void Finish()
    {
        if (IsEntered) IsFinished = true;
    }

    /// <summary>Marks this action as finished and sends the event, if there is one.</summary>
    protected void Finish(string? name, EventTarget? target = null)
    {
        Finish();
        Send(name, target);
    }

    /// <summary>Sends an event to this state machine, or to the target's. Returns false and sends nothing for an unset name.</summary>
    protected bool Send(string? name, EventTarget? target = null)
    {
        if (string.IsNullOrEmpty(name)) return false;
        if (target == null) Machine.Offer(name);
        else target.Value.Send(name);
        return true;
    }

    protected DelayedEvent SendLater(string? name, float seconds, EventTarget? target = null) => Machine.SendLater(name, seconds, target);
}

/// <summary>Runs once on entry and finishes.</summary>
public abstract class InstantAction : FsmAction
{
    public sealed override void Enter()
    {
        Run();
        Finish();
    }

    protected abstract void Run();
}

/// <summary>Runs on entry and, with <see cref="EveryFrame"/>, in every frame until the state is left.</summary>
public abstract class RepeatingAction : FsmAction
{
    public bool EveryFrame;

    public sealed override bool NeverFinishes => EveryFrame;

    public sealed override void Enter()
    {
        Run();
        if (!EveryFrame) Finish();
    }

    public sealed override void Step() => Run();

    protected abstract void Run();
}

/// <summary>Like <see cref="RepeatingAction"/>, but repeats in every physics step.</summary>
public abstract class RepeatingPhysicsAction : FsmAction
{
    public bool EveryFrame;

    public sealed override bool NeverFinishes => EveryFrame;

    public sealed override void Enter()
    {
        Run();
        if (!EveryFrame) Finish();
    }

    public sealed override void PhysicsStep() => Run();

    protected abstract void Run();

    /// <summary>Per-step impulses and distances are authored for 50 steps a second; this factor converts them.</summary>
    protected float StepScale => EveryFrame ? 50 * Clock.Step : 1;
}

/// <summary>Evaluates a condition and sends one of two events.</summary>
public abstract class TestAction : RepeatingAction
{
    [Names(Named.Event)] public string? YesEvent, NoEvent;

    protected abstract bool Test();
    protected override void Run() => Send(Test() ? YesEvent : NoEvent);
}

/// <summary>The recipients of an event: the state machines on an object, and optionally on its descendants.</summary>
public readonly record struct EventTarget(SceneObject? Object, bool Below = false)
{
    public void Send(string? name)
    {
        if (Object.Alive() is not { } it) return;
        if (Below)
            foreach (var machine in it.GetAll<StateMachine>(inactive: false)) machine.Offer(name);
        else
            for (var i = 0; i < it.Components.Count; i++) (it.Components[i] as StateMachine)?.Offer(name);
    }
}

/// <summary>A scheduled event, which can be cancelled until it is sent.</summary>
public sealed class DelayedEvent
{
    internal string? Name;
    internal float SecondsLeft;
    internal EventTarget? Target;

    public bool Sent { get; internal set; }
    internal bool IsCancelled { get; private set; }

    public void Cancel() => IsCancelled = true;
}
