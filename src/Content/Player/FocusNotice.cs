namespace Content;

/// <summary>Says why the game has stopped and the hands are gone while the window has no input focus.</summary>
sealed class FocusNotice : Component
{
    SceneObject _panel = null!;

    protected override void Wake()
    {
        var panel = new MenuPanel(Object.Child("Panel", p =>
        {
            p.Transform.LocalPosition = Vector3.UnitZ * MenuPanel.ViewDistance;
            p.SetActive(false);
        }), Pass.OnBlack).WithBoard(new Vector2(3, 0.7f));
        panel.Text("Common.Text.NoFocus", 0, 0, 0.16f, width: 2.8f, lines: 2);
        panel.Finish();
        _panel = panel.Object;
    }

    protected override void Step() => _panel.SetActive(Framework.Instance.IsPause(Framework.PauseType.VRInputFocus));
}
