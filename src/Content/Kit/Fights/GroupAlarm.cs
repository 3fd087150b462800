namespace Content;

/// <summary>A hit on one mob alarms its whole group, or the player could pick it off from out of its sight.</summary>
public sealed class GroupAlarm : Component
{
    public MobSpawner[] Spawners = [];

    int _hitPoints;

    protected override void Step()
    {
        var hitPoints = 0;
        foreach (var spawner in Spawners) hitPoints += spawner.LivingMob?.HitPoint ?? 0;
        if (hitPoints < _hitPoints)
            foreach (var spawner in Spawners) spawner.LivingMob?.ChangeReactionMode();
        _hitPoints = hitPoints;
    }
}
