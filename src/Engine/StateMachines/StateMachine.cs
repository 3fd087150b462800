namespace Engine;

/// <summary>
/// A finite state machine: <c>m.State("Shut", new Wait…).On("ACTIVATE", "Open")</c>. The first state is the start state.
/// Disabling and enabling it restarts it; its variables keep their values.
/// </summary>
[Runs(In = Phase.StateMachines, Late = LateOrder.StateMachines)]
public sealed class StateMachine : Component
{
    /// <summary>Raised automatically when the active state is finished.</summary>
    public const string Finished = "FINISHED";

    const int MaxTransitionsPerStep = 200;

    readonly List<FsmState> _states = [];
    readonly Dictionary<string, string?> _globalTransitions = [];
    readonly Queue<string> _events = new();
    readonly List<DelayedEvent> _delayed = [];
    FsmState? _active, _forced;
    bool _started;
    int _callDepth, _entryId, _transitionCount;

    public string Title = "";
    public Variables Variables { get; } = new();
    public string? ActiveState => _active?.Name;
    public IReadOnlyList<FsmState> States => _states;

    /// <summary>Transitions that apply in every state.</summary>
    public IReadOnlyDictionary<string, string?> GlobalTransitions => _globalTransitions;

    /// <summary>How many times it has started from its first state.</summary>
    public int StartCount { get; private set; }

    /// <summary>The most recent collision of this object.</summary>
    public Collision? LastCollision { get; private set; }

    public FsmState State(string name, params FsmAction[] actions)
    {
        var state = new FsmState(name, actions);
        foreach (var action in actions)
        {
            action.Machine = this;
            action.StateName = name;
        }
        _states.Add(state);
        return state;
    }

    /// <summary>Adds a global transition. One that targets the active state re-enters it.</summary>
    public StateMachine On(string name, string? state)
    {
        _globalTransitions[name] = state;
        return this;
    }

    public Variable<T> Var<T>(string name, T value = default!, bool exposed = false) => Variables.Of(name, value, exposed);

    /// <summary>
    /// Takes the event's transition at once. The event is queued while an action is running or the first state
    /// has not been entered yet, and dropped while the state machine is disabled. An event that no state knows is an error.
    /// </summary>
    public void Send(string? name)
    {
        if (!string.IsNullOrEmpty(name) && IsActiveAndEnabled && !Handles(name)) Log.Error($"{this} knows no event \"{name}\".");
        Offer(name);
    }

    /// <summary>Like <see cref="Send"/>, for a state machine that needn't know the event.</summary>
    public void Offer(string? name)
    {
        if (string.IsNullOrEmpty(name) || !IsActiveAndEnabled) return;
        _events.Enqueue(name);
        HandleEvents();
    }

    /// <summary>Whether any of its states has a transition for the event.</summary>
    public bool Handles(string name)
    {
        if (_globalTransitions.ContainsKey(name)) return true;
        foreach (var state in _states)
            if (state.Transitions.ContainsKey(name)) return true;
        return false;
    }

    public DelayedEvent SendLater(string? name, float seconds, EventTarget? target = null)
    {
        var delayed = new DelayedEvent { Name = name, SecondsLeft = seconds, Target = target };
        _delayed.Add(delayed);
        return delayed;
    }

    /// <summary>Forces a state by name and discards queued events.</summary>
    public void SetState(string name)
    {
        if (!IsActiveAndEnabled) return;
        if (Find(name) is not { } state)
        {
            Log.Error($"{this} has no state \"{name}\".");
            return;
        }
        _events.Clear();
        _forced = state;
        HandleEvents();
    }

    public override string ToString() => Title == "" ? base.ToString() : $"{Object.Path}:{Title}";

    protected override void Step()
    {
        _transitionCount = 0;
        if (!_started)
        {
            _started = true;
            StartCount++;
            _forced ??= _states.FirstOrDefault();
            // Events sent before the start wait until all actions of the first state have been entered.
            string[] early = [.. _events];
            _events.Clear();
            HandleEvents();
            foreach (var name in early) Offer(name);
        }
        else
        {
            SendDelayed();
            ForEachAction(0, static (a, _) => a.Step());
        }
        while (_active is { IsFinished: true } && _events.Count == 0 && _callDepth == 0)
        {
            var before = _entryId;
            _events.Enqueue(Finished);
            HandleEvents();
            if (_entryId == before) break;
        }
    }

    protected override void PhysicsStep() => ForEachAction(0, static (a, _) => a.PhysicsStep());
    protected override void LateStep() => ForEachAction(0, static (a, _) => a.LateStep());

    protected override void OnDisable()
    {
        Leave();
        _started = false;
        _forced = null;
        _events.Clear();
        _delayed.Clear();
    }

