using static Game.HealthSystem;

namespace Game;

/// <summary>
/// A pooled projectile of a mob or boss, which flies straight. After an impact it rests where it struck, showing its hit effect, until its
/// lifetime ends. Subscribers of its events last for one shot.
/// </summary>
public abstract class EnemyBullet : Component
{
    /// <summary>The attack kind of bullets that mobs fire.</summary>
    public const int NoAttackKind = -1;

    static readonly RayHit[] SweepHits = new RayHit[32];

    public bool _CanDestroyBySpirit;
    public SoundAgent? _SoundAgent;

    /// <summary>Sweeps each frame's path, to prevent tunnelling.</summary>
    public bool _IsAvoidSlipThrough = true;

    /// <summary>The damage is not reduced on the Shield difficulty.</summary>
    public bool _IgnoreShieldMode;

    /// <summary>Shown after the impact and during the flight.</summary>
    public SceneObject? HitEffect, BulletEffect;
    public Body Rigidbody = null!;
    public TrailRenderer[] _TrailRenderers = [];
    public SphereCollider SphereCollider = null!;
    public SpiritCollisionController? SpiritCollisionController;
    public PartnerThreatObject? _ThreatObject;

    VisibleStateProviderCollection? _attackerVisibility;
    EnemyBulletPool? _pool;
    Vector3 _moveVector;
    int _rayLayerMask;

    public event Action<Collider>? OnHit;

    /// <summary>Raised in each frame of the flight, with the position and the attack kind.</summary>
    public event Action<Vector3, int>? OnMove;

    /// <summary>Fired and not yet returned to its pool.</summary>
    public bool IsAlive { get; private set; }

    /// <summary>Fired and not yet spent by an impact.</summary>
    public bool IsFlying { get; private set; }
    public float LifeTime { get; set; } = 10;
    public float ElapsedTime { get; private set; }
    public int BulletPower { get; private set; } = 1;
    public float BulletSpeed { get; private set; }
    public BulletParamSO.Data BulletParam { get; private set; } = null!;
    public int AttackKind { get; private set; }
    public Transform? AttackerTransform { get; private set; }
    public DamageSource DamageSource { get; private set; }
    public bool IsColliderEnabled => SphereCollider.Enabled;

    public void ShootBullet(Transform? attacker, VisibleStateProviderCollection? visibleStateProvider, Transform launcher,
        Vector3 targetPos, BulletParamSO.Data param, int attackKind, bool isBerserker, DamageSource source, Transform? homingTarget)
    {
        BulletParam = param;
        AttackKind = attackKind;
        AttackerTransform = attacker;
        _attackerVisibility = visibleStateProvider;
        DamageSource = source;
        Transform.Pose = launcher.Pose;
        Transform.LocalScale = new Vector3(param.SizeScale);
        if (isBerserker) Launch(param.BerserkerSpeed, param.BerserkerDamageAmount, targetPos, homingTarget, param.BerserkerHomingRate);
        else Launch(param.Speed, param.DamageAmount, targetPos, homingTarget, param.HomingRate);

        if (!string.IsNullOrEmpty(param.LoopSEID)) PlayLoopSE(param.LoopSEID);
        if (!string.IsNullOrEmpty(param.ShootSEID)) PlaySE(param.ShootSEID, launcher.Pose);
        _ThreatObject?.Enabled = true;
    }

    /// <summary>Without a visibility collection, a hit on the player always shows a marker towards the attacker.</summary>
    public void ShootBullet(Transform? attacker, Transform launcher, Vector3 targetPos, BulletParamSO.Data param, int attackKind,
        bool isBerserker, DamageSource source, Transform? homingTarget) =>
        ShootBullet(attacker, null, launcher, targetPos, param, attackKind, isBerserker, source, homingTarget);

    public void ShootBullet(VisibleStateProviderCollection visibleStateProvider, Transform launcher, Vector3 targetPos,
        BulletParamSO.Data param, int attackKind, bool isBerserker, DamageSource source, Transform? homingTarget) =>
        ShootBullet(visibleStateProvider.Transform, visibleStateProvider, launcher, targetPos, param, attackKind, isBerserker, source,
            homingTarget);

    public void EnableCollider(bool isEnabled) => SphereCollider.Enabled = isEnabled;
    public void SaveAffiliationPool(EnemyBulletPool pool) => _pool = pool;
    public void PlayLoopSE(string id) => _SoundAgent?.Play3D(id, isLoop: true);
    public void OnMoveBullet() => OnMove?.Invoke(Transform.Position, AttackKind);

    public void ChangeEffect(SceneObject? hitEffect, SceneObject? bulletEffect)
    {
        HitEffect = hitEffect;
        BulletEffect = bulletEffect;
    }

    /// <summary>Returns the bullet to its pool.</summary>
    public void DeleteBullet()
    {
        IsAlive = false;
        ElapsedTime = 0;
        EndFlight(isSpent: false);
        OnHit = null;
        OnMove = null;
        foreach (var trail in _TrailRenderers) trail.Clear();
        var pool = _pool;
        _pool = null;
        pool?.Return(this);
    }

    public void BulletImpact(Collider other, bool hitChara)
    {
        GimmickUtils.DispatchDamageToFsmVariable(other.Object, Object, BulletPower);
        if (!hitChara) PlayHitSE(Transform.Position, Quaternion.Identity);
        EndFlight(isSpent: true);
        var onHit = OnHit;
        OnHit = null;
        onHit?.Invoke(other);
    }

