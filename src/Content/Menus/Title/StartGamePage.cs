/*
 * Builds the two halves of the start page, save slots and costumes, and hands their objects to one
 * StartGame component that reacts to the clicks. AddSlot and AddCostumes build two variants for
 * each position, used or empty and open or locked, and file them in parallel lists. An index in
 * those lists is therefore the slot or costume number. Build then adds the dialogs and finishes
 * the panel last.
 */
namespace Content;

/// <summary>Builds the save slot and costume screens of the title, with their dialogs.</summary>
static class StartGamePage
{
    const float CardSpacing = 1.52f;
    const float CardY = 0.18f;

    /// <summary>
    /// With a spacing of 1.52, cards 1.44 wide leave a gap of 0.08.
    /// </summary>
    static readonly Vector2 CardSize = new(1.44f, 1.4f);

    public static StartGame Build(MenuPanel panel, Action back) => panel.Object.Add<StartGame>(page =>
    {
        var slots = panel.Group("Slots").WithBoard();
        slots.Heading("DataSelect.Text.Heading");
        for (var slot = 0; slot < SaveDataManager.SaveSlotCount; slot++)
        {
            // Both variants lie in the same place, so only one of them should be active at a time.
            // Each list must receive exactly one entry per pass to stay aligned with the slot
            // numbers.
            page._SaveSlots.Add(AddSlot(slots, page, slot, isUsed: true));
            page._SaveSlotsEmpty.Add(AddSlot(slots, page, slot, isUsed: false));
        }
        slots.BackButton(back);
        slots.Instructions();
        page._SaveSlotSelectScreen = slots.Object;
        page._CostumeSelectScreen = AddCostumes(panel.Group("Costumes").WithBoard(), page);

        // Only the delete dialog is given an action here. The choices of the questions below carry
        // just their captions.
        page._DeleteConfirmDialog = panel.Dialog("ConfirmDelete", "DataSelect.Text.ConfirmDelete",
            new DialogChoice("DataSelect.Text.Delete", page.DeleteSaveData, LosesProgress: true));
        page._AreaProgressStartConfirmDialog = panel.Question("ConfirmResume", StartGame.ResumeMapCaptionId,
            new("DataSelect.Text.Resume"), new(StartGame.StartOverCaptionId));
        page._MapRestartConfirmDialog = panel.Question("ConfirmRestart", StartGame.RestartCaptionId,
            new DialogChoice(StartGame.StartOverCaptionId, LosesProgress: true));
        page._MapSelectOpenConfirmDialog = panel.Question("ConfirmMapSelect", MapQuestion.MapSelectCaptionId,
            new DialogChoice(StartGame.ChooseMapCaptionId, LosesProgress: true));
        page._TextController = panel.Finish();
    });

    /// <summary>
    /// The slot arrives as a parameter, so each click handler captures its own number. Handlers
    /// made directly in the loop of Build would share one variable and see its final value.
    /// </summary>
    static SaveSlot AddSlot(MenuPanel screen, StartGame page, int slot, bool isUsed)
    {
        // The middle of three slots is centred: slots 0, 1 and 2 lie at -1.52, 0 and 1.52.
        var group = screen.Group(isUsed ? $"Slot{slot + 1}" : $"EmptySlot{slot + 1}", (slot - 1) * CardSpacing);
        var card = group.Card("Open", 0, CardY, CardSize, () => page.OnSelectSaveSlot(slot), out var button);
        card.Literal($"{slot + 1}", -0.56f, 0.55f, 0.18f, width: 0.2f, color: Palette.PaleGold);
        // Stays null for a used slot, which has no such note.
        SceneObject? damagedNote = null;
        if (isUsed)
        {
            // To the right, away from the Back button below.
            group.Button("Delete", "DataSelect.Text.Delete", 0.27f, -0.68f, 0.9f, () => page.OnClickDeleteSaveButton(slot), height: 0.2f);
        }
        else
        {
            card.Text("DataSelect.Text.NewGame", 0, 0, 0.16f, width: 1.3f);
            damagedNote = card.Text("DataSelect.Text.Damaged", 0, -0.36f, 0.09f, width: 1.3f, color: MenuPanel.Muted, lines: 2).Object;
        }

        // The value texts are created for the empty variant too, so these fields are set in both;
        // only the labels beside them are left out.
        return group.Object.Add(new SaveSlot
        {
            _Button = button,
            _TextSaveTime = card.Text(null, 0.02f, 0.55f, 0.09f, width: 0.9f, color: MenuPanel.Muted),
            _DamagedNote = damagedNote,
            _ShieldIcon = card.Icon("Shield", MenuTextures.Shield, 0.58f, 0.55f, size: 0.16f).Object,
            _TextMap = AddValue("DataSelect.Text.Map", 0.26f),
            _TextProgressTime = AddValue("DataSelect.Text.PlayTime", 0.02f),
            _TextScore = AddValue("Result.Text.Score", -0.22f, hasOwnColon: true),
            _TextCostume = card.Text(null, 0, -0.5f, 0.09f, width: 1.32f, Align.Start),
        });

        TextMesh AddValue(string labelId, float y, bool hasOwnColon = false)
        {
            const float ColonWidth = 0.12f;
            if (isUsed) card.Text(labelId, -0.45f, y, 0.09f, width: 0.44f, Align.Start, MenuPanel.Muted);
            if (isUsed && !hasOwnColon) card.Literal("：", -0.16f, y, 0.1f, width: 0.14f, Align.Start);
            // The text shrinks by the indent and its centre moves by half of it, which keeps the
            // right edge at 0.7. With a separate colon it spans -0.11 to 0.7; without one it
            // starts at -0.23.
            var indent = hasOwnColon ? 0 : ColonWidth;
            return card.Text(null, 0.235f + indent / 2, y, 0.1f, width: 0.93f - indent, Align.Start);
        }
    }

    static SceneObject AddCostumes(MenuPanel screen, StartGame page)
    {
        // The slots are the half that is seen first, so the costumes start hidden.
        screen.Object.SetActive(false);
        screen.Heading("DataSelect.Text.Costume");
        // The loop variable of a foreach is new in each pass, so every click handler keeps its own
        // costume number.
        foreach (var costume in Enumerable.Range(0, Const.CostumeTypeCount))
        {
            var x = (costume - 1) * CardSpacing;
            var open = screen.Card($"Costume{costume + 1}", x, CardY, CardSize, () => page.OnSelectCostume(costume), out _);
            open.Icon("Image", MenuImages.Costumes[costume], 0, 0.14f, size: 1);
            open.Text($"DataSelect.Text.Costume{costume + 1}", 0, -0.52f, 0.12f, width: 1.34f);
            page._CostumeSlots.Add(open.Object);

            // A plain group instead of a card, so a locked costume has no click action.
            var locked = screen.Group($"LockedCostume{costume + 1}", x, CardY);
            locked.Icon("Image", MenuImages.LockedCostume, 0, 0.14f, size: 1);
            locked.Text("DataSelect.Text.Locked", 0, -0.52f, 0.12f, width: 1.34f, color: MenuPanel.Muted);
            page._CostumeCloseSlots.Add(locked.Object);
        }
        screen.BackButton(page.ShowSaveSlotSelectScreen);
        screen.Instructions();
        return screen.Object;
    }
}
