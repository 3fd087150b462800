namespace Content;

/// <summary>Requests a bullet pool. Add one anywhere in a map for each row of the bullet table that is fired there.</summary>
public sealed class BulletOrder(string id, Template prefab, int count) : Component
{
    /// <summary>A bullet stays out of its pool for its whole lifetime, so the count should cover ten seconds of fire.</summary>
    public EnemyBulletPoolManager.PoolOrder Order { get; } = new(id, prefab, count);
}
