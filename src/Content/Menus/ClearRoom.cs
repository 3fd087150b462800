/*
 * Creates a scene whose only object carries the map, the results component and the exits' state
 * machine. Build makes the room and its panel first, then BuildBoard lays out the widgets and
 * hands them to the results component, which fills them when the map is entered. The board itself
 * decides nothing about which costume or total is shown.
 */
namespace Content;

/// <summary>The room after an ending: the totals of the play-through and the costume that it has earned.</summary>
static class ClearRoom
{
    public static void Build(Scene scene) => scene.Create("Map", o => o.Add<Map>(m =>
    {
        m._BGMID = "BGM_TITLE";
        var panel = new MenuRoom(Palette.Of(3)).Build(m, partnerSide: -1);
        m._EnterEvent += o.Add<GameResultRoom>(room => BuildBoard(room, panel, new MenuExits(o))).OnStart;
    }));

    static void BuildBoard(GameResultRoom room, MenuPanel panel, MenuExits exits)
    {
        panel.Heading("Clear.Text.Heading");
        var totals = panel.Group("Totals", y: 0.6f);
        room._MapResultWindow = totals.Object;
        room._ClearTimeText = AddTotal("Result.Text.Time", -1.65f);
        room._ClearTimeScoreText = AddTotal("Result.Text.Score", -0.55f);
        room._TextRankValue = AddTotal("Result.Text.Stars", 0.55f);
        room._TextSecretPointValue = AddTotal("Result.Text.Secrets", 1.65f);

        // The costume group and the text for no new costume share the height -0.15, so they would
        // overlap if both were active.
        var costume = panel.Group("NewCostume", y: -0.15f);
        var frame = costume.Group("Frame");
        room._NewCostume = costume.Object;
        room._NewCostumeContent = frame.Icon("Image", MenuImages.LockedCostume, -0.9f, 0, size: 0.8f);
        frame.Text("Clear.Text.NewCostume", 0.6f, 0, 0.14f, width: 2, Align.Start, lines: 2);
        room._NewCostumeTextures = MenuImages.Costumes;
        room._NewCostumeNone = panel.Text("Clear.Text.NoNewCostume", 0, -0.15f, 0.12f, width: 4.2f, lines: 2).Object;
        room._MapSelectAnnounce = panel.Text("Clear.Text.MapSelect", 0, -0.68f, 0.11f, width: 4.4f, color: Palette.PaleGold).Object;

        room._ButtonTitleOnGameResult = panel.Button("Title", "Menu.Text.Title", 0, MenuPanel.FooterY, 1.4f, exits.GoToTitle).Object;
        room._ButtonPositionUp = -0.4f;
        panel.Instructions();
        // Finish copies the captions gathered so far, so a text added after it would not be
        // localised. The groups share the panel's list and need no controller of their own.
        room._TextController = panel.Finish();

        TextMesh AddTotal(string labelId, float x)
        {
            // Columns lie 1.1 apart and are 1.05 wide, which leaves a gap of 0.05.
            totals.Text(labelId, x, 0.13f, 0.1f, width: 1.05f, color: MenuPanel.Muted);
            return totals.Text(null, x, -0.1f, 0.22f, width: 1.05f);
        }
    }
}
