namespace Game;

/// <summary>The in-game option menu. The game is paused while it is open.</summary>
public sealed class PlayerOption : Component
{
    public VRUIButton _FreeMoveModeButton = null!, _WarpMoveModeButton = null!;
    public VRUIButton _SnapTurnButton = null!, _SmoothTurnButton = null!;
    public TextController _TextController = null!;

    Action<SystemData, UserData?>? _onClose;

    static SystemData Options => SaveDataManager.Instance.SystemData;

    public bool IsOpen() => Object.Active;

    public void Open(Action<SystemData, UserData?> onClose, Vector3 worldPos, float worldAngleY)
    {
        if (IsOpen()) return;
        _onClose = onClose;
        Transform.SetPose(worldPos, Maths.Euler(0, worldAngleY, 0));
        Object.SetActive(true);
        Framework.Instance.SetPause(true, Framework.PauseType.Option);
        _TextController.ChangeLanguage();
        ShowChoices();
    }

    /// <summary>Saves the options and passes them to the callback given to <see cref="Open"/>.</summary>
    public void Close(bool forcedClose)
    {
        if (!IsOpen()) return;
        Object.SetActive(false);
        Framework.Instance.SetPause(false, Framework.PauseType.Option);
        SaveDataManager.Instance.SaveSystemData();
        var onClose = _onClose;
        _onClose = null;
        onClose?.Invoke(Options, SaveDataManager.Instance.GetCurrentUserData());
    }

    /// <summary>Switches page. There is only one page so far.</summary>
    public void OptionModeChange(int mode) { }

    public void OnClickFreeMoveModeButton() => Choose(o => o.PlayerMoveMode = PlayerOptions.MoveMode.FreeMove);
    public void OnClickWarpMoveModeButton() => Choose(o => o.PlayerMoveMode = PlayerOptions.MoveMode.WarpMove);
    public void OnClickSnapTurnButton() => Choose(o => o.PlayerTurnMode = PlayerOptions.TurnMode.Snap);
    public void OnClickSmoothTurnButton() => Choose(o => o.PlayerTurnMode = PlayerOptions.TurnMode.Smooth);
    public void OnClickCloseButton() => Close(forcedClose: false);

    /// <summary>Closes the menu first: a map change waits for fades, which don't advance while paused.</summary>
    public void OnClickTitleButton()
    {
        Close(forcedClose: true);
        GameManager.Instance.ChangeMap(
            Const.MainMapID, isRetry: false, GameManager.DefaultMapChangeOption, clearAreaProgressOnRetry: false);
    }

    void Choose(Action<SystemData> option)
    {
        option(Options);
        ShowChoices();
    }

    void ShowChoices()
    {
        _FreeMoveModeButton.SetButtonSelect(Options.PlayerMoveMode == PlayerOptions.MoveMode.FreeMove);
        _WarpMoveModeButton.SetButtonSelect(Options.PlayerMoveMode == PlayerOptions.MoveMode.WarpMove);
        _SnapTurnButton.SetButtonSelect(Options.PlayerTurnMode == PlayerOptions.TurnMode.Snap);
        _SmoothTurnButton.SetButtonSelect(Options.PlayerTurnMode == PlayerOptions.TurnMode.Smooth);
    }
}
