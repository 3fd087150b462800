using static Game.BossGiantRocketPunch;
using static Game.SpiritReleaseController;

namespace Game;

/// <summary>
/// A floating swordsman without cores. His own rocket punch, fired back from a launch pad, brings him down, and only then does a strong
/// spirit hurt his body. From half his hit points on, the partner's arrows wear down his shield.
/// </summary>
public sealed class BossRival : BossBase, IBossType, ITransformProxy
{
    public enum AttackKind { Bullet, RocketPunch, SwordAttack, ThrowSword, WarpAttack, ThunderAttack }
    public enum BowStageType { LeftBowStage, CenterBowStage, RightBowStage }

    /// <summary>Attaches an object to a bone of the model.</summary>
    public sealed record ParentOrder(Transform TargetObject, string ParentName, Vector3 LocalPos = default);

    public const string StunEventName = "STUN";

    /// <summary>Every stun, and his death, turn him this way: the arena lies on his -Z side.</summary>
    public static readonly Quaternion FacingArena = Maths.Euler(0, 180, 0);

    const float TargetBeamOffsetMetres = 0.4f;
    const float HidePunchDelaySeconds = 1;

    // The stage. What must not move with him goes under the gimmick root.
    public Transform _GimmickRoot = null!;
    public BossRivalBowStage[] _BowStageList = [];
    public ArrowShield _ArrowShield = null!;

    /// <summary>Receives "PHASE_2".</summary>
    public StateMachine _PhaseEventFSM = null!;

    /// <summary>On inactive objects: activating one plays it, and it must deactivate itself at its end.</summary>
    public StateMachine _HidePunchEventFSM = null!, ArrowShieldDamageEventFSM = null!;

    // The fight, in seconds, metres and degrees.
    public Spirit.SpiritType _WeakSpiritType;
    public float StunTime = 8, AICoolTime = 2, AIHinderingCoolTime = 0.5f;

    // Bullets.
    public string _BulletID = "";
    public float BulletAttackLockOnTime = 3;
    public Transform _BulletLaunch = null!;
    public ParticleSystem _ChargeEffectParticle = null!;

    // The slash and its shockwave.
    public float SwordAttackRange = 10, SwordAttackChargeTime = 2;
    public int SwordAttackDamage = 80;
    public PortableObject _Sword = null!;
    public SceneObject SwordShockwave = null!, SwordSlashEffect = null!;
    public TriggerEventDispatcher SwordShockwaveEventDispatcher = null!;

    // The rocket punch.
    public int RocketPunchShootConditionBulletCount = 5, RocketPunchDamage = 50;
    public float RocketPunchLockOnTime = 2, RocketPunchHomingRate = 80, RocketPunchMoveSpeed = 5, RocketPunchReturnSpeed = 10;
    public BossRivalRocketPunchManager RocketPunchManager = null!;
    public Transform RocketPunchLaunch = null!;

    // Flying swords, and one thunder for each bow stage.
    public int SwordDamage = 30, ThunderDamage = 80;
    public BossRivalSwordList SwordList = null!;
    public Transform _ThunderRoot = null!;
    public BossTigerThunder[] _Thunders = [];

    // The warp attack.
    public float WarpAttackChargeTime = 2, _WarpAttackCoolTime = 15;
    public int WarpAttackDamage = 50;
    public TriggerEventDispatcher WarpAttackEventDispatcher = null!;
    public BossRivalWarpTrail WarpTrailEffect = null!;
    public SceneObject WarpSlashEffect = null!;

    // Voices.
    public float ThunderAttackVoiceDelayTime = 1, BreakBowStageAttackVoiceDelayTime = 3, _InvalidSpiritVoiceCoolTime = 10;
    public GroupId _AttackVoiceId = new(), _ThunderAttackVoiceId = new();
    public GroupId _FirstBreakBowStageAttackVoiceId = new(), _SecondBreakBowStageAttackVoiceId = new();
    public GroupId _RocketPunchStunVoiceId = new(), _SpiritDamageVoiceId = new(), _RecoverDamageVoiceId = new();
    public GroupId _DefaultRestoreBarrierVoiceId = new(), _TwiceDamageRestoreBarrierVoiceId = new();
    public GroupId _FirstArrowStunVoiceId = new(), _SecondArrowStunVoiceId = new(), _InvalidSpiritVoiceId = new();

