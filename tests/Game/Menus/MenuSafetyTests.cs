namespace Tests;

/// <summary>No hasty click and no badly timed press of the menu button costs a player progress.</summary>
public sealed class MenuSafetyTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();

    public MenuSafetyTests()
    {
        TestMaps.AddWithThreeAreas("Yard");
        TestMaps.Add("Tower");
        Catalogue.ReplaceScene(Const.OpeningMapID, TestMaps.BuildEmpty);
        // The idle hand points at the floor.
        _game.LeftHand.AimAt("SafePoint");
    }

    public void Dispose() => _game.Dispose();

    public static TheoryData<MenuDevice> AllDevices => [.. Enum.GetValues<MenuDevice>()];

    static SaveDataManager Saves => SaveDataManager.Instance;
    static PlayerOption Menu => Player.Instance._PlayerOption;

    static UserData Store(int number)
    {
        Saves.CurrentSaveSlot = number;
        var slot = Saves.GetUserData(number);
        slot.SaveSlotNo = number;
        slot.CurrentMap = slot.CurrentStartMap = "Yard";
        slot.AreaProgress = new() { MapID = "Yard", AreaID = 2, ProgressTimeMs = 5000 };
        Saves.SaveCurrentUserData();
        return slot;
    }

    [Theory]
    [MemberData(nameof(AllDevices))]
    public void A_double_click_does_one_thing(MenuDevice device)
    {
        var player = new MenuPlayer(_game, device).ReachTitle();
        player.DoubleClick("Buttons/Start");
        Assert.True(_game.Object("StartGame/Slots").Active);
        Assert.All(Saves.UserDataList, slot => Assert.False(slot.HasData));
        player.Escape().DoubleClick("SaveData");
        Assert.False(_game.Object("DifficultyPrompt").Active);
        player.Escape();

        Store(0);
        foreach (var (opener, dialog) in new[] { ("Slot1/Delete", "ConfirmDelete"), ("Slot1/Open", "ConfirmResume") })
        {
            player.Click("SaveData").DoubleClick(opener);
            Assert.True(_game.Object(dialog).Active && Saves.GetUserData(0).AreaProgress != null);
            player.DoubleClick($"{dialog}/Cancel");
            Assert.DoesNotContain(_game.All<GenericDialog>(), d => d.Object.Active);
            Assert.False(_game.Object("ConfirmDelete").Active);
            player.Escape();
        }

        ContinueAndDie();
        player.DoubleClick("Board/Restart");
        Assert.True(_game.Object("RestartArea").Active && !GameManager.Instance.IsLoading);
        player.Escape();
        Assert.False(_game.Object("RestartArea").Active);
    }

    /// <summary>However slow the second click is, it must not hit a button that loses progress.</summary>
    [Fact]
    public void A_button_that_loses_progress_never_opens_under_the_pointer()
    {
        const float Slow = 1;
        var player = new MenuPlayer(_game).ReachTitle();
        for (var slot = 0; slot < SaveDataManager.SaveSlotCount; slot++) Store(slot);
        foreach (var number in (int[])[1, 2, 3])
        {
            player.Click("SaveData").DoubleClick($"Slot{number}/Delete", Slow);
            LeaveAll();
        }
        player.Click("SaveData", "Slot2/Open").DoubleClick("ConfirmResume/StartOver", Slow);
        LeaveAll();
        Assert.All(Saves.UserDataList, slot => Assert.NotNull(slot.AreaProgress));

        ContinueAndDie();
        player.DoubleClick("Board/Restart", Slow);
        Assert.NotNull(Saves.GetUserData(0).AreaProgress);
        _game.GoTo("Yard");
        Store(0);
        player.Escape().DoubleClick("Ingame/Restart", Slow);
        Assert.True(Menu.IsOpen() && Saves.GetUserData(0).AreaProgress != null);

        void LeaveAll()
        {
            while (!_game.Object("TitlePage").Active) player.Escape();
        }
    }

    void ContinueAndDie()
    {
        _game.ContinueFirstSlot("Yard");
        _game.Arrive().Health.Kill();
        _game.RunUntil(() => Map.Current?.MapID == Const.GameOverMapID, seconds: 30).Arrive();
    }

    [Theory]
    [MemberData(nameof(AllDevices))]
    public void The_menu_button_in_the_frame_that_reaches_the_goal_stops_nothing(MenuDevice device)
    {
        _game.GoTo("Yard");
        OpenMenuWhile(device, () => _game.Machine("Flow").Send("Goal"));
        _game.RunUntil(() => _game.The<MapResultRoom>().Object.Active);
        Assert.False(Menu.IsOpen() || Framework.Instance.IsPause());
        new MenuPlayer(_game, device).Click("Next");
        _game.Arrive();
        Assert.Equal("Tower", Map.Current!.MapID);
    }

    [Theory]
    [MemberData(nameof(AllDevices))]
    public void The_menu_button_in_the_frame_of_death_leads_to_one_game_over(MenuDevice device)
    {
        _game.GoTo("Yard");
        OpenMenuWhile(device, _game.Health.Kill);
        _game.RunUntil(() => Map.Current?.MapID == Const.GameOverMapID, seconds: 30).Arrive();
        new MenuPlayer(_game, device).Click("Restart", "RestartMap/StartOver");
        _game.Arrive().Run(seconds: 10);
        Assert.Equal("Yard", Map.Current!.MapID);
        Assert.False(GameManager.Instance.IsLoading);
    }

    /// <summary>Lets something happen in the frame in which the menu opens, after the menu has opened.</summary>
    void OpenMenuWhile(MenuDevice device, Action happening)
    {
        var player = new MenuPlayer(_game, device);
        Timers.Run(Map.Current!, Watch());
        player.Escape();
        Assert.Null(happening);

        IEnumerator<Wait> Watch()
        {
            while (!Menu.IsOpen()) yield return Wait.Frame;
            happening!();
            happening = null!;
        }
    }
}
