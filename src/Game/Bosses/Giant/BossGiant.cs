using static Game.BossGiantRocketPunch;
using static Game.SpiritReleaseController;

namespace Game;

/// <summary>
/// A chained boss with one core behind stone blockers. It shoots at the player and throws its fist at the partner. The fist, fired back
/// from a launch pad, wears the blockers down; when they break, the Giant is stunned and its core lies open.
/// </summary>
public sealed class BossGiant : BossBase, IBossType, ITransformProxy
{
    public enum AttackKind { Bullet, MultiBullet, RocketPunch }

    /// <summary>The settings for one number of lost hit points. Times are in seconds.</summary>
    public sealed class PhaseParam
    {
        public int BulletShootCount = 1;
        public float BulletShootIntervalTime = 0.5f;
        public string BulletID = "";
        public float StunTime = 10;

        public BulletParamSO.Data? BulletParam { get; internal set; }
    }

    public const string StunEventName = "STUN", ReturnPunchEventName = "RETURN_PUNCH", DamageEventName = "DAMAGE";
    public const string RemoveChainCommand = "RemoveChain";

    static readonly NameHash IdleState = "Base Layer.idle", RocketWaitingState = "Base Layer.rocketWaiting";

    /// <summary>One entry for each hit point, starting at full health.</summary>
    public PhaseParam[] _PhaseParams = [];

    /// <summary>Seconds between attacks.</summary>
    public float AICoolTime = 3;

    // Bullets. Times are in seconds.
    public Transform _BulletLaunchTransform = null!;
    public float BulletAttackLockOnTime = 3, BulletAttackPostWaitTime = 7;
    public string _RagedBulletID = "";
    public int RagedBulletShootCount = 3;
    public float RagedBulletShootIntervalTime = 0.5f;
    public ParticleSystem _ChargeEffectRootParticle = null!;
    public SceneObject _BulletShootEffect = null!, RapidShootEffect = null!;

    // The punch, in seconds, degrees per second and metres per second.
    public BossGiantRocketPunch _Punch = null!;
    public Transform PunchLaunchLocator = null!;
    public float PunchLockOnTime = 3, PunchHomingRate = 80, PunchMoveSpeed = 5, PunchReturnSpeed = 10;
    public int PunchDamageAmount = 50;

    /// <summary>Seconds that a dropped punch may lie ungrabbed before the Giant can call it back.</summary>
    public float _PunchOperatableTimeLimit = 10;

    /// <summary>The trigger that a punch from the launch pad must reach.</summary>
    public Collider _PunchHitCollider = null!;

    /// <summary>Its object is activated whenever the punch is back on the arm.</summary>
    public StateMachine? _ReturnPunchEventFSM;

    // The core and its blockers.
    public BossCoreObject _Core = null!;
    public List<BossGiantCoreBlocker> _CoreBlockers = [];

    /// <summary>How many punches from the launch pad it takes to break the blockers.</summary>
    public int _InitCoreBlockerDurability = 3;
    public float _CoreBlockersBreakPower = 1;

    /// <summary>Seconds from a core hit to the blockers' return.</summary>
    public float _StartBlockerReturnTime;
    public SceneObject _CoreBlockerBreakEffect = null!;
    public Transform _CoreBlockerBreakEffectPlayLocator = null!;

    /// <summary>Each plays when it is activated, and must deactivate itself at its end.</summary>
    public SceneObject ShootRocketPunchTimeline = null!, HitByRocketPunchTimeline = null!, _DamageCoreTimeline = null!;

    /// <summary>Receives "DAMAGE". Its variable "BossAnimator" is set to the animator's object.</summary>
    public StateMachine _DamageReactionFsm = null!;

    // The body.
    public SkeletonRoot _SkeletonRoot = null!;
    public AdvancedLookAtIK _LookAtIK = null!;

    /// <summary>Disabled until the battle starts.</summary>
    public Collider _ChestCollider = null!;
    public BossGiantChain _LeftChain = null!, _RightChain = null!;
    public Joint _LeftChainTailAnchor = null!, _RightChainTailAnchor = null!;
    public BossGiantEffectManager _EffectManager = null!;
    public ParticleSystem _DropStoneEffectEmitter = null!;
    public Transform _VoiceTransform = null!;
    public GroupId _AttackVoiceGroupId = new(), _StunVoiceGroupId = new(), _DamageVoiceGroupId = new();

    /// <summary>The punch has been on the launch pad since its throw. Its own flag is cleared when it is fired.</summary>
    bool _wasPunchUsed;
    Routine? _blockerReturn;

    public static string NotFoundMessage => "玄武型ボスのコンポーネントが見つかりません";

    public bool IsRaged { get; set; }
    public AnimatorStateInfo CurrentAnimatorState { get; private set; }

    /// <summary>The punches from the launch pad that are still needed for a stun.</summary>
    public int CoreBlockerDurability { get; private set; }
    public List<Collider> BodyAndBlockerColliders { get; } = [];
    public BulletParamSO.Data? RagedBulletParamData { get; private set; }
    public BossBulletBurst Burst { get; private set; } = null!;

