using static Game.SpiritReleaseController;

namespace Game;

/// <summary>
/// A flying boss that moves between three gates. Its only core lies behind a chest shutter, which opens for its beams and while it rests.
/// </summary>
public sealed class BossBird : BossBase, IBossType
{
    public enum AttackKind { Bullet, Grab, SingleFlashBall, MultiFlashBall, SingleBeam, TwinBeam }

    public const string DamageEventName = "DAMAGE";

    const float ShutterOpenSeconds = 1.2f;
    const float OpenCoreRadius = 4, ClosedCoreRadius = 1;
    const float WingSoundDelaySeconds = 0.5f;

    public BossBirdStage _BossBirdStage = null!;

    /// <summary>The core takes only level-2 spirits, and the state machine may choose other attacks.</summary>
    public bool _UseEnhancedVersion;

    // Movement, in metres and seconds. The flying height is a world height.
    public float _FlyingHeight = 15, _FlyingTime = 10, _FlyingAccelerationTime = 3, _TurnTime = 1;

    /// <summary>Vertical offset over time after a death on the 12 o'clock gate.</summary>
    public Curve _DeathMovementCurve = new();

    /// <summary>Seconds that the target beam shows before any attack; at least 3.</summary>
    public float _BulletAttackLockOnTime = 3;

    /// <summary>The launch point follows the parent only if the target beam is not updated in the late step.</summary>
    public Transform _BulletLaunch = null!, _BulletLaunchParent = null!;

    // Sound-wave bullets.
    public string _BulletAttackBulletID = "";
    public float _MultiBulletAttackInterval = 1.5f;
    public int _MultiBulletAttackNumberOfBurst = 3;

    // Flash balls, which explode on the ground.
    public EnemyBlastingBulletEmitter _BlastingBulletEmitter = null!;
    public string _FlashBallBulletID = "", _SlowlyFlashBallBulletID = "", _FastFlashBallBulletID = "";
    public int _FlashBlastDamage = 10, _FlashBallNumberOfBurst = 10, _WideRangeFlashBallNumberOfBurst = 10;
    public float _FlashBlastRange = 3, _WideRangeFlashBlastRange = 4;
    public float _FlashBallBurstInterval = 1.5f, _WideRangeFlashBallBurstInterval = 4;

    // Beams. The core stays open for the extend time after one.
    public BossBirdBeamEmitter _LeftBeamEmitter = null!, _RightBeamEmitter = null!;
    public int _BeamAttackDamage = 10;
    public float _SingleBeamCoreOpenExtendTime, _TwinBeamCoreOpenExtendTime;

    // The grab.
    public BossBirdBlackBall _BlackBall = null!;
    public Transform _TransformToAttachFetters = null!;
    public PartnerThreatObject _GrabThreatObject = null!;
    public int _GrabAttackDamage = 10;
    public GroupId _PartnerGrabDamageVoiceId = new();

    // The core and its shutter.
    public BossCoreObject _Core = null!;
    public SphereCollider _CoreCollider = null!;
    public SceneObject _ChestCoverCollider = null!;

    /// <summary>The shutter's animator, with the bool "ShowCore".</summary>
    public Animator _CoreAnimator = null!;

    public AdvancedLookAtIK _LookAtIK = null!;
    public BossBirdEffects _Effects = null!;

    BulletParamSO.Data? _soundWaveBullet;
    Routine? _shutterTimer;

    public static string NotFoundMessage => "朱雀型ボスのコンポーネントが見つかりません";

    /// <summary>The gate that it perches on or flies to.</summary>
    public Transform CurrentTorii { get; set; } = null!;

    /// <summary>The shots of the running burst that have not missed yet; 0 for a single shot.</summary>
    public int RestBulletNum { get; set; }
    public int RestFlashBallNum { get; set; }

    public BossBirdFlavorListener? Hints => _FlavorListener as BossBirdFlavorListener;

    public override void RunEnterMapProcess()
    {
        base.RunEnterMapProcess();
        _soundWaveBullet = this.FindBullet(_BulletAttackBulletID);
        _BlastingBulletEmitter.Initialize(_FlashBallBulletID, _BulletLaunch, _FlashBlastDamage, _FlashBlastRange);
        _BlastingBulletEmitter.OnBlastPlayed += position => BossSound.Play("SE_BOSS_01_BULLET_EXPLOSION", position);
        _BlastingBulletEmitter.OnHit += () => Hints?.OnHitFlashBall();
        if (_UseEnhancedVersion) _Core.ChangeDamageableLevel(canDamageLv1Spirit: false);
        Timers.After(this, WingSoundDelaySeconds, () =>
        {
            _Effects.ShowFeathers();
            _Effects.IsEnableWingSE = true;
        });
    }

    public override void StartBattle()
    {
        base.StartBattle();
        _Effects.ShowFeathers();
    }

    public override void ShowRemoveEffect()
    {
        base.ShowRemoveEffect();
        _Effects.StopFeathers();
    }

