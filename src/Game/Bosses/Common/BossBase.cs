using static Game.SpiritReleaseController;

namespace Game;

/// <summary>
/// What all bosses share: hit points, the life cycle from entrance to death, the target beam and the hints.
/// The boss's state machine decides what it does; subclasses supply the operations that its actions call.
/// </summary>
/// <remarks>The late step runs after IK, so that beams start at the animated pose.</remarks>
[Runs(Late = LateOrder.ReadBones)]
public abstract class BossBase : Component, IAnimatorProxy
{
    public enum BossState { Entry, Aggressive, Down, Dead }

    public const string DieEventName = "BOSS_DIE";

    const float LightBallDelaySeconds = 2;

    /// <summary>On an inactive object; it plays when that is activated.</summary>
    public Director? _DeathTimeline;
    public Action? _OnStartBattleEvent;
    public AnimatorController? _OverrideRuntimeAnimator;
    public BossFlavorListener? _FlavorListener;

    /// <summary>Disabled until <see cref="RunEnterMapProcess"/>.</summary>
    public StateMachine _BossFsm = null!;
    public int _InitialHitPoint = 3;
    public Animator _Animator = null!;
    public AnimationEventListener? AnimationEventListener;
    public Collider[] _BodyColliders = [];
    public SpiritCollisionController _SpiritCollisionController = null!;
    public SpiritBarrierInvoker _BarrierInvoker = null!;
    public LookAtSystem? LookAtSystem;
    public PartnerThreatObject? _ThreatObject;
    public BossHitEffect _HitEffect = new();
    public BossRemoveEffectController? _RemoveEffectController;
    public BossLightBall? _LightBall;
    public BossTargetBeamController TargetBeamController = null!;

    /// <summary>If false, the subclass updates the target beam itself, after its look-at solver.</summary>
    public bool _HandleTargetBeamOnLateUpdate = true;

    public BossState State { get; private set; }
    public int HitPoint { get; private set; }
    public bool IsDead => State == BossState.Dead;

    /// <summary>Whether an attack or a reaction is running.</summary>
    public bool IsInAction { get; private set; }
    public string CurrentActionName { get; private set; } = "";
    public bool IsPlayingAppearEvent { get; private set; }

    /// <summary>The boss won't attack for some seconds.</summary>
    public bool IsPausing { get; set; }

    /// <summary>Nothing is on its way either: the moment to be healed.</summary>
    public bool IsResting => IsPausing && CachedEnemyBulletManager is not { FlyingCount: > 0 };

    public EnemyBulletManager? CachedEnemyBulletManager { get; private set; }

    /// <summary>The layers that stop the target beam: those that stop a boss bullet.</summary>
    public int TargetBeamRayLayerMask { get; private set; }

    public BossFlavorListener? FlavorListener => _FlavorListener;
    public StateMachine BossFsm => _BossFsm;
    public int InitialHitPoint => _InitialHitPoint;
    public Animator Animator => _Animator;
    public BossHitEffect HitEffect => _HitEffect;
    public float LockOnTime => TargetBeamController.LockOnTime;

    /// <summary>The core that is open and can still be hurt, if any.</summary>
    public BossCoreObject? OpenCore => Array.Find(AllCores, static core => core.CanTakeDamage());

    BossCoreObject[] AllCores => field ??= [.. Object.GetAll<BossCoreObject>()];

    public virtual Animator GetAnimator() => _Animator;
    public int GetCurrentHP() => HitPoint;

    public virtual void RunEnterMapProcess()
    {
        _BossFsm.Enabled = true;
        CachedEnemyBulletManager = Map.Current?.EnemyBulletManager;
    }

    public virtual void RunEntryProcess() => IsPlayingAppearEvent = true;

    public virtual void OnAppearEventFinished(bool isSkipped)
    {
        Log.Info($"<BossBase> OnAppearEventFinished isSkipped:{isSkipped}");
        IsPlayingAppearEvent = false;
    }

