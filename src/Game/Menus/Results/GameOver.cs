namespace Game;

/// <summary>The room after a death. Before it leads back into play it asks, in words that tell where that will be.</summary>
public sealed class GameOver : Component
{
    public SceneObject _MapRestartConfirmDialog = null!, _AreaProgressRestartConfirmDialog = null!;
    public TextController _TextController = null!;

    public void ChangeLanguage() => Instructions.Refresh(_TextController);

    public void OnClickMapRestartButton()
    {
        var hasProgress = SaveDataManager.Instance.GetCurrentUserData()?.AreaProgress != null;
        (hasProgress ? _AreaProgressRestartConfirmDialog : _MapRestartConfirmDialog).SetActive(true);
    }
}
