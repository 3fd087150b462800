namespace Engine;

/// <summary>An object that can be made again and again by running its builder, so no copy shares anything with another.</summary>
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

/// <summary>What the game finds by name: scenes, templates and tables.</summary>
public static class Catalogue
{
    static readonly PerGame<Dictionary<string, Action<Scene>>> SceneBuilders = new(() => []);
    static readonly PerGame<Dictionary<string, object>> Things = new(() => []);

    public static IEnumerable<string> SceneNames => SceneBuilders.Value.Keys;
    public static IEnumerable<Template> Templates => Things.Value.Values.OfType<Template>();

    public static void AddScene(string name, Action<Scene> build) => SceneBuilders.Value.Add(name, build);
    public static Action<Scene>? Scene(string name) => SceneBuilders.Value.GetValueOrDefault(name);

    public static void Add(string name, object thing) => Things.Value.Add(name, thing);
    public static void Add(Template template) => Add(template.Name, template);

    /// <summary>The thing of that name and kind; none, with a word in the log, when there is no such thing.</summary>
    public static T? Find<T>(string name) where T : class
    {
        if (Things.Value.GetValueOrDefault(name) is T found) return found;
        Log.Error($"The catalogue has no {typeof(T).Name} \"{name}\".");
        return null;
    }
}
