namespace Content;

/// <summary>The test map with the debug tools: the mesh checker on the board, and O takes a screenshot.</summary>
static class Workshop
{
    public const string MapId = "Test_Workshop";

    const int ListRows = 8;
    const int KeysPerRow = 14;

    public static void Build(Scene scene) => scene.Create("Map", o => o.Add<Map>(map =>
    {
        var panel = new MenuRoom(Palette.Of(1)).Build(map, partnerSide: -1);
        var checker = BuildMeshChecker(panel.Group("MeshChecker"));
        // Static batches are merged on Start, so the list is built when the map is entered.
        map._EnterEvent += () => checker.Object.SetActive(true);
        panel.BackButton(new MenuExits(o).GoToTitle);

        var gimbal = o.Child("Gimbal", g => g.Transform.Position = new Vector3(3.2f, 1.6f, 3));
        new Kit(o, Palette.Of(1)).AddDynamicMesh(gimbal, m => m.Lacquer(Palette.Gold).Link(0.5f, 0.3f, 0.05f));
        var flyCam = gimbal.Add<FlyCam>();
        panel.Button("Calibrate", null, 1.6f, MenuPanel.FooterY, 1.2f, flyCam.CalibrateYAngle).SetCaption(FlyCam.CalibrateLabel);
        var spinner = o.Child("Spinner", s => s.Transform.Position = new Vector3(3.2f, 2.3f, 3));
        new Kit(o, Palette.Of(1)).AddDynamicMesh(spinner, m => m.Lacquer(Palette.Red).Link(0.5f, 0.3f, 0.05f));
        spinner.Add(new Rotator { Speed = 60, Direction = Vector3.UnitY });
        o.Add<Capture>();
        o.Add(new LightResolution { Resolution = 2048, ShadowBiasVal = 0.02f });
        panel.Finish();
    }));

    static DebugCheckMissingMesh BuildMeshChecker(MenuPanel panel) => panel.Object.Add<DebugCheckMissingMesh>(checker =>
    {
        panel.Object.SetActive(false);
        foreach (var (i, key) in DebugCheckMissingMesh.GroupKeys.Index())
            AddButton($"Key{key}", $"{key}", -2.15f + i % KeysPerRow * 0.33f, 1.18f - i / KeysPerRow * 0.21f, 0.3f,
                () => checker.OnObjectListIndexButton($"{key}"));
        checker._ObjectListButtons = [.. Enumerable.Range(0, ListRows)
            .Select(row => AddButton($"Row{row}", "", -1.6f, 0.72f - row * 0.2f, 1.4f, () => checker.OnObjectInfoButton(row)))];
        checker._TextInfo = panel.Text(null, 1.15f, 0.03f, 0.08f, width: 2.3f, Align.Start, lines: 13);
        checker._TextPage = panel.Text(null, -0.5f, 0.72f, 0.1f, width: 0.6f);
        foreach (var side in Kit.Sides)
            panel.Arrow($"Page{side}", side, -0.5f + side * 0.14f, 0.48f, () => checker.OnObjectListPageButton(side < 0));
        checker._StaticMeshOnlyCheckboxOn =
            AddButton("StaticOn", "■ Static", -0.6f, MenuPanel.FooterY, 0.8f, checker.OnStaticMeshOnlyCheckbox).Object;
        checker._StaticMeshOnlyCheckboxOff =
            AddButton("StaticOff", "□ Static", -0.6f, MenuPanel.FooterY, 0.8f, checker.OnStaticMeshOnlyCheckbox).Object;
        AddButton("Check", "Check", 0.4f, MenuPanel.FooterY, 0.8f, checker.OnCheckButton);

        VRUIButton AddButton(string name, string label, float x, float y, float width, Action onClick)
        {
            var button = panel.Button(name, null, x, y, width, onClick, height: 0.18f);
            button.SetCaption(label);
            return button;
        }
    });
}
