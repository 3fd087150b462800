using System.Reflection;

namespace Tests;

public sealed class OptionMenuTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter("Ch1_Map2");
    readonly MenuPlayer _player;

    public OptionMenuTests() => _player = new MenuPlayer(_game);

    public void Dispose() => _game.Dispose();

    static PlayerOption Menu => Player.Instance._PlayerOption;
    static SystemData Options => SaveDataManager.Instance.SystemData;

    [Fact]
    public void The_menu_pauses_the_game_and_its_changes_are_applied_and_saved()
    {
        Options.EnableSubtitle = false;
        _player.Escape();
        var opened = Clock.Now;
        Assert.Equal((true, Player.HandType.MenuHand), (Menu.IsOpen(), Player.Instance.CurrentHandType));
        Assert.False(_player.Button("Skip").IsEnabled);
        _player.Click("MoveOption", "Direction/Hand", "FixDirection/Off", "WarpMove", "SmoothTurn", "TurnSpeed/Right", "Height/Left");
        Assert.False(_player.Button("Slow").IsEnabled);
        _player.Click("DifficultyOption", "Difficulty/Shield", "ConfirmShield/Shield");
        _player.Click("SoundOption", "Music/Left", "Subtitles/Off", "SubtitleLanguage/Left", "SubtitleLanguage/Left", "Language/Right");
        Assert.Equal(opened, Clock.Now);

        _player.Escape();
        Assert.Equal((false, Player.HandType.HandDevice), (Menu.IsOpen(), Player.Instance.CurrentHandType));
        Assert.True(Clock.Now > opened && _game.Health.IsShieldMode);
        Assert.Equal(
            (PlayerOptions.MoveMode.WarpMove, PlayerOptions.TurnMode.Smooth), (Player.Instance.MoveMode, Player.Instance.MoveTurnMode));
        Assert.Equal("de", LanguageManager.Instance.CurrentLanguage);
        // One step left of the first language is the last.
        Assert.Equal(Enum.GetValues<Const.Language>()[^1], SubtitleManager.Instance.CurrentLanguage);

        Store.Current.SaveAndWait();
        _game.Kill();
        Assert.Equal((PlayerOptions.ForwardDirection.HandOnStart, 70, -4, 7, true, "de"), (Options.PlayerMoveDirectionBase,
            Options.PlayerSmoothTurnSpeedLevel, Options.PlayerHeight, Options.BGMVolumeLevel, Options.EnableSubtitle,
                Options.SystemLanguage));
        Assert.Equal(PlayerOptions.DifficultyMode.Shield, SaveDataManager.Instance.GetUserData(0).CurrentMapDifficulty);
    }

    [Fact]
    public void Every_option_is_still_set_after_a_restart()
    {
        _player.Escape();
        var defaults = Shown();
        _player.Click("Language/Right", "SubtitleLanguage/Right", "Subtitles/On", "VoiceLanguage/Right",
            "Music/Left", "Effects/Left", "Voices/Left", "Vibration/Left",
            "MoveOption", "Direction/Hand", "FixDirection/Off", "Speed/Slow", "MoveHand/Right", "WarpMove",
            "SnapEffect/On", "Vignette/On", "PlayStyle/Sitting", "Height/Left", "SmoothTurn", "TurnSpeed/Right");
        // Mouse and keyboard have no button for this one.
        Menu._PlayerOptionMove.OnClickHoldToGripToggle();
        var chosen = Shown();
        // A new option needs a click above.
        Assert.Empty(defaults.Intersect(chosen));

        _player.Escape();
        Store.Current.SaveAndWait();
        _game.Kill();
        Menu.OptionModeChange(0);
        Assert.Equal(chosen, Shown());

        static List<string> Shown() => [.. new PlayerOptionWindow[] { Menu._PlayerOptionSound, Menu._PlayerOptionMove }.SelectMany(window =>
            window.GetType().GetProperties(BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.Instance)
                .Select(option => $"{option.Name}: {option.GetValue(window)}"))];
    }

    [Fact]
    public void Quitting_with_the_menu_open_keeps_what_was_changed()
    {
        _player.Escape().Click("DifficultyOption", "Difficulty/Shield", "ConfirmShield/Shield");
        _game.Quit();
        Assert.Equal(PlayerOptions.DifficultyMode.Shield, SaveDataManager.Instance.GetUserData(0).DefaultDifficulty);
        ChangeAtTitleAndQuit("Music/Left");
        ChangeAtTitleAndQuit("MoveOption", "WarpMove");
        ChangeAtTitleAndQuit("GraphicsOption", "Shadows/Left", "Apply");
        Assert.Equal((7, PlayerOptions.MoveMode.WarpMove, PlayerOptions.QualityMode3.Low),
            (Options.BGMVolumeLevel, Options.PlayerMoveMode, Options.ShadowLevel));

        void ChangeAtTitleAndQuit(params string[] clicks)
        {
            new MenuPlayer(_game).ReachTitle().Click("Options").Click(clicks);
            _game.Quit();
        }
    }

    [Fact]
    public void Volumes_play_a_sample_and_defaults_keep_the_stored_play_style()
    {
        _player.Escape().Click("Effects/Right", "Effects/Right");
        Assert.Contains("SE_PLY_WARP_ARK", _game.Sounds);
        Assert.False(_player.Button("Effects/Right").IsEnabled);
        _player.Click("Board/Defaults", "MoveOption", "WarpMove", "Board/Defaults", "Close");
        Assert.Equal((8, PlayerOptions.MoveMode.FreeMove, PlayerOptions.PlayStyle.Standing),
            (Options.SEVolumeLevel, Options.PlayerMoveMode, Options.PlayerPlayStyle));
    }

    [Theory]
    [InlineData("Music", Const.SoundVolumeCategory.BGM)]
    [InlineData("Effects", Const.SoundVolumeCategory.SE)]
    [InlineData("Voices", Const.SoundVolumeCategory.Voice)]
    public void Each_volume_changes_its_own_sounds_only(string row, Const.SoundVolumeCategory category)
    {
        var before = Volumes();
        _player.Escape().Click($"{row}/Left");
        var after = Volumes();
        var changed = Enum.GetValues<Const.SoundGroup>().Where(group => after[(int)group] != before[(int)group]);
        Assert.Equal(SoundManager.Instance._VolumeCategoryParams[(int)category].ApplyGroups, changed);

        static float[] Volumes() => [.. SoundManager.Instance._GroupParams.Select(group => group.CurrentAudioMixerGroup.Decibels)];
    }

    [Fact]
    public void Graphics_changes_are_applied_by_their_button_or_discarded_after_a_question()
    {
        // The map is prepared for the new settings, as at its entrance.
        var preparations = new List<bool>();
        Map.Current!.ShaderVariantPrewarmCamera!._Camera.AfterRender += () => preparations.Add(_game.Texts.Contains("Applying…"));
        _player.Escape().Click("GraphicsOption", "Resolution/Left", "Apply");
        _game.RunUntil(() => _game.Texts.Contains("Settings applied"));
        Assert.Equal([true, true], preparations);
        _player.Click("Shadows/Left");
        Assert.DoesNotContain("Settings applied", _game.Texts);
        _player.Click("SoundOption", "Discard/Cancel");
        Assert.Equal((PlayerOption.OptionMode.GraphicsOption, 0.9f), (Menu.SelectMode, RenderSettings.Current.RenderScale));
        _player.Escape().Click("Discard/Discard");
        _game.RunUntil(() => !Menu.IsOpen());
        Assert.Equal((90, PlayerOptions.QualityMode3.Standard), (Options.ResolutionScale, Options.ShadowLevel));

        Store.Current.SaveAndWait();
        _game.Kill();
        Assert.Equal(0.9f, RenderSettings.Current.RenderScale);
    }

    [Fact]
    public void Graphics_settings_that_are_back_to_what_they_were_need_no_question()
    {
        _player.Escape().Click("GraphicsOption", "Graphics/Defaults", "Shadows/Left", "Shadows/Right", "SoundOption");
        Assert.Equal(PlayerOption.OptionMode.SoundOption, Menu.SelectMode);
    }

    [Fact]
    public void Holding_to_grip_is_an_option_for_controllers_with_a_grip_button_only()
    {
        Options.PlayerHoldToGrip = false;
        _player.Escape().Click("MoveOption");
        Assert.False(Menu._PlayerOptionMove._HoldToGripUIRoot.Active);
        _player.Escape();
        _game.Press(KeyCode.G).Run(seconds: 0.5f);
        Assert.False(Player.Instance.RightHandDevice.IsHoldingDevice);

        Devices.Source = new ScriptedDevices();
        Menu._PlayerOptionMove.Initialize(Options);
        Assert.True(Menu._PlayerOptionMove._HoldToGripUIRoot.ActiveSelf);
    }

    [Fact]
    public void No_way_of_opening_or_closing_leaves_the_game_paused()
    {
        Action[] interruptions =
        [
            () => { }, Player.Instance.OpenMagnetTutorial, () => Menu.Close(forcedClose: true), () => Menu.Object.SetActive(false),
        ];
        foreach (var interrupt in interruptions)
            foreach (var frames in (int[])[0, 4, 20])
            {
                Player.Instance.OpenPlayerOption();
                _game.Step(frames);
                interrupt();
                Menu.Close(forcedClose: true);
                _game.Run(seconds: 0.5f);
                Assert.False(Menu.IsOpen() || Framework.Instance.IsPause());
            }
    }

    [Fact]
    public void A_sideways_mouse_move_keeps_the_pointer_on_its_row_also_beside_the_menu()
    {
        const float MenuEdge = 0.73f;
        _player.Escape().Click("MoveOption");
        var first = PointedAt();
        for (var last = first; last.X < MenuEdge + 0.05f;)
        {
            _game.DesktopControls.MoveMouse(new Vector2(15, 0));
            _game.Step();
            var next = PointedAt();
            Assert.InRange(next.Y, first.Y - 0.01f, first.Y + 0.01f);
            Assert.InRange(next.X - last.X, 0.01f, 0.06f);
            last = next;
        }

        // In the plane of the menu.
        static Vector3 PointedAt()
        {
            var hand = Devices.Space!.RightHand!;
            var (from, along) = (Menu.Transform.PointToLocal(hand.Position), Menu.Transform.DirectionToLocal(hand.Forward));
            return from - along * (from.Z / along.Z);
        }
    }

    [Fact]
    public void A_tutorial_page_plays_its_flipbook_while_paused()
    {
        Player.Instance.OpenMagnetTutorial();
        _game.Run(seconds: 1.2f);
        Assert.Equal(2, Menu._MagnetTutorialImages[0]._Image.CurrentIndex);
        Assert.Contains(_game.Texts, text => text.Contains("Left click") && text.Contains("tether"));
    }

    [Theory]
    [InlineData("Ch1_Map2", 2, "Restart", "FromArea")]
    [InlineData("Ch1_Map2", 0, "Restart", "FromStart")]
    [InlineData("Main", 2, "Ingame/Title", "ConfirmTitle/Title")]
    public void Restart_and_title_work_while_paused(string map, int savedArea, string button, string confirmation)
    {
        var slot = SaveDataManager.Instance.GetCurrentUserData()!;
        slot.AreaProgress = new() { MapID = "Ch1_Map2", AreaID = 2 };
        _player.Escape().Click(button).Escape();
        Assert.True(Menu.IsOpen());
        // A page that waits for the menu to close must not open in the next map.
        Player.Instance.Run(Player.Instance.MagnetTutorialWait());
        _player.Click(button, confirmation);
        Assert.True(GameManager.Instance.IsLoading);
        _game.Arrive().Run(seconds: 1);
        Assert.Equal((map, savedArea), (Map.Current!.MapID, slot.AreaProgress?.AreaID ?? 0));
        Assert.False(Menu.IsOpen() || Framework.Instance.IsPause());
    }

    [Theory]
    [InlineData(true, "continue from the last area")]
    [InlineData(false, "will be lost")]
    public void The_question_about_the_title_says_what_is_kept(bool hasProgress, string expected)
    {
        SaveDataManager.Instance.GetCurrentUserData()!.AreaProgress = hasProgress ? new() { MapID = "Ch1_Map2", AreaID = 2 } : null;
        _player.Escape().Click("Ingame/Title");
        Assert.Contains(_game.Texts, text => text.StartsWith("Return to the title?") && text.Contains(expected));
    }

    [Fact]
    public void Sounds_resume_correctly_after_losing_focus_in_the_menu()
    {
        AudioSource music = Play("BGM_CH1", isLoop: true), bowl = Play("SE_MAP_BOWL", isLoop: false);
        _game.Run(seconds: 0.5f);
        var musicWas = music.Time;
        var bowlWas = bowl.Time;

        _game.Press(KeyCode.Escape);
        Devices.SetFocus(false);
        _game.Run(seconds: 1);
        Devices.SetFocus(true);
        _game.Run(seconds: 1);
        Assert.Equal((0, 0, false), (Clock.Scale, music.Volume, bowl.IsPlaying));

        _player.Escape();
        Assert.Equal((1, 1, true), (Clock.Scale, music.Volume, bowl.IsPlaying));
        Assert.Equal(musicWas + 2.4f, music.Time, 0.2f);
        Assert.Equal(bowlWas + 0.2f, bowl.Time, 0.2f);
    }

    [Fact]
    public void A_click_is_heard_at_once_and_not_after_the_menu_has_closed()
    {
        var clicks = new List<AudioSource>();
        Audio.Started += source =>
        {
            if (source.Clip!.Name == "SE_UI_PRESS") clicks.Add(source);
        };
        _game.Press(KeyCode.Escape);
        _player.Click("MoveOption");
        _game.Run(seconds: 0.5f);

        var click = Assert.Single(clicks);
        Assert.True(click.Time > 0 && click.Volume > 0 && !click.IsPaused);
    }

    static AudioSource Play(string id, bool isLoop)
    {
        AudioSource? source = null;
        SoundManager.Instance.Play3D(id, Pose.Identity, isLoop: isLoop, callbackOnPlaying: (_, _, s) => source = s);
        return source!;
    }

    [Fact]
    public void The_menu_stays_closed_during_fades_when_disabled_and_after_death()
    {
        ScreenFade.Play(Color.Black, 0.1f, 0);
        _game.Press(KeyCode.Escape);
        Assert.False(Menu.IsOpen());
        _game.Run(seconds: 1).Press(KeyCode.Escape);
        Assert.False(Menu.IsOpen());
        ScreenFade.Play(Color.Clear, 0, 0);

        _game.Press(KeyCode.Escape);
        Assert.True(Menu.IsOpen());
        Player.Instance.SetPlayerOptionEnabled(false);
        _game.Run(seconds: 0.5f);
        Assert.True(!Menu.IsOpen() && !Framework.Instance.IsPause());
        _game.Press(KeyCode.Escape);
        Assert.False(Menu.IsOpen());

        Player.Instance.SetPlayerOptionEnabled(true);
        _game.Health.Kill();
        _game.Press(KeyCode.Escape);
        Assert.False(Menu.IsOpen());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_map_opens_the_grab_tutorial_after_its_delay_and_only_for_hold_to_grip(bool holdToGrip)
    {
        Options.PlayerHoldToGrip = holdToGrip;
        _game.The<Map>().OpenGrabTutorial(waitTime: 1);
        _game.Run(seconds: 0.9f);
        Assert.False(Menu.IsOpen());
        _game.Run(seconds: 0.5f);
        Assert.Equal(holdToGrip, Menu.IsOpen());
    }
}