    /// <summary>Seconds that the dropped punch has lain ungrabbed.</summary>
    public float PunchOperatableTime { get; private set; }

    public BossGiantFlavorListener? BossGiantFlavorListener => _FlavorListener as BossGiantFlavorListener;
    public BossCoreObject Core => _Core;
    public BossGiantRocketPunch Punch => _Punch;

    /// <summary>Each read draws the next ID from its group.</summary>
    public string? AttackVoiceId => _AttackVoiceGroupId.Get();
    public string? StunVoiceId => _StunVoiceGroupId.Get();

    /// <summary>A table that is too short repeats its last entry.</summary>
    public PhaseParam GetCurrentPhaseParam() => _PhaseParams[Math.Clamp(InitialHitPoint - HitPoint, 0, _PhaseParams.Length - 1)];

    public Transform? GetTransform(string name) => _SkeletonRoot.FindBone(name);
    public bool CheckIdleMotion() => CurrentAnimatorState.IsNamed(IdleState);
    public bool CheckRocketIdleMotion() => CurrentAnimatorState.IsNamed(RocketWaitingState);
    public bool CanReturnPunch() => PunchOperatableTime >= _PunchOperatableTimeLimit || _Punch.ShouldReturn;
    public void PlayBossVoice(string? id) => BossSound.Play(id, _VoiceTransform);

    public override void RunEnterMapProcess()
    {
        const float ChainSettleSeconds = 0.5f;
        base.RunEnterMapProcess();
        if (_PhaseParams.Length < InitialHitPoint) Log.Warning($"{Name} has fewer phases than hit points.");
        foreach (var phase in _PhaseParams) phase.BulletParam = this.FindBullet(phase.BulletID);
        RagedBulletParamData = this.FindBullet(_RagedBulletID);
        Timers.After(this, ChainSettleSeconds, () => _LeftChain.IsChainSEEnabled = _RightChain.IsChainSEEnabled = true);
    }

    public override void StartBattle()
    {
        base.StartBattle();
        _EffectManager.OnStartBattle();
        _ChestCollider.Enabled = true;
    }

    /// <summary>Always shoots at the player.</summary>
    public override void BulletAttack(bool isPlayerTarget, int attackKind) => this.ShootHomingBullet(
        IsRaged ? RagedBulletParamData : GetCurrentPhaseParam().BulletParam, _BulletLaunchTransform, isPlayerTarget: true, attackKind);

    public override void BulletCharge()
    {
        _ChargeEffectRootParticle.Object.SetActive(true);
        _ChargeEffectRootParticle.Play();
        BossSound.Play("SE_BOSS_LASER_CHARGE", _BulletLaunchTransform);
    }

    public override void StopBulletCharge() => _ChargeEffectRootParticle.Clear();
    public void AfterChargeEffectFinish() => _ChargeEffectRootParticle.Object.SetActive(false);

    public void ShowShootEffect()
    {
        _BulletShootEffect.SetActive(false);
        _BulletShootEffect.SetActive(true);
    }

    public void OnShootRocketPunch() => BossGiantFlavorListener?.OnShootRocketPunch();

    /// <summary>Handles the punch's reset event.</summary>
    public void OnPunchReset()
    {
        Animator.SetTrigger("RocketReturn");
        EnableCollisionPunchAndBody(true);
        BossSound.Play("SE_BOSS_ROCKET_PUNCH_LOCK", _Punch.Transform);
        IsRaged = false;
    }

    /// <summary>Handles the punch's launch pad event.</summary>
    public void OnPunchOnLaunchPadEvent()
    {
        EnableCollisionPunchAndBody(false);
        IsRaged = true;
    }

    public void EnableCollisionPunchAndBody(bool enable)
    {
        foreach (var collider in BodyAndBlockerColliders) Physics.IgnorePair(collider, _Punch.PunchCollider, ignore: !enable);
    }

    public void OnChangeRocketPunchState(PunchState state)
    {
        _wasPunchUsed |= state == PunchState.OnLaunchPad;
        if (state != PunchState.HandConnecting) return;
        _ReturnPunchEventFSM?.Object.SetActive(true);
        if (_Punch.IsDropped && !_wasPunchUsed) BossGiantFlavorListener?.OnReturnNoOperationPunch();
        _wasPunchUsed = false;
    }

    public void Stun()
    {
        // The return that an earlier core hit has scheduled would end this stun with the core left open.
        _blockerReturn?.Stop();
        CoreBlockerDurability = _InitCoreBlockerDurability;
        ChangeState(BossState.Down);
        SendEventToBossFSM(StunEventName);
    }

