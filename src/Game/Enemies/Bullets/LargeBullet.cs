namespace Game;

/// <summary>A lobbed bullet that may bend towards its target on the way down. Level 1 spirits shrink it; level 2 destroys it.</summary>
public sealed class LargeBullet : EnemyBullet
{
    const float LifeSeconds = 20;
    const float ShrinkSeconds = 0.5f;

    /// <summary>The fraction of the arc over which the launch slope is measured.</summary>
    const float LaunchRate = 0.01f;

    /// <summary>Towards a target above its usual arc, the bullet clears the straight line by this much.</summary>
    const float MinArcMetres = 1;

    static readonly PerGame<LargeBullet?> LastShrunk = new(static () => null);
    static readonly PerGame<bool> WasBurst = new(static () => false);

    EnemyUtils.Quadratic _parabola;
    float _parabolicHeight, _horizontalSpeed, _duration, _homingRate;
    Vector3 _directionXZ;
    Transform? _targetLocator;

    /// <summary>Null until homing starts at the top of the arc.</summary>
    Quaternion? _homingRotation;
    Routine? _shrinking;

    public LargeBullet() => LifeTime = LifeSeconds;

    /// <summary>Whether one that a spirit has made smaller is still on its way.</summary>
    public static bool IsShrunkFlying => LastShrunk.Value.Alive() is { IsFlying: true };

    /// <summary>Whether the player has ever shot one, in this save slot.</summary>
    public static bool HasPlayerShotAny => SaveDataManager.Instance.GetCurrentUserData()
        is { IsFirstLargeBulletReduceFlavorPlayed: true } or { IsDisableLargeBulletFlavor: true };

    /// <summary>Whether a strong spirit has burst one since the game was started.</summary>
    public static bool HasStrongSpiritBurstAny => WasBurst.Value;

    public int CurrentDurability { get; private set; }
    public bool IsScaleChanging => _shrinking is { IsDone: false };

    static MobFlavorListener? FlavorListener => Mob.GetMobFlavorListener();

    /// <summary>Sets the height of the next shot above its start, halfway to the target.</summary>
    public void SetParabolicHeight(float parabolicHeight) => _parabolicHeight = parabolicHeight;

    protected override void OnShootBullet(float bulletSpeed, int damageAmount, Vector3 targetPos, Transform? homingTarget, float homingRate)
    {
        CurrentDurability = BulletParam.Durability;
        _targetLocator = homingTarget;
        _homingRate = homingRate;
        _homingRotation = null;

        var start = Transform.Position;
        if (EnemyUtils.IsOnVerticalLine(start, targetPos)) targetPos.X += EnemyUtils.MinArcSpanMetres;
        _parabola = EnemyUtils.GetParabolaQuadratic(start, targetPos, _parabolicHeight);
        if (!_parabola.IsConvexUpwards)
            _parabola = EnemyUtils.GetParabolaQuadratic(start, targetPos, (targetPos.Y - start.Y) / 2 + MinArcMetres);

        // The bullet's speed is its speed along the launch slope.
        var slope = new Vector2(MathF.Abs(_parabola.EndX - _parabola.StartX) * LaunchRate, _parabola.GetY(LaunchRate) - _parabola.GetY(0));
        var offset = (targetPos - start).Flat();
        _horizontalSpeed = bulletSpeed * slope.X / slope.Length();
        _directionXZ = offset.Normalized();
        _duration = offset.Length() / _horizontalSpeed;
        OnHit += OnHitBullet;
    }

    protected override void Move()
    {
        var position = Transform.Position;
        var rate = ElapsedTime / _duration;
        var rise = _parabola.GetY(rate) - position.Y;
        var step = (_directionXZ * (_horizontalSpeed * Clock.Delta)) with { Y = rise };
        if (_homingRate > 0 && rate > _parabola.GetVertexRate() && _targetLocator.Alive() is { } target)
        {
            (var homing, _homingRotation) =
                EnemyUtils.GetParabolaHoming(target, position, _horizontalSpeed, _homingRotation ?? Maths.LookRotation(step), _homingRate);
            step = homing with { Y = rise };
        }
        Transform.SetPose(position + step, Maths.LookRotation(step));
        Rigidbody.Reset();
    }

    protected override bool CheckForBulletCollided(Collider other, out bool hitChara)
    {
        hitChara = false;
        var layer = other.Object.Layer;
        if (layer == Const.LayerSpirit || layer == Const.LayerSpiritObject && IsScaleChanging) return false;
        return base.CheckForBulletCollided(other, out hitChara);
    }

    protected override void OnCollisionEnter(Collision collision) => OnTriggerEnter(collision.Other);

    protected override void OnInvokeSpirit(SpiritReleaseController.SpiritEvent evt)
    {
        evt.IsSuppressPostInvoke = true;
        if (!IsFlying) return;
        CurrentDurability = evt.IsLevelUp ? 0 : CurrentDurability - 1;
        if (CurrentDurability > 0) LastShrunk.Value = this;
        WasBurst.Value |= evt.IsLevelUp;
        if (evt.IsLevelUp || CurrentDurability > 0) TellListener(evt.IsLevelUp);
        if (CurrentDurability > 0)
        {
            _shrinking?.Stop();
            _shrinking = Run(UpdateBulletScale(new Vector3(BulletParam.SizeScale * CurrentDurability / BulletParam.Durability)));
            return;
        }
        DeleteBullet();
        TrophyManager.Instance.UpdateTrophyProgress(new(TrophySettingSO.TrophyType.Condition, "LargeBulletDestroyed", Count: 1));
    }

    protected override void PlayHitSE(Vector3 pos, Quaternion rot)
    {
        var isReduced = CurrentDurability < BulletParam.Durability;
        PlaySE(isReduced ? "SE_MOB_HIT_REDUCED_LARGE_BULLET" : "SE_MOB_HIT_FULL_LARGE_BULLET", new Pose(pos, rot));
    }

    /// <summary>A player who bursts a bullet before ever shrinking one needs no hints about them.</summary>
    static void TellListener(bool isLevelUp)
    {
        if (SaveDataManager.Instance.GetCurrentUserData() is not { } slot) return;
        var isFirstHit = !slot.IsFirstLargeBulletReduceFlavorPlayed;
        if (isFirstHit && isLevelUp) slot.IsDisableLargeBulletFlavor = true;
        else if (isFirstHit) slot.IsFirstLargeBulletReduceFlavorPlayed = true;

        if (slot.IsDisableLargeBulletFlavor) FlavorListener?.OnDisableLargeBulletFlavor();
        else if (isLevelUp) FlavorListener?.OnDisappearLargeBulletByLv2Spirit();
        else if (isFirstHit) FlavorListener?.OnFirstReduceLargeBullet();
        else FlavorListener?.OnReduceLargeBullet();
    }

    static void OnHitBullet(Collider collider)
    {
        var layer = collider.Object.Layer;
        if (collider.IsTrigger || GameUtils.IsPartnerHitGroupLayer(layer) || GameUtils.IsPlayerHitGroupLayer(layer)) return;
        FlavorListener?.OnHitLargeBulletToObstacle();
    }

    IEnumerator<Wait> UpdateBulletScale(Vector3 endScale)
    {
        var startScale = Transform.LocalScale;
        for (var time = 0f; time <= ShrinkSeconds; time += Clock.Delta)
        {
            Transform.LocalScale = Maths.Lerp(startScale, endScale, time / ShrinkSeconds);
            yield return Wait.Frame;
        }
        Transform.LocalScale = endScale;
    }
}
