namespace Engine;

public enum Align { Start, Center, End }

/// <summary>A font family and weight. Missing glyphs fall back to other families.</summary>
public sealed record Font(string Family = "Noto Sans CJK JP", bool Bold = false);

/// <summary>World-space text in a box centred on its object. Supports the tags b, i and color=#RRGGBB in angle brackets.</summary>
public sealed class TextMesh : Renderer
{
    static readonly Mesh Quad = new MeshBuilder().Plate(1, 1).Build("Text");
    static readonly Material DefaultMaterial = new("Text", Color.White) { Shader = "Text", Blend = Blend.Transparent };
    static readonly Texture Blank = new("Blank", Image.Generate(3, 3, _ => Color.Clear));
    static readonly int MainTex = ShaderValue.Id("_MainTex"), Cursor = ShaderValue.Id("_TextCursor");

    public string Text = "";
    public Font Font = new();
    public Color Color = Color.White;

    /// <summary>Hides the text from this character on. The shader clips it, so typing needs no new layout or texture.</summary>
    public int MaxVisibleCharacters = int.MaxValue;

    /// <summary>Font size in tenths of a metre.</summary>
    public float Size = 1;

    /// <summary>
    /// If above 0, <see cref="Size"/> is chosen automatically: the largest up to this one at which the text fits its box.
    /// </summary>
    public float AutoSizeMax;

    /// <summary>Wraps a text before shrinking it. By default, slightly smaller letters are preferred to additional line breaks.</summary>
    public bool WrapsFirst;

    /// <summary>Size of the text box in metres. Lines wrap at its width; 0 disables wrapping.</summary>
    public Vector2 Layout;
    public Align HorizontalAlign = Align.Center, VerticalAlign = Align.Center;

    /// <summary>Extra spacing, in hundredths of the font size.</summary>
    public float CharacterSpacing, WordSpacing, LineSpacing, ParagraphSpacing;

    TextLayout? _layout, _rasterised;
    Texture? _texture;

    public TextMesh()
    {
        CastsShadow = false;
        Materials = [DefaultMaterial];
        SortBias = 0.05f;
        Values.Set(MainTex, Blank);
    }

    public override Bounds WorldBounds
    {
        get
        {
            var size = Current.Size;
            return Bounds.FromCenterSize(Vector3.Zero, new Vector3(Vector2.Max(size, Layout), 0)).Transformed(Transform.Matrix);
        }
    }

    /// <summary>The text as an image, for use in textures.</summary>
    public Image Rasterise() => Current.Rasterise();

    /// <summary>The size of a text in metres, wrapped to the box's width.</summary>
    public Vector2 Measure(string text) => new TextLayout(this, text).Size;

    /// <summary>Shrinks the font from the given size until the text fits the box.</summary>
    public void ShrinkToFit(float largest)
    {
        const float LeastWithoutBreaks = 0.8f;
        for (Size = largest; !WrapsFirst && Size >= largest * LeastWithoutBreaks; Size *= 0.95f)
        {
            var layout = new TextLayout(this, Text);
            if (!layout.HasWrapped && layout.Size.Y <= Layout.Y) return;
        }
        for (Size = largest; Size > MathF.Min(0.3f, largest / 2); Size *= 0.94f)
        {
            var layout = new TextLayout(this, Text);
            if (!layout.HasSplitWord && layout.Size.X <= Layout.X && layout.Size.Y <= Layout.Y) return;
        }
    }

    TextLayout Current
    {
        get
        {
            if (_layout?.Matches(this) == true) return _layout;
            if (AutoSizeMax > 0) ShrinkToFit(AutoSizeMax);
            return _layout = new TextLayout(this, Text);
        }
    }

    internal override void Draw(DrawList list, in ViewPoint view)
    {
        var layout = Current;
        if (layout.IsEmpty || Materials.Length == 0) return;
        if (Pass == Pass.World && view.IsTooSmallToDraw(Transform.Position, Size / 10 * Transform.Scale.Y)) return;
        if (_texture == null) _texture = new Texture("Text", layout.Rasterise());
        else if (_rasterised != layout) _texture.Set(layout.Rasterise());
        _rasterised = layout;
        Values.Set(MainTex, _texture);
        Values.Set(Cursor, new Vector4(layout.CursorAt(MaxVisibleCharacters), 0));

        var area = new Vector2(Layout.X > 0 ? Layout.X : layout.Size.X, Layout.Y > 0 ? Layout.Y : layout.Size.Y);
        var slack = (area - layout.Size) / 2;
        var box = Matrix4x4.CreateScale(layout.PaddedSize.X, layout.PaddedSize.Y, 1);
        box.Translation = new Vector3(slack.X * Side(HorizontalAlign), -slack.Y * Side(VerticalAlign), 0);
        Draw(list, view, Quad, 0, box * _pose.At(Transform, view), Color);
    }

    static int Side(Align align) => (int)align - 1;
}
