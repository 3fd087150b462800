using static Game.HandDevice;

namespace Game;

public sealed partial class EventSpot
{
    const float MaxSoundFadeSeconds = 0.5f;
    const float SkipSoundFadeSeconds = 0.1f;

    static readonly (PlayerActions Action, Functions Functions)[] FunctionsOfActions =
    [
        (PlayerActions.Turn, Functions.Turn),
        (PlayerActions.Spirit, Functions.Spirit),
        (PlayerActions.Magnet, Functions.Magnet),
        (PlayerActions.HoldHand, Functions.HoldHand),
        (PlayerActions.HoldDevice, Functions.HoldDevice | Functions.ClosedHand),
        (PlayerActions.Move, Functions.Move),
    ];

    readonly List<SoundManager.Handle> _loopSoundHandles = [];
    readonly List<(Animator Animator, string Trigger)> _animTriggers = [];
    Routine? _routine;
    int _routineCount;
    bool _hasMap, _isStopping, _isClearTimePaused, _ownsScreenFade;

    public void StartEvent(bool restart)
    {
        if (!IsEnabled || !Object.Active) return;
        if (IsRunning)
        {
            Log.Warning($"イベントの二重起動は出来ません: {Object}");
            return;
        }
        IsRunning = IsStarted = true;
        _hasMap = _isStopping = false;
        // A map can start black and leave the fade-in to its first event.
        _ownsScreenFade |= _UseStartFade && !restart;
        Register();
        Log.Info($"イベント[{Name}]開始");
        SetActive(triggerActive: false, effectActive: true);
        TakePartner(Partner.Instance);
        ReplaceRoutine(Begin(restart), RoutineLife.WhileActive);
    }

    public void EndEvent(bool restart)
    {
        if (TryBeginStopping()) ReplaceRoutine(End(restart), RoutineLife.WhileAlive);
    }

    public void SkipEvent()
    {
        if (TryBeginStopping()) ReplaceRoutine(Skip(), RoutineLife.WhileAlive);
    }

    /// <summary>Restricts the hands to these actions until the event ends.</summary>
    public void SetPlayerActionMask(PlayerActions actionMask)
    {
        Functions functions = _ShowPlayerHand ? Functions.HandMesh : 0;
        foreach (var (action, allowed) in FunctionsOfActions)
            if (actionMask.HasFlag(action)) functions |= allowed;
        OverrideFunctions(functions);
    }

    /// <summary>Registers a looping sound that keeps playing when the event is skipped.</summary>
    public void RegisterLoopSoundHandle(SoundManager.Handle handle) => _loopSoundHandles.Add(handle);

    /// <summary>Registers an animator trigger set by the event, to be reset on a skip.</summary>
    public void RegisterAnimTrigger(Animator animator, string triggerName) => _animTriggers.Add((animator, triggerName));

    static bool IsPlayerAlive => GameManager.Instance.GameHealth.IsAlive();

    /// <summary>
    /// Replaces the running begin, end or skip routine. The routine's first step can re-enter this method through a callback; the counter
    /// keeps the newest routine.
    /// </summary>
    void ReplaceRoutine(IEnumerator<Wait> steps, RoutineLife life)
    {
        _routine?.Stop();
        var number = ++_routineCount;
        var routine = Routines.Start(steps, this, life);
        if (number == _routineCount) _routine = routine;
    }

    IEnumerator<Wait> Begin(bool restart)
    {
        yield return Wait.Steps(WaitForMap());
        if (Map.Current == null || !IsPlayerAlive) yield break;

        SetPlayerActionMask(_AllowPlayerActionMask);
        PauseClearTime(true);
        if (_UseStartFade && !restart)
        {
            SoundManager.Instance.StartFade(MathF.Min(_StartFadeOutTime, MaxSoundFadeSeconds), eventFade: true);
            yield return FadeToBlack(_StartFadeOutTime);
        }
        VRManager.Recenter();
        yield return Wait.Frame;
        Player.Instance.WarpTo(Transform.Position, Transform.Rotation, releaseSpirit: true);
        if (_ownsScreenFade)
        {
            if (_StartFadeInDelay > 0) yield return Wait.Seconds(_StartFadeInDelay);
            FadeToClear(_StartFadeInTime);
        }
        _EventFSM.Object.SetActive(true);
        _OnStart?.Invoke();
    }

