using static Game.PlayerOptions;

namespace Game;

/// <summary>The difficulty prompt before a map is entered from the title, with a toggle that turns it off for the slot.</summary>
public sealed class StartGameDifficulty : Component
{
    public GenericDialog _NormalConfirmDialog = null!, _ShieldConfirmDialog = null!;
    public SceneObject _NoPromptToggleOn = null!, _NoPromptToggleOff = null!;
    public TextController _TextController = null!;

    UserData _userData = null!;
    Action<DifficultyMode, bool>? _onConfirm;
    Action? _onCancel;

    /// <summary>In every difficulty dialog the first button stands for Normal and any other for Shield.</summary>
    public static DifficultyMode DifficultyOf(int answer) => answer == 0 ? DifficultyMode.Normal : DifficultyMode.Shield;

    /// <summary>
    /// Shows the prompt unless the current slot has turned it off, stores the answer in the slot, and continues. Leaving the prompt
    /// calls <paramref name="onCancelled"/> instead.
    /// </summary>
    public void AskAndStore(Action onFinished, Action onCancelled)
    {
        var data = SaveDataManager.Instance.GetCurrentUserData()!;
        if (data.NoPromptDifficultyOnStart)
        {
            onFinished();
            return;
        }
        _onCancel = onCancelled;
        Show(data, (difficulty, noPrompt) =>
        {
            var isChanged = noPrompt != data.NoPromptDifficultyOnStart || difficulty != data.DefaultDifficulty;
            data.NoPromptDifficultyOnStart = noPrompt;
            data.DefaultDifficulty = difficulty;

            // A map that was partly played on Shield is scored as Shield.
            var switchesToShield = data.CurrentMapDifficulty != DifficultyMode.Shield && data.CurrentMapDifficulty != difficulty;
            var setsMapDifficulty = !IsMidMap(data) || switchesToShield;
            if (setsMapDifficulty) data.CurrentMapDifficulty = difficulty;
            if (setsMapDifficulty || isChanged) SaveDataManager.Instance.SaveCurrentUserData();
            onFinished();
        });
    }

    /// <summary>The callback receives the difficulty and whether to stop asking.</summary>
    public void Show(UserData data, Action<DifficultyMode, bool> onConfirm)
    {
        _userData = data;
        _onConfirm = onConfirm;
        OnClickNoPromptToggle(false);
        _NormalConfirmDialog.Object.SetActive(false);
        _ShieldConfirmDialog.Object.SetActive(false);
        _TextController.ChangeLanguage();
        Object.SetActive(true);
    }

    public void OnClickNoPromptToggle(bool on) => MenuWidgets.ShowToggle(_NoPromptToggleOn, _NoPromptToggleOff, on);

    public void OnClickNormalModeButton()
    {
        if (_userData.DefaultDifficulty == DifficultyMode.Shield && IsMidMap(_userData)) Confirm(_NormalConfirmDialog);
        else SelectDifficulty(DifficultyMode.Normal);
    }

    public void OnClickShieldModeButton()
    {
        if (_userData.DefaultDifficulty != DifficultyMode.Shield) Confirm(_ShieldConfirmDialog);
        else SelectDifficulty(DifficultyMode.Shield);
    }

    public void SelectDifficulty(DifficultyMode difficulty)
    {
        _onConfirm?.Invoke(difficulty, _NoPromptToggleOn.ActiveSelf);
        Object.SetActive(false);
    }

    public void Cancel()
    {
        Object.SetActive(false);
        _onCancel?.Invoke();
    }

    static bool IsMidMap(UserData data) => data is { AreaProgress: not null, IsMapCleared: false };

    void Confirm(GenericDialog dialog) => dialog.ShowDialog(answer => SelectDifficulty(DifficultyOf(answer)));
}
