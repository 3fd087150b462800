using static Game.ObjectCoverEffectController;

namespace Game;

/// <summary>
/// The flying fist of the Giant and the Rival. It homes on the partner and returns after hitting her. A stop collider makes it drop;
/// the player can then carry it to a launch pad and fire it back at its boss.
/// </summary>
public sealed class BossGiantRocketPunch : Component
{
    public enum PunchState
    {
        HandConnecting, Flying, Dropping, GroundDropReturning, PartnerHitReturning, FailedHitReturning, OnLaunchPad, Hiding, Summon,
    }

    const float ArrivalMetres = 0.3f;
    const float LaunchTimeLimitSeconds = 5;

    /// <summary>The parent during a flight.</summary>
    public Transform _ShootParent = null!;
    public Transform _BossTransform = null!;

    /// <summary>The home pose. Its negative right axis points away from the arm.</summary>
    public Transform _RocketPunchJointTransform = null!;
    public Body _Rigidbody = null!;
    public Grabbable _Grabbable = null!;
    public BoxCollider _PunchCollider = null!;
    public PartnerThreatObject _ThreatObject = null!;

    /// <summary>The walls that take damage from the punch and stop it.</summary>
    public List<Collider> _StopColliders = [];

    /// <summary>How many stop colliders it takes to drop the punch, and the factor on its damage after each.</summary>
    public int _MaxHitPoint = 1;
    public float _DamageDownRateByHit = 0.5f;

    /// <summary>Euler angles, applied on top of the flight direction.</summary>
    public Vector3 _RotationOffset;

    /// <summary>The impulse with which the punch bounces off its boss.</summary>
    public Vector3 _PunchBossHitOffsetVec;

    /// <summary>Takes the joint's rotation at the end of a return flight.</summary>
    public bool _FitRotationOnReturn = true;

    /// <summary>Dissolves at the joint instead of reconnecting.</summary>
    public bool _HideOnReturned;
    public Action? _ResetEvent, _PunchOnLaunchPadEvent;

    /// <summary>The fist that is shown on the arm while the punch is home.</summary>
    public SceneObject? _BossConnectRocketPunch;
    public SceneObject _PunchModel = null!, _FlyEffect = null!;
    public Renderer _HandRenderer = null!;

    /// <summary>Has the triggers "ToPar" (open hand), "ToGoo" (fist) and "Reset".</summary>
    public Animator _Animator = null!;
    public Template _RocketPunchHitEffect = null!;
    public ObjectRemoveController.RemoveEffectData[] _RemoveEffectDataList = [];
    public TimeSetting _RemoveEffectTimeSetting = TimeSetting.Default;

    /// <summary>The punch comes out of a portal instead of sitting on an arm.</summary>
    public bool _SummonPunch;
    public Animator? _SummonEffectAnimator;
    public Material? _ClippingMaterial;

    [Names(Named.Sound)] public string _ShootSoundId = "SE_BOSS_ROCKET_PUNCH", _FallSoundId = "SE_BOSS_ROCKET_PUNCH_FALL";

    /// <summary>The downward speed from which a landing is heard, in metres per second.</summary>
    public float _FallSoundVelocityThreshold = 4;

    readonly List<Collider> _struckColliders = [];
    SceneObject[] _hitEffects = [];
    int _hitEffectIndex, _defaultLayer;
    RocketPunchPortal? _portal;
    Routine? _recoil, _vanish;
    bool _isFalling;

    public event Action<PunchState>? ChangeStateEvent;

    public PunchState State { get; set; }
    public float CurrentStateTime { get; private set; }

    /// <summary>It has dropped since the last shot.</summary>
    public bool IsDropped { get; set; }

    /// <summary>It lies on a launch pad and has not been fired yet.</summary>
    public bool IsLaunched { get; set; }

    /// <summary>It was fired from a launch pad and has missed.</summary>
    public bool ShouldReturn { get; set; }

    /// <summary>Seconds since it was fired from a launch pad.</summary>
    public float CheckShootTime { get; private set; }

    /// <summary>In degrees per second.</summary>
    public float HomingRate { get; private set; } = 60;
    public float MoveSpeed { get; private set; } = 10;
    public float ReturnMoveSpeed { get; private set; } = 30;
    public int DamageAmount { get; private set; }
    public int CurrentHitPoint { get; private set; }

