using static Game.PlayerOptions;

namespace Tests;

public sealed class TitleMenuTests : IDisposable
{
    const int AllSecrets = Const.AnotherEndConditionSecretPoint;

    readonly GameDriver _game = GameDriver.Boot();
    readonly MenuPlayer _player;

    public TitleMenuTests()
    {
        foreach (var id in (string[])[Const.OpeningMapID, Const.EndingMapID]) Catalogue.ReplaceScene(id, TestMaps.BuildEmpty);
        _player = new MenuPlayer(_game).ReachTitle();
    }

    public void Dispose() => _game.Dispose();

    static SaveDataManager Saves => SaveDataManager.Instance;

    /// <summary>Stores a game at "Ch1_Map2" in a slot.</summary>
    static UserData Store(int number, bool isFinished = false, Action<UserData>? change = null)
    {
        Saves.CurrentSaveSlot = number;
        var slot = Saves.GetUserData(number);
        slot.SaveSlotNo = number;
        slot.CurrentMap = slot.CurrentStartMap = "Ch1_Map2";
        if (isFinished) slot.ConfirmGameCleared();
        change?.Invoke(slot);
        Saves.SaveCurrentUserData();
        return slot;
    }

    static void AddProgress(UserData slot) => slot.AreaProgress = new() { MapID = "Ch1_Map2", AreaID = 2 };
    static void AddResult(UserData slot, string next) =>
        slot.SetTempClearInfo(next, new MapRun { TimeMs = 187_400, SecretPoints = [2] }, 12_345, 2);

    string? Arrive() => _game.Arrive().The<GameManager>().CurrentMapData?.Id;

    /// <summary>The view doesn't turn in menus.</summary>
    [Fact]
    public void The_guide_is_in_full_view_between_the_first_question_and_the_edge_of_a_narrow_window()
    {
        const float NarrowAspect = 4 / 3f;
        var windowEdge = MathF.Tan(Camera.DefaultFieldOfView / 2 * Maths.DegToRad) * NarrowAspect;
        var questionEdge = _game.Object("PlayStyle").GetAll<Renderer>(inactive: true).Max(r => EdgeInView(r.WorldBounds.Max));
        foreach (var renderer in _game.Object("Guide/Board").GetAll<Renderer>())
        {
            // The board's right edge is the nearer one.
            var bounds = renderer.WorldBounds;
            Assert.InRange(EdgeInView(bounds.Min with { Z = bounds.Max.Z }), questionEdge, windowEdge);
            Assert.InRange(EdgeInView(bounds.Max with { Z = bounds.Min.Z }), questionEdge, windowEdge);
        }

        static float EdgeInView(Vector3 corner)
        {
            var seen = Player.Instance.FaceTransform!.PointToLocal(corner);
            return seen.X / seen.Z;
        }
    }

    [Fact]
    public void Only_the_very_first_start_asks_for_the_play_style()
    {
        Engine.Store.Current.SaveAndWait();
        _game.Kill();
        _game.RunUntil(() => _game.Object("TitlePage").Active);
    }

    [Theory]
    [InlineData(MenuDevice.Mouse)]
    [InlineData(MenuDevice.Gamepad)]
    public void A_new_game_goes_through_slot_and_difficulty_to_the_opening(MenuDevice device)
    {
        var player = new MenuPlayer(_game, device);
        player.Click("Buttons/Start", "EmptySlot2/Open", "NoPromptOff", "DifficultyPrompt/Shield", "ConfirmShield/Shield");
        Assert.Equal(Const.OpeningMapID, Arrive());

        _player.Restart();
        var slot = Saves.GetUserData(1);
        Assert.Equal((1, DifficultyMode.Shield, DifficultyMode.Shield, true),
            (slot.SaveSlotNo, slot.DefaultDifficulty, slot.CurrentMapDifficulty, slot.NoPromptDifficultyOnStart));
        _player.Click("Buttons/Start");
        Assert.True(GameManager.Instance.IsLoading);
    }

