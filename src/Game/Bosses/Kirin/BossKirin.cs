using static Game.SpiritReleaseController;

namespace Game;

/// <summary>
/// A flying boss that stands on floating blocks, the spots, and also swings and throws them. An object tagged "Stun" knocks it down while
/// it stands on a visible spot, which opens both its cores; on a hidden spot it only flinches.
/// </summary>
public sealed class BossKirin : BossBase, IBossType, ITransformProxy
{
    public enum AttackKind { Bullet, MultiBullet, BulletOnMove }

    /// <summary>How the Kirin fights after losing a certain number of hit points.</summary>
    public sealed record PhaseParam
    {
        /// <summary>With 1 or less it fires single bullets.</summary>
        public int BulletShootCount;
        public float BulletShootIntervalTime;

        /// <summary>Spots swung in one summon attack.</summary>
        public int SummonSpotNum;

        /// <summary>Attack routines before the absorb attack; negative for never.</summary>
        public int AttackRoutineLimitCount;
        public bool UseShootSpotAttack, UseShootBulletOnMove;
    }

    /// <summary>Flight and damage of swung and thrown spots. A spot brakes while the magnet holds it.</summary>
    public sealed record SpotBulletAttackParam
    {
        public float SpotAcceleration = 20, SpotMaxSpeed = 23, SpotDcceleration = -30, SpotMinSpeed = 2;
        public int SpotDamage = 50, ExplodeDamage = 30;
    }

    public const string GuardEventName = "GUARD", StunEventName = "STUN", WeakStunEventName = "WEAKSTUN";
    public const string SetupBattleEventName = "SETUP_BATTLE";
    public const string SummonForAppearEventName = "SUMMON_SPOT_FOR_APPEAR", MoveForAppearEventName = "MOVE_SPOT_FOR_APPEAR";

    const float FitGroundSpeed = 0.4f;
    const float GravityBallHideSeconds = 1;
    const float MinWingScale = 0.0001f;

    // The arena.
    public Transform _GimmickRoot = null!;
    public BossKirinSpotList SpotList = null!;
    public Template _SpotExplosionPrefab = null!;

    /// <summary>The spot that it summons in its entrance.</summary>
    public BossKirinSpot InitialSpot = null!;

    /// <summary>Swung spots fly at this transform's height.</summary>
    public Transform SpotBaseHeightLocator = null!;

    /// <summary>The world height that it settles to on the command "FitGround".</summary>
    public float _GroundHeight = 3.2f;

    /// <summary>Indexed by the hit points lost.</summary>
    public PhaseParam[] _PhaseParams = [];

    // Bullets. Times are in seconds.
    public string _NormalBulletID = "", _BulletOnMoveID = "";
    public int BulletAttackPlayerTargetPercent = 70, BulletAttackOnVisibleSpotPlayerTargetPercent = 100;
    public float BulletAttackLockOnTime = 3, BulletAttackPostWaitTime = 4, ShootBulletOnMoveLockOnTime = 3;
    public int ShootBulletOnMoveShootCount = 4;
    public Transform _BulletLaunch = null!;
    public ParticleSystem _ChargeEffectParticle = null!, ShootEffect = null!;
    public SceneObject RapidShootEffect = null!;

    // Spot attacks.
    public float ShootSpotAttackPrepareTime = 2;
    public SpotBulletAttackParam _SpotAttackParam = new();
    public SceneObject TractorBeamRoot = null!;
    public Transform TractorBeamEndLocator = null!;

    /// <summary>Has the bool "Active", the trigger "Disable" and the state "ActiveAnim".</summary>
    public Animator GravityBallEffect = null!;
    public ParentConstraint _GravityGeneratorParentConstraint = null!;

    // The absorb attack. The finish cut-scene plays when its object is activated.
    public float AbsorbAttackAbsorbSpeed = 2;
    public GroupId? _AbsorbStartPartnerVoiceID;
    public SceneObject AbsorbBeamRoot = null!;
    public Transform AbsorbBeamEndLocator = null!;
    public Director _AbsorbAttackFinishTimeline = null!;

