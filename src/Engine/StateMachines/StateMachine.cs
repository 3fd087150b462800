namespace Engine;

/// <summary>
/// Runs a graph of states: <c>m.State("Shut", new Wait…).On("ACTIVATE", "Open")</c>. The first state is the start.
/// Switched off and on again it begins anew; its variables keep their values.
/// </summary>
[Runs(In = Phase.Machines, Late = -50)]
public sealed class StateMachine : Component
{
    /// <summary>Raised by the machine itself when all actions of a state are finished.</summary>
    public const string Finished = "FINISHED";

    const int MostSwitchesAStep = 200;

    readonly List<FsmState> _states = [];
    readonly Dictionary<string, string?> _globalTransitions = [];
    readonly Queue<string> _events = new();
    readonly List<DelayedEvent> _delayed = [];
    FsmState? _active, _forced;
    bool _begun;
    int _busy, _visit, _switches;

    public string Title = "";
    public Variables Variables { get; } = new();
    public string? ActiveState => _active?.Name;
    public IReadOnlyList<FsmState> States => _states;

    /// <summary>The transitions that lead out of every state.</summary>
    public IReadOnlyDictionary<string, string?> GlobalTransitions => _globalTransitions;

    /// <summary>How often it has begun with its first state.</summary>
    public int Runs { get; private set; }

    /// <summary>The last solid contact that this machine's object had.</summary>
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

    /// <summary>A way that is open in every state, also into the one that is active.</summary>
    public StateMachine On(string name, string? state)
    {
        _globalTransitions[name] = state;
        return this;
    }

    public Variable<T> Var<T>(string name, T value = default!, bool exposed = false) => Variables.Of(name, value, exposed);

    /// <summary>
    /// Switches the state at once. While an action runs it waits for that action's end, before the first state for its beginning;
    /// a machine that is off does not hear it.
    /// </summary>
    public void Send(string? name)
    {
        if (string.IsNullOrEmpty(name) || !IsActiveAndEnabled) return;
        _events.Enqueue(name);
        HandleEvents();
    }

    public DelayedEvent SendLater(string? name, float seconds, EventTarget? target = null)
    {
        var delayed = new DelayedEvent { Name = name, Left = seconds, Target = target };
        _delayed.Add(delayed);
        return delayed;
    }

    /// <summary>Puts the machine into a state by name. It wins over events that wait.</summary>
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
        _switches = 0;
        if (!_begun)
        {
            _begun = true;
            Runs++;
            _forced ??= _states.FirstOrDefault();
            // What was sent too early must not keep the first state from being entered as a whole.
            string[] early = [.. _events];
            _events.Clear();
            HandleEvents();
            foreach (var name in early) Send(name);
        }
        else
        {
            SendDelayed();
            Each(0, static (a, _) => a.Step());
        }
        while (_active is { IsFinished: true } && _events.Count == 0 && _busy == 0)
        {
            var before = _visit;
            _events.Enqueue(Finished);
            HandleEvents();
            if (_visit == before) break;
        }
    }

    protected override void PhysicsStep() => Each(0, static (a, _) => a.PhysicsStep());
    protected override void LateStep() => Each(0, static (a, _) => a.LateStep());

    protected override void OnDisable()
    {
        Leave();
        _begun = false;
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
        if (_begun) Each((kind, other), static (a, c) => a.OnTrigger(c.kind, c.other));
    }

    void Contact(ContactKind kind, Collision collision)
    {
        LastCollision = collision;
        if (_begun) Each((kind, collision), static (a, c) => a.OnCollision(c.kind, c.collision));
    }

    /// <summary>Calls the unfinished actions of the state; what they send is handled after each of them.</summary>
    void Each<T>(T with, Action<FsmAction, T> call)
    {
        if (_active is not { } state) return;
        var visit = _visit;
        foreach (var action in state.Actions)
        {
            if (action.IsFinished || !action.IsEntered) continue;
            Call(action, with, call);
            HandleEvents();
            if (visit != _visit) return;
        }
    }

    void Enter(FsmState state)
    {
        if (++_switches > MostSwitchesAStep)
        {
            Log.Error($"{this} runs in circles at \"{state.Name}\".");
            _events.Clear();
            return;
        }
        Leave();
        // The way out may have switched the machine off.
        if (!_begun) return;
        _active = state;
        var visit = _visit;
        foreach (var action in state.Actions)
        {
            action.IsFinished = false;
            action.IsEntered = true;
            Call(action, 0, static (a, _) => a.Enter());
            if (visit == _visit) HandleEvents();
            if (visit != _visit) return;
        }
    }

    void Leave()
    {
        _visit++;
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
        _busy++;
        try
        {
            call(action, with);
        }
        catch (Exception error)
        {
            Log.Error($"{this}, state \"{action.StateName}\", {action.GetType().Name}: {error}");
            action.IsFinished = true;
        }
        finally
        {
            _busy--;
        }
    }

    void HandleEvents()
    {
        while (_busy == 0 && _begun)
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
            if ((delayed.Left -= Clock.Delta) > 1e-5f && !delayed.IsCancelled) continue;
            _delayed.RemoveAt(i--);
            if (delayed.IsCancelled) continue;
            delayed.Sent = true;
            if (delayed.Target is { } target) target.Send(delayed.Name);
            else Send(delayed.Name);
        }
    }

    FsmState? Find(string name)
    {
        foreach (var state in _states)
            if (state.Name == name) return state;
        return null;
    }
}

/// <summary>A state: what is done in it and where its events lead.</summary>
public sealed class FsmState(string name, FsmAction[] actions)
{
    readonly Dictionary<string, string?> _transitions = [];

    public string Name { get; } = name;
    public FsmAction[] Actions { get; } = actions;
    public IReadOnlyDictionary<string, string?> Transitions => _transitions;
    internal bool IsFinished => Array.TrueForAll(Actions, static a => a.IsFinished);

    /// <summary>An event leads to a state; to none, it is barred here even if every other state has a way for it.</summary>
    public FsmState On(string name, string? state)
    {
        _transitions[name] = state;
        return this;
    }

    /// <summary>Where it goes when all its actions are finished.</summary>
    public FsmState Then(string state) => On(StateMachine.Finished, state);
}
