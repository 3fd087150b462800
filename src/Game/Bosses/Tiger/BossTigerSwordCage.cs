using System.Diagnostics.CodeAnalysis;
using Game.Effect;
using static Game.Spirit;

namespace Game;

/// <summary>
/// Pins the partner inside a tightening ring of swords. Strong spirits of a changing element break it, which raises its own lightning rod;
/// if it is not broken in time, the Tiger's finish shocks her until a rod draws the lightning off or the shared health is gone.
/// </summary>
public sealed class BossTigerSwordCage : Component
{
    public enum State { PrepareSwords, WaitMount, Tighten, FinishCharge, FinishAttack, Stop }

    const string OwnerName = "BossTigerSwordCage", LogPrefix = $"<{OwnerName}> ";
    const float WaitMountLimitTime = 3, FettersFloatingHeight = 0.3f, FettersSpeed = 5;
    const float BarHeightMetres = 5, PlayerClearanceMetres = 0.5f;
    const float LoopFadeInSeconds = 0.5f;
    const float CollectLimitSeconds = 10, HideEffectDelaySeconds = 5;
    const int FinishDamage = 50;
    const float FinishLiftMetres = 1.2f, FinishLiftSeconds = 3, FinishHitSeconds = 2, FinishAttackSeconds = 5;

    /// <summary>The player is hurt up to this multiple of the ring's radius.</summary>
    public const float DamageAreaScale = 1.4f;

    static readonly NameHash SizeParameter = "Size";

    public BossTiger _Tiger = null!;

    /// <summary>Bar i spans from sword i to the next. Each bar's object carries a lightning anchor.</summary>
    public BoxCollider[] _FenceColliders = [];
    public int _CageHitPoint = 3;

    /// <summary>The weak element moves on with every valid hit, and every cage starts one element further.</summary>
    public SpiritType[] _WeakSpiritTypeList = [];
    public SpiritCollisionController _SpiritCollisionController = null!;
    public NavObstacle _ObstacleObject = null!;
    public CapsuleCollider _DamageAreaTrigger = null!;
    public SceneObject _SwordCageEffect = null!;
    public Animator _SwordCageEffectAnimator = null!;
    public LightningReflector _LightningReflector = null!;
    public SoundAgent _SoundAgent = null!;
    public GroupId _PartnerDeadVoiceId = new();

    readonly AnimatorParameter _restraintTrigger = AnimatorParameter.Trigger("FettersSwordRestraint");
    Action<State, float>? _step;
    List<BossTigerSword> _swords = [];
    LightningEffectAnchor[] _lightnings = [];
    IDisposable? _kidnappingHold, _pointingHold;
    PartnerCommandChain? _mountChain;
    PartnerCommandMount? _mountCommand;
    Routine? _hideEffectTimer, _finishHitTimer;
    Vector3 _fettersPosInCage, _fettersStartPos;
    float _initialRadius, _finishRadius, _currentRadius, _tightenTime;
    int _weakStartIndex, _currentWeakIndex;

    public SimpleStateMachine<State> StateMachine { get; } = new();
    public bool IsActive { get; private set; }

    /// <summary>Whether the tightening time has run out.</summary>
    public bool IsFinishable { get; private set; }
    public bool IsBreakable { get; private set; }
    public int HitPoint { get; private set; }

    /// <summary>It was not broken in time, and now shocks the partner.</summary>
    public bool IsFinishing => IsActive && StateMachine.CurrentState is State.FinishCharge or State.FinishAttack;
    public SpiritType WeakSpiritType => _WeakSpiritTypeList[_currentWeakIndex];

    static Fetters Fetters => Partner.Instance.Fetters;
    static Transform FettersBody => Fetters.Grabbable.Transform;
    static GameHealth Health => GameManager.Instance.GameHealth;

    /// <summary>Takes over swords that already circle the fetters at their own pace, whatever the time per lap.</summary>
    public void Activate(float initialRadius, float finishRadius, float timePerLap, float tightenTime, List<BossTigerSword> swords)
    {
        _currentWeakIndex = _weakStartIndex;
        _weakStartIndex = (_weakStartIndex + 1) % _WeakSpiritTypeList.Length;
        _initialRadius = initialRadius;
        _finishRadius = finishRadius;
        _tightenTime = tightenTime;
        _swords = swords;
        Log.Info($"{LogPrefix}剣の檻の弱点は {WeakSpiritType} 属性スタート");
        ApplyRadius(initialRadius);
        IsFinishable = IsBreakable = false;
        HitPoint = _CageHitPoint;
        StateMachine.ChangeState(State.PrepareSwords);
        _kidnappingHold = Partner.Instance.KidnappingSystem.Hold(this);
        IsActive = true;
    }

    public void StartFinishMode()
    {
        Log.Info($"{LogPrefix}トドメ演出(Finish)を開始します");
        EndBreakable("Default");
        _SoundAgent.Play3D("SE_BOSS_05_RESTRAINT_FINISH", isLoop: true, fadeInTime: LoopFadeInSeconds);
        StateMachine.ChangeState(State.FinishCharge);
    }

