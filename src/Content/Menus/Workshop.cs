/*
 * Assembles a test map in which each debug tool has something to act on. Build creates the room
 * and its board, then the gimbal, the bell and the mannequin, and connects them to buttons on the
 * board. The bell's transform is shared: Ring plays the sound there and the mannequin looks at it.
 * The mesh checker stays hidden until the map's enter event, and the panel is finished after the
 * last button.
 */
namespace Content;

/// <summary>
/// The test map with the debug tools: the mesh checker on the board, a mannequin that watches a circling bell, a label for the bell's
/// sound, and O takes a screenshot.
/// </summary>
static class Workshop
{
    public const string MapId = "Test_Workshop";

    const string BellSoundId = "SE_MAP_BOWL";
    const int ListRows = 8;
    const int KeysPerRow = 14;

    public static void Build(Scene scene) => scene.Create("Map", o => o.Add<Map>(map =>
    {
        var panel = new MenuRoom(Palette.Of(1)).Build(map, partnerSide: -1);
        var checker = BuildMeshChecker(panel.Group("MeshChecker"));
        // Static batches are merged on Start, so the list is built when the map is entered.
        map._EnterEvent += () => checker.Object.SetActive(true);
        panel.BackButton(new MenuExits(o).GoToTitle);

        var kit = new Kit(o, Palette.Of(1));
        var gimbal = kit.Put("Gimbal", new(-3.2f, 2.5f, 3));
        kit.AddDynamicMesh(gimbal, m => m.Lacquer(Palette.Gold).Link(0.5f, 0.3f, 0.05f));
        var flyCam = gimbal.Add<FlyCam>();
        // The caption ID is null and the text is set directly, as with the other tool buttons, so
        // these captions bypass the text table.
        panel.Button("Calibrate", null, 1.6f, MenuPanel.FooterY, 1.2f, flyCam.CalibrateYAngle).SetCaption(FlyCam.CalibrateLabel);
        var bell = BuildBell(kit);
        panel.Button("Ring", null, 0.6f, MenuPanel.FooterY, 0.6f, () => Ring(bell)).SetCaption("Ring");
        BuildMannequin(kit, bell);
        o.Add<Capture>();
        o.Add(new LightResolution { Resolution = 2048, ShadowBiasVal = 0.02f });
        AddInertTools(map);
        panel.Finish();
    }));

    static Transform BuildBell(Kit kit)
    {
        var spinner = kit.Put("Spinner", new(2.7f, 2.1f, 2.8f));
        spinner.Add(new Rotator { Speed = 60, Direction = Vector3.UnitY });
        // The bell sits 0.35 off the spinner's axis, so turning the spinner carries it round in a
        // circle.
        var bell = spinner.Child("Bell", b => b.Transform.LocalPosition = Vector3.UnitX * 0.35f);
        kit.AddDynamicMesh(bell, m => m.Lacquer(Palette.Gold).Prism(8, 0.1f, 0.16f, top: 0.45f));
        return bell.Transform;
    }

    /// <summary>A figure without an <see cref="IKManager"/>, so that the tester alone drives the look-at solver.</summary>
    static void BuildMannequin(Kit kit, Transform lookTarget) => kit.Put("Mannequin", new(2.9f, 0, 3), yaw: 205, o =>
    {
        Figure.Add(o, FigureOutfit.Keeper).Controller = FigureController.Walker;
        // The tester holds the bell's transform rather than a position, so it can follow the bell
        // as it moves.
        o.Add(new AdvancedLookAtIKTester { _IK = FigureRig.AddLookAt(o), _LookTarget = lookTarget });
    });

    /// <summary>
    /// Plays the sound at the bell's current pose and puts up a label that removes itself. Each
    /// press creates a new label, so several can exist at once.
    /// </summary>
    static void Ring(Transform bell)
    {
        SoundManager.Instance.Play3D(BellSoundId, bell.Pose);
        SceneObject.Create("SoundLabel", o =>
        {
            // Read once, on the press. The label is an object of its own and not a child of the
            // bell, so it is not carried along the circle.
            o.Transform.Position = bell.Position + new Vector3(-0.3f, 0.35f, 0);
            var label = new MenuPanel(o);
            o.Add(new DebugSoundViewLabel
            {
                _Canvas = label.Image("Canvas", MenuTextures.Board, 0, 0, new Vector2(1, 0.2f)).Transform,
                _SoundName = label.Page("Name", depth: 0.01f).Text(null, 0, 0, 0.1f, width: 2),
                _TextWidthInterval = 0.085f,
                _DistanceMin = 1,
                _DistanceMax = 5,
                _SelfDestroySecond = 2,
            });
        }).Get<DebugSoundViewLabel>()!.Initialize(BellSoundId, alwaysLookAt: true, selfDestroy: true);
    }

