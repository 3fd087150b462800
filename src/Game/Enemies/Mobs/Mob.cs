using static Game.Spirit;

namespace Game;

/// <summary>
/// A small enemy: its hit points, its life cycle and its look by element. A <see cref="MobSpawner"/> rents and places it, and its
/// <see cref="MobAI"/> moves it. Each spirit of its weak element costs it one hit point; any other is blocked.
/// </summary>
[Runs(Wake = 10)]
public sealed class Mob : Component
{
    public enum MobState { Spawn, Alive, Dead, Inactive }
    public enum MoveType { Stationary, Walk, Drive, Fly }
    public enum AttackType { Melee, Shooter, FastShooter, LargeShooter }

    /// <summary>A gun and the bone that carries it.</summary>
    public sealed record ShootWeaponData(MobShootWeapon MobShootWeapon, Transform? ShootWeaponParent);

    /// <summary>How long a mob, its movement and its attack wait for an animation that never plays.</summary>
    public const float AnimationTimeoutSeconds = 10;

    const float FlavorCheckJitterSeconds = 0.1f;

    static readonly NameHash IsLocomotion = "IsLocomotion", RespawnTrigger = "Respawn", DeathTrigger = "Death";
    static readonly NameHash IdleState = "idle", RespawnState = "respawn", DeathTag = "death";

    // The head and the body show the weak element, the eyes the element that the mob drops. Arrays are indexed by element.
    public MeshRenderer _EyeFilter = null!, _HeadFilter = null!, _HeadCoverFilter = null!;
    public Mesh[] _EyeSpiritMeshes = [], _HeadMeshes = [];
    public Mesh? _NonOutputSpiritEyeMesh;
    public Renderer _BodyRenderer = null!;

    /// <summary>Hidden on a mob that carries guns.</summary>
    public Renderer? _ArmRenderer;
    public Material[][] _BodySpiritMaterials = [], _ArmSpiritMaterials = [];

    /// <summary>On wake the head is attached to its bone and replaces the placeholder.</summary>
    public Transform? _Head, _HeadParent;
    public Renderer? _DummyHeadMesh;

    public Animator _Animator = null!;
    public AnimationEventListener _AnimationEventListener = null!;
    public Body? _Rigidbody;
    public SpiritCollisionController _SpiritCollisionCtr = null!;
    public Collider[] _HitColliders = [];

    /// <summary>Pushes low things aside, which the hit colliders would tread through the floor.</summary>
    public Collider? _FootCollider;

    /// <summary>Covers the spirit that a mob carries if it drops a charger: whoever shoots at that hits the mob.</summary>
    public Collider? _CarriedSpiritCollider;
    public SpiritBarrierInvoker _BarrierInvoker = null!;
    public LookAtSystem LookAtSystem = null!;
    public MobCoverEffectController _CoverEffectController = null!;
    public WeaknessPointable? _WeaknessPointable;
    public VisibleStateProviderCollection _VisibleStateProviderCollection = null!;
    public SoundAgent _SoundAgentForMovement = null!, _VoiceSoundAgent = null!;
    public Animator _BerserkerEffect = null!;
    public PartnerThreatObject _ThreatObject = null!;
    public GroupId _VoiceId = new();

    /// <summary>How often, and within how many metres, the partner may mention that the mob is near.</summary>
    public float _FlavorCheckIntervalTime = 0.2f, _FlavorCheckDistance = 10;
    public float _CalcPathMinIntervalTime = 0.2f;

    /// <summary>Seconds between two detection checks: without a target, and with one.</summary>
    public float _NewDetectTargetMinIntervalTime = 0.3f, _ContinueDetectTargetMinIntervalTime = 0.2f;
    public float _DeceleratingDistance = 1;

    // Parts that only some movement and attack kinds use.
    public RotationConstraint? _StationaryFootConstrain;
    public MobMoveFly.Propeller[] _Propellers = [];
    public Transform? _LeftWheel, _RightWheel;
    public ShootWeaponData[] _ShootWeaponData = [];
    public MobMeleeWeapon? _MobMeleeWeapon;
    public Transform? _MeleeWeaponParent;

    /// <summary>A melee mob steps back from a target that is nearer than this.</summary>
    public float _BackStepTriggerDistance = 1;

