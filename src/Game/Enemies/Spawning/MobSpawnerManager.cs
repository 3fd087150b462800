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

    /// <summary>Whether a shot would meet a mob that walks on as it does now, or miss it by less than the margin.</summary>
    public bool WouldShotMeetMob(Vector3 from, Vector3 velocity, float range, float margin, Spirit.SpiritType? weakness = null)
    {
        var direction = velocity.Normalized();
        foreach (var spawner in _spawners)
        {
            if (spawner.LivingMob is not { } mob || weakness != null && mob.MobParamData.WeakSpiritType != weakness) continue;
            var toMob = mob.MeetingPoint(from, velocity.Length()) - from;
            var ahead = Vector3.Dot(toMob, direction);
            if (ahead > 0 && ahead < range && (toMob - direction * ahead).Length() < mob.ColliderRadius + margin) return true;
        }
        return false;
    }

    /// <summary>Whether any mob lives that falls to the element, or to any.</summary>
    public bool HasLivingMob(Spirit.SpiritType? weakness = null)
    {
        foreach (var spawner in _spawners)
            if (spawner.LivingMob is { } mob && (weakness == null || mob.MobParamData.WeakSpiritType == weakness)) return true;
        return false;
    }

    public bool HasLivingMob(Mob.AttackType attack)
    {
        foreach (var spawner in _spawners)
            if (spawner.LivingMob is { } mob && mob.MobParamData.AttackType == attack) return true;
        return false;
    }

    /// <summary>Whether a living mob would drop a charger of the element.</summary>
    public bool IsChargerCarried(Spirit.SpiritType element)
    {
        foreach (var spawner in _spawners)
            if (spawner.LivingMob?.MobParamData is { DropCharger: true } row && row.DeadPopSpiritType == element) return true;
        return false;
    }
}
