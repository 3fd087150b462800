namespace Content;

/// <summary>The game-over room: the menu terrace at night. It offers a retry or a return to the title.</summary>
static class GameOverRoom
{
    static readonly Color MutedText = Color.Hex("#B9C3D4");
    static readonly Weather Night = Palette.SkyWeather("#1A2342", "#4F7CA3") with
    {
        SunColor = Color.Hex("#BFD4F2"),
        SunYaw = -40,
        SunElevation = 38,
        MistHeight = -2.5f,
        MistDepth = 12,
    };

    static readonly MenuRoom Room = new(Palette.Of(2) with
    {
        Stone = Color.Hex("#6E7C93"),
        Accent = Color.Hex("#5B4A78"),
        Light = Color.Hex("#9FD0FF"),
        Weather = Night with { Fog = Color.Hex("#3F6488E0"), FogDistance = 10, FogLength = 90, Mist = Color.Hex("#5F87A8") },
    });

    public static void Build(Scene scene) => scene.Create("Map", o => o.Add<Map>(m =>
    {
        m._BGMID = "BGM_GAMEOVER";
        var panel = Room.Build(m, partnerSide: 1);
        var screen = o.Add<GameOver>(g => BuildBoard(g, panel, BuildExits(o)));
        m._EnterEvent += screen.ChangeLanguage;
    }));

    /// <summary>The state machine that changes the map, with one event for each choice.</summary>
    static StateMachine BuildExits(SceneObject o) => o.Add<StateMachine>(m =>
    {
        m.Title = "Exits";
        m.State("Choose");
        m.State("Area", new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.Retry, ClearAreaProgress = false });
        m.State("Map", new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.Retry, ClearAreaProgress = true });
        m.State("Title", new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.Title });
        m.On("AREA", "Area").On("MAP", "Map").On("TITLE", "Title");
    });

    static void BuildBoard(GameOver screen, MenuPanel panel, StateMachine exits)
    {
        panel.Text("GameOver.Text.Heading", 0, 0.3f, 0.24f, width: 3.4f);
        panel.Button("Restart", "GameOver.Text.Restart", -0.75f, -0.4f, 1.3f, screen.OnClickMapRestartButton);
        panel.Button("Title", "Menu.Text.Title", 0.75f, -0.4f, 1.3f, () => exits.Send("TITLE"));
        panel.Text("Common.Text.ControlInstructions", 0, -0.82f, 0.075f, color: MutedText);

        screen._MapRestartConfirmDialog = panel.Dialog("RestartMap", "GameOver.Text.ConfirmMap",
            ("GameOver.Text.Restart", () => exits.Send("MAP")), ("Menu.Text.Back", null));
        screen._AreaProgressRestartConfirmDialog = panel.Dialog("RestartArea", "GameOver.Text.ConfirmArea",
            ("GameOver.Text.FromArea", () => exits.Send("AREA")), ("GameOver.Text.FromStart", () => exits.Send("MAP")),
            ("Menu.Text.Back", null));
        screen._TextController = panel.Finish();
    }
}
