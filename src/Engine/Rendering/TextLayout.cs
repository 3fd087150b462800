/*
 * Turns a string with style tags into glyphs at pixel positions, and those into an image. The
 * constructor does the whole layout: Parse measures the glyphs, Wrap breaks each paragraph into
 * lines, AddLine places them while advancing _y and _widest, and AlignLines shifts them once the
 * widest line is known. After that, CursorAt and Rasterise just read the result. Layout runs in
 * pixels at the fixed size of Fonts, and _pixelsPerMetre converts to and from metres. Fonts picks
 * a font for every character and caches its choices.
 */
using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>Lays out rich text into positioned glyphs and rasterises them.</summary>
sealed class TextLayout
{
    /// <summary>
    /// Compared by value in Matches, so a setting that affects the layout must be listed here, or a
    /// mesh would keep an outdated one. The box's height and the vertical alignment don't affect
    /// it.
    /// </summary>
    readonly record struct Settings(
        string Text, Font Font, float Size, float Width, Align Across, float Character, float Word, float Line, float Paragraph);

    /// <param name="Index">Its position in the source text.</param>
    readonly record struct Glyph(int Index, string Text, SKFont Font, SKColor Color, float Width, bool IsSpace)
    {
        /// <summary>
        /// Depends on the next glyph, so Parse fills it in on a second pass. The last glyph keeps
        /// the default.
        /// </summary>
        public LineBreak BreakAfter { get; init; }
    }

    /// <summary>
    /// The left end of the glyph's baseline, in pixels from the top left of the text, without
    /// padding.
    /// </summary>
    struct PlacedGlyph
    {
        public Glyph Glyph;
        public float X, Y;
    }

    /// <summary>
    /// Text is laid out at this size whatever the mesh's size, which changes just _pixelsPerMetre.
    /// </summary>
    const float FontPixels = Fonts.Size;
    const float MaxTexturePixels = 2048;
    const float PaddingPixels = 6;
    /// <summary>
    /// Each step halves the range of widths still in question, which starts at half the box; six
    /// leave 1/128 of the box's width.
    /// </summary>
    const int MaxBalancedLines = 4, BalancingSteps = 6;

    /// <summary>From the top of a line, as a fraction of its height.</summary>
    const float Baseline = 0.78f;

    readonly Settings _settings;
    readonly List<PlacedGlyph> _glyphs;
    readonly float _pixelsPerMetre, _lineHeight;
    /// <summary>
    /// The top of the next line, finally the height of the text; and the widest line without its
    /// trailing spaces.
    /// </summary>
    float _y, _widest;

    public TextLayout(TextMesh mesh, string text)
    {
        _settings = SettingsOf(mesh, text);
        // The mesh's size is in tenths of a metre: size 1 is 0.1 m, which gives 560 pixels per
        // metre.
        _pixelsPerMetre = FontPixels / (mesh.Size / 10);
        var glyphs = Parse(text);
        _glyphs = new(glyphs.Count);
        _lineHeight = Fonts.Height(mesh.Font) * FontPixels + mesh.LineSpacing * FontPixels / 100;
        var paragraph = 0;
        for (var i = 0; i < glyphs.Count; i++)
        {
            // The line feed itself belongs to no paragraph and is not placed. Two in a row enclose
            // an empty paragraph, which still takes up one line.
            if (glyphs[i].Text != "\n") continue;
            Wrap(glyphs, paragraph, i);
            paragraph = i + 1;
            _y += mesh.ParagraphSpacing * FontPixels / 100;
        }
        // The last paragraph has no line feed to end it. An empty text gets no line, and so no
        // height.
        if (text.Length > 0) Wrap(glyphs, paragraph, glyphs.Count);
        AlignLines(mesh.HorizontalAlign);
        Size = new Vector2(_widest, _y) / _pixelsPerMetre;
    }

    /// <summary>In metres.</summary>
    public Vector2 Size { get; }

    /// <summary>Whether the text has more lines than were written.</summary>
    public bool HasWrapped { get; private set; }

