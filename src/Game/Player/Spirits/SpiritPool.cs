namespace Game;

/// <summary>Pool of the spirits of one element. Also limits how many remain after impact, and reports their destruction.</summary>
public sealed class SpiritPool(Template prefab, Transform parent, int maxInvokedCount) : ObjectPool<Spirit>(prefab, parent)
{
    /// <summary>Spirits that have hit something and are still active, oldest first.</summary>
    readonly List<Spirit> _invoked = [];

    event Action<Spirit>? InvokeObjectDestroyed;

    public void AddInvokeObjectDestroyedListener(Action<Spirit> handler) => InvokeObjectDestroyed += handler;
    public void RemoveInvokeObjectDestroyedListener(Action<Spirit> handler) => InvokeObjectDestroyed -= handler;

    protected override void OnRent(Spirit item)
    {
        item.Pool = this;
        if (maxInvokedCount > 0) item.OnInvoke += LimitInvokedCount;
        item.OnInvokeObjectDestroyed += RaiseInvokeObjectDestroyed;
    }

    protected override void OnReturn(Spirit item)
    {
        item.OnInvoke -= LimitInvokedCount;
        item.OnInvokeObjectDestroyed -= RaiseInvokeObjectDestroyed;
        _invoked.Remove(item);
    }

    /// <summary>Destroys the oldest impacted spirit when the limit is reached.</summary>
    void LimitInvokedCount(Spirit spirit)
    {
        spirit.OnInvoke -= LimitInvokedCount;
        if (_invoked.Count >= maxInvokedCount) _invoked[0].Destroy();
        _invoked.Add(spirit);
    }

    void RaiseInvokeObjectDestroyed(Spirit spirit)
    {
        if (spirit.CurrentState == Spirit.State.Invoke) InvokeObjectDestroyed?.Invoke(spirit);
    }
}

/// <summary>A map's spirit pools, by element.</summary>
public sealed class SpiritPoolManager : PoolManager<Spirit.SpiritType, Spirit>
{
    /// <summary>MaxInvokedCount limits how many spirits of the element remain after impact; 0 for no limit.</summary>
    public sealed record SpiritOrder(Spirit.SpiritType Type, Template SpiritPrefab, int PoolCount = 1, int MaxInvokedCount = 0)
        : PoolOrder(Type, SpiritPrefab, PoolCount);

    public SpiritPool? GetSpiritPool(Spirit.SpiritType type) => (SpiritPool?)GetPool(type);

    protected override ObjectPool<Spirit> CreatePool(PoolOrder order) =>
        new SpiritPool(order.Prefab, Transform, (order as SpiritOrder)?.MaxInvokedCount ?? 0);
}
