namespace Game;

/// <summary>The menu that the player opens while playing. The game rests as long as it is open.</summary>
public sealed class PlayerOption : Component
{
    Action<SystemData, UserData?>? _onClose;

    public bool IsOpen() => Object.Active;

    public void Open(Action<SystemData, UserData?> onClose, Vector3 worldPos, float worldAngleY)
    {
        if (IsOpen()) return;
        _onClose = onClose;
        Transform.SetPose(worldPos, Maths.Euler(0, worldAngleY, 0));
        Object.SetActive(true);
        Framework.Instance.SetPause(true, Framework.PauseType.Option);
    }

    public void Close(bool forcedClose)
    {
        if (!IsOpen()) return;
        Object.SetActive(false);
        Framework.Instance.SetPause(false, Framework.PauseType.Option);
        var saves = SaveDataManager.Instance;
        saves.SaveSystemData();
        var onClose = _onClose;
        _onClose = null;
        onClose?.Invoke(saves.SystemData, saves.GetCurrentUserData());
    }

    /// <summary>Turns to another page.</summary>
    public void OptionModeChange(int mode) { }
}