    public Quaternion RotationOffset => Maths.Euler(_RotationOffset);
    public Grabbable Grabbable => _Grabbable;
    public BoxCollider PunchCollider => _PunchCollider;
    public SceneObject? BossConnectRocketPunch => _BossConnectRocketPunch;

    Transform Joint => _RocketPunchJointTransform;

    /// <summary>The punch that a collider belongs to, if any.</summary>
    public static BossGiantRocketPunch? Of(Collider collider) =>
        collider.Get<BossGiantRocketPunch>() ?? collider.Body?.Get<BossGiantRocketPunch>();

    public void ChangeState(PunchState state)
    {
        if (state == State) return;
        EndRecoil();
        State = state;
        CurrentStateTime = 0;
        IsLaunched = false;
        ChangeStateEvent?.Invoke(state);
    }

    /// <summary>Opens the portal at the joint. The fist slides out of it in the last half second of the given time.</summary>
    public void SummonRocketPunch(float summonTotalTime, string summonSEID)
    {
        ShowFist();
        ChangeState(PunchState.Summon);
        _portal!.Open(summonTotalTime, summonSEID);
    }

    public void ShootRocketPunch(float homingRate, float moveSpeed, int damageAmount, float returnMoveSpeed)
    {
        ShowFist();
        ChangeState(PunchState.Flying);
        _FlyEffect.SetActive(true);
        // A frozen dynamic body reports collisions while the homing moves its transform.
        _Rigidbody.Freeze = Freeze.All;
        SetPhysics(isSimulated: true, hasGravity: false);
        IsDropped = false;
        HomingRate = homingRate;
        MoveSpeed = moveSpeed;
        DamageAmount = damageAmount;
        ReturnMoveSpeed = returnMoveSpeed;
        CurrentHitPoint = _MaxHitPoint;
        _struckColliders.Clear();
        _Grabbable.Object.Layer = Const.LayerBoss;
        Transform.SetParent(_ShootParent);
        BossSound.Play(_ShootSoundId, Transform);
        _ThreatObject.Enabled = true;
        _portal?.CloseBehindPunch();
    }

    /// <summary>Only a punch that a wall has stopped can be grabbed; one that has hit its boss bounces off.</summary>
    public void DropPunch(bool isHitWall)
    {
        Disarm();
        ChangeState(PunchState.Dropping);
        _Rigidbody.Reset();
        _Rigidbody.Freeze = Freeze.None;
        SetPhysics(isSimulated: true, hasGravity: true);
        _Animator.SetTrigger("ToPar");
        IsDropped = true;
        _isFalling = false;
        if (isHitWall) _recoil = Timers.Run(this, Recoil());
        else _Rigidbody.AddForce(_PunchBossHitOffsetVec, ForceMode.Impulse);
    }

    public void ReturnRocketPunch(bool isHitPartner)
    {
        _Grabbable.IsEnabled = false;
        ChangeState(isHitPartner ? PunchState.PartnerHitReturning : PunchState.GroundDropReturning);
        if (!_Animator.Current().IsNamed("Base Layer.gooLoop")) _Animator.SetTrigger("ToGoo");
        _Rigidbody.Reset();
        SetPhysics(isSimulated: false, hasGravity: false);
    }

    public void PunchOnLaunchPad()
    {
        _Grabbable.IsEnabled = false;
        ChangeState(PunchState.OnLaunchPad);
        _Animator.SetTrigger("ToGoo");
        SetPhysics(isSimulated: true, hasGravity: false);
        IsLaunched = true;
        _PunchOnLaunchPadEvent?.Invoke();
    }

    /// <summary>Starts the time limit for reaching the boss. The launch pad supplies the velocity.</summary>
    public void ShootPunchFromLaunchPad()
    {
        IsLaunched = ShouldReturn = false;
        CheckShootTime = 0;
    }

    /// <summary>Dissolves the punch where it is, then resets it.</summary>
    public void HidePunch()
    {
        Disarm();
        ChangeState(PunchState.Hiding);
        _PunchCollider.Object.Layer = Const.LayerBossBullet;
        Vanish(() =>
        {
            ResetRocketPunch();
            RevertObjectCoverEffect(_RemoveEffectDataList);
        });
    }

