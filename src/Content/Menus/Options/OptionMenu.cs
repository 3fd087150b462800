/*
 * Assembles the option menu on a hidden object and hands its parts to a PlayerOption component,
 * which runs it from then on. Build makes the board, then the tabs, the settings windows from
 * OptionWindows, the tutorial pages, the footer and the exit dialogs, and stores what the menu
 * must later show, hide or fill in the component's fields. The class keeps no state of its own.
 * Order matters in two places: the settings windows must be in _Windows before AddTutorials
 * appends to it, and Finish comes last.
 */
using static Game.PlayerOption;

namespace Content;

/// <summary>Builds the option menu. The player rig has one, which opens at arm's length, and the title has another.</summary>
static class OptionMenu
{
    const float TabRowY = 1.15f;
    const float TabRowWidth = 4.62f;
    /// <summary>
    /// Slots -2 to 2 put the button centres at -1.86 to 1.86. With buttons 0.89 wide the row ends
    /// at ±2.305, nearly flush with the tab row's ±2.31.
    /// </summary>
    const float FooterSpacing = 0.93f;

    /// <summary>
    /// A board laid out for ViewDistance looks the same size from a distance of 1 once it is shrunk
    /// by 1 / ViewDistance; a distance of 4, say, would give a scale of 0.25.
    /// </summary>
    public static void BuildForPlayer(SceneObject o) => Build(o, scale: 1 / MenuPanel.ViewDistance, isIngame: true);

    public static PlayerOption Build(SceneObject o, float scale, bool isIngame)
    {
        // Nothing below switches this object on again, so the menu stays hidden until it is
        // opened.
        o.SetActive(false);
        var panel = new MenuPanel(o.Child("Board", b => b.Transform.LocalScale = new Vector3(scale))).WithBoard();
        return o.Add<PlayerOption>(m =>
        {
            AddTabs(panel, m);
            m._PlayerOptionSound = OptionWindows.Sound(panel.Page("Sound"));
            m._PlayerOptionMove = OptionWindows.Move(panel.Page("Movement"));
            m._PlayerOptionGraphics = OptionWindows.Graphics(panel.Page("Graphics"));
            m._PlayerOptionDifficulty = OptionWindows.Difficulty(panel.Page("Difficulty"));
            // Replaces the whole list, so windows appended earlier would be lost; AddTutorials
            // therefore has to follow.
            m._Windows = [m._PlayerOptionSound, m._PlayerOptionMove, m._PlayerOptionGraphics, m._PlayerOptionDifficulty];
            AddTutorials(panel, m);

            m._DefaultButton = FooterButton(panel, "Defaults", "Option.Text.Defaults", -2, m.SetDefault).Object;
            m._CloseButton = FooterButton(panel, "Close", isIngame ? "Option.Text.Close" : "Menu.Text.Back", 2, Close).Object;
            // Shares slot 2 and the Close action with the button above, so the two must not be
            // visible together; this one starts hidden.
            m._GameStartButton = FooterButton(panel, "Start", "Main.Text.Start", 2, Close).Object;
            m._GameStartButton.SetActive(false);
            AddIngameButtons(panel, m);
            m._MapName = panel.Text(null, -2, -1.22f, 0.09f, width: 0.6f, Align.Start, Palette.PaleGold);
            m._DebugPage = DebugCanvas.BuildMenuPage(panel.Page("Debug"));
            // Off the middle, where the player's hand would cover the end of the line.
            panel.Instructions(ControlInstructions.OptionCaptionId(isIngame), x: -0.3f);
            panel.OnBack(Close);
            m._TextController = panel.Finish();

            void Close() => m.Close(forcedClose: false);
        });
    }

    static void AddTabs(MenuPanel panel, PlayerOption menu)
    {
        var modes = Enum.GetValues<OptionMode>();
        var width = TabRowWidth / (PlatformUtils.HasGraphicsOptions ? modes.Length : modes.Length - 1);
        // Centre of the first tab. Six tabs, for instance, would be 0.77 wide and run from -1.925
        // to 1.925.
        var x = (width - TabRowWidth) / 2;
        foreach (var mode in modes)
        {
            var tab = panel.Button($"{mode}", $"Option.Tab.{mode}", x, TabRowY, width - 0.03f,
                () => menu.OnClickOptionModeChangeButton((int)mode));
            tab._IsSelectedOverNonInteractable = true;
            // Long names fit without standing out as smaller.
            tab._Caption!.AutoSizeMax = 1;
            // Without graphics options their tab is still made and listed, so _Tabs keeps the
            // order of the enum, but x stays put and the next tab takes the same place.
            menu._Tabs.Add(tab);
            if (mode != OptionMode.GraphicsOption || PlatformUtils.HasGraphicsOptions) x += width;
        }
    }

