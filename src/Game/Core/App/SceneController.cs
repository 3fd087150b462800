namespace Game;

/// <summary>Data passed from one scene to the next.</summary>
public class SceneDeliveryData;

public sealed class GameSceneDeliveryData(string mapID) : SceneDeliveryData
{
    public string MapID { get; } = mapID;
}

/// <summary>Loads and unloads scenes, and carries the delivery data across loads.</summary>
public sealed class SceneController : SingletonMonoBehaviour<SceneController>
{
    public SceneDeliveryData? DeliveryData { get; private set; }

    /// <summary>Loads a scene, replacing all others.</summary>
    public void LoadSceneAsync(string sceneName, SceneDeliveryData? deliverData)
    {
        DeliveryData = deliverData;
        Scenes.Load(sceneName);
    }

    public SceneOperation AddSceneAsync(string sceneName) => Scenes.Load(sceneName, additive: true);
    public SceneOperation? UnloadSceneAsync(string sceneName) => GetSceneByName(sceneName) is { } scene ? UnloadSceneAsync(scene) : null;
    public SceneOperation UnloadSceneAsync(Scene scene) => Scenes.Unload(scene);

    public Scene? GetSceneByName(string sceneName) => Scenes.Find(sceneName);
    public Scene GetActiveScene() => Scenes.Active;
    public void SetActiveScene(Scene scene) => Scenes.Active = scene;
    public bool IsSceneLoaded(string sceneName) => Scenes.All.Any(s => s.IsLoaded && s.Name == sceneName);

    public T? FindComponent<T>(string sceneName) where T : Component => FindComponent<T>(GetSceneByName(sceneName));

    /// <summary>Returns the first such component on a root object of the scene. Children are not searched.</summary>
    public T? FindComponent<T>(Scene? scene) where T : Component
    {
        if (scene is not { IsLoaded: true }) return null;
        foreach (var root in scene.RootObjects)
            if (root.Get<T>() is { } found) return found;
        return null;
    }
}