    // Stuns.
    public float StunDownTime = 10;
    public BossCoreObject LeftCore = null!, RightCore = null!;
    public Transform StunEffectLocator = null!;
    public Animator WeakenBarrierAnimator = null!, RecoverBarrierAnimator = null!;

    /// <summary>The pause between attacks.</summary>
    public float AICoolTime = 2;
    public GroupId _AttackVoiceGroupId = new(), _DamageVoiceGroupId = new();
    public SoundAgent _WingSoundAgent = null!, _GravityBallSoundAgent = null!;
    public SoundAgent? _VoiceSoundAgent;
    public SkeletonRoot _SkeletonRoot = null!;

    /// <summary>Until the battle starts, the mesh is hidden while the bone is scaled to nothing.</summary>
    public Transform? _WingBone;
    public Renderer? _WingMesh;

    BulletParamSO.Data? _normalBullet, _bulletOnMove;
    Routine? _gravityBallHide;
    Vector3 _abortedBallPosition;
    bool _isBattleSetUp, _isFittingGround, _syncsWings, _hasReportedMissingPhase;

    public static string NotFoundMessage => "麒麟型ボスのコンポーネントが見つかりません";

    /// <summary>The spot that it stands on; null while it glides.</summary>
    public BossKirinSpot? CurrentSpot { get; set; }
    public Vector3 StunDirection { get; private set; }
    public bool IsStunning { get; set; }
    public bool IsWeakStunning { get; set; }
    public BossKirinSpotExplosionPool SpotExplosionPool { get; private set; } = null!;
    public BossBulletBurst Burst { get; private set; } = null!;

    public SpotBulletAttackParam SpotAttackParam => _SpotAttackParam;
    public GroupId? AbsorbStartPartnerVoiceID => _AbsorbStartPartnerVoiceID;

    /// <summary>Each read draws the next voice of the group.</summary>
    public string? AttackVoiceId => _AttackVoiceGroupId.Get();
    public string? DamageVoiceId => _DamageVoiceGroupId.Get();

    BossKirinFlavorListener? Hints => _FlavorListener as BossKirinFlavorListener;
    bool IsHidingGravityBall => _gravityBallHide is { IsDone: false };

    public Transform? GetTransform(string name) => _SkeletonRoot.FindBone(name);
    public void PlayBossVoice(string? id) => _VoiceSoundAgent?.Play3D(id);

    public PhaseParam GetCurrentPhaseParam()
    {
        var lost = Math.Max(InitialHitPoint - HitPoint, 0);
        if (lost < _PhaseParams.Length) return _PhaseParams[lost];
        if (!_hasReportedMissingPhase && !IsDead) Log.Error($"{Name} has no phase for {lost} lost hit points.");
        _hasReportedMissingPhase = true;
        return _PhaseParams[^1];
    }

    public override void RunEnterMapProcess()
    {
        base.RunEnterMapProcess();
        _normalBullet = this.FindBullet(_NormalBulletID);
        _bulletOnMove = this.FindBullet(_BulletOnMoveID);
    }

    public override void Command(string command)
    {
        switch (command)
        {
            case "FitGround": _isFittingGround = true; break;
            case "AppearSummonSpot": SendEventToBossFSM(SummonForAppearEventName); break;
            case "AppearMoveSpot": SendEventToBossFSM(MoveForAppearEventName); break;
            case "AppearSetupBattle": EndAppearance(); break;
        }
    }

    public override void OnAppearEventFinished(bool isSkipped)
    {
        if (isSkipped) EndAppearance();
        base.OnAppearEventFinished(isSkipped);
    }

    public override void StartBattle()
    {
        base.StartBattle();
        _syncsWings = false;
        _WingMesh?.Enabled = true;
        if (!_isBattleSetUp) Log.Error("バトルの準備が出来ていないのにStartBattleが呼ばれました");
        SetUpBattle();
    }

