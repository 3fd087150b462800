using RequestList = Game.VoicePlayListSO.RequestList;

namespace Game;

/// <summary>
/// While the shared health is low, the partner calls the player, offers both hands, and heals in steps for as long as both are held.
/// Her four commands (call, turn, guide, cured) have the same priority, so each new one replaces the one before.
/// </summary>
public sealed class JoinHandCure : Component
{
    public enum State { Inactive, CureCall, CureGuide, Cured, Turn }

    public JoinedHand _LeftHand = null!, _RightHand = null!;
    public CureTurnCheck _TurnCheck = new();
    public CureCallVoices _CallVoices = new();
    public float _InactiveTimeAfterDamage = 2;
    public float _TurnCheckIntervalTime = 3;

    /// <summary>The distances within which she calls, and within which she offers her hands.</summary>
    public float _CureCallLightWoundDist = 5, _CureCallHeavyWoundDist = 10;
    public float _CureGuideLightWoundDist = 3, _CureGuideHeavyWoundDist = 5;

    public float _InitialCureWaitTime;
    public float _CureInterval = 3;
    public float _CureHP = 20;
    [Names(Named.Sound)] public string? _CureSEID;

    /// <summary>Has the bool "EffectOn".</summary>
    public Animator? _CuringEffect;

    /// <summary>The regeneration granted to a player who lets go too early.</summary>
    public float _BoostedRegenTime = 30, _BoostedRegenPerSec = 10;
    public float _JoinHandPositionWeight = 0.9f, _JoinHandRotationWeight = 0.4f;
    public VoicePlayListSO? _CureGuideVoice, _CuringVoice, _CuredVoice;

    readonly PartnerCommandGeneric _call = NewGesture("CureCall", "Common_cureCall");
    readonly PartnerCommandGeneric _guide = NewGesture("CureGuide", "Common_cure");
    readonly PartnerCommandGeneric _cured = NewGesture("Cured", "Common_cured");
    readonly PartnerCommandCureTurn _turn = new()
    {
        Name = "CureTurn",
        Priority = Partner.CommandPriority.JoinHandCure,
        CanCancel = true,
        CancellableAtDamage = true,
    };

    PartnerCommandChain? _chain;
    VoicePlayListSO? _curingVoice;
    float? _initialWaitOverride;
    float _inactiveSeconds, _secondsToCure, _secondsToTurnCheck;
    bool _areBothJoined, _hasCureStarted, _hasCountedCure, _hasPlayedCall, _isTurned;

    public State CurrentState { get; private set; }
    public bool IsCuring => _areBothJoined && _hasCureStarted && !Health.IsFullHealth;
    public float CureCallDist => Health.IsHeavyWound ? _CureCallHeavyWoundDist : _CureCallLightWoundDist;
    public float CureGuideDist => Health.IsHeavyWound ? _CureGuideHeavyWoundDist : _CureGuideLightWoundDist;

    Partner Partner => field ??= Get<Partner>()!;
    static GameHealth Health => GameManager.Instance.GameHealth;
    static bool NeedsCure => Health.IsAlive() && !Health.IsHealthy;
    float PlayerDistance => Vector3.Distance(Player.Instance.Transform.Position, Transform.Position);

    public void CancelJoinCureCommand()
    {
        if (_chain != null) Partner.AI.CancelChainByChainName(_chain.Name);
    }

    public void OverrideInitialCureWaitTime(bool isSet, float time) => _initialWaitOverride = isSet ? time : null;
    public void SetEnableCallFlavor(bool enable) => _CallVoices.IsEnabled = enable;

    public void OverrideCureCallVoice(bool isSet, RequestList? voiceList, float startTime) =>
        _call.VoicePlayListSO = isSet ? VoicePlayListSO.CreatePlayListSO(voiceList, startTime) : null;

    public void OverrideCureGuideVoice(bool isSet, RequestList? voiceList, float startTime) =>
        _guide.VoicePlayListSO = isSet ? VoicePlayListSO.CreatePlayListSO(voiceList, startTime) : _CureGuideVoice;

    public void OverrideCuringVoice(bool isSet, RequestList? voiceList, float startTime) =>
        _curingVoice = isSet ? VoicePlayListSO.CreatePlayListSO(voiceList, startTime) : _CuringVoice;

    public void OverrideCuredVoice(bool isSet, RequestList? voiceList, float startTime) =>
        _cured.VoicePlayListSO = isSet ? VoicePlayListSO.CreatePlayListSO(voiceList, startTime) : _CuredVoice;

