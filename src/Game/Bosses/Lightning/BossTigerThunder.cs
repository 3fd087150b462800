using Game.Effect;

namespace Game;

/// <summary>
/// One thunder strike: a warning on the ground, a bolt from the sky, and a blast. A lightning rod of the Tiger's draws it off.
/// Create its object active: it deactivates itself when it wakes, and is active only during a strike.
/// </summary>
public sealed class BossTigerThunder : Component
{
    public enum State { Notice, Strike, AfterStrike, Finish }

    const int SwordFencePattern = 0;
    const float SwordFenceActiveTime = 0.5f;

    /// <summary>The warning of a strike at the player, and of one at a set point.</summary>
    public SceneObject _ShortNoticeEffect = null!, _LongNoticeEffect = null!;
    public Transform _ThunderStartPoint = null!;
    public ThunderController _ThunderController = null!;
    public LightningEffectAnchor _CollectableAnchor = null!;
    public SceneObject _LightningRodHitEffect = null!, _GroundHitEffect = null!;
    public CapsuleCollider _StrikeAttackTrigger = null!;
    public SphereCollider _GroundAttackTrigger = null!;
    public TriggerEventDispatcher _StrikeAttackTriggerDispatcher = null!, _GroundAttackTriggerDispatcher = null!;

    /// <summary>When the bolt hurts, in seconds from the strike; and the blast, from the impact.</summary>
    public float _ThunderAttackStartTime = 0.25f, _ThunderAttackEndTime = 0.9f, _GroundAttackStartTime, _GroundAttackEndTime = 0.65f;
    public float _CollectableTime = 0.1f, _FinishWaitTime = 0.4f;
    public GroundWarningAreaEffect _GroundWarningAreaEffect = null!;
    [Names(Named.Sound)] public string _NoticeSEID = "", _StrikeSEID = "";

    Action<State, float>? _step;
    BossTiger? _tiger;
    BossTigerSwordFence? _swordFence;
    float _noticeTime, _blankTime;
    float? _impactTime;
    int _strikeDamage;
    bool _isPlayerTarget, _isCollectable, _isThunderAttackFinished, _isGroundAttackFinished, _isHit;

    /// <summary>Raised when the bolt hits the ground, but not a rod.</summary>
    public event Action<BossTigerThunder>? ImpactThunderEvent;
    public event Action<BossTigerThunder>? EndThunderEvent;

    public SimpleStateMachine<State> StateMachine { get; } = new();
    public bool IsRunning { get; private set; }

    /// <summary>Whether the warning circle shows: until the blast, or until a rod draws the bolt.</summary>
    public bool IsActiveNotice => IsRunning && _GroundWarningAreaEffect.Object.ActiveSelf;

    /// <summary>Whether the strike is announced, or its bolt not yet over.</summary>
    public bool IsComing => IsRunning && StateMachine.CurrentState <= State.Strike;

    /// <summary>
    /// Strikes the ground below the point, or below the player, after notice and blank time. A running strike is ended first.
    /// </summary>
    public void StartThunder(BossTiger? tiger, Transform? point, Vector3 offset, float noticeTime, float blankTime, int strikeDamage,
        BossTigerSwordFence? swordFence)
    {
        if (IsRunning) EndThunder();
        var position = (point ?? BossTarget.Player).Position + offset;
        Transform.Position = GroundProbe.Below(position) ?? position;
        _isPlayerTarget = point == null;
        _tiger = tiger;
        _noticeTime = noticeTime;
        _blankTime = blankTime;
        _strikeDamage = strikeDamage;
        _swordFence = swordFence;
        _isCollectable = _isThunderAttackFinished = _isGroundAttackFinished = _isHit = false;
        _impactTime = null;
        _GroundWarningAreaEffect.Object.SetActive(true);
        _LightningRodHitEffect.SetActive(false);
        _GroundHitEffect.SetActive(false);
        StateMachine.ChangeState(State.Notice);
        IsRunning = true;
        Object.SetActive(true);
    }

    /// <summary>A strike into a rod offers its lightning for a moment.</summary>
    public LightningEffectAnchor? GetCollectableLightning() =>
        _isCollectable && StateMachine.CurrentState == State.AfterStrike ? _CollectableAnchor : null;