    // The model and its effects.
    public RivalModelBinding _Model = null!;
    public ParentOrder[] _ParentOrderList = [];
    public AdvancedLookAtIK _LookAtIK = null!;
    public Collider _BoundingSphereTrigger = null!;
    public SoundAgent? _FloatingSoundAgent;
    public Animator WeakenBarrierAnimator = null!, RecoverBarrierAnimator = null!;
    public SceneObject _FormChangeEffect = null!;
    public WeaknessPointable _WeaknessPointable = null!;

    Transform _rightWeaponBone = null!;
    BulletParamSO.Data? _bullet;
    LookAtSystem.Handle? _interestLookAt;
    float _invalidSpiritVoiceCoolTime;

    public static string NotFoundMessage => "宿敵（変身前）ボスのコンポーネントが見つかりません";

    /// <summary>The state machine chooses attacks only while this is set. The change of phase clears it.</summary>
    public bool IsAIActive { get; set; }

    /// <summary>From the end of an arrow stun until he has broken the bow stages.</summary>
    public bool IsRaged { get; set; }

    /// <summary>Bullets fired since the rocket punch was last summoned.</summary>
    public int BulletShootCount { get; private set; }
    public int ActiveShieldCount { get; private set; }

    /// <summary>The bow stage that the partner stands on.</summary>
    public BossRivalBowStage? ActiveBossRivalBowStage { get; private set; }
    public float CurrentWarpAttackCoolTime { get; private set; }

    public IReadOnlyList<BossRivalBowStage> BowStageList => _BowStageList;
    public IReadOnlyList<BossTigerThunder> Thunders => _Thunders;
    public PortableObject Sword => _Sword;
    public BossGiantRocketPunch RocketPunch => RocketPunchManager.RocketPunch;
    public BossRivalFlavorListener? RivalFlavorListener => _FlavorListener as BossRivalFlavorListener;
    public Transform BodyCenterTransform => _BoundingSphereTrigger.Transform;
    public Vector3 BodyCenterPos => BodyCenterTransform.Position;
    public int TotalDamageAmount => _InitialHitPoint - HitPoint;

    // Each of these draws the next line from its bag.
    public string? AttackVoiceId => _AttackVoiceId.Get();
    public string? ThunderAttackVoiceId => _ThunderAttackVoiceId.Get();
    public string? FirstBreakBowStageAttackVoiceId => _FirstBreakBowStageAttackVoiceId.Get();
    public string? SecondBreakBowStageAttackVoiceId => _SecondBreakBowStageAttackVoiceId.Get();
    public string? RocketPunchStunVoiceId => _RocketPunchStunVoiceId.Get();
    public string? SpiritDamageVoiceId => _SpiritDamageVoiceId.Get();
    public string? RecoverDamageVoiceId => _RecoverDamageVoiceId.Get();
    public string? DefaultRestoreBarrierVoiceId => _DefaultRestoreBarrierVoiceId.Get();
    public string? TwiceDamageRestoreBarrierVoiceId => _TwiceDamageRestoreBarrierVoiceId.Get();

    public int GetPhase() => HitPoint > _InitialHitPoint / 2 ? 1 : 2;
    public Transform? GetTransform(string name) => _Model.GetTransform(name);

    public override void RunEnterMapProcess()
    {
        base.RunEnterMapProcess();
        _bullet = this.FindBullet(_BulletID);
        IsAIActive = true;
    }

    public override void StartBattle()
    {
        base.StartBattle();
        if (!Animator.Current().IsNamed("battleIdle")) Animator.SetTrigger("BattleStart");
        if (_Sword.Transform.Parent != _rightWeaponBone)
            _Sword.Attach(_rightWeaponBone, Vector3.Zero, Quaternion.Identity, isOverride: true);
        PlayFloatingSE(true);
    }

    public void ForcedKill() => Damage(_InitialHitPoint);

    /// <summary>Ends the fight without costing hit points, and without telling the state machine.</summary>
    public void ForcedDead()
    {
        StopFighting();
        OnDamage(isDead: true);
    }

    public void OnActiveShield(bool isActive) => ActiveShieldCount += isActive ? 1 : -1;
    public void OnActiveBowStage(BossRivalBowStage? stage) => ActiveBossRivalBowStage = stage;
    public void OnWarpAttackFinished() => CurrentWarpAttackCoolTime = _WarpAttackCoolTime;

