namespace Game;

/// <summary>The blast of a spot that hits a wall. It returns to its pool when its effect deactivates the object.</summary>
public sealed class BossKirinSpotExplosion : Component
{
    public Collider _BombCollider = null!;

    public int Damage { get; private set; }
    public BossKirinSpotExplosionPool? Pool { get; private set; }

    public void Initialize(Vector3 pos, Quaternion rot, int damage, float colliderActiveTime, BossKirinSpotExplosionPool pool)
    {
        Transform.SetPose(pos, rot);
        Damage = damage;
        Pool = pool;
        _BombCollider.Enabled = true;
        Timers.After(this, colliderActiveTime, () => _BombCollider.Enabled = false);
        Object.SetActive(true);
    }

    protected override void OnTriggerEnter(Collider other) => BossHit.Damage(other, Damage);

    protected override void OnDisable()
    {
        var pool = Pool;
        Pool = null;
        if (Object.IsAlive) pool?.Return(this);
    }
}

public sealed class BossKirinSpotExplosionPool(Transform parent, Template prefab) : ObjectPool<BossKirinSpotExplosion>(prefab, parent);
