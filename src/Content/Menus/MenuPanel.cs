namespace Content;

/// <summary>
/// A button of a dialog. One that loses progress stands in a row of its own, where no button was that opens the dialog.
/// </summary>
readonly record struct DialogChoice(string CaptionId, Action? OnClick = null, bool LosesProgress = false);

/// <summary>
/// Builds the texts, buttons and dialogs of every menu, on an object that faces -z. Positions and sizes are metres from its centre, for a
/// board seen from <see cref="ViewDistance"/>; a nearer panel is scaled down. Texts shrink to fit their boxes.
/// </summary>
sealed class MenuPanel(SceneObject root, Pass pass = Pass.Menus)
{
    public const float ViewDistance = 3.3f;
    public const float ButtonHeight = 0.24f;
    public const float HeadingY = 1.08f;

    /// <summary>The height of the row of buttons at the bottom of a board.</summary>
    public const float FooterY = -0.96f;

    public static readonly Vector2 BoardSize = new(4.8f, 2.7f);
    public static readonly Color Muted = Color.Hex("#CFC6B8");

    const float LineSpacing = 1.5f;
    const float PlateThickness = 0.01f;
    const float DialogDepth = 0.1f;

    /// <summary>No button that opens a dialog lies at the height of <see cref="LosingButtonY"/>.</summary>
    const float DialogButtonY = -0.55f, LosingButtonY = -0.18f;

    // Plates are opaque, so that the depth buffer orders them and only texts and icons need sorting.
    static readonly Material PlateMaterial = new("MenuPlate", Color.White) { Shader = "Unlit" };
    static readonly Material IconMaterial = Surfaces.UnlitTransparent(Color.White);
    static readonly Dictionary<Vector3, Mesh> PlateMeshes = [];

    List<TextController.TextMapping> _captions = [];

    public SceneObject Object => root;

    /// <summary>A child panel whose texts are localised together with this one's.</summary>
    public MenuPanel Group(string name, float x = 0, float y = 0) => new(Child(name, x, y, 0), pass) { _captions = _captions };

    /// <summary>A child panel with texts of its own, <paramref name="depth"/> in front of this one.</summary>
    public MenuPanel Page(string name, float depth = 0) => new(Child(name, 0, 0, depth), pass);

    /// <summary>Adds the gold-rimmed board, which hides what lies behind it from the eye and from the pointer.</summary>
    public MenuPanel WithBoard(Vector2? size = null)
    {
        var inner = size ?? BoardSize;
        AddPlate(Child("Rim", 0, 0, -0.01f), inner + new Vector2(0.05f), 0.1f, MenuTextures.Rim);
        AddPlate(root, inner, 0.08f, MenuTextures.Board);
        AddBackstop(inner);
        return this;
    }

    /// <summary>Adds an invisible plate, so that the pointer keeps its distance where it passes between buttons.</summary>
    public PlateCollider AddBackstop(Vector2 size)
    {
        root.Add<MenuBoard>();
        return AddCollider(root, size);
    }

    /// <summary>Sets what Esc does while this panel is shown.</summary>
    public void OnBack(Action? back) => root.Add(new MenuBack { _OnBack = back });

    /// <summary>A localised text. With a null caption ID only the font is localised and the game sets the string.</summary>
    public TextMesh Text(string? captionId, float x, float y, float height, float width, Align align = Align.Center,
        Color? color = null, int lines = 1)
    {
        var text = Child(captionId ?? "Text", x, y, 0.02f).Add(new TextMesh
        {
            Size = height * 10,
            AutoSizeMax = height * 10,
            Layout = new Vector2(width, height * LineSpacing * lines),
            HorizontalAlign = align,
            Color = color ?? Color.White,
            Pass = pass,
        });
        _captions.Add(new() { _CaptionId = captionId ?? "", _TextMesh = text, _ApplyFontOnly = captionId == null });
        return text;
    }

    /// <summary>A text that is the same in all languages.</summary>
    public TextMesh Literal(string content, float x, float y, float height, float width, Align align = Align.Center, Color? color = null)
    {
        var text = Text(null, x, y, height, width, align, color);
        text.Text = content;
        return text;
    }

    public void Heading(string captionId) => Text(captionId, 0, HeadingY, 0.2f, width: 4.4f, color: Palette.PaleGold);

    /// <summary>The line at the bottom of a board that names the player's keys.</summary>
    public void Instructions(string captionId = ControlInstructions.CaptionId, float x = 0) =>
        Text(captionId, x, -1.22f, 0.09f, width: 3.4f, color: Muted);

    public VRUIButton Button(string name, string? captionId, float x, float y, float width, Action? onClick, float height = ButtonHeight)
    {
        var face = new MenuPanel(Child(name, x, y, 0.03f), pass) { _captions = _captions };
        var size = new Vector2(width, height);
        AddCollider(face.Object, size);
        return face.Object.Add(new VRUIButton
        {
            _ButtonRenderer = AddPlate(face.Object, size, 0.05f, MenuTextures.Buttons[0]),
            _ButtonTextures = [.. MenuTextures.Buttons],
            _Caption = face.Text(captionId, 0, 0, MathF.Min(height / 2, 0.15f), width - 0.06f),
            _CaptionColorDisabled = Color.Hex("#8A8594"),
            _EventOnClick = onClick,
        });
    }