    public virtual void StartBattle()
    {
        _OnStartBattleEvent?.Invoke();
        _ThreatObject?.Enabled = true;
        _FlavorListener?.OnStartBattle();
        Partner.Instance.JoinHandCure._CallVoices.Opening = () => IsResting || IsDead;
        ChangeState(BossState.Aggressive);
    }

    public void StartAction(string actionName)
    {
        IsInAction = true;
        CurrentActionName = actionName;
    }

    public void EndAction()
    {
        IsInAction = false;
        CurrentActionName = "";
    }

    public void StartDownState()
    {
        if (State == BossState.Aggressive) ChangeState(BossState.Down);
    }

    public void EndDownState()
    {
        if (State == BossState.Down) ChangeState(BossState.Aggressive);
    }

    public void ChangeState(BossState state)
    {
        if (state == State) return;
        State = state;
        OnChangeState(state);
    }

    public void SendEventToBossFSM(string eventName) => _BossFsm.Send(eventName);

    /// <summary>A hit that leaves hit points ends a stun. Callers must not damage a dead boss: it would die again.</summary>
    public void Damage(int damage)
    {
        HitPoint -= damage;
        if (HitPoint > 0) ChangeState(BossState.Aggressive);
        else Die();
        OnDamage(isDead: HitPoint < 1);
    }

    public virtual void RunDeadProcess() => _DeathTimeline?.Object.SetActive(true);

    public virtual void ShowCoreBreakEffect(float breakCoreTime)
    {
        foreach (var core in AllCores) core.ShowBreakEffect(breakCoreTime);
    }

    public virtual void ShowRemoveEffect()
    {
        _RemoveEffectController?.ShowRemoveEffect();
        foreach (var core in AllCores) core.ShowRemoveEffect();
        if (_LightBall is { } ball) Timers.After(this, LightBallDelaySeconds, () => ball.Object.SetActive(true));
        DisableBodyColliders();
    }

    public void DisableBodyColliders()
    {
        foreach (var collider in _BodyColliders) collider.Enabled = false;
    }

    /// <summary>Handles a <see cref="BossCommand"/> clip.</summary>
    public virtual void Command(string command) { }

    public virtual void BulletAttack(bool isPlayerTarget, int attackKind) { }
    public virtual void BulletCharge() { }
    public virtual void StopBulletCharge() { }

    /// <summary>Marks the player or the partner for some seconds. A negative attack kind sends no hint, here and below.</summary>
    public void ShootTargetBeam(bool isPlayerTarget, float time, int attackKind)
    {
        TargetBeamController.ShootBeam(isPlayerTarget, time, TargetBeamRayLayerMask, hideWaveEffect: false);
        TargetBeamController.UpdateBeam(0);
        OnShootTargetBeam(attackKind);
    }

    public void StopTargetBeam() => TargetBeamController.StopBeam();

    public void OnShootTargetBeam(int attackKind)
    {
        if (attackKind >= 0) _FlavorListener?.OnShootTargetBeam(attackKind);
    }

    public void OnMoveHomingBullet(Vector3 bulletPos, int attackKind)
    {
        if (attackKind >= 0) _FlavorListener?.OnMoveHomingBullet(bulletPos, attackKind);
    }

    public void OnInvokeComboAttack(int attackKind)
    {
        if (attackKind >= 0) _FlavorListener?.OnInvokeComboAttack(attackKind);
    }

    /// <summary>Decides what a spirit that hits a core does. Not called once the boss is dead.</summary>
    public abstract void OnHitSpirit(BossCoreObject core, SpiritEvent evt);

    public virtual void OnChangeCoreState(BossCoreObject core, bool active)
    {
        if (active) _FlavorListener?.OnActiveCore(core);
    }

