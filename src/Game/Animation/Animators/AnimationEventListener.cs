namespace Game;

/// <summary>Dispatches this object's animation events to listeners by name.</summary>
public sealed class AnimationEventListener : Component, IAnimationEventReceiver
{
    readonly Dictionary<string, Action<string>> _callbacks = [];

    /// <summary>A handler added twice is called twice.</summary>
    public void AddListener(string eventName, Action<string> handler) =>
        _callbacks[eventName] = _callbacks.GetValueOrDefault(eventName) + handler;

    public void RemoveListener(string eventName, Action<string> handler)
    {
        if (!_callbacks.TryGetValue(eventName, out var handlers)) return;
        if (handlers - handler is { } rest) _callbacks[eventName] = rest;
        else _callbacks.Remove(eventName);
    }

    public void ClearListener(string eventName) => _callbacks.Remove(eventName);

    public void OnEvent(string name) => _callbacks.GetValueOrDefault(name)?.Invoke(name);

    protected override void OnDestroy() => _callbacks.Clear();
}
