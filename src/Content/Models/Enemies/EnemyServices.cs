namespace Content;

/// <summary>
/// Asks the map for a pool of a bullet. Add one anywhere in the map for each row of the bullet table that is fired there.
/// </summary>
public sealed class BulletOrder(string id, Template prefab, int count) : Component
{
    /// <summary>A bullet stays out of its pool for its whole lifetime, so the count should cover ten seconds of fire.</summary>
    public EnemyBulletPoolManager.PoolOrder Order { get; } = new(id, prefab, count);
}

/// <summary>A map's pools of mobs, dropped chargers and bullets. They are sized on wake, by what the finished map contains.</summary>
public sealed class EnemyServices : Component
{
    /// <summary>Enough for a berserk mob that fires without a pause.</summary>
    const int BulletsPerGun = 4, ShotsPerBurst = 3;

    /// <summary>The last charger may still be dissolving when a mob that revives drops the next.</summary>
    const int ChargersPerMob = 2;

    MapSettings _settings = null!;

    public static void Build(MapSettings settings, SceneObject o)
    {
        // The pools are children, so that they wake after their orders have been filled in.
        o.Add(new EnemyServices { _settings = settings });
        settings.MobPoolManager = o.Child("MobPools").Add<MobPoolManager>();
        settings.ChargerPoolManager = o.Child("ChargerPools").Add<ChargerPoolManager>();
        settings.EnemyBulletManager = o.Add(new EnemyBulletManager
        {
            ParamSO = Tables.Get<BulletParamSO>("bullets"),
            PoolManager = o.Child("BulletPools").Add<EnemyBulletPoolManager>(),
        });
        settings.MobFlavorListener = o.Add(new MobFlavorListener { _FSM = MobRemarks.Build(o.Child("MobRemarks")) });
    }

    protected override void Wake()
    {
        var scene = Object.Scene;
        var ids = scene.GetAll<MobWaveManager>().SelectMany(w => w._NoChargerMobIDList.Concat(w._ChargerMobIDList))
            .Concat(scene.GetAll<MobSpawner>().Where(s => s.Object.Transform.Parent?.Object.Get<MobWaveManager>() == null)
                .Select(s => s._ParamId));
        var rows = ids.Where(MobTable.Rows.Contains).Select(MobTable.Rows.Get).ToList();

        _settings.MobPoolManager!._PoolOrders = [.. Enum.GetValues<MobKind>()
            .Select(kind => (Kind: kind, Type: MobTable.Of(kind).GetMobType()))
            .Select(k => new MobPoolManager.PoolOrder(k.Type, MobModel.Of(k.Kind), rows.Count(row => row.GetMobType() == k.Type)))];
        _settings.ChargerPoolManager!._PoolOrders = [.. rows.Where(row => row.DropCharger).GroupBy(row => row.DeadPopSpiritType)
            .Select(drops => new ChargerPoolManager.PoolOrder(drops.Key, DroppedCharger(drops.Key),
                drops.Sum(row => row.NoRespawnAfterDrop ? 1 : ChargersPerMob)))];

        var bullets = scene.GetAll<BulletOrder>().Select(b => b.Order).Concat(rows.Where(row => row.BulletID != null).Select(BulletsFor));
        _settings.EnemyBulletManager!.PoolManager._PoolOrders =
            [.. bullets.GroupBy(b => b.Key).Select(same => same.First() with { PoolCount = same.Sum(b => b.PoolCount) })];
    }

    static Template DroppedCharger(Spirit.SpiritType element) => new($"Dropped{element}Charger", o => ChargerModel.Build(o, element));

    static EnemyBulletPoolManager.PoolOrder BulletsFor(MobParamSO.Data row)
    {
        var homes = Tables.Get<BulletParamSO>("bullets").Get(row.BulletID!).HomingRate > 0;
        var prefab = row.AttackType == Mob.AttackType.LargeShooter ? BulletModel.Large() : homes ? BulletModel.Homing()
            : BulletModel.Normal();
        return new(row.BulletID!, prefab, BulletsPerGun * (row.AttackType == Mob.AttackType.FastShooter ? ShotsPerBurst : 1));
    }
}