    /// <summary>Sends the hint that explains why an open core refused a spirit.</summary>
    public void OnHitInvalidSpiritToCore(BossCoreObject core, SpiritEvent evt)
    {
        if (evt.SpiritType != core.WeakSpiritType) _FlavorListener?.OnHitWrongTypeSpirit(core);
        else if (!core.CanDamageLv1Spirit && !evt.IsLevelUp) _FlavorListener?.OnHitLowLevelSpirit(core.WeakSpiritType);
    }

    /// <summary>A valid hit: costs the core and the boss one hit point each, with hint and flash.</summary>
    protected void AcceptCoreHit(BossCoreObject core, SpiritEvent evt, bool isLastCore, bool sendsHint = true)
    {
        core.Damage(isLastCore);
        evt.IsSuppressPostInvoke = true;
        if (sendsHint) _FlavorListener?.OnDamageCore(isLastCore);
        _HitEffect.PlayCoreDamageEffect(core.Transform);
        Damage(1);
    }

    /// <summary>An invalid hit on an open core: shows a barrier, by default of the core's element, and sends the hint.</summary>
    protected void RefuseCoreHit(BossCoreObject core, SpiritEvent evt, BarrierPool.Type? barrier = null, bool followsBoss = false)
    {
        ShowBarrier(evt, barrier ?? BarrierOf(core.WeakSpiritType), followsBoss);
        OnHitInvalidSpiritToCore(core, evt);
    }

    /// <summary>Shows a barrier where the spirit struck, facing the shooter.</summary>
    protected void ShowBarrier(SpiritEvent evt, BarrierPool.Type type = BarrierPool.Type.BossMultiple, bool followsBoss = false)
    {
        var point = evt.Collision.Points.Count > 0 ? evt.Collision.Points[0].Position : evt.Collision.Own.Transform.Position;
        _BarrierInvoker.Invoke(type, point, -evt.SpiritForward, followsBoss ? Transform : null);
    }

    protected static BarrierPool.Type BarrierOf(Spirit.SpiritType element) => BarrierPool.Type.BossFireLv2 + (int)element;

    protected virtual void OnDamage(bool isDead) { }
    protected virtual void OnHitSpiritToBody(SpiritEvent evt) { }
    protected virtual void OnChangeState(BossState state) { }

    protected override void Wake()
    {
        _BossFsm.Enabled = false;
        _ThreatObject?.Enabled = false;
        if (_OverrideRuntimeAnimator != null) _Animator.Controller = _OverrideRuntimeAnimator;
        _SpiritCollisionController.OnInvokeSpirit += OnHitSpiritToBody;
        _LightBall?.Object.SetActive(false);
    }

    protected override void Start()
    {
        State = BossState.Entry;
        HitPoint = _InitialHitPoint;
        TargetBeamRayLayerMask = PhysicsUtils.GetCollisionLayerMask(Const.LayerBossBullet);
        // Rays skip the partner's hit trigger, so her solid body stands in for it.
        if ((TargetBeamRayLayerMask & 1 << Const.LayerPartnerHitTrigger) != 0) TargetBeamRayLayerMask |= 1 << Const.LayerPartner;
    }

    protected override void Step() => _HitEffect.Update();

    protected override void LateStep()
    {
        if (_HandleTargetBeamOnLateUpdate) TargetBeamController.UpdateBeam(Clock.Delta);
    }

    protected override void OnDestroy() => _SpiritCollisionController.OnInvokeSpirit -= OnHitSpiritToBody;

    /// <summary>What stops with the boss's life, however it ends.</summary>
    protected void StopFighting()
    {
        ChangeState(BossState.Dead);
        StopTargetBeam();
        ScreenTexts.InstanceOrNull?.HintsOff.Add(this);
        _ThreatObject?.Enabled = false;
    }

    void Die()
    {
        StopFighting();
        LookAtSystem?.SetLookAt("BossBase:Dead", null, LookAtSystem.LayerName.Action);
        SendEventToBossFSM(DieEventName);
    }
}