    /// <summary>Raises <see cref="EndThunderEvent"/> even if no strike is running.</summary>
    public void EndThunder()
    {
        _ShortNoticeEffect.SetActive(false);
        _LongNoticeEffect.SetActive(false);
        IsRunning = false;
        DisableVolumes();
        _ThunderController.AbortEffect();
        EndThunderEvent?.Invoke(this);
        // A listener may have started the next strike.
        if (!IsRunning) Object.SetActive(false);
    }

    protected override void Wake()
    {
        _StrikeAttackTriggerDispatcher.TriggerEnterListener = _GroundAttackTriggerDispatcher.TriggerEnterListener =
            OnHitStrikeAttackTrigger;
        DisableVolumes();
        _GroundWarningAreaEffect.SetRadius(_GroundAttackTrigger.Radius);
        Object.SetActive(IsRunning);
    }

    protected override void Step() => StateMachine.Update(_step ??= StepState);

    void StepState(State state, float time)
    {
        switch (state)
        {
            case State.Notice: StepNotice(time); break;
            case State.Strike: StepStrike(time); break;
            case State.AfterStrike when time >= _CollectableTime: StateMachine.ChangeState(State.Finish); break;
            case State.Finish when time >= _FinishWaitTime: EndThunder(); break;
        }
    }

    void StepNotice(float time)
    {
        if (time <= 0)
        {
            (_isPlayerTarget ? _ShortNoticeEffect : _LongNoticeEffect).SetActive(true);
            PlaySound(_NoticeSEID);
        }
        if (_swordFence is { IsReady: true, IsActive: false }) _swordFence.Activate(SwordFencePattern, _noticeTime, forNotice: true);
        if (time >= _noticeTime + _blankTime) StateMachine.ChangeState(State.Strike);
    }

    void StepStrike(float time)
    {
        if (time <= 0) Strike();
        if (!_isThunderAttackFinished)
            _isThunderAttackFinished =
                StepVolume(_StrikeAttackTriggerDispatcher.Object, time, _ThunderAttackStartTime, _ThunderAttackEndTime);
        if (!_isGroundAttackFinished && _GroundHitEffect.ActiveSelf && _impactTime == null)
        {
            _impactTime = Clock.Now;
            _GroundWarningAreaEffect.Object.SetActive(false);
            ImpactThunderEvent?.Invoke(this);
            if (!IsRunning) return;
        }
        if (!_isGroundAttackFinished && _impactTime is { } impact)
            _isGroundAttackFinished =
                StepVolume(_GroundAttackTriggerDispatcher.Object, Clock.Now - impact, _GroundAttackStartTime, _GroundAttackEndTime);
        if (_isThunderAttackFinished && _isGroundAttackFinished) StateMachine.ChangeState(State.AfterStrike);
    }

    void Strike()
    {
        var rod = _tiger?.ActiveLightningRodForThunder;
        _isCollectable = _isGroundAttackFinished = rod?.CanCollectPoint(Transform.Position) == true;
        var end = _isCollectable ? rod!.Transform.Position : Transform.Position;
        if (_isCollectable) _GroundWarningAreaEffect.Object.SetActive(false);
        var hitEffect = _isCollectable ? _LightningRodHitEffect : _GroundHitEffect;
        _ThunderController.StartEffect(_ThunderStartPoint.Position, end, point =>
        {
            hitEffect.Transform.Position = point;
            hitEffect.SetActive(true);
        });
        _StrikeAttackTrigger.Transform.SetPose(end, Quaternion.Identity);
        if (_swordFence is { IsReady: true }) _swordFence.Activate(SwordFencePattern, SwordFenceActiveTime, forNotice: false);
        PlaySound(_StrikeSEID);
    }

    /// <summary>Keeps a damage volume active between two times, and for at least one frame. Returns true when it has closed.</summary>
    static bool StepVolume(SceneObject volume, float time, float start, float end)
    {
        var isOver = volume.ActiveSelf && time >= end;
        volume.SetActive(time >= start && !isOver);
        return isOver;
    }

    void DisableVolumes()
    {
        _StrikeAttackTriggerDispatcher.Object.SetActive(false);
        _GroundAttackTriggerDispatcher.Object.SetActive(false);
    }

    void OnHitStrikeAttackTrigger(Collider other, TriggerEventDispatcher _)
    {
        if (_isHit) return;
        var victim = BossHit.Damage(other, _strikeDamage);
        _isHit = victim != BossVictim.None;
        if (victim == BossVictim.Player) _tiger?.OnHitThunderToPlayer();
    }

    void PlaySound(string id)
    {
        if (id != "") BossSound.Play(id, Transform);
    }
}