    /// <summary>Dissolves the punch for good, at its boss's death.</summary>
    public void RemovePunch()
    {
        Disarm();
        EndRecoil();
        Vanish(onFinished: null);
        _PunchCollider.Enabled = false;
        _Rigidbody.IsKinematic = true;
        Enabled = false;
    }

    public void ResetRocketPunch()
    {
        Disarm();
        ChangeState(PunchState.HandConnecting);
        ShouldReturn = false;
        Timers.NextFrame(this, () =>
        {
            if (State == PunchState.HandConnecting) Transform.Pose = Joint.Pose;
        });
        _Rigidbody.Freeze = Freeze.All;
        SetPhysics(isSimulated: false, hasGravity: false);
        _BossConnectRocketPunch?.SetActive(true);
        _PunchModel.SetActive(false);
        _PunchCollider.Object.Layer = _defaultLayer;
        _ResetEvent?.Invoke();
    }

    protected override void Wake()
    {
        _PunchModel.SetActive(false);
        _hitEffects = new SceneObject[Math.Max(_MaxHitPoint, 1)];
        for (var i = 0; i < _hitEffects.Length; i++) (_hitEffects[i] = _RocketPunchHitEffect.Create(Transform)).SetActive(false);
        if (_SummonPunch) _portal = new RocketPunchPortal(this);
        _defaultLayer = _PunchCollider.Object.Layer;
        Disarm();
        SetPhysics(isSimulated: false, hasGravity: false);
    }

    protected override void Step()
    {
        var state = State;
        switch (state)
        {
            case PunchState.Flying: FlyAtPartner(); break;
            case PunchState.PartnerHitReturning: FlyHome(); break;
            case PunchState.GroundDropReturning: PullHome(); break;
            case PunchState.OnLaunchPad: CheckLaunchTimeLimit(); break;
        }
        if (State == state) CurrentStateTime += Clock.Delta;
    }

    protected override void PhysicsStep()
    {
        if (State == PunchState.Dropping) DetectLanding();
    }

    protected override void OnCollisionEnter(Collision collision) => OnHit(collision.Other, collision.Points[0].Position);
    protected override void OnTriggerEnter(Collider other) => OnHit(other, other.Transform.Position);

    void FlyAtPartner() => EnemyUtils.ObjectHoming(Partner.Instance.NeckTransform, Transform, MoveSpeed, HomingRate,
        fitTargetRotation: false, isMoveForward: true, RotationOffset);

    /// <summary>Flies in a curve, then straight over the last metres.</summary>
    void FlyHome()
    {
        const float ApproachMetres = 5, DegreesPerSecond = 200;
        var isNear = IsWithin(ApproachMetres);
        EnemyUtils.ObjectHoming(Joint, Transform, ReturnMoveSpeed, DegreesPerSecond,
            fitTargetRotation: isNear && _FitRotationOnReturn, isMoveForward: !isNear, RotationOffset);
        CheckArrival();
    }

    /// <summary>Moves straight to the joint; much faster after a fall off the stage.</summary>
    void PullHome()
    {
        const float FarSquaredMetres = 1500, FarSpeedFactor = 50, DegreesPerSecond = 60, FlyEffectOffMetres = 0.36f;
        var isFar = Vector3.DistanceSquared(Transform.Position, Joint.Position) > FarSquaredMetres;
        EnemyUtils.ObjectHoming(Joint, Transform, ReturnMoveSpeed * (isFar ? FarSpeedFactor : 1), DegreesPerSecond,
            fitTargetRotation: true, isMoveForward: false, RotationOffset);
        if (IsWithin(FlyEffectOffMetres)) _FlyEffect.SetActive(false);
        CheckArrival();
    }

    bool IsWithin(float metres) => Vector3.DistanceSquared(Transform.Position, Joint.Position) <= metres * metres;

    void CheckArrival()
    {
        if (!IsWithin(ArrivalMetres)) return;
        if (_HideOnReturned) HidePunch();
        else ResetRocketPunch();
    }

    void CheckLaunchTimeLimit()
    {
        if (IsLaunched || ShouldReturn || (CheckShootTime += Clock.Delta) < LaunchTimeLimitSeconds) return;
        Log.Warning("ロケットパンチがコリジョンをすり抜けた可能性があるため、強制的に戻す必要があります");
        ShouldReturn = true;
    }