    /// <summary>A large button without a caption, and the panel for what it shows.</summary>
    public MenuPanel Card(string name, float x, float y, Vector2 size, Action? onClick, out VRUIButton button)
    {
        button = Button(name, null, x, y, size.X, onClick, size.Y);
        return new MenuPanel(button.Object, pass) { _captions = _captions };
    }

    /// <summary>An arrow button that repeats while it is held.</summary>
    public VRUIButton Arrow(string name, int direction, float x, float y, Action step)
    {
        var button = Button(name, null, x, y, ButtonHeight, step);
        button.SetCaption(direction < 0 ? "◀" : "▶");
        button._EventOnLongPress = step;
        return button;
    }

    /// <summary>The Back button of a page; Esc does the same.</summary>
    public void BackButton(Action back)
    {
        Button("Back", "Menu.Text.Back", -1.75f, FooterY, 0.9f, back);
        OnBack(back);
    }

    public Renderer Icon(string name, Texture texture, float x, float y, float size) => Image(name, texture, x, y, new Vector2(size));

    public Renderer Image(string name, Texture texture, float x, float y, Vector2 size)
    {
        var image = Child(name, x, y, 0.02f).AddShadowlessMesh(PlateMesh(size, 0), IconMaterial, pass);
        image.Values.Set("_MainTex", texture);
        return image;
    }

    /// <summary>A row of icons centred on a position.</summary>
    public Renderer[] Icons(string name, Texture texture, int count, float x, float y, float size) =>
        [.. Enumerable.Range(0, count).Select(i => Icon(name, texture, x + (i - (count - 1) / 2f) * size * 1.1f, y, size))];

    /// <summary>A modal dialog that closes when one of its buttons is clicked. The Cancel button and Esc only close it.</summary>
    public SceneObject Dialog(string name, string captionId, params DialogChoice[] choices)
    {
        var page = DialogPage(name, captionId);
        page.AddChoices(choices, i =>
        {
            page.Object.SetActive(false);
            choices[i].OnClick?.Invoke();
        });
        page.Finish();
        return page.Object;
    }

    /// <summary>A modal dialog that reports the clicked answer. The Cancel button and Esc close it without one.</summary>
    public GenericDialog Question(string name, string captionId, params DialogChoice[] answers)
    {
        var page = DialogPage(name, captionId);
        var dialog = page.Object.Add<GenericDialog>();
        dialog._Buttons = page.AddChoices(answers, i => dialog.OnButtonPressed(dialog._Buttons[i]));
        dialog._TextController = page.Finish();
        return dialog;
    }

    /// <summary>Call last: adds the controller that localises the panel's texts and keeps the names of keys current.</summary>
    public TextController Finish()
    {
        var texts = root.Add(new TextController { TextMappings = [.. _captions] });
        root.Add(new Sign { Captions = texts });
        return texts;
    }

    /// <summary>An inactive board with a question, in front of this panel.</summary>
    public MenuPanel DialogPage(string name, string captionId)
    {
        var page = Page(name, DialogDepth).WithBoard();
        page.Text(captionId, 0, 0.55f, 0.17f, width: 4.2f, lines: 4);
        page.Object.SetActive(false);
        return page;
    }

    /// <summary>One of <paramref name="count"/> buttons side by side, named after the last part of its caption ID.</summary>
    public VRUIButton DialogButton(string captionId, int index, int count, Action onClick, float y = DialogButtonY) =>
        Button(captionId.Split('.')[^1], captionId, (index - (count - 1) / 2f) * 1.5f, y, 1.4f, onClick, height: 0.3f);

    /// <summary>Adds the choices and a Cancel button, and returns the buttons of the choices.</summary>
    List<VRUIButton> AddChoices(DialogChoice[] choices, Action<int> onClick)
    {
        var losing = choices.Count(c => c.LosesProgress);
        var keeping = choices.Length - losing;
        int nextLosing = 0, nextKeeping = 0;
        var buttons = new List<VRUIButton>();
        foreach (var (i, choice) in choices.Index())
            buttons.Add(choice.LosesProgress
                ? DialogButton(choice.CaptionId, nextLosing++, losing, () => onClick(i), LosingButtonY)
                : DialogButton(choice.CaptionId, nextKeeping++, keeping + 1, () => onClick(i)));
        DialogButton("Dialog.Text.Cancel", keeping, keeping + 1, Dismiss);
        OnBack(Dismiss);
        return buttons;

        void Dismiss() => root.SetActive(false);
    }

    SceneObject Child(string name, float x, float y, float depth) =>
        root.Child(name, o => o.Transform.LocalPosition = new Vector3(x, y, -depth));

    MeshRenderer AddPlate(SceneObject o, Vector2 size, float cornerRadius, Texture texture)
    {
        var plate = o.AddShadowlessMesh(PlateMesh(size, cornerRadius), PlateMaterial, pass);
        plate.Values.Set("_MainTex", texture);
        return plate;
    }

    static PlateCollider AddCollider(SceneObject o, Vector2 size)
    {
        o.Layer = Const.LayerUI;
        return o.Add(new PlateCollider { Size = new Vector3(size, PlateThickness) });
    }

    static Mesh PlateMesh(Vector2 size, float cornerRadius)
    {
        var key = new Vector3(size, cornerRadius);
        if (PlateMeshes.TryGetValue(key, out var mesh)) return mesh;
        return PlateMeshes[key] = new MeshBuilder().Plate(size.X, size.Y, cornerRadius).Build("MenuPlate");
    }
}
