namespace Game;

/// <summary>One object pool for each key, preloaded on wake. The pools become available one frame later.</summary>
public abstract class PoolManager<TKey, TItem> : Component where TKey : notnull where TItem : class, IDestroyable
{
    /// <summary>A pool's key, template and number of preloaded instances.</summary>
    public record PoolOrder(TKey Key, Template Prefab, int PoolCount = 1);

    public PoolOrder[] _PoolOrders = [];

    readonly Dictionary<TKey, ObjectPool<TItem>> _pools = [];
    int _preloadedCount;

    public bool IsPreloaded() => _preloadedCount == _pools.Count;

    protected virtual ObjectPool<TItem> CreatePool(PoolOrder order) => new(order.Prefab, Transform);

    protected virtual string LoadingMessage(TKey key) => $"{key}のプールはまだロード中です";
    protected virtual string MissingMessage(TKey key) => $"{key}のプールは存在しません";

    /// <summary>The error for an order that repeats an earlier one, or null if the order is valid.</summary>
    protected virtual string? DuplicateMessage(PoolOrder order) =>
        _pools.Values.Any(p => p.Prefab == order.Prefab) ? $"{order.Prefab.Name}のプール既に存在します"
        : HasPool(order.Key) ? $"{order.Key}のプール既に存在します"
        : null;

    protected bool HasPool(TKey key) => _pools.ContainsKey(key);

    protected ObjectPool<TItem>? GetPool(TKey key)
    {
        if (!IsPreloaded())
        {
            Log.Warning(LoadingMessage(key));
            return null;
        }
        if (_pools.TryGetValue(key, out var pool)) return pool;
        Log.Error(MissingMessage(key));
        return null;
    }

    protected override void Wake()
    {
        foreach (var order in _PoolOrders)
        {
            if (DuplicateMessage(order) is { } error)
            {
                Log.Error(error);
                continue;
            }
            var pool = _pools[order.Key] = CreatePool(order);
            pool.Preload(order.PoolCount);
            Timers.NextFrame(this, () => _preloadedCount++);
        }
    }

    protected override void OnDestroy()
    {
        foreach (var pool in _pools.Values) pool.Dispose();
    }
}
