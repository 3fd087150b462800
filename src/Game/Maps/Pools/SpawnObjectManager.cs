namespace Game;

/// <summary>A map's pools of spawnable objects, by object ID.</summary>
public sealed class SpawnObjectManager : PoolManager<string, SpawnObject>
{
    public SpawnObjectPool? GetObjectPool(string objectId) => (SpawnObjectPool?)GetPool(objectId);

    public SpawnObject? GetObject(string objectId) => GetObjectPool(objectId)?.Rent();

    protected override ObjectPool<SpawnObject> CreatePool(PoolOrder order) => new SpawnObjectPool(order.Prefab, Transform);
}
