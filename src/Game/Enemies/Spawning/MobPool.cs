namespace Game;

public sealed class MobPool(Template prefab, Transform parent) : ObjectPool<Mob>(prefab, parent)
{
    protected override void OnReturn(Mob item)
    {
        item.AI.OnDeath();
        item.SetHandlers(null, null);
        item.SetSpawner(null);
    }
}

/// <summary>A map's mob pools, one for each species. Unlike its other pools they are usable as soon as they wake.</summary>
public sealed class MobPoolManager : Component
{
    public sealed record PoolOrder(string Species, Template Prefab, int PoolCount);

    public PoolOrder[] _PoolOrders = [];

    readonly Dictionary<string, MobPool> _pools = [];

    public MobPool? GetMobPool(string species)
    {
        if (!_pools.TryGetValue(species, out var pool)) Log.Error($"MobType:{species}のプールが存在しません");
        return pool;
    }

    protected override void Wake()
    {
        foreach (var order in _PoolOrders)
        {
            var pool = new MobPool(order.Prefab, Transform);
            if (_pools.TryAdd(order.Species, pool)) pool.Preload(order.PoolCount);
            else Log.Error($"There are two pools for the species {order.Species}.");
        }
    }

    protected override void OnDestroy()
    {
        foreach (var pool in _pools.Values) pool.Dispose();
    }
}
