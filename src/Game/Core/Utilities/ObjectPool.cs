namespace Game;

/// <summary>
/// Copies of one template that are used again and again, so that none is made or destroyed in the middle of play.
/// An item is a component of the copy, or its transform.
/// </summary>
public class ObjectPool<T>(Template prefab, Transform parent) : IDisposable where T : class, IDestroyable
{
    readonly Queue<T> _idle = new();

    public Template Prefab { get; } = prefab;

    /// <summary>Where copies are made and wait.</summary>
    public Transform ParentTransform { get; } = parent;
    public bool IsDisposed { get; private set; }

    public void Preload(int count)
    {
        while (_idle.Count < count) Return(Create());
    }

    /// <summary>An active copy: the one that has waited longest or, when none waits, a new one.</summary>
    public T Rent()
    {
        T? item = null;
        while (item == null && _idle.TryDequeue(out var waiting)) item = waiting.Alive();
        item ??= Create();
        ObjectOf(item).SetActive(true);
        OnRent(item);
        return item;
    }

    /// <summary>Puts a copy away, with every timer and routine that is bound to it.</summary>
    public void Return(T item)
    {
        var it = ObjectOf(item);
        if (IsDisposed)
        {
            it.Destroy();
            return;
        }
        OnReturn(item);
        it.Transform.SetParent(ParentTransform);
        it.SetActive(false);
        Timers.EndAll(it);
        // What hears of its end may have sent it back as well.
        if (!_idle.Contains(item)) _idle.Enqueue(item);
    }

    /// <summary>Destroys what waits. What is still in use is destroyed when it comes back.</summary>
    public void Dispose()
    {
        IsDisposed = true;
        while (_idle.TryDequeue(out var item)) ObjectOf(item).Destroy();
    }

    /// <summary>Once for each copy, when it has woken.</summary>
    protected virtual void OnCreate(T item) { }

    /// <summary>After it was switched on.</summary>
    protected virtual void OnRent(T item) { }

    /// <summary>Before it is switched off; also for each copy that is made ahead.</summary>
    protected virtual void OnReturn(T item) { }

    T Create()
    {
        var made = Prefab.Create(ParentTransform);
        var item = made.Transform as T ?? made.Get<T>() ?? throw new InvalidOperationException($"{Prefab.Name} has no {typeof(T).Name}.");
        OnCreate(item);
        return item;
    }

    static SceneObject ObjectOf(T item) => item is Component component ? component.Object : ((Transform)(object)item).Object;
}