    /// <summary>Spares the partner the next shock, once a rod draws the lightning off.</summary>
    public void CancelFinishHit() => _finishHitTimer?.Stop();

    /// <summary>Ends the cage and frees the partner.</summary>
    public void Deactivate()
    {
        if (!IsActive) return;
        IsActive = IsBreakable = false;
        foreach (var sword in _swords)
        {
            sword.Hide(immediately: false);
            sword.FixSurroundCenterPosition(null);
        }
        _swords = [];
        SetVolumesActive(false);
        if (_hideEffectTimer is not { IsDone: false }) _SwordCageEffect.SetActive(false);
        _finishHitTimer?.Stop();
        _SoundAgent.Stop();

        // A mount that was requested but not reached must end too, or she would stay on the fetters for good.
        _mountCommand?.ReturnToIdle();
        (_mountCommand ?? _mountChain?.FirstCommand as PartnerCommandMount)?.RequestDismount();
        _mountChain = null;
        _mountCommand = null;
        Fetters.Rigidbody.IsKinematic = false;
        _pointingHold?.Dispose();
        _kidnappingHold?.Dispose();
    }

    public bool TryGetCollectableLightnings([NotNullWhen(true)] out LightningEffectAnchor[]? anchors)
    {
        anchors = IsActive ? _lightnings : null;
        return anchors != null;
    }

    protected override void Wake()
    {
        _lightnings = Array.ConvertAll(_FenceColliders, bar => bar.Get<LightningEffectAnchor>()!);
        SetVolumesActive(false);
        _SpiritCollisionController.OnInvokeSpirit += OnInvokeSpirit;
        _LightningReflector.Object.SetActive(false);
    }

    protected override void Step()
    {
        if (IsActive) StateMachine.Update(_step ??= StepState);
    }

    protected override void LateStep()
    {
        if (_swords.Count == 0) return;
        for (var i = 0; i < _swords.Count; i++)
        {
            var from = _swords[i].Transform.Position;
            var to = _swords[(i + 1) % _swords.Count].Transform.Position;
            var bar = _FenceColliders[i];
            bar.Transform.Position = (from + to) / 2;
            bar.Transform.LookAt(from);
            bar.Center = new Vector3(0, -1.5f, 0);
            bar.Size = new Vector3(1, BarHeightMetres, Vector3.Distance(from, to));
        }
        _ObstacleObject.Radius = _currentRadius;
        // A player whom the ring closes in on keeps the ground under his feet, and can step out.
        var toPlayer = (BossTarget.Player.Position - _ObstacleObject.Transform.Position).Flat();
        _ObstacleObject.Enabled = toPlayer.Length() > _currentRadius + PlayerClearanceMetres;
        _DamageAreaTrigger.Radius = _currentRadius * DamageAreaScale;
    }

    void StepState(State state, float time)
    {
        switch (state)
        {
            case State.PrepareSwords: PrepareSwords(); break;
            case State.WaitMount: StepWaitMount(time); break;
            case State.Tighten: StepTighten(time); break;
            case State.FinishCharge: StepFinishCharge(time); break;
            case State.FinishAttack: StepFinishAttack(time); break;
            case State.Stop when time >= CollectLimitSeconds: GiveUp("スピリットを当てたのに電流反射が行われませんでした"); break;
        }
    }

    void PrepareSwords()
    {
        Transform.Position = FettersBody.Position;
        _pointingHold = Fetters.HoldPointing(this);
        _hideEffectTimer?.Stop();
        _SwordCageEffect.SetActive(false);
        _SwordCageEffect.SetActive(true);
        _SoundAgent.Play3D("SE_BOSS_05_RESTRAINT_PARTNER_SPIRIT_COLOR", isLoop: true, fadeInTime: LoopFadeInSeconds);
        ApplyElement();
        // Restarting the effect has reset its size.
        ApplyRadius(_currentRadius);
        _mountChain = Fetters.RequestMountCommand(OwnerName, acceptPhysics: true, BossTarget.Player, onMounted: null);
        StateMachine.ChangeState(_mountChain != null ? State.WaitMount : State.Tighten);
    }

    void StepWaitMount(float time)
    {
        if (time <= 0) Log.Info($"{LogPrefix}パートナー乗り待ち(WaitMount)を開始します");
        Transform.Position = FettersBody.Position;
        if (_mountChain?.IsEnded() != false) GiveUp("マウントコマンドが終了しています、檻を無効化します");
        else if (Fetters.Grabbable.IsEnabled) GiveUp("足枷が掴めるようになっています、檻を無効化します");
        else if (Fetters.IsMountedPartner) StateMachine.ChangeState(State.Tighten);
        else if (time >= WaitMountLimitTime) GiveUp("マウントに失敗している可能性があります、檻を無効化します");
    }

    void StepTighten(float time)
    {
        if (time <= 0) BeginTighten();
        FettersBody.Position = Maths.MoveTowards(FettersBody.Position, _fettersPosInCage, FettersSpeed * Clock.Delta);
        Transform.Position = FettersBody.Position;
        ApplyRadius(Easing.EaseInOutSine(_initialRadius, _finishRadius, _tightenTime > 0 ? Maths.Clamp01(time / _tightenTime) : 1));
        if (time >= _tightenTime) IsFinishable = true;
    }

