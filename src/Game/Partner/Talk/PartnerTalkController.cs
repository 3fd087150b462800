namespace Game;

/// <summary>
/// Plays the partner's talks: rows of the voice-action table, line by line, with a look target, a gesture and a turn for each line.
/// A talk runs in the background of her commands, and is reduced to looking, or ended, when a more urgent command comes up.
/// </summary>
public sealed class PartnerTalkController : Component
{
    /// <summary>What a talk may do besides speaking.</summary>
    [Flags]
    public enum Functions { Motion = 1, LookAt = 2, Turn = 4 }

    public enum CheckContinueResult { Continue, NotPlayMotion, AbortAll }

    public static class AbortReason
    {
        public const string Damage = "Damage";
        public const string Threat = "Threat";
        public const string Others = "Others";
        public const string NewTalk = "NewTalk";
    }

    public const Functions DefaultFunctionMask = (Functions)(-1);

    const string LookAtID = "Talk";
    const float TurnGoalRadius = 0.5f;

    static readonly NameHash VoiceActionCancel = "VoAction_Cancel";

    public MoveTargetCondition _TurnSpeed = MoveTargetCondition.Normal;

    /// <summary>Finds the centre of the object that a talk is about, which she looks at. Returns null if it is far away.</summary>
    public Func<string, Transform?>? _FindSubject;

    /// <summary>She turns to a look target that is at least this many degrees off her forward axis.</summary>
    public float _TurnToPlayerAngleDiff = 60;

    /// <summary>Seconds for which the gesture, and after it the look, outlast a talk whose last line waited for a turn.</summary>
    public float _MotionContinueTime = 2, _LookAtContinueTime = 1;

    readonly Dictionary<string, Transform> _lookTargets = [];
    readonly Dictionary<string, float> _startTimes = [];
    readonly Holds _talkHolds = new(), _bodyHolds = new();
    readonly LocomotionAgent.NavigationRequest _turnRequest = new();
    Talk? _talk;
    Routine? _lingeringLook;
    string? _heldMotion;
    LookAtSystem.Handle? _lookAtHandle;
    LookAtSystem.LayerName _lookLayer;
    bool _isTurning, _enableActionContinueTime = true, _isEnabled = true;
    Functions _lockedFunctions;

    /// <summary>One performance of a row. Its routine compares it with the current one, since any callback may replace the talk.</summary>
    sealed class Talk(VoiceActionSO.Data data, int priority)
    {
        public readonly VoiceActionSO.Data Data = data;
        public readonly int Priority = priority;
        public Action<bool>? OnEnd;
        public Routine? Routine;
        public VoiceActionSO.Setting? Setting;
        public SoundManager.Handle? Voice;
        public bool IsLinePlaying;
    }

    public bool EnableTalk => _isEnabled && !_talkHolds.Any;
    public Functions CurrentFunctionMask { get; private set; }

    /// <summary>Functions that <see cref="SetFunctionMask"/> leaves unchanged.</summary>
    public Functions LockedFunctions => _bodyHolds.Any ? _lockedFunctions | ~Functions.LookAt : _lockedFunctions;

    /// <summary>The line that the latest talk has reached; an interrupted talk resumes there.</summary>
    public int LastVoiceIndex { get; private set; }

    public VoiceActionSO.Setting? CurrentVoiceActionSetting => _talk?.Setting;
    public Transform? LookTarget { get; private set; }

    /// <summary>Whether a talk may run as a command, which needs her whole body.</summary>
    public bool CanActionCommand => (LockedFunctions & (Functions.Motion | Functions.Turn)) == 0;

    Partner Partner => field ??= Get<Partner>()!;
    bool IsNavigating => Partner.LocoAgent.CurrentNavigationState != LocomotionAgent.NavigationState.Stop;
    bool IsTurnRunning => _turnRequest.TurnTarget != null && IsNavigating && Partner.LocoAgent.IsCurrentRequest(_turnRequest);

    public bool IsTalking() => _talk != null;
    public bool IsTalking(VoiceActionSO.Data data) => _talk?.Data.Id == data.Id;

    /// <summary>When she last began this talk, or negative infinity.</summary>
    public float LastStartOf(string talkId) => _startTimes.GetValueOrDefault(talkId, float.NegativeInfinity);

