using System.Reflection;

namespace Engine;

/// <summary>The update phases of a frame, in execution order.</summary>
public enum Phase { Physics, Step, StateMachines, Directors, Agents, Animation, Constraints, Particles, Late }

/// <summary>
/// Execution order of a component type: the phase its step runs in, and order numbers (lower runs first).
/// <see cref="LateOrder"/> lists the late order numbers in use.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RunsAttribute : Attribute
{
    public Phase In { get; set; } = Phase.Step;
    public int Order { get; set; }
    public int Late { get; set; }

    /// <summary>Only orders the components of the same object.</summary>
    public int Wake { get; set; }
}

/// <summary>One behaviour of an object. Settings are plain fields and hold their defaults from construction.</summary>
public abstract class Component : IDestroyable
{
    bool _enabled = true, _woken, _isRunning, _started, _destroyed;

    protected Component() => Calls = ComponentCalls.Of(GetType());

    public SceneObject Object { get; internal set; } = null!;
    public Transform Transform => Object.Transform;
    public string Name => Object.Name;
    public bool IsActiveAndEnabled => _enabled && Exists && Object.Active;

    // IsAlive is implemented explicitly, which leaves that name free for subclasses that have health.
    internal bool Exists => !_destroyed && Object is { IsAlive: true };
    bool IDestroyable.IsAlive => Exists;

    /// <summary>A disabled component gets no Start, Step, LateStep or PhysicsStep; contacts and coroutines continue.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            _enabled = value;
            if (_woken) Refresh();
        }
    }

    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>Starts a coroutine that lives while this object is active. It runs at once, up to its first yield.</summary>
    public Routine? Run(IEnumerator<Wait> steps) => Routines.Start(steps, this, RoutineLife.WhileActive);

    public void StopRoutines() => Routines.StopAll(this);

    public void Destroy()
    {
        if (_destroyed) return;
        _destroyed = true;
        Scenes.DestroyedComponents.Add(this);
    }

    public override string ToString() => $"{Object.Path}:{GetType().Name}";

    /// <summary>Called once, inside the call that creates or first activates the object.</summary>
    protected virtual void Wake() { }
    protected virtual void OnEnable() { }

    /// <summary>Called once, before the first <see cref="Step"/>, after everything created with it is awake.</summary>
    protected virtual void Start() { }
    protected virtual void PhysicsStep() { }
    protected virtual void Step() { }
    protected virtual void LateStep() { }
    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }

    protected virtual void OnTriggerEnter(Collider other) { }
    protected virtual void OnTriggerStay(Collider other) { }
    protected virtual void OnTriggerExit(Collider other) { }
    protected virtual void OnCollisionEnter(Collision collision) { }
    protected virtual void OnCollisionStay(Collision collision) { }
    protected virtual void OnCollisionExit(Collision collision) { }

    internal ComponentCalls Calls { get; }

    /// <summary>Creation index; the last tie-breaker of the update order.</summary>
    internal int Serial { get; set; }

    /// <summary>Bit mask of the phases whose <see cref="CallList"/> holds this component.</summary>
    internal int ListedPhases;

    internal bool HostsRoutines;

    internal bool CanRun => _started && _isRunning && IsActiveAndEnabled;

    /// <summary>Called when the component gets its object, possibly long before it wakes.</summary>
    internal virtual void OnAttached() { }

    /// <summary>Called when it is destroyed, even if it never woke.</summary>
    internal virtual void OnDetached() { }

    internal void WakeUp()
    {
        if (!_woken && Exists)
        {
            _woken = true;
            Log.Catch(static c => c.Wake(), this);
        }
        Refresh();
    }

    /// <summary>Calls OnEnable or OnDisable if the effective enabled state has changed.</summary>
    internal void Refresh()
    {
        var on = _enabled && Object.Active && _woken && Exists;
        if (on == _isRunning) return;
        _isRunning = on;
        if (!on)
        {
            Log.Catch(static c => c.OnDisable(), this);
            return;
        }
        Log.Catch(static c => c.OnEnable(), this);
        if (!_isRunning) return;
        if (_started) CallList.Join(this);
        else Scenes.Starting.Add(this);
    }

    internal virtual void SwitchedOff()
    {
        Refresh();
        if (!Object.Active) Routines.HostSwitchedOff(this);
    }

    internal void StartUp()
    {
        if (_started || !_isRunning || !IsActiveAndEnabled) return;
        _started = true;
        Log.Catch(static c => c.Start(), this);
        CallList.Join(this);
    }

    internal void End()
    {
        if (_isRunning)
        {
            _isRunning = false;
            Log.Catch(static c => c.OnDisable(), this);
        }
        _destroyed = true;
        Routines.StopAll(this);
        OnDetached();
        if (!_woken) return;
        // Destroying both the component and its object must call OnDestroy only once.
        _woken = false;
        Log.Catch(static c => c.OnDestroy(), this);
    }

    internal void CallPhysicsStep() => PhysicsStep();
    internal void CallStep() => Step();
    internal void CallLateStep() => LateStep();

    internal void DispatchContact(ContactKind kind, Collider other)
    {
        if (kind == ContactKind.Enter) OnTriggerEnter(other);
        else if (kind == ContactKind.Stay) OnTriggerStay(other);
        else OnTriggerExit(other);
    }

    internal void DispatchContact(ContactKind kind, Collision collision)
    {
        if (kind == ContactKind.Enter) OnCollisionEnter(collision);
        else if (kind == ContactKind.Stay) OnCollisionStay(collision);
        else OnCollisionExit(collision);
    }
}

/// <summary>Cached reflection data of a component type: which callbacks it overrides, and their execution order.</summary>
sealed class ComponentCalls
{
    static readonly Dictionary<Type, ComponentCalls> Known = [];

    public readonly int Wake;
    public readonly bool Triggers, Collisions;
    readonly int[] _order = new int[Enum.GetValues<Phase>().Length];

    /// <summary>Bit mask of the phases it has a callback for.</summary>
    public readonly int Phases;

    ComponentCalls(Type type)
    {
        var runs = type.GetCustomAttribute<RunsAttribute>() ?? new RunsAttribute();
        Wake = runs.Wake;
        if (Has("PhysicsStep")) Phases |= 1 << (int)Phase.Physics;
        if (Has("Step")) Phases |= 1 << (int)runs.In;
        if (Has("LateStep")) Phases |= 1 << (int)Phase.Late;
        _order[(int)Phase.Physics] = _order[(int)runs.In] = runs.Order;
        _order[(int)Phase.Late] = runs.Late;
        Triggers = Has("OnTriggerEnter") || Has("OnTriggerStay") || Has("OnTriggerExit");
        Collisions = Has("OnCollisionEnter") || Has("OnCollisionStay") || Has("OnCollisionExit");

        bool Has(string call) => type
            .GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)
            .Any(m => m.Name == call && m.GetBaseDefinition().DeclaringType == typeof(Component) && m.DeclaringType != typeof(Component));
    }

    public int Order(Phase phase) => _order[(int)phase];

    public static ComponentCalls Of(Type type)
    {
        if (!Known.TryGetValue(type, out var calls)) Known[type] = calls = new ComponentCalls(type);
        return calls;
    }
}