    public void OnStartAttack(AttackKind kind)
    {
        if (RivalFlavorListener is not { } hints) return;
        if (kind == AttackKind.SwordAttack) hints.OnStartSwordAttack();
        if (kind == AttackKind.ThrowSword) hints.OnStartSwordThrowing();
        if (kind == AttackKind.WarpAttack) hints.OnStartWarpAttack();
        if (kind == AttackKind.ThunderAttack) hints.OnStartSingleThunder();
        if (GetPhase() == 2) hints.OnStartPhase2Attack();
    }

    public void PlayVoice(string? id)
    {
        if (!string.IsNullOrEmpty(id)) _Model.VocalizationController?.PlayVoice(id, ScreenText.Line);
    }

    public void SetLowHealthEffectRate(float rate) => Animator.SetFloat("Effect_LowHealth", rate * 0.8f);

    public void PlayFloatingSE(bool play)
    {
        if (play && !IsDead) _FloatingSoundAgent?.Play3D("SE_BOSS_06_MOTION_HOVER", volume: 0.2f, isLoop: true, fadeInTime: 0.5f);
        else _FloatingSoundAgent?.Stop(fadeTime: 0.666f);
    }

    public void HideAllStageSwords()
    {
        foreach (var stage in _BowStageList) stage.HideAllSwords(immediately: false);
    }

    public override void BulletCharge()
    {
        _ChargeEffectParticle.Clear();
        _ChargeEffectParticle.Play();
        BossSound.Play("SE_BOSS_06_CHARGE", _BulletLaunch);
    }

    public override void StopBulletCharge() => _ChargeEffectParticle.Clear();

    public override void BulletAttack(bool isPlayerTarget, int attackKind)
    {
        if (this.ShootHomingBullet(_bullet, _BulletLaunch, isPlayerTarget, attackKind) is not { } bullet) return;
        bullet.OnHit += CheckInvokeBulletMissFlavor;
        BulletShootCount++;
    }

    public void SendStunEvent()
    {
        if (IsDead) return;
        SendEventToBossFSM(StunEventName);
        RivalFlavorListener?.OnStun(GetPhase());
    }

    public override void Command(string command)
    {
        switch (command)
        {
            case "FormChangeStart":
                _FormChangeEffect.SetActive(true);
                break;
            case "FormChangeHide":
                _Model.GetMeshRoot()?.Object.SetActive(false);
                break;
            case "PlayArrowStunVoice":
                if (CountArrowStuns() is { } count) PlayVoice((count == 1 ? _FirstArrowStunVoiceId : _SecondArrowStunVoiceId).Get());
                break;
            case "SetLowHealthEffect":
                if ((IsDead ? 0 : CountArrowStuns()) is { } level) SetLowHealthEffectRate(level * 0.5f);
                break;
        }
    }

    public override void OnHitSpirit(BossCoreObject core, SpiritEvent evt) => Log.Error("不正なコールバックです");

    protected override void OnHitSpiritToBody(SpiritEvent evt)
    {
        if (State == BossState.Down && evt.SpiritType == _WeakSpiritType && evt.IsLevelUp)
        {
            DamageToBody();
            _FlavorListener?.OnDamageCore(isLastCore: true);
            _HitEffect.PlayCoreDamageEffect(BodyCenterTransform);
            BossSound.Play("SE_BOSS_CORE_DAMAGE", BodyCenterTransform);
            evt.IsSuppressPostInvoke = true;
            return;
        }
        ShowBarrier(evt, State == BossState.Down ? BarrierOf(_WeakSpiritType) : BarrierPool.Type.BossMultiple);
        if (IsDead || _invalidSpiritVoiceCoolTime > 0) return;
        PlayVoice(_InvalidSpiritVoiceId.Get());
        _invalidSpiritVoiceCoolTime = _InvalidSpiritVoiceCoolTime;
    }

    protected override void OnChangeState(BossState state)
    {
        if (state == BossState.Aggressive) CurrentWarpAttackCoolTime = _WarpAttackCoolTime;
        _WeaknessPointable.IsEnabled = state == BossState.Down;
    }

    protected override void OnDamage(bool isDead)
    {
        if (!isDead) return;
        PlayFloatingSE(false);
        HideAllStageSwords();
        StopListeningToHealth();
        Transform.LocalRotation = FacingArena;
    }

