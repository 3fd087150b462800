namespace Tests;

public sealed class OptionMenuTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();
    readonly Controls _desk;

    public OptionMenuTests()
    {
        _desk = _game.UseDesktopControls();
        Player.Instance.SetDefaultHandType(Player.HandType.HandDevice);
        Player.Instance.SetPlayerOptionEnabled(true);
        _game.Step();
    }

    public void Dispose() => _game.Dispose();

    PlayerOption Menu => _game.The<PlayerOption>();

    /// <summary>Steers the pointer onto a button with the mouse and clicks.</summary>
    void Click(string button)
    {
        for (var i = 0; i < 60; i++)
        {
            var hand = Devices.Space!.RightHand!;
            var toButton = _game.Object($"Option/Board/{button}").Transform.Position - hand.Position;
            var error = new Vector2(Maths.DeltaAngle(hand.Rotation.Yaw(), Maths.LookRotation(toButton).Yaw()),
                Maths.DeltaAngle(hand.Euler.X, Maths.LookRotation(toButton).ToEuler().X));
            _desk.MoveMouse(error * 3);
            _game.Step();
        }
        _game.Press(KeyCode.MouseLeft);
    }

    [Fact]
    public void Escape_toggles_the_menu_and_pauses_the_game()
    {
        _game.Press(KeyCode.Escape);
        var opened = Clock.Now;
        Assert.Equal((true, Player.HandType.MenuHand), (Menu.IsOpen(), Player.Instance.CurrentHandType));
        Click("Warp");
        Click("SmoothTurn");
        Assert.Equal(opened, Clock.Now);

        _game.Press(KeyCode.Escape);
        Assert.Equal((false, Player.HandType.HandDevice), (Menu.IsOpen(), Player.Instance.CurrentHandType));
        Assert.True(Clock.Now > opened);
        Assert.Equal(
            (PlayerOptions.MoveMode.WarpMove, PlayerOptions.TurnMode.Smooth), (Player.Instance.MoveMode, Player.Instance.MoveTurnMode));
        SaveDataManager.Instance.LoadAllSaveData();
        Assert.Equal(PlayerOptions.MoveMode.WarpMove, SaveDataManager.Instance.SystemData.PlayerMoveMode);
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

        _game.Press(KeyCode.Escape);
        Assert.Equal((1, 1, true), (Clock.Scale, music.Volume, bowl.IsPlaying));
        Assert.Equal(musicWas + 2, music.Time, 0.2f);
        Assert.Equal(bowlWas, bowl.Time, 0.2f);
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
        Click("Warp");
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
    public void The_title_button_works_while_paused()
    {
        _game.Press(KeyCode.Escape);
        Click("Title");
        Assert.True(GameManager.Instance.IsLoading && !Menu.IsOpen());
        _game.Arrive();
        Assert.Equal("Main", GameManager.Instance.CurrentMapData?.Id);
    }

    [Fact]
    public void The_menu_stays_closed_during_fades_when_disabled_and_after_death()
    {
        ScreenFade.Play(Color.Black, 0.1f, 0);
        _game.Press(KeyCode.Escape);
        Assert.False(Menu.IsOpen());
        _game.Run(seconds: 1);

        _game.Press(KeyCode.Escape);
        Assert.True(Menu.IsOpen());
        Player.Instance.SetPlayerOptionEnabled(false);
        Assert.True(!Menu.IsOpen() && !Framework.Instance.IsPause());
        _game.Press(KeyCode.Escape);
        Assert.False(Menu.IsOpen());

        Player.Instance.SetPlayerOptionEnabled(true);
        _game.Health.Kill();
        _game.Press(KeyCode.Escape);
        Assert.False(Menu.IsOpen());
    }
}
