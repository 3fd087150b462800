/*
 * Opens, switches and closes the option panel, and carries the edits made in its windows into the
 * saved data. Both Open overloads end in OpenPanel, which loads the windows through
 * OptionModeChange and starts the opening animation. Tab clicks and the buttons that leave go
 * through AfterDiscardConfirm, which may ask about graphics changes first. ClosePanel applies the
 * edits, calls the opener back and animates the panel shut; OnDisable then releases the pause.
 * _holdsPause tells whether this panel paused the game, and _isCloseRequested notes a forced close
 * that came during an animation.
 */
using static Game.PlayerOptionGraphics;

namespace Game;

/// <summary>
/// The option menu: a panel with a tab for each window. Opened in game it pauses; opened at the title it does not.
/// Changing tab or closing applies and saves what was changed, and so does quitting the game.
/// </summary>
public sealed class PlayerOption : Component
{
    public enum OptionMode { SoundOption, MoveOption, GraphicsOption, DifficultyOption, GrabTutorial, MoveTutorial, MagnetTutorial }

    /// <summary>A tutorial flipbook with its frames for each kind of controller.</summary>
    public sealed class TutorialObject
    {
        public sealed record DataMap(string Key, AnimatedImageSO Data);

        public AnimatedImage _Image = null!;
        public List<DataMap> _ImageDataMap = [];

        public void SetAnimatedImageData(string key)
        {
            // An unknown key is only logged, and the image keeps the data it had.
            if (_ImageDataMap.Find(row => row.Key == key) is { } found) _Image.SetData(found.Data);
            else Log.Error($"Animated Image Key not found: {key}");
        }

        public void Play() => _Image.Play(playFromStart: true);
        public void Stop() => _Image.Stop();
    }

    public const string DefaultImageKey = "Default";
    public const string TitleConfirmCaptionId = "Option.Text.ConfirmTitle";

    /// <summary>The closing animation ends at this scale.</summary>
    const float ClosedScale = 0.1f;

    /// <summary>Indexed by <see cref="OptionMode"/>.</summary>
    public List<VRUIButton> _Tabs = [];
    public List<PlayerOptionWindow> _Windows = [];

    public PlayerOptionMove _PlayerOptionMove = null!;
    public PlayerOptionSound _PlayerOptionSound = null!;
    public PlayerOptionGraphics _PlayerOptionGraphics = null!;
    public PlayerOptionDifficulty _PlayerOptionDifficulty = null!;
    public VRUIButton _EventSkipButton = null!, _MapRestartButton = null!;
    public SceneObject _DefaultButton = null!, _GameStartButton = null!, _CloseButton = null!, _IngameButtons = null!;
    public SceneObject _MoveTutorialNormal = null!, _MoveTutorialReverse = null!, _MagnetTutorialOneHand = null!;
    public List<TutorialObject> _MoveTutorialNormalImages = [], _MoveTutorialReverseImages = [];
    public List<TutorialObject> _MagnetTutorialImages = [], _GrabTutorialImages = [];
    public TextMesh _MapName = null!;
    public SceneObject _TitleConfirmDialog = null!, _AreaProgressRestartConfirmDialog = null!, _MapRestartConfirmDialog = null!;
    public float _OptionWindowScale = 1;

    /// <summary>The change of scale in each frame of opening and closing; 0 for no animation.</summary>
    public float _ChangeScaleByDeltaTime = 0.1f;
    public TextController _TextController = null!;
    public MenuDebugPage? _DebugPage;

    Action? _callbackOpenFromTitle;
    Action<SystemData, UserData?>? _callbackOpenFromIngame;
    bool _holdsPause, _isCloseRequested;

    public OptionMode SelectMode { get; private set; }
    public bool IsAnimation { get; private set; }
    public bool IsIngame { get; private set; }

    static SystemData SystemData => SaveDataManager.Instance.SystemData;
    static UserData? UserData => SaveDataManager.Instance.GetCurrentUserData();

    IEnumerable<TutorialObject> Tutorials =>
        [.. _GrabTutorialImages, .. _MagnetTutorialImages, .. _MoveTutorialNormalImages, .. _MoveTutorialReverseImages];

    public bool IsOpen() => Object.Active;