    void OnHit(Collider other, Vector3 point)
    {
        const HealthSystem.DamageSource Source = HealthSystem.DamageSource.Boss;
        if (State != PunchState.Flying) return;

        var direction = Maths.LookRotation(Transform.Forward);
        if (other.Object.Layer == Const.LayerPlayerCamera)
        {
            Player.Instance.DamagePlayer(DamageAmount, Source, point, direction, false);
        }
        else if (BossHit.VictimOf(other) == BossVictim.Partner)
        {
            Partner.Instance.DamagePartner(DamageAmount, Source, point, direction, false);
            ReturnRocketPunch(isHitPartner: true);
        }
        else if (_StopColliders.Contains(other) && !_struckColliders.Contains(other))
        {
            HitStopCollider(other);
        }
        else
        {
            return;
        }
        _hitEffects[_hitEffectIndex].SetActive(true);
        _hitEffectIndex = (_hitEffectIndex + 1) % _hitEffects.Length;
    }

    void HitStopCollider(Collider wall)
    {
        GimmickUtils.DispatchDamageToFsmVariable(wall.Object, Object, DamageAmount);
        _struckColliders.Add(wall);
        if (CurrentHitPoint < 1) return;
        DamageAmount = Math.Max(1, (int)(_DamageDownRateByHit * DamageAmount));
        if (--CurrentHitPoint == 0) DropPunch(isHitWall: true);
    }

    /// <summary>The punch hangs at the wall for a moment and turns towards its boss before it falls.</summary>
    IEnumerator<Wait> Recoil()
    {
        const float Seconds = 0.5f, Drag = 100, TurnPerFrame = 0.1f;
        _Grabbable.Object.Layer = Const.LayerPointableBullet;
        _Rigidbody.Drag = _Rigidbody.AngularDrag = Drag;
        _PunchCollider.Enabled = false;
        for (var time = 0f; time < Seconds; time += Clock.Delta)
        {
            var facing = Maths.LookRotation(_BossTransform.Position - Transform.Position, up: Vector3.UnitX) with { X = 0 };
            if (Clock.Delta > 0) Transform.Rotation = Maths.Slerp(Transform.Rotation, facing.Normalized() * RotationOffset, TurnPerFrame);
            yield return Wait.Frame;
        }
        _Grabbable.IsEnabled = true;
        EndRecoil();
    }

    void EndRecoil()
    {
        if (_recoil == null) return;
        _recoil.Stop();
        _recoil = null;
        _Rigidbody.Drag = _Rigidbody.AngularDrag = 0;
        _Rigidbody.WakeFromSleep();
        _PunchCollider.Enabled = true;
    }

    /// <summary>A fist that lands on an edge comes to rest over several steps, so a fast fall is remembered until then.</summary>
    void DetectLanding()
    {
        const float RestFraction = 0.333f;
        var fallSpeed = -_Rigidbody.Velocity.Y;
        if (_Grabbable.IsBeingGrabbed) _isFalling = false;
        else if (fallSpeed >= _FallSoundVelocityThreshold) _isFalling = true;
        else if (_isFalling && fallSpeed <= RestFraction * _FallSoundVelocityThreshold)
        {
            _isFalling = false;
            BossSound.Play(_FallSoundId, Transform);
        }
    }

    void ShowFist()
    {
        _PunchModel.SetActive(true);
        _Animator.ResetTrigger("ToPar");
        _Animator.ResetTrigger("ToGoo");
        _Animator.SetTrigger("Reset");
    }

    /// <summary>Call it before changing the body: the end of a grab restores the body's default settings.</summary>
    void Disarm()
    {
        _Grabbable.IsEnabled = false;
        _FlyEffect.SetActive(false);
        _ThreatObject.Enabled = false;
    }

    void SetPhysics(bool isSimulated, bool hasGravity)
    {
        _Rigidbody.IsKinematic = !isSimulated;
        _Rigidbody.DetectCollisions = isSimulated;
        _Rigidbody.UseGravity = hasGravity;
    }

    void Vanish(Action? onFinished)
    {
        _portal?.Abort();
        _vanish?.Stop();
        _vanish = Timers.Run(this,
            Animate(_RemoveEffectDataList, _RemoveEffectTimeSetting, onFinished, waitUntilParticleEnd: onFinished != null));
    }
}
