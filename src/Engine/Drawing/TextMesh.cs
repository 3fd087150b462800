namespace Engine;

public enum Align { Start, Center, End }

/// <summary>What letters look like. Signs that a family lacks come from another one.</summary>
public sealed record Font(string Family = "Noto Sans", bool Bold = false);

/// <summary>
/// Text as an object in the world, in a box around the place of its object. The tags b, i, color and size
/// in angle brackets change what stands between them.
/// </summary>
public sealed class TextMesh : Renderer
{
    public string Text = "";
    public Font Font = new();
    public Color Color = Color.White;

    /// <summary>The height of the letters in tenths of a metre.</summary>
    public float Size = 1;

    /// <summary>The box in metres. Lines wrap at its width; with 0 they never do.</summary>
    public Vector2 Layout;
    public Align Across = Align.Center, Down = Align.Center;

    /// <summary>More room, in hundredths of the letters' height.</summary>
    public float CharacterSpacing, WordSpacing, LineSpacing, ParagraphSpacing;

    public TextMesh() => CastsShadow = false;

    public override Bounds WorldBounds
    {
        get
        {
            var size = Layout == Vector2.Zero ? Measure(Text) : Layout;
            return Bounds.Around(Vector3.Zero, new Vector3(size, 0)).Through(Transform.Matrix);
        }
    }

    /// <summary>The room that a text takes when it wraps at the width of the box.</summary>
    public Vector2 Measure(string text) => TextLayout.Measure(this, text);
}
