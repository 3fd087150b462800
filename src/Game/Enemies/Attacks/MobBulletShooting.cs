namespace Game;

/// <summary>Rents a mob's bullets, holds them at a muzzle while the attack charges, and fires them.</summary>
public sealed class MobBulletShooting(EnemyBulletManager? enemyBulletManager, MobParamSO.Data paramData, string mobName)
{
    readonly List<EnemyBullet> _waiting = [];
    BulletParamSO.Data? _row;
    EnemyBulletPool? _pool;

    public MobParamSO.Data GetMobParamData() => paramData;

    public BulletParamSO.Data? GetBulletParamData()
    {
        if (_row == null && enemyBulletManager?.ParamSO.TryGet(paramData.BulletID ?? "", out _row) != true)
            Log.Error($"{mobName} can't shoot: there is no bullet \"{paramData.BulletID}\".");
        return _row;
    }

    /// <summary>Returns whether bullets can be rented.</summary>
    public bool CacheEnemyBulletPool()
    {
        if (GetBulletParamData() is { } row) _pool ??= enemyBulletManager!.PoolManager.GetEnemyBulletPool(row.Id);
        return _pool != null;
    }

    /// <summary>Rents a harmless bullet that rides on the muzzle. <see cref="CacheEnemyBulletPool"/> must have succeeded.</summary>
    public EnemyBullet RentBullet(Transform muzzleTransform)
    {
        var bullet = _pool!.Rent();
        bullet.EnableCollider(false);
        bullet.Transform.SetParentAndReset(muzzleTransform);
        bullet.Transform.LocalScale = new Vector3(_row!.SizeScale);
        _waiting.Add(bullet);
        return bullet;
    }

    public void ShootBullet(EnemyBullet bullet, Transform attacker, VisibleStateProviderCollection? visibility, Transform target,
        Vector3 targetPos, Transform muzzleTransform, bool isBerserker)
    {
        bullet.Transform.SetParent(enemyBulletManager!.PoolManager.Transform);
        bullet.EnableCollider(true);
        bullet.ShootBullet(attacker, visibility, muzzleTransform, targetPos, _row!, EnemyBullet.NoAttackKind, isBerserker,
            HealthSystem.DamageSource.Mob, target);
        _waiting.Remove(bullet);
    }

    /// <summary>Returns the unfired bullets to their pool; fired ones fly on.</summary>
    public void DeleteAllBullet()
    {
        foreach (var bullet in _waiting) bullet.DeleteBullet();
        _waiting.Clear();
    }
}
