namespace Game;

// What a map holds for its enemies. It only hands them out.

/// <summary>A place where a mob appears.</summary>
public sealed class MobSpawner : Component;

/// <summary>The spawners of a map.</summary>
public sealed class MobSpawnerManager;

public sealed class MobPoolManager : Component;

public sealed class EnemyBulletManager : Component;

/// <summary>Has the partner remark on what mobs do.</summary>
public sealed class MobFlavorListener : Component;
