namespace Game;

/// <summary>
/// A floating block: the Kirin's foothold and its ammunition. The player can catch a flying one with the magnet and tear it loose, after
/// which it falls as a bomb. A hidden spot is only a foothold in the air.
/// </summary>
public sealed class BossKirinSpot : Component
{
    public enum State { Free, Using, Summon, CurveBullet, StraightBullet, BombBullet, Lost }

    /// <summary>The pull that tears a spot loose, and the part of a swing in which that is possible.</summary>
    const float UnlinkForceMag = 130, UnlinkableRate = 0.91f;
    const float SEFadeOutTime = 0.3f;
    const float BombGravity = -4.9f;

    /// <summary>A thrown or falling spot crumbles this far from its home.</summary>
    const float MaxRangeMetres = 60;

    static readonly int GeneratorCenterId = ShaderValue.Id("_GeneratorCenter");

    /// <summary>Otherwise it starts lost.</summary>
    public bool _HoldOnStart;
    public bool IsHidden;

    /// <summary>Random choices avoid it.</summary>
    public bool IsDeprecated;
    public SceneObject _SpotRoot = null!;

    /// <summary>The block itself; its transform is what moves.</summary>
    public Grabbable Grabbable = null!;
    public Animator _Animator = null!;
    public Renderer _MeshRenderer = null!;

    /// <summary>Gets "ON" when the block rests and "OFF" when the Kirin grabs it.</summary>
    public StateMachine _HolderFSM = null!;
    public Transform StandLocator = null!, CenterLocator = null!;
    public CollisionEventDispatcher _SpotCollisionEventDispatcher = null!;
    public Collider _BulletCollider = null!;
    public TriggerEventDispatcher _BulletTriggerEventDispatcher = null!;
    public float _BombColliderActiveTime = 1;
    public SceneObject _CollapseEffect = null!;
    public SoundAgent _SoundAgent = null!;

    readonly ResistanceForce _resistance = new();
    BossKirin.SpotBulletAttackParam _attack = new();
    BossKirinSpotExplosionPool? _explosionPool;
    Pose _home;
    Vector3 _gravityBallPosition, _bombVelocity;

    // The swing is a cubic Bézier curve through these points to the home position.
    Vector3 _shootStart, _shootTarget, _shootExtension;
    float _curveLength, _curveTravel;

    /// <summary>Raised when the flying spot hits the player or the partner.</summary>
    public event Action? OnHit;

    public State CurrentState { get; private set; }
    public float UsingTime { get; private set; }
    public Vector3 LastBulletDirection { get; private set; }
    public float LastBulletSpeed { get; private set; }

    public bool IsFlying => CurrentState is State.CurveBullet or State.StraightBullet or State.BombBullet;
    public bool CanUnlink =>
        CurrentState == State.StraightBullet || CurrentState == State.CurveBullet && _curveTravel < UnlinkableRate * _curveLength;

    Transform Block => Grabbable.Transform;

    public State GetState() => CurrentState;
    public void Stay() => SetState(State.Using);
    public void Free() => SetState(State.Free);

    public void SetState(State state)
    {
        if (state != CurrentState) UsingTime = 0;
        CurrentState = state;
    }

    /// <summary>Puts the block on its home position.</summary>
    public void Hold()
    {
        SetState(State.Free);
        EndFlight();
        Block.Pose = _home;
        Block.Object.SetActive(true);
        _Animator.SetTrigger("FadeToNormal");
        _HolderFSM.Send("ON");
    }

    public void Lost()
    {
        SetState(State.Lost);
        EndFlight();
        Block.Object.SetActive(false);
    }

    public void Summon(Vector3 gravityBallPos)
    {
        SetState(State.Summon);
        Block.Object.SetActive(true);
        _Animator.SetTrigger("SwitchToControlled");
        _gravityBallPosition = gravityBallPos;
    }

    public void Grab()
    {
        SetState(State.Using);
        BossSound.Play("SE_BOSS_03_BLOCK_GRAB", CenterLocator);
        _HolderFSM.Send("OFF");
        _Animator.ResetTrigger("FadeToNormal");
        _Animator.SetTrigger("FadeToControlled");
    }

    public void Ungrab()
    {
        SetState(State.Free);
        _HolderFSM.Send("ON");
        _Animator.SetTrigger("FadeToNormal");
    }

    /// <summary>Swings the block past the target, at the given height, and back to its home.</summary>
    public void ShootToOrigin(
        Vector3 targetPos, float baseHeight, BossKirin.SpotBulletAttackParam attackParam, BossKirinSpotExplosionPool explosionPool)
    {
        _shootStart = Block.Position with { Y = baseHeight };
        _shootTarget = targetPos with { Y = baseHeight };
        _shootExtension = 2 * _shootTarget - _shootStart;
        _curveLength = Vector3.Distance(_shootStart, _shootTarget) + Vector3.Distance(_shootTarget, _home.Position);
        _curveTravel = 0;
        Launch(State.CurveBullet, Vector3.Zero, attackParam, explosionPool);
    }

    /// <summary>Throws the block straight at the target; the height is not used.</summary>
    public void ShootToTarget(
        Vector3 targetPos, float baseHeight, BossKirin.SpotBulletAttackParam attackParam, BossKirinSpotExplosionPool explosionPool) =>
        Launch(State.StraightBullet, (targetPos - Block.Position).Normalized(), attackParam, explosionPool);

