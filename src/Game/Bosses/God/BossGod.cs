using static Game.SpiritReleaseController;

namespace Game;

/// <summary>
/// The last boss. It holds the partner captive and absorbs her level by level, while the player breaks its five cores, one in each
/// phase. Every phase has its own mob waves and attack cool times.
/// </summary>
public sealed class BossGod : BossBase, IBossType, ITransformProxy
{
    public enum SwordFormationType { Throwing3Swords, Throwing5Swords, Throwing7Swords, Throwing9Swords }

    public const string AppearEventName = "BOSS_APPEAR", DamageEventName = "BOSS_DAMAGE";
    public const string ShowTentacleCommand = "ShowTentacle", DeathCommand = "Death";
    public const string GodAnimatorReference = "GOD_ANIMATOR", TentacleAnimatorReference = "TENTACLE_ANIMATOR";
    public const int CaptureLevelMax = 5, CaptureActionPriority = 100;

    /// <summary>The attack kind of attacks that send no hint.</summary>
    public const int NoAttackKind = -1;

    /// <summary>The stages of the death, in seconds from its command.</summary>
    public const float CoreBreakSeconds = 4, VanishSeconds = 9, MiniGodSeconds = 10, DeactivateSeconds = 14;

    const string ChargeSoundId = "SE_BOSS_06_CHARGE";

    /// <summary>Takes in the flash ball emitter, so that its blasts don't follow the body.</summary>
    public Transform _GimmickRoot = null!;

    /// <summary>In seconds, for each phase. With 0 the attack is not used in that phase.</summary>
    public float[] _BulletAttackCoolTimes = [], _FlashBallAttackCoolTimes = [], _SwordThrowingAttackCoolTimes = [];

    /// <summary>Where the fetters lie and where the partner is held during the capture.</summary>
    public Transform _CaptureStartFettersTransform = null!, _PartnerCaptureTransform = null!;

    /// <summary>Seconds from the battle's start until the partner is lost.</summary>
    public float _CaptureTime = 300;
    public string _BulletID = "", _FlashBallID = "";
    public float BulletAttackLockOnTime = 3, FlashBallAttackLockOnTime = 3;
    public float _FlashBallBlastRange = 2;
    public int _FlashBallBlastDamage = 50, _SwordDamage = 50;
    public MobWaveManager MobWaveManager = null!;
    public SceneObject? _MiniBossGod;
    public GroupId _SummonVoiceID = new(), _DamageVoiceID = new();
    public SkeletonRoot _SkeletonRoot = null!;
    public StateMachine _SubBulletAttackFSM = null!, _SubFlashBallAttackFSM = null!;

    /// <summary>One for each phase, with one hit point each.</summary>
    public BossCoreObject[] _CoreList = [];
    public Transform _BulletLaunch = null!, _FlashBallLaunch = null!;
    public ParticleSystem _BulletChargeEffectParticle = null!;
    public BossTargetBeamController _FlashBallTargetBeamController = null!;
    public EnemyBlastingBulletEmitter FlashBallEmitter = null!;

    /// <summary>Indexed by <see cref="SwordFormationType"/>.</summary>
    public BossTigerSwordFormation[] _SwordFormationList = [];
    public BossTigerSwordList _SwordList = null!;
    public SceneObject _DeathEffect = null!;
    public SoundAgent? _VoiceSoundAgent;

    /// <summary>Plays whenever the capture advances a level.</summary>
    public Director ProceedCaptureTimeline = null!;
    public BossGodTentacle Tentacle = null!;

    readonly BossGodCaptive _captive = new();
    readonly SwordFormationPlayer _formations = new();
    BossTigerFormationThrowingSwords.FormationParam _swordFormationParam = null!;
    BulletParamSO.Data? _bullet;
    SoundManager.Handle? _loopSound, _bulletChargeSound, _flashBallChargeSound;
    bool _isAppearStarted, _isCaptureRunning;

    public static string NotFoundMessage => "宿敵（変身後）ボスのコンポーネントが見つかりません";

    public int CurrentPhaseIndex { get; private set; }
    public int CaptureLevel { get; private set; } = 1;

    /// <summary>Seconds spent at the current capture level.</summary>
    public float ElapsedCaptureTime { get; private set; }
    public float CaptureLimitTimeEachLevel => _CaptureTime / (CaptureLevelMax - 1);

    /// <summary>The last level has been reached: the God can no longer be hurt.</summary>
    public bool IsCaptureFinished { get; private set; }

    /// <summary>Each read draws the next ID of the group.</summary>
    public string? SummonVoiceID => _SummonVoiceID.Get();
    public string? DamageVoiceID => _DamageVoiceID.Get();

    public Transform? GetTransform(string name) => _SkeletonRoot.FindBone(name);
    public void PlayBossVoice(string? id) => _VoiceSoundAgent?.Play3D(id, volume: 1, isLoop: false);

