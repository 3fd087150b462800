namespace Engine;

/// <summary>One thing that a state does. It lives as long as its machine and keeps its fields between visits.</summary>
public abstract class FsmAction
{
    public StateMachine Machine { get; internal set; } = null!;
    public string StateName { get; internal set; } = "";
    public SceneObject Owner => Machine.Object;

    /// <summary>Its work in this visit to the state is done. When all are, the machine raises <see cref="StateMachine.Finished"/>.</summary>
    public bool IsFinished { get; internal set; }

    internal bool IsEntered;

    public virtual void Enter() { }
    public virtual void Step() { }
    public virtual void PhysicsStep() { }
    public virtual void LateStep() { }

    /// <summary>On every way out of the state, if it was entered.</summary>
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

    /// <summary>An event to the own machine, or to those of a target. An unset name sends nothing.</summary>
    protected bool Send(string? name, EventTarget? target = null)
    {
        if (string.IsNullOrEmpty(name)) return false;
        if (target == null) Machine.Send(name);
        else target.Value.Send(name);
        return true;
    }

    protected DelayedEvent SendLater(string? name, float seconds, EventTarget? target = null) => Machine.SendLater(name, seconds, target);
}

/// <summary>Does one thing on entry and is finished.</summary>
public abstract class InstantAction : FsmAction
{
    public sealed override void Enter()
    {
        Run();
        Finish();
    }

    protected abstract void Run();
}

/// <summary>Does its work on entry and, if asked, again every frame until the state is left.</summary>
public abstract class RepeatingAction : FsmAction
{
    public bool EveryFrame;

    public sealed override void Enter()
    {
        Run();
        if (!EveryFrame) Finish();
    }

    public sealed override void Step() => Run();

    protected abstract void Run();
}

/// <summary>The same for what moves bodies: again in every physics step.</summary>
public abstract class RepeatingPhysicsAction : FsmAction
{
    public bool EveryFrame;

    public sealed override void Enter()
    {
        Run();
        if (!EveryFrame) Finish();
    }

    public sealed override void PhysicsStep() => Run();

    protected abstract void Run();

    /// <summary>Graphs give what is done in every step, a push or a way, for fifty steps a second.</summary>
    protected float Share => EveryFrame ? 50 * Clock.Step : 1;
}

/// <summary>Asks a question and sends one of two events.</summary>
public abstract class TestAction : RepeatingAction
{
    [Names(Named.Event)] public string? YesEvent, NoEvent;

    protected abstract bool Test();
    protected override void Run() => Send(Test() ? YesEvent : NoEvent);
}

/// <summary>Whose machines an event reaches.</summary>
public readonly record struct EventTarget(SceneObject? Object, bool Below = false)
{
    public void Send(string? name)
    {
        if (Object.Alive() is not { } it) return;
        if (Below)
            foreach (var machine in it.GetAll<StateMachine>(inactive: false)) machine.Send(name);
        else
            for (var i = 0; i < it.Components.Count; i++) (it.Components[i] as StateMachine)?.Send(name);
    }
}

/// <summary>An event on its way.</summary>
public sealed class DelayedEvent
{
    internal string? Name;
    internal float Left;
    internal EventTarget? Target;

    public bool Sent { get; internal set; }
    internal bool IsCancelled { get; private set; }

    public void Cancel() => IsCancelled = true;
}
