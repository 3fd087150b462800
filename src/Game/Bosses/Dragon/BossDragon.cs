using static Game.SpiritReleaseController;

namespace Game;

/// <summary>
/// A boss with two battle modes. From afar it throws rocks, with its cores closed, until one is sent back and stuns it. Up close it
/// fights with swords, and the core of the current phase is open.
/// </summary>
public sealed class BossDragon : BossBase, IBossType
{
    public enum AttackKind { Rock, VerticalSlash, HorizontalSlash, Predation }
    public enum CoreType { Fire, Earth, Wind }
    public enum PriorityTarget { None, Player, Partner }

    /// <summary>Where the Dragon stands to throw during a phase, and the core that opens in it.</summary>
    public sealed record PhaseParam(Transform ShootingLocator, CoreType ActivateCore);

    /// <summary>An isle's volume, where the Dragon stands to fight on it, and the area beside its gimmick.</summary>
    public sealed record IsleParam(
        TriggerEventDispatcher IsleTriggerEventDispatcher,
        Transform MeleeLocator,
        TriggerEventDispatcher? NearGimmickTriggerEventDispatcher);

    /// <summary>Indices into the isle list. Isles 1 and 2 are neighbours, and so are 4 and 5.</summary>
    public const int Isle1Index = 0, Isle2Index = 1, Isle4Index = 3, Isle5Index = 4;

    public const string GuardEventName = "GUARD";
    public const string DamageByWeakSpiritEventName = "DAMAGE_BY_WEAK_SPIRIT";
    public const string DamageByRockEventName = "DAMAGE_BY_ROCK";

    // Animation events.
    public const string LeftArmMotionSEEventName = "LeftArmMotionSE", RightArmMotionSEEventName = "RightArmMotionSE";
    public const string LeftClawMotionSEEventName = "LeftClawMotionSE", RightClawMotionSEEventName = "RightClawMotionSE";
    public const string AttackVoiceEventName = "AttackVoice";

    /// <summary>Takes over the shockwaves, so that they don't follow the body.</summary>
    public Transform _GimmickRoot = null!;
    public PhaseParam[] _PhaseParamList = [];

    /// <summary>Receives "PHASE_1", "PHASE_2" and so on.</summary>
    public StateMachine? PhaseFSM;
    public IsleParam[] _IsleParamList = [];

    /// <summary>The area in which the Dragon can seize the fetters.</summary>
    public TriggerEventDispatcher _Isle0TriggerDispatcher = null!;
    public BossDragonRockGroupController RockGroupController = null!;

    /// <summary>Melee mode ends after this many useless hits, or this many seconds.</summary>
    public int _AllowInvalidSpiritHitCount = 3;
    public float _MeleeModeTime = 30;

    public bool UseHorizontalSlash = true;
    public float _HorizontalSlashCoolTime = 30;
    public float HorizontalSlashCheckRadius = 23;
    public int HorizontalSlashDamage = 30;

    public float RockAttackThrowForce = 2600;
    public int RockAttackRockDamage = 30;

    /// <summary>Seconds that a new rock takes to fly in. No rock can be taken meanwhile.</summary>
    public float RockAttackRockChargeTime = 7;

    public int VerticalSlashDamage = 40;
    public float VerticalSlashHomingTime = 3.5f;

    /// <summary>Seconds between two attacks.</summary>
    public float AIShootingModeCoolTime = 3, AIMeleeModeCoolTime = 1;

    public GroupId _AttackVoiceGroupId = new(), _DamageVoiceGroupId = new();
    public AdvancedLookAtIK _LookAtIK = null!;
    public BossDragonArm Arm = null!;

    /// <summary>The bones that the vertical slash twists.</summary>
    public Transform[] _UpperBodyBones = [];
    public BossDragonSword Left = null!, Right = null!;
    public BossCoreObject _FireCore = null!, _EarthCore = null!, _WindCore = null!;

    /// <summary>Shown where the hand enters the ground.</summary>
    public EffectController ThrustInEffect = null!;
    public Transform BodyCenterTransform = null!, CrownTransform = null!;
    public SoundAgent MoveSoundAgent = null!;
    public SoundAgent? _VoiceSoundAgent;

    BossCoreObject[] _cores = [];

    public static string NotFoundMessage => "青龍型ボスのコンポーネントが見つかりません";

    public IReadOnlyList<PhaseParam> PhaseParamList => _PhaseParamList;
    public IReadOnlyList<IsleParam> IsleParamList => _IsleParamList;
    public BossDragonFlavorListener? DragonFlavorListener => _FlavorListener as BossDragonFlavorListener;

