namespace Game;

/// <summary>The game-over screen. Its restart confirmation depends on whether there is area progress to resume from.</summary>
public sealed class GameOver : Component
{
    public SceneObject _MapRestartConfirmDialog = null!, _AreaProgressRestartConfirmDialog = null!;
    public TextController _TextController = null!;

    public void ChangeLanguage() => ControlInstructions.Refresh(_TextController);

    public void OnClickMapRestartButton()
    {
        var hasProgress = SaveDataManager.Instance.GetCurrentUserData()?.AreaProgress != null;
        (hasProgress ? _AreaProgressRestartConfirmDialog : _MapRestartConfirmDialog).SetActive(true);
    }
}