    void BeginTighten()
    {
        Log.Info($"{LogPrefix}締め付け(Tighten)を開始します");
        Fetters.Rigidbody.IsKinematic = true;
        _mountCommand = (_mountChain ?? Partner.Instance.AI.CurrentChain)?.CurrentCommand as PartnerCommandMount;
        _mountCommand?.SetAnimTrigger(_restraintTrigger);
        SetVolumesActive(true);
        IsBreakable = true;
        _fettersPosInCage = GroundProbe.Below(Transform.Position, lift: 0.5f) + Vector3.UnitY * FettersFloatingHeight ?? Transform.Position;
    }

    void StepFinishCharge(float time)
    {
        if (time <= 0)
        {
            foreach (var sword in _swords)
            {
                sword.SetFinishMode();
                sword.FixSurroundCenterPosition(Transform.Position);
            }
            _fettersStartPos = FettersBody.Position;
        }
        var lifted = _fettersPosInCage + Vector3.UnitY * FinishLiftMetres;
        FettersBody.Position = Maths.Lerp(_fettersStartPos, lifted, Easing.EaseInOutCubic(0, 1, Maths.Clamp01(time / FinishLiftSeconds)));
        if (time >= FinishLiftSeconds) StateMachine.ChangeState(State.FinishAttack);
    }

    void StepFinishAttack(float time)
    {
        if (time <= 0)
        {
            _SwordCageEffectAnimator.SetTrigger("Finish");
            _finishHitTimer = Timers.After(this, FinishHitSeconds, DealFinishHit);
        }
        if (time < FinishAttackSeconds) return;
        if (Health.IsAlive())
        {
            _SwordCageEffectAnimator.SetTrigger("Reset");
            StateMachine.ChangeState(State.FinishCharge);
        }
        else if (_SoundAgent.IsPlaying()) _SoundAgent.Stop(fadeTime: 1);
    }

    void DealFinishHit()
    {
        var deathVoice = Health.CurrentHitPoint > FinishDamage ? null : new Partner.RequestOverrideDamageVoice
        {
            VoiceList = [new() { Hp = 0, Ids = [_PartnerDeadVoiceId.Get()] }],
            AcceptAlreadyDead = true,
            AcceptOtherActionDoing = true,
        };
        Partner.Instance.DamagePartner(
            FinishDamage, HealthSystem.DamageSource.Boss, Transform.Position, Transform.Rotation, ignoreShieldMode: true, deathVoice);
        BossSound.Play("SE_BOSS_05_RESTRAINT_PARTNER_SPARK_HIT", Transform);
    }

    void OnInvokeSpirit(SpiritReleaseController.SpiritEvent evt)
    {
        if (!IsBreakable) return;
        if (evt.SpiritType != WeakSpiritType || !evt.IsLevelUp)
        {
            _Tiger.OnHitInvalidSpiritToSwordCage(WeakSpiritType);
            return;
        }
        evt.IsSuppressPostInvoke = true;
        if (--HitPoint <= 0)
        {
            Break();
            return;
        }
        _currentWeakIndex = (_currentWeakIndex + 1) % _WeakSpiritTypeList.Length;
        Log.Info($"{LogPrefix}剣の檻の弱点が {WeakSpiritType} 属性に変化");
        ApplyElement();
    }

    void Break()
    {
        _Tiger.OnBreakSwordCage();
        _LightningReflector.Object.SetActive(true);
        StateMachine.ChangeState(State.Stop);
        // A broken cage must not be finished while the rod collects it.
        IsFinishable = false;
        EndBreakable("Disable");
        _hideEffectTimer = Timers.After(this, HideEffectDelaySeconds, () => _SwordCageEffect.SetActive(false));
        _SoundAgent.Stop(fadeTime: 0.33f);
        BossSound.Play("SE_BOSS_05_RESTRAINT_PARTNER_SAME_COLOR_HIT", Transform);
    }

    void EndBreakable(string effectTrigger)
    {
        IsBreakable = false;
        _SwordCageEffectAnimator.SetTrigger(effectTrigger);
        foreach (var sword in _swords) sword.RevertSpiritColor();
    }

    void GiveUp(string warning)
    {
        Log.Warning(LogPrefix + warning);
        Deactivate();
    }

    void ApplyRadius(float radius)
    {
        _currentRadius = radius;
        foreach (var sword in _swords) sword.ChangeSurroundRadius(radius);
        _SwordCageEffectAnimator.SetFloat(SizeParameter, Maths.InverseLerp(_finishRadius, _initialRadius, radius));
    }

    void ApplyElement()
    {
        _SwordCageEffectAnimator.SetTrigger($"{WeakSpiritType}");
        foreach (var sword in _swords) sword.SetSpiritColor(WeakSpiritType);
    }

    void SetVolumesActive(bool active)
    {
        foreach (var bar in _FenceColliders) bar.Object.SetActive(active);
        _ObstacleObject.Object.SetActive(active);
        _DamageAreaTrigger.Object.SetActive(active);
    }
}
