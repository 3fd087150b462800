namespace Game;

/// <summary>The spawners of a map that have started.</summary>
public sealed class MobSpawnerManager
{
    readonly HashSet<MobSpawner> _spawners = [];

    public void Register(MobSpawner spawner) => _spawners.Add(spawner);
    public void Unregister(MobSpawner spawner) => _spawners.Remove(spawner);

    public bool CheckLivingMobAroundPoint(Vector3 point, float radius)
    {
        foreach (var spawner in _spawners)
            if (spawner.LivingMob is { } mob && Vector3.Distance(mob.Transform.Position, point) <= radius) return true;
        return false;
    }

    /// <summary>Whether a living mob falls to that element.</summary>
    public bool HasLivingMob(Spirit.SpiritType weakness)
    {
        foreach (var spawner in _spawners)
            if (spawner.LivingMob?.MobParamData.WeakSpiritType == weakness) return true;
        return false;
    }
}