    /// <summary>Whether a word or phrase had to be split, because it is wider than the box.</summary>
    public bool HasSplitWord { get; private set; }
    public Vector2 PaddedSize => Size + new Vector2(2 * PaddingPixels / _pixelsPerMetre);
    /// <summary>
    /// Also true for a text of nothing but line feeds or tags, although its size has a height.
    /// </summary>
    public bool IsEmpty => _glyphs.Count == 0;

    public bool Matches(TextMesh mesh) => _settings == SettingsOf(mesh, mesh.Text);

    /// <summary>
    /// Where the text from a character on begins, in texture coordinates: its left edge, and the top and bottom of its line.
    /// Past the end of the text, that is below the texture.
    /// </summary>
    public Vector3 CursorAt(int index)
    {
        if (IsEmpty || index > _glyphs[^1].Glyph.Index) return new Vector3(2);
        var next = 0;
        while (_glyphs[next].Glyph.Index < index) next++;
        var size = PaddedSize * _pixelsPerMetre;
        var top = _glyphs[next].Y - _lineHeight * Baseline + PaddingPixels;
        return new Vector3((_glyphs[next].X + PaddingPixels) / size.X, top / size.Y, (top + _lineHeight) / size.Y);
    }

    /// <summary>Rasterises the glyphs on a transparent, padded background.</summary>
    public Image Rasterise()
    {
        var width = _widest + 2 * PaddingPixels;
        var height = _y + 2 * PaddingPixels;
        // Shrinks the longer side to the limit but never enlarges: 4096 pixels give 0.5.
        var scale = MathF.Min(1, MaxTexturePixels / MathF.Max(width, height));
        var info = new SKImageInfo(
            (int)MathF.Ceiling(width * scale), (int)MathF.Ceiling(height * scale), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var bitmap = new SKBitmap(info);
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.Clear(SKColors.Transparent);
        // Uses the rounded-up size instead of the scale, so that the text fills the image exactly
        // and the fractions from CursorAt still match.
        canvas.Scale(info.Width / width, info.Height / height);
        foreach (var placed in _glyphs)
        {
            if (placed.Glyph.IsSpace) continue;
            paint.Color = placed.Glyph.Color;
            canvas.DrawText(
                placed.Glyph.Text, placed.X + PaddingPixels, placed.Y + PaddingPixels, SKTextAlign.Left, placed.Glyph.Font, paint);
        }
        // Copies the pixels, because the bitmap is disposed on return.
        return new Image(info.Width, info.Height, bitmap.GetPixelSpan().ToArray());
    }

    static Settings SettingsOf(TextMesh mesh, string text) =>
        new(text, mesh.Font, mesh.Size, mesh.Layout.X, mesh.HorizontalAlign,
            mesh.CharacterSpacing, mesh.WordSpacing, mesh.LineSpacing, mesh.ParagraphSpacing);

    /// <summary>Parses text and its style tags into measured glyphs.</summary>
    List<Glyph> Parse(string text)
    {
        var glyphs = new List<Glyph>(text.Length);
        var bold = _settings.Font.Bold;
        var italic = false;
        var color = SKColors.White;
        for (var i = 0; i < text.Length;)
        {
            // Without a closing bracket, or with a tag that ReadTag rejects, the bracket is drawn
            // as ordinary text.
            if (text[i] == '<' && text.IndexOf('>', i) is var end and > 0 && ReadTag(text[(i + 1)..end]))
            {
                i = end + 1;
                continue;
            }
            // A surrogate pair becomes one glyph. Half a pair becomes the replacement character,
            // which is one unit long, so the loop still advances correctly.
            var rune = Rune.TryGetRuneAt(text, i, out var found) ? found : Rune.ReplacementChar;
            var index = i;
            i += rune.Utf16SequenceLength;
            // Makes a Windows line ending count as a single line feed.
            if (rune.Value == '\r') continue;

            var glyph = rune.ToString();
            var font = Fonts.For(rune, _settings.Font.Family, bold, italic);
            var space = Rune.IsWhiteSpace(rune);
            // Spacings are hundredths of the font size: 10 adds 5.6 pixels. Spaces get the word
            // spacing on top.
            var width = font.MeasureText(glyph) + (_settings.Character + (space ? _settings.Word : 0)) * FontPixels / 100;
            glyphs.Add(new Glyph(index, glyph, font, color, width, space));
        }
        for (var i = 0; i < glyphs.Count - 1; i++)
        {
            var before = i > 0 ? glyphs[i - 1].Text[0] : default;
            glyphs[i] = glyphs[i] with { BreakAfter = LineBreaks.Between(before, glyphs[i].Text[0], glyphs[i + 1].Text[0]) };
        }
        return glyphs;

        // Changes the style variables of the loop above. Tags don't nest: a closing tag restores
        // the default, not the style before the opening one.
        bool ReadTag(string tag)
        {
            switch (tag)
            {
                case "b": bold = true; return true;
                case "/b": bold = _settings.Font.Bold; return true;
                case "i": italic = true; return true;
                case "/i": italic = false; return true;
                case "/color": color = SKColors.White; return true;
                default: return tag.StartsWith("color=", StringComparison.Ordinal) && SKColor.TryParse(tag[6..], out color);
            }
        }
    }

    /// <summary>Word-wraps a paragraph. A short one gets lines of similar length, so that no word is left alone on the last.</summary>
    void Wrap(List<Glyph> glyphs, int first, int end)
    {
        // The small allowance keeps rounding from wrapping a text that fits exactly. Without a
        // width, nothing overflows.
        var widest = _settings.Width > 0 ? _settings.Width * _pixelsPerMetre + 0.01f : float.PositiveInfinity;
        var lines = Break(glyphs, first, end, widest, out var hasSplitWord);
        HasWrapped |= lines.Count > 1;
        // Bisects for the narrowest width that needs no more lines and splits no word that the
        // full width left whole. For 800 pixels it tries 600, then 500 if that worked or 700 if
        // not.
        if (lines.Count is > 1 and <= MaxBalancedLines)
        {
            var narrowest = widest / 2;
            for (var i = 0; i < BalancingSteps; i++)
            {
                var width = (narrowest + widest) / 2;
                var narrower = Break(glyphs, first, end, width, out var splitsWord);
                if (narrower.Count > lines.Count || splitsWord && !hasSplitWord) narrowest = width;
                else (widest, lines) = (width, narrower);
            }
        }
        HasSplitWord |= hasSplitWord;
        foreach (var line in lines) AddLine(glyphs, line.First, line.End);
    }

    /// <summary>Breaks a paragraph into lines. A word wider than the line is split.</summary>
    static List<(int First, int End)> Break(List<Glyph> glyphs, int first, int last, float maxWidth, out bool splitsWord)
    {
        splitsWord = false;
        var lines = new List<(int, int)>();
        // Runs at least once, so an empty paragraph yields one empty line.
        do
        {
            float width = 0;
            // The last regular place to break, and the last one that isn't forbidden outright.
            int end = first, cut = first, emergencyCut = first;
            for (; end < last; end++)
            {
                // Spaces don't overflow; they may hang over the edge at the end of a line.
                if (!glyphs[end].IsSpace && width + glyphs[end].Width > maxWidth) break;
                width += glyphs[end].Width;
                if (glyphs[end].BreakAfter != LineBreak.Never) emergencyCut = end + 1;
                if (glyphs[end].BreakAfter == LineBreak.Allowed) cut = end + 1;
            }
            if (end < last)
            {
                splitsWord |= cut == first;
                // Prefers a regular break, then any that isn't forbidden, then the edge itself.
                // Takes at least one glyph, even if that alone is too wide, or the loop would
                // never end.
                end = cut > first ? cut : emergencyCut > first ? emergencyCut : Math.Max(end, first + 1);
            }
            lines.Add((first, end));
            first = end;
        }
        while (first < last);
        return lines;
    }

    /// <summary>
    /// Appends one line at _y. Trailing spaces are placed, so that CursorAt finds them, but don't
    /// count towards the width.
    /// </summary>
    void AddLine(List<Glyph> glyphs, int first, int end)
    {
        float x = 0, width = 0;
        for (var i = first; i < end; i++)
        {
            _glyphs.Add(new PlacedGlyph { Glyph = glyphs[i], X = x, Y = _y + _lineHeight * Baseline });
            x += glyphs[i].Width;
            if (!glyphs[i].IsSpace) width = x;
        }
        _widest = MathF.Max(_widest, width);
        _y += _lineHeight;
    }

    /// <summary>
    /// Must run after all lines are added, as it aligns them to the widest one and not to the box.
    /// With a widest line of 500 pixels, one of 300 moves by 100 when centred and by 200 at the
    /// end.
    /// </summary>
    void AlignLines(Align across)
    {
        if (across == Align.Start) return;
        for (var first = 0; first < _glyphs.Count;)
        {
            var end = first;
            var width = 0f;
            // Glyphs of a line share the very same Y from AddLine, so comparing exactly finds its
            // end.
            for (; end < _glyphs.Count && _glyphs[end].Y == _glyphs[first].Y; end++)
                if (!_glyphs[end].Glyph.IsSpace) width = _glyphs[end].X + _glyphs[end].Glyph.Width;
            var shift = (_widest - width) * (across == Align.Center ? 0.5f : 1);
            for (; first < end; first++) _glyphs[first] = _glyphs[first] with { X = _glyphs[first].X + shift };
        }
    }
}

/// <summary>Font cache with per-character fallback. Families that are shipped as resources are preferred to the system's.</summary>
static class Fonts
{
    /// <summary>In pixels.</summary>
    public const float Size = 56;

