namespace Content;

/// <summary>Builds a menu's texts and buttons on an object that faces -z. Positions and sizes are metres from its centre.</summary>
sealed class MenuPanel(SceneObject root)
{
    const float ButtonHeight = 0.22f;
    const float PlateThickness = 0.01f;

    /// <summary>Matches the board, so that a dialog covers it completely.</summary>
    static readonly Vector2 DialogSize = new(3.6f, 1.93f);

    static readonly Material PlateMaterial = Surfaces.UnlitTransparent(Color.White);
    static readonly Material DialogMaterial = new("Dialog", Color.Hex("#2A2734")) { Shader = "Unlit" };

    readonly List<TextController.TextMapping> _captions = [];

    /// <summary>A localised text. With a null caption ID only the font is localised and the game sets the string.</summary>
    public TextMesh Text(string? captionId, float x, float y, float height, float width = 0, Align across = Align.Center,
        Color? color = null, Transform? parent = null)
    {
        var position = new Vector3(x, y, -0.02f);
        var holder = SceneObject.Create(captionId ?? "Text", o => o.Transform.LocalPosition = position, parent ?? root.Transform);
        var text = holder.Add(new TextMesh
        {
            Size = height * 10,
            Layout = new Vector2(width, 0),
            HorizontalAlign = across,
            Color = color ?? Color.White,
        });
        _captions.Add(new() { _CaptionId = captionId ?? "", _TextMesh = text, _ApplyFontOnly = captionId == null });
        return text;
    }

    public VRUIButton Button(string name, string captionId, float x, float y, float width, Action onClick) => root.Child(name, o =>
    {
        o.Layer = Const.LayerUI;
        o.Transform.LocalPosition = new Vector3(x, y, -0.03f);
        o.Add(new PlateCollider { Size = new Vector3(width, ButtonHeight, PlateThickness) });
        var plate = o.AddShadowlessMesh(new MeshBuilder().Plate(width, ButtonHeight, 0.05f).Build("Button"), PlateMaterial);
        o.Add(new VRUIButton
        {
            _ButtonRenderer = plate,
            _ButtonTextures = MenuTextures.Buttons,
            _Caption = Text(captionId, 0, 0, 0.11f, parent: o.Transform),
            _EventOnClick = onClick,
        });
    }).Get<VRUIButton>()!;

    /// <summary>A modal dialog that covers the panel until one of its buttons is clicked.</summary>
    public SceneObject Dialog(string name, string captionId, params (string CaptionId, Action? OnClick)[] choices) => root.Child(name, o =>
    {
        o.Layer = Const.LayerUI;
        o.Transform.LocalPosition = new Vector3(0, 0, -0.08f);
        o.Add(new PlateCollider { Size = new Vector3(DialogSize, PlateThickness) });
        o.AddShadowlessMesh(new MeshBuilder().Plate(DialogSize.X, DialogSize.Y, 0.08f).Build("Dialog"), DialogMaterial);

        var panel = new MenuPanel(o);
        panel.Text(captionId, 0, 0.3f, 0.18f, width: 3.3f);
        for (var i = 0; i < choices.Length; i++)
        {
            var (choice, onClick) = choices[i];
            panel.Button(choice, choice, (i - (choices.Length - 1) / 2f) * 1.16f, -0.4f, 1.08f, () =>
            {
                o.SetActive(false);
                onClick?.Invoke();
            });
        }
        _captions.AddRange(panel._captions);
        o.SetActive(false);
    });

    /// <summary>A square icon.</summary>
    public Renderer Icon(string name, Texture texture, float x, float y, float size)
    {
        var icon = root.Child(name, o => o.Transform.LocalPosition = new Vector3(x, y, -0.02f))
            .AddShadowlessMesh(new MeshBuilder().Plate(size, size).Build("Mark"), PlateMaterial);
        icon.Values.Set("_MainTex", texture);
        return icon;
    }

    /// <summary>Call last: adds the controller that localises all of the panel's texts.</summary>
    public TextController Finish() => root.Add(new TextController { TextMappings = [.. _captions] });
}
