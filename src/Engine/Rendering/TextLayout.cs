using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>Lays out rich text into positioned glyphs and rasterises them.</summary>
sealed class TextLayout
{
    readonly record struct Settings(string Text, Font Font, float Size, float Width, Align Across, float Character, float Word, float Line, float Paragraph);

    readonly record struct Sign(string Text, SKFont Font, SKColor Color, float Width, bool Space, bool MayEnd);

    struct Placed
    {
        public Sign Sign;
        public float X, Y;
    }

    const float Fine = Fonts.Size, Most = 2048, Edge = 6;

    // Line-breaking rules: closing characters never start a line, opening ones never end it.
    const string Closing = "、。，．・：；？！ー」』）］｝】〉》〕々ぁぃぅぇぉっゃゅょァィゥェォッャュョ,.!?:;)]}%”’…";
    const string Opening = "「『（［｛【〈《〔([{“‘";

    readonly Settings _settings;
    readonly List<Placed> _signs = [];
    readonly float _pixels;
    float _y, _widest;

    public TextLayout(TextMesh mesh, string text)
    {
        _settings = Of(mesh, text);
        _pixels = Fine / (mesh.Size / 10);
        var signs = Read(text);
        var paragraph = new List<Sign>();
        var line = Fonts.Height(mesh.Font) * Fine + mesh.LineSpacing * Fine / 100;
        foreach (var sign in signs)
        {
            if (sign.Text != "\n")
            {
                paragraph.Add(sign);
                continue;
            }
            Break(paragraph, line);
            paragraph.Clear();
            _y += mesh.ParagraphSpacing * Fine / 100;
        }
        if (text.Length > 0) Break(paragraph, line);
        AlignLines(mesh.Across);
        Size = new Vector2(_widest, _y) / _pixels;
    }

    /// <summary>In metres.</summary>
    public Vector2 Size { get; }
    public Vector2 PaintedSize => Size + new Vector2(2 * Edge / _pixels);
    public bool IsEmpty => _signs.Count == 0;

    public bool Fits(TextMesh mesh) => _settings == Of(mesh, mesh.Text);

