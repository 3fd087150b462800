namespace Game;

/// <summary>Fires a boss's bullets from the map's pools. Usable from <see cref="BossBase.RunEnterMapProcess"/> on.</summary>
public static class BossBulletLauncher
{
    /// <summary>Looks up a row of the bullet table. An unknown ID is logged, and shots with the null result are skipped.</summary>
    public static BulletParamSO.Data? FindBullet(this BossBase boss, string id)
    {
        if (boss.CachedEnemyBulletManager?.ParamSO.TryGet(id, out var row) == true) return row;
        Log.Error($"{boss.Name}: the map has no bullet \"{id}\".");
        return null;
    }

    /// <summary>Fires a bullet that homes on the player or the partner. Returns null if the map has no pool for it.</summary>
    public static EnemyBullet? ShootHomingBullet(
        this BossBase boss, BulletParamSO.Data? row, Transform launcher, bool isPlayerTarget, int attackKind, bool sendsHints = true)
    {
        if (row == null) return null;
        if (boss.CachedEnemyBulletManager?.PoolManager.GetEnemyBulletPool(row.Id) is not { } pool)
        {
            Log.Error($"弾ID:{row.Id}のプールがマップに存在しません");
            return null;
        }
        var target = BossTarget.Of(isPlayerTarget);
        var bullet = pool.Rent();
        bullet.ShootBullet(boss.Transform, launcher, target.Position, row, attackKind, false, HealthSystem.DamageSource.Boss, target);
        if (!sendsHints) return bullet;

        bullet.OnMove += boss.OnMoveHomingBullet;
        boss.FlavorListener?.OnShootBullet(isHomingBullet: true, isSpiritBullet: true, attackKind);
        return bullet;
    }
}
