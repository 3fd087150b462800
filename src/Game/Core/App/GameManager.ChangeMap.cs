namespace Game;

public sealed partial class GameManager
{
    [Flags]
    public enum MapChangeOption
    {
        /// <summary>Shows the result of the map being left.</summary>
        Result = 1,

        /// <summary>Shows a result that was still pending when the player last quit.</summary>
        ResultFromContinue = 2,

        /// <summary>Keeps a pending result for a later map change.</summary>
        HoldResultToNext = 4,

        /// <summary>Shows a pending result, whichever map it belongs to.</summary>
        ResultFromPrevious = 8,

        /// <summary>Fades out with the partner link effect.</summary>
        UseLinkFade = 16,
    }

    public const MapChangeOption DefaultMapChangeOption = MapChangeOption.Result;

    const float MapChangeFadeOutTime = 1;
    const float MapChangeFadeInTime = 1;

    bool _isClearAreaProgressOnRetry, _isTimelineInited, _isFallingBack, _hasPlayerDied;
    Scene? _mapScene;
    uint _fadeLock;

    public bool IsLoading { get; private set; }

    /// <summary>
    /// Whether a map change or the player's death already ends the current map. The first one wins: until the next map nothing else can
    /// end this one, and the option menu stays closed.
    /// </summary>
    public bool IsMapEnding => IsLoading || _hasPlayerDied;

    /// <summary>Whether the current map change restarts a map.</summary>
    public bool IsRetry { get; private set; }
    public string NextMapID { get; private set; } = "";

    /// <summary>The current map and its table row; null while maps are being swapped.</summary>
    public Map? CurrentMap { get; private set; }
    public MapSO.Data? CurrentMapData { get; private set; }

    /// <summary>Starts a map change. Ignored during another one; after the player's death only the game-over map can follow.</summary>
    public void ChangeMap(string nextMapID, bool isRetry = false, MapChangeOption option = 0, bool clearAreaProgressOnRetry = false)
    {
        if (IsLoading || _hasPlayerDied && nextMapID != Const.GameOverMapID) return;
        IsLoading = true;
        _hasPlayerDied = false;
        IsRetry = isRetry;
        _isClearAreaProgressOnRetry = clearAreaProgressOnRetry;
        NextMapID = nextMapID;
        if (!isRetry && nextMapID != Const.GameOverMapID) RetryNotes.Clear();
        GameHealth.SetInvincibleMode(true);
        Run(CoChangeMap(option));
    }

    static UserData? Slot => SaveDataManager.Instance.GetCurrentUserData();

    // Keep the order of these steps: other systems run between them and rely on it.
    IEnumerator<Wait> CoChangeMap(MapChangeOption option)
    {
        var hasArrived = false;
        try
        {
            if (!ScreenFade.TryObtainExclusiveLockHandle(out _fadeLock)) Log.Error("フェード排他ロック取得失敗");
            if (CurrentMap != null)
            {
                var oldMapData = CurrentMapData;
                // The hands stay as they are until the picture is black.
                Player.InstanceOrNull?.SetPlayerFunctionMask(~HandDevice.DisableFunctionMaskOnEventMode);
                SoundManager.Instance.StopAllSounds(1);
                SoundManager.Instance.SetEnableNonUISounds(false);
                // Recorded at once, in case the player quits during the fade, and again for a secret point that is found meanwhile.
                RecordResult(CurrentMap);
                yield return Wait.Steps(FadeOut(CurrentMap, option.HasFlag(MapChangeOption.UseLinkFade)));
                RecordResult(CurrentMap);
                yield return Wait.Steps(CurrentMap.ExitMapAsync());
                ShowLoadingScreen();
                MoveToSafePoint();
                CurrentMap.Object.SetActive(false);
                yield return Wait.Steps(ShowPendingResult(oldMapData, option));
            }
            Player.InstanceOrNull?.SetDefaultHandType(Player.HandType.None);
            yield return Wait.Steps(UnloadMap());
            yield return Wait.Steps(LoadMap());
            if (CurrentMap == null) yield break;

            SoundManager.Instance.SetEnableNonUISounds(true);
            SoundManager.Instance.StartFade(0);
            yield return Wait.Steps(PrewarmShaderVariants(CurrentMap));
            yield return Wait.Steps(InitTimelines(CurrentMap));
            yield return Wait.Steps(CurrentMap.EnterMapAsync(NextMapID, CurrentMapData!, TakeAreaProgress(CurrentMapData!)));
            _LoadingScreen.SetActive(false);
            if (CurrentMap.AllowFadeInOnEnterMap) yield return Wait.Steps(FadeIn(CurrentMap));
            hasArrived = true;
        }
        finally
        {
            // This block also runs at shutdown, when there is nothing left to restore.
            if (IsActiveAndEnabled) EndChange(hasArrived);
        }
    }

    void ShowLoadingScreen()
    {
        _LoadingScreen.SetActive(true);
        _LoadingScreen.GetInChildren<TextController>()?.ChangeLanguage();
    }

