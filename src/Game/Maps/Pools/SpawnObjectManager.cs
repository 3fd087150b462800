namespace Game;

/// <summary>A map's objects that can be made at any time, by their IDs.</summary>
public sealed class SpawnObjectManager : PoolManager<string, SpawnObject>
{
    public SpawnObjectPool? GetObjectPool(string objectId) => (SpawnObjectPool?)GetPool(objectId);

    public SpawnObject? GetObject(string objectId) => GetObjectPool(objectId)?.Rent();

    protected override ObjectPool<SpawnObject> CreatePool(PoolOrder order) => new SpawnObjectPool(order.Prefab, Transform);
}
