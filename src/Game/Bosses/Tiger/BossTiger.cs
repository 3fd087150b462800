using Game.Effect;
using static Game.Spirit;
using static Game.SpiritReleaseController;

namespace Game;

/// <summary>
/// A boss of swords and lightning. Only its own lightning, returned by a rod, brings it down; each stun opens one of its four cores.
/// Times are in seconds.
/// </summary>
public sealed class BossTiger : BossBase, IBossType
{
    public enum AttackKind { Bullet, BuildSwordFence, InvokeSwordFence, SwordThrowing, RestraintAttack, Thunder }
    public enum CorePosition { RightShoulder, LeftShoulder, LeftLeg, RightLeg }
    public enum SwordFormationType { Throwing3Swords, Throwing5Swords, Throwing7Swords, Throwing9Swords, SwordFence, SwordCage }

    public const string StunEventName = "STUN", GuardEventName = "GUARD";

    /// <summary>The swords, fence, cage, thunder and smoke move here on waking, so that they don't follow the boss.</summary>
    public Transform _GimmickRoot = null!;

    /// <summary>Receives "REMAIN_HP_" with the hit points left, after every damage.</summary>
    public StateMachine? _DamageEventFSM;

    /// <summary>A target within half this angle of the forward axis needs no turn.</summary>
    public float NoTurnAngle = 30;
    public float StunTime = 10, AICoolTime = 3;
    public Transform BodyCenterLocator = null!;
    public GroupId _AttackVoiceGroupId = new(), _DamageVoiceGroupId = new();
    public SoundAgent? _VoiceSoundAgent;

    /// <summary>In the order of <see cref="CorePosition"/>. Each stun takes the next core and the next weak element.</summary>
    public BossCoreObject[] _CoreList = [];
    public SpiritType[] _CoreWeakList = [];

    /// <summary>The torso's colliders, at which a spirit counts as a hit on a closed core.</summary>
    public Collider[] _DrumColliders = [];

    // The homing bullet.
    public string _BulletID = "";
    public float BulletAttackLockOnTime = 3;
    public Transform _BulletLaunch = null!;
    public ParticleSystem _ChargeEffectParticle = null!;

    // The tackle. It aims for the charge time, and holds its line for the post-charge time.
    public Transform[] _TackleReturnLocators = [];
    public float SingleTackleAttackChargeTime = 2.5f, SingleTackleAttackPostChargeTime = 1.5f;
    public float MultiTackleAttackChargeTime = 2, MultiTackleAttackPostChargeTime = 1.5f;
    public float TackleAttackAcceleration = 65, TackleAttackMaxSpeed = 25;
    public int TackleAttackDamage = 70;
    public Collider BodyCollider = null!, BossBulletTrigger = null!, BossGimmickTrigger = null!;
    public TriggerEventDispatcher BossBulletTriggerEventDispatcher = null!, BossGimmickTriggerEventDispatcher = null!;
    public DiveInObject DiveInObject = null!;
    public Animator TackleBodyEffect = null!, TackleSlideLeftFootEffect = null!, TackleSlideRightFootEffect = null!;
    public EffectController TackleHitEffect = null!;
    public BossTigerTackleSmokeEffect TackleSmokeEffect = null!;
    public SceneObject BackJumpSmokeEffect = null!;
    public Transform LeftFoot = null!, RightFoot = null!;
    public SoundAgent MoveSoundAgent = null!;

    // The swords. Fence and cage share the main list, so only one of them can stand at a time.
    public BossTigerSwordList MainSwordList = null!, SubSwordList = null!;
    public int SwordDamage = 30;

    /// <summary>Indexed by the damage taken.</summary>
    public BossTigerActionSwordThrowingAttack.ThrowingPattern[] _ThrowSwordNumList = [];

    /// <summary>Indexed by <see cref="SwordFormationType"/>.</summary>
    public BossTigerSwordFormation[] _SwordFormationList = [];
    public BossTigerSwordFence SwordFence = null!;
    public Transform[] _SwordFenceLocators = [];
    public BossTigerSwordFence.Pattern[] _SwordFencePatterns = [];
    public BossTigerSwordCage SwordCage = null!;
    public float SwordCageInitialRadius = 2.5f, SwordCageFinishRadius = 1.5f, SwordCageTimePerLap = 1.5f, RestraintAttackRestraintTime = 8;

