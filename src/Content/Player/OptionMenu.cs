namespace Content;

/// <summary>The option menu, opened at arm's length by the menu button.</summary>
static class OptionMenu
{
    const float Scale = 0.34f;
    const float TopRowY = 0.55f;
    const float RowSpacing = 0.32f;
    const float ColumnSpacing = 0.95f;
    const float ButtonWidth = 0.85f;

    static readonly Vector2 Size = new(3.1f, 1.85f);

    public static void Build(SceneObject o)
    {
        o.SetActive(false);
        o.Add<PlayerOption>(m =>
        {
            var board = o.Child("Board", b => b.Transform.LocalScale = new Vector3(Scale));
            board.Layer = Const.LayerUI;
            board.Add(new PlateCollider { Size = new Vector3(Size, 0.01f) });
            board.AddShadowlessMesh(new MeshBuilder().Plate(Size.X, Size.Y, 0.12f).Build("Board"),
                Surfaces.UnlitTransparent(Color.Hex("#1B1A24E8")));
            var panel = new MenuPanel(board);
            panel.Text("Option.Text.Move", -ColumnSpacing, TopRowY, 0.11f, ButtonWidth);
            m._FreeMoveModeButton = panel.Button("Walk", "Option.Text.FreeMove", 0, TopRowY, ButtonWidth, m.OnClickFreeMoveModeButton);
            m._WarpMoveModeButton =
                panel.Button("Warp", "Option.Text.WarpMove", ColumnSpacing, TopRowY, ButtonWidth, m.OnClickWarpMoveModeButton);
            panel.Text("Option.Text.Turn", -ColumnSpacing, TopRowY - RowSpacing, 0.11f, ButtonWidth);
            m._SnapTurnButton =
                panel.Button("SnapTurn", "Option.Text.SnapTurn", 0, TopRowY - RowSpacing, ButtonWidth, m.OnClickSnapTurnButton);
            m._SmoothTurnButton = panel.Button(
                "SmoothTurn", "Option.Text.SmoothTurn", ColumnSpacing, TopRowY - RowSpacing, ButtonWidth, m.OnClickSmoothTurnButton);
            // The pointer starts on this button, where an accidental click is harmless.
            panel.Button("Continue", "Option.Text.Close", 0, -0.28f, ButtonWidth, m.OnClickCloseButton);
            panel.Button("Title", "Menu.Text.Title", ColumnSpacing, -0.28f, ButtonWidth, m.OnClickTitleButton);
            panel.Text("Option.Text.ControlInstructions", 0, -0.68f, 0.075f);
            m._TextController = panel.Finish();
            foreach (var renderer in board.GetAll<Renderer>()) renderer.Pass = Pass.Menus;
        });
    }
}
