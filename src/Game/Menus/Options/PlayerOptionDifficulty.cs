using static Game.PlayerOptions;

namespace Game;

/// <summary>The difficulty of the current save slot. In both dialogs the first button stands for Normal and the other for Shield.</summary>
public sealed class PlayerOptionDifficulty : PlayerOptionWindow
{
    public VRUIButton _NormalModeButton = null!, _ShieldModeButton = null!;
    public GenericDialog _NormalConfirmDialog = null!, _ShieldConfirmDialog = null!;

    public DifficultyMode Difficulty { get; private set; }

    public void Initialize(UserData? userData)
    {
        ChangeLanguage();
        _NormalConfirmDialog.Object.SetActive(false);
        _ShieldConfirmDialog.Object.SetActive(false);
        Select(userData?.DefaultDifficulty ?? DifficultyMode.Normal);
        IsDirty = false;
    }

    public void Apply(UserData userData)
    {
        userData.DefaultDifficulty = Difficulty;
        // A map that was partly played on Shield is scored as Shield.
        if (userData.CurrentMapDifficulty != DifficultyMode.Shield) userData.CurrentMapDifficulty = Difficulty;
        IsDirty = false;
    }

    public void OnClickNormalModeButton() => Confirm(DifficultyMode.Normal, _NormalConfirmDialog);
    public void OnClickShieldModeButton() => Confirm(DifficultyMode.Shield, _ShieldConfirmDialog);

    void Confirm(DifficultyMode wanted, GenericDialog dialog)
    {
        if (wanted == Difficulty) return;
        dialog.ShowDialog(answer =>
        {
            if (StartGameDifficulty.DifficultyOf(answer) != wanted) return;
            Select(wanted);
            IsDirty = true;
        });
    }

    void Select(DifficultyMode difficulty)
    {
        Difficulty = difficulty;
        MenuWidgets.ShowChoice(_NormalModeButton, _ShieldModeButton, difficulty == DifficultyMode.Normal);
    }
}