    /// <summary>The tools that remove themselves or only keep their settings.</summary>
    static void AddInertTools(Map map)
    {
        var tools = map.Object.Child("InertTools");
        // The map's settings must exist by now, which is why these tools are added late in Build.
        map._MapSettings!._EventViewerManager = tools.Child("EventViewer").Add<DebugEventViewerManager>();
        tools.Child("Root").Add<DebugRoot>();
        tools.Child("Sphere").Add<DebugSphere>();
        tools.Child("AreaJump").Add<DebugAreaJump>();
        tools.Child("GhostMode").Add<DebugGhostMode>();
        tools.Add<DebugClearMap>();
        tools.Add<DebugDepthTextureController>();
        tools.Add<DebugVisualizeNavMesh>();
        tools.Add<NavMeshAPITool>();
        tools.Add<TransformRecorder>();
        tools.Add<ModelAssetReplacer>();
        tools.Add<LODCullingAttacher>();
        tools.Add<DontChangeCastShadow>();
    }

    static DebugCheckMissingMesh BuildMeshChecker(MenuPanel panel) => panel.Object.Add<DebugCheckMissingMesh>(checker =>
    {
        // Switched on by the enter event registered in Build.
        panel.Object.SetActive(false);
        // Fills rows of 14 from the left; the integer division gives the row. Key 15 lands in
        // column 1 of row 1, at x = -2.15 + 0.33 = -1.82 and y = 1.18 - 0.21 = 0.97.
        foreach (var (i, key) in DebugCheckMissingMesh.GroupKeys.Index())
            AddButton($"Key{key}", $"{key}", -2.15f + i % KeysPerRow * 0.33f, 1.18f - i / KeysPerRow * 0.21f, 0.3f,
                () => checker.OnObjectListIndexButton($"{key}"));
        // The handler receives the row on the screen, 0 to 7, not a position in the whole list, so
        // the checker has to account for the current page. The array order must match the rows.
        checker._ObjectListButtons = [.. Enumerable.Range(0, ListRows)
            .Select(row => AddButton($"Row{row}", "", -1.6f, 0.72f - row * 0.2f, 1.4f, () => checker.OnObjectInfoButton(row)))];
        checker._TextInfo = panel.Text(null, 1.15f, 0.03f, 0.08f, width: 2.3f, Align.Start, lines: 13);
        // Shares its centre with the info text above. The plate lies slightly behind that text and
        // the focus area slightly in front, so pointing at the text highlights the plate.
        var details = panel.Group("Details", 1.15f, 0.03f);
        var detailsSize = new Vector2(2.36f, 1.6f);
        var highlight = details.Page("Highlight", depth: -0.015f).Image("Plate", MenuTextures.Board, 0, 0, detailsSize);
        details.Page("Focus", depth: 0.01f).AddBackstop(detailsSize).Object
            .Add(new VRUIFocus { _PointableRenderer = highlight, _PointableFocus = MenuTextures.MeterOff });
        checker._TextPage = panel.Text(null, -0.5f, 0.72f, 0.1f, width: 0.6f);
        // The arrows lie 0.14 to either side of the page number, and the handler gets true for the
        // left one.
        foreach (var side in Kit.Sides)
            panel.Arrow($"Page{side}", side, -0.5f + side * 0.14f, 0.48f, () => checker.OnObjectListPageButton(side < 0));
        // The two states of the checkbox are separate buttons in the same place with the same
        // handler. The checker gets both objects, so that it can show the one that applies.
        checker._StaticMeshOnlyCheckboxOn =
            AddButton("StaticOn", "■ Static", -0.85f, MenuPanel.FooterY, 0.7f, checker.OnStaticMeshOnlyCheckbox).Object;
        checker._StaticMeshOnlyCheckboxOff =
            AddButton("StaticOff", "□ Static", -0.85f, MenuPanel.FooterY, 0.7f, checker.OnStaticMeshOnlyCheckbox).Object;
        AddButton("Check", "Check", -0.1f, MenuPanel.FooterY, 0.7f, checker.OnCheckButton);

        // Sets the label as literal text, which also allows the empty captions of the list rows.
        VRUIButton AddButton(string name, string label, float x, float y, float width, Action onClick)
        {
            var button = panel.Button(name, null, x, y, width, onClick, height: 0.18f);
            button.SetCaption(label);
            return button;
        }
    });
}
