namespace Game;

/// <summary>The spirits of one element, and whoever waits for one of them to destroy something.</summary>
public sealed class SpiritPool(Template prefab, Transform parent, int maxInvokedCount) : ObjectPool<Spirit>(prefab, parent)
{
    /// <summary>Those that have struck and were not yet put away, the oldest first.</summary>
    readonly List<Spirit> _invoked = [];

    event Action<Spirit>? InvokeObjectDestroyed;

    public void AddInvokeObjectDestroyedListener(Action<Spirit> handler) => InvokeObjectDestroyed += handler;
    public void RemoveInvokeObjectDestroyedListener(Action<Spirit> handler) => InvokeObjectDestroyed -= handler;

    protected override void OnRent(Spirit item)
    {
        item.Pool = this;
        if (maxInvokedCount > 0) item.OnInvoke += KeepFew;
        item.OnInvokeObjectDestroyed += Tell;
    }

    protected override void OnReturn(Spirit item)
    {
        item.OnInvoke -= KeepFew;
        item.OnInvokeObjectDestroyed -= Tell;
        _invoked.Remove(item);
    }

    /// <summary>The oldest of too many that have struck has to go.</summary>
    void KeepFew(Spirit spirit)
    {
        spirit.OnInvoke -= KeepFew;
        if (_invoked.Count >= maxInvokedCount) _invoked[0].Destroy();
        _invoked.Add(spirit);
    }

    void Tell(Spirit spirit)
    {
        if (spirit.CurrentState == Spirit.State.Invoke) InvokeObjectDestroyed?.Invoke(spirit);
    }
}

/// <summary>A map's spirits by their elements.</summary>
public sealed class SpiritPoolManager : PoolManager<Spirit.SpiritType, Spirit>
{
    /// <summary>With a limit, only so many of an element stay in the world after they have struck.</summary>
    public sealed record SpiritOrder(Spirit.SpiritType Type, Template SpiritPrefab, int PoolCount = 1, int MaxInvokedCount = 0)
        : PoolOrder(Type, SpiritPrefab, PoolCount);

    public SpiritPool? GetSpiritPool(Spirit.SpiritType type) => (SpiritPool?)GetPool(type);

    protected override ObjectPool<Spirit> CreatePool(PoolOrder order) =>
        new SpiritPool(order.Prefab, Transform, (order as SpiritOrder)?.MaxInvokedCount ?? 0);
}
