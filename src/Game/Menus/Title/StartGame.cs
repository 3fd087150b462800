using static Game.GameManager;

namespace Game;

/// <summary>The page from which a game starts: save slots, costume choice, and the questions about a map in progress.</summary>
public sealed class StartGame : OutgameScreen
{
    /// <summary>The displays of used and of empty slots, one of each for every slot.</summary>
    public List<SaveSlot> _SaveSlots = [], _SaveSlotsEmpty = [];
    public SceneObject _SaveSlotSelectScreen = null!, _CostumeSelectScreen = null!;
    public StartGameDifficulty _DifficultySelectScreen = null!;

    /// <summary>The selectable and the locked look of each <see cref="Const.CostumeType"/>.</summary>
    public List<SceneObject> _CostumeSlots = [], _CostumeCloseSlots = [];
    public SceneObject _DeleteConfirmDialog = null!;
    public GenericDialog _AreaProgressStartConfirmDialog = null!, _MapRestartConfirmDialog = null!, _MapSelectOpenConfirmDialog = null!;
    public MapSelect _MapSelect = null!;
    public SceneObject _TitlePage = null!;

    public const string StartOverCaptionId = "DataSelect.Text.StartOver", ChooseMapCaptionId = "Result.Text.MapSelect";
    public const string ResumeMapCaptionId = "DataSelect.Text.ConfirmResume", ResumeResultCaptionId = "DataSelect.Text.ConfirmResult";
    public const string RestartCaptionId = "DataSelect.Text.ConfirmRestart";

    /// <summary>The current slot before it was opened. What opening it changes is saved once the difficulty has been chosen.</summary>
    readonly UserData _unopened = new();
    int _deleteSelectingData;

    /// <summary>-1 for none.</summary>
    public int CurrentSaveSlot { get; private set; } = -1;
    public int CurrentCostume { get; private set; }

    static SaveDataManager Saves => SaveDataManager.Instance;

    public void ShowSaveSlotSelectScreen()
    {
        ShowScreen(_SaveSlotSelectScreen);
        CurrentSaveSlot = -1;
        Object.SetActive(true);
    }

    public void OnSelectSaveSlot(int slot)
    {
        if (GameManager.Instance.IsLoading) return;
        CurrentSaveSlot = slot;
        if (Saves.GetUserData(slot).HasData || !Saves.SystemData.IsUnlockedCostume(Const.CostumeType.BlackPriestess)) OpenGame(false);
        else ShowCostumeSelectScreen();
    }

    public void ShowCostumeSelectScreen()
    {
        SetCostumeSlot();
        ShowScreen(_CostumeSelectScreen);
        CurrentCostume = 0;
    }

    public void SetCostumeSlot()
    {
        for (var i = 0; i < _CostumeSlots.Count; i++)
            MenuWidgets.ShowToggle(_CostumeSlots[i], _CostumeCloseSlots[i], Saves.SystemData.IsUnlockedCostume((Const.CostumeType)i));
    }

    public void OnSelectCostume(int costume)
    {
        CurrentCostume = costume;
        var data = Saves.GetUserData(CurrentSaveSlot);
        if (!data.IsGameCleared)
        {
            OpenGame(isContinue: false);
            return;
        }
        data.CostumeId = $"{costume}";
        Saves.SaveCurrentUserData();
        DressPartner(data);
        OpenMapSelect(data, isReturnMapSelect: true);
    }

    public void GameStartContinue(UserData data)
    {
        CurrentSaveSlot = data.SaveSlotNo;
        OpenGame(isContinue: true);
    }

    /// <summary>Opens the current slot. Unless continuing, it first asks what to do with a map in progress.</summary>
    public void OpenGame(bool isContinue)
    {
        Saves.CurrentSaveSlot = CurrentSaveSlot;
        var data = Saves.GetUserData(CurrentSaveSlot);
        _unopened.OnDeserialize(data);
        if (!data.HasData) BeginNewGame(data);
        if (data.TempIsEnding || data.AreaProgress?.MapID != data.CurrentStartMap) data.AreaProgress = null;
        DressPartner(data);

        if (data.HasMapInProgress && !isContinue)
        {
            AskWhetherToResume(data);
        }
        else if (data.IsGameCleared && !data.HasMapInProgress)
        {
            _TitlePage.SetActive(false);
            OpenMapSelect(data, GameManager.Instance.IsReturnMapSelect);
        }
        else
        {
            Resume(data);
        }
        GameManager.Instance.SetReturnMapSelect(false);
    }

    /// <summary>Opens the map selection, by way of the costume screen unless the player is returning to it.</summary>
    public void OpenMapSelect(UserData data, bool isReturnMapSelect)
    {
        if (!isReturnMapSelect)
        {
            ShowCostumeSelectScreen();
            return;
        }
        Object.SetActive(false);
        _MapSelect.Create(data);
    }