    protected override void Wake()
    {
        base.Wake();
        foreach (var (target, parentName, localPos) in _ParentOrderList)
        {
            target.SetParent(GetTransform(parentName));
            target.LocalPose = new Pose(localPos, Quaternion.Identity);
        }
        _rightWeaponBone = GetTransform("SKLk_R_weapon")!;
        var meshes = _Model.GetMeshRoot()!;
        meshes.RendererCacheProcess();
        WarpTrailEffect.Initialize(meshes.FindSkinnedMeshRenderer("SM_body_low"));
        _HitEffect.OverwriteMeshes([.. meshes.Renderers]);
        foreach (var gimmick in Gimmicks) gimmick.Transform.SetParent(_GimmickRoot);

        RocketPunch.ChangeStateEvent += OnChangeRocketPunchState;
        _ArrowShield.DamageEvent += SendStunEvent;
        if (!_HandleTargetBeamOnLateUpdate) _LookAtIK.PostUpdate += PlaceTargetBeam;
        WeakenBarrierAnimator.Object.SetActive(false);
        RecoverBarrierAnimator.Object.SetActive(false);
        _WeaknessPointable.SetWeakness(lv1Spirits: 0, (Spirit.SpiritTypeFlags)(1 << (int)_WeakSpiritType));
        _WeaknessPointable.IsEnabled = false;
    }

    protected override void Start()
    {
        base.Start();
        GameManager.Instance.GameHealth.OnHitPlayer += OnHitAttack;
        GameManager.Instance.GameHealth.OnHitPartner += OnHitAttack;
    }

    protected override void Step()
    {
        base.Step();
        if (CurrentWarpAttackCoolTime > 0) CurrentWarpAttackCoolTime -= Clock.Delta;
        if (_invalidSpiritVoiceCoolTime > 0) _invalidSpiritVoiceCoolTime -= Clock.Delta;
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (IsDead || RocketPunch.State != PunchState.OnLaunchPad || Of(other) != RocketPunch) return;
        SendStunEvent();
        RocketPunch.DropPunch(isHitWall: false);
        Timers.After(this, HidePunchDelaySeconds, RocketPunch.HidePunch);
    }

    protected override void OnDisable()
    {
        _FormChangeEffect.Alive()?.SetActive(false);
        _Model.Alive()?.GetMeshRoot()?.Object.SetActive(true);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        RocketPunch.ChangeStateEvent -= OnChangeRocketPunchState;
        _ArrowShield.DamageEvent -= SendStunEvent;
        _LookAtIK.PostUpdate -= PlaceTargetBeam;
        StopListeningToHealth();
        foreach (var gimmick in Gimmicks) gimmick.Alive()?.Destroy();
    }

    SceneObject[] Gimmicks => [RocketPunchManager.Object, SwordShockwave, SwordList.Object, _ThunderRoot.Object];

    void DamageToBody()
    {
        var phase = GetPhase();
        Damage(1);
        HideAllStageSwords();
        if (GetPhase() == phase) return;
        IsAIActive = false;
        RocketPunchManager.OnChangePhase();
        _PhaseEventFSM.Offer($"PHASE_{GetPhase()}");
    }

    /// <summary>1 or 2; any other count is reported.</summary>
    int? CountArrowStuns()
    {
        var count = _ArrowShield.TotalDamageAmount;
        if (count is 1 or 2) return count;
        Log.Warning($"<BossRival> 矢によるスタン回数が想定外です(TotalDamageAmount={count})");
        return null;
    }

    void PlaceTargetBeam()
    {
        TargetBeamController.Transform.Position = BodyCenterPos + Transform.Forward * TargetBeamOffsetMetres;
        TargetBeamController.UpdateBeam(Clock.Delta);
    }

    void OnChangeRocketPunchState(PunchState state)
    {
        LookAtSystem?.ResetLayer(_interestLookAt);
        _interestLookAt = state == PunchState.OnLaunchPad
            ? LookAtSystem?.SetLookAt("Rival:RocketPunch(LaunchPad)", RocketPunch.Transform, LookAtSystem.LayerName.Interest)
            : null;
        if (state == PunchState.Summon) BulletShootCount = 0;
        if (state == PunchState.Hiding) _HidePunchEventFSM.Object.SetActive(true);
    }

    void OnHitAttack(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hit) => RivalFlavorListener?.OnHitAttack();

    void CheckInvokeBulletMissFlavor(Collider? other)
    {
        if (other == null || BossHit.VictimOf(other) == BossVictim.None) RivalFlavorListener?.OnMissAttack();
    }

    void StopListeningToHealth()
    {
        if (!GameManager.IsExists) return;
        GameManager.Instance.GameHealth.OnHitPlayer -= OnHitAttack;
        GameManager.Instance.GameHealth.OnHitPartner -= OnHitAttack;
    }
}
