namespace Game;

/// <summary>Closes a play-through: shows the slot's totals, unlocks the ending's costume and marks the game as finished.</summary>
public sealed class GameResultRoom : Component
{
    public SceneObject _NewCostume = null!, _NewCostumeNone = null!;
    public SceneObject _ButtonTitleOnGameResult = null!, _MapResultWindow = null!, _MapSelectAnnounce = null!;
    public TextMesh _TextRankValue = null!, _TextSecretPointValue = null!, _ClearTimeText = null!, _ClearTimeScoreText = null!;
    public TextController _TextController = null!;

    /// <summary>The image of the unlocked costume. Its parent object is the frame.</summary>
    public Renderer _NewCostumeContent = null!;

    /// <summary>Indexed by <see cref="Const.CostumeType"/>.</summary>
    public Texture[] _NewCostumeTextures = [];

    /// <summary>Added to the height of the title button when no costume panel is shown.</summary>
    public float _WindowPositionDown;

    /// <summary>Added to the height of the totals when no costume panel is shown.</summary>
    public float _ButtonPositionUp;

    public void OnStart() => EnterGameResult(SaveDataManager.Instance.GetCurrentUserData());

    public void EnterGameResult(UserData? userData)
    {
        // Test before unlocking: the other ending requires the costume that the first one unlocks.
        var isAnother = GameUtils.CheckAnotherEndingCondition();
        AddCostume(isAnother);
        GameManager.Instance.SetPreviousAnotherEnding(isAnother);
        _MapSelectAnnounce.SetActive(userData is { IsGameCleared: false });
        userData?.ConfirmGameCleared();

        var totals = userData ?? new UserData();
        _TextRankValue.Text = $"{totals.CurrentRank}";
        _TextSecretPointValue.Text = $"{totals.CurrentSecretPoint}";
        _ClearTimeText.Text = GameUtils.CreateClearTimeResult(totals.ProgressTimeMs);
        _ClearTimeScoreText.Text = MenuWidgets.FormatScore(totals.CurrentScore);
        ControlInstructions.Refresh(_TextController);
    }

    public void AddCostume(bool isAnother)
    {
        var saves = SaveDataManager.Instance;
        if (saves.SystemData.IsUnlockedAllCostumes())
        {
            Log.Info("衣装が全解放済");
            _NewCostume.SetActive(false);
            _NewCostumeNone.SetActive(false);
            _ButtonTitleOnGameResult.Transform.LocalPosition += Vector3.UnitY * _WindowPositionDown;
            _MapResultWindow.Transform.LocalPosition += Vector3.UnitY * _ButtonPositionUp;
            return;
        }
        var costume = isAnother ? Const.CostumeType.ModernGirl : Const.CostumeType.BlackPriestess;
        var isNew = !saves.SystemData.IsUnlockedCostume(costume);
        MenuWidgets.ShowToggle(_NewCostumeContent.Transform.Parent!.Object, _NewCostumeNone, isNew);
        if (!isNew) return;

        Log.Info(isAnother ? "衣装3【モガ】が解放された" : "衣装2【黒巫女】が解放された");
        saves.SystemData.AddCostume(costume);
        saves.SaveSystemData();
        _NewCostumeContent.Values.Set("_MainTex", _NewCostumeTextures[(int)costume]);
    }
}
