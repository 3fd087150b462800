namespace Content;

/// <summary>The plate that the menu button opens.</summary>
static class OptionMenu
{
    static readonly Color Dark = Color.Hex("#1B1A24E8");
    static readonly Vector2 ButtonSize = new(0.3f, 0.085f);

    public static void Build(SceneObject o)
    {
        o.SetActive(false);
        Plate(o, new Vector2(1.06f, 0.62f), 0.04f, Dark);
        List<TextController.TextMapping> texts = [];
        o.Add<PlayerOption>(m =>
        {
            Text("Option.Text.Move", -0.33f, 0.19f, ButtonSize.X);
            m._FreeMoveModeButton = Button("Option.Text.FreeMove", 0, 0.19f);
            m._WarpMoveModeButton = Button("Option.Text.WarpMove", 0.33f, 0.19f);
            Text("Option.Text.Turn", -0.33f, 0.07f, ButtonSize.X);
            m._SnapTurnButton = Button("Option.Text.SnapTurn", 0, 0.07f);
            m._SmoothTurnButton = Button("Option.Text.SmoothTurn", 0.33f, 0.07f);
            m._TitleButton = Button("Option.Text.Title", 0, -0.09f);
            m._CloseButton = Button("Option.Text.Close", 0.33f, -0.09f);
            Text("Option.Text.ControlInstructions", 0, -0.23f, 0.96f, size: 0.26f);
            m._TextController = o.Add<TextController>(c => c.TextMappings = [.. texts]);
        });

        VRUIButton Button(string caption, float x, float y)
        {
            var button = o.Child(caption, b =>
            {
                b.Layer = Const.LayerUI;
                b.Transform.LocalPosition = new Vector3(x, y, -0.012f);
                b.Add<PlateCollider>(c => c.Size = new Vector3(ButtonSize, 0.02f));
                b.Add<VRUIButton>(u =>
                {
                    u._ButtonRenderer = Plate(b, ButtonSize, 0.02f, Color.White);
                    u._ButtonTextures = MenuPictures.Buttons;
                });
            });
            Text(caption, x, y, ButtonSize.X - 0.02f);
            return button.Get<VRUIButton>()!;
        }

        void Text(string caption, float x, float y, float width, float size = 0.34f) => texts.Add(new()
        {
            _CaptionId = caption,
            _TextMesh = o.Child("Text", t => t.Transform.LocalPosition = new Vector3(x, y, -0.02f))
                .Add<TextMesh>(t => (t.Size, t.Layout, t.Pass) = (size, new Vector2(width, 0.08f), Pass.Menus)),
        });
    }

    static MeshRenderer Plate(SceneObject o, Vector2 size, float radius, Color color) => o.Add<MeshRenderer>(r =>
    {
        r.Mesh = new MeshBuilder().Plate(size.X, size.Y, radius).Build("Plate");
        r.Materials = [new Material("Plate", color) { Shader = "Unlit", Blend = Blend.Transparent }];
        r.Pass = Pass.Menus;
    });
}