    /// <summary>The core can be hit once the shutter has slid open.</summary>
    public void OpenCoreShutter()
    {
        _CoreAnimator.SetBool("ShowCore", true);
        BossSound.Play("SE_BOSS_01_CORE_OPEN", _BulletLaunch);
        _shutterTimer?.Stop();
        _shutterTimer = Timers.After(this, ShutterOpenSeconds, () => ExposeCore(true));
    }

    public void CloseCoreShutter()
    {
        _shutterTimer?.Stop();
        ExposeCore(false);
        _CoreAnimator.SetBool("ShowCore", false);
    }

    public override void OnHitSpirit(BossCoreObject core, SpiritEvent evt)
    {
        if (!core.IsActiveCore) _FlavorListener?.OnAttackToInactiveCore();
        else if (core.CanDamage(evt.SpiritType, evt.IsLevelUp)) AcceptCoreHit(core, evt, isLastCore: true);
        else RefuseCoreHit(core, evt, BarrierPool.Type.BossFireLv2, followsBoss: true);
    }

    public void ShotSoundWaveBullet(bool isPlayerTarget)
    {
        if (this.ShootHomingBullet(_soundWaveBullet, _BulletLaunch, isPlayerTarget, (int)AttackKind.Bullet) is { } bullet)
            bullet.OnHit += OnHitBullet;
    }

    /// <summary>Fires a ball of the given row at the ground below the target plus the offset.</summary>
    public void ShotFlashBallBullet(BulletParamSO.Data? row, bool isPlayerTarget, AttackKind attackKind, Vector3 offset = default)
    {
        if (row == null) return;
        var kind = (int)attackKind;
        _BlastingBulletEmitter.SetBulletParam(row);
        _BlastingBulletEmitter.ShootBullet(isPlayerTarget, kind, OnMoveHomingBullet, OnFlashBallBulletFinished, offset);
        _FlavorListener?.OnShootBullet(isHomingBullet: true, isSpiritBullet: false, kind);
        _FlavorListener?.OnInvokeFireAttack(kind);
    }

    /// <summary>Throws the black ball at the fetters. Its flight is independent of the calling action.</summary>
    public void ShotBlackBall(Action onCompleted)
    {
        var target = Partner.Instance.Fetters!.Grabbable.Transform;
        var isHit = PhysicsUtils.LinecastNonAlloc(_BulletLaunch.Position, target.Position, out var hit, 1 << Const.LayerFetters);
        _BlackBall.Shoot(_BulletLaunch, target, isHit ? hit.Point - target.Position : Vector3.Zero, onCompleted);
    }

    public void OnBeamAttackFinished(AttackKind attackKind, bool isHit)
    {
        if (Hints is not { } hints) return;
        switch (attackKind)
        {
            case AttackKind.SingleBeam when isHit: hints.OnHitSingleLaser(); break;
            case AttackKind.SingleBeam: hints.OnDodgeSingleLaser(); break;
            case AttackKind.TwinBeam when isHit: hints.OnHitDoubleLaser(); break;
            case AttackKind.TwinBeam: hints.OnDodgeDoubleLaser(); break;
            default: Log.Warning($"不明なAttackKindです({attackKind})"); break;
        }
    }

    protected override void OnDamage(bool isDead)
    {
        if (!isDead) SendEventToBossFSM(DamageEventName);
    }

    protected override void OnHitSpiritToBody(SpiritEvent evt)
    {
        if (evt.Collision.Other.Object == _ChestCoverCollider) _FlavorListener?.OnAttackToInactiveCore();
        else if (OpenCore != null) _FlavorListener?.OnAttackToExceptActiveCore();
        ShowBarrier(evt, followsBoss: true);
    }

    protected override void Wake()
    {
        base.Wake();
        if (!_HandleTargetBeamOnLateUpdate) _LookAtIK.PostUpdate += UpdateOnPostLookAt;
        _GrabThreatObject.Enabled = false;
        CurrentTorii = _BossBirdStage._ToriiHead12OfClock;
    }

    void UpdateOnPostLookAt()
    {
        const float LaunchLiftMetres = 0.25f;
        TargetBeamController.UpdateBeam(Clock.Delta);
        _BulletLaunch.SetPose(_BulletLaunchParent.Position + _BulletLaunchParent.Up * LaunchLiftMetres, _BulletLaunchParent.Rotation);
    }

    void ExposeCore(bool isExposed)
    {
        _ChestCoverCollider.SetActive(!isExposed);
        _CoreCollider.Radius = isExposed ? OpenCoreRadius : ClosedCoreRadius;
        _Core.SetActiveCore(isExposed);
    }

    void OnHitBullet(Collider? other)
    {
        if (other != null && BossHit.VictimOf(other) != BossVictim.None) Hints?.OnHitBullet();
        else if (RestBulletNum <= 0) Hints?.OnDodgeBullet();
        else if (--RestBulletNum == 0) Hints?.OnDodgeAllBullets();
    }

    void OnFlashBallBulletFinished(bool isHit)
    {
        if (isHit) return;
        if (RestFlashBallNum <= 0) Hints?.OnDodgeFlashBall();
        else if (--RestFlashBallNum == 0) Hints?.OnDodgeAllFlashBalls();
    }
}
