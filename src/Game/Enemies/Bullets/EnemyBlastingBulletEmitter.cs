using static Game.HealthSystem;

namespace Game;

/// <summary>Fires a boss's bullets at the ground under the player or the partner, where they set off a blast.</summary>
public sealed class EnemyBlastingBulletEmitter : Component
{
    /// <summary>A bullet that strikes something this far above its spot sets off no blast.</summary>
    const float MaxImpactHeightMetres = 2;
    const float GroundSearchMetres = 1000;

    /// <summary>A template with an <see cref="EnemyBlastPoint"/>.</summary>
    public Template _OriginalBlastPoint = null!;

    readonly List<EnemyBlastPoint> _blastPoints = [];
    EnemyBulletManager _bulletManager = null!;
    Transform _bulletLaunch = null!;
    BulletParamSO.Data? _bulletParam;
    int _damage;
    float _blastRange;

    /// <summary>A blast has hurt the player or the partner.</summary>
    public event Action? OnHit;
    public event Action<Vector3>? OnBlastPlayed;

    public IReadOnlyList<EnemyBlastPoint> BlastPoints => _blastPoints;
    public bool IsAnyBlastDue => _blastPoints.Exists(static point => point.Object.ActiveSelf);

    /// <summary>
    /// Call once the map is entered. The range is the blast's radius in metres. An unknown bullet is logged, and its shots are skipped.
    /// </summary>
    public void Initialize(string bulletID, Transform bulletLaunch, int damage, float blastRange)
    {
        _bulletManager = Map.Current!.EnemyBulletManager!;
        if (!_bulletManager.ParamSO.TryGet(bulletID, out _bulletParam)) Log.Error($"{Name}: the map has no bullet \"{bulletID}\".");
        _bulletLaunch = bulletLaunch;
        _damage = damage;
        _blastRange = blastRange;
    }

    public void SetBulletParam(BulletParamSO.Data bulletParamData) => _bulletParam = bulletParamData;
    public void SetBlastRange(float blastRange) => _blastRange = blastRange;

    /// <summary><paramref name="onFinished"/> learns whether the blast hurt anybody; it is not called if there was no blast.</summary>
    public void ShootBullet(bool isPlayerTarget, int attackKind, Action<Vector3, int>? onMove = null, Action<bool>? onFinished = null,
        Vector3? offset = null)
    {
        var target = ReferenceResolver.GetLookTransform(isPlayerTarget ? ReferenceResolver.Type.Player : ReferenceResolver.Type.Partner);
        if (target == null || _bulletParam == null) return;
        var spot = target.Position + (offset ?? Vector3.Zero);
        if (PhysicsUtils.RaycastNonAlloc(spot + Vector3.UnitY, -Vector3.UnitY, out var ground, GroundSearchMetres, 1 << Const.LayerDefault))
            spot = ground.Point;

        var point = GetBlastPoint();
        point.OnBlastCompleted += onFinished;
        point.Emit(spot);
        point.ShowCircleAlert();
        if (_bulletManager.PoolManager.GetEnemyBulletPool(_bulletParam.Id) is not { } pool)
        {
            Log.Error($"弾ID:{_bulletParam.Id}のプールがマップに存在しません");
            return;
        }

        var bullet = pool.Rent();
        var generation = point.Generation;
        // The marker of an unseen attack points at the attacker, who may be far from this emitter.
        bullet.ShootBullet(_bulletLaunch, _bulletLaunch, spot, _bulletParam, attackKind, isBerserker: false, DamageSource.Boss,
            point.Transform);
        bullet.OnMove += onMove;
        bullet.OnHit += _ =>
        {
            if (point.Alive()?.Generation == generation) OnImpact(point, bullet.Transform.Position.Y);
        };
    }

    /// <summary>Returns an unused blast point, which is created if there is none.</summary>
    public EnemyBlastPoint GetBlastPoint()
    {
        if (_blastPoints.Find(static p => !p.Object.ActiveSelf) is { } free)
        {
            free.SetRadius(_blastRange);
            free.IsHit = false;
            return free;
        }
        var point = _OriginalBlastPoint.Create(Transform).Get<EnemyBlastPoint>()!;
        point.Initialize(_blastRange);
        point.OnBlastCollided += other => Damage(point, other);
        point.OnLifeTimeCompleted += point.Stop;
        _blastPoints.Add(point);
        return point;
    }

    void OnImpact(EnemyBlastPoint point, float height)
    {
        point.HideCircleAlert();
        if (height - point.Transform.Position.Y >= MaxImpactHeightMetres) return;
        point.PlayBlast();
        OnBlastPlayed?.Invoke(point.Transform.Position);
    }

    void Damage(EnemyBlastPoint point, Collider other)
    {
        var layer = other.Object.Layer;
        var position = other.Transform.Position;
        var direction = Maths.LookRotation(other.Transform.Forward);
        if (GameUtils.IsPlayerHitGroupLayer(layer)) Player.Instance.DamagePlayer(_damage, DamageSource.Boss, position, direction);
        else if (GameUtils.IsPartnerHitGroupLayer(layer)) Partner.Instance.DamagePartner(_damage, DamageSource.Boss, position, direction);
        else return;

        point.DisableAttackCollider();
        point.IsHit = true;
        OnHit?.Invoke();
    }
}
