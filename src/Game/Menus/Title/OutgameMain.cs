namespace Game;

/// <summary>Switches between the pages of the title menu.</summary>
public sealed class OutgameMain : Component
{
    public enum Page { Title, StartGame, License, SelectPlayStyle, None }

    const float PlayStyleFadeSeconds = 0.8f;

    public OutgameScreen _TitlePage = null!, _LicensePage = null!, _SelectPlayStyle = null!;
    public StartGame _StartGamePage = null!;
    public PlayerOption _PlayerOption = null!;

    SoundManager.Handle? _music;
    Routine? _playStyleRoutine;

    /// <summary>Shows one <see cref="Page"/> and hides the others; -1 hides all.</summary>
    public void ShowPage(int page)
    {
        OutgameScreen[] pages = [_TitlePage, _StartGamePage, _LicensePage, _SelectPlayStyle];
        for (var i = 0; i < pages.Length; i++) pages[i].SetActive(i == page);
    }

    public void ShowTitle()
    {
        _music ??= SoundManager.Instance.Play2D("BGM_TITLE", isLoop: true);
        // The game being played isn't always the one that seems to be saved last: the clock may have been set back.
        if (GameManager.Instance.IsReturnMapSelect) Continue(SaveDataManager.Instance.GetCurrentUserData()!);
        else ShowPage((int)Page.Title);
    }

    /// <summary>Continues the slot that was saved last or, if there is none, shows the slots.</summary>
    public void SetStartGame()
    {
        var saves = SaveDataManager.Instance;
        var last = saves.GetLastUserData();
        if (!last.HasData || saves.SystemData.LastDataDeleted)
        {
            ShowSaveSelect();
            _StartGamePage.ShowSaveSlotSelectScreen();
            return;
        }
        Continue(last);
    }

    public void ShowSaveSelect() => ShowPage((int)Page.StartGame);
    public void ShowLicense() => ShowPage((int)Page.License);

    public void ShowOptions()
    {
        ShowPage((int)Page.None);
        _PlayerOption.Open(ShowTitle, isSaveSelect: false);
    }

    /// <summary>Asks for the play style at the very first start, then goes on to the title page.</summary>
    public void ShowSelectPlayStyle()
    {
        if (GameManager.Instance.PlayStyleSelected || SaveDataManager.Instance.SystemData.HasChosenPlayStyle)
        {
            ShowTitle();
            return;
        }
        Player.Instance.RequestRecenter();
        ShowPage((int)Page.SelectPlayStyle);
    }

    public void SelectPlayStyle(int mode) => _playStyleRoutine ??= Run(ApplyPlayStyle((PlayerOptions.PlayStyle)mode));

    protected override void Wake() => ShowPage((int)Page.None);

    void Continue(UserData slot)
    {
        _StartGamePage.SetActive(true);
        _StartGamePage.GameStartContinue(slot);
    }

    IEnumerator<Wait> ApplyPlayStyle(PlayerOptions.PlayStyle style)
    {
        yield return ScreenFade.Until(Color.Black, PlayStyleFadeSeconds);
        GameManager.Instance.PlayStyleSelected = true;
        GameManager.Instance.SelectedPlayStyle = style;
        SaveDataManager.Instance.SystemData.PlayerPlayStyle = style;
        SaveDataManager.Instance.SystemData.HasChosenPlayStyle = true;
        SaveDataManager.Instance.SaveSystemData();
        ShowTitle();
        ScreenFade.Play(Color.Clear, PlayStyleFadeSeconds, 0);
    }
}
