namespace Engine;

/// <summary>A thing in a scene: a name, a place and the components that make it what it is.</summary>
public sealed class SceneObject : IDestroyable
{
    static readonly PerGame<int> Count = new(() => 0), Serials = new(() => 0);

    readonly List<Component> _components = [];
    bool _woken, _destroyed;

    SceneObject(string name, Scene scene)
    {
        Name = name;
        Scene = scene;
        Id = ++Count.Value;
        Transform = new Transform(this);
    }

    /// <summary>Unique within a game and never 0.</summary>
    public int Id { get; }
    public string Name { get; set; }
    public string Tag { get; set; } = "";
    public int Layer
    {
        get;
        set
        {
            if (field == value) return;
            if (value is < 0 or > 31)
            {
                Log.Error($"{Path} is to lie on a layer that does not exist.");
                return;
            }
            field = value;
            foreach (var component in _components) (component as Collider)?.Change();
        }
    }

    public Scene Scene { get; private set; }
    public Transform Transform { get; }
    public IReadOnlyList<Component> Components => _components;

    /// <summary>False from the moment of its destruction, or that of an object above it.</summary>
    public bool IsAlive { get; private set; } = true;

    /// <summary>Its own switch; whether it takes part also depends on those above.</summary>
    public bool ActiveSelf { get; private set; } = true;
    public bool Active { get; private set; }
    public string Path => Transform.Parent == null ? Name : $"{Transform.Parent.Object.Path}/{Name}";

    /// <summary>
    /// Makes an object and runs its builder. What the builder makes wakes when the outermost builder has ended,
    /// so settings are in place before the first <see cref="Component"/> call.
    /// </summary>
    public static SceneObject Create(string name, Action<SceneObject>? build = null, Transform? parent = null, Scene? scene = null)
    {
        var it = new SceneObject(name, parent?.Object.Scene ?? scene ?? Scenes.Active);
        if (parent == null) it.Scene.Add(it);
        else it.Transform.SetParent(parent, keepWorldPose: false);
        Building.Run(it, build);
        return it;
    }

    public SceneObject Child(string name, Action<SceneObject>? build = null) => Create(name, build, Transform);

    /// <summary>Adds a component, usually set up by an object initialiser. On an active object it wakes inside this call.</summary>
    public T Add<T>(T component) where T : Component => Attach(component, null);

    /// <summary>Adds a component whose setup needs its object, such as a state machine's graph. It wakes after the setup.</summary>
    public T Add<T>(Action<T>? setUp = null) where T : Component, new() => Attach(new T(), setUp);

