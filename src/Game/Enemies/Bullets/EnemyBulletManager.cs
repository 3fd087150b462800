namespace Game;

/// <summary>A map's bullet table and bullet pools.</summary>
public sealed class EnemyBulletManager : Component
{
    public BulletParamSO ParamSO = null!;
    public EnemyBulletPoolManager PoolManager = null!;

    /// <summary>How many bullets are on their way.</summary>
    public int FlyingCount { get; set; }
}

/// <summary>One pool for each bullet ID. Several IDs may share a template.</summary>
public sealed class EnemyBulletPoolManager : PoolManager<string, EnemyBullet>
{
    public EnemyBulletPool? GetEnemyBulletPool(string bulletID) => (EnemyBulletPool?)GetPool(bulletID);

    protected override ObjectPool<EnemyBullet> CreatePool(PoolOrder order) => new EnemyBulletPool(order.Prefab, Transform);
    protected override string LoadingMessage(string key) => "EnemyBulletのプールはまだロード中です";
    protected override string MissingMessage(string key) => $"弾ID:{key}の弾のプールが存在しません";
    protected override string? DuplicateMessage(PoolOrder order) => HasPool(order.Key) ? $"弾ID:{order.Key}のプール既に存在します" : null;
}

public sealed class EnemyBulletPool(Template prefab, Transform parent) : ObjectPool<EnemyBullet>(prefab, parent)
{
    protected override void OnRent(EnemyBullet item) => item.SaveAffiliationPool(this);
}
