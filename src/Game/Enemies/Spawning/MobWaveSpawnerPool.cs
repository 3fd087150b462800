using static Game.Spirit;

namespace Game;

/// <summary>The spawners that waves are composed of: ordinary ones by mob type, and those that drop a charger by its element.</summary>
public sealed class MobWaveSpawnerPool
{
    /// <summary>A movement bit (1 to 8) combined with an attack bit (16 to 128).</summary>
    public enum MobType
    {
        WalkMelee = 18, WalkShootNormal = 34, WalkShootFast = 66, WalkShootLarge = 130,
        DriveMelee = 20, DriveShootNormal = 36, DriveShootFast = 68, DriveShootLarge = 132,
        FlyShootNormal = 40, FlyShootFast = 72, FlyShootLarge = 136,
    }

    const int FirstAttackBit = 4;

    List<MobSpawner> _ordinary = [], _chargerDroppers = [];

    /// <summary>Creates one spawner for each ID. IDs without a row are logged and left out.</summary>
    public void Setup(MobParamSO table, Template spawnerTemplate, Transform parent, string[] noChargerMobIDList, string[] chargerMobIDList)
    {
        _ordinary = Create("NoCharger", noChargerMobIDList);
        _chargerDroppers = Create("Charger", chargerMobIDList);

        List<MobSpawner> Create(string kind, string[] ids)
        {
            var spawners = new List<MobSpawner>();
            foreach (var id in ids)
            {
                var spawner = spawnerTemplate.Create(parent).Get<MobSpawner>()!;
                spawner.Object.Name = $"MobSpawner({kind} - {id})";
                spawner._MobParamSO = table;
                spawner.SetParamID(id);
                if (spawner.GetMobParamData() != null) spawners.Add(spawner);
            }
            return spawners;
        }
    }

    public bool HasDroppedCharger() => _chargerDroppers.Exists(static s => s.HasDroppedCharger);

    public MobType[] GetUsableMobTypes() => [.. _ordinary.Select(TypeOf).Distinct()];

    public MobSpawner? GetChargerMobSpawner(SpiritType element) =>
        PickRandom(_chargerDroppers.FindAll(s => s.GetMobParamData()!.DeadPopSpiritType == element), element);

    /// <summary>Prefers a mob that is weak to the element, and falls back to any of the type.</summary>
    public MobSpawner? GetNoChargerMobSpawner(MobType type, SpiritType element)
    {
        var ofType = _ordinary.FindAll(s => TypeOf(s) == type);
        var weak = ofType.FindAll(s => s.GetMobParamData()!.WeakSpiritType == element);
        if (weak.Count == 0 && ofType.Count > 0) Log.Warning($"{type}で弱点{element}に該当するザコがいません");
        return PickRandom(weak.Count > 0 ? weak : ofType, type);
    }

    static MobType TypeOf(MobSpawner spawner)
    {
        var row = spawner.GetMobParamData()!;
        return (MobType)(1 << (int)row.MoveType | 1 << FirstAttackBit + (int)row.AttackType);
    }

    static MobSpawner? PickRandom(List<MobSpawner> spawners, Enum key)
    {
        if (spawners.Count > 0) return spawners[Rng.Range(0, spawners.Count)];
        Log.Error($"{key}に対応するザコが居ません");
        return null;
    }
}
