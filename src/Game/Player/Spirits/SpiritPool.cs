namespace Game;

/// <summary>The spirits of one element, and whoever waits for one of them to destroy something.</summary>
public sealed class SpiritPool(Template prefab, Transform parent) : ObjectPool<Spirit>(prefab, parent)
{
    event Action<Spirit>? InvokeObjectDestroyed;

    public void AddInvokeObjectDestroyedListener(Action<Spirit> handler) => InvokeObjectDestroyed += handler;
    public void RemoveInvokeObjectDestroyedListener(Action<Spirit> handler) => InvokeObjectDestroyed -= handler;

    protected override void OnRent(Spirit item) => item.OnInvokeObjectDestroyed += Tell;
    protected override void OnReturn(Spirit item) => item.OnInvokeObjectDestroyed -= Tell;

    void Tell(Spirit spirit) => InvokeObjectDestroyed?.Invoke(spirit);
}

/// <summary>A map's spirits by their elements.</summary>
public sealed class SpiritPoolManager : PoolManager<Spirit.SpiritType, Spirit>
{
    public SpiritPool? GetSpiritPool(Spirit.SpiritType type) => (SpiritPool?)GetPool(type);

    protected override ObjectPool<Spirit> CreatePool(PoolOrder order) => new SpiritPool(order.Prefab, Transform);
}
