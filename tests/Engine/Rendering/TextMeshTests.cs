/*
 * Checks how TextMesh wraps, measures and shrinks text, and that its glyphs can be told apart.
 * Make builds a mesh with a box width in metres, and most tests deduce the line breaks from the
 * size that Measure returns. ShrinkToFit writes Size, on which later measurements depend. Only the
 * glyph test draws, to an off-screen target.
 */
namespace Tests;

public sealed class TextMeshTests : EngineFixture
{
    static TextMesh Make(string text, float width)
    {
        var mesh = SceneObject.Create("Text").Add<TextMesh>();
        mesh.Text = text;
        mesh.Layout = new Vector2(width, 0);
        return mesh;
    }

    /// <summary>Widths are in characters: a Japanese glyph is 0.1 m wide at this size.</summary>
    [Theory]
    [InlineData("精霊を放とう", 3, 2)]
    [InlineData("精霊を。放とう", 3, 3)]            // a full stop never starts a line
    [InlineData("精「霊」を", 2, 3)]                // an opening bracket never ends one
    [InlineData("one two", 2, 2)]
    [InlineData("unbelievably", 2, 4)]
    [InlineData("one\n\ntwo", 9, 3)]
    [InlineData("<b>精</b>霊を", 3, 1)]
    [InlineData("a < b", 9, 1)]
    [InlineData("", 9, 0)]
    public void Lines_break_where_their_language_allows(string text, float width, int lines)
    {
        // The extra millimetre keeps a line that fills its box exactly, such as three glyphs in
        // 0.3 m, from wrapping through rounding.
        var mesh = Make(text, width / 10 + 0.001f);
        var size = mesh.Measure(text);
        // Dividing by the height of a single line gives the number of lines; an empty text has no
        // height and gives 0.
        Assert.Equal(lines, (int)MathF.Round(size.Y / Make("精", 0).Measure("精").Y));
        Assert.True(size.X <= mesh.Layout.X, $"{size.X} m in a box of {mesh.Layout.X} m");
    }

    [Theory]
    [InlineData("火を受け取る", 5, "受け取る")]
    [InlineData("新しい左クリック", 7, "左クリック")]
    [InlineData("次のお面の真ん中", 6, "次のお面の")]
    [InlineData("E を押し続けよう", 7, "押し続けよう")]
    [InlineData("hold W\u00A0A\u00A0S\u00A0D", 4, "W\u00A0A\u00A0S\u00A0D")]
    [InlineData("press D-pad", 4, "D-pad")]
    public void Lines_break_between_phrases_and_never_in_the_name_of_a_key(string text, float width, string widestLine)
    {
        var mesh = Make(text, width / 10 + 0.001f);
        // The widest line tells where the break fell: 火を受け取る in a box of five breaks after 火を and
        // is four glyphs wide, where a filled line would be five.
        Assert.Equal(mesh.Measure(widestLine).X, mesh.Measure(text).X, 0.001f);
    }

    [Fact]
    public void Symbols_are_drawn_from_the_games_own_font()
    {
        var mesh = Make("■", width: 0);
        mesh.Font = new Font("Noto Sans");
        Assert.Equal(0.083f, mesh.Measure(mesh.Text).X, 0.001f);
    }

    [Fact]
    public void A_text_shrinks_rather_than_split_a_word()
    {
        var mesh = Make("one unbelievably", width: 0.4f);
        mesh.Layout.Y = 1;
        mesh.ShrinkToFit(1);
        // A width of 0 sets no limit, so the word is measured whole at the size ShrinkToFit chose.
        mesh.Layout.X = 0;
        Assert.InRange(mesh.Measure("unbelievably").X, 0.3f, 0.4f);
    }

    [Fact]
    public void No_word_is_left_alone_on_the_last_line()
    {
        // Four of five words would fit the first line.
        var mesh = Make("精精 精精 精精 精精 精精", width: 1);
        // Four words take 0.8 m plus three spaces, so the upper bound rules out a first line of
        // four.
        Assert.InRange(mesh.Measure(mesh.Text).X, 0.5f, 0.8f);
    }

    [Fact]
    public void A_text_shrinks_a_little_rather_than_break_its_line()
    {
        var mesh = Make("one two three", width: 0);
        mesh.Layout = mesh.Measure(mesh.Text) * new Vector2(0.9f, 4);
        mesh.ShrinkToFit(1);
        Assert.InRange(mesh.Size, 0.8f, 0.9f);
        // One line would now need less than half the size, so the text wraps within its four lines
        // of height and Size returns to the 1 passed in.
        mesh.Layout.X *= 0.5f;
        mesh.ShrinkToFit(1);
        Assert.Equal(1, mesh.Size);
    }

    [Fact]
    public void All_six_languages_have_their_glyphs()
    {
        // Missing glyphs would all render as the same placeholder.
        string[] glyphs = ["ß", "ñ", "œ", "é", "日", "本", "か", "ア", "한", "글", "★", "：", "（", "）"];
        using var screen = Screen.OffScreen(48, 48);
        SceneObject.Create("Eye", o => o.Add<Camera>());
        var mesh = Make("", 0);
        mesh.Size = 10;
        mesh.Transform.Position = new Vector3(0, 0, 1);
        var seen = new HashSet<string>();
        foreach (var glyph in glyphs)
        {
            mesh.Text = glyph;
            screen.Draw();
            // Arrays compare by reference, so the pixels become a string, which the set compares
            // by content.
            Assert.True(seen.Add(Convert.ToBase64String(screen.Read().Pixels)), $"{glyph} looks like another glyph");
        }
    }
}
