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

/// <summary>A map's mob pools, one for each mob type. Unlike its other pools they are usable as soon as they wake.</summary>
public sealed class MobPoolManager : Component
{
    public sealed record PoolOrder(GameConst.MobType Type, Template Prefab, int PoolCount);

    public PoolOrder[] _PoolOrders = [];

    readonly Dictionary<GameConst.MobType, MobPool> _pools = [];

    public MobPool? GetMobPool(GameConst.MobType mobType)
    {
        if (!_pools.TryGetValue(mobType, out var pool)) Log.Error($"MobType:{mobType}のプールが存在しません");
        return pool;
    }

    protected override void Wake()
    {
        foreach (var order in _PoolOrders)
        {
            var pool = new MobPool(order.Prefab, Transform);
            if (_pools.TryAdd(order.Type, pool)) pool.Preload(order.PoolCount);
            else Log.Error($"There are two pools for the mob type {order.Type}.");
        }
    }

    protected override void OnDestroy()
    {
        foreach (var pool in _pools.Values) pool.Dispose();
    }
}