    public override void RunEnterMapProcess()
    {
        base.RunEnterMapProcess();
        _bullet = this.FindBullet(_BulletID);
        FlashBallEmitter.Initialize(_FlashBallID, _FlashBallLaunch, _FlashBallBlastDamage, _FlashBallBlastRange);

        _loopSound = SoundManager.Instance.Play3D("SE_BOSS_06_MOTION_STAGE3_LOOP", Transform.Pose, isLoop: true);
        if (_loopSound is { } loop) Map.Current?.EventSpotManager?.ActiveEventSpot?.RegisterLoopSoundHandle(loop);
    }

    public void StartAppearEvent()
    {
        if (_isAppearStarted) return;
        _isAppearStarted = true;
        SendEventToBossFSM(AppearEventName);
    }

    public override void StartBattle()
    {
        base.StartBattle();
        ChangePhase(0);
        EnableSubAttackFSM();
        BindPartnerOnCapture(1);
        _isCaptureRunning = true;
        _captive.Capture(OnCaptureFinished);
        Tentacle.SetMeshVisible(true);
        Tentacle.StartFaintAnim();
    }

    public void SetNextPhase() => ChangePhase(CurrentPhaseIndex + 1);

    public void ChangePhase(int nextPhase)
    {
        CurrentPhaseIndex = nextPhase;
        Log.Info($"<BossGod> フェーズ{nextPhase + 1}に移行");
        var element = _CoreList[nextPhase].WeakSpiritType;
        MobWaveManager.OpenPhase(nextPhase, element);
        Log.Info($"<BossGod> ウェーブシステムのフェーズインデックス{nextPhase}に変更、必須属性は{element}");
        SetActiveCore(nextPhase);
    }

    /// <summary>Opens one core. Those that are spent stay open, and the others close.</summary>
    public void SetActiveCore(int coreIndex)
    {
        if (IsCaptureFinished) return;
        for (var i = 0; i < _CoreList.Length; i++) _CoreList[i].SetActiveCore(i == coreIndex || _CoreList[i].CurrentHp <= 0);
        if ((uint)coreIndex < _CoreList.Length) Animator.SetTrigger(OpenEyeTrigger(coreIndex));
    }

    public static string OpenEyeTrigger(int coreIndex) => $"Core{coreIndex + 1:00}_OpenEye";
    public static string CoreDamageTrigger(int coreIndex) => $"Core{coreIndex + 1:00}_Damage";

    public float GetBulletAttackCoolTime() => _BulletAttackCoolTimes[CurrentPhaseIndex];
    public float GetFlashBallAttackCoolTime() => _FlashBallAttackCoolTimes[CurrentPhaseIndex];
    public float GetSwordThrowingAttackCoolTime() => _SwordThrowingAttackCoolTimes[CurrentPhaseIndex];

    public void EnabledSubBulletAttackFSM() => Restart(_SubBulletAttackFSM, GetBulletAttackCoolTime());
    public void EnabledSubFlashBallAttackFSM() => Restart(_SubFlashBallAttackFSM, GetFlashBallAttackCoolTime());
    public void DisableSubAttackFSM() => _SubBulletAttackFSM.Enabled = _SubFlashBallAttackFSM.Enabled = false;

    public void EnableSubAttackFSM()
    {
        EnabledSubBulletAttackFSM();
        EnabledSubFlashBallAttackFSM();
    }

    /// <summary>Returns whether this level finishes the capture.</summary>
    public bool SetCaptureLevel(int level)
    {
        CaptureLevel = level;
        ElapsedCaptureTime = 0;
        if (level < CaptureLevelMax)
        {
            Log.Info($"{Clock.Frame} 取り込み段階Lv{level}");
            return false;
        }
        IsCaptureFinished = true;
        Log.Info($"{Clock.Frame} 取り込み完了、無敵化");
        foreach (var core in _CoreList) core.SetActiveCore(false);
        return true;
    }

    /// <summary>Holds the partner between where she stood at the first call (weight 0) and the capture pose (weight 1).</summary>
    public void BindPartnerOnCapture(float weight) => _captive.Bind(_PartnerCaptureTransform, _CaptureStartFettersTransform, weight);

    /// <summary>Whether the partner is in motion near the capture point, so that a snap to it would show.</summary>
    public bool NeedsBindInterpolation()
    {
        const float NearMetres = 1.7f;
        var partner = Partner.Instance;
        return !partner.IsTaggedMotion(Partner.TagIdleHash, acceptInTransition: true)
            && Vector3.Distance(partner.Transform.Position, _PartnerCaptureTransform.Position) < NearMetres;
    }

    public void FinishCapture() => OnCaptureFinished(isSucceeded: true);

    /// <summary>A capture that succeeds kills the partner, whether or not her command queue still holds the capture command.</summary>
    public void OnCaptureFinished(bool isSucceeded)
    {
        if (!isSucceeded || !_isCaptureRunning) return;
        _isCaptureRunning = false;
        DisableSubAttackFSM();
        MobWaveManager.ClosePhase();
        _captive.Kill();
    }

    /// <summary>Sets the partner down after the God's death. She stays there under a command of the given priority.</summary>
    public void AbortCapture(Transform partnerLocator, string animTrigger, int actionPriority) =>
        _captive.Release(partnerLocator, animTrigger, actionPriority);