    /// <summary>Opens in game and pauses it.</summary>
    public void Open(Action<SystemData, UserData?> callbackOpenFromIngame, Vector3 worldPos, float worldAngleY)
    {
        if (IsOpen()) return;
        IsIngame = true;
        _callbackOpenFromIngame = callbackOpenFromIngame;
        _IngameButtons.SetActive(true);
        _EventSkipButton.SetInteractable(Map.Current?.EventSpotManager?.ActiveEventSpot != null);
        _MapRestartButton.SetInteractable(Map.Current?.IsIngame() == true);
        ShowMapName(Map.Current?.GetCurrentMapName());
        Transform.SetPose(worldPos, Maths.Euler(0, worldAngleY, 0));
        // Lets OnDisable release exactly the pause taken here. Opening at the title leaves it
        // false, so Step does not force that panel shut either.
        _holdsPause = true;
        Framework.Instance.SetPause(true, Framework.PauseType.Option);
        OpenPanel();
    }

    /// <summary>Opens at the title.</summary>
    public void Open(Action callbackOpenFromTitle, bool isSaveSelect)
    {
        IsIngame = false;
        _callbackOpenFromTitle = callbackOpenFromTitle;
        MenuWidgets.ShowToggle(_GameStartButton, _CloseButton, isSaveSelect);
        ShowMapName(null);
        OpenPanel();
    }

    /// <summary>
    /// While an animation runs, an ordinary close is ignored and a forced one is only noted.
    /// Otherwise a forced close skips the question about graphics changes, and an ordinary one asks
    /// it first.
    /// </summary>
    public void Close(bool forcedClose)
    {
        if (!IsOpen()) return;
        if (IsAnimation) _isCloseRequested |= forcedClose;
        else if (forcedClose) ClosePanel();
        else AfterDiscardConfirm(IsIngame ? DiscardConfirmMode.Ingame : DiscardConfirmMode.Title, ClosePanel);
    }

    /// <summary>Shows one window. Edits that were not applied are dropped.</summary>
    public void OptionModeChange(int mode)
    {
        // SelectMode outlives closing, so the last window may no longer be available. If the
        // difficulty window was open in game, for example, the next opening at the title shows the
        // sound window instead.
        SelectMode = IsAvailable((OptionMode)mode) ? (OptionMode)mode : OptionMode.SoundOption;
        _PlayerOptionMove.Initialize(SystemData);
        _PlayerOptionSound.Initialize(SystemData);
        _PlayerOptionGraphics.Initialize(SystemData);
        _PlayerOptionDifficulty.Initialize(UserData);
        ControlInstructions.Refresh(_TextController, ControlInstructions.OptionCaptionId(IsIngame));

        // Windows and tabs are matched by index, so _Tabs needs an entry for each window. The
        // selected tab is disabled because its window is already shown.
        for (var i = 0; i < _Windows.Count; i++)
        {
            var isSelected = i == (int)SelectMode;
            _Windows[i].Object.SetActive(isSelected);
            _Tabs[i].SetButtonSelect(isSelected);
            _Tabs[i].SetInteractable(!isSelected && IsAvailable((OptionMode)i));
        }
        _Windows[(int)SelectMode].ChangeLanguage();
        _DefaultButton.SetActive(SelectMode is OptionMode.SoundOption or OptionMode.MoveOption);
        PlayTutorial();
    }

    public void OnClickOptionModeChangeButton(int mode) => AfterDiscardConfirm(DiscardConfirmMode.ChangeTab, () =>
    {
        // Has to come first: OptionModeChange loads the windows from the data again, which would
        // drop the edits.
        ApplySettings();
        OptionModeChange(mode);
    });

    public void SetDefault()
    {
        if (SelectMode == OptionMode.SoundOption) _PlayerOptionSound.SetDefault();
        else if (SelectMode == OptionMode.MoveOption) _PlayerOptionMove.SetDefault();
        else if (SelectMode == OptionMode.GraphicsOption) _PlayerOptionGraphics.SetDefault();
    }

    public void OnClickEventSkipButton() => AfterDiscardConfirm(DiscardConfirmMode.Ingame, () =>
    {
        Map.Current?.EventSpotManager?.SkipActiveEventSpot();
        // Any question about graphics changes has been answered by now, so the close is forced and
        // does not ask again.
        Close(forcedClose: true);
    });

    /// <summary>
    /// Restarts nothing itself, but opens one of two confirmations, depending on whether the
    /// current slot holds area progress. Without a slot it is the one for the whole map.
    /// </summary>
    public void OnClickMapRestartButton() => AfterDiscardConfirm(DiscardConfirmMode.Restart, () =>
        (UserData?.AreaProgress != null ? _AreaProgressRestartConfirmDialog : _MapRestartConfirmDialog).SetActive(true));

