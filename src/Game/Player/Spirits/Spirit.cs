namespace Game;

/// <summary>An elemental projectile. A hand absorbs it from a charger and holds it until it is shot or released.</summary>
public sealed partial class Spirit : Component
{
    public enum SpiritType { Fire, Earth, Wind }

    [Flags]
    public enum SpiritTypeFlags { Fire = 1, Earth = 2, Wind = 4 }

    public enum State { Inactive, Bullet, Charge, Invoke }

    public SpiritType _Type;

    /// <summary>Controls flight and impact. Enabled from the shot on.</summary>
    public StateMachine? _Fsm;

    /// <summary>Visuals for the flight at each level, and for the impact.</summary>
    public SceneObject? _BulletLv1State, _BulletLv2State, _InvokeState;
    public SpiritReleaseController? _ReleaseController;

    /// <summary>Enabled only in flight.</summary>
    public Collider[] _Colliders = [];
    public TrailRenderer[] _TrailRenderers = [];

    /// <summary>Seconds of flight before the spirit fades out.</summary>
    public float _ShootLifeTime = 2;

    Body? _body;

    /// <summary>Raised on impact.</summary>
    public event Action<Spirit>? OnInvoke;

    /// <summary>Raised when the spirit is destroyed after an impact, along with the object it spawned.</summary>
    public event Action<Spirit>? OnInvokeObjectDestroyed;

    /// <summary>Raised when the spirit leaves the hand. The flag is true for a shot.</summary>
    public event Action<Spirit, bool>? OnRelease;

    public SpiritType Type => _Type;
    public SpiritReleaseController? ReleaseController => _ReleaseController;
    public bool IsLevelUp { get; set; }
    public bool IsShooting { get; set; }
    public State CurrentState { get; set; }

    /// <summary>The object that the state machine spawned on impact.</summary>
    public SceneObject? InvokedObject { get; set; }

    /// <summary>Set by the target to suppress the effects that follow the impact.</summary>
    public bool IsSuppressPostInvoke { get; set; }

    public SpiritPool? Pool { get; set; }

    public void Charge() => ChangeState(State.Charge, forcedChange: false);
    public bool IsCharge() => CurrentState == State.Charge;

    public void LevelUp()
    {
        if (IsLevelUp) return;
        IsLevelUp = true;
        Log.Info($"{Name}: 気がレベルアップした");
    }

    public void Shoot(Vector3 dir, float speed)
    {
        Run(CoShoot(dir, speed, _ShootLifeTime));
        OnRelease?.Invoke(this, true);
    }

    /// <summary>Releases the spirit without a shot.</summary>
    public void Disperse()
    {
        OnRelease?.Invoke(this, false);
        Destroy();
    }

    /// <summary>Resets the spirit and returns it to its pool.</summary>
    public new void Destroy()
    {
        if (CurrentState == State.Invoke) OnInvokeObjectDestroyed?.Invoke(this);
        Reset();
        var pool = Pool;
        Pool = null;
        if (pool != null) pool.Return(this);
        else Object.SetActive(false);
    }

    /// <summary>Takes over another spirit's pose, level and state. A flight continues with a fresh lifetime.</summary>
    public void CopyState(Spirit source)
    {
        Transform.Pose = source.Transform.Pose;
        IsLevelUp = source.IsLevelUp;
        ChangeState(source.CurrentState, forcedChange: true);
        if (CurrentState == State.Bullet && source.IsShooting) Run(CoShoot(source.ShootDir, source.ShootSpeed, _ShootLifeTime));
    }

    /// <summary>Handles an impact: stops at the contact point, plays the hit sound and notifies the target.</summary>
    public void Invoke(Collision collision)
    {
        if (_body != null) _body.Velocity = _body.AngularVelocity = Vector3.Zero;
        SetCollidersEnabled(false);
        if (collision.Points.Count > 0)
        {
            var contact = collision.Points[0];
            Transform.Position = contact.Position;
            PlayHitSound(new Pose(contact.Position, Maths.LookRotation(contact.Normal)));
        }
        ChangeState(State.Invoke, forcedChange: false);
        InvokedObject = _Fsm?.Variables.Find<SceneObject?>("InvokedObject")?.Value;
        _ReleaseController?.Invoke(collision);
        OnInvoke?.Invoke(this);
    }

    public void SetSuppressPostInvoke(bool suppress) => IsSuppressPostInvoke = suppress;

    public void ChangeState(State state, bool forcedChange)
    {
        if (!forcedChange && state == CurrentState) return;
        CurrentState = state;
        _BulletLv1State?.SetActive(state == State.Bullet && !IsLevelUp);
        _BulletLv2State?.SetActive(state == State.Bullet && IsLevelUp);
    }

    public void Reset()
    {
        StopRoutines();
        IsLevelUp = IsShooting = IsSuppressPostInvoke = false;
        ChangeState(State.Inactive, forcedChange: true);
        OnInvoke = OnInvokeObjectDestroyed = null;
        OnRelease = null;
        ShootDir = Vector3.Zero;
        ShootSpeed = 0;
        InvokedObject = null;
        _InvokeState?.SetActive(false);
        if (_Fsm != null) _Fsm.Enabled = false;
        SetCollidersEnabled(false);
        _ReleaseController?.Reset();
        foreach (var trail in _TrailRenderers) trail.Clear();
    }

    protected override void Wake()
    {
        _body = Get<Body>();
        ChangeState(State.Inactive, forcedChange: true);
        SetCollidersEnabled(false);
    }

    void SetCollidersEnabled(bool enabled)
    {
        foreach (var collider in _Colliders) collider.Enabled = enabled;
    }

    void PlayHitSound(Pose pose)
    {
        var sound = _Type switch
        {
            SpiritType.Fire => "SE_PLY_SPIRIT_HIT_FIRE_LV1",
            SpiritType.Earth => "SE_PLY_SPIRIT_HIT_EARTH_LV1",
            SpiritType.Wind => "SE_PLY_SPIRIT_HIT_WIND_LV1",
            _ => null,
        };
        if (sound == null) Log.Warning($"未対応 {_Type}");
        else SoundManager.Instance.Play3D(sound, pose);
    }
}
