namespace Engine;

/// <summary>A set of objects that is loaded and unloaded together.</summary>
public sealed class Scene
{
    readonly List<SceneObject> _roots = [];

    internal Scene(string name) => Name = name;

    public string Name { get; }
    public bool IsLoaded { get; internal set; }

    /// <summary>The objects at the top, in the order of their making.</summary>
    public IReadOnlyList<SceneObject> RootObjects => _roots;

    public SceneObject Create(string name, Action<SceneObject>? build = null) => SceneObject.Create(name, build, scene: this);

    /// <summary>All components of a kind in this scene.</summary>
    public List<T> GetAll<T>(bool inactive = true) where T : class
    {
        var found = new List<T>();
        foreach (var root in _roots) root.GetAll(inactive, found);
        return found;
    }

    internal void Add(SceneObject root) => _roots.Add(root);

    internal void Roots(SceneObject it, bool isRoot)
    {
        if (!isRoot) _roots.Remove(it);
        else if (!_roots.Contains(it)) _roots.Add(it);
    }
}

/// <summary>Something that takes frames and can be waited for.</summary>
public interface IOperation
{
    bool IsDone { get; }
}

/// <summary>A scene on its way in or out.</summary>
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
        public readonly List<Scene> All = [new Scene("Lasting") { IsLoaded = true }];
        public readonly List<Action> Pending = [];
        public Scene? Active;
        public readonly List<Component> Starting = [], DoomedComponents = [];
        public readonly List<SceneObject> Doomed = [];
    }

    static readonly PerGame<State> It = new(() => new State());

    public static IReadOnlyList<Scene> All => It.Value.All;

    /// <summary>The scene that lasts until the game ends.</summary>
    public static Scene Lasting => It.Value.All[0];

    /// <summary>Where new objects without a parent go.</summary>
    public static Scene Active { get => It.Value.Active ?? Lasting; set => It.Value.Active = value; }

    internal static List<Component> Starting => It.Value.Starting;
    internal static List<SceneObject> Doomed => It.Value.Doomed;
    internal static List<Component> DoomedComponents => It.Value.DoomedComponents;

    public static Scene? Named(string name) => It.Value.All.Find(s => s.Name == name);

    /// <summary>Builds the scene of that name from the catalogue, beside the loaded ones or in their place.</summary>
    public static SceneOperation Load(string name, bool additive = false)
    {
        var build = Catalogue.Scene(name) ?? throw new KeyNotFoundException($"There is no scene \"{name}\".");
        var operation = new SceneOperation(new Scene(name));
        It.Value.Pending.Add(() =>
        {
            if (!additive)
                foreach (var old in It.Value.All.Skip(1).ToArray()) Remove(old);
            var scene = operation.Scene;
            It.Value.All.Add(scene);
            if (!additive || It.Value.Active == null) Active = scene;
            try
            {
                Building.Run(() => build(scene));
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
        It.Value.Pending.Add(() =>
        {
            Remove(scene);
            operation.IsDone = true;
        });
        return operation;
    }

    /// <summary>Moves an object where no load ends it.</summary>
    public static void KeepAcrossLoads(SceneObject it)
    {
        it.Transform.SetParent(null);
        it.MoveTo(Lasting);
        Lasting.Roots(it, isRoot: true);
    }

    public static IEnumerable<SceneObject> WithTag(string tag)
    {
        foreach (var scene in It.Value.All.ToArray())
            foreach (var root in scene.RootObjects.ToArray())
                foreach (var it in Below(root))
                    if (it.Tag == tag && it.IsAlive && it.IsSwitchedOn) yield return it;

        static IEnumerable<SceneObject> Below(SceneObject it) => it.Transform.Children.SelectMany(c => Below(c.Object)).Prepend(it);
    }

    internal static void RunPending()
    {
        var pending = It.Value.Pending;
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
        var (components, objects) = (DoomedComponents, Doomed);
        for (var i = 0; i < components.Count; i++)
        {
            components[i].End();
            components[i].Object.Drop(components[i]);
        }
        components.Clear();
        for (var i = 0; i < objects.Count; i++) objects[i].TearDown();
        objects.Clear();
    }

    internal static void RemoveAll()
    {
        foreach (var scene in It.Value.All.ToArray().Reverse()) Remove(scene);
    }

    static void Remove(Scene scene)
    {
        scene.IsLoaded = false;
        // What goes may leave something behind, and that goes with it.
        for (var round = 0; round < 8 && scene.RootObjects.Count > 0; round++)
        {
            foreach (var root in scene.RootObjects.ToArray()) root.Destroy();
            FlushDestroyed();
        }
        It.Value.All.Remove(scene);
        if (It.Value.Active == scene) It.Value.Active = null;
    }
}