    IEnumerator<Wait> End(bool restart)
    {
        yield return Wait.Steps(WaitForMap());
        if (_UseEndFade && !restart)
        {
            OverrideFunctions(0);
            yield return FadeToBlack(_EndFadeOutTime);
        }
        StopEvent();
        // After a death or during a map change the scene is about to unload, so there is nothing to restore.
        if (!IsPlayerAlive || GameManager.Instance.IsLoading) yield break;

        if (_ownsScreenFade) FadeToClear(_EndFadeInTime);
        _OnEnd?.Invoke(restart);
        PauseClearTime(false);
        IsRunning = _isStopping = false;
        Log.Info($"イベント[{Name}]終了");
    }

    IEnumerator<Wait> Skip()
    {
        yield return Wait.Steps(WaitForMap());
        if (_UseSkipFade) yield return FadeToBlack(_SkipFadeOutTime);
        StopEvent();
        ResetAnimTriggers();
        InterruptPartner(Partner.Instance);
        IsRunning = false;
        SoundManager.Instance.StopByGroup(Const.SoundGroup.Voice, SkipSoundFadeSeconds);
        SoundManager.Instance.StopByGroup(Const.SoundGroup.SE, SkipSoundFadeSeconds, _loopSoundHandles);
        GameManager.Instance.SubtitleController.Clear();
        _OnSkip?.Invoke();
        // If the callback restarted the event, the new run takes over the fade and the clear timer.
        if (IsRunning) yield break;

        if (_UseSkipFade && _SkipFadeDuration > 0) yield return Wait.Seconds(_SkipFadeDuration);
        // Without a skip fade, only an interrupted start fade is this event's to clear.
        if (_ownsScreenFade) FadeToClear(_UseSkipFade ? _SkipFadeInTime : 0);
        else SoundManager.Instance.EndFade(0, eventFade: true);
        PauseClearTime(false);
        _isStopping = false;
        Log.Info($"イベント[{Name}]スキップした");
    }

    bool TryBeginStopping()
    {
        if (!IsRunning) Log.Warning("起動中のイベントがありません");
        else if (_isStopping) Log.Info("イベントは既に停止中");
        else return _isStopping = true;
        return false;
    }

    /// <summary>An event can be started, and even skipped, while its map is still loading.</summary>
    IEnumerator<Wait> WaitForMap()
    {
        if (_hasMap) yield break;
        while (GameManager.Instance.IsLoading || Map.Current is { CurrentState: not Map.State.Entered }) yield return Wait.Frame;
        _hasMap = true;
        Register();
        _loopSoundHandles.Clear();
        SoundManager.Instance.GetLoopSoundHandles(_loopSoundHandles);
        _animTriggers.Clear();
    }

    /// <summary>Registers only once per start: registering re-enables skipping, which the event may have disabled.</summary>
    void Register()
    {
        if (Map.Current?.EventSpotManager is { } spots && spots.ActiveEventSpot != this) spots.RegisterActiveEventSpot(this);
    }

    void StopEvent()
    {
        _EventFSM.Object.SetActive(false);
        SetActive(false);
        Map.Current?.EventSpotManager?.UnregisterActiveEventSpot(this);
        Log.Info($"イベント[{Name}]停止");
        ReleasePartner(Partner.Instance);
        Player.Instance.RevertPlayerFunctionMask(FunctionMaskOverrideType.EventSpot);
        if (_SetEndPlayerFunctions) Player.Instance.SetPlayerFunctionMask(_EndPlayerFunctions);
    }

    static void OverrideFunctions(Functions functions) =>
        Player.Instance.OverridePlayerFunctionMask(FunctionMaskOverrideType.EventSpot, functions);

    void PauseClearTime(bool pause)
    {
        if (pause == _isClearTimePaused) return;
        _isClearTimePaused = pause;
        Map.Current?.SetClearTimePause(pause);
    }

    Wait FadeToBlack(float time)
    {
        _ownsScreenFade = true;
        return ScreenFade.Until(Color.Black, time);
    }

    void FadeToClear(float time)
    {
        _ownsScreenFade = false;
        // Leave the death fade alone.
        if (IsPlayerAlive) ScreenFade.Play(Color.Clear, time, 0);
        SoundManager.Instance.EndFade(MathF.Min(time, MaxSoundFadeSeconds), eventFade: true);
    }

    void ResetAnimTriggers()
    {
        foreach (var (animator, trigger) in _animTriggers)
        {
            if (animator.Alive()?.GetBool(trigger) != true) continue;
            animator.ResetTrigger(trigger);
            Log.Info($"イベント用トリガー[{trigger}]が残っていたのでクリアしました");
        }
        _animTriggers.Clear();
    }
}
