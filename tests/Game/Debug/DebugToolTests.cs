/*
 * Works the developer tools in the map Test_Workshop as a user would, with menu clicks, key
 * presses and aimed hands, and checks what they display, log or write. Each test enters the map
 * afresh through GameDriver. Tools that are part of the map are fetched with The, while others are
 * created in the test with small tables or lists, so that the expected texts can be worked out.
 * Steps and runs give them the frames they need.
 */
namespace Tests;

public sealed class DebugToolTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter("Test_Workshop");

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_debug_canvas_the_tab_and_the_developer_objects_remove_themselves()
    {
        Assert.False(DebugManager.IsExists);
        Assert.Empty(_game.Object("InertTools").Transform.Children);
        Player.Instance.OpenPlayerOption();
        Assert.Empty(_game.Step().All<MenuDebugPage>());
    }

    [Fact]
    public void The_mesh_checker_lists_by_initial_and_finds_a_renderer_without_a_mesh()
    {
        // Makes _00 to _10, of which only _09 has no mesh.
        for (var i = 0; i < 11; i++) SceneObject.Create($"_{i:00}").Add(new MeshRenderer { Mesh = i == 9 ? null : Mesh.FullView });
        var checker = _game.The<DebugCheckMissingMesh>();
        var player = new MenuPlayer(_game).Click("Row0");
        Assert.StartsWith("[Static] Map/", checker._TextInfo.Text);

        // The names start with no letter and so are found under Key#. Two page turns of four rows
        // each lead to _08 in Row0, so the page reads 9/11, Row1 is _09, and the fourth row is
        // left empty after _10.
        player.Click("StaticOn", "Key#", "Page1", "Page1", "Row1");
        Assert.Equal(("9/11", "---"), (checker._TextPage.Text, checker._ObjectListButtons[3]._Caption!.Text));
        Assert.EndsWith("Mesh: (null)", checker._TextInfo.Text);
        player.Click("Check");
        // The check may take several frames, so the test waits until _09 is the only name
        // reported.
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
        // Six frames with the key held give two pictures, one for every third frame.
        _game.Press(KeyCode.O, frames: 6);
        Assert.Equal(2, Directory.GetFiles(capture.Folder, "*.png").Length);
        temporary.Delete(recursive: true);
    }

    [Fact]
    public void The_trophy_page_splits_long_lists_and_turns_by_itself()
    {
        var trophies = SaveDataManager.Instance.SystemData.TrophyProgressList;
        trophies.Clear();
        // T0 to T8 are nine entries, one more than a page of eight holds, so T8 opens the second
        // page.
        trophies.AddRange(Enumerable.Range(0, 9).Select(i => new TrophyProgress($"T{i}")));
        var text = SceneObject.Create("Page").Add<TextMesh>();
        text.Object.Add(new DebugPageTrophyProgress { _Text = text });
        Assert.StartsWith("Id：T0 （未達成） (0)\nConditions：なし\n\nId：T1", text.Text);
        _game.Run(seconds: 5.1f);
        Assert.StartsWith("Id：T8", text.Text);
    }

    [Fact]
    public void The_mannequin_watches_its_target_and_looks_ahead_without_one()
    {
        var tester = _game.The<AdvancedLookAtIKTester>();
        var head = tester._IK.solver.head!.transform;
        // Two metres to the right and two ahead is an angle of 45 degrees. The range below accepts
        // a head that turns only part of the way.
        tester._LookTarget = tester.Object.Child("Right", o => o.Transform.LocalPosition = new Vector3(2, 1.4f, 2)).Transform;
        _game.Step(2);
        Assert.InRange(MathUtils.SignedAngleY(tester.Transform.Forward, head.Forward), 20, 50);

        tester._LookTarget.Object.Destroy();
        _game.Step(2);
        Assert.InRange(MathUtils.SignedAngleY(tester.Transform.Forward, head.Forward), -8, 8);
    }

    [Fact]
    public void A_sound_label_names_the_sound_faces_the_viewer_and_goes_away()
    {
        new MenuPlayer(_game).Click("Ring");
        var label = _game.Step().The<DebugSoundViewLabel>();
        var fromViewer = label.Transform.Position - Camera.Main!.Transform.Position;
        Assert.Contains(label._SoundName.Text, _game.Sounds);
        Assert.Equal(0, Maths.Angle(label.Transform.Forward, fromViewer), 1f);
        // The label grows with distance so that it stays readable: at 8 metres its scale is 2.
        Assert.Equal(fromViewer.Length() / 4, label.Transform.Scale.Y, 0.02f);
        Assert.Empty(_game.Run(seconds: 2.1f).All<DebugSoundViewLabel>());
    }

    [Fact]
    public void The_details_are_highlighted_only_while_pointed_at()
    {
        var focus = _game.The<VRUIFocus>();
        // Both hands move together, since one left on the details could keep them lit.
        foreach (var (target, isLit) in new[] { ("Details/Focus", true), ("Row0", false) })
        {
            _game.LeftHand.AimAt(target);
            _game.RightHand.AimAt(target);
            _game.Step(5);
            Assert.Equal(isLit, focus._PointableRenderer.Enabled);
        }
    }

    [Fact]
    public void The_subtitle_test_logs_both_languages_and_ends_on_English()
    {
        var subtitles = SubtitleManager.Instance;
        // Starts in German, so that English at the end can only come from the test component.
        subtitles.SetLanguage(Const.Language.de);
        var table = new SubtitleSO();
        table.Read("test", """[{ "Id": "VO_TEST", "Variations": [["こんにちは", "Hello"]] }]""");
        subtitles._SubtitleSO = table;
        var lines = new List<string>();
        Log.MessageLogged += (_, text) => lines.Add(text);
        SceneObject.Create("Test").Add<SubtitleTest>();
        _game.Step();
        Assert.Contains("VO_TEST_01(J) = こんにちは", lines);
        Assert.Contains("VO_TEST_01(E) = Hello", lines);
        // An id that is missing from the table is logged with a marker and doesn't stop the run.
        Assert.Contains("VO_P0001_damage01_01(E) = <Not Found>", lines);
        Assert.Equal(Const.Language.en, subtitles.CurrentLanguage);
    }

    [Fact]
    public void The_debug_tab_steps_through_the_maps_with_wrap_around_and_jumps()
    {
        var jump = _game.The<MenuDebugPageMapJump>();
        var caption = jump._DebugMapJumpButton.Get<VRUIButton>()!._Caption!;
        jump.Show();
        Assert.Equal("Ch1_Map1", caption.Text);
        // One step back from the first map wraps to the last. Two steps forward from there pass
        // the first map and end on the second.
        jump.AddMapIDListIndex(-1);
        Assert.Equal("Test_Gimmicks", caption.Text);
        jump.AddMapIDListIndex(2);
        jump.MapJump();
        _game.Step().Arrive();
        Assert.Equal("Ch1_Map2", GameManager.Instance.CurrentMapData!.Id);
    }

    [Fact]
    public void The_pages_of_a_debug_canvas_that_is_kept_alive_log_and_jump()
    {
        var debug = SceneObject.Create("Debug", DebugCanvas.Build).Get<DebugManager>()!;
        // A debug canvas normally removes itself, so the manager is disabled before a frame can
        // run.
        debug.Enabled = false;
        var log = debug.DebugPageLog!;
        // The loop adds one entry more than there are rows. With eight rows the entries are 0 to
        // 8, so 0 drops out and the rows show 1 to 8.
        for (var i = 0; i <= log._LogTexts.Length; i++) log.AddLog($"{i}");
        Assert.Equal(("1", "8"), (log._LogTexts[0].Text, log._LogTexts[^1].Text));

        var maps = debug.DebugPageMapJump!;
        maps.MapIDList.AddRange(["Ch1_Map1", "Ch1_Map2", "Ch1_Map3"]);
        foreach (var page in debug._Pages) page.Object.SetActive(true);
        _game.UseDesktopControls();
        // Left wraps from the first map to the third, and Enter jumps there.
        _game.Press(KeyCode.Left).Press(KeyCode.Enter).Arrive();
        Assert.Equal("Ch1_Map3", GameManager.Instance.CurrentMapData!.Id);
    }
}
