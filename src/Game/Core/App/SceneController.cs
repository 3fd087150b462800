namespace Game;

/// <summary>What one scene hands to the next.</summary>
public class SceneDeliveryData;

public sealed class GameSceneDeliveryData(string mapID) : SceneDeliveryData
{
    public string MapID { get; } = mapID;
}

/// <summary>Loads and unloads scenes. It outlives them, and so does what they hand on.</summary>
public sealed class SceneController : SingletonMonoBehaviour<SceneController>
{
    public SceneDeliveryData? DeliveryData { get; private set; }

    /// <summary>Loads a scene in the place of all others.</summary>
    public void LoadSceneAsync(string sceneName, SceneDeliveryData? deliverData)
    {
        DeliveryData = deliverData;
        Scenes.Load(sceneName);
    }

    public SceneOperation AddSceneAsync(string sceneName) => Scenes.Load(sceneName, additive: true);
    public SceneOperation? UnloadSceneAsync(string sceneName) => GetSceneByName(sceneName) is { } scene ? UnloadSceneAsync(scene) : null;
    public SceneOperation UnloadSceneAsync(Scene scene) => Scenes.Unload(scene);

    public Scene? GetSceneByName(string sceneName) => Scenes.Named(sceneName);
    public Scene GetActiveScene() => Scenes.Active;
    public void SetActiveScene(Scene scene) => Scenes.Active = scene;
    public bool IsSceneLoaded(string sceneName) => Scenes.All.Any(s => s.IsLoaded && s.Name == sceneName);

    public T? FindComponent<T>(string sceneName) where T : Component => FindComponent<T>(GetSceneByName(sceneName));

    /// <summary>The first component of that kind on an object at the top of the scene; what hangs below is not searched.</summary>
    public T? FindComponent<T>(Scene? scene) where T : Component
    {
        if (scene is not { IsLoaded: true }) return null;
        foreach (var root in scene.RootObjects)
            if (root.Get<T>() is { } found) return found;
        return null;
    }
}