    /// <summary>Rasterises the glyphs on a transparent, padded background.</summary>
    public Image Paint()
    {
        float width = _widest + 2 * Edge, height = _y + 2 * Edge, scale = MathF.Min(1, Most / MathF.Max(width, height));
        var info = new SKImageInfo((int)MathF.Ceiling(width * scale), (int)MathF.Ceiling(height * scale), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var bitmap = new SKBitmap(info);
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(info.Width / width, info.Height / height);
        foreach (var placed in _signs)
        {
            if (placed.Sign.Space) continue;
            paint.Color = placed.Sign.Color;
            canvas.DrawText(placed.Sign.Text, placed.X + Edge, placed.Y + Edge, SKTextAlign.Left, placed.Sign.Font, paint);
        }
        return new Image(info.Width, info.Height, bitmap.GetPixelSpan().ToArray());
    }

    static Settings Of(TextMesh mesh, string text) =>
        new(text, mesh.Font, mesh.Size, mesh.Layout.X, mesh.Across, mesh.CharacterSpacing, mesh.WordSpacing, mesh.LineSpacing, mesh.ParagraphSpacing);

    /// <summary>Parses text and its style tags into measured glyphs.</summary>
    List<Sign> Read(string text)
    {
        var signs = new List<Sign>();
        var (bold, slanted, color) = (_settings.Font.Bold, false, SKColors.White);
        for (var i = 0; i < text.Length;)
        {
            if (text[i] == '<' && text.IndexOf('>', i) is var end and > 0 && ReadTag(text[(i + 1)..end]))
            {
                i = end + 1;
                continue;
            }
            var rune = Rune.TryGetRuneAt(text, i, out var found) ? found : Rune.ReplacementChar;
            i += rune.Utf16SequenceLength;
            if (rune.Value == '\r') continue;

            var sign = rune.ToString();
            var font = Fonts.For(rune, _settings.Font.Family, bold, slanted);
            var space = Rune.IsWhiteSpace(rune);
            var width = font.MeasureText(sign) + (_settings.Character + (space ? _settings.Word : 0)) * Fine / 100;
            signs.Add(new Sign(sign, font, color, width, space, space || MayEnd(rune) || sign == "-"));
        }
        return signs;

        bool ReadTag(string tag)
        {
            switch (tag)
            {
                case "b": bold = true; return true;
                case "/b": bold = _settings.Font.Bold; return true;
                case "i": slanted = true; return true;
                case "/i": slanted = false; return true;
                case "/color": color = SKColors.White; return true;
                default: return tag.StartsWith("color=") && SKColor.TryParse(tag[6..], out color);
            }
        }
    }

    /// <summary>Chinese and Japanese may break after any character; Korean breaks at spaces.</summary>
    static bool MayEnd(Rune rune) => rune.Value is >= 0x2E80 and < 0xAC00 or >= 0xF900 and < 0xFB00 or >= 0xFF00 and < 0xFFF0;

    /// <summary>Word-wraps a paragraph. A word wider than the line is split.</summary>
    void Break(List<Sign> signs, float height)
    {
        var room = _settings.Width > 0 ? _settings.Width * _pixels + 0.01f : float.PositiveInfinity;
        var first = 0;
        do
        {
            float width = 0;
            int end = first, cut = first;
            for (; end < signs.Count; end++)
            {
                if (!signs[end].Space && width + signs[end].Width > room) break;
                width += signs[end].Width;
                if (signs[end].MayEnd && !Opening.Contains(signs[end].Text) && (end + 1 == signs.Count || !Closing.Contains(signs[end + 1].Text))) cut = end + 1;
            }
            if (end < signs.Count && cut > first) end = cut;
            end = Math.Max(end, Math.Min(first + 1, signs.Count));
            AddLine(signs, first, end, height);
            first = end;
        }
        while (first < signs.Count);
    }

    void AddLine(List<Sign> signs, int first, int end, float height)
    {
        float x = 0, width = 0;
        for (var i = first; i < end; i++)
        {
            _signs.Add(new Placed { Sign = signs[i], X = x, Y = _y + height * 0.78f });
            x += signs[i].Width;
            if (!signs[i].Space) width = x;
        }
        _widest = MathF.Max(_widest, width);
        _y += height;
    }

    void AlignLines(Align across)
    {
        if (across == Align.Start) return;
        for (var first = 0; first < _signs.Count;)
        {
            var (end, width) = (first, 0f);
            for (; end < _signs.Count && _signs[end].Y == _signs[first].Y; end++)
                if (!_signs[end].Sign.Space) width = _signs[end].X + _signs[end].Sign.Width;
            var shift = (_widest - width) * (across == Align.Center ? 0.5f : 1);
            for (; first < end; first++) _signs[first] = _signs[first] with { X = _signs[first].X + shift };
        }
    }
}

/// <summary>Font cache with per-character fallback.</summary>
static class Fonts
{
    /// <summary>In pixels.</summary>
    public const float Size = 56;

    readonly record struct Look(string Family, bool Bold, bool Slanted);

    static readonly Dictionary<Look, SKFont> Known = [];
    static readonly Dictionary<(int, Look), SKFont> Others = [];

    public static SKFont For(Rune sign, string family, bool bold, bool slanted)
    {
        var look = new Look(family, bold, slanted);
        if (!Known.TryGetValue(look, out var font)) Known[look] = font = Make(SKTypeface.FromFamilyName(family, Style(look)), look);
        if (font.ContainsGlyph(sign.Value)) return font;

        if (!Others.TryGetValue((sign.Value, look), out var other))
            Others[(sign.Value, look)] = other = SKFontManager.Default.MatchCharacter(family, Style(look), null, sign.Value) is { } face ? Make(face, look) : font;
        return other;
    }

    /// <summary>Line height as a multiple of the font size.</summary>
    public static float Height(Font font) => For(new Rune('A'), font.Family, font.Bold, false).Spacing / Size;

    static SKFontStyle Style(Look look) => new(look.Bold ? SKFontStyleWeight.Bold : SKFontStyleWeight.Normal,
        SKFontStyleWidth.Normal, look.Slanted ? SKFontStyleSlant.Italic : SKFontStyleSlant.Upright);

    /// <summary>Synthesises bold and italic where the typeface lacks them.</summary>
    static SKFont Make(SKTypeface face, Look look) => new(face, Size)
    {
        Subpixel = true,
        Edging = SKFontEdging.Antialias,
        Embolden = look.Bold && !face.IsBold,
        SkewX = look.Slanted && !face.IsItalic ? -0.2f : 0,
    };
}