    public void ResetOverrideVoiceSettings()
    {
        _call.VoicePlayListSO = null;
        _guide.VoicePlayListSO = _CureGuideVoice;
        _curingVoice = _CuringVoice;
        _cured.VoicePlayListSO = _CuredVoice;
        SetEnableCallFlavor(true);
    }

    /// <summary>Joins each of her hands to a hand of the player that has come near, or lets go of one that has left.</summary>
    public void UpdateHandStatus()
    {
        _LeftHand.UpdateStatus();
        _RightHand.UpdateStatus();
    }

    public void ResetState()
    {
        CurrentState = State.Inactive;
        _areBothJoined = _hasCureStarted = _hasCountedCure = _isTurned = false;
    }

    protected override void Wake()
    {
        ResetOverrideVoiceSettings();
        _call.AnimationStateShortNameHashes = [Animator.Hash("cureCallStartLightWound"), Animator.Hash("cureCallStartHeavyWound")];
        _call.ExpireConditionData = new(() => Health.IsHealthy || PlayerDistance > CureCallDist);
        _call.OnPlayedAnimation = () => _hasPlayedCall = true;
        _call.OnEnd = OnCallEnd;
        _guide.ExpireConditionData = new(() => PlayerDistance > CureGuideDist || (!_areBothJoined && Health.IsHealthy));
        _guide.OnPlayedAnimation = () =>
        {
            // The turn has already brought her into the pose.
            if (_isTurned) _guide.AnimatorParam!.ClearValue(Partner.Animator);
        };
        _guide.OnEnd = OnGuideEnd;
        _turn.OnEnd = OnTurnEnd;
        _cured.OnEnd = isSucceeded => End(cancelsMotion: !isSucceeded);
    }

    protected override void Start()
    {
        Health.OnHitPlayer += OnHit;
        Health.OnHitPartner += OnHit;
    }

    protected override void OnDisable()
    {
        if (!Partner.IsExists) return;
        LetGo();
        // Nothing fades the arms out while this component is off.
        _LeftHand.Reset();
        _RightHand.Reset();
    }

    protected override void OnEnable() => ResetState();

    protected override void OnDestroy()
    {
        if (!GameManager.IsExists) return;
        Health.OnHitPlayer -= OnHit;
        Health.OnHitPartner -= OnHit;
    }

    protected override void Step()
    {
        if (Clock.Delta <= 0 || !Player.IsExists) return;
        // Hands can still meet while she ends the pose.
        if (CurrentState == State.Inactive && Partner.IsJoiningHand
            && !Partner.IsTaggedMotion(Partner.WaitJoinHandTagHash, acceptInTransition: true)) LetGo();
        switch (CurrentState)
        {
            case State.Inactive when _inactiveSeconds > 0: _inactiveSeconds -= Clock.Delta; break;
            case State.Inactive: TryCall(); break;
            case State.CureCall when Partner.AI.IsPending(_call): StepCall(); break;
            case State.CureGuide when Partner.AI.IsPending(_guide): StepGuide(); break;
            case State.Turn when Partner.AI.IsPending(_turn): break;
            // Cured, or the queue has refused the state's command.
            default: ResetState(); break;
        }
        var weights = new Vector2(_JoinHandPositionWeight, _JoinHandRotationWeight);
        _LeftHand.FadeWeights(weights);
        _RightHand.FadeWeights(weights);
        _CallVoices.Step(Partner, isCalling: CurrentState is not (State.Inactive or State.Cured), PlayerDistance);
    }

    void TryCall()
    {
        if (!NeedsCure) return;
        if (PlayerDistance <= CureGuideDist && Partner.AI.CanExecuteCommandNow(_guide, checkQueue: true)) OfferHands();
        else if (PlayerDistance <= CureCallDist && Partner.AI.CanExecuteCommandNow(_call, checkQueue: true)) Push(State.CureCall, _call);
    }

    void StepCall()
    {
        if (!NeedsCure) return;
        if (PlayerDistance <= CureGuideDist && Partner.IsTaggedMotion(Partner.WaitJoinHandTagHash, acceptInTransition: true)
            && Partner.AI.CanExecuteCommandNow(_guide, checkQueue: false))
            OfferHands();
        else
            _RightHand.UpdateStatus();
    }

    void OfferHands()
    {
        if (TryTurn(withStand: true)) return;
        _secondsToTurnCheck = 0;
        Push(State.CureGuide, _guide);
    }

    bool TryTurn(bool withStand)
    {
        if (!_TurnCheck.NeedsTurn(Transform.Pose, Player.Instance.Transform.Position, out _turn.TurnAngle)) return false;
        _turn.WithStand = withStand;
        Push(State.Turn, _turn);
        return true;
    }

