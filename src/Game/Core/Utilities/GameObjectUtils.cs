namespace Game;

public static class GameObjectUtils
{
    public static void DestroyChildren(Transform t)
    {
        foreach (var child in t.Children) child.Object.Destroy();
    }

    /// <summary>Calls with the object and all below it, parents first.</summary>
    public static void ActionChildren(SceneObject it, Action<SceneObject> action)
    {
        action(it);
        foreach (var child in it.Transform.Children.ToArray()) ActionChildren(child.Object, action);
    }
}

public static class GameObjectExtension
{
    public static T GetOrAddComponent<T>(this SceneObject it) where T : Component, new() => it.Get<T>() ?? it.Add<T>();

    /// <summary>Whether it bears the tag, as its own or as one of its <see cref="AdvancedTag"/>.</summary>
    public static bool AdvancedCompareTag(this SceneObject it, string tag) => it.Tag == tag || it.Get<AdvancedTag>()?.HasTag(tag) == true;
}

/// <summary>Tags beyond the one that every object has.</summary>
public sealed class AdvancedTag : Component
{
    [Names(Named.Tag)] public string[] _Tags = [];

    public bool HasTag(string tag) => Array.IndexOf(_Tags, tag) >= 0;
}
