namespace Game;

/// <summary>
/// A pool of instances of one template, so that none is created or destroyed during play.
/// An item is a component of the instance, or its transform.
/// </summary>
public class ObjectPool<T>(Template prefab, Transform parent) : IDisposable where T : class, IDestroyable
{
    readonly Queue<T> _idle = new();

    public Template Prefab { get; } = prefab;

    /// <summary>The parent of new and idle instances.</summary>
    public Transform ParentTransform { get; } = parent;
    public bool IsDisposed { get; private set; }

    public void Preload(int count)
    {
        while (_idle.Count < count) Return(Create());
    }

    /// <summary>Activates and returns the longest-idle instance, or a new one if none is idle.</summary>
    public T Rent()
    {
        T? item = null;
        while (item == null && _idle.TryDequeue(out var waiting)) item = waiting.Alive();
        item ??= Create();
        ObjectOf(item).SetActive(true);
        OnRent(item);
        return item;
    }

    /// <summary>Deactivates an instance and stops its timers and coroutines.</summary>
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
        // A callback above may have returned the item already.
        if (!_idle.Contains(item)) _idle.Enqueue(item);
    }

    /// <summary>Destroys the idle instances. Rented ones are destroyed when they are returned.</summary>
    public void Dispose()
    {
        IsDisposed = true;
        while (_idle.TryDequeue(out var item)) ObjectOf(item).Destroy();
        GC.SuppressFinalize(this);
    }

    /// <summary>Called once for each instance, after it has woken.</summary>
    protected virtual void OnCreate(T item) { }

    /// <summary>Called after the instance is activated.</summary>
    protected virtual void OnRent(T item) { }

    /// <summary>Called before the instance is deactivated, also when it is preloaded.</summary>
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
