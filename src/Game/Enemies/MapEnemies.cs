namespace Game;

// Enemy services that a map holds and hands out.

/// <summary>A spawn point for mobs.</summary>
public sealed class MobSpawner : Component;

/// <summary>The spawners of a map.</summary>
public sealed class MobSpawnerManager;

public sealed class MobPoolManager : Component;
