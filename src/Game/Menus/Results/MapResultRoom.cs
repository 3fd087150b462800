namespace Game;

/// <summary>Shows a cleared map's results and records how the player wants to continue. The map change acts on that choice.</summary>
public sealed class MapResultRoom : Component
{
    public enum Action { Retry, Next, Title, MapSelect }

    public SceneObject _ReturnMapSelectButton = null!, _ReturnTitleButton = null!;

    /// <summary>Marks a result achieved on the Shield difficulty.</summary>
    public SceneObject _ShieldIcon = null!;
    public Renderer[] _ScoreStarRenderers = [], _SecretPointRenderers = [];

    /// <summary>Index 0 is the earned icon, index 1 the empty one.</summary>
    public Texture[] _ScoreStarTextures = [], _SecretPointTextures = [];
    public TextMesh _MapName = null!, _ClearTimeText = null!, _ClearTimeScoreText = null!;
    public TextController _TextController = null!;
    public GenericDialog _RetryConfirmDialog = null!;

    public bool IsResultFinished { get; private set; }
    public Action SelectedAction { get; private set; }

    public void EnterMapResult(MapSO.Data mapData, UserData userData)
    {
        var result = userData.TempClearInfo!;
        _MapName.Text = mapData.GetDisplayName();
        _ClearTimeText.Text = GameUtils.CreateClearTimeResult(result.ClearTimeMs);
        _ClearTimeScoreText.Text = MenuWidgets.FormatScore(result.Score);
        _ShieldIcon.SetActive(userData.TempMapDifficulty == PlayerOptions.DifficultyMode.Shield);
        ShowIcons(_ScoreStarRenderers, _ScoreStarTextures, mapData.ScoreClearMsTimes.Length, result.Rank);
        ShowIcons(_SecretPointRenderers, _SecretPointTextures, mapData.SecretPointNum, result.SecretPoint);

        // The story continues after the last map, so the player can't leave there.
        var mayLeave = mapData.Id != Const.LastMapID;
        _ReturnMapSelectButton.SetActive(mayLeave && userData.IsGameCleared);
        _ReturnTitleButton.SetActive(mayLeave && !userData.IsGameCleared);

        TrophyManager.Instance.UpdateTrophyProgress(new(TrophySettingSO.TrophyType.MapRank, mapData.StartMapId, result.Rank));
        TrophyManager.Instance.UpdateTrophyProgress(
            new(TrophySettingSO.TrophyType.TotalSecretPoint, Count: userData.CurrentTempSecretPoint));
        EnterPostAction();
    }

    public bool IsFinished() => IsResultFinished;

    /// <summary>Asks first, since a new try throws away the result that is shown.</summary>
    public void OnClickRetryButton()
    {
        var slot = SaveDataManager.Instance.GetCurrentUserData()!;
        _RetryConfirmDialog.Ask(slot, MapQuestion.RetryCaptionId, MapQuestion.RetryWording(slot), answer =>
        {
            if (answer == 0) OnRetryPressed();
        });
    }

    public void OnRetryPressed() => Select(Action.Retry);
    public void OnNextPressed() => Select(Action.Next);
    public void OnTitlePressed() => Select(Action.Title);
    public void OnMapSelectPressed() => Select(Action.MapSelect);

    public void Exit()
    {
        Player.Instance.SetHandType(Player.HandType.HandDevice);
        Object.SetActive(false);
    }

    void EnterPostAction()
    {
        ControlInstructions.Refresh(_TextController);
        var player = Player.Instance;
        player.Transform.SetPose(Transform.Position, Quaternion.Identity);
        player.RequestRecenter();
        player.SetPlayerFunctionMask(0);
        player.SetHandType(Player.HandType.MenuHand);
        _RetryConfirmDialog.Object.SetActive(false);
        Object.SetActive(true);
        IsResultFinished = false;
    }

    void Select(Action action)
    {
        SelectedAction = action;
        IsResultFinished = true;
    }

    /// <summary>Shows <paramref name="count"/> icons, of which the first <paramref name="won"/> are earned.</summary>
    static void ShowIcons(Renderer[] icons, Texture[] textures, int count, int won)
    {
        for (var i = 0; i < icons.Length; i++) icons[i].Enabled = i < count;
        MenuWidgets.ShowMarks(icons, won, textures[0], textures[1]);
    }
}
