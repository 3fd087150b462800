/*
 * Turns a menu choice into a change of map through a small state machine that rests in Stay until
 * an event names an exit. The dialogs and GoToTitle all go through Leave, which runs the optional
 * callback first and then sends the event.
 */
namespace Content;

/// <summary>The ways to leave a map from a menu, with the dialogs that confirm them.</summary>
sealed class MenuExits
{
    readonly StateMachine _stateMachine;
    readonly Action? _beforeLeaving;

    public MenuExits(SceneObject o, Action? beforeLeaving = null)
    {
        _beforeLeaving = beforeLeaving;
        _stateMachine = o.Add<StateMachine>(m =>
        {
            m.Title = "Exits";
            m.State("Stay");
            m.State("Area", new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.Retry, ClearAreaProgress = false });
            // Differs from the Area state only in clearing the progress within the map, so the
            // retry begins at its start.
            m.State("Map", new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.Retry, ClearAreaProgress = true });
            m.State("Title", new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.Title });
            m.On("AREA", "Area").On("MAP", "Map").On("TITLE", "Title");
        });
    }

    public void GoToTitle() => Leave("TITLE");

    public SceneObject MapRestartDialog(MenuPanel panel, bool losesProgress) => panel.Dialog("RestartMap",
        losesProgress ? "GameOver.Text.ConfirmMap" : "GameOver.Text.ConfirmRetry",
        new DialogChoice("DataSelect.Text.StartOver", () => Leave("MAP"), losesProgress));

    /// <summary>
    /// FromArea shares the lower row with Cancel, at x = -0.75 and 0.75, while FromStart stands
    /// alone in the middle of the row above.
    /// </summary>
    public SceneObject AreaRestartDialog(MenuPanel panel) => panel.Dialog("RestartArea", "GameOver.Text.ConfirmArea",
        new("GameOver.Text.FromArea", () => Leave("AREA")),
        new("GameOver.Text.FromStart", () => Leave("MAP"), LosesProgress: true));

    void Leave(string eventName)
    {
        _beforeLeaving?.Invoke();
        _stateMachine.Send(eventName);
    }
}