    void StepGuide()
    {
        _secondsToTurnCheck -= Clock.Delta;
        if (_secondsToTurnCheck <= 0 && Partner.IsTaggedMotion(Partner.WaitJoinHandTagHash, acceptInTransition: false)
            && Partner.InCanTurnRange() && TryTurn(withStand: false))
        {
            _secondsToTurnCheck = _TurnCheckIntervalTime;
            return;
        }
        UpdateHandStatus();
        if (_LeftHand.IsJoined && _RightHand.IsJoined) StepCuring();
        else if (_areBothJoined) OnHandRemoved();
        if (!_LeftHand.IsJoined && !_RightHand.IsJoined) _hasCureStarted = false;
    }

    void StepCuring()
    {
        _secondsToCure -= Clock.Delta;
        if (!_areBothJoined)
        {
            SetCuring(true);
            Partner.PlayVoices(_curingVoice);
            _secondsToCure = _hasCureStarted ? _CureInterval : _initialWaitOverride ?? _InitialCureWaitTime;
        }
        if (_secondsToCure > 0) return;

        _hasCureStarted = true;
        _secondsToCure += _CureInterval;
        Health.Cure(_CureHP);
        if (_CureSEID != null)
            SoundManager.Instance.Play3D(_CureSEID, Pose.Lerp(_LeftHand.PlayerHand!.Pose, _RightHand.PlayerHand!.Pose, 0.5f));
        if (Health.IsFullHealth)
        {
            Health.SetBoostedRegen(0, 0);
            Push(State.Cured, _cured);
            LetGo();
        }
        if (!_hasCountedCure && TrophyManager.IsExists)
            TrophyManager.Instance.UpdateTrophyProgress(new(TrophySettingSO.TrophyType.CureCount, Count: 1));
        _hasCountedCure = true;
    }

    void OnHandRemoved()
    {
        SetCuring(false);
        _hasCountedCure = false;
        if (NeedsCure)
        {
            if (_hasCureStarted) Health.SetBoostedRegen(_BoostedRegenTime, _BoostedRegenPerSec);
            Partner.PlayVoices(_guide.VoicePlayListSO);
            return;
        }
        _chain?.RequestAbort = true;
        if (Health.IsHealthy && !Health.IsFullHealth) Partner.PlayVoices(_cured.VoicePlayListSO);
    }

    void OnCallEnd(bool isSucceeded)
    {
        var hasPlayedCall = _hasPlayedCall;
        _hasPlayedCall = false;
        if (CurrentState is State.CureGuide or State.Turn) _RightHand.HideGuide();
        else End(cancelsMotion: CurrentState == State.CureCall && !isSucceeded && hasPlayedCall);
    }

    void OnGuideEnd(bool isSucceeded)
    {
        if (CurrentState == State.Cured || (CurrentState == State.Turn && Partner.AI.IsPending(_turn))) LetGo();
        else End(cancelsMotion: !isSucceeded && CurrentState is (State.CureGuide or State.Turn));
    }

    void OnTurnEnd(bool isSucceeded)
    {
        _isTurned = true;
        if (isSucceeded && Enabled) Push(State.CureGuide, _guide);
        else End(cancelsMotion: isSucceeded);
    }

    void OnHit(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hit)
    {
        if (_chain == null) return;
        _inactiveSeconds = _InactiveTimeAfterDamage;
        _chain.RequestAbort = true;
        _chain = null;
    }

    void End(bool cancelsMotion)
    {
        if (cancelsMotion) Partner.CancelActionMotion();
        _chain = null;
        LetGo();
        ResetState();
    }

    void LetGo()
    {
        _LeftHand.LetGo();
        _RightHand.LetGo();
        if (_areBothJoined) SetCuring(false);
    }

    void SetCuring(bool isCuring)
    {
        _areBothJoined = isCuring;
        _CuringEffect?.SetBool("EffectOn", isCuring);
        if (Player.IsExists) Player.Instance.DetachHPGauge(isCuring);
    }

    void Push(State state, PartnerCommand command)
    {
        CurrentState = state;
        _chain = Partner.AI.PushChain(command.Name, command);
    }

    static PartnerCommandGeneric NewGesture(string name, string trigger) => new()
    {
        Name = name,
        Priority = Partner.CommandPriority.JoinHandCure,
        CanCancel = true,
        CancellableAtDamage = true,
        CheckExpiryDuringExecution = true,
        LookType = PartnerCommandGeneric.ActionLookType.Object,
        ExtraLookTarget = ReferenceResolver.Type.Player,
        LookPriority = PartnerCommandGeneric.ActionLookPriority.Cure,
        AnimatorParam = AnimatorParameter.Trigger(trigger),
    };
}