    public bool CanPlayTalk(VoiceActionSO.Data data) => _talk == null || data.AllowInterrupt && data.Priority >= _talk.Data.Priority;
    public static bool IsReplayByDamage(bool canReplay, string? abortReason) => canReplay && abortReason == AbortReason.Damage;

    /// <summary>Returns false if talking is disabled or the running talk may not be interrupted.</summary>
    /// <param name="priority">Commands of this priority or higher reduce or end the talk.</param>
    public bool StartTalk(VoiceActionSO.Data talkData, Action<bool>? callbackOnEnd, bool lookHighPriority, Functions initialMask,
        int voiceIndex, int priority)
    {
        if (!EnableTalk || !CanPlayTalk(talkData) || !Object.Active) return false;

        var interrupted = Stop(AbortReason.NewTalk, stopVoice: true);
        var talk = _talk = new Talk(talkData, priority) { OnEnd = callbackOnEnd };
        _startTimes[talkData.Id] = Clock.Now;
        // The interrupted talk's requester is told once the new talk has its place, so it cannot slip another one in between.
        interrupted?.OnEnd?.Invoke(interrupted.Data.DiscardInterrupted);
        if (_talk != talk) return true;

        SetFunctionMask(initialMask, invokeAction: false);
        _lookLayer = lookHighPriority ? LookAtSystem.LayerName.MoreInterest : LookAtSystem.LayerName.Talk;
        talk.Routine = Run(CoTalk(talk, voiceIndex));
        return true;
    }

    /// <summary>Ends the running talk and reports it as succeeded.</summary>
    public void EndTalk(string reason, bool forceStopVoice) => Stop(reason, forceStopVoice)?.OnEnd?.Invoke(true);

    /// <summary>Ends the running talk, and allows no other until the hold is disposed.</summary>
    public IDisposable Hold(object owner)
    {
        var hold = _talkHolds.Add(owner);
        EndTalk("Disable", forceStopVoice: true);
        return hold;
    }

    /// <summary>Leaves talks only her gaze until the hold is disposed.</summary>
    public IDisposable HoldBody(object owner)
    {
        SetFunctionMask(CurrentFunctionMask & Functions.LookAt, invokeAction: false);
        return _bodyHolds.Add(owner);
    }

    public void SetEnable(bool enable, bool forceEndTalk, string reason)
    {
        if (enable == _isEnabled) return;
        _isEnabled = enable;
        if (!enable) EndTalk(reason, forceEndTalk);
    }

    public void ExitMap()
    {
        SetEnable(false, forceEndTalk: true, "ExitMap Disable");
        ClearLookTargetList();
        SetFunctionLock(0);
        _talkHolds.ReleaseAll();
        _bodyHolds.ReleaseAll();
    }

    public void AddEndCallBack(Action<bool> callback) => _talk?.OnEnd += callback;
    public void RemoveEndCallBack(Action<bool> callback) => _talk?.OnEnd -= callback;

    /// <summary>Registers an object that lines can name as their look target.</summary>
    public void AddLookTargetList(string id, Transform target)
    {
        if (!_lookTargets.TryAdd(id, target)) Log.Warning($"ObjectIDが重複しています。 ID = {id}, Target = {target.Object.Name}");
    }

    public void ClearLookTargetList() => _lookTargets.Clear();

    /// <summary>Functions missing from the mask stop at once, even locked ones whose bit stays set.</summary>
    public void SetFunctionMask(Functions mask, bool invokeAction)
    {
        CurrentFunctionMask = mask & ~LockedFunctions | CurrentFunctionMask & LockedFunctions;
        if ((mask & Functions.Motion) == 0) ReleaseMotion();
        if ((mask & Functions.LookAt) == 0) ResetLookAt();
        if ((mask & Functions.Turn) == 0) StopTurn(stopImmediately: true);
        if (invokeAction) InvokeSettingAction(CurrentVoiceActionSetting);
    }

    public void SetFunctionLock(Functions functions) => _lockedFunctions = functions;

    /// <summary>While she operates a gimmick, talks may move only her gaze.</summary>
    public void SetEnableGimmickControlSettings(bool enabled)
    {
        if (enabled) SetFunctionMask(CurrentFunctionMask & Functions.LookAt, invokeAction: false);
        SetFunctionLock(enabled ? ~Functions.LookAt : 0);
        _enableActionContinueTime = !enabled;
    }