    [Fact]
    public void A_slot_shows_where_it_stands_and_can_be_deleted()
    {
        Store(0);
        _game.Step();
        Store(2, change: slot =>
        {
            AddResult(slot, "Ch1_Map3");
            slot.ConfirmTempClearInfo();
            slot.DefaultDifficulty = DifficultyMode.Shield;
        });
        _player.Click("SaveData");
        Assert.Equal((false, true), (_game.Object("Slot1/Open/Shield").Active, _game.Object("Slot3/Open/Shield").Active));
        Assert.Superset(new HashSet<string> { "Ch1_Map3", "00:03:07.4", "： 12,345", "New game" }, _game.Texts.ToHashSet());

        _player.Click("Slot3/Delete");
        Assert.Contains(_game.Texts, text => text.StartsWith("Delete saved game 3?"));
        _player.Escape();
        Assert.True(Saves.GetUserData(2).HasData);
        _player.Click("Slot3/Delete", "ConfirmDelete/Delete").Restart().Click("Buttons/Start");
        // The newest slot is gone, so Start offers the slots instead of continuing an older one.
        Assert.True(_player.Button("EmptySlot3/Open").IsEnabled && _player.Button("Slot1/Open").IsEnabled);
        // Until one of them has been played.
        _player.Click("Slot1/Open", "DifficultyPrompt/Normal");
        Assert.Equal("Ch1_Map2", Arrive());
        _player.Restart().Click("Buttons/Start", "DifficultyPrompt/Normal");
    }

    [Fact]
    public void A_map_begun_on_shield_is_resumed_at_its_area_and_stays_on_shield()
    {
        var slot = Store(0, change: s =>
        {
            AddProgress(s);
            s.DefaultDifficulty = s.CurrentMapDifficulty = DifficultyMode.Shield;
        });
        _player.Click("SaveData", "Slot1/Open", "Resume", "DifficultyPrompt/Normal", "ConfirmNormal/Normal");
        Assert.Equal(("Ch1_Map2", 2), (Arrive(), Map.Current!.AreaProgressID));
        Assert.Equal((DifficultyMode.Normal, DifficultyMode.Shield), (slot.DefaultDifficulty, slot.CurrentMapDifficulty));
    }

    [Theory]
    [InlineData(false, DifficultyMode.Normal)]
    [InlineData(true, DifficultyMode.Shield)]
    public void Shield_that_was_only_tried_counts_until_the_map_is_begun_anew(bool hasProgress, DifficultyMode expected)
    {
        var slot = Store(0, change: s =>
        {
            if (hasProgress) AddProgress(s);
            s.CurrentMapDifficulty = DifficultyMode.Shield;
            s.NoPromptDifficultyOnStart = true;
        });
        _player.Click("Buttons/Start");
        Arrive();
        Assert.Equal(expected, slot.CurrentMapDifficulty);
    }

    [Theory]
    [InlineData(Const.EndingMapID, "ConfirmResume/Resume")]
    [InlineData("Ch1_Map2", "ConfirmResume/StartOver", "ConfirmRestart/StartOver")]
    public void A_pending_ending_is_resumed_or_its_map_is_played_again(string expected, params string[] answers)
    {
        Store(0, change: slot => AddResult(slot, Const.EndingMapID));
        _player.Click("SaveData", "Slot1/Open");
        Assert.Contains("You have finished map 1-2. Continue from there?", _game.Texts);
        _player.Click([.. answers, "DifficultyPrompt/Normal"]);
        Assert.Equal(expected, Arrive());
    }

