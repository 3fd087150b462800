namespace Game;

/// <summary>Pool of the chargers of one element that defeated mobs drop.</summary>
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