    public override void BulletCharge()
    {
        _BulletChargeEffectParticle.Clear();
        _BulletChargeEffectParticle.Play();
        _bulletChargeSound = BossSound.Play(ChargeSoundId, _BulletLaunch);
    }

    public override void StopBulletCharge()
    {
        _BulletChargeEffectParticle.Clear();
        BossSound.Stop(ref _bulletChargeSound);
    }

    public override void BulletAttack(bool isPlayerTarget, int attackKind) =>
        this.ShootHomingBullet(_bullet, _BulletLaunch, isPlayerTarget, attackKind, sendsHints: false);

    public void ShootFlashBallTargetBeam()
    {
        _FlashBallTargetBeamController.ShootBeam(true, FlashBallAttackLockOnTime, TargetBeamRayLayerMask, hideWaveEffect: false);
        _FlashBallTargetBeamController.UpdateBeam(0);
        _flashBallChargeSound = BossSound.Play(ChargeSoundId, _FlashBallLaunch);
    }

    public void StopFlashBallTargetBeam()
    {
        _FlashBallTargetBeamController.StopBeam();
        BossSound.Stop(ref _flashBallChargeSound);
    }

    public void PlaySwordFormation(SwordFormationType type) =>
        _formations.Play(_SwordFormationList[(int)type], Transform, _swordFormationParam);

    public bool IsPlayingSwordFormation() => _formations.IsPlaying;
    public void AbortSwordFormation() => _formations.Abort();

    public override void OnHitSpirit(BossCoreObject core, SpiritEvent evt)
    {
        if (!core.IsActiveCore || IsCaptureFinished) return;
        if (core.CanDamage(evt.SpiritType, evt.IsLevelUp))
            AcceptCoreHit(core, evt, isLastCore: _CoreList.Count(c => c.CurrentHp > 0) == 1, sendsHint: false);
        else RefuseCoreHit(core, evt);
    }

    public override void Command(string command)
    {
        if (command == ShowTentacleCommand) Tentacle.SetMeshVisible(true);
        else if (command == DeathCommand) PlayDeath();
    }

    public override void ShowRemoveEffect()
    {
        _RemoveEffectController?.ShowRemoveEffect(timeSetting: new(2, 1, 1));
        Tentacle.Object.SetActive(false);
        DisableBodyColliders();
    }

    protected override void OnHitSpiritToBody(SpiritEvent evt) => ShowBarrier(evt);

    protected override void OnDamage(bool isDead)
    {
        MobWaveManager.ClosePhase();
        if (!isDead)
        {
            SendEventToBossFSM(DamageEventName);
            return;
        }
        StopFlashBallTargetBeam();
        DisableSubAttackFSM();
        BossSound.Stop(ref _loopSound, fadeTime: 1);
        _isCaptureRunning = false;
        _captive.Pause();
    }

    protected override void Wake()
    {
        base.Wake();
        FlashBallEmitter.Transform.SetParent(_GimmickRoot);
        _swordFormationParam = new() { SwordList = _SwordList };
        _SwordList.SetSwordDamage(_SwordDamage);
        _DeathEffect.SetActive(false);
        MobWaveManager.SetWaveFinishListener(secondsAgo: 1, OnWaveFinishSoon);
        ProceedCaptureTimeline.SetReference(GodAnimatorReference, Animator.Object);
        ProceedCaptureTimeline.SetReference(TentacleAnimatorReference, Tentacle.GetAnimator().Object);
        Tentacle.SetMeshVisible(false);
        DisableSubAttackFSM();
    }

    protected override void LateStep()
    {
        base.LateStep();
        _FlashBallTargetBeamController.UpdateBeam(Clock.Delta);
        if (_isCaptureRunning) ElapsedCaptureTime += Clock.Delta;
        _captive.Place();
        _formations.Update();
    }

    protected override void OnDestroy()
    {
        BossSound.Stop(ref _bulletChargeSound);
        BossSound.Stop(ref _flashBallChargeSound);
        BossSound.Stop(ref _loopSound, fadeTime: 1);
        FlashBallEmitter.Alive()?.Object.Destroy();
        base.OnDestroy();
    }

    static void Restart(StateMachine attack, float coolTime)
    {
        attack.Enabled = false;
        attack.Enabled = coolTime > 0;
    }

    void OnWaveFinishSoon()
    {
        if (!IsInAction) Animator.SetTrigger("CallEnd");
    }

    void PlayDeath()
    {
        ShowCoreBreakEffect(CoreBreakSeconds);
        Timers.After(this, CoreBreakSeconds, () =>
        {
            _DeathEffect.SetActive(true);
            foreach (var core in _CoreList) core.ShowRemoveEffect();
        });
        Timers.After(this, VanishSeconds, ShowRemoveEffect);
        Timers.After(this, MiniGodSeconds, () => _MiniBossGod?.SetActive(true));
        Timers.After(this, DeactivateSeconds, () => Object.SetActive(false));
    }
}
