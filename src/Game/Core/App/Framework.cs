/*
 * Counts pause requests by type and in total, and keeps scenes waiting until the platform and the
 * VR manager are ready. SetPause turns the first request and the last release into a Switch, which
 * sets the clock scale and then tells the listeners. Start runs StartUp, which sets the flag
 * behind IsInitialized; SceneBase polls that flag before it calls OnStart.
 */
namespace Game;

/// <summary>The persistent root object: initialises the application and counts pause requests.</summary>
public sealed class Framework : SingletonMonoBehaviour<Framework>
{
    public enum PauseType { General = 1, Option = 2, ControllerStatus = 3, Debug = 4, SetupHMD = 5, VRInputFocus = 100 }

    readonly Dictionary<PauseType, int> _pauseCounts = [];
    Action<bool>? _onPause;
    bool _appInitialized, _frameworkInitialized;

    /// <summary>Outstanding pause requests of all types.</summary>
    public int PauseStackCount { get; private set; }

    public bool IsInitialized() => _frameworkInitialized;

    public bool IsPause() => PauseStackCount > 0;
    public bool IsPause(PauseType pauseType) => _pauseCounts.GetValueOrDefault(pauseType) > 0;

    public void ListenPauseCallback(Action<bool> handler) => _onPause += handler;
    public void RemovePauseCallback(Action<bool> handler) => _onPause -= handler;

    /// <summary>Adds or releases a pause request. The first request stops game time and the last release resumes it.</summary>
    public void SetPause(bool isPause, PauseType pauseType)
    {
        var count = _pauseCounts.GetValueOrDefault(pauseType);
        if (isPause)
        {
            PauseStackCount++;
            // General may nest without a warning. A second request of another type is still
            // counted, so that type then needs two releases.
            if (pauseType != PauseType.General && count > 0) Log.Warning($"多重ポーズが要求されている: {pauseType} = {count}");
            _pauseCounts[pauseType] = count + 1;
            // If the clock already stands still, it is left alone and the listeners are not
            // called.
            if (PauseStackCount == 1 && Clock.Scale > 0) Switch(paused: true);
            return;
        }
        if (PauseStackCount > 0) PauseStackCount--;
        if (count > 0) _pauseCounts[pauseType] = count - 1;
        else Log.Warning($"未設定ポーズの解除が要求されている: {pauseType}");
        if (PauseStackCount == 0 && Clock.Scale <= 0) Switch(paused: false);
    }

    protected override void Wake()
    {
        if (CheckInstance()) Scenes.KeepAcrossLoads(Object);
    }

    protected override void Start() => Run(StartUp());

    /// <summary>
    /// If initialisation throws before its callback has run, _appInitialized stays false and the
    /// loop keeps waiting while the requested quit takes effect.
    /// </summary>
    IEnumerator<Wait> StartUp()
    {
        InitializeApp();
        while (!_appInitialized || !VRManager.Instance.IsInitialized) yield return Wait.Frame;
        _frameworkInitialized = true;
    }

    void InitializeApp()
    {
        try
        {
            PlatformService.Initialize(() => _appInitialized = true);
        }
        catch (Exception error)
        {
            Log.Error($"{PlatformUtils.GetCurrentPlatform()}: application initialisation failed.");
            Log.Error(error);
            Loop.RequestQuit();
        }
    }

    void Switch(bool paused)
    {
        // Resuming sets the scale to 1, not to its value before the pause.
        Clock.Scale = paused ? 0 : 1;
        _onPause?.Invoke(paused);
    }
}
