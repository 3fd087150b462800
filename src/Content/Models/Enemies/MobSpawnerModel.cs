using static Game.Spirit;

namespace Content;

/// <summary>Builds spawners with their effects, and the wave manager that copies one.</summary>
public static class MobSpawnerModel
{
    /// <summary>Waves need a locator for each element on the ground, so these repeat around the ring.</summary>
    static readonly SpiritType[] Elements = Enum.GetValues<SpiritType>();

    static readonly Template WaveSpawner = new("WaveSpawner", o =>
    {
        o.SetActive(false);
        Add(o, id: "")._SkipDetectionRayCast = true;
    });

    public static MobSpawner Add(SceneObject o, string id) => o.Add<MobSpawner>(spawner =>
    {
        spawner._ParamId = id;
        spawner._MobParamSO = MobTable.Rows;
        spawner._MoveHighPrecision = true;
        spawner._PrepareRespawnEffect = MobEffects.BuildPrepareRespawn(o);
        spawner._RespawnEffect = MobEffects.BuildRespawn(o);
        spawner._ChargerAppearEffects = Array.ConvertAll(Elements, e => MobEffects.BuildChargerAppear(o, e, spawner._ChargerAppearTime));
        spawner._PrepareRespawnOnOutOfSightEvent = static () => Map.Current?.MobFlavorListener?.SendEventToFSM(MobTalks.BackBehindEvent);

        // A renderer without a mesh draws nothing, but knows whether its position is in view.
        var spot = MobRig.Mount("Spot", o.Transform, Vector3.UnitY).Object;
        spot.Add<MeshRenderer>();
        spawner._VisibleStateProvider = spot.Add<VisibleStateProvider>();
    });

    /// <summary>
    /// Adds a wave manager whose mobs appear on a ring around the object, facing its centre. Its waves draw from the given species, which
    /// must move; the first one also carries the chargers.
    /// </summary>
    public static MobWaveManager AddWaves(SceneObject o, float radius, MobSpecies[] species, params MobWaveManager.PhaseParam[] phases)
    {
        const int GroundLocatorCount = 6, FlyLocatorCount = 2;
        return o.Add(new MobWaveManager
        {
            _MobParamSO = MobTable.Rows,
            _SpawnerTemplate = WaveSpawner,
            _PhaseParams = phases,
            _NoChargerMobIDList = [.. species.SelectMany(s => Elements.Select(e => MobTable.Id(s, e)))],
            _ChargerMobIDList = [.. Elements.Select(e => MobTable.Id(species[0], Elements[((int)e + 1) % Elements.Length], drops: e))],
            _GroundMobSpawnLocators = Ring(GroundLocatorCount, firstYaw: 0),
            _FlyMobSpawnLocators = Ring(FlyLocatorCount, firstYaw: 30),
        });

        MobWaveSpawnLocator[] Ring(int count, float firstYaw) => [.. Enumerable.Range(0, count).Select(i => o.Child("Locator", locator =>
        {
            var outwards = Maths.Euler(0, firstYaw + i * 360f / count, 0).Forward();
            locator.Transform.LocalPose = new Pose(outwards * radius, Maths.LookRotation(-outwards));
        }).Add(new MobWaveSpawnLocator { SpiritType = Elements[i % Elements.Length] }))];
    }
}
