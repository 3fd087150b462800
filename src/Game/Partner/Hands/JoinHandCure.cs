using RequestList = Game.VoicePlayListSO.RequestList;

namespace Game;

/// <summary>
/// While the shared health is low, the partner calls the player, offers both hands, and heals in steps for as long as both are held.
/// Her four commands (call, turn, guide, cured) have the same priority, so each new one replaces the one before. This component polls the
/// latest one; a callback would find a state that has already moved on.
/// </summary>
public sealed class JoinHandCure : Component
{
    public enum State { Inactive, CureCall, CureGuide, Cured, Turn }

    /// <summary>The player's hold of both her hands.</summary>
    sealed class Healing
    {
        public required float SecondsToNextStep;
        public int StepCount;
    }

    /// <summary>
    /// Once she has called, her offer stands until this share of the health is back. The player may be on the way while it regenerates.
    /// </summary>
    const float OfferEndsAtRate = 0.65f;

    /// <summary>Her animator states during the cure.</summary>
    static readonly int[] Motions = Array.ConvertAll(
        ["cureCallStartLightWound", "cureCallStartHeavyWound", "cureCallLoop", "cureTurn_BlendTree", "cureLoop", "cured"], Animator.Hash);

    static readonly int OfferingMotion = Animator.Hash("cureLoop");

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

    /// <summary>What she is doing for the cure; null while nothing is to be done.</summary>
    PartnerCommand? _command;
    Healing? _healing;

    /// <summary>She has healed since the player took the first of her hands.</summary>
    bool _hasCureStarted;
    VoicePlayListSO? _curingVoice;
    float? _initialWaitOverride;
    float _inactiveSeconds, _secondsToTurnCheck;

    /// <summary>When the player or she was last hit, which puts the cure off.</summary>
    public float LastHitTime { get; private set; } = float.NegativeInfinity;

    public State CurrentState =>
        _command == null ? State.Inactive :
        _command == _call ? State.CureCall :
        _command == _turn ? State.Turn :
        _command == _guide ? State.CureGuide : State.Cured;

    public bool IsCuring => _healing != null && _hasCureStarted && !Health.IsFullHealth;

    public bool NeedsCure => IsWounded || Health.IsAlive() && CurrentState is State.CureCall or State.Turn or State.CureGuide
        && Health.CurrentHitPoint < Health.MaxHitPoint * OfferEndsAtRate;

    /// <summary>She offers her hands to a player who is near, or will do so as soon as she has turned round or got over a hit.</summary>
    public bool IsDue => Enabled && NeedsCure && !Partner.Fetters.IsMountedPartner;

    public float CureCallDist => Health.IsHeavyWound ? _CureCallHeavyWoundDist : _CureCallLightWoundDist;
    public float CureGuideDist => Health.IsHeavyWound ? _CureGuideHeavyWoundDist : _CureGuideLightWoundDist;

    Partner Partner => field ??= Get<Partner>()!;
    static GameHealth Health => GameManager.Instance.GameHealth;
    static bool IsWounded => Health.IsAlive() && !Health.IsHealthy;
    float PlayerDistance => Vector3.Distance(Player.Instance.Transform.Position, Transform.Position);

    public void CancelJoinCureCommand()
    {
        if (_command != null) Partner.AI.CancelChainByChainName(_command.Name!);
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
        _CallVoices.Opening = null;
    }

    /// <summary>Joins each of her hands to a hand of the player that has come near, or lets go of one that has left.</summary>
    public void UpdateHandStatus()
    {
        _LeftHand.UpdateStatus();
        _RightHand.UpdateStatus();
    }

    /// <summary>Ends the cure, also halfway through one of her motions.</summary>
    public void ResetState()
    {
        if (Motions.Contains(Partner.Animator.NextOrCurrent().ShortName)) Partner.CancelActionMotion();
        LetGo();
        _command = null;
        _hasCureStarted = false;
    }

    protected override void Wake()
    {
        ResetOverrideVoiceSettings();
        _call.AnimationStateShortNameHashes = [Animator.Hash("cureCallStartLightWound"), Animator.Hash("cureCallStartHeavyWound")];
        _call.ExpireConditionData = new(() => !NeedsCure || PlayerDistance > CureCallDist);
        _guide.ExpireConditionData = new(() => PlayerDistance > CureGuideDist || _healing == null && !NeedsCure);
        _guide.OnPlayedAnimation = () =>
        {
            // A turn has already brought her into the pose.
            if (Partner.Animator.NextOrCurrent().ShortName == OfferingMotion) _guide.AnimatorParam!.ClearValue(Partner.Animator);
        };
    }

    protected override void Start()
    {
        Health.OnHitPlayer += OnHit;
        Health.OnHitPartner += OnHit;
    }

    protected override void OnDisable()
    {
        if (!Partner.IsExists) return;
        ResetState();
        // Nothing fades the arms out while this component is off.
        _LeftHand.Reset();
        _RightHand.Reset();
    }

