/*
 * Builds the title's difficulty prompt on a given panel and wires it to a StartGameDifficulty
 * component. Build uses AddChoices for the two cards and AddConfirmations for the two questions;
 * the option menu calls the same two methods with its own component, so neither may rely on the
 * title's prompt.
 */
namespace Content;

/// <summary>Builds the difficulty prompt of the title. The option menu shares its choices and confirmations.</summary>
static class DifficultyPrompt
{
    public static StartGameDifficulty Build(MenuPanel panel) => panel.Object.Add<StartGameDifficulty>(prompt =>
    {
        panel.Object.SetActive(false);
        panel.WithBoard().Heading("Difficulty.Text.Heading");
        AddChoices(panel, prompt.OnClickNormalModeButton, prompt.OnClickShieldModeButton);
        (prompt._NormalConfirmDialog, prompt._ShieldConfirmDialog) = AddConfirmations(panel);
        // The two toggles lie on top of each other and one is shown at a time. Each passes the
        // state it leads to: the one shown while the setting is on sends false.
        prompt._NoPromptToggleOn = AddToggle("NoPromptOn", turnsOn: false);
        prompt._NoPromptToggleOff = AddToggle("NoPromptOff", turnsOn: true);
        panel.Instructions();
        panel.BackButton(prompt.Cancel);
        prompt._TextController = panel.Finish();

        SceneObject AddToggle(string name, bool turnsOn) =>
            panel.Button(name, $"Difficulty.Text.{name}", 0, MenuPanel.FooterY, 2.2f, () => prompt.OnClickNoPromptToggle(turnsOn)).Object;
    });

    public static (VRUIButton Normal, VRUIButton Shield) AddChoices(MenuPanel panel, Action onNormal, Action onShield)
    {
        return (AddCard("Normal", -1.1f, MenuTextures.StarOn, onNormal), AddCard("Shield", 1.1f, MenuTextures.Shield, onShield));

        VRUIButton AddCard(string name, float x, Texture icon, Action onClick)
        {
            // The card serves as the panel for its icon and texts, whose positions are relative to
            // it, while the button inside is what callers store. Cards 2 wide at ±1.1 leave a gap
            // of 0.2.
            var card = panel.Card(name, x, 0.08f, new Vector2(2, 1.5f), onClick, out var button);
            card.Icon("Icon", icon, 0, 0.45f, size: 0.36f);
            card.Text($"Difficulty.Text.{name}", 0, 0.08f, 0.2f, width: 1.8f);
            card.Text($"Difficulty.Text.{name}Info", 0, -0.38f, 0.11f, width: 1.8f, lines: 3);
            return button;
        }
    }

    public static (GenericDialog Normal, GenericDialog Shield) AddConfirmations(MenuPanel panel)
    {
        // Both questions offer the same answers in the same order, normal first, whichever card
        // was clicked.
        DialogChoice[] answers = [new("Difficulty.Text.Normal"), new("Difficulty.Text.Shield")];
        return (panel.Question("ConfirmNormal", "Difficulty.Text.ConfirmNormal", answers),
            panel.Question("ConfirmShield", "Difficulty.Text.ConfirmShield", answers));
    }
}