    public override void BulletCharge()
    {
        StopBulletCharge();
        _ChargeEffectParticle.Play();
        BossSound.Play("SE_BOSS_03_CHARGE", _BulletLaunch);
    }

    public override void StopBulletCharge() => _ChargeEffectParticle.Clear();

    public override void BulletAttack(bool isPlayerTarget, int attackKind) => this.ShootHomingBullet(
        attackKind == (int)AttackKind.BulletOnMove ? _bulletOnMove : _normalBullet, _BulletLaunch, isPlayerTarget, attackKind);

    public void ShowGravityBall()
    {
        // A ball that is still closing opens anew, and its timer must not hide the new one.
        _gravityBallHide?.Stop();
        GravityBallEffect.Object.SetActive(false);
        GravityBallEffect.Object.SetActive(true);
        GravityBallEffect.SetBool("Active", false);
        _GravityGeneratorParentConstraint.Enabled = true;
        BossSound.Play("SE_BOSS_03_GRAVITY_SPHERE_GENERATE", GravityBallEffect.Transform);
        _GravityBallSoundAgent.Play3D("SE_BLACKHOLE_LOOP", isLoop: true);
    }

    public void ActivateGravityBall() => GravityBallEffect.SetBool("Active", true);

    /// <summary>An aborted ball closes where it is, instead of following the Kirin.</summary>
    public void HideGravityBall(bool immediately, bool isAbort)
    {
        if (IsHidingGravityBall) return;
        _GravityBallSoundAgent.Stop();
        if (immediately)
        {
            GravityBallEffect.Object.SetActive(false);
            return;
        }
        if (isAbort)
        {
            _GravityGeneratorParentConstraint.Enabled = false;
            _abortedBallPosition = _GravityGeneratorParentConstraint.Transform.Position;
        }
        GravityBallEffect.SetTrigger("Disable");
        _gravityBallHide = Timers.After(this, GravityBallHideSeconds, () => GravityBallEffect.Object.SetActive(false));
    }

    public void PlayAbsorbAttackFinishTimeline() => _AbsorbAttackFinishTimeline.Object.SetActive(true);
    public bool IsPlayingAbsorbAttackFinishTimeline() => _AbsorbAttackFinishTimeline.Object.ActiveSelf;

    public void SendGuardEvent() => SendEventToBossFSM(GuardEventName);

    /// <summary>The direction counts only without a spot; on one, the Kirin is always knocked backwards.</summary>
    public void SendStunEvent(Vector3 stunDirection)
    {
        if (IsDead || IsStunning) return;
        StunDirection = -CurrentSpot?.StandLocator.Forward ?? stunDirection;
        SendEventToBossFSM(StunEventName);
        BossSound.Play("SE_BOSS_03_CRANE_HIT", StunEffectLocator);
    }

    public void SendWeakStunEvent()
    {
        if (IsWeakStunning) return;
        SendEventToBossFSM(WeakStunEventName);
        BossSound.Play("SE_BOSS_03_CRANE_HIT", StunEffectLocator);
    }

    public void OnHitSpot() => Hints?.OnHitSpot();
    public void OnBreakSpot() => Hints?.OnBreakSpot();

    public void OnMoveSpotFinished()
    {
        if (CurrentSpot is { IsHidden: false }) Hints?.OnMoveToVisibleSpot();
    }

    public override void OnHitSpirit(BossCoreObject core, SpiritEvent evt)
    {
        if (State != BossState.Down)
        {
            if (!IsInAction) SendGuardEvent();
            _FlavorListener?.OnAttackToInactiveCore();
        }
        else if (core.CanDamage(evt.SpiritType, evt.IsLevelUp))
        {
            AcceptCoreHit(core, evt, isLastCore: LeftCore.CurrentHp <= 0 || RightCore.CurrentHp <= 0);
        }
        else
        {
            RefuseCoreHit(core, evt, BarrierPool.Type.BossWindLv2, followsBoss: true);
        }
    }

