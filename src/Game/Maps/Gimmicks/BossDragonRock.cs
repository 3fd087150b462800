namespace Game;

/// <summary>A rock that is thrown at the player or the partner. A trampoline can catch it and send it back.</summary>
public sealed class BossDragonRock : Component
{
    public enum State { Idle, Thrown, Caught, Reflected, Broken }

    const float ThrownSeconds = 10, ReflectedSeconds = 5, Unlimited = -1;
    const float ReturnDelaySeconds = 2.5f;

    /// <summary>The part that spins.</summary>
    public Transform _Root = null!;

    /// <summary>The whole rock, and the burst that replaces it while it is broken.</summary>
    public SceneObject _Model = null!, _Effect = null!;

    /// <summary>On an object of its own, whose layer decides what the rock can hit.</summary>
    public Collider _AttackTrigger = null!;
    public TriggerEventDispatcher _AttackTriggerDispatcher = null!;
    public Body _Rigidbody = null!;

    /// <summary>Only the rocks of a group float.</summary>
    public FloatingRock? FloatingRock;

    /// <summary>In degrees per second about the root's own axes.</summary>
    public Vector3 _DefaultRotateSpeed;
    public PartnerThreatObject _ThreatObject = null!;

    /// <summary>Called when a broken rock is whole again.</summary>
    public Action? _OnBroken;

    int _damage;
    Transform? _originalRockParent;
    BossDragon? _dragon;
    BossDragonRockGroupController? _group;

    /// <summary>Replaces the default spin until the next throw.</summary>
    public Action<Transform>? RotateRockFunc { get; set; }
    public State CurrentState { get; private set; }

    /// <summary>Seconds until the rock breaks by itself; negative for never.</summary>
    public float LifeTime { get; private set; } = Unlimited;
    public bool IsAttaching => _originalRockParent != null;
    public Vector3 DefaultRotateSpeed => _DefaultRotateSpeed;
    public Vector3 Velocity => _Rigidbody.Velocity;

    public void SetRockGroupController(BossDragonRockGroupController group) => _group = group;

    public void ChangeState(State state, float lifeTime)
    {
        CurrentState = state;
        LifeTime = lifeTime;
    }

    /// <summary>The force is an impulse. Only a rock with a <paramref name="dragon"/> stuns it on its return.</summary>
    public void Throw(BossDragon? dragon, int damage, Vector3 targetPos, float force)
    {
        Object.SetActive(true);
        _dragon = dragon;
        _damage = damage;
        _AttackTrigger.Object.Layer = Const.LayerBossBullet;
        _ThreatObject.Enabled = true;
        RotateRockFunc = null;
        Halt(isKinematic: false);
        _Rigidbody.AddForce((targetPos - Transform.Position).Normalized() * force, ForceMode.Impulse);
        ChangeState(State.Thrown, ThrownSeconds);
    }

    public void OnCatch()
    {
        if (CurrentState != State.Thrown) return;
        Halt(isKinematic: true);
        ChangeState(State.Caught, Unlimited);
    }

    /// <summary>Leaves the rock a free body at rest; the stage launches it.</summary>
    public void OnReflect()
    {
        if (CurrentState != State.Caught) return;
        _AttackTrigger.Object.Layer = Const.LayerDefault;
        Halt(isKinematic: false);
        ChangeState(State.Reflected, ReflectedSeconds);
    }

    public void Revive()
    {
        ChangeState(State.Idle, Unlimited);
        Object.SetActive(true);
        _ThreatObject.Enabled = false;
        Halt(isKinematic: true);
    }

    public void Break()
    {
        // A second break would return the rock to its group twice.
        if (CurrentState == State.Broken) return;
        _ThreatObject.Enabled = false;
        Halt(isKinematic: true);
        Show(isWhole: false);
        BossSound.Play("SE_BOSS_04_ROCK_HIT_PLAYER", Transform);
        ChangeState(State.Broken, Unlimited);
        if (_group != null || _OnBroken != null) Timers.After(this, ReturnDelaySeconds, Return);
    }

    public void Attach(Transform bone, Vector3 localPos, Quaternion localRot)
    {
        if (IsAttaching)
        {
            Log.Warning("既にアタッチ済みです");
            return;
        }
        _originalRockParent = Transform.Parent;
        Transform.SetParent(bone);
        Transform.LocalPose = new Pose(localPos, localRot);
    }

    public void Detach()
    {
        if (!IsAttaching)
        {
            Log.Warning("既にデタッチ済みです");
            return;
        }
        Transform.SetParent(_originalRockParent);
        _originalRockParent = null;
    }

    public void OnHit(Collider other, bool isTrigger)
    {
        if (CurrentState is not (State.Thrown or State.Reflected)) return;
        var layer = other.Object.Layer;
        if (!isTrigger && (layer == Const.LayerDefault || layer == Const.LayerShieldGimmick))
        {
            Break();
        }
        else if (CurrentState == State.Thrown)
        {
            if (BossHit.Damage(other, _damage) != BossVictim.None) Break();
        }
        else if (layer == Const.LayerBoss && other.Object.Tag != Const.TagBulletUnhittable)
        {
            _dragon.Alive()?.OnHitReflectedRock(Transform.Position);
            Break();
        }
    }

    protected override void Wake()
    {
        _Rigidbody.IsKinematic = true;
        _Effect.SetActive(false);
        _ThreatObject.Enabled = false;
        _AttackTriggerDispatcher.TriggerEnterListener += (other, _) => OnHit(other, isTrigger: true);
    }

    protected override void Step()
    {
        if (LifeTime > 0 && (LifeTime -= Clock.Delta) <= 0) Break();
        if (CurrentState is State.Idle or State.Broken) return;
        if (RotateRockFunc != null) RotateRockFunc(_Root);
        else _Root.LocalRotation *= Maths.Euler(_DefaultRotateSpeed * Clock.Delta);
    }

    protected override void OnCollisionEnter(Collision collision) => OnHit(collision.Other, isTrigger: false);

    void Halt(bool isKinematic)
    {
        _Rigidbody.Reset();
        _Rigidbody.IsKinematic = isKinematic;
    }

    void Show(bool isWhole)
    {
        _Model.SetActive(isWhole);
        _Effect.SetActive(!isWhole);
    }

    void Return()
    {
        _Root.LocalRotation = Quaternion.Identity;
        Show(isWhole: true);
        _group?.ReturnRock(this);
        _OnBroken?.Invoke();
    }
}
