namespace Game;

/// <summary>
/// A map's goal: a stand with spots for the fetters, the partner and the player. When all three are in place she offers her hand, and
/// holding it raises <see cref="_BeginHoldHandEvent"/>. She faces along this object's forward direction.
/// </summary>
public sealed class HoldHandStage : Component
{
    public const string HoldHandChainName = "HoldHandChain";

    const float PartnerStableRange = 0.1f;

    /// <summary>Reaches beyond the ring, which passes out of a level view well before the player stands in it.</summary>
    const float PlayerStableRange = 1.2f;

    /// <summary>Anywhere this near to the fetters' spot, the player has come to the goal.</summary>
    const float ArrivalMetres = 6;

    /// <summary>How long he may look round there before he is told that the fetters are missing.</summary>
    const float LookRoundSeconds = 3;

    public bool _ActivateOnAwake;
    public int _HoldHandActionPriority;

    /// <summary>Once she has been set down here the fetters can't be grabbed, and her offer stands even if the player steps away.</summary>
    public bool _LockFettersOnFitted;
    public Action? _BeginHoldHandEvent, _EndHoldHandEvent;
    [Names(Named.Voice)] public string? _HoldHandStartVoiceId;
    public bool _IsPlayJingle = true;
    public FettersPlace _FettersPlace = null!;

    /// <summary>Shown until the stand is activated.</summary>
    public SceneObject? _LockObject;
    public Transform _PlayerStand = null!, _PartnerStand = null!, _FettersStand = null!;

    /// <summary>Has the ints "Mode" (the fetters' emission) and "PersonStageMode" (1 while the fetters are in place).</summary>
    public Animator _Animator = null!;

    /// <summary>Gets the trigger "Finish" when the player arrives, and starts afresh when he leaves.</summary>
    public Animator? _BarrierAnimator;

    /// <summary>Played on activation, when the fetters arrive, and when they are taken away again.</summary>
    public Director? _FettersGuideActiveTimeline, _FettersGuideInactiveTimeline, _FettersGuideReactiveTimeline;

    /// <summary>These play when their object is activated, as a person arrives on or leaves their spot.</summary>
    public Director? _PlayerStandActiveTimeline, _PlayerStandInactiveTimeline, _PartnerStandActiveTimeline, _PartnerStandInactiveTimeline;

    /// <summary>Shows the effects but never asks for her hand.</summary>
    public bool _UseTestHoldHandStage;

    PartnerCommandHoldHand? _command;
    SoundManager.Handle? _jingle;
    IDisposable? _pointingHold, _talkHold;
    bool _areFettersInPlace, _isRequested, _hasHoldingBegun;
    float _secondsWithoutFetters;

    public bool IsStandActive { get; private set; }
    public bool IsReadyPlayer { get; private set; }
    public bool IsReadyPartner { get; private set; }
    public bool CanHoldHand { get; set; } = true;

    /// <summary>Whether the fetters still have to be set down here, and can be.</summary>
    public bool IsWaitingForFetters => IsStandActive && _FettersPlace.FitGrabbable.CanFit(Partner.Fetters.Grabbable);

    /// <summary>The player has been here for a while without setting the fetters down, and must learn that they belong here.</summary>
    public bool IsReminderDue => _secondsWithoutFetters > LookRoundSeconds && IsWaitingForFetters;

    static Partner Partner => Partner.Instance;

    /// <summary>Activation is final.</summary>
    public void Activate(bool active)
    {
        if (IsStandActive)
        {
            Log.Error("有効化したスタンドは無効化/再有効化することはできません");
            return;
        }
        IsStandActive = active;
        _FettersPlace.Object.SetActive(active);
        _LockObject?.SetActive(!active);
        if (!active) return;

        _areFettersInPlace = _FettersPlace.IsFettersExists;
        UpdateEffects(isActivating: true);
        _BarrierAnimator?.Object.SetActive(true);
        if (!_IsPlayJingle) return;
        _jingle = SoundManager.Instance.Play2D("SE_MAP_UNLOCK_GOAL_JINGLE");
        if (_jingle != null) SoundManager.Instance.StartDucking(duckingVolume: 0, fadeTime: 0.4f);
    }

    public void ForbidHoldHand()
    {
        CanHoldHand = false;
        _command?.CanHoldHand = false;
    }

    protected override void Wake() => Activate(_ActivateOnAwake);

    protected override void Start() => Partner.Fetters.OnChangeEmissionEvent += OnChangeEmissionMode;

    protected override void OnDestroy()
    {
        if (Partner.IsExists) Partner.Fetters.OnChangeEmissionEvent -= OnChangeEmissionMode;
        if (_jingle != null && SoundManager.IsExists) EndJingle();
    }

    protected override void Step()
    {
        if (!IsStandActive) return;

        WatchFetters(Partner.Fetters);
        WatchPersons();
        WatchForMissingFetters();
        UpdateRequest();
        if (_jingle != null && !SoundManager.Instance.IsPlaying(_jingle)) EndJingle();
    }

