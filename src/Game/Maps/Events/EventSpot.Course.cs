using static Game.HandDevice;

namespace Game;

public sealed partial class EventSpot
{
    const float LongestSoundFade = 0.5f, SkippedSoundFade = 0.1f;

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
    Routine? _course;
    int _courses;
    bool _hasMap, _isStopping, _isClearTimePaused, _isViewCovered;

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
        // A map may leave it to its first event to show it.
        _isViewCovered |= _UseStartFade && !restart;
        Register();
        Log.Info($"イベント[{Name}]開始");
        SetActive(triggerActive: false, effectActive: true);
        if (Partner.IsExists) TakePartner(Partner.Instance);
        Play(Begin(restart), RoutineLife.WhileActive);
    }

    public void EndEvent(bool restart)
    {
        if (MayStop()) Play(End(restart), RoutineLife.WhileAlive);
    }

    public void SkipEvent()
    {
        if (MayStop()) Play(Skip(), RoutineLife.WhileAlive);
    }

    /// <summary>Lets the hands do only this until the event is over.</summary>
    public void SetPlayerActionMask(PlayerActions actionMask)
    {
        Functions functions = _ShowPlayerHand ? Functions.HandMesh : 0;
        foreach (var (action, allowed) in FunctionsOfActions)
            if (actionMask.HasFlag(action)) functions |= allowed;
        OverrideFunctions(functions);
    }

    /// <summary>A looping sound that goes on when the event is skipped.</summary>
    public void RegisterLoopSoundHandle(SoundManager.Handle handle) => _loopSoundHandles.Add(handle);

    /// <summary>A trigger that the event has set, and that a skip must not leave behind.</summary>
    public void RegisterAnimTrigger(Animator animator, string triggerName) => _animTriggers.Add((animator, triggerName));

    static bool IsPlayerAlive => GameManager.IsExists && GameManager.Instance.GameHealth.IsAlive();

    /// <summary>The next course of the event takes the place of the last. A callback on the way may have begun yet another one.</summary>
    void Play(IEnumerator<Wait> steps, RoutineLife life)
    {
        _course?.Stop();
        var number = ++_courses;
        var course = Routines.Start(steps, this, life);
        if (number == _courses) _course = course;
    }

    IEnumerator<Wait> Begin(bool restart)
    {
        yield return Wait.Steps(WaitForMap());
        if (Map.Current == null || !IsPlayerAlive) yield break;

        SetPlayerActionMask(_AllowPlayerActionMask);
        PauseClearTime(true);
        if (_UseStartFade && !restart)
        {
            SoundManager.Instance.StartFade(MathF.Min(_StartFadeOutTime, LongestSoundFade), eventFade: true);
            yield return CoverView(_StartFadeOutTime);
        }
        VRManager.Recenter();
        yield return Wait.Frame;
        if (Player.IsExists)
            Player.Instance.WarpTo(Transform.Position, Transform.Rotation, releaseSpirit: true);
        if (_isViewCovered)
        {
            if (_StartFadeInDelay > 0) yield return Wait.Seconds(_StartFadeInDelay);
            UncoverView(_StartFadeInTime);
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
            yield return CoverView(_EndFadeOutTime);
        }
        StopEvent();
        // Otherwise the scene is about to go, and the event with it.
        if (!IsPlayerAlive || GameManager.Instance.IsLoading) yield break;

        if (_isViewCovered) UncoverView(_EndFadeInTime);
        _OnEnd?.Invoke(restart);
        PauseClearTime(false);
        IsRunning = _isStopping = false;
        Log.Info($"イベント[{Name}]終了");
    }

    IEnumerator<Wait> Skip()
    {
        yield return Wait.Steps(WaitForMap());
        if (_UseSkipFade) yield return CoverView(_SkipFadeOutTime);
        StopEvent();
        ResetAnimTriggers();
        if (Partner.IsExists) InterruptPartner(Partner.Instance);
        IsRunning = false;
        SoundManager.Instance.StopByGroup(Const.SoundGroup.Voice, SkippedSoundFade);
        SoundManager.Instance.StopByGroup(Const.SoundGroup.SE, SkippedSoundFade, _loopSoundHandles);
        if (GameManager.IsExists) GameManager.Instance.SubtitleController.Clear();
        _OnSkip?.Invoke();
        // Begun anew in that call, the event has all the rest in its own hands.
        if (IsRunning) yield break;

        if (_UseSkipFade && _SkipFadeDuration > 0) yield return Wait.Seconds(_SkipFadeDuration);
        UncoverView(_UseSkipFade ? _SkipFadeInTime : 0);
        PauseClearTime(false);
        _isStopping = false;
        Log.Info($"イベント[{Name}]スキップした");
    }

    bool MayStop()
    {
        if (!IsRunning) Log.Warning("起動中のイベントがありません");
        else if (_isStopping) Log.Info("イベントは既に停止中");
        else return _isStopping = true;
        return false;
    }

    /// <summary>An event can be asked for, and even skipped, while its map is still being entered.</summary>
    IEnumerator<Wait> WaitForMap()
    {
        if (_hasMap || !GameManager.IsExists) yield break;
        while (GameManager.Instance.IsLoading || Map.Current is { CurrentState: not Map.State.Entered }) yield return Wait.Frame;
        _hasMap = true;
        Register();
        _loopSoundHandles.Clear();
        SoundManager.Instance.GetLoopSoundHandles(_loopSoundHandles);
        _animTriggers.Clear();
    }

    /// <summary>Only once for each start, since an event may forbid skipping from then on.</summary>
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
        if (Partner.IsExists) ReleasePartner(Partner.Instance);
        if (!Player.IsExists) return;
        Player.Instance.RevertPlayerFunctionMask(FunctionMaskOverrideType.EventSpot, playSE: false);
        if (_SetEndPlayerFunctions) Player.Instance.SetPlayerFunctionMask(_EndPlayerFunctions, playSE: true);
    }

    static void OverrideFunctions(Functions functions)
    {
        if (Player.IsExists) Player.Instance.OverridePlayerFunctionMask(FunctionMaskOverrideType.EventSpot, functions);
    }

    void PauseClearTime(bool pause)
    {
        if (pause == _isClearTimePaused) return;
        _isClearTimePaused = pause;
        Map.Current?.SetClearTimePause(pause);
    }

    Wait CoverView(float time)
    {
        _isViewCovered = true;
        return ScreenFade.Until(Color.Black, time);
    }

    void UncoverView(float time)
    {
        _isViewCovered = false;
        // The dark at the end of a life is not the event's.
        if (IsPlayerAlive) ScreenFade.Play(Color.Clear, time, 0);
        SoundManager.Instance.EndFade(MathF.Min(time, LongestSoundFade), eventFade: true);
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
