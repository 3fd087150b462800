namespace Engine;

/// <summary>A set of objects that is loaded and unloaded together.</summary>
public sealed class Scene
{
    readonly List<SceneObject> _roots = [];

    internal Scene(string name) => Name = name;

    public string Name { get; }
    public bool IsLoaded { get; internal set; }

    /// <summary>The objects without a parent, in creation order.</summary>
    public IReadOnlyList<SceneObject> RootObjects => _roots;

    public SceneObject Create(string name, Action<SceneObject>? build = null) => SceneObject.Create(name, build, scene: this);

    /// <summary>All components of a type in this scene, also on inactive objects.</summary>
    public List<T> GetAll<T>() where T : class
    {
        var found = new List<T>();
        foreach (var root in _roots) root.GetAll(into: found);
        return found;
    }

    internal void Add(SceneObject root) => _roots.Add(root);

    internal void SetRoot(SceneObject obj, bool isRoot)
    {
        if (!isRoot) _roots.Remove(obj);
        else if (!_roots.Contains(obj)) _roots.Add(obj);
    }
}

/// <summary>An asynchronous operation that a coroutine can wait for.</summary>
public interface IOperation
{
    bool IsDone { get; }
}

/// <summary>A pending scene load or unload.</summary>
public sealed class SceneOperation(Scene scene) : IOperation
{
    public Scene Scene { get; } = scene;
    public bool IsDone { get; internal set; }
}

/// <summary>The loaded scenes. Loading and unloading happen at the start of the next frame.</summary>
public static class Scenes
{
    sealed class State
    {
        public readonly List<Scene> All = [new Scene("Persistent") { IsLoaded = true }];
        public readonly List<Action> Pending = [];
        public Scene? Active;
        public readonly List<Component> Starting = [], DestroyedComponents = [];
        public readonly List<SceneObject> DestroyedObjects = [];
    }

    static readonly PerGame<State> Shared = new(() => new State());

    public static IReadOnlyList<Scene> All => Shared.Value.All;

    /// <summary>The persistent scene, which is never unloaded during play.</summary>
    public static Scene Persistent => Shared.Value.All[0];

    /// <summary>The scene that receives new root objects.</summary>
    public static Scene Active { get => Shared.Value.Active ?? Persistent; set => Shared.Value.Active = value; }

    internal static List<Component> Starting => Shared.Value.Starting;
    internal static List<SceneObject> DestroyedObjects => Shared.Value.DestroyedObjects;
    internal static List<Component> DestroyedComponents => Shared.Value.DestroyedComponents;

    public static Scene? Find(string name) => Shared.Value.All.Find(s => s.Name == name);

    /// <summary>Builds a scene from the catalogue. Unless additive, it replaces the loaded scenes.</summary>
    public static SceneOperation Load(string name, bool additive = false)
    {
        var build = Catalogue.Scene(name) ?? throw new KeyNotFoundException($"There is no scene \"{name}\".");
        var operation = new SceneOperation(new Scene(name));
        Shared.Value.Pending.Add(() =>
        {
            if (!additive)
                foreach (var old in Shared.Value.All.Skip(1).ToArray()) Remove(old);
            var scene = operation.Scene;
            Shared.Value.All.Add(scene);
            if (!additive || Shared.Value.Active == null) Active = scene;
            try
            {
                DeferredActivation.Run(() => build(scene));
                scene.IsLoaded = true;
            }
            finally
            {
                operation.IsDone = true;
            }
        });
        return operation;
    }

    public static SceneOperation Unload(Scene scene)
    {
        var operation = new SceneOperation(scene);
        Shared.Value.Pending.Add(() =>
        {
            Remove(scene);
            operation.IsDone = true;
        });
        return operation;
    }

    /// <summary>Moves an object to the persistent scene.</summary>
    public static void KeepAcrossLoads(SceneObject it)
    {
        it.Transform.SetParent(null);
        it.MoveTo(Persistent);
        Persistent.SetRoot(it, isRoot: true);
    }

    public static IEnumerable<SceneObject> WithTag(string tag)
    {
        foreach (var scene in Shared.Value.All.ToArray())
            foreach (var root in scene.RootObjects.ToArray())
                foreach (var it in Below(root))
                    if (it.Tag == tag && it.IsAlive && it.IsActiveInHierarchy) yield return it;

        static IEnumerable<SceneObject> Below(SceneObject it) => it.Transform.Children.SelectMany(c => Below(c.Object)).Prepend(it);
    }

    internal static void RunPending()
    {
        var pending = Shared.Value.Pending;
        if (pending.Count == 0) return;
        var now = pending.ToArray();
        pending.Clear();
        foreach (var action in now) Log.Catch(action);
    }

    internal static void RunStarts()
    {
        var starting = Starting;
        for (var i = 0; i < starting.Count; i++) starting[i].StartUp();
        starting.Clear();
    }

    internal static void FlushDestroyed()
    {
        var components = DestroyedComponents;
        var objects = DestroyedObjects;
        for (var i = 0; i < components.Count; i++)
        {
            components[i].End();
            components[i].Object.RemoveComponent(components[i]);
        }
        components.Clear();
        for (var i = 0; i < objects.Count; i++) objects[i].TearDown();
        objects.Clear();
    }

    internal static void RemoveAll()
    {
        foreach (var scene in Shared.Value.All.ToArray().Reverse()) Remove(scene);
    }

    static void Remove(Scene scene)
    {
        scene.IsLoaded = false;
        // OnDestroy may create new objects in this scene, so repeat until it is empty.
        for (var round = 0; round < 8 && scene.RootObjects.Count > 0; round++)
        {
            foreach (var root in scene.RootObjects.ToArray()) root.Destroy();
            FlushDestroyed();
        }
        Shared.Value.All.Remove(scene);
        if (Shared.Value.Active == scene) Shared.Value.Active = null;
    }
}