    /// <summary>Applies a line's look target, turn and gesture. After a turn, the gesture starts when the turn stops.</summary>
    public void InvokeSettingAction(VoiceActionSO.Setting? setting)
    {
        if (setting == null) return;
        if (Has(Functions.LookAt)) LookAt(FindLookTarget(setting));
        if (Has(Functions.Turn) && LookTarget.Alive() is { } target && CheckTurnToTarget(target)) StartTurn(target, setting);
        else if (Has(Functions.Motion)) ApplyMotion(setting.AnimTrigger);
    }

    /// <summary>Cuts the gesture short instead of letting it play out.</summary>
    public void CancelMotion()
    {
        if (string.IsNullOrEmpty(_heldMotion)) return;
        Partner.Animator.SetBool(VoiceActionCancel, true);
        CurrentFunctionMask &= ~Functions.Motion;
    }

    public void ResetLookAt()
    {
        if (_lookAtHandle != null) Partner.LookAtSystem.ResetLayer(_lookAtHandle);
        _lookAtHandle = null;
        LookTarget = null;
        _lingeringLook?.Stop();
        _lingeringLook = null;
    }

    public void StopTurn(bool stopImmediately)
    {
        if (IsTurnRunning) Partner.LocoAgent.StopNavigation(stopImmediately);
    }

    /// <summary>Decides what the most urgent command leaves of a talk with the given priority.</summary>
    public CheckContinueResult CheckContinueTalk(int priority, out string? reason, VoiceActionSO.Data? talkData)
    {
        reason = null;
        if (Partner.AI.GetTopPriorityChain() is not { FirstCommand: { } command and not PartnerCommandTalk } chain
            || chain.Priority < priority) return CheckContinueResult.Continue;
        if (command.ContinueTalk) return CheckContinueResult.NotPlayMotion;

        if (command is not PartnerCommandThreat)
            reason = chain.Name == Partner.DamageCommandChainName ? AbortReason.Damage : AbortReason.Others;
        else if (Partner.ThreatController.TopThreatObject is { NotCancelTalkAction: false } && talkData?.KeepTalkByThreatAction != true)
            reason = AbortReason.Threat;
        return reason == null ? CheckContinueResult.Continue : CheckContinueResult.AbortAll;
    }

    /// <summary>Reduces the talk to looking where a command needs her body. Returns false if the talk must end.</summary>
    public bool UpdateTalkFunctions(int priority, out string? reason)
    {
        var result = CheckContinueTalk(priority, out reason, _talk?.Data);
        if (result == CheckContinueResult.NotPlayMotion && CurrentFunctionMask != Functions.LookAt)
            SetFunctionMask(Functions.LookAt, invokeAction: false);
        return result != CheckContinueResult.AbortAll;
    }

    IEnumerator<Wait> CoTalk(Talk talk, int voiceIndex)
    {
        var settings = talk.Data.GetSettings();
        LastVoiceIndex = voiceIndex >= 0 && voiceIndex < settings.Count ? voiceIndex : 0;
        for (var i = LastVoiceIndex; i < settings.Count; i++)
        {
            var setting = talk.Setting = settings[i];
            _isTurning = false;
            InvokeSettingAction(setting);
            if (setting.VoiceDelayTime > 0) yield return Wait.Seconds(setting.VoiceDelayTime);
            // A short line would be over before she has turned to what it is about.
            while ((setting.PlayAfterTurned || talk.Data.Subject != null) && _isTurning && IsTurnRunning) yield return Wait.Frame;

            if (!PlayLine(talk, setting))
            {
                yield return Wait.Frame;
                continue;
            }
            if (_talk != talk) yield break;
            LastVoiceIndex = i;
            while (talk.IsLinePlaying)
            {
                if (!UpdateTalkFunctions(talk.Priority, out var reason))
                {
                    Abort(talk.Data, reason);
                    yield break;
                }
                yield return Wait.Frame;
            }
        }

        var hasTurned = talk.Setting is { PlayAfterTurned: true };
        if (hasTurned && _enableActionContinueTime && _MotionContinueTime > 0 && CurrentFunctionMask != 0)
            yield return Wait.Seconds(_MotionContinueTime);
        Complete(talk, keepLooking: hasTurned && Has(Functions.LookAt) && LookTarget != null);
    }

