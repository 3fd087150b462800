namespace Engine;

/// <summary>A node of the scene graph: a name, a transform and a list of components.</summary>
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
                Log.Error($"{Path}: layer {value} does not exist.");
                return;
            }
            field = value;
            foreach (var component in _components) (component as Collider)?.MarkDirty();
        }
    }

    public Scene Scene { get; private set; }
    public Transform Transform { get; }
    public IReadOnlyList<Component> Components => _components;

    /// <summary>False as soon as it or an ancestor is destroyed.</summary>
    public bool IsAlive { get; private set; } = true;

    /// <summary>Its own active flag. <see cref="Active"/> also requires every ancestor to be active.</summary>
    public bool ActiveSelf { get; private set; } = true;
    public bool Active { get; private set; }
    public string Path => Transform.Parent == null ? Name : $"{Transform.Parent.Object.Path}/{Name}";

    /// <summary>
    /// Creates an object and runs its builder. Everything created wakes after the outermost builder has returned,
    /// so all settings are assigned before the first <see cref="Component"/> callback.
    /// </summary>
    public static SceneObject Create(string name, Action<SceneObject>? build = null, Transform? parent = null, Scene? scene = null)
    {
        var it = new SceneObject(name, parent?.Object.Scene ?? scene ?? Scenes.Active) { IsBeingBuilt = true };
        if (parent == null) it.Scene.Add(it);
        else it.Transform.SetParent(parent, keepWorldPose: false);
        DeferredActivation.Run(it, build);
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
        if (component.Calls.Collisions && !HasCollisionCallback)
        {
            HasCollisionCallback = true;
            MarkCollidersChanged();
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

    /// <summary>The first match on this object or its descendants, depth first. Skips inactive objects by default.</summary>
    public T? GetInChildren<T>(bool inactive = false) where T : class
    {
        if (!inactive && !Active) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in Transform.ChildList)
            if (child.Object.GetInChildren<T>(inactive) is { } found) return found;
        return null;
    }

    public T? GetInParents<T>() where T : class
    {
        for (var t = Transform; t != null; t = t.Parent)
            if (t.Object.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>All matches on this object and its descendants, depth first.</summary>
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
        MarkCollidersChanged();
        if (!IsBeingBuilt) RefreshActive();
    }

    /// <summary>IsAlive turns false at once; OnDisable and OnDestroy run at the end of the frame.</summary>
    public void Destroy()
    {
        if (_destroyed) return;
        _destroyed = true;
        Scenes.DestroyedObjects.Add(this);
        RefreshAlive();
    }

    public override string ToString() => Path;

    /// <summary>True until the outermost builder has returned; activation is deferred until then.</summary>
    internal bool IsBeingBuilt;

    /// <summary>Whether a component on this object has a collision callback.</summary>
    internal bool HasCollisionCallback { get; private set; }

    /// <summary>Like <see cref="Active"/>, but already true while the object is being built.</summary>
    internal bool IsActiveInHierarchy => ActiveSelf && Transform.Parent?.Object.IsActiveInHierarchy != false;

    /// <summary>Colliders are registered before anything wakes, so a physics query in the first Wake finds them all.</summary>
    void MarkCollidersChanged()
    {
        foreach (var component in _components) (component as Collider)?.MarkDirty();
        foreach (var child in Transform.ChildList) child.Object.MarkCollidersChanged();
    }

    internal void RefreshActive()
    {
        var parent = Transform.Parent;
        var active = ActiveSelf && parent?.Object.Active != false;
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
        // A callback may have toggled this object again or reparented its children.
        if (Active != active) return;
        foreach (var child in Transform.Children.ToArray())
            if (child.Parent == Transform) child.Object.RefreshActive();
    }

    internal void ParentChanged()
    {
        var parent = Transform.Parent?.Object;
        if (parent == null || parent.Scene != Scene) MoveTo(parent?.Scene ?? Scene);
        Scene.SetRoot(this, isRoot: parent == null);
        RefreshAlive();
        CallList.Resort();
        if (!IsBeingBuilt) RefreshActive();
    }

    internal void MoveTo(Scene scene)
    {
        if (scene != Scene) Scene.SetRoot(this, isRoot: false);
        Scene = scene;
        foreach (var child in Transform.ChildList) child.Object.MoveTo(scene);
    }

    void RefreshAlive()
    {
        IsAlive = !_destroyed && Transform.Parent?.Object.IsAlive != false;
        foreach (var child in Transform.ChildList) child.Object.RefreshAlive();
    }

    /// <summary>Runs the final callbacks of this object and its descendants. A child that a callback reparents survives.</summary>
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
        _destroyed = IsTornDown = true;
        IsAlive = false;
        Transform.Detach();
        Scene.SetRoot(this, isRoot: false);
    }

    /// <summary>Its final callbacks have run; reparenting can no longer revive it.</summary>
    internal bool IsTornDown { get; private set; }

    internal void RemoveComponent(Component component) => _components.Remove(component);
}

/// <summary>Defers the activation of new objects until the outermost builder has returned.</summary>
static class DeferredActivation
{
    static readonly PerGame<List<SceneObject>?> Created = new(() => null);

    public static void Run(SceneObject it, Action<SceneObject>? build) => Run(() =>
    {
        Created.Value!.Add(it);
        build?.Invoke(it);
    });

    public static void Run(Action build)
    {
        if (Created.Value != null)
        {
            build();
            return;
        }
        var made = Created.Value = [];
        try
        {
            build();
        }
        catch
        {
            // Half-built objects would leave their colliders behind.
            foreach (var it in made) it.Destroy();
            throw;
        }
        finally
        {
            Created.Value = null;
            foreach (var it in made) it.IsBeingBuilt = false;
        }
        foreach (var it in made) it.RefreshActive();
    }
}
