namespace Tests;

public sealed class DebugToolTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter("Test_Workshop");

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_debug_canvas_and_tab_remove_themselves()
    {
        Assert.False(DebugManager.IsExists);
        Player.Instance.OpenPlayerOption();
        Assert.Empty(_game.Step().All<MenuDebugPage>());
    }

    [Fact]
    public void The_mesh_checker_lists_by_initial_and_finds_a_renderer_without_a_mesh()
    {
        for (var i = 0; i < 11; i++) SceneObject.Create($"_{i:00}").Add(new MeshRenderer { Mesh = i == 9 ? null : Mesh.FullView });
        var checker = _game.The<DebugCheckMissingMesh>();
        var player = new MenuPlayer(_game).Click("Row0");
        Assert.StartsWith("[Static] Map/", checker._TextInfo.Text);

        player.Click("StaticOn", "Key#", "Page1", "Page1", "Row1");
        Assert.Equal(("9/11", "---"), (checker._TextPage.Text, checker._ObjectListButtons[3]._Caption!.Text));
        Assert.EndsWith("Mesh: (null)", checker._TextInfo.Text);
        player.Click("Check");
        _game.RunUntil(() => checker._TextInfo.Text.Trim() == "_09");
    }

    [Fact]
    public void Holding_O_saves_a_screenshot_every_third_frame()
    {
        var capture = _game.The<Capture>();
        var temporary = Directory.CreateTempSubdirectory();
        capture.Folder = Path.Combine(temporary.FullName, "SS");
        capture.Width = capture.Height = 16;
        _game.UseDesktopControls();
        _game.Press(KeyCode.O, frames: 6);
        Assert.Equal(2, Directory.GetFiles(capture.Folder, "*.png").Length);
        temporary.Delete(recursive: true);
    }

    [Fact]
    public void The_trophy_page_splits_long_lists_and_turns_by_itself()
    {
        var trophies = SaveDataManager.Instance.SystemData.TrophyProgressList;
        trophies.Clear();
        trophies.AddRange(Enumerable.Range(0, 9).Select(i => new TrophyProgress($"T{i}")));
        var text = SceneObject.Create("Page").Add<TextMesh>();
        text.Object.Add(new DebugPageTrophyProgress { _Text = text });
        Assert.StartsWith("Id：T0 （未達成） (0)\nConditions：なし\n\nId：T1", text.Text);
        _game.Run(seconds: 5.1f);
        Assert.StartsWith("Id：T8", text.Text);
    }
}