    public void OnClickTitleButton() => AfterDiscardConfirm(DiscardConfirmMode.Title, () =>
    {
        if (_TitleConfirmDialog.Get<TextController>() is { } texts)
        {
            // Worked out at each click, since area progress can appear or go between two showings
            // of the dialog. Null is passed when there is progress, in place of the wording that
            // nothing is kept.
            var isResumable = UserData?.AreaProgress != null;
            texts.SetOverrideCaptionId(TitleConfirmCaptionId, isResumable ? null : $"{TitleConfirmCaptionId}.NothingKept");
            texts.ChangeLanguage();
        }
        _TitleConfirmDialog.SetActive(true);
    });

    /// <summary>Saves the options, and logs an error and returns false if that fails.</summary>
    internal static bool SaveSystemData()
    {
        var isSaved = SaveDataManager.Instance.SaveSystemData();
        if (!isSaved) Log.Error("システムデータの保存に失敗");
        return isSaved;
    }

    /// <summary>What ends a map waits for game time, so a menu that opened in the same frame must not keep the game paused.</summary>
    protected override void Step()
    {
        // Repeats each frame until the panel is inactive; during an animation the repeated calls
        // merely set _isCloseRequested again.
        if (_holdsPause && GameManager.Instance.IsMapEnding) Close(forcedClose: true);
    }

    protected override void OnEnable() => Loop.Quit += SaveOnQuit;

    /// <summary>Releases the pause however the panel goes away, also when it is deactivated from outside.</summary>
    protected override void OnDisable()
    {
        Loop.Quit -= SaveOnQuit;
        // AnimateClosing leaves IsAnimation set and relies on this reset. If the flag stayed true,
        // a later Close could do no more than note a request.
        IsAnimation = _isCloseRequested = false;
        if (!_holdsPause) return;
        _holdsPause = false;
        if (Framework.IsExists) Framework.Instance.SetPause(false, Framework.PauseType.Option);
    }

    /// <summary>
    /// Decides both which tabs can be pressed and whether a requested window may be shown.
    /// </summary>
    bool IsAvailable(OptionMode mode) => mode switch
    {
        OptionMode.DifficultyOption => IsIngame,
        OptionMode.GraphicsOption => PlatformUtils.HasGraphicsOptions,
        OptionMode.GrabTutorial => VRInput.IsHoldToGripSupported(),
        _ => true,
    };

    void ShowMapName(string? name)
    {
        _MapName.Text = name ?? "";
        _MapName.Object.SetActive(name != null);
    }

    void OpenPanel()
    {
        _Tabs[(int)OptionMode.GraphicsOption].Object.SetActive(PlatformUtils.HasGraphicsOptions);
        _Tabs[(int)OptionMode.GrabTutorial].Object.SetActive(IsAvailable(OptionMode.GrabTutorial));
        _MagnetTutorialOneHand.SetActive(VRInput.IsOneHandButtonOneTwo());
        // Must precede OptionModeChange: setting the data stops a flipbook, and OptionModeChange
        // ends by playing those of the selected tutorial.
        foreach (var tutorial in Tutorials) tutorial.SetAnimatedImageData(DefaultImageKey);
        OptionModeChange((int)SelectMode);
        // Takes effect at the first opening; after that Alive() finds nothing left to destroy.
        _DebugPage.Alive()?.Object.Destroy();
        Object.SetActive(true);
        Run(AnimateOpening());
    }

    /// <summary>
    /// Applies the edits before the callback, so that the opener receives data that already
    /// contains them. The pause lasts until the closing animation has deactivated the panel.
    /// </summary>
    void ClosePanel()
    {
        ApplySettings();
        InvokeCloseCallback();
        _TitleConfirmDialog.SetActive(false);
        _AreaProgressRestartConfirmDialog.SetActive(false);
        _MapRestartConfirmDialog.SetActive(false);
        Run(AnimateClosing());
    }

    /// <summary>Runs an action that leaves the window, after asking if that would drop graphics changes.</summary>
    void AfterDiscardConfirm(DiscardConfirmMode mode, Action action)
    {
        // Sound, move and difficulty edits need no question, as ApplySettings saves them. If the
        // question is asked, the action runs from its callback and only on consent, so callers
        // must put all that depends on the answer into the action.
        if (SelectMode == OptionMode.GraphicsOption && (_PlayerOptionGraphics.IsDirty || _PlayerOptionGraphics.IsApplying))
        {
            _PlayerOptionGraphics.ConfirmDiscard(mode, discard =>
            {
                if (discard) action();
            });
            return;
        }
        action();
    }