    bool PlayLine(Talk talk, VoiceActionSO.Setting setting)
    {
        if (new GroupId(setting.VoiceId).Get() is not { } id) return false;
        var voice = Partner.VocalizationController;
        talk.IsLinePlaying = true;
        if (!voice.PlayVoice(id, talk.Data.Text, onFinished: () => talk.IsLinePlaying = false))
        {
            talk.IsLinePlaying = false;
            return false;
        }
        talk.Voice = voice.SoundAgent?.Handle;
        return true;
    }

    void Complete(Talk talk, bool keepLooking)
    {
        _talk = null;
        SetFunctionMask(keepLooking ? Functions.LookAt : 0, invokeAction: false);
        if (keepLooking) _lingeringLook = Timers.After(this, _LookAtContinueTime, ResetLookAt);
        talk.OnEnd?.Invoke(true);
    }

    /// <summary>A talk reported as failed is resumed by its requester; one reported as succeeded is lost.</summary>
    void Abort(VoiceActionSO.Data data, string? reason) =>
        Stop(reason, stopVoice: true)?.OnEnd?.Invoke(data.DiscardInterrupted && !IsReplayByDamage(data.ReplayByDamage, reason));

    /// <summary>Stops the running talk and returns it. The caller reports its end last, because the report may start the next.</summary>
    Talk? Stop(string? reason, bool stopVoice)
    {
        var talk = _talk;
        _talk = null;
        talk?.Routine?.Stop();
        if (stopVoice && talk is { IsLinePlaying: true }) Partner.VocalizationController.StopVoice(0, talk.Voice);
        if (Has(Functions.Motion) && reason == AbortReason.Damage) CancelMotion();
        SetFunctionMask(0, invokeAction: false);
        return talk;
    }

    bool Has(Functions function) => (CurrentFunctionMask & function) != 0;

    Transform? FindLookTarget(VoiceActionSO.Setting setting)
    {
        if (setting.LookAtTargetType == VoiceActionSO.LookAtTargetType.None) return null;
        if (setting.LookAtTargetType == VoiceActionSO.LookAtTargetType.Player)
        {
            var subject = _talk?.Data.Subject is { } name ? _FindSubject?.Invoke(name) : null;
            return subject ?? ReferenceResolver.GetLookTransform(ReferenceResolver.Type.Player);
        }
        if (!_lookTargets.TryGetValue(setting.ObjectId ?? "", out var target))
            Log.Warning("設定したObjectIDが存在しません。LookTargetListかVoiceActionのCSVからIDを確認してください。");
        return target.Alive();
    }

    void LookAt(Transform? target)
    {
        if (_lookAtHandle != null && target == LookTarget) return;
        LookTarget = target;
        _lookAtHandle = Partner.LookAtSystem.SetLookAt(LookAtID, target, _lookLayer);
    }

    bool CheckTurnToTarget(Transform target) =>
        !IsNavigating && Maths.Angle((target.Position - Transform.Position).Flat(), Transform.Forward) >= _TurnToPlayerAngleDiff;

    void StartTurn(Transform target, VoiceActionSO.Setting setting)
    {
        ReleaseMotion();
        _turnRequest.Name = $"Talk = {setting.VoiceId}";
        _turnRequest.GoalPosition = Transform.Position;
        _turnRequest.GoalRadius = TurnGoalRadius;
        _turnRequest.TurnTarget = target;
        _turnRequest.LookAtPos = target.Position;
        _turnRequest.MoveSetting = Partner.MoveSettingMatrix.GetMoveSetting((int)Partner.MoveCondition, (int)_TurnSpeed);
        _turnRequest.OnNavigationStop = OnTurnStopped;
        Partner.LocoAgent.StartNavigation(_turnRequest);
        _isTurning = true;
    }

    /// <summary>Gestures for the line that is current now, which is a later one if the turn outlasted its own.</summary>
    void OnTurnStopped()
    {
        if (Has(Functions.Motion) && CurrentVoiceActionSetting is { } setting) ApplyMotion(setting.AnimTrigger);
        _isTurning = false;
    }

    void ApplyMotion(string? motion)
    {
        if (motion == _heldMotion) return;
        Partner.Animator.SetBool(VoiceActionCancel, false);
        ReleaseMotion();
        if (!string.IsNullOrEmpty(motion)) Partner.Animator.SetBool(motion, true);
        _heldMotion = motion;
    }

    void ReleaseMotion()
    {
        if (!string.IsNullOrEmpty(_heldMotion)) Partner.Animator.SetBool(_heldMotion, false);
        _heldMotion = null;
    }
}
