namespace Content;

/// <summary>
/// Asks the map for a pool of a bullet. Add one anywhere in the map for each row of the bullet table that is fired there.
/// </summary>
public sealed class BulletOrder(string id, Template prefab, int count) : Component
{
    /// <summary>A bullet stays out of its pool for its whole lifetime, so the count should cover ten seconds of fire.</summary>
    public EnemyBulletPoolManager.PoolOrder Order { get; } = new(id, prefab, count);
}

/// <summary>A map's enemy pools. They are sized on wake, by what the finished map contains.</summary>
public sealed class EnemyServices : Component
{
    MapSettings _settings = null!;

    public static void Build(MapSettings settings, SceneObject o)
    {
        // The pools are children, so that they wake after their orders have been filled in.
        o.Add(new EnemyServices { _settings = settings });
        settings.EnemyBulletManager = o.Add(new EnemyBulletManager
        {
            ParamSO = Tables.Get<BulletParamSO>("bullets"),
            PoolManager = o.Child("Bullets").Add<EnemyBulletPoolManager>(),
        });
    }

    protected override void Wake()
    {
        var bullets = Object.Scene.GetAll<BulletOrder>().Select(b => b.Order);
        _settings.EnemyBulletManager!.PoolManager._PoolOrders =
            [.. bullets.GroupBy(b => b.Key).Select(same => same.First() with { PoolCount = same.Sum(b => b.PoolCount) })];
    }
}