    [Theory]
    [InlineData("Ch1_Map3", false, "the way to the next map")]
    [InlineData("Ch1_Map3", true, "Only the result of this run")]
    [InlineData(Const.ClearMapID, false, "the rewards of the ending")]
    [InlineData(Const.ClearMapID, true, "the rewards of the ending")]
    public void A_finished_map_is_played_again_only_after_a_question_that_says_what_is_lost(string next, bool isFinished, string loss)
    {
        Store(0, isFinished, slot => AddResult(slot, next));
        _player.Restart().Click("Buttons/Start", "DifficultyPrompt/Normal");
        _game.RunUntil(() => _game.The<MapResultRoom>().Object.Active && !ScreenFade.IsPlaying());
        _player.DoubleClick("Board/Retry");
        Assert.Contains(_game.Texts, text => text.StartsWith("Play map 1-2 again?") && text.Contains(loss));
        _player.Click("ConfirmRetry/Cancel", "Board/Retry").Escape();
        Assert.False(_game.Object("ConfirmRetry").Active);
        Assert.True(Saves.GetUserData(0).IsMapCleared && _game.The<MapResultRoom>().Object.Active);

        _player.Click("Board/Retry", "ConfirmRetry/Retry");
        Assert.Equal("Ch1_Map2", Arrive());
        Assert.False(Saves.GetUserData(0).IsMapCleared);
    }

    [Fact]
    public void A_pending_result_is_shown_again_and_the_result_room_returns_to_the_board()
    {
        // The other game was saved before the clock was set back, so it seems newer.
        var now = Device.UtcNow;
        Device.UseClock(() => now.AddHours(3));
        Store(1);
        Device.UseClock(() => now);
        Store(0, isFinished: true, slot => AddResult(slot, "Ch1_Map3"));
        _player.Restart().Click("SaveData", "Slot1/Open", "ConfirmResume/Resume", "DifficultyPrompt/Normal");
        _game.RunUntil(() => _game.The<MapResultRoom>().Object.Active && !ScreenFade.IsPlaying());
        _player.Click("Board/MapSelect");
        Assert.Equal(Const.MainMapID, Arrive());
        Assert.False(_game.Object("TitlePage").Active || _game.Object("StartGame").Active);
        Assert.Equal("03:07.4", _player.Button("Ch1_Map2").Get<MapSelectObjectOpen>()!._ClearTime.Text);
    }

    [Theory]
    [InlineData(Const.CostumeType.BlackPriestess, AllSecrets, "and the rewards of the ending")]
    [InlineData(Const.CostumeType.BlackPriestess, AllSecrets - 1, "The new result of map 1-2 will be lost")]
    [InlineData(Const.CostumeType.ModernGirl, AllSecrets, "The new result of map 1-2 will be lost")]
    public void Whoever_leaves_an_ending_for_another_map_hears_of_its_reward_if_there_is_one(
        Const.CostumeType lastWon, int secretPoints, string loss)
    {
        for (var costume = Const.CostumeType.BlackPriestess; costume <= lastWon; costume++) Saves.SystemData.AddCostume(costume);
        Store(0, isFinished: true, slot =>
            slot.SetTempClearInfo(Const.ClearMapID, new MapRun { SecretPoints = new int[secretPoints] }, clearScore: 1, clearRank: 1));
        _player.Click("SaveData", "Slot1/Open", "ConfirmResume/StartOver");
        Assert.Contains(_game.Texts, text => text.Contains(loss));
    }

    [Fact]
    public void A_pending_result_is_not_filed_under_the_map_chosen_next()
    {
        Saves.SystemData.AddCostume(Const.CostumeType.BlackPriestess);
        Store(0, isFinished: true, slot => AddResult(slot, "Ch1_Map3"));
        _player.Click("SaveData", "Slot1/Open", "ConfirmResume/StartOver", "ConfirmMapSelect/MapSelect", "Costume2");
        _player.Click("Ch1_Map1", "ConfirmStart/Start");
        Assert.Throws<TimeoutException>(() => _player.Click("Ch1_Map2"));
        _player.Click("DifficultyPrompt/Normal");
        Assert.Equal("Ch1_Map1", Arrive());

        _player.Restart();
        var slot = Saves.GetUserData(0);
        Assert.Equal(("Ch1_Map1", false, Const.CostumeType.BlackPriestess), (slot.CurrentMap, slot.IsMapCleared, slot.Costume));
    }