    // The thunder.
    public BossTigerThunderManager ThunderManager = null!;
    public Transform ThunderManagerPoint = null!;
    public BossTigerThunderManager.Pattern[] _ThunderPatterns = [];
    public float _TargetThunderNoticeTime = 4, _NonTargetThunderNoticeTime = 1.3f, _ThunderBlankTime = 1;
    public int _ThunderStrikeDamage = 30;
    public Vector3[] _AroundPlayerThunderOffsets = [];
    public BossTigerThunderChargeEffect ThunderChargeEffect = null!;
    public ThunderController LaunchThunderController = null!;
    public SceneObject LaunchThunderCastEffect = null!;

    readonly SwordFormationPlayer _formations = new();
    BulletParamSO.Data? _bulletParam;
    int _currentCoreIndex, _coreWeakIndex, _thunderPatternIndex;

    public static string NotFoundMessage => "白虎型ボスのコンポーネントが見つかりません";

    /// <summary>The rod that draws thunder strikes now. The rods set and clear it.</summary>
    public LightningReflector? ActiveLightningRodForThunder { get; set; }

    /// <summary>The core that the next stun opens.</summary>
    public BossCoreObject CurrentCore => _CoreList[_currentCoreIndex];

    public bool IsPlayerNearer => Vector3.DistanceSquared(BossTarget.Player.Position, Transform.Position)
        < Vector3.DistanceSquared(BossTarget.Partner.Position, Transform.Position);

    public BossTigerActionSwordThrowingAttack.ThrowingPattern[] ThrowSwordNumList => _ThrowSwordNumList;
    public Transform[] TackleReturnLocators => _TackleReturnLocators;
    public Transform[] SwordFenceLocators => _SwordFenceLocators;
    public BossTigerSwordFence.Pattern[] SwordFencePatterns => _SwordFencePatterns;
    public Vector3[] AroundPlayerThunderOffsets => _AroundPlayerThunderOffsets;
    public string? AttackVoiceId => _AttackVoiceGroupId.Get();
    public string? DamageVoiceId => _DamageVoiceGroupId.Get();

    BossTigerFlavorListener? Hints => _FlavorListener as BossTigerFlavorListener;
    Component[] Gimmicks => [TackleSmokeEffect, MainSwordList, SubSwordList, SwordFence, SwordCage, ThunderManager];

    public override void RunEnterMapProcess()
    {
        base.RunEnterMapProcess();
        _bulletParam = this.FindBullet(_BulletID);
    }

    public BossCoreObject GetCurrentCore(out CorePosition position)
    {
        position = (CorePosition)_currentCoreIndex;
        return CurrentCore;
    }

    public void ChangeCurrentCore() => CurrentCore.ChangeWeakSpiritType(_CoreWeakList[_coreWeakIndex]);

    /// <summary>Moves on to the next core that has hit points left, and to the next weak element.</summary>
    public void SetNextCore()
    {
        for (var tries = 0; tries < _CoreList.Length; tries++)
        {
            _currentCoreIndex = (_currentCoreIndex + 1) % _CoreList.Length;
            if (CurrentCore.CurrentHp > 0) break;
        }
        _coreWeakIndex = (_coreWeakIndex + 1) % _CoreWeakList.Length;
        ChangeCurrentCore();
    }

    public void SendStunEvent()
    {
        if (!IsDead) SendEventToBossFSM(StunEventName);
    }

    public void SendGuardEvent()
    {
        if (!IsDead) SendEventToBossFSM(GuardEventName);
    }

    public void DamageToBody() => Damage(1);

    public void DeactivateAllGimmicks()
    {
        if (SwordFence.IsReady) SwordFence.Release();
        if (SwordCage.IsActive) SwordCage.Deactivate();
        // Also clears a storm that has been raised for a pattern that has yet to start.
        DeactivateThunder();
    }

    public void PlaySwordFormation(SwordFormationType type, BossTigerSwordFormation.Param param) =>
        _formations.Play(_SwordFormationList[(int)type], Transform, param);

    public bool IsPlayingSwordFormation() => _formations.IsPlaying;
    public void AbortSwordFormation() => _formations.Abort();

    /// <summary>Plays the next thunder pattern. Damage restarts the patterns from the first.</summary>
    public void ActivateThunder()
    {
        if (_ThunderPatterns.Length == 0)
        {
            Log.Warning($"{Name} has no thunder patterns.");
            return;
        }
        ThunderManager.Play(_ThunderPatterns[_thunderPatternIndex],
            _TargetThunderNoticeTime, _NonTargetThunderNoticeTime, _ThunderBlankTime, _ThunderStrikeDamage);
        _thunderPatternIndex = (_thunderPatternIndex + 1) % _ThunderPatterns.Length;
    }