    readonly record struct FontKey(string Family, bool Bold, bool Italic);

    static readonly Dictionary<FontKey, SKFont> Primary = [];
    static readonly Dictionary<(int, FontKey), SKFont> Fallbacks = [];

    /// <summary>The symbols in menus and on gamepads, which many systems lack or draw as emoji.</summary>
    static readonly SKTypeface Symbols = Shipped(new FontKey("Symbols", Bold: false, Italic: false))!;

    public static SKFont For(Rune rune, string family, bool bold, bool italic)
    {
        var key = new FontKey(family, bold, italic);
        if (!Primary.TryGetValue(key, out var font))
            Primary[key] = font = Make(Shipped(key) ?? SKTypeface.FromFamilyName(family, Style(key)), key);
        if (font.ContainsGlyph(rune.Value)) return font;

        // If no other font has the character, the primary one is cached for it, so the search
        // isn't repeated.
        if (!Fallbacks.TryGetValue((rune.Value, key), out var other))
            Fallbacks[(rune.Value, key)] = other = Fallback(rune.Value, key) ?? font;
        return other;
    }

    /// <summary>
    /// Tries the shipped symbols before asking the system. Null if neither has the character.
    /// </summary>
    static SKFont? Fallback(int character, FontKey key)
    {
        var symbols = Make(Symbols, key);
        if (symbols.ContainsGlyph(character)) return symbols;

        // Without the language, Japanese may be drawn with Chinese glyphs.
        var language = key.Family.EndsWith("KR", StringComparison.Ordinal) ? "ko" : "ja";
        var face = SKFontManager.Default.MatchCharacter(key.Family, Style(key), [language], character);
        return face == null ? null : Make(face, key);
    }