    [Fact]
    public void The_board_marks_a_perfect_chapter_and_forgets_the_previous_slot()
    {
        var board = _game.The<MapSelect>();
        var perfect = Store(0, isFinished: true);
        for (var map = 1; map <= 4; map++) perfect.MapRecords[$"Ch1_Map{map}"] = new() { ClearTimeMs = 1000, Rank = 3, SecretPoint = 2 };
        perfect.MapRecords["Ch"] = new() { Rank = 1 };
        // Each map has two secret targets.
        Assert.Equal(AllSecrets / 2, board.Object.GetAll<MapSelectObject>().Count);

        var entry = _game.The<MapSelectObjectOpen>("Ch1_Map1");
        foreach (var (slot, label, time, stars, secrets) in new[]
            { (perfect, "★1", "00:01.0", 3, 2), (perfect, "★1", "00:01.0", 3, 2), (new UserData(), "1", "", 0, 0) })
        {
            board.Create(slot);
            Assert.Equal((label, time, stars, secrets), (board._ChapterNoArray[0].Text, entry._ClearTime.Text,
                entry._ScoreStarRenderers.Count(icon => icon.Shows("Star")),
                entry._SecretPointRenderers.Count(icon => icon.Shows("Secret point"))));
            board.Hide();
        }
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(1, false)]
    public void An_entry_without_a_button_is_bright_only_for_a_perfect_record(int secretPoints, bool isBright)
    {
        var slot = new UserData();
        slot.MapRecords["Ch1_Map1"] = new() { Rank = 3, SecretPoint = secretPoints };
        var board = _game.The<MapSelect>();
        board.Create(slot);
        var bright = new Texture("Bright", Image.Generate(1, 1, _ => Color.White));
        var plate = board.Object.Child("Entry").Add<MeshRenderer>();
        plate.Object.Add(new MapSelectObjectClose
        {
            _MapId = "Ch1_Map1",
            _MapSelect = board,
            _MapSelectButtonClose = plate,
            _TextureButtonBright = bright,
        });
        plate.Values.TryGet(ShaderValue.Id("_MainTex"), out Texture? texture);
        Assert.Same(isBright ? bright : Texture.White, texture);
    }

    [Theory]
    [InlineData("SaveData")]
    [InlineData("Licenses")]
    [InlineData("Options")]
    [InlineData("SaveData", "Slot1/Open")]
    [InlineData("SaveData", "Slot1/Delete")]
    public void Escape_goes_back_one_step(params string[] clicks)
    {
        Store(0, change: AddProgress);
        _player.Click(clicks);
        _game.Run(seconds: 0.3f);
        foreach (var _ in clicks)
        {
            Assert.False(_game.Object("TitlePage").Active);
            _player.Escape();
        }
        Assert.True(_game.Object("TitlePage").Active);
        Assert.Single(_game.Sounds, "BGM_TITLE");
        Assert.False(Framework.Instance.IsPause());
    }

    [Theory]
    [InlineData("TitlePage", "Buttons/Start")]
    [InlineData("StartGame/Slots", "SaveData", "EmptySlot2/Open")]
    [InlineData("StartGame/Slots", "SaveData", "Slot1/Open", "ConfirmResume/StartOver", "ConfirmRestart/StartOver")]
    public void Leaving_the_difficulty_question_changes_nothing(string returnsTo, params string[] clicks)
    {
        Store(0, change: AddProgress);
        foreach (Action leave in (Action[])[() => _player.Escape(), () => _player.Click("DifficultyPrompt/Back")])
        {
            _player.Click(clicks);
            Assert.True(_game.Object("DifficultyPrompt").Active);
            leave();
            Assert.True(_game.Object(returnsTo).Active && !_game.Object("DifficultyPrompt").Active);
            Assert.Equal((2, false), (Saves.GetUserData(0).AreaProgress?.AreaID, Saves.GetUserData(1).HasData));
            while (!_game.Object("TitlePage").Active) _player.Escape();
            _player.Click("SaveData", "Slots/Back");
        }
        _player.Restart().Click("Buttons/Start", "DifficultyPrompt/Normal");
        Assert.Equal(("Ch1_Map2", 2), (Arrive(), Map.Current!.AreaProgressID));
    }