    public bool IsMoving { get; set; }
    public bool IsMeleeMode { get; private set; }

    /// <summary>-1 while the Dragon stands at no isle.</summary>
    public int BossIsleIndex { get; set; } = -1;

    /// <summary>The isles that they last entered.</summary>
    public int PlayerIsleIndex { get; set; } = -1;
    public int PartnerIsleIndex { get; set; } = -1;
    public bool IsStayingPlayerNearGimmick { get; set; }
    public bool IsStayingPartneNearGimmick { get; set; }
    public bool CanPredationAttack { get; private set; }

    /// <summary>Where the last stunning rock hit.</summary>
    public Vector3 HitRockPos { get; private set; }
    public float RestHorizontalSlashCoolTime { get; set; }

    /// <summary>Both are counted from the last change of the battle mode.</summary>
    public float BattleModeTime { get; private set; }
    public int InvalidSpiritHitCount { get; private set; }

    /// <summary>The core of the current phase.</summary>
    public BossCoreObject? CurrentCore { get; private set; }

    public string? AttackVoiceId => _AttackVoiceGroupId.Get();
    public string? DamageVoiceId => _DamageVoiceGroupId.Get();

    public override void RunEnterMapProcess()
    {
        base.RunEnterMapProcess();
        PlayerIsleIndex = Math.Max(PlayerIsleIndex, 0);
        PartnerIsleIndex = Math.Max(PartnerIsleIndex, 0);
    }

    public void PlayBossVoice(string? id) => _VoiceSoundAgent?.Play3D(id);
    public void ResetHorizontalSlashCoolTime() => RestHorizontalSlashCoolTime = _HorizontalSlashCoolTime;
    public void OnStun() => DragonFlavorListener?.OnStun();
    public void SendGuardEvent() => SendEventToBossFSM(GuardEventName);

    public BossCoreObject? GetCurrentActiveCore() => CurrentCore is { IsActiveCore: true } ? CurrentCore : null;

    /// <summary>The new core opens at the next change to melee mode.</summary>
    public void SetCurrentCore(CoreType coreType)
    {
        if (CurrentCore is { CurrentHp: > 0 }) CurrentCore.SetActiveCore(false);
        CurrentCore = _cores.ElementAtOrDefault((int)coreType);
    }

    public void ChangeBattleMode(bool isMeleeMode)
    {
        if (isMeleeMode == IsMeleeMode) return;
        IsMeleeMode = isMeleeMode;
        CurrentCore?.SetActiveCore(isMeleeMode);
        BattleModeTime = 0;
        InvalidSpiritHitCount = 0;
    }

    public bool CheckContinueMeleeMode()
    {
        if (!IsMeleeMode) Log.Warning("近距離モードではありません");
        return IsMeleeMode && !CanPredationAttack && InvalidSpiritHitCount < _AllowInvalidSpiritHitCount
            && BattleModeTime < _MeleeModeTime;
    }

    /// <summary>Whoever stands beside a gimmick on the Dragon's isle; if both do, the nearer one.</summary>
    public PriorityTarget GetVerticalSlashPriorityTarget()
    {
        var isPlayerNear = PlayerIsleIndex == BossIsleIndex && IsStayingPlayerNearGimmick;
        var isPartnerNear = PartnerIsleIndex == BossIsleIndex && IsStayingPartneNearGimmick;
        if (isPlayerNear && (!isPartnerNear || IsPlayerNearer())) return PriorityTarget.Player;
        return isPartnerNear ? PriorityTarget.Partner : PriorityTarget.None;
    }

    public bool IsPlayerNearer() => IsNearer(Player.Instance.Transform, Partner.Instance.Transform);

    public bool IsNearer(Transform one, Transform other) =>
        Vector3.DistanceSquared(one.Position, Transform.Position) < Vector3.DistanceSquared(other.Position, Transform.Position);

    public void OnHitReflectedRock(Vector3 rockPos)
    {
        if (IsMeleeMode || IsMoving) return;
        HitRockPos = rockPos;
        SendEventToBossFSM(DamageByRockEventName);
    }

    public void OnHitAttack(AttackKind kind)
    {
        if (kind == AttackKind.HorizontalSlash) DragonFlavorListener?.OnHitHorizontalSlash();
        if (kind == AttackKind.VerticalSlash) DragonFlavorListener?.OnHitVerticalSlash();
    }

    public void OnDodgeAttack(AttackKind kind)
    {
        if (kind == AttackKind.Predation) DragonFlavorListener?.OnDodgePredationAttack();
        if (kind == AttackKind.VerticalSlash) DragonFlavorListener?.OnDodgeVerticalSlash();
    }

