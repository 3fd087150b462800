namespace Game;

/// <summary>Pools the barrier flashes shown when a spirit of the wrong element is blocked.</summary>
public sealed class BarrierPool(Template prefab, Transform parent) : ObjectPool<Transform>(prefab, parent)
{
    public enum Type
    {
        Partner = 1,
        BossFireLv1 = 101, BossFireLv2 = 104, BossEarthLv2 = 105, BossWindLv2 = 106, BossMultiple = 107,
        MobFireLv1 = 201, MobEarthLv1 = 202, MobWindLv1 = 203,
    }
}

public sealed class BarrierPoolManager : PoolManager<BarrierPool.Type, Transform>
{
    public BarrierPool? GetBarrierPool(BarrierPool.Type type) => (BarrierPool?)GetPool(type);

    protected override ObjectPool<Transform> CreatePool(PoolOrder order) => new BarrierPool(order.Prefab, Transform);
}
