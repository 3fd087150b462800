namespace Content;

/// <summary>Builds the texts and buttons of a menu on an object that faces against its z axis. Places and sizes are metres from its middle.</summary>
sealed class MenuPanel(SceneObject root)
{
    const float ButtonHeight = 0.22f, PlateThickness = 0.01f;

    /// <summary>As large as the board that it covers.</summary>
    static readonly Vector2 DialogSize = new(3.6f, 1.93f);

    static readonly Material Plates = Surfaces.Film(Color.White);
    static readonly Material Cover = new("Dialog", Color.Hex("#2A2734")) { Shader = "Unlit" };

    readonly List<TextController.TextMapping> _captions = [];

    /// <summary>A text that a caption fills; without one the game writes it.</summary>
    public TextMesh Text(string? captionId, float x, float y, float height, float width = 0, Align across = Align.Center, Color? color = null, Transform? on = null)
    {
        var text = SceneObject.Create(captionId ?? "Text", o => o.Transform.LocalPosition = new Vector3(x, y, -0.02f), on ?? root.Transform).Add(new TextMesh
        {
            Size = height * 10,
            Layout = new Vector2(width, 0),
            Across = across,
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
        var plate = o.Show(new MeshBuilder().Plate(width, ButtonHeight, 0.05f).Build("Button"), Plates);
        o.Add(new VRUIButton
        {
            _ButtonRenderer = plate,
            _ButtonTextures = MenuPictures.Buttons,
            _Caption = Text(captionId, 0, 0, 0.11f, on: o.Transform),
            _EventOnClick = onClick,
        });
    }).Get<VRUIButton>()!;

    /// <summary>A question that covers the panel until one of its answers is chosen.</summary>
    public SceneObject Dialog(string name, string captionId, params (string CaptionId, Action? OnClick)[] answers) => root.Child(name, o =>
    {
        o.Layer = Const.LayerUI;
        o.Transform.LocalPosition = new Vector3(0, 0, -0.08f);
        o.Add(new PlateCollider { Size = new Vector3(DialogSize, PlateThickness) });
        o.Show(new MeshBuilder().Plate(DialogSize.X, DialogSize.Y, 0.08f).Build("Dialog"), Cover);

        var panel = new MenuPanel(o);
        panel.Text(captionId, 0, 0.3f, 0.18f, width: 3.3f);
        for (var i = 0; i < answers.Length; i++)
        {
            var (answer, onClick) = answers[i];
            panel.Button(answer, answer, (i - (answers.Length - 1) / 2f) * 1.16f, -0.4f, 1.08f, () =>
            {
                o.SetActive(false);
                onClick?.Invoke();
            });
        }
        _captions.AddRange(panel._captions);
        o.SetActive(false);
    });

    /// <summary>A square picture.</summary>
    public Renderer Mark(string name, Texture picture, float x, float y, float size)
    {
        var mark = root.Child(name, o => o.Transform.LocalPosition = new Vector3(x, y, -0.02f)).Show(new MeshBuilder().Plate(size, size).Build("Mark"), Plates);
        mark.Values.Set("_MainTex", picture);
        return mark;
    }

    /// <summary>To be called last: keeps all texts in the player's language.</summary>
    public TextController Finish() => root.Add(new TextController { TextMappings = [.. _captions] });
}