    [Fact]
    public void A_finished_game_is_offered_another_map_and_leaving_its_question_keeps_the_current_one()
    {
        var slot = Store(0, isFinished: true, AddProgress);
        _player.Click("SaveData", "Slot1/Open");
        Assert.Contains("Choose a map", _game.Texts);
        _player.Click("ConfirmResume/StartOver", "ConfirmMapSelect/MapSelect", "Costume1", "Ch3_Map1", "ConfirmStart/Start").Escape();
        Assert.Equal(("Ch1_Map2", "Ch1_Map2"), (slot.CurrentMap, slot.CurrentStartMap));
        _player.Click("Ch2_Map1", "ConfirmStart/Start", "DifficultyPrompt/Normal");
        Assert.Equal("Ch2_Map1", Arrive());
    }

    [Fact]
    public void The_licence_pages_hold_the_notices_and_reopen_at_the_first()
    {
        _player.Click("Licenses");
        var viewer = _game.The<License>();
        Assert.Contains(_game.Texts, text => text.Contains("Jitter2"));
        while (viewer._NextButton.IsEnabled) _player.Click("Licenses/NextPage");
        Assert.Contains(_game.Texts, text => text.Contains("altered from any source distribution"));
        _player.Escape().Click("Licenses");
        Assert.Equal((1, false), (viewer.PageCount, viewer._BackButton.IsEnabled));
    }

    [Fact]
    public void Each_ending_unlocks_its_costume_once()
    {
        Assert.False(_player.Button("Credits").IsEnabled);
        var slot = Store(0);
        foreach (var (secrets, isAnother, isNew, isFirst) in new[]
            { (AllSecrets, false, true, true), (AllSecrets - 1, false, false, false), (AllSecrets, true, true, false) })
        {
            slot.CurrentStartMap = "Ch1_Map1";
            slot.SetTempClearInfo(Const.ClearMapID, new MapRun { SecretPoints = new int[secrets] }, 1, 1);
            slot.ConfirmTempClearInfo();
            GameManager.Instance.ChangeMap(Const.ClearMapID);
            var room = _game.Arrive().The<GameResultRoom>();
            Assert.Equal((isAnother, isNew, !isNew, isFirst),
                (Saves.SystemData.PreviousAnotherEnding, room._NewCostumeContent.IsShown, room._NewCostumeNone.Active,
                    room._MapSelectAnnounce.Active));
            Assert.Equal(("1", $"{secrets}"), (room._TextRankValue.Text, room._TextSecretPointValue.Text));
        }
        _player.Restart();
        Assert.True(Saves.SystemData.IsUnlockedAllCostumes() && Saves.GetUserData(0).IsGameCleared && _player.Button("Credits").IsEnabled);
    }

    [Fact]
    public void Every_menu_text_stays_readable_in_all_languages()
    {
        // About 12 pixels at 1280 × 720.
        const float MinSize = 0.7f;
        var controllers = _game.Object("Menu").GetAll<TextController>().Concat(_game.The<MapResultRoom>().Object.GetAll<TextController>())
            .Concat(Player.Instance._PlayerOption.Object.GetAll<TextController>()).Concat(_game.Object("Guide").GetAll<TextController>());
        var tooSmall = new List<string>();
        foreach (var language in Enum.GetValues<Const.Language>())
        {
            LanguageManager.Instance.SetLanguage(language);
            foreach (var controller in controllers)
            {
                controller.ChangeLanguage();
                foreach (var mapping in controller.TextMappings)
                {
                    var text = mapping._TextMesh;
                    text.ShrinkToFit(text.AutoSizeMax);
                    if (text.Size < MinSize || text.Text == "" && !mapping._ApplyFontOnly)
                        tooSmall.Add($"{text.Name}: {text.Text} {text.Size}");
                }
            }
        }
        Assert.True(tooSmall.Count == 0, string.Join('\n', tooSmall.Distinct()));
    }
}