    static VRUIButton FooterButton(MenuPanel panel, string name, string captionId, int position, Action onClick) =>
        panel.Button(name, captionId, position * FooterSpacing, MenuPanel.FooterY, FooterSpacing - 0.04f, onClick);

    static void AddIngameButtons(MenuPanel panel, PlayerOption menu)
    {
        var buttons = panel.Group("Ingame");
        // The buttons are built for the title's menu too, so they start hidden; the group lets the
        // menu show all three with one switch.
        buttons.Object.SetActive(false);
        menu._IngameButtons = buttons.Object;
        menu._EventSkipButton = FooterButton(buttons, "Skip", "Option.Text.Skip", -1, menu.OnClickEventSkipButton);
        menu._MapRestartButton = FooterButton(buttons, "Restart", "Option.Text.Restart", 0, menu.OnClickMapRestartButton);
        FooterButton(buttons, "Title", "Menu.Text.Title", 1, menu.OnClickTitleButton);

        // Close first: a map change waits for fades, which don't advance while the game is paused.
        var exits = new MenuExits(menu.Object, beforeLeaving: () => menu.Close(forcedClose: true));
        // The dialogs are made on the panel and not on the group, so they don't depend on the
        // buttons being visible.
        menu._MapRestartConfirmDialog = exits.MapRestartDialog(panel, losesProgress: true);
        menu._AreaProgressRestartConfirmDialog = exits.AreaRestartDialog(panel);
        menu._TitleConfirmDialog =
            panel.Dialog("ConfirmTitle", TitleConfirmCaptionId, new DialogChoice("Menu.Text.Title", exits.GoToTitle));
    }

    static void AddTutorials(MenuPanel panel, PlayerOption menu)
    {
        var grab = panel.Page("GrabPage");
        menu._GrabTutorialImages = AddLessons(grab,
            ("Shoot", "Help.Text.Shoot"), ("Strong", "Help.Text.Strong"), ("SetDown", "Option.Text.GrabTutorialText2"));

        // The keys for walking are the same for both moving hands.
        var move = panel.Page("MovePage");
        var normal = move.Group("Normal");
        var reverse = move.Group("Reverse");
        // Both groups fill the same spot with the same lessons, so the menu needs their objects to
        // show one and hide the other.
        menu._MoveTutorialNormal = normal.Object;
        menu._MoveTutorialReverse = reverse.Object;
        menu._MoveTutorialNormalImages = AddWalking(normal);
        menu._MoveTutorialReverseImages = AddWalking(reverse);

        var magnet = panel.Page("MagnetPage");
        menu._MagnetTutorialImages =
            AddLessons(magnet, ("Catch", "Option.Text.MagnetTutorialText1"), ("Pull", "Option.Text.MagnetTutorialText2"));
        menu._MagnetTutorialOneHand = magnet.Text("Option.Text.MagnetOneHand", 0, -0.76f, 0.09f, width: 4.2f).Object;

        // The pages follow the four settings windows as entries 4 to 6, in this order, and each
        // gets a text controller of its own.
        foreach (var page in (MenuPanel[])[grab, move, magnet])
            menu._Windows.Add(page.Object.Add(new PlayerOptionWindow { _TextController = page.Finish() }));

        static List<TutorialObject> AddWalking(MenuPanel page) => AddLessons(page,
            ("Walk", "Option.Text.MoveTutorialText"), ("Carry", "Help.Text.Carry"), ("Heal", "Help.Text.Heal"));
    }

    /// <summary>Lessons side by side: a short film from the game, with the keys below it.</summary>
    static List<TutorialObject> AddLessons(MenuPanel page, params (string Film, string CaptionId)[] lessons)
    {
        const float Spacing = 1.54f;
        var pictureSize = new Vector2(1.44f, 0.81f);
        var films = new List<TutorialObject>();
        foreach (var (i, (film, captionId)) in lessons.Index())
        {
            // Centres the row on 0: three lessons sit at -1.54, 0 and 1.54, two at -0.77 and 0.77.
            // Dividing by 2f matters, since whole-number division would push an even count off
            // centre.
            var x = (i - (lessons.Length - 1) / 2f) * Spacing;
            var flipbook = MenuImages.Film(film);
            // The film's first picture gives the initial texture, so a film needs at least one.
            var image = page.Image(film, flipbook.Images[0].Texture, x, 0.5f, pictureSize);
            // So that all lessons are in the same size.
            page.Text(captionId, x, -0.34f, 0.1f, pictureSize.X, lines: 5).WrapsFirst = true;
            films.Add(new TutorialObject
            {
                _Image = image.Object.Add(new AnimatedImage { _Renderer = image }),
                _ImageDataMap = [new(DefaultImageKey, flipbook)],
            });
        }
        return films;
    }
}
