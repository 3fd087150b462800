using System.Reflection;

namespace Engine;

/// <summary>The moments of a frame in which components are called, in their order.</summary>
public enum Phase { Physics, Step, Machines, Directors, Agents, Animation, Constraints, Particles, Late }

/// <summary>
/// When the components of a type are called: in which phase their step runs, and the lower number first.
/// Of the late steps the camera rig has -100, state machines -50, solvers of limbs and looks 50, what reads their bones 100.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RunsAttribute : Attribute
{
    public Phase In { get; set; } = Phase.Step;
    public int Order { get; set; }
    public int Late { get; set; }
    public int Wake { get; set; }
}

/// <summary>One behaviour of an object. Settings are plain fields and hold their defaults from construction.</summary>
public abstract class Component : IDestroyable
{
    bool _enabled = true, _woken, _on, _started, _destroyed;

    protected Component() => Calls = ComponentCalls.Of(GetType());

    public SceneObject Object { get; internal set; } = null!;
    public Transform Transform => Object.Transform;
    public string Name => Object.Name;
    public bool IsActiveAndEnabled => _enabled && Exists && Object.Active;

    // Named apart from it, so that what lives in the game may say IsAlive of its health.
    internal bool Exists => !_destroyed && Object is { IsAlive: true };
    bool IDestroyable.IsAlive => Exists;

    /// <summary>Off, it gets no start, frame, late and physics calls; contacts, events and routines still reach it.</summary>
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

    /// <summary>Starts a timed sequence that lives while this object is active. It runs at once, up to its first wait.</summary>
    public Routine? Run(IEnumerator<Wait> steps) => Routines.Start(steps, this, RoutineLife.WhileActive);

    public void StopRoutines() => Routines.StopAll(this);

    public void Destroy()
    {
        if (_destroyed) return;
        _destroyed = true;
        Scenes.DoomedComponents.Add(this);
    }

    public override string ToString() => $"{Object.Path}:{GetType().Name}";

    /// <summary>Once, inside the call that makes or first activates the object.</summary>
    protected virtual void Wake() { }
    protected virtual void OnEnable() { }

    /// <summary>Once, before the first <see cref="Step"/>, when everything made together is awake.</summary>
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

    /// <summary>Counts the components of a game in the order of their making.</summary>
    internal int Serial { get; set; }

    /// <summary>The phases in whose lists it stands, one bit each.</summary>
    internal int Listed;

    internal bool HostsRoutines;

    internal bool CanRun => _started && _on && IsActiveAndEnabled;

    /// <summary>Called when the component gets its object, possibly long before it wakes.</summary>
    internal virtual void OnAttached() { }

    internal void WakeUp()
    {
        if (!_woken && Exists)
        {
            _woken = true;
            Log.Catch(static c => c.Wake(), this);
        }
        Refresh();
    }

    /// <summary>Brings the enable call in line with the switches.</summary>
    internal void Refresh()
    {
        var on = _enabled && Object.Active && _woken && Exists;
        if (on == _on) return;
        _on = on;
        if (!on)
        {
            Log.Catch(static c => c.OnDisable(), this);
            return;
        }
        Log.Catch(static c => c.OnEnable(), this);
        if (!_on) return;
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
        if (_started || !_on || !IsActiveAndEnabled) return;
        _started = true;
        Log.Catch(static c => c.Start(), this);
        CallList.Join(this);
    }

    internal void End()
    {
        if (_on)
        {
            _on = false;
            Log.Catch(static c => c.OnDisable(), this);
        }
        _destroyed = true;
        Routines.StopAll(this);
        if (!_woken) return;
        // Both it and its object may have been destroyed.
        _woken = false;
        Log.Catch(static c => c.OnDestroy(), this);
    }

    internal void CallPhysicsStep() => PhysicsStep();
    internal void CallStep() => Step();
    internal void CallLateStep() => LateStep();

    internal void Touch(ContactKind kind, Collider other)
    {
        if (kind == ContactKind.Enter) OnTriggerEnter(other);
        else if (kind == ContactKind.Stay) OnTriggerStay(other);
        else OnTriggerExit(other);
    }

    internal void Touch(ContactKind kind, Collision collision)
    {
        if (kind == ContactKind.Enter) OnCollisionEnter(collision);
        else if (kind == ContactKind.Stay) OnCollisionStay(collision);
        else OnCollisionExit(collision);
    }
}

/// <summary>Which calls a type of component has a use for, and when it wants them.</summary>
sealed class ComponentCalls
{
    static readonly Dictionary<Type, ComponentCalls> Known = [];

    public readonly int Wake;
    public readonly bool Triggers, Collisions;
    readonly int[] _order = new int[Enum.GetValues<Phase>().Length];

    /// <summary>The phases that call it, one bit each.</summary>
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