    /// <summary>Sweeps the bullet between two positions and stops it at the first thing that it hits.</summary>
    public void AvoidSlipThrough(Vector3 previousPosition, Vector3 currentPosition)
    {
        var path = currentPosition - previousPosition;
        if (path == Vector3.Zero) return;
        var direction = path.Normalized();
        var radius = Transform.LocalScale.X * SphereCollider.Radius;
        // All hits are needed: a trigger zone that lets the bullet pass may lie just in front of a wall.
        PhysicsUtils.SphereCastAllNonAlloc(
            previousPosition, radius, direction, out _, out var count, SweepHits, path.Length(), _rayLayerMask, QueryTriggers.Collide);
        foreach (var hit in SweepHits.AsSpan(0, count))
        {
            if (hit.Distance <= 0 || !CheckForBulletCollided(hit.Collider!, out var hitChara)) continue;
            Transform.Position = previousPosition + direction * hit.Distance;
            BulletImpact(hit.Collider!, hitChara);
            return;
        }
    }

    protected override void Wake()
    {
        if (SpiritCollisionController != null) SpiritCollisionController.OnInvokeSpirit += OnInvokeSpirit;
        _rayLayerMask = PhysicsUtils.GetCollisionLayerMask(Object.Layer);
    }

    protected override void Step()
    {
        if (!IsAlive || Clock.Delta <= 0) return;
        ElapsedTime += Clock.Delta;
        if (ElapsedTime >= LifeTime) DeleteBullet();
        if (!IsFlying) return;

        var previous = Transform.Position;
        Move();
        OnMoveBullet();
        if (IsFlying && _IsAvoidSlipThrough && IsColliderEnabled) AvoidSlipThrough(previous, Transform.Position);
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (IsFlying && CheckForBulletCollided(other, out var hitChara)) BulletImpact(other, hitChara);
    }

    /// <summary>Starts the flight.</summary>
    protected virtual void OnShootBullet(float bulletSpeed, int damageAmount, Vector3 targetPos, Transform? homingTarget, float homingRate)
    {
        _moveVector = (targetPos - Transform.Position).Normalized();
        Transform.LookAt(targetPos);
    }

    /// <summary>Flies for one frame.</summary>
    protected virtual void Move() => Transform.Position += _moveVector * (BulletSpeed * Clock.Delta);

    /// <summary>Returns whether a collider stops the bullet, and deals the damage if it belongs to the player or the partner.</summary>
    protected virtual bool CheckForBulletCollided(Collider other, out bool hitChara)
    {
        hitChara = false;
        var layer = other.Object.Layer;
        if (!IsColliderEnabled || other.IsTrigger && layer == Const.LayerDefault) return false;

        var victim = other.Transform;
        if (layer == Const.LayerPlayerCamera)
            Player.Instance.DamagePlayer(BulletPower, DamageSource, victim.Position, victim.Rotation, _IgnoreShieldMode);
        else if (GameUtils.IsPartnerHitGroupLayer(layer))
            Partner.Instance.DamagePartner(BulletPower, DamageSource, victim.Position, victim.Rotation, _IgnoreShieldMode);
        else return (layer != Const.LayerSpirit || _CanDestroyBySpirit) && other.Object.Tag != Const.TagBulletUnhittable;

        if (AttackerTransform.Alive() is { } attacker && _attackerVisibility.Alive() is not { IsVisible: true })
            Player.Instance.OnHitInvisibleEnemyAttack(attacker);
        return hitChara = true;
    }

    protected virtual void OnInvokeSpirit(SpiritReleaseController.SpiritEvent evt) { }
    protected virtual void PlayHitSE(Vector3 pos, Quaternion rot) => PlaySE("SE_COMMON_HIT_BULLET", new Pose(pos, rot));

    protected static void PlaySE(string id, Pose pose) => SoundManager.Instance.Play3D(id, pose);

    void Launch(float speed, int damage, Vector3 targetPos, Transform? homingTarget, float homingRate)
    {
        if (IsAlive) return;
        IsAlive = true;
        SetFlying(true);
        BulletSpeed = speed;
        BulletPower = damage;
        OnShootBullet(speed, damage, targetPos, homingTarget, homingRate);
    }

    void SetFlying(bool isFlying)
    {
        if (isFlying != IsFlying) Map.Current?.EnemyBulletManager?.FlyingCount += isFlying ? 1 : -1;
        IsFlying = isFlying;
    }

    /// <summary>A spent bullet shows its hit effect and touches nothing; any other is ready for its next shot.</summary>
    void EndFlight(bool isSpent)
    {
        SetFlying(false);
        HitEffect?.SetActive(isSpent);
        BulletEffect?.SetActive(!isSpent);
        EnableCollider(!isSpent);
        _SoundAgent?.Stop();
        _ThreatObject?.Enabled = false;
    }
}

/// <summary>Flies in a straight line through its target point.</summary>
public sealed class NormalBullet : EnemyBullet;

/// <summary>Turns towards a moving target at a limited rate. Without a target it flies straight.</summary>
public sealed class HomingBullet : EnemyBullet
{
    Transform? _targetLocator;
    float _homingRate;

    protected override void OnShootBullet(float bulletSpeed, int damageAmount, Vector3 targetPos, Transform? homingTarget, float homingRate)
    {
        _targetLocator = homingTarget;
        _homingRate = homingRate;
        Transform.LookAt(homingTarget?.Position ?? targetPos);
    }

    protected override void Move()
    {
        if (_targetLocator.Alive() is { } target) EnemyUtils.ObjectHoming(target, Transform, BulletSpeed, _homingRate);
        else Transform.Position += Transform.Forward * (BulletSpeed * Clock.Delta);
    }
}
