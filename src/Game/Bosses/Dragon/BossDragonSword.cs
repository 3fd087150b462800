namespace Game;

/// <summary>One of the Dragon's two sword arms.</summary>
public sealed class BossDragonSword
{
    /// <summary>The hand.</summary>
    public required Transform Clip { get; init; }

    /// <summary>The blade's trigger, enabled during a swing.</summary>
    public required Collider SwordTrigger { get; init; }
    public required TriggerEventDispatcher SwordTriggerDispatcher { get; init; }
    public required Transform SwordShockwavePoint { get; init; }

    /// <summary>Inactive at first. Once activated, it moves and deactivates itself.</summary>
    public required SceneObject SwordSlashShockwave { get; init; }
    public required TriggerEventDispatcher ShockwaveTriggerDispatcher { get; init; }
    public required SoundAgent SwordSoundAgent { get; init; }
}