    public override void OnHitSpirit(BossCoreObject core, SpiritEvent evt)
    {
        if (!IsMeleeMode || IsMoving)
        {
            if (!IsInAction) SendGuardEvent();
            _FlavorListener?.OnAttackToInactiveCore();
            return;
        }
        if (!core.IsActiveCore) return;
        if (core.CanDamage(evt.SpiritType, evt.IsLevelUp))
        {
            AcceptCoreHit(core, evt, isLastCore: _cores.Count(c => c.CurrentHp > 0) == 1);
            return;
        }
        RefuseCoreHit(core, evt);
        InvalidSpiritHitCount++;
    }

    protected override void OnDamage(bool isDead)
    {
        if (!isDead) SendEventToBossFSM(DamageByWeakSpiritEventName);
    }

    protected override void OnHitSpiritToBody(SpiritEvent evt)
    {
        if (OpenCore != null) _FlavorListener?.OnAttackToExceptActiveCore();
        ShowBarrier(evt);
        InvalidSpiritHitCount++;
    }

    protected override void Wake()
    {
        base.Wake();
        _cores = [_FireCore, _EarthCore, _WindCore];
        SetUpSword(Left, LeftArmMotionSEEventName, LeftClawMotionSEEventName);
        SetUpSword(Right, RightArmMotionSEEventName, RightClawMotionSEEventName);
        AnimationEventListener!.AddListener(AttackVoiceEventName, _ => PlayBossVoice(AttackVoiceId));
        _Isle0TriggerDispatcher.TriggerEnterListener += (other, _) => OnCrossIsle0Area(other, isInside: true);
        _Isle0TriggerDispatcher.TriggerExitListener += (other, _) => OnCrossIsle0Area(other, isInside: false);
        foreach (var isle in _IsleParamList)
        {
            isle.IsleTriggerEventDispatcher.TriggerEnterListener += OnEnterIsle;
            isle.NearGimmickTriggerEventDispatcher?.TriggerEnterListener += (other, _) => SetNearGimmick(other, true);
            isle.NearGimmickTriggerEventDispatcher?.TriggerExitListener += (other, _) => SetNearGimmick(other, false);
        }
        if (_PhaseParamList is [var first, ..]) SetCurrentCore(first.ActivateCore);
        if (!_HandleTargetBeamOnLateUpdate) _LookAtIK.PostUpdate += () => TargetBeamController.UpdateBeam(Clock.Delta);
    }

    protected override void Step()
    {
        base.Step();
        BattleModeTime += Clock.Delta;
        if (RestHorizontalSlashCoolTime > 0) RestHorizontalSlashCoolTime -= Clock.Delta;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Left.SwordSlashShockwave.Alive()?.Destroy();
        Right.SwordSlashShockwave.Alive()?.Destroy();
    }

    void SetUpSword(BossDragonSword sword, string armEvent, string clawEvent)
    {
        sword.SwordSlashShockwave.Transform.SetParent(_GimmickRoot);
        sword.SwordTrigger.Enabled = false;
        AnimationEventListener!.AddListener(armEvent, _ => BossSound.Play("SE_BOSS_04_MOTION_ARM", sword.Clip));
        AnimationEventListener.AddListener(clawEvent, _ => BossSound.Play("SE_BOSS_04_MOTION_CLAW", sword.Clip));
    }

    /// <summary>The fetters' place is tracked even while the arm holds them, so that it is still right if the arm lets go.</summary>
    void OnCrossIsle0Area(Collider other, bool isInside)
    {
        if (Partner.Instance.Fetters is not { } fetters || other.Object != fetters.Object) return;
        CanPredationAttack = isInside;
        if (Arm.HasFetters) return;
        if (isInside) fetters.EnablePhysicsEffect(null);
        else fetters.DisablePhysicsEffect();
    }

    void OnEnterIsle(Collider other, TriggerEventDispatcher dispatcher)
    {
        var index = Array.FindIndex(_IsleParamList, isle => isle.IsleTriggerEventDispatcher == dispatcher);
        var who = BossHit.VictimOf(other);
        if (who == BossVictim.Player) PlayerIsleIndex = index;
        if (who == BossVictim.Partner) PartnerIsleIndex = index;
    }

    void SetNearGimmick(Collider other, bool isNear)
    {
        var who = BossHit.VictimOf(other);
        if (who == BossVictim.Player) IsStayingPlayerNearGimmick = isNear;
        if (who == BossVictim.Partner) IsStayingPartneNearGimmick = isNear;
    }
}