    protected override void OnDestroy()
    {
        if (!GameManager.IsExists) return;
        Health.OnHitPlayer -= OnHit;
        Health.OnHitPartner -= OnHit;
    }

    protected override void Step()
    {
        if (Clock.Delta <= 0) return;
        if (_command != null && !Partner.AI.IsPending(_command)) OnCommandEnded(_command);
        switch (CurrentState)
        {
            case State.Inactive: StepInactive(); break;
            case State.CureCall: StepCall(); break;
            case State.CureGuide: StepGuide(); break;
        }
        var weights = new Vector2(_JoinHandPositionWeight, _JoinHandRotationWeight);
        _LeftHand.FadeWeights(weights);
        _RightHand.FadeWeights(weights);
        var isHealing = _healing != null;
        var isCalling = IsWounded && !isHealing && CurrentState is not (State.Inactive or State.Cured);
        _CallVoices.Step(Partner, IsWounded && !Partner.Fetters.IsMountedPartner, isCalling, isHealing, PlayerDistance);
    }

    void OnCommandEnded(PartnerCommand command)
    {
        if (command == _turn && command.IsSucceeded()) Push(_guide);
        else ResetState();
    }

    void StepInactive()
    {
        // Hands can still meet while she ends the pose.
        if (Partner.IsJoiningHand && !Partner.IsTaggedMotion(Partner.WaitJoinHandTagHash, acceptInTransition: true)) LetGo();
        if (_inactiveSeconds > 0) _inactiveSeconds -= Clock.Delta;
        else if (NeedsCure) Call();
    }

    void Call()
    {
        if (PlayerDistance <= CureGuideDist && Partner.AI.CanExecuteCommandNow(_guide, checkQueue: true)) OfferHands();
        else if (PlayerDistance <= CureCallDist && Partner.AI.CanExecuteCommandNow(_call, checkQueue: true)) Push(_call);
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
        Push(_guide);
    }

    bool TryTurn(bool withStand)
    {
        if (!_TurnCheck.NeedsTurn(Transform.Pose, Player.Instance.Transform.Position, out _turn.TurnAngle)) return false;
        _turn.WithStand = withStand;
        Push(_turn);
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
        // A step after the player's death would bring the health back, but not the player.
        if (_LeftHand.IsJoined && _RightHand.IsJoined && Health.IsAlive()) StepHealing();
        else if (_healing != null) OnHandRemoved();
        _hasCureStarted &= _LeftHand.IsJoined || _RightHand.IsJoined;
    }

    void StepHealing()
    {
        if (_healing == null) _healing = BeginHealing();
        else _healing.SecondsToNextStep -= Clock.Delta;
        if (_healing.SecondsToNextStep > 0) return;

        _hasCureStarted = true;
        _healing.SecondsToNextStep += _CureInterval;
        Health.Cure(_CureHP);
        if (_CureSEID != null)
            SoundManager.Instance.Play3D(_CureSEID, Pose.Lerp(_LeftHand.PlayerHand!.Pose, _RightHand.PlayerHand!.Pose, 0.5f));
        if (_healing.StepCount++ == 0)
            TrophyManager.Instance.UpdateTrophyProgress(new(TrophySettingSO.TrophyType.CureCount, Count: 1));
        if (!Health.IsFullHealth) return;
        Health.SetBoostedRegen(0, 0);
        Push(_cured);
    }

    Healing BeginHealing()
    {
        ShowHealing(true);
        Partner.PlayVoices(_curingVoice);
        return new Healing { SecondsToNextStep = _hasCureStarted ? _CureInterval : _initialWaitOverride ?? _InitialCureWaitTime };
    }

    void EndHealing()
    {
        if (_healing != null) ShowHealing(false);
        _healing = null;
    }

    void ShowHealing(bool isHealing)
    {
        _CuringEffect?.SetBool("EffectOn", isHealing);
        Player.Instance.DetachHPGauge(isHealing);
    }

    void OnHandRemoved()
    {
        EndHealing();
        if (IsWounded)
        {
            if (_hasCureStarted) Health.SetBoostedRegen(_BoostedRegenTime, _BoostedRegenPerSec);
            Partner.PlayVoices(_guide.VoicePlayListSO);
            return;
        }
        CancelJoinCureCommand();
        if (Health.IsHealthy && !Health.IsFullHealth) Partner.PlayVoices(_cured.VoicePlayListSO);
    }

    void OnHit(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hit)
    {
        LastHitTime = Clock.Now;
        if (_command == null) return;
        _inactiveSeconds = _InactiveTimeAfterDamage;
        CancelJoinCureCommand();
    }

    void LetGo()
    {
        _LeftHand.LetGo();
        _RightHand.LetGo();
        EndHealing();
    }

    void Push(PartnerCommand command)
    {
        // A hand that the player has taken during her call stays joined while she offers the other.
        if (command != _guide) LetGo();
        _command = command;
        Partner.AI.PushChain(command.Name, command);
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