    T Attach<T>(T component, Action<T>? setUp) where T : Component
    {
        if (component.Object != null) throw new InvalidOperationException($"{component} already belongs to an object.");
        component.Object = this;
        component.Serial = ++Serials.Value;
        _components.Add(component);
        component.OnAttached();
        if (component.Calls.Collisions && !HearsCollisions)
        {
            HearsCollisions = true;
            ChangeColliders();
        }
        setUp?.Invoke(component);
        if (Active) component.WakeUp();
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T { } found && component.Exists) return found;
        return null;
    }

    /// <summary>The first on this object or, depth first, on those below; inactive objects only if asked.</summary>
    public T? GetBelow<T>(bool inactive = false) where T : class
    {
        if (!inactive && !Active) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in Transform.ChildList)
            if (child.Object.GetBelow<T>(inactive) is { } found) return found;
        return null;
    }

    public T? GetAbove<T>() where T : class
    {
        for (var t = Transform; t != null; t = t.Parent)
            if (t.Object.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>All on this object and below, depth first.</summary>
    public List<T> GetAll<T>(bool inactive = true, List<T>? into = null) where T : class
    {
        into ??= [];
        if (!inactive && !Active) return into;
        foreach (var component in _components)
            if (component is T { } found && component.Exists) into.Add(found);
        foreach (var child in Transform.ChildList) child.Object.GetAll(inactive, into);
        return into;
    }

    public void SetActive(bool active)
    {
        if (ActiveSelf == active) return;
        ActiveSelf = active;
        ChangeColliders();
        if (!Held) Reactivate();
    }

    /// <summary>Reads as gone at once; its last calls come at the end of the frame.</summary>
    public void Destroy()
    {
        if (_destroyed) return;
        _destroyed = true;
        Scenes.Doomed.Add(this);
        SetAlive();
    }

    public override string ToString() => Path;

    /// <summary>Still waiting for its builder to end.</summary>
    internal bool Held;

    /// <summary>Whether a component here wants to know of solid contacts.</summary>
    internal bool HearsCollisions { get; private set; }

    /// <summary>Its own switch and all above, also while it waits to wake.</summary>
    internal bool IsSwitchedOn => ActiveSelf && Transform.Parent?.Object.IsSwitchedOn != false;

    /// <summary>Colliders take part before anything wakes, so that whoever wakes first meets them all.</summary>
    void ChangeColliders()
    {
        foreach (var component in _components) (component as Collider)?.Change();
        foreach (var child in Transform.ChildList) child.Object.ChangeColliders();
    }

    internal void Reactivate()
    {
        var above = Transform.Parent;
        var active = ActiveSelf && above?.Object.Active != false;
        if (active == Active) return;

        Active = active;
        if (active && !_woken)
        {
            _woken = true;
            foreach (var component in _components.OrderBy(c => c.Calls.Wake).ToArray()) component.WakeUp();
        }
        else if (active)
        {
            for (var i = 0; i < _components.Count && Active; i++) _components[i].WakeUp();
        }
        else
        {
            for (var i = 0; i < _components.Count && !Active; i++) _components[i].SwitchedOff();
        }
        // A call may have switched this object again or moved its children.
        if (Active != active) return;
        foreach (var child in Transform.Children.ToArray())
            if (child.Parent == Transform) child.Object.Reactivate();
    }

    internal void ParentChanged()
    {
        var parent = Transform.Parent?.Object;
        if (parent == null || parent.Scene != Scene) MoveTo(parent?.Scene ?? Scene);
        Scene.Roots(this, isRoot: parent == null);
        SetAlive();
        CallList.Resort();
        if (!Held) Reactivate();
    }

    internal void MoveTo(Scene scene)
    {
        if (scene != Scene) Scene.Roots(this, isRoot: false);
        Scene = scene;
        foreach (var child in Transform.ChildList) child.Object.MoveTo(scene);
    }

    void SetAlive()
    {
        IsAlive = !_destroyed && Transform.Parent?.Object.IsAlive != false;
        foreach (var child in Transform.ChildList) child.Object.SetAlive();
    }

    /// <summary>The end: the last calls of every component here and below. What a call hangs elsewhere is saved.</summary>
    internal void TearDown()
    {
        if (Active)
        {
            Active = false;
            foreach (var component in _components.ToArray()) component.SwitchedOff();
        }
        foreach (var component in _components.ToArray()) component.End();
        foreach (var child in Transform.Children.ToArray())
            if (child.Parent == Transform) child.Object.TearDown();
        _components.Clear();
        _destroyed = IsBuried = true;
        IsAlive = false;
        Transform.Detach();
        Scene.Roots(this, isRoot: false);
    }

    /// <summary>Its last calls are over, and nothing can bring it back.</summary>
    internal bool IsBuried { get; private set; }

    internal void Drop(Component component) => _components.Remove(component);
}

/// <summary>Holds back the waking of what a builder makes until the whole of it stands.</summary>
static class Building
{
    static readonly PerGame<List<SceneObject>?> Open = new(() => null);

    public static void Run(SceneObject it, Action<SceneObject>? build) => Run(() =>
    {
        it.Held = true;
        Open.Value!.Add(it);
        build?.Invoke(it);
    });

    public static void Run(Action build)
    {
        if (Open.Value != null)
        {
            build();
            return;
        }
        var made = Open.Value = [];
        try
        {
            build();
        }
        catch
        {
            // What stands half built would still be in the way.
            foreach (var it in made) it.Destroy();
            throw;
        }
        finally
        {
            Open.Value = null;
        }
        foreach (var it in made) it.Held = false;
        foreach (var it in made) it.Reactivate();
    }
}