    protected override void OnTriggerEnter(Collider other) => Contact(ContactKind.Enter, other);
    protected override void OnTriggerStay(Collider other) => Contact(ContactKind.Stay, other);
    protected override void OnTriggerExit(Collider other) => Contact(ContactKind.Exit, other);
    protected override void OnCollisionEnter(Collision collision) => Contact(ContactKind.Enter, collision);
    protected override void OnCollisionStay(Collision collision) => Contact(ContactKind.Stay, collision);
    protected override void OnCollisionExit(Collision collision) => Contact(ContactKind.Exit, collision);

    void Contact(ContactKind kind, Collider other)
    {
        if (_started) ForEachAction((kind, other), static (a, c) => a.OnTrigger(c.kind, c.other));
    }

    void Contact(ContactKind kind, Collision collision)
    {
        LastCollision = collision;
        if (_started) ForEachAction((kind, collision), static (a, c) => a.OnCollision(c.kind, c.collision));
    }

    /// <summary>Calls the active state's unfinished actions and handles queued events after each one.</summary>
    void ForEachAction<T>(T with, Action<FsmAction, T> call)
    {
        if (_active is not { } state) return;
        var entryId = _entryId;
        foreach (var action in state.Actions)
        {
            if (action.IsFinished || !action.IsEntered) continue;
            Call(action, with, call);
            HandleEvents();
            if (entryId != _entryId) return;
        }
    }

    void Enter(FsmState state)
    {
        if (++_transitionCount > MaxTransitionsPerStep)
        {
            Log.Error($"{this} is in an infinite transition loop at \"{state.Name}\".");
            _events.Clear();
            return;
        }
        Leave();
        // An Exit callback may have disabled the state machine.
        if (!_started) return;
        _active = state;
        var entryId = _entryId;
        foreach (var action in state.Actions)
        {
            action.IsFinished = false;
            action.IsEntered = true;
            if (!action.IsAwake) Call(action, 0, static (a, _) => a.Wake());
            action.IsAwake = true;
            Call(action, 0, static (a, _) => a.Enter());
            if (entryId == _entryId) HandleEvents();
            if (entryId != _entryId) return;
        }
    }

    void Leave()
    {
        _entryId++;
        if (_active is not { } state) return;
        _active = null;
        foreach (var action in state.Actions)
        {
            if (!action.IsEntered) continue;
            action.IsEntered = false;
            Call(action, 0, static (a, _) => a.Exit());
        }
    }

    void Call<T>(FsmAction action, T with, Action<FsmAction, T> call)
    {
        _callDepth++;
        try
        {
            call(action, with);
        }
        catch (Exception error)
        {
            Log.Error(error, $"{this}, state \"{action.StateName}\", {action.GetType().Name}");
            action.IsFinished = true;
        }
        finally
        {
            _callDepth--;
        }
    }

    void HandleEvents()
    {
        while (_callDepth == 0 && _started)
        {
            if (_forced is { } forced)
            {
                _forced = null;
                Enter(forced);
                continue;
            }
            if (!_events.TryDequeue(out var name)) return;

            string? target = null;
            if (_active?.Transitions.TryGetValue(name, out target) != true) _globalTransitions.TryGetValue(name, out target);
            if (target == null) continue;
            if (Find(target) is { } state) Enter(state);
            else Log.Error($"{this} has no state \"{target}\", which \"{name}\" leads to.");
        }
    }

    void SendDelayed()
    {
        for (var i = 0; i < _delayed.Count; i++)
        {
            var delayed = _delayed[i];
            if ((delayed.SecondsLeft -= Clock.Delta) > 1e-5f && !delayed.IsCancelled) continue;
            _delayed.RemoveAt(i--);
            if (delayed.IsCancelled) continue;
            delayed.Sent = true;
            if (delayed.Target is { } target) target.Send(delayed.Name);
            else Offer(delayed.Name);
        }
    }

    FsmState? Find(string name)
    {
        foreach (var state in _states)
            if (state.Name == name) return state;
        return null;
    }
}

/// <summary>A state: its actions and its transitions.</summary>
public sealed class FsmState(string name, FsmAction[] actions)
{
    readonly Dictionary<string, string?> _transitions = [];

    public string Name { get; } = name;
    public FsmAction[] Actions { get; } = actions;
    public IReadOnlyDictionary<string, string?> Transitions => _transitions;
    internal bool IsFinished => CanFinish && Array.TrueForAll(Actions, static a => a.IsFinished || a.NeverFinishes);
    bool CanFinish => Actions.Length == 0 || Array.Exists(Actions, static a => !a.NeverFinishes);

    /// <summary>Adds a transition. A null target blocks the event in this state, overriding a global transition.</summary>
    public FsmState On(string name, string? state)
    {
        _transitions[name] = state;
        return this;
    }

    /// <summary>Adds the transition taken when all actions are finished, except those that never finish.</summary>
    public FsmState Then(string state) => CanFinish
        ? On(StateMachine.Finished, state)
        : throw new InvalidOperationException($"The state \"{Name}\" never finishes, so it needs an event instead of {nameof(Then)}.");
}
