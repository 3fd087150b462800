namespace Game;

/// <summary>An elemental bullet: a charger gives it, a hand holds it until it is shot or set free, and what it strikes is told.</summary>
public sealed partial class Spirit : Component
{
    public enum SpiritType { Fire, Earth, Wind }

    [Flags]
    public enum SpiritTypeFlags { Fire = 1, Earth = 2, Wind = 4 }

    public enum State { Inactive, Bullet, Charge, Invoke }

    public SpiritType _Type;

    /// <summary>What it does in flight and after it has struck. It runs from the shot on.</summary>
    public StateMachine? _Fsm;

    /// <summary>Its looks: in flight by its level, and where it has struck.</summary>
    public SceneObject? _BulletLv1State, _BulletLv2State, _InvokeState;
    public SpiritReleaseController? _ReleaseController;

    /// <summary>Solid in flight only.</summary>
    public Collider[] _Colliders = [];
    public TrailRenderer[] _TrailRenderers = [];

    /// <summary>Seconds that it flies before it fades.</summary>
    public float _ShootLifeTime = 2;

    Body? _body;

    /// <summary>It has struck something.</summary>
    public event Action<Spirit>? OnInvoke;

    /// <summary>What it made where it struck has come to its end.</summary>
    public event Action<Spirit>? OnInvokeObjectDestroyed;

    /// <summary>It has left the hand: shot or, with false, without a shot.</summary>
    public event Action<Spirit, bool>? OnRelease;

    public SpiritType Type => _Type;
    public SpiritReleaseController? ReleaseController => _ReleaseController;
    public bool IsLevelUp { get; set; }
    public bool IsShooting { get; set; }
    public State CurrentState { get; set; }

    /// <summary>What its machine made where it struck.</summary>
    public SceneObject? InvokedObject { get; set; }

    /// <summary>Who was struck wants to see nothing of it any more.</summary>
    public bool IsSuppressPostInvoke { get; set; }

    /// <summary>Where it comes from and goes back to.</summary>
    public SpiritPool? Pool { get; set; }

    public void Charge() => ChangeState(State.Charge, false);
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

    /// <summary>Sets it free without a shot.</summary>
    public void Disperse()
    {
        OnRelease?.Invoke(this, false);
        Destroy();
    }

    /// <summary>Ends it: it goes back to its pool like new.</summary>
    public new void Destroy()
    {
        if (CurrentState == State.Invoke) OnInvokeObjectDestroyed?.Invoke(this);
        Reset();
        var pool = Pool;
        Pool = null;
        if (pool != null) pool.Return(this);
        else Object.SetActive(false);
    }

    /// <summary>Takes the place of another one, in flight too: it then flies on for a life of its own.</summary>
    public void CopyState(Spirit source)
    {
        Transform.Pose = source.Transform.Pose;
        IsLevelUp = source.IsLevelUp;
        ChangeState(source.CurrentState, true);
        if (CurrentState == State.Bullet && source.IsShooting) Run(CoShoot(source.ShootDir, source.ShootSpeed, _ShootLifeTime));
    }

    /// <summary>Strikes: stays where it touched, is heard, and lets the struck one know.</summary>
    public void Invoke(Collision collision)
    {
        if (_body != null) _body.Velocity = _body.AngularVelocity = Vector3.Zero;
        SetSolid(false);
        if (collision.Points.Count > 0)
        {
            var contact = collision.Points[0];
            Transform.Position = contact.Position;
            PlayHitSound(new Pose(contact.Position, Maths.LookRotation(contact.Normal)));
        }
        ChangeState(State.Invoke, false);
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
        ChangeState(State.Inactive, true);
        OnInvoke = OnInvokeObjectDestroyed = null;
        OnRelease = null;
        ShootDir = Vector3.Zero;
        ShootSpeed = 0;
        InvokedObject = null;
        _InvokeState?.SetActive(false);
        if (_Fsm != null) _Fsm.Enabled = false;
        SetSolid(false);
        _ReleaseController?.Reset();
        foreach (var trail in _TrailRenderers) trail.Clear();
    }

    protected override void Wake()
    {
        _body = Get<Body>();
        ChangeState(State.Inactive, true);
        SetSolid(false);
    }

    void SetSolid(bool solid)
    {
        foreach (var collider in _Colliders) collider.Enabled = solid;
    }

    void PlayHitSound(Pose place)
    {
        var sound = _Type switch
        {
            SpiritType.Fire => "SE_PLY_SPIRIT_HIT_FIRE_LV1",
            SpiritType.Earth => "SE_PLY_SPIRIT_HIT_EARTH_LV1",
            SpiritType.Wind => "SE_PLY_SPIRIT_HIT_WIND_LV1",
            _ => null,
        };
        if (sound == null) Log.Warning($"未対応 {_Type}");
        else if (SoundManager.IsExists) SoundManager.Instance.Play3D(sound, place);
    }
}