    void WatchFetters(Fetters fetters)
    {
        var areInPlace = _FettersPlace.IsFettersExists && _FettersPlace.FitGrabbable.IsFitted(fetters.Grabbable);
        if (areInPlace == _areFettersInPlace) return;

        _areFettersInPlace = areInPlace;
        if (areInPlace && _LockFettersOnFitted && fetters.IsMountedPartner)
        {
            Partner.HandStage = this;
            _pointingHold = fetters.HoldPointing(this);
            _talkHold = Partner.BackgroundTalkController.Hold(this);
            SoundManager.Instance.Play3D("SE_MAP_FETTERS_SET_ON_GOAL", fetters.Transform.Pose);
        }
        else
        {
            // A teleport can take locked fetters away.
            if (Partner.HandStage == this) Partner.HandStage = null;
            _pointingHold?.Dispose();
            _talkHold?.Dispose();
        }
        UpdateEffects(isActivating: false);
    }

    void WatchPersons()
    {
        var isPlayerReady = Vector3.Distance(Player.Instance.Transform.Position, _PlayerStand.Position) <= PlayerStableRange;
        var isPartnerReady = Partner.Fetters.IsStable()
            && Vector3.Distance(Partner.Transform.Position, _PartnerStand.Position) <= PartnerStableRange;
        if (isPlayerReady != IsReadyPlayer)
            (isPlayerReady ? _PlayerStandActiveTimeline : _PlayerStandInactiveTimeline)?.Object.SetActive(true);
        if (isPlayerReady && !IsReadyPlayer) _BarrierAnimator?.SetTrigger("Finish");
        else if (!isPlayerReady && IsReadyPlayer) _BarrierAnimator?.Rebind();
        if (isPartnerReady != IsReadyPartner)
            (isPartnerReady ? _PartnerStandActiveTimeline : _PartnerStandInactiveTimeline)?.Object.SetActive(true);
        IsReadyPlayer = isPlayerReady;
        IsReadyPartner = isPartnerReady;
    }

    void WatchForMissingFetters()
    {
        var isPlayerHere = Vector3.Distance(Player.Instance.Transform.Position, _FettersStand.Position) < ArrivalMetres;
        if (isPlayerHere && IsWaitingForFetters) Partner.MissedAt = this;
        else if (Partner.MissedAt == this) Partner.MissedAt = null;
        _secondsWithoutFetters = Partner.MissedAt == this ? _secondsWithoutFetters + Clock.Delta : 0;
    }

    void UpdateRequest()
    {
        var areReady = IsReadyPlayer && IsReadyPartner;
        var isPending = Partner.AI.IsPending(_command);
        if (!_isRequested)
        {
            if (areReady && CanHoldHand && !isPending && !_UseTestHoldHandStage) RequestHoldHand();
        }
        else if (!areReady && !(_LockFettersOnFitted && _areFettersInPlace))
        {
            Partner.AI.CancelChainByChainName(HoldHandChainName);
            _isRequested = false;
        }
        else if (!isPending && !_hasHoldingBegun)
        {
            // Something more urgent has ended her offer; without a new one the map could not be finished.
            _isRequested = false;
        }
    }

    void RequestHoldHand()
    {
        _isRequested = true;
        _hasHoldingBegun = false;
        _command = new PartnerCommandHoldHand
        {
            OwnerName = "HoldHandStage",
            Name = "HoldHand",
            Priority = _HoldHandActionPriority,
            CanCancel = true,
            ActionForward = Transform.Forward,
            CanHoldHand = true,
            HoldHandPositionWeight = 0.9f,
            HoldHandRotationWeight = 0.4f,
            BeginHoldHandEvent = BeginHoldHandEvent,
            EndHoldHandEvent = () => _EndHoldHandEvent?.Invoke(),
            HoldHandStartVoiceId = _HoldHandStartVoiceId,
        };
        Partner.AI.PushChain(HoldHandChainName, _command);
    }

    void BeginHoldHandEvent()
    {
        _hasHoldingBegun = true;
        _BeginHoldHandEvent?.Invoke();
    }

    void UpdateEffects(bool isActivating)
    {
        SetPlaying(_FettersGuideActiveTimeline, isActivating && !_areFettersInPlace);
        SetPlaying(_FettersGuideReactiveTimeline, !isActivating && !_areFettersInPlace);
        SetPlaying(_FettersGuideInactiveTimeline, _areFettersInPlace);
        _Animator.SetInt("PersonStageMode", _areFettersInPlace ? 1 : 0);

        static void SetPlaying(Director? director, bool plays)
        {
            if (!plays) director?.Stop();
            director?.Object.SetActive(plays);
            if (plays) director?.Play();
        }
    }

    void OnChangeEmissionMode(int mode) => _Animator.SetInt("Mode", mode);

    void EndJingle()
    {
        SoundManager.Instance.Stop(_jingle);
        SoundManager.Instance.EndDucking();
        _jingle = null;
    }
}