    AnimationStatePassedChecker _respawnChecker = null!;
    Vector3 _lastPosition;
    bool _isRemoveEffectFinished, _isCloseToPlayerOrPartner;
    float _flavorCheckTimer;

    public Mob() => AI = new MobAI(this);

    public MobAI AI { get; }
    public MobSpawner? Spawner { get; private set; }
    public MobParamSO.Data MobParamData { get; private set; } = new();
    public MobState NowState { get; private set; }
    public int HitPoint { get; private set; }
    public BarrierPool.Type BarrierType { get; private set; }
    public bool SkipDetectionRayCast { get; private set; }
    public bool IsAlive => NowState is MobState.Spawn or MobState.Alive;

    /// <summary>How it moves at present, in m/s.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>The size of the hit colliders, and their offset from the mob's position.</summary>
    public float ColliderRadius { get; private set; }
    public float ColliderHeight { get; private set; }
    public Vector3 ColliderCenter { get; private set; }

    /// <summary>Where its middle will be when a shot from there arrives, if it moves on as it does now.</summary>
    public Vector3 MeetingPoint(Vector3 from, float shotSpeed)
    {
        var center = Transform.Position + ColliderCenter;
        return center + Velocity * (Vector3.Distance(from, center) / shotSpeed);
    }

    public static MobFlavorListener? GetMobFlavorListener() => Map.Current?.MobFlavorListener;

    public void SetSpawner(MobSpawner? spawner) => Spawner = spawner;
    public void SetHandlers(IMobMove? move, IMobAttack? attack) => AI.SetHandlers(move, attack);
    public void SetAttackFlag(bool canAttack) => AI.CanAttackFlag = canAttack;
    public void OverwritePlayerDetectionDistance(float distance) => AI.Perception.PlayerDistanceOverride = distance;
    public void OverwritePartnerDetectionDistance(float distance) => AI.Perception.PartnerDistanceOverride = distance;
    public void ResetPlayerDetectionDistance() => OverwritePlayerDetectionDistance(-1);
    public void ResetPartnerDetectionDistance() => OverwritePartnerDetectionDistance(-1);
    public void OverwriteMoveEnabled(bool isEnabled) => AI.OverwriteMoveEnabled(isEnabled);
    public void ResetMoveEnabled() => AI.ResetMoveEnabled();
    public void ChangeReactionMode() => AI.ChangeReactionMode();
    public void ChangeBerserker() => AI.ChangeBerserker();

    /// <summary>Undoes the last life. Call <see cref="EnterProcess"/> once the mob has been placed.</summary>
    public void ResetMob()
    {
        // Deactivating clears the animators' pending triggers.
        Object.SetActive(false);
        Object.SetActive(true);
        _Animator.Play(IdleState);
        NowState = MobState.Spawn;
        SetEnabledCollider(true);
        SetKinematic(Spawner is { IsTilted: true });
        _CoverEffectController.RevertAllEffects();
        foreach (var (gun, _) in _ShootWeaponData)
        {
            gun.RevertCoverEffect();
            gun.ResetWeapon();
        }
        RestartFlavorCheck();
        _ThreatObject.Enabled = true;
        AI.Reset();
    }

    /// <summary>Starts a life with the values of a row.</summary>
    public void EnterProcess(MobParamSO.Data paramData, List<Transform> wanderingPointList, bool skipDetectionRayCast)
    {
        MobParamData = paramData;
        HitPoint = paramData.InitialHitPoint;
        _ThreatObject.SetReactionDistance(paramData.PartnerReactionDistance);
        _ThreatObject.SetNotCancelTalkAction(paramData.NotCancelPartnerTalk);
        _ThreatObject.SetNotContinueGuardMotion(paramData.NotContinuePartnerReaction);
        _ThreatObject.SetMotionDistance(paramData.PartnerNervousMotionDistance, paramData.PartnerGuardMotionDistance);
        SetEnabledCollider(true);
        NowState = MobState.Spawn;
        SkipDetectionRayCast = skipDetectionRayCast;
        SetWeakness(paramData.WeakSpiritType);
        ChangeMesh();

        _Animator.SetTrigger(RespawnTrigger);
        _respawnChecker.Register(RespawnState, "respawn", AnimationTimeoutSeconds);
        _CoverEffectController.ShowGenerateEffect(_CoverEffectController.RevertGenerateEffect);
        foreach (var (gun, _) in _ShootWeaponData) gun.ShowGenerateEffect();
        AI.Initialize(wanderingPointList);
    }