    public void BreakCoreBlockerObjects()
    {
        _CoreBlockerBreakEffect.Transform.Pose = _CoreBlockerBreakEffectPlayLocator.Pose;
        _CoreBlockerBreakEffect.SetActive(true);
        BossSound.Play("SE_BOSS_AROUND_STONE_CRUMBLE", _Core.Transform);
        foreach (var blocker in _CoreBlockers) blocker.Break(_CoreBlockersBreakPower, _Core.Transform.Position);
    }

    public void ReturnCoreBlockerObjects()
    {
        foreach (var blocker in _CoreBlockers) blocker.Return(Object);
    }

    /// <summary>Ends a stun: the blockers return, and the state machine is told to call the punch back.</summary>
    public void AfterCoreExposureTermination()
    {
        if (IsDead) return;
        ReturnCoreBlockerObjects();
        _PunchHitCollider.Enabled = true;
        ChangeState(BossState.Aggressive);
        SendEventToBossFSM(ReturnPunchEventName);
    }

    public override void OnHitSpirit(BossCoreObject core, SpiritEvent evt)
    {
        if (!core.IsActiveCore)
        {
            _FlavorListener?.OnAttackToInactiveCore();
        }
        else if (core.CanDamage(evt.SpiritType, evt.IsLevelUp))
        {
            AcceptCoreHit(core, evt, isLastCore: true);
            _DamageReactionFsm.Send(DamageEventName);
            if (HitPoint > 0) _DamageCoreTimeline.SetActive(true);
        }
        else
        {
            RefuseCoreHit(core, evt);
        }
    }

    public override void ShowRemoveEffect()
    {
        base.ShowRemoveEffect();
        _DropStoneEffectEmitter.Object.SetActive(false);
        foreach (var blocker in _CoreBlockers) blocker.OnRemove();
    }

    public override void Command(string command)
    {
        if (command != RemoveChainCommand) return;
        _LeftChain.ShowRemoveEffect();
        _RightChain.ShowRemoveEffect();
    }

    protected override void OnDamage(bool isDead)
    {
        if (isDead)
        {
            _Punch.RemovePunch();
            LookAtSystem?.SetLookAt("Giant:Dead", null, LookAtSystem.LayerName.Base);
            return;
        }
        if (_CoreBlockers.Count > 0) _blockerReturn = Timers.After(this, _StartBlockerReturnTime, AfterCoreExposureTermination);
        PlayBossVoice(_DamageVoiceGroupId.Get());
    }

    protected override void OnHitSpiritToBody(SpiritEvent evt)
    {
        if (OpenCore != null) _FlavorListener?.OnAttackToExceptActiveCore();
        ShowBarrier(evt);
        Log.Info($"<OnHitSpiritToBody> Collider:{evt.Collision.Other.Name}");
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (IsDead || Of(other) is not { State: PunchState.OnLaunchPad } punch) return;
        CoreBlockerDurability--;
        punch.DropPunch(isHitWall: false);
        if (CoreBlockerDurability <= 0) Stun();
    }

    protected override void Wake()
    {
        base.Wake();
        CoreBlockerDurability = _InitCoreBlockerDurability;
        BodyAndBlockerColliders.AddRange(_BodyColliders.Where(collider => !collider.IsTrigger));
        BodyAndBlockerColliders.AddRange(_CoreBlockers.Select(blocker => blocker.BlockerCollider));
        _DamageReactionFsm.Var<SceneObject?>("BossAnimator").Value = Animator.Object;
        _Punch.ChangeStateEvent += OnChangeRocketPunchState;
        foreach (var (index, blocker) in _CoreBlockers.Index())
        {
            blocker.OnHitSpiritEvent += OnHitSpiritToBlocker;
            foreach (var other in _CoreBlockers[..index]) Physics.IgnorePair(blocker.BlockerCollider, other.BlockerCollider);
        }
        _BulletShootEffect.SetActive(false);
        RapidShootEffect.SetActive(false);
        Burst = new BossBulletBurst(this, RapidShootEffect, ShowShootEffect);
        if (!_HandleTargetBeamOnLateUpdate) _LookAtIK.PostUpdate += UpdateOnPostLookAt;
        _LeftChain.ConnectAnchor(_LeftChainTailAnchor);
        _RightChain.ConnectAnchor(_RightChainTailAnchor);
        _ChestCollider.Enabled = false;
    }

    protected override void Step()
    {
        base.Step();
        CurrentAnimatorState = Animator.Current();
        var isLying = _Punch is { State: PunchState.Dropping, Grabbable.IsBeingGrabbed: false };
        PunchOperatableTime = isLying ? PunchOperatableTime + Clock.Delta : 0;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _Punch.ChangeStateEvent -= OnChangeRocketPunchState;
    }

    void UpdateOnPostLookAt() => TargetBeamController.UpdateBeam(Clock.Delta);

    void OnHitSpiritToBlocker(SpiritEvent evt)
    {
        _FlavorListener?.OnAttackToInactiveCore();
        ShowBarrier(evt);
        Log.Info($"<OnHitSpiritToBlocker> Collider:{evt.Collision.Other.Name}");
    }
}
