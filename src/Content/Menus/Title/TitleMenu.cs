/*
 * Assembles the title scene's menu under one OutgameMain, which receives every page and whose
 * methods the buttons call. Build creates the pages in order of dependence: the start page needs
 * the title page and the difficulty prompt, and the map board needs the prompt as well. Pages that
 * can overlap get different depths, with the loading blocker in front. Maps that need no save slot
 * are entered through EnterWithoutSlot.
 */
namespace Content;

/// <summary>Builds the menu of the title scene and connects its pages.</summary>
static class TitleMenu
{
    /// <summary>Pages that may be shown together lie in layers this far apart; each has room for its dialogs.</summary>
    const float LayerDepth = 0.16f;

    public static OutgameMain Build(SceneObject o) => o.Add<OutgameMain>(main =>
    {
        var root = new MenuPanel(o);
        main._SelectPlayStyle = BuildPlayStylePage(root.Page("PlayStyle"), main);
        // The title page lies at -0.16, ordinary pages at 0, the difficulty prompt at 0.16 and the
        // blocker at 0.32.
        main._TitlePage = BuildTitlePage(root.Page("TitlePage", -LayerDepth), main);
        main._LicensePage = PageViewers.BuildLicenses(root.Page("Licenses"), main.ShowTitle);
        main._PlayerOption = OptionMenu.Build(o.Child("TitleOption"), scale: 1, isIngame: false);

        var start = main._StartGamePage = StartGamePage.Build(root.Page("StartGame"), main.ShowTitle);
        start._TitlePage = main._TitlePage.Object;
        // Must be set before the next statement, which passes it on to the map board.
        start._DifficultySelectScreen = DifficultyPrompt.Build(root.Page("DifficultyPrompt", LayerDepth));
        // Two steps lead back: the first brings up the start page, the second picks its slot
        // screen rather than the costumes.
        start._MapSelect = MapBoard.Build(root.Page("MapBoard"), start._DifficultySelectScreen, back: () =>
        {
            main.ShowSaveSelect();
            start.ShowSaveSlotSelectScreen();
        });

        var blocker = root.Page("Blocker", 2 * LayerDepth);
        blocker.Object.Add(new BlockWhileLoading { _Collider = blocker.AddBackstop(MenuPanel.BoardSize) });
    });

    static OutgameScreen BuildPlayStylePage(MenuPanel panel, OutgameMain main)
    {
        panel.WithBoard(new Vector2(2.5f, 1.7f));
        panel.Text("Main.Text.PlayStyle", 0, 0.45f, 0.18f, width: 2.35f, color: Palette.PaleGold);
        panel.Text("Main.Text.PlayStyleInfo", 0, 0.1f, 0.1f, width: 2.35f, color: MenuPanel.Muted, lines: 2);
        // Captions and positions derive from the enum: value 0 lies at -0.6 and value 1 at 0.6. A
        // further style needs a matching Option.Text caption and more room on the board.
        foreach (var style in Enum.GetValues<PlayerOptions.PlayStyle>())
            panel.Button($"{style}", $"Option.Text.{style}", (int)style * 1.2f - 0.6f, -0.3f, 1.1f, () => main.SelectPlayStyle((int)style),
                0.3f);
        panel.Text(ControlInstructions.CaptionId, 0, -0.68f, 0.09f, width: 2.35f, color: MenuPanel.Muted);
        // Esc keeps the choice of the last run.
        panel.OnBack(() => main.SelectPlayStyle((int)SaveDataManager.Instance.SystemData.PlayerPlayStyle));
        return panel.Object.Add(new OutgameScreen { _TextController = panel.Finish() });
    }

    static OutgameScreen BuildTitlePage(MenuPanel page, OutgameMain main)
    {
        page.AddBackstop(new Vector2(2.4f, 2.6f));
        var buttons = page.Group("Buttons");
        buttons.Button("Start", "Main.Text.Start", 0, 0, 1.5f, main.SetStartGame, height: 0.34f);
        AddSmallButton("SaveData", -1, 0, main.ShowSaveSelect);
        AddSmallButton("Options", 1, 0, main.ShowOptions);
        // Built before the Course button, whose click handler opens it.
        var testMaps = page.Dialog("TestMaps", "Main.Text.TestMaps",
            new("Main.Text.Course", () => EnterWithoutSlot("Test_Gimmicks")),
            new("Main.Text.Workshop", () => EnterWithoutSlot(Workshop.MapId)));
        AddSmallButton("Course", -1, 1, () => testMaps.SetActive(true));
        var credits = AddSmallButton("Credits", 1, 1, () => EnterWithoutSlot(Const.CreditMapID));
        AddSmallButton("Licenses", -1, 2, main.ShowLicense);
        AddSmallButton("Quit", 1, 2, Loop.RequestQuit);

        var animator = page.Object.Add<Animator>();
        // The clips address this group by the name "Buttons", so renaming it means changing the
        // clips as well.
        animator.AddBone(buttons.Object.Transform);
        animator.Controller = Entrance();
        page.Object.Add(new Title { _Animator = animator, _CreditButton = credits });
        return page.Object.Add(new OutgameScreen { _TextController = page.Finish() });

        // The name doubles as the end of the caption ID. Sides -1 and 1 give the columns at -0.5
        // and 0.5; row 2 lies at -0.38 - 2 * 0.28 = -0.94.
        VRUIButton AddSmallButton(string name, int side, int row, Action onClick) =>
            buttons.Button(name, $"Main.Text.{name}", side * 0.5f, -0.38f - row * 0.28f, 0.96f, onClick);
    }

    /// <summary>The buttons unfold: slowly at the first title of a run, quickly afterwards.</summary>
    static AnimatorController Entrance()
    {
        var controller = new AnimatorController("TitleEntrance").Bools("StartUp");
        var layer = controller.Layer("Base");
        // Holds the height at zero as the starting pose. One of the two transitions always applies
        // and neither blends, so the clip's length does not delay the unfolding.
        var folded = layer.State("Folded", new AnimationClip(1, p => p.Scale("Buttons", new Vector3(1, 0, 1))));
        folded.To("Slow").When("StartUp").Over(0);
        folded.To("Quick").Unless("StartUp").Over(0);
        layer.State("Slow", Unfold(seconds: 0.8f));
        layer.State("Quick", Unfold(seconds: 0.12f));
        return controller;

        // Each key is a time followed by a scale, so only the height grows, from 0 to 1.
        static AnimationClip Unfold(float seconds) => new AnimationClip(seconds).Scale("Buttons", (0, 1, 0, 1), (seconds, 1, 1, 1));
    }

    static void EnterWithoutSlot(string mapId)
    {
        // A second click must not take the slot away from a game that is already starting.
        if (GameManager.Instance.IsLoading) return;
        // No real slot has this number, as slots count from 0. It is set before the map change, so
        // that the new map starts without a slot.
        SaveDataManager.Instance.CurrentSaveSlot = -1;
        GameManager.Instance.ChangeMap(mapId);
    }

    /// <summary>Covers the menu while the map changes, so that no click opens or deletes a slot behind the fade.</summary>
    sealed class BlockWhileLoading : Component
    {
        public Collider _Collider = null!;

        /// <summary>
        /// Polled on each step, so the collider is also released once loading ends.
        /// </summary>
        protected override void Step() => _Collider.Enabled = GameManager.Instance.IsLoading;
    }
}
