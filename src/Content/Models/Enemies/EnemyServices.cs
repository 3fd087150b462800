namespace Content;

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
        settings.MobFlavorListener = o.Add(new MobFlavorListener { _FSM = MobTalks.Build(o.Child("MobTalks")) });
    }

    protected override void Wake()
    {
        var rows = MobIdsOfMap().Where(MobTable.Rows.Contains).Select(MobTable.Rows.Get).ToList();
        _settings.MobPoolManager!._PoolOrders = [.. MobTable.Species.Select(species => MobsOf(species, rows))];
        _settings.ChargerPoolManager!._PoolOrders =
            [.. rows.Where(row => row.DropCharger).GroupBy(row => row.DeadPopSpiritType).Select(ChargersFor)];

        var bullets = Object.Scene.GetAll<BulletOrder>().Select(b => b.Order)
            .Concat(rows.Where(row => row.BulletID != null).Select(BulletsFor));
        _settings.EnemyBulletManager!.PoolManager._PoolOrders =
            [.. bullets.GroupBy(b => b.Key).Select(same => same.First() with { PoolCount = same.Sum(b => b.PoolCount) })];
    }

    /// <summary>One ID for each spawner. Wave managers may not have created theirs yet, so their lists are counted instead.</summary>
    IEnumerable<string> MobIdsOfMap()
    {
        var inWaves = Object.Scene.GetAll<MobWaveManager>().SelectMany(w => w._NoChargerMobIDList.Concat(w._ChargerMobIDList));
        var placed = Object.Scene.GetAll<MobSpawner>().Where(s => s.Transform.Parent?.Object.Get<MobWaveManager>() == null);
        return inWaves.Concat(placed.Select(s => s._ParamId));
    }

    static MobPoolManager.PoolOrder MobsOf(MobSpecies species, List<MobParamSO.Data> rows) =>
        new(species.Name, MobModel.Of(species), rows.Count(row => row.Species == species.Name));

    static ChargerPoolManager.PoolOrder ChargersFor(IGrouping<Spirit.SpiritType, MobParamSO.Data> droppers)
    {
        var element = droppers.Key;
        var prefab = new Template($"Dropped{element}Charger", o => ChargerModel.Build(o, element));
        return new(element, prefab, droppers.Sum(row => row.NoRespawnAfterDrop ? 1 : ChargersPerMob));
    }

    static EnemyBulletPoolManager.PoolOrder BulletsFor(MobParamSO.Data row)
    {
        var homes = Tables.Get<BulletParamSO>("bullets").Get(row.BulletID!).HomingRate > 0;
        var prefab = row.AttackType == Mob.AttackType.LargeShooter ? BulletModel.Large()
            : homes ? BulletModel.Homing()
            : BulletModel.Normal();
        return new(row.BulletID!, prefab, BulletsPerGun * (row.AttackType == Mob.AttackType.FastShooter ? ShotsPerBurst : 1));
    }
}