    /// <summary>Takes the block out of the Kirin's control, so that it falls.</summary>
    public void Unlink()
    {
        SetState(State.BombBullet);
        Grabbable.IsEnabled = false;
        _bombVelocity = LastBulletDirection * LastBulletSpeed;
        BossSound.Play("SE_BOSS_03_BLOCK_RELEASE", CenterLocator);
    }

    public void Break(bool explode)
    {
        if (explode && _explosionPool is { } pool)
        {
            pool.Rent().Initialize(CenterLocator.Position, CenterLocator.Rotation, _attack.ExplodeDamage, _BombColliderActiveTime, pool);
        }
        else
        {
            _CollapseEffect.Transform.Pose = CenterLocator.Pose;
            _CollapseEffect.SetActive(true);
        }
        _Animator.SetTrigger("SwitchToNormal");
        Lost();
    }

    protected override void Wake()
    {
        _home = Block.Pose;
        _SpotCollisionEventDispatcher.CollisionEnterListener += OnBlockCollision;
        _BulletTriggerEventDispatcher.TriggerEnterListener += OnBulletTrigger;
        if (_HoldOnStart) Hold();
        else Lost();
        if (IsHidden) _SpotRoot.SetActive(false);
    }

    protected override void Step()
    {
        // The pull is counted per frame, so it must not add up while the game is paused.
        if (Clock.Delta <= 0) return;
        switch (CurrentState)
        {
            case State.Using: UsingTime += Clock.Delta; break;
            case State.Summon: _MeshRenderer.Values.Set(GeneratorCenterId, new Vector4(_gravityBallPosition, 0)); break;
            case State.CurveBullet: StepSwing(); break;
            case State.StraightBullet: StepThrow(); break;
            case State.BombBullet: StepFall(); break;
        }
    }

    void Launch(State state, Vector3 direction, BossKirin.SpotBulletAttackParam attack, BossKirinSpotExplosionPool explosionPool)
    {
        SetState(state);
        _attack = attack;
        _explosionPool = explosionPool;
        LastBulletDirection = direction;
        LastBulletSpeed = 0;
        _resistance.Clear();
        _BulletCollider.Enabled = true;
        Grabbable.IsEnabled = true;
        _SoundAgent.Play3D("SE_BOSS_03_BLOCK_THROW", isLoop: true);
    }

    void EndFlight()
    {
        _BulletCollider.Enabled = false;
        Grabbable.IsEnabled = false;
        _SoundAgent.Stop(SEFadeOutTime);
    }

    void StepSwing()
    {
        _curveTravel += StepSpeed() * Clock.Delta;
        var rate = Maths.Clamp01(_curveTravel / _curveLength);
        var position = CurveUtils.CubicBezierCurve(_shootStart, _shootTarget, _shootExtension, _home.Position, rate);
        LastBulletDirection = (position - Block.Position).Normalized();
        Block.Position = position;
        if (rate >= 1) Hold();
        else StepResistance();
    }

    void StepThrow()
    {
        Block.Position += LastBulletDirection * (StepSpeed() * Clock.Delta);
        if (IsOutOfRange) Break(explode: false);
        else StepResistance();
    }

    void StepFall()
    {
        _bombVelocity.Y += BombGravity * Clock.Delta;
        Block.Position += _bombVelocity * Clock.Delta;
        if (IsOutOfRange) Break(explode: false);
    }

    bool IsOutOfRange => Vector3.DistanceSquared(Block.Position, _home.Position) >= MaxRangeMetres * MaxRangeMetres;

    float StepSpeed() => LastBulletSpeed = Grabbable.IsBeingGrabbed
        ? MathF.Max(LastBulletSpeed + _attack.SpotDcceleration * Clock.Delta, _attack.SpotMinSpeed)
        : MathF.Min(LastBulletSpeed + _attack.SpotAcceleration * Clock.Delta, _attack.SpotMaxSpeed);

    void StepResistance()
    {
        if (!CanUnlink || !Grabbable.IsBeingGrabbed) _resistance.Clear();
        else if (_resistance.Update(Grabbable, LastBulletDirection, UnlinkForceMag)
            && _resistance.TotalResistanceForceMag >= UnlinkForceMag)
            Unlink();
    }

    void OnBlockCollision(Collision collision)
    {
        var other = collision.Other.Object;
        if (!IsFlying || other.Layer != Const.LayerDefault) return;
        if (other.Tag == Const.TagBossKirinMagnetNoCollision)
        {
            Log.Info($"{other.Name}はすり抜けます");
            return;
        }
        BossSound.Play("SE_BOSS_03_BLOCK_HIT_WALL", CenterLocator);
        Break(explode: true);
    }

    void OnBulletTrigger(Collider other, TriggerEventDispatcher _)
    {
        if (!IsFlying || BossHit.Damage(other, _attack.SpotDamage) == BossVictim.None) return;
        OnHit?.Invoke();
        BossSound.Play("SE_BOSS_03_BLOCK_HIT_PLAYER", CenterLocator);
        // A swung block has to return home.
        if (CurrentState == State.StraightBullet) Break(explode: false);
    }
}
