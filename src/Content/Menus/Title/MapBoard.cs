/*
 * Lays out the map selection on a title page and wires its start dialog. Build turns the filtered
 * map table into chapter rows, and AddEntry gives each map a card whose texts and icons go to a
 * MapSelectObjectOpen. A click on a card passes the map's ID to the MapSelect, whose actions also
 * serve the dialog's buttons. Everything is filled in inside the callback of Add, and Finish comes
 * last.
 */
namespace Content;

/// <summary>Builds the map selection: a row for each chapter, with an entry for each scored map.</summary>
static class MapBoard
{
    const float TopY = 1.1f;
    const float FirstEntryX = -1.8f;

    /// <summary>
    /// Both steps exceed the entry size by 0.025, which is the gap between neighbouring cards.
    /// </summary>
    static readonly Vector2 Spacing = new(0.62f, 0.345f), EntrySize = new(0.595f, 0.32f);

    public static MapSelect Build(MenuPanel panel, StartGameDifficulty difficulty, Action back) => panel.Object.Add<MapSelect>(board =>
    {
        // The page starts hidden, and nothing in Build shows it again.
        panel.Object.SetActive(false);
        panel.WithBoard();
        board._DifficultySelectScreen = difficulty;
        // Maps that name another map as their start are left out. Nothing is sorted, so entries
        // keep the order of the table.
        var maps =
            Tables.Get<MapSO>("maps").List.Where(map => map.Id.StartsWith("Ch", StringComparison.Ordinal) && map.StartMapId == map.Id);
        foreach (var chapter in maps.GroupBy(map => map.ChapterNo))
        {
            // The row follows from the chapter number, not from a running index: chapter 1 lies at
            // 1.1, chapter 3 at 1.1 - 2 * 0.345 = 0.41. A missing number would leave its row
            // empty.
            var y = TopY - (chapter.Key - 1) * Spacing.Y;
            var label = panel.Literal($"{chapter.Key}", -2.29f, y, 0.15f, width: 0.28f, Align.End, Palette.PaleGold);
            board._ChapterNoArray = [.. board._ChapterNoArray, label];
            foreach (var (i, map) in chapter.Index()) AddEntry(panel, board, map, FirstEntryX + i * Spacing.X, y);
        }

        panel.Icon("Star", MenuTextures.StarOn, -0.9f, MenuPanel.FooterY, size: 0.14f);
        panel.Text("Result.Text.Stars", -0.15f, MenuPanel.FooterY, 0.1f, width: 1.3f, Align.Start, MenuPanel.Muted);
        panel.Icon("SecretPoint", MenuTextures.SecretOn, 0.7f, MenuPanel.FooterY, size: 0.14f);
        panel.Text("Result.Text.Secrets", 1.45f, MenuPanel.FooterY, 0.1f, width: 1.3f, Align.Start, MenuPanel.Muted);
        panel.BackButton(() =>
        {
            board.Hide();
            back();
        });
        panel.Instructions();

        var dialog = panel.DialogPage("ConfirmStart", "MapSelect.Text.Confirm");
        // Built without a caption ID, because the name depends on the entry that gets chosen.
        board._DialogMapName = dialog.Text(null, 0, 0.95f, 0.26f, width: 3, color: Palette.PaleGold);
        dialog.DialogButton("Main.Text.Start", 0, 2, board.MapStartAction);
        dialog.DialogButton("Dialog.Text.Cancel", 1, 2, board.DialogCloseAction);
        // Going back takes the same path as Cancel.
        dialog.OnBack(board.DialogCloseAction);
        dialog.Finish();
        board._MapStartConfirmDialog = dialog.Object;
        board._TextController = panel.Finish();
    });

    static void AddEntry(MenuPanel panel, MapSelect board, MapSO.Data map, float x, float y)
    {
        var card = panel.Card(map.Id, x, y, EntrySize, () => board.DialogOpenAction(map.Id), out var button);
        card.Literal(map.GetDisplayName(), -0.16f, 0.07f, 0.09f, width: 0.2f, Align.Start);
        card.Object.Add(new MapSelectObjectOpen
        {
            _MapId = map.Id,
            _MapSelect = board,
            _MapSelectButtonOpen = button,
            _ScoreStarRenderers = card.Icons("Star", MenuTextures.StarOff, Const.MapRankMax, 0, 0.07f, size: 0.066f),
            _SecretPointRenderers = card.Icons("SecretPoint", MenuTextures.SecretOff, Const.SecretPointMax, 0.194f, 0.07f, size: 0.06f),
            _ScoreStarActive = MenuTextures.StarOn,
            _ScoreStarNonActive = MenuTextures.StarOff,
            _SecretPointActive = MenuTextures.SecretOn,
            _SecretPointNonActive = MenuTextures.SecretOff,
            _ClearTime = card.Text(null, -0.125f, -0.06f, 0.072f, width: 0.27f, Align.Start),
            _ScoreValue = card.Text(null, 0.135f, -0.06f, 0.072f, width: 0.25f, Align.End),
            _TexturesButtonOpenBright = [MenuTextures.Buttons[(int)VRUIButton.ButtonType.Selected]],
            _TexturesButtonOpenDark = [MenuTextures.Buttons[(int)VRUIButton.ButtonType.Normal]],
        });
    }
}
