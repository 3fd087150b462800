namespace Game;

/// <summary>The chargers of one element that fallen mobs leave behind. They wait like new.</summary>
public sealed class ChargerPool(Template prefab, Transform parent) : ObjectPool<Charger>(prefab, parent)
{
    protected override void OnRent(Charger item) => item.SaveAffiliationPool(this);
    protected override void OnReturn(Charger item) => item.ResetCharger();
}

public sealed class ChargerPoolManager : PoolManager<Spirit.SpiritType, Charger>
{
    public ChargerPool? GetChargerPool(Spirit.SpiritType type) => (ChargerPool?)GetPool(type);

    protected override ObjectPool<Charger> CreatePool(PoolOrder order) => new ChargerPool(order.Prefab, Transform);
}