    /// <summary>
    /// Takes over sound, move and difficulty edits, but not graphics changes. Sound and move
    /// settings share the system data and are saved together; difficulty belongs to the user's slot
    /// and is skipped without one. A failed save is logged and the rest still runs.
    /// </summary>
    void ApplySettings()
    {
        if (_PlayerOptionSound.IsDirty || _PlayerOptionMove.IsDirty)
        {
            _PlayerOptionMove.Apply(SystemData);
            _PlayerOptionSound.Apply(SystemData);
            SaveSystemData();
        }
        if (UserData is { } slot && _PlayerOptionDifficulty.IsDirty)
        {
            _PlayerOptionDifficulty.Apply(slot);
            if (!SaveDataManager.Instance.SaveCurrentUserData()) Log.Error("ユーザーデータの保存に失敗");
        }
        // Done even if nothing was edited. The language is set before the controller is told of
        // the change.
        SubtitleManager.Instance.SetLanguage(SystemData.GetSubtitleLanguage());
        var subtitles = GameManager.Instance.SubtitleController;
        subtitles.OnChangeLanguage();
        subtitles.SetEnabled(SystemData.EnableSubtitle);
    }

    void SaveOnQuit()
    {
        ApplySettings();
        // Graphics settings that are still being applied are in the data already, but would be saved only afterwards.
        if (_PlayerOptionGraphics.IsApplying) SaveSystemData();
    }

    void InvokeCloseCallback()
    {
        // Both callbacks are cleared before the call, so that one registered during it is not
        // wiped and a later close cannot report to this opener again.
        var fromIngame = _callbackOpenFromIngame;
        var fromTitle = _callbackOpenFromTitle;
        _callbackOpenFromIngame = null;
        _callbackOpenFromTitle = null;
        if (fromIngame != null) fromIngame(SystemData, UserData);
        else fromTitle?.Invoke();
    }

    void PlayTutorial()
    {
        // Stops all flipbooks first, since the one playing may belong to another tab or to the
        // other input mode. Windows without a tutorial get an empty list, so nothing starts.
        foreach (var tutorial in Tutorials) tutorial.Stop();
        var isReverse = SystemData.PlayerInputMode == PlayerOptions.InputMode.Reverse;
        MenuWidgets.ShowToggle(_MoveTutorialReverse, _MoveTutorialNormal, isReverse);
        var shown = SelectMode switch
        {
            OptionMode.GrabTutorial => _GrabTutorialImages,
            OptionMode.MoveTutorial => isReverse ? _MoveTutorialReverseImages : _MoveTutorialNormalImages,
            OptionMode.MagnetTutorial => _MagnetTutorialImages,
            _ => [],
        };
        foreach (var tutorial in shown) tutorial.Play();
    }

    IEnumerator<Wait> AnimateOpening()
    {
        IsAnimation = _ChangeScaleByDeltaTime > 0;
        // The step is per frame, not per second: from 0 to a scale of 1 in steps of 0.1 takes
        // about ten frames. A step of 0 would never reach the end, so IsAnimation is false then
        // and the loop is skipped.
        for (var scale = 0f; IsAnimation && scale < _OptionWindowScale; scale += _ChangeScaleByDeltaTime)
        {
            SetScale(scale);
            yield return Wait.Frame;
        }
        IsAnimation = false;
        SetScale(_OptionWindowScale);
        // Carries out a forced close that arrived while the panel was opening. IsAnimation is
        // already false here, so the closing animation starts from a finished state.
        if (_isCloseRequested) ClosePanel();
    }

    IEnumerator<Wait> AnimateClosing()
    {
        IsAnimation = _ChangeScaleByDeltaTime > 0;
        for (var scale = _OptionWindowScale; IsAnimation && scale > ClosedScale; scale -= _ChangeScaleByDeltaTime)
        {
            SetScale(scale);
            yield return Wait.Frame;
        }
        SetScale(0);
        // Triggers OnDisable, which clears the animation flags and releases the pause.
        Object.SetActive(false);
    }

    void SetScale(float scale) => Transform.LocalScale = new Vector3(scale, scale, 1);
}
