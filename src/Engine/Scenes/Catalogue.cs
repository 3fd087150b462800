namespace Engine;

/// <summary>A prefab: each instance is made by running the builder again, so instances share no state.</summary>
public sealed class Template(string name, Action<SceneObject> build)
{
    public string Name { get; } = name;

    public SceneObject Create(Transform? parent = null) => SceneObject.Create(Name, build, parent);

    public SceneObject Create(Vector3 position, Quaternion rotation, Transform? parent = null) => SceneObject.Create(Name, o =>
    {
        o.Transform.SetPose(position, rotation);
        build(o);
    }, parent);
}

/// <summary>Registry of the scenes, templates and tables that the game looks up by name.</summary>
public static class Catalogue
{
    static readonly PerGame<Dictionary<string, Action<Scene>>> SceneBuilders = new(() => []);
    static readonly PerGame<Dictionary<string, object>> Entries = new(() => []);

    public static IEnumerable<string> SceneNames => SceneBuilders.Value.Keys;
    public static IEnumerable<Template> Templates => Entries.Value.Values.OfType<Template>();

    public static void AddScene(string name, Action<Scene> build) => SceneBuilders.Value.Add(name, build);
    public static void ReplaceScene(string name, Action<Scene> build) => SceneBuilders.Value[name] = build;
    public static Action<Scene>? Scene(string name) => SceneBuilders.Value.GetValueOrDefault(name);

    public static void Add(string name, object entry) => Entries.Value.Add(name, entry);
    public static void Add(Template template) => Add(template.Name, template);

    /// <summary>Returns the entry of that name and type, or logs an error and returns null.</summary>
    public static T? Find<T>(string name) where T : class
    {
        if (Entries.Value.GetValueOrDefault(name) is T found) return found;
        Log.Error($"The catalogue has no {typeof(T).Name} \"{name}\".");
        return null;
    }
}
