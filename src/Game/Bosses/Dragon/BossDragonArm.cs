namespace Game;

/// <summary>The arm that bursts from the ground after a warning, and seizes the fetters if they are still there.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class BossDragonArm : Component
{
    const float AnimationTimeoutSeconds = 10;

    /// <summary>The trigger "Eat" leads to the state "eat", which raises the events "Attack" and "EffectOff".</summary>
    public Animator _Animator = null!;
    public AnimationEventListener _AnimationEventListener = null!;

    /// <summary>Where seized fetters are held, and their offset in that transform's axes.</summary>
    public Transform _PredationFettersLocator = null!;
    public Vector3 _FettersLocalOffset = new(-1.3f, 0, 0);
    public Collider _ArmCollider = null!, _PredationTrigger = null!;
    public TriggerEventDispatcher _PredationTriggerDispatcher = null!;
    public EffectController _AlertEffect = null!;
    public float _AlertTime = 4;

    /// <summary>Its user event 0 is invoked as the hand closes.</summary>
    public EffectController _GroundEffect = null!;

    AnimationStatePassedChecker _checker = null!;
    Fetters? _caughtFetters;
    IDisposable? _pointingHold;
    float _alertRestTime;

    public bool IsPredationAnimFinished { get; private set; }
    public bool IsPredationSuccess { get; private set; }
    public bool IsAlerting { get; private set; }
    public bool HasFetters => _caughtFetters != null;

    public void StartPredation()
    {
        Object.SetActive(true);
        Clear();
        _AlertEffect.Show();
        IsAlerting = true;
        _alertRestTime = _AlertTime;
    }

    /// <param name="isInReach">Whether the fetters are still where the hand reaches. There the stage can push them on.</param>
    public void AbortPredation(bool isInReach)
    {
        var fetters = _caughtFetters.Alive();
        Clear();
        fetters?.SetEnableKinematic(false);
        if (isInReach) fetters?.EnablePhysicsEffect(null);
        Object.SetActive(false);
    }

    protected override void Wake()
    {
        _PredationTriggerDispatcher.TriggerEnterListener += OnEnterPredationTrigger;
        _AnimationEventListener.AddListener("Attack", _ => OnPredationAttack());
        _AnimationEventListener.AddListener("EffectOff", _ => _GroundEffect.Hide(immediately: false));
        _ArmCollider.Enabled = _PredationTrigger.Enabled = false;
        _checker = new AnimationStatePassedChecker(_Animator, layer: 0);
    }

    protected override void Step()
    {
        if (IsAlerting)
        {
            if ((_alertRestTime -= Clock.Delta) <= 0) Burst();
        }
        else if (!IsPredationAnimFinished && _checker.UpdateCheck())
        {
            IsPredationAnimFinished = true;
            Object.SetActive(false);
        }
    }

    protected override void LateStep()
    {
        if (_caughtFetters != null) PlaceFetters(_caughtFetters, _FettersLocalOffset);
    }

    /// <summary>Also closes the trigger: left open by an aborted grab, it would seize her as the next warning begins.</summary>
    void Clear()
    {
        _caughtFetters = null;
        _pointingHold?.Dispose();
        IsPredationAnimFinished = IsPredationSuccess = IsAlerting = false;
        _ArmCollider.Enabled = _PredationTrigger.Enabled = false;
        _AlertEffect.Hide(immediately: true);
        _GroundEffect.Hide(immediately: true);
    }

    void Burst()
    {
        _ArmCollider.Enabled = _PredationTrigger.Enabled = true;
        _Animator.SetTrigger("Eat");
        _checker.Register(Animator.Hash("eat"), "Eat(Arm)", AnimationTimeoutSeconds);
        _GroundEffect.Show();
        BossSound.Play("SE_BOSS_04_PREDATION_ATTACK", _GroundEffect.Transform);
        _AlertEffect.Hide(immediately: false);
        IsAlerting = false;
    }

    void OnEnterPredationTrigger(Collider other, TriggerEventDispatcher _)
    {
        if (HasFetters || BossHit.VictimOf(other) != BossVictim.Partner) return;
        _caughtFetters = Partner.Instance.Fetters!;
        _pointingHold = _caughtFetters.HoldPointing(this);
        _caughtFetters.DisablePhysicsEffect();
        PlaceFetters(_caughtFetters, Vector3.Zero);
    }

    void OnPredationAttack()
    {
        if (HasFetters) Partner.Instance.SetHide(true);
        IsPredationSuccess = HasFetters;
        _PredationTrigger.Enabled = false;
        _GroundEffect.InvokeEvent(0);
    }

    /// <summary>Clears their velocity too, or gravity's speed would pile up while they are held.</summary>
    void PlaceFetters(Fetters fetters, Vector3 offset)
    {
        fetters.Transform.Position = _PredationFettersLocator.PointToWorld(offset);
        fetters.Rigidbody.Reset();
    }
}