    /// <summary>Both cores open together, so only the left one is reported.</summary>
    public override void OnChangeCoreState(BossCoreObject core, bool active)
    {
        if (core == LeftCore) base.OnChangeCoreState(core, active);
    }

    protected override void OnHitSpiritToBody(SpiritEvent evt)
    {
        if (OpenCore != null) _FlavorListener?.OnAttackToExceptActiveCore();
        ShowBarrier(evt, followsBoss: true);
    }

    protected override void OnTriggerEnter(Collider other)
    {
        // Once the partner is swallowed, a stun would only leave her hidden for good.
        if (IsDead || CurrentSpot == null || IsPlayingAbsorbAttackFinishTimeline() || other.Object.Tag != Const.TagStun) return;
        if (CurrentSpot.IsHidden)
        {
            SendWeakStunEvent();
            return;
        }
        SendStunEvent(other.Transform.Forward);
        other.Get<StateMachine>()?.Offer("HIT");
    }

    protected override void Wake()
    {
        base.Wake();
        Burst = new BossBulletBurst(this, RapidShootEffect, () => ShootEffect.Play());
        var visibleSpots = SpotList.GetVisibleSpots();
        SpotExplosionPool = new BossKirinSpotExplosionPool(_GimmickRoot, _SpotExplosionPrefab);
        SpotExplosionPool.Preload(visibleSpots.Count);
        foreach (var spot in visibleSpots) spot.OnHit += OnHitSpot;

        _AbsorbAttackFinishTimeline.SetReference("BOSS_ANIMATOR", Animator.Object);
        _AbsorbAttackFinishTimeline.Stopped += () =>
        {
            _AbsorbAttackFinishTimeline.Object.SetActive(false);
            _GravityBallSoundAgent.Stop();
        };
        AnimationEventListener!.AddListener("WingSE", _ => _WingSoundAgent.Play3D("SE_BOSS_03_MOTION_WING"));
        _syncsWings = _WingBone != null && _WingMesh != null;
        SyncWings();
    }

    protected override void LateStep()
    {
        base.LateStep();
        if (IsHidingGravityBall && !_GravityGeneratorParentConstraint.Enabled)
            _GravityGeneratorParentConstraint.Transform.Position = _abortedBallPosition;
        if (_isFittingGround)
        {
            var height = Maths.MoveTowards(Transform.Position.Y, _GroundHeight, FitGroundSpeed * Clock.Delta);
            Transform.Position = Transform.Position with { Y = height };
            _isFittingGround = height != _GroundHeight;
        }
        SyncWings();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _GravityBallSoundAgent.Stop();
        SpotExplosionPool.Dispose();
    }

    void SyncWings()
    {
        if (_syncsWings) _WingMesh!.Enabled = _WingBone!.LocalScale.X >= MinWingScale;
    }

    void EndAppearance()
    {
        SendEventToBossFSM(SetupBattleEventName);
        SetUpBattle();
    }

    /// <summary>Puts the Kirin and its first spot where the entrance leaves them, however much of it has played.</summary>
    void SetUpBattle()
    {
        if (_isBattleSetUp) return;
        _isBattleSetUp = true;
        _isFittingGround = false;
        if (InitialSpot.GetState() != BossKirinSpot.State.Free && InitialSpot != CurrentSpot) InitialSpot.Hold();
        CurrentSpot ??= SpotList.GetRandomSpecificStateHiddenSpot(BossKirinSpot.State.Free);
        if (CurrentSpot is { StandLocator: var stand })
        {
            CurrentSpot.Stay();
            Transform.SetPose(stand.Position, MathUtils.LookRotationXZ(stand.Forward));
        }
        else
        {
            Log.Error($"{Name} has no free hidden spot to start from.");
        }
        if (!Animator.Current().IsNamed("idle") || Animator.InTransition()) Animator.SetTrigger("ForceIdle");
    }
}