    public void DeactivateThunder() => ThunderManager.Stop();
    public bool IsActiveThunder() => ThunderManager.IsPlaying;

    public void OnStartAttack(AttackKind kind)
    {
        switch (kind)
        {
            case AttackKind.BuildSwordFence: Hints?.OnStartSwordFence(); break;
            case AttackKind.InvokeSwordFence: Hints?.OnInvokeSwordFence(); break;
            case AttackKind.SwordThrowing: Hints?.OnStartSwordThrowing(); break;
            case AttackKind.RestraintAttack: Hints?.OnStartSwordCage(); break;
            case AttackKind.Thunder: Hints?.OnStartThunderAttack(); break;
        }
    }

    public void OnHitInvalidSpiritToSwordCage(SpiritType cageElement) => Hints?.OnHitInvalidSpiritToSwordCage(cageElement);
    public void OnBreakSwordCage() => Hints?.OnBreakSwordCage();
    public void OnReflectionFailed() => Hints?.OnReflectionFailed();
    public void OnReflectionSucceeded() => Hints?.OnReflectionSucceeded();
    public void OnHitThunderToPlayer() => Hints?.OnHitThunderToPlayer();

    public void PlayBossVoice(string? id) => _VoiceSoundAgent?.Play3D(id);

    public override void BulletAttack(bool isPlayerTarget, int attackKind) =>
        this.ShootHomingBullet(_bulletParam, _BulletLaunch, isPlayerTarget, attackKind);

    public override void BulletCharge()
    {
        StopBulletCharge();
        _ChargeEffectParticle.Play();
        BossSound.Play("SE_BOSS_05_CHARGE", _BulletLaunch);
    }

    public override void StopBulletCharge()
    {
        _ChargeEffectParticle.StopEmitting();
        _ChargeEffectParticle.Clear();
    }

    public override void OnHitSpirit(BossCoreObject core, SpiritEvent evt)
    {
        if (State != BossState.Down)
        {
            if (!IsInAction) SendGuardEvent();
            _FlavorListener?.OnAttackToInactiveCore();
            return;
        }
        if (!core.IsActiveCore) return;
        if (core.CanDamage(evt.SpiritType, evt.IsLevelUp)) AcceptCoreHit(core, evt, isLastCore: _CoreList.Count(c => c.CurrentHp > 0) == 1);
        else RefuseCoreHit(core, evt);
    }

    protected override void OnHitSpiritToBody(SpiritEvent evt)
    {
        if (_DrumColliders.Contains(evt.Collision.Other)) _FlavorListener?.OnAttackToInactiveCore();
        else if (OpenCore != null) _FlavorListener?.OnAttackToExceptActiveCore();
        ShowBarrier(evt);
    }

    protected override void OnDamage(bool isDead)
    {
        _DamageEventFSM?.Offer($"REMAIN_HP_{Math.Max(HitPoint, 0)}");
        _thunderPatternIndex = 0;
    }

    protected override void Wake()
    {
        base.Wake();
        foreach (var gimmick in Gimmicks) gimmick.Transform.SetParent(_GimmickRoot);
        MainSwordList.SetSwordDamage(SwordDamage);
        SubSwordList.SetSwordDamage(SwordDamage);
        SwordFence.SetSwordLocators(_SwordFenceLocators);
        ThunderManager.Transform.Position = ThunderManagerPoint.Position;
        if (GroundProbe.Below(Transform.Position) is { } ground) Transform.Position = ground;
        ChangeCurrentCore();
    }

    protected override void LateStep()
    {
        base.LateStep();
        _formations.Update();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        foreach (var gimmick in Gimmicks) gimmick.Alive()?.Object.Destroy();
    }
}

/// <summary>Puffs of smoke under the tackling Tiger's feet, reused in turn.</summary>
public sealed class BossTigerTackleSmokeEffect : Component
{
    /// <summary>Each plays when it is activated.</summary>
    public SceneObject[] _EffectPool = [];

    int _index;

    public void Emit(Vector3 position)
    {
        var smoke = _EffectPool[_index];
        smoke.SetActive(false);
        smoke.Transform.Position = position;
        smoke.SetActive(true);
        _index = (_index + 1) % _EffectPool.Length;
    }

    protected override void Wake()
    {
        foreach (var smoke in _EffectPool) smoke.SetActive(false);
    }
}