    IEnumerator<Wait> FadeOut(Map map, bool useLinkFade)
    {
        if (useLinkFade && Player.InstanceOrNull is { } player)
        {
            var isCovered = false;
            player.LinkFade(fadeIn: false, map.LinkEffectType, autoOff: true, () =>
            {
                ScreenFade.Play(Color.Black, 0, _fadeLock);
                isCovered = true;
            });
            while (!isCovered) yield return Wait.Frame;
        }
        else
        {
            yield return ScreenFade.Until(Color.Black, MapChangeFadeOutTime, _fadeLock);
        }
        yield return Wait.Frame;
    }

    IEnumerator<Wait> FadeIn(Map map)
    {
        if (map._FadeInDelayTime > 0) yield return Wait.Seconds(map._FadeInDelayTime);
        var useLinkFade = map._UseLinkFadeIn;
        ScreenFade.Play(Color.Clear, useLinkFade ? 0 : MapChangeFadeInTime, _fadeLock);
        if (useLinkFade) Player.Instance.LinkFade(fadeIn: true, map.LinkEffectType, autoOff: true, null);
    }

    /// <summary>Also unloads a scene that was loaded but never became the current map.</summary>
    IEnumerator<Wait> UnloadMap()
    {
        CurrentMap = null;
        CurrentMapData = null;
        if (_mapScene == null) yield break;
        var operation = SceneController.Instance.UnloadSceneAsync(_mapScene);
        _mapScene = null;
        yield return Wait.Done(operation);
        yield return Wait.Frame;
    }

    IEnumerator<Wait> LoadMap()
    {
        MoveToSafePoint();
        if (MapManager.GetMapDataByID(NextMapID) is not { } mapData) yield break;

        var operation = SceneController.Instance.AddSceneAsync(mapData.MapSceneName);
        yield return Wait.Done(operation);
        SoundManager.Instance.EndDucking();
        SoundManager.Instance.EndFade(0, eventFade: true);
        CurrentMapData = mapData;
        _mapScene = operation.Scene;
        SceneController.Instance.SetActiveScene(_mapScene);
        MapLoadTime.Value = Clock.Now;
        yield return Wait.Frame;

        CurrentMap = SceneController.Instance.FindComponent<Map>(_mapScene);
        if (!_mapScene.IsLoaded) Log.Error($"読み込んだシーン[{mapData.MapSceneName}]が壊れている可能性があります");
        else if (CurrentMap == null) Log.Error($"読み込んだマップ[{mapData.MapSceneName}]にMapコンポーネントがありません");
    }

    /// <summary>Prepares all that the map can show with the current graphics settings.</summary>
    internal static IEnumerator<Wait> PrewarmShaderVariants(Map map)
    {
        if (map.ShaderVariantPrewarmCamera is not { } camera) yield break;
        var start = Clock.RealNow;
        var isDone = false;
        camera.PrewarmShaderVariants(() => isDone = true);
        while (!isDone) yield return Wait.Frame;
        Log.Info($"Prewarm Shader Variant完了 ({MsSince(start)}ms)");
    }

    IEnumerator<Wait> InitTimelines(Map map)
    {
        var start = Clock.RealNow;
        if (!_isTimelineInited && _TimelineInitializer != null) yield return Wait.Steps(_TimelineInitializer.InitTimelines());
        _isTimelineInited = true;
        if (map.TimelineInitializer is { } initializer) yield return Wait.Steps(initializer.InitTimelines());
        Log.Info($"Timeline初期化完了 ({MsSince(start)}ms)");
    }

    static int MsSince(float start) => (int)((Clock.RealNow - start) * 1000);

    /// <summary>
    /// Returns the saved area progress for the new map, and discards progress that belongs to another map. Without progress, the slot's
    /// difficulty applies again.
    /// </summary>
    static UserData.AreaProgressRecord? TakeAreaProgress(MapSO.Data mapData)
    {
        if (Slot is not { } slot || !mapData.IsIngameMap()) return null;
        if (slot.AreaProgress?.MapID != mapData.StartMapId) slot.AreaProgress = null;
        // Whoever tried Shield in a run that was given up begins the next one afresh.
        if (slot.AreaProgress == null) slot.CurrentMapDifficulty = slot.DefaultDifficulty;
        return slot.AreaProgress;
    }

    /// <summary>
    /// Releases the fade lock and restores sound. A failed change falls back to the title map;
    /// if that fails too, the fade is cleared so that the screen does not stay black.
    /// </summary>
    void EndChange(bool hasArrived)
    {
        var fallsBack = !hasArrived && !_isFallingBack;
        _isFallingBack = fallsBack;
        if (!hasArrived)
        {
            _MapResultRoom.Object.SetActive(false);
            _LoadingScreen.SetActive(fallsBack);
            ScreenFade.Play(fallsBack ? Color.Black : Color.Clear, 0, _fadeLock);
        }
        else if (NextMapID == Const.ClearMapID) Player.InstanceOrNull?.RequestRecenter();

        ScreenFade.ReleaseExclusiveLockHandle(_fadeLock);
        SoundManager.Instance.SetEnableNonUISounds(true);
        SoundManager.Instance.EndFade(0);
        IsLoading = false;
        Log.Info("----- マップチェンジ完了 ----- ");
        if (!fallsBack) return;

        CurrentMap = null;
        ChangeMap(Const.MainMapID, option: DefaultMapChangeOption);
    }
}
