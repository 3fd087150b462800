/*
 * Creates the scene shown after a defeat, from a menu room with a recoloured palette and night
 * weather. Build makes the room, then BuildBoard fits the panel with two buttons and two restart
 * dialogs, and entering the map makes the screen apply the current language. The exits do the
 * actual leaving; the screen only receives the dialogs.
 */
namespace Content;

/// <summary>The game-over room: the menu terrace at night. It offers a retry or a return to the title.</summary>
static class GameOverRoom
{
    /// <summary>
    /// Must stay above Room: static fields are initialised in the order of the text, and Room reads
    /// this one.
    /// </summary>
    static readonly Weather Night = Palette.SkyWeather("#1A2342", "#4F7CA3") with
    {
        SunColor = Color.Hex("#BFD4F2"),
        SunYaw = -40,
        SunElevation = 38,
        Fog = Color.Hex("#3F6488E0"),
        FogDistance = 10,
        FogLength = 90,
        Mist = Color.Hex("#5F87A8"),
        MistHeight = -2.5f,
        MistDepth = 12,
    };

    static readonly MenuRoom Room = new(Palette.Of(2) with
    {
        Stone = Color.Hex("#6E7C93"),
        Accent = Color.Hex("#5B4A78"),
        Light = Color.Hex("#9FD0FF"),
        Weather = Night,
    });

    public static void Build(Scene scene) => scene.Create("Map", o => o.Add<Map>(m =>
    {
        m._BGMID = "BGM_GAMEOVER";
        var panel = Room.Build(m, partnerSide: 1);
        var screen = o.Add<GameOver>(g => BuildBoard(g, panel, new MenuExits(o)));
        m._EnterEvent += screen.ChangeLanguage;
    }));

    static void BuildBoard(GameOver screen, MenuPanel panel, MenuExits exits)
    {
        panel.Text("GameOver.Text.Heading", 0, 0.4f, 0.28f, width: 4.4f);
        panel.DialogButton("GameOver.Text.Restart", 0, 2, screen.OnClickMapRestartButton);
        panel.DialogButton("Menu.Text.Title", 1, 2, exits.GoToTitle);
        panel.Instructions();
        // Both dialogs are built inactive. With losesProgress false, starting over stands in the
        // ordinary row beside Cancel.
        screen._MapRestartConfirmDialog = exits.MapRestartDialog(panel, losesProgress: false);
        screen._AreaProgressRestartConfirmDialog = exits.AreaRestartDialog(panel);
        screen._TextController = panel.Finish();
    }
}