    /// <summary>Line height as a multiple of the font size.</summary>
    public static float Height(Font font) => For(new Rune('A'), font.Family, font.Bold, false).Spacing / Size;

    /// <summary>
    /// Bold "Noto Sans" is looked up as "NotoSans-Bold.ttf". Italic isn't part of the name; Make
    /// slants the upright face instead. Null if there is no such resource.
    /// </summary>
    static SKTypeface? Shipped(FontKey key)
    {
        var file = $"{key.Family.Replace(" ", "")}-{(key.Bold ? "Bold" : "Regular")}.ttf";
        using var resource = typeof(Fonts).Assembly.GetManifestResourceStream(file);
        return resource == null ? null : SKTypeface.FromStream(resource);
    }

    static SKFontStyle Style(FontKey key) => new(key.Bold ? SKFontStyleWeight.Bold : SKFontStyleWeight.Normal,
        SKFontStyleWidth.Normal, key.Italic ? SKFontStyleSlant.Italic : SKFontStyleSlant.Upright);

    /// <summary>Synthesises bold and italic where the typeface lacks them.</summary>
    static SKFont Make(SKTypeface face, FontKey key) => new(face, Size)
    {
        Subpixel = true,
        Edging = SKFontEdging.Antialias,
        Embolden = key.Bold && !face.IsBold,
        SkewX = key.Italic && !face.IsItalic ? -0.2f : 0,
    };
}