    public void SelectDifficulty(Action onFinished)
    {
        ShowScreen(null);
        _DifficultySelectScreen.AskAndStore(onFinished, onCancelled: LeaveSlot);
    }

    public void OnClickDeleteSaveButton(int dataNo)
    {
        _deleteSelectingData = dataNo;
        _DeleteConfirmDialog.SetActive(true);
        if (_DeleteConfirmDialog.Get<TextController>() is not { } texts) return;
        texts.SetValue("{Slot}", $"{dataNo + 1}");
        texts.ChangeLanguage();
    }

    public void DeleteSaveData()
    {
        Saves.DeleteSaveData(_deleteSelectingData);
        // Entering a map saves the current slot, which would bring the deleted one back as the newest.
        if (Saves.CurrentSaveSlot == _deleteSelectingData) Saves.CurrentSaveSlot = -1;
        ShowSlot(_deleteSelectingData);
        _DeleteConfirmDialog.SetActive(false);
    }

    protected override void OnEnable()
    {
        for (var slot = 0; slot < _SaveSlots.Count; slot++) ShowSlot(slot);
    }

    /// <summary>Takes back what opening the slot has changed, and returns to the page from which it was opened.</summary>
    void LeaveSlot()
    {
        var data = Saves.GetUserData(CurrentSaveSlot);
        data.OnDeserialize(_unopened);
        DressPartner(data);
        Saves.CurrentSaveSlot = -1;
        ShowSaveSlotSelectScreen();
        if (_TitlePage.Active) Object.SetActive(false);
    }

    void ShowScreen(SceneObject? screen)
    {
        _SaveSlotSelectScreen.SetActive(screen == _SaveSlotSelectScreen);
        _CostumeSelectScreen.SetActive(screen == _CostumeSelectScreen);
        _DifficultySelectScreen.Object.SetActive(false);
    }

    void ShowSlot(int slot)
    {
        var data = Saves.GetUserData(slot);
        var shown = data.HasData ? _SaveSlots[slot] : _SaveSlotsEmpty[slot];
        shown.SetData(data);
        shown.SetInteractable(true);
        shown._DamagedNote?.SetActive(Saves.IsDamaged(slot));
        MenuWidgets.ShowToggle(_SaveSlots[slot].Object, _SaveSlotsEmpty[slot].Object, data.HasData);
    }

    void BeginNewGame(UserData data)
    {
        data.Reset();
        data.SaveSlotNo = CurrentSaveSlot;
        data.CurrentMap = data.CurrentStartMap = Const.OpeningMapID;
        data.CostumeId = $"{CurrentCostume}";
    }

    static void DressPartner(UserData data) => Partner.Instance.SetCostume((int)data.Costume, true);

    void AskWhetherToResume(UserData data)
    {
        var question = _AreaProgressStartConfirmDialog;
        question.TextController?.SetOverrideCaptionId(StartOverCaptionId, data.IsGameCleared ? ChooseMapCaptionId : null);
        question.Ask(data, ResumeMapCaptionId, data.IsMapCleared ? ResumeResultCaptionId : null, answer =>
        {
            if (answer == 0) Resume(data);
            else AskWhetherToAbandon(data);
        });
    }

    void AskWhetherToAbandon(UserData data)
    {
        var (question, captionId, resultWording) = data.IsGameCleared
            ? (_MapSelectOpenConfirmDialog, MapQuestion.MapSelectCaptionId, MapQuestion.MapSelectWording(data))
            : (_MapRestartConfirmDialog, RestartCaptionId, MapQuestion.RetryWording(data));
        question.Ask(data, captionId, data.IsMapCleared ? resultWording : null, answer =>
        {
            if (answer == 0) AbandonMapInProgress(data);
        });
    }

    void AbandonMapInProgress(UserData data)
    {
        // A pending result must go too, or it would be filed under the map that is played next.
        data.AreaProgress = null;
        data.DiscardTempClearInfo();
        if (!data.IsGameCleared)
        {
            Enter(data.CurrentStartMap, MapChangeOption.Result);
            return;
        }
        Saves.SaveCurrentUserData();
        ShowSlot(CurrentSaveSlot);
        ShowCostumeSelectScreen();
        _TitlePage.SetActive(false);
    }

    void Resume(UserData data)
    {
        if (data is { IsMapCleared: true, TempIsEnding: true }) Enter(Const.EndingMapID, 0);
        else if (data.IsMapCleared) Enter(data.CurrentMap, MapChangeOption.ResultFromContinue);
        // After restarting a map of two scenes, CurrentMap may still name the second one.
        else Enter(data.AreaProgress != null ? data.CurrentMap : data.CurrentStartMap, 0);
    }

    void Enter(string mapId, MapChangeOption option) => SelectDifficulty(() => GameManager.Instance.ChangeMap(mapId, option: option));
}
