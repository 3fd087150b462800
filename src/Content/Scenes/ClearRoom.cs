namespace Content;

/// <summary>The room shown after the ending; it leads back to the title.</summary>
static class ClearRoom
{
    public static void Build(Scene scene) => scene.Create("Map", o => o.Add<Map>(m =>
    {
        m._BGMID = "BGM_TITLE";
        var exits = o.Add<StateMachine>(w =>
        {
            w.State("Stay").On("TITLE", "Title");
            w.State("Title", new ChangeMap { ExtraMapChangeType = ChangeMap.ExtraMap.Title });
        });
        var panel = new MenuRoom(Palette.Of(3)).Build(m, partnerSide: -1);
        panel.Text("Clear.Text.Heading", 0, 0.25f, 0.22f, width: 3.4f);
        panel.Button("Title", "Menu.Text.Title", 0, -0.45f, 1.3f, () => exits.Send("TITLE"));
        panel.Text("Common.Text.ControlInstructions", 0, -0.82f, 0.075f);
        m._EnterEvent += panel.Finish().ChangeLanguage;
    }));
}