    /// <summary>Kills the mob without counting it as defeated. Returns false if it is gone already.</summary>
    public bool ForceDeath()
    {
        if (NowState == MobState.Inactive) return false;
        NowState = MobState.Dead;
        return true;
    }

    public void Damage()
    {
        if (!IsAlive || --HitPoint > 0) return;
        NowState = MobState.Dead;
        TrophyManager.Instance.UpdateTrophyProgress(new(TrophySettingSO.TrophyType.MobDefeated, Count: 1));
    }

    void MeasureVelocity()
    {
        const float MaxSpeed = 12, Smoothing = 0.2f;
        if (Clock.Delta <= 0) return;
        var velocity = (Transform.Position - _lastPosition) / Clock.Delta;
        _lastPosition = Transform.Position;
        // Anything faster is a respawn.
        Velocity = velocity.Length() < MaxSpeed ? Vector3.Lerp(Velocity, velocity, Smoothing) : Vector3.Zero;
    }

    protected override void Wake()
    {
        _respawnChecker = new AnimationStatePassedChecker(_Animator, layer: 0);
        AttachParts();
        _CoverEffectController.SetupEffectDataList();
        foreach (var (gun, _) in _ShootWeaponData) gun.SetupCoverEffect();
        MeasureColliders();
        AI.OnDetectTarget += OnDetectTarget;
        AI.OnAttack += OnAttack;
        _SpiritCollisionCtr.OnInvokeSpirit += OnInvokeSpirit;
        ResetMob();
    }

    protected override void Step()
    {
        MeasureVelocity();
        switch (NowState)
        {
            case MobState.Spawn when _respawnChecker.UpdateCheck():
                Transform.LocalScale = Vector3.One;
                NowState = MobState.Alive;
                break;
            case MobState.Alive:
                AI.Update();
                CheckNearness();
                break;
            case MobState.Dead:
                StepDeath();
                break;
        }
    }

    protected override void LateStep() => AI.LateUpdate();

    void AttachParts()
    {
        _DummyHeadMesh?.Object.SetActive(false);
        Attach(_Head, _HeadParent);
        Attach(_MobMeleeWeapon?.Transform, _MeleeWeaponParent);
        foreach (var (gun, parent) in _ShootWeaponData) Attach(gun.Transform, parent);
        if (_ShootWeaponData.Length > 0) _ArmRenderer?.Object.SetActive(false);

        static void Attach(Transform? part, Transform? bone)
        {
            if (bone != null) part?.SetParent(bone, keepWorldPose: false);
        }
    }

    void MeasureColliders()
    {
        foreach (var collider in _HitColliders)
        {
            var bounds = collider.Bounds;
            ColliderRadius = MathF.Max(ColliderRadius, MathF.Max(bounds.Size.X, bounds.Size.Z) / 2);
            ColliderHeight = MathF.Max(ColliderHeight, bounds.Size.Y);
            ColliderCenter += (bounds.Center - Transform.Position) / _HitColliders.Length;
        }
    }

    void SetWeakness(SpiritType element)
    {
        var isValid = Enum.IsDefined(element);
        if (isValid) BarrierType = BarrierPool.Type.MobFireLv1 + (int)element;
        var flags = isValid ? (SpiritTypeFlags)(1 << (int)element) : 0;
        _WeaknessPointable?.SetWeakness(flags, flags);
        _WeaknessPointable?._CarriesSpirit = MobParamData.DropCharger;
    }

    void ChangeMesh()
    {
        _CoverEffectController.RevertAllEffects();
        _EyeFilter.Mesh = MobParamData.DropCharger ? _EyeSpiritMeshes[(int)MobParamData.DeadPopSpiritType] : _NonOutputSpiritEyeMesh;
        var weakness = MobParamData.WeakSpiritType;
        if (!Enum.IsDefined(weakness)) return;
        _HeadFilter.Mesh = _HeadCoverFilter.Mesh = _HeadMeshes[(int)weakness];
        _BodyRenderer.Materials = _BodySpiritMaterials[(int)weakness];
        _ArmRenderer?.Materials = _ArmSpiritMaterials[(int)weakness];
        foreach (var (gun, _) in _ShootWeaponData) gun.SetMaterial(weakness);
    }

