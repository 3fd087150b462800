using static Game.Spirit;

namespace Game;

/// <summary>One wave: spawners of different mob types, each at a locator of its own, whose weak elements take turns.</summary>
public sealed class MobWave
{
    public sealed record InitParam(
        MobWaveSpawnerPool SpawnerPool, MobWaveSpawnLocator[] GroundMobSpawnLocators, MobWaveSpawnLocator[] FlyMobSpawnLocators)
    {
        public bool HasChargerMob { get; init; } = true;
        public SpiritType ChargerSpiritType { get; init; }
        public int MobCount { get; init; } = 2;
    }

    readonly record struct WaveSpawner(MobSpawner Spawner, Transform Locator);

    /// <summary>In the order in which they open. The charger mob, if any, comes last.</summary>
    readonly List<WaveSpawner> _spawners = [];
    readonly List<MobWaveSpawnLocator> _freeGroundLocators, _freeFlyLocators;

    /// <summary>The hint names the wave in error messages.</summary>
    public MobWave(InitParam param, string hint)
    {
        _freeGroundLocators = Shuffled(param.GroundMobSpawnLocators);
        _freeFlyLocators = Shuffled(param.FlyMobSpawnLocators);

        var element = SpiritType.Wind;
        if (param.HasChargerMob && param.SpawnerPool.GetChargerMobSpawner(param.ChargerSpiritType) is { } chargerMob)
        {
            if (!TryAdd(chargerMob, ref element))
            {
                Log.Error($"チャージャーを落とすザコのSpawnerをセットする場所がありません ({hint})");
                return;
            }
        }
        foreach (var type in Shuffled(param.SpawnerPool.GetUsableMobTypes()))
        {
            if (_spawners.Count >= param.MobCount) break;
            if (param.SpawnerPool.GetNoChargerMobSpawner(type, element) is { } spawner) TryAdd(spawner, ref element);
        }
    }

    public void Open()
    {
        foreach (var (spawner, locator) in _spawners)
        {
            spawner.Transform.Pose = locator.Pose;
            spawner.Open();
        }
    }

    public void RequestClose() => _spawners.ForEach(static s => s.Spawner.RequestClose());
    public bool IsClosed() => _spawners.TrueForAll(static s => s.Spawner.IsClosed());
    public void ChangeBerserker() => _spawners.ForEach(static s => s.Spawner.LivingMob?.ChangeBerserker());

    /// <summary>Gives the spawner a free locator, and moves on to the element that the next mob should be weak to.</summary>
    bool TryAdd(MobSpawner spawner, ref SpiritType nextElement)
    {
        var row = spawner.GetMobParamData()!;
        var flies = row.MoveType == Mob.MoveType.Fly;
        var free = flies ? _freeFlyLocators : _freeGroundLocators;
        if (free.Find(l => flies || l.SpiritType == row.WeakSpiritType) is not { } locator) return false;
        free.Remove(locator);
        // The charger mob has been added first, so that it gets the locator that it needs.
        _spawners.Insert(0, new WaveSpawner(spawner, locator.Transform));
        nextElement = Next(row.WeakSpiritType);
        return true;
    }

    static SpiritType Next(SpiritType element)
    {
        if (!Enum.IsDefined(element)) Log.Error($"不明な属性が指定されました({element})");
        return element switch
        {
            SpiritType.Fire => SpiritType.Wind,
            SpiritType.Wind => SpiritType.Earth,
            _ => SpiritType.Fire,
        };
    }

    static List<T> Shuffled<T>(T[] items)
    {
        var list = new List<T>(items);
        AlgorithmUtils.Shuffle(list);
        return list;
    }
}
