namespace Game;

public static class GameObjectUtils
{
    public static void DestroyChildren(Transform t)
    {
        foreach (var child in t.Children) child.Object.Destroy();
    }

    /// <summary>Calls the action for the object and all its descendants, parents first.</summary>
    public static void ActionChildren(SceneObject it, Action<SceneObject> action)
    {
        action(it);
        foreach (var child in it.Transform.Children.ToArray()) ActionChildren(child.Object, action);
    }
}

public static class GameObjectExtension
{
    public static T GetOrAddComponent<T>(this SceneObject it) where T : Component, new() => it.Get<T>() ?? it.Add<T>();

    /// <summary>Whether the object has the tag, as its own or in its <see cref="AdvancedTag"/>.</summary>
    public static bool AdvancedCompareTag(this SceneObject it, string tag) => it.Tag == tag || it.Get<AdvancedTag>()?.HasTag(tag) == true;
}

/// <summary>Additional tags for an object that needs more than one.</summary>
public sealed class AdvancedTag : Component
{
    [Names(Named.Tag)] public string[] _Tags = [];

    public bool HasTag(string tag) => Array.IndexOf(_Tags, tag) >= 0;
}