    void CheckNearness()
    {
        if (GetMobFlavorListener() is not { } listener || (_flavorCheckTimer -= Clock.Delta) > 0) return;
        RestartFlavorCheck();
        if (!PlatformUtils.IsQuest2()) return;

        var wasClose = _isCloseToPlayerOrPartner;
        _isCloseToPlayerOrPartner = IsClose(ReferenceResolver.Type.Player) || IsClose(ReferenceResolver.Type.Partner);
        if (_isCloseToPlayerOrPartner && !wasClose) listener.OnCloseToPlayerOrPartner();
    }

    bool IsClose(ReferenceResolver.Type who) =>
        ReferenceResolver.GetTransform(who) is { } root && Vector3.Distance(root.Position, Transform.Position) <= _FlavorCheckDistance;

    void RestartFlavorCheck() => _flavorCheckTimer = _FlavorCheckIntervalTime + Rng.Range(0, FlavorCheckJitterSeconds);

    void StepDeath()
    {
        var animation = _Animator.Current();
        if (animation.Tag != DeathTag)
        {
            if (IsEnabledCollider()) BeginDeath();
            return;
        }
        if (animation.NormalizedTime < 1 || !_isRemoveEffectFinished) return;
        NowState = MobState.Inactive;
        Object.SetActive(false);
        Spawner?.OnDeadMob(this);
        GetMobFlavorListener()?.OnDeath();
    }

    void BeginDeath()
    {
        _Animator.SetBool(IsLocomotion, false);
        _Animator.SetTrigger(DeathTrigger);
        if (MobParamData.DropCharger) Spawner?.RequestCharger(MobParamData.DeadPopSpiritType);
        SetEnabledCollider(false);
        SetKinematic(true);
        SoundManager.Instance.Play3D("SE_MOB_KILL_SMALL", Transform.Pose);
        AI.OnDeath();
        _isRemoveEffectFinished = false;
        _CoverEffectController.ShowRemoveEffect(() => _isRemoveEffectFinished = true);
        foreach (var (gun, _) in _ShootWeaponData)
        {
            gun.OnDeath();
            gun.ShowRemoveEffect();
        }
        _ThreatObject.Enabled = false;
    }

    void OnInvokeSpirit(SpiritReleaseController.SpiritEvent hit)
    {
        var weakness = MobParamData.WeakSpiritType;
        if (hit.SpiritType == weakness)
        {
            Damage();
            hit.IsSuppressPostInvoke = true;
            return;
        }
        var point = hit.Collision.Points.Count > 0 ? hit.Collision.Points[0].Position : Transform.Position + ColliderCenter;
        _BarrierInvoker.Invoke(BarrierType, point, -hit.SpiritForward, parent: null);
        var listener = GetMobFlavorListener();
        if (weakness == SpiritType.Fire) listener?.OnInvokeFireBarrier();
        else if (weakness == SpiritType.Earth) listener?.OnInvokeEarthBarrier();
        else if (weakness == SpiritType.Wind) listener?.OnInvokeWindBarrier();
        if (IsAlive) ChangeReactionMode();
    }

    void OnDetectTarget()
    {
        if (_MobMeleeWeapon != null) _VoiceSoundAgent.Play3D(_VoiceId.Get());
    }

    void OnAttack(bool isPlayerTarget)
    {
        _VoiceSoundAgent.Play3D(_VoiceId.Get());
        if (isPlayerTarget) GetMobFlavorListener()?.OnAttackToPlayer(Transform.Position);
    }

    bool IsEnabledCollider() => _HitColliders is [{ Enabled: true }, ..];

    void SetEnabledCollider(bool isEnabled)
    {
        foreach (var collider in _HitColliders) collider.Enabled = isEnabled;
        _FootCollider?.Enabled = isEnabled;
        _CarriedSpiritCollider?.Enabled = isEnabled && MobParamData.DropCharger;
        _WeaknessPointable?.IsEnabled = isEnabled;
    }

    void SetKinematic(bool isKinematic)
    {
        if (_Rigidbody == null) return;
        _Rigidbody.CollisionMode = isKinematic ? CollisionMode.Discrete : CollisionMode.Continuous;
        _Rigidbody.IsKinematic = isKinematic;
    }
}
