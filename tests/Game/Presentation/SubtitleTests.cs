/*
 * Checks subtitles from the voice id to the drawn pixels: which text an id yields, when the panel
 * shows and drops it, and whether it can be read. Many tests play a voice through the partner, let
 * game time run and read Shown, which is null while no text is up. Some hand a table of their own
 * to the subtitle manager before the voice asks for its text, and others go straight to the panel
 * or a text mesh.
 */
namespace Tests;

public sealed class SubtitleTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();

    public SubtitleTests() => GameManager.Instance.SubtitleController.SetEnabled(true);

    public void Dispose() => _game.Dispose();

    static VocalizationController Voice => Partner.Instance.VocalizationController!;
    static SubtitleController Subtitles => GameManager.Instance.SubtitleController;
    string? Shown => Subtitles._SubtitleObject is { _TextMesh.IsShown: true } panel ? panel.CurrentText : null;

    [Fact]
    public void A_subtitle_follows_the_gaze_and_fades_after_its_voice()
    {
        Voice.PlayVoice("VO_P0001_BadOperationMovre01_02", ScreenText.Line);
        _game.Step(2);
        Assert.Equal("Not that way.", Shown);
        var length = SoundManager.Instance.GetSoundResource("VO_P0001_BadOperationMovre01_02")!.AudioClips[0].Length;

        // A small head turn leaves the text in place; a large one makes it follow.
        var eyes = Camera.Main!.Transform;
        // After the turn of 6 the panel may still be about 6 degrees off, 0.2 seconds later. After
        // the turn of 60 it has one voice length to come within 4 degrees of the gaze.
        foreach (var (yaw, time, min, max) in (ReadOnlySpan<(float, float, float, float)>)[(6, 0.2f, 5, 7), (60, length, 0, 4)])
        {
            _game.Head.Turn(yaw);
            _game.Run(seconds: time);
            var toPanel = Subtitles._SubtitleObject.Transform.Position - eyes.Position;
            Assert.InRange(Maths.Angle(toPanel.Flat(), eyes.Forward.Flat()), min, max);
        }
        // The loop ran 0.2 seconds past the voice's length, so a text that is still up here has
        // outlived its voice.
        Assert.NotNull(Shown);
        _game.Run(seconds: 1.5f);
        Assert.Null(Shown);
    }

    [Fact]
    public void Every_subtitle_stays_up_for_a_moment_after_its_voice()
    {
        const string Id = "VO_P0001_BadOperationMovre01_02";
        var length = SoundManager.Instance.GetSoundResource(Id)!.AudioClips[0].Length;
        // The second round plays the same id again, so nothing left over from the first may
        // shorten the stay.
        for (var line = 0; line < 2; line++)
        {
            Voice.PlayVoice(Id, ScreenText.Line);
            _game.Run(seconds: length + 0.8f);
            Assert.NotNull(Shown);
            _game.RunUntil(() => Shown == null, seconds: 1.5f);
        }
    }

    [Fact]
    public void A_long_text_outlasts_its_voice_until_it_can_be_read()
    {
        var table = new SubtitleSO();
        table.Read("test", $$"""[{ "Id": "VO_MEETING_Chained", "Variations": [["", "{{new string('a', 130)}}"]] }]""");
        SubtitleManager.Instance.SetAdditionalSubtitleSO(table);
        Voice.PlayVoice("VO_MEETING_Chained_01", ScreenText.Line);
        // The 130 letters must still be up at 9.5 seconds and gone by 11, which ties the stay to
        // the amount of text.
        _game.Run(seconds: 9.5f);
        Assert.NotNull(Shown);
        _game.Run(seconds: 1.5f);
        Assert.Null(Shown);
    }

    [Fact]
    public void A_subtitle_is_typed_without_its_tags_and_a_clip_can_replace_it_mid_voice()
    {
        const string Id = "VO_MEETING_Chained_01";
        var table = new SubtitleSO();
        table.Read("test", """[{ "Id": "VO_MEETING_Chained", "Variations": [["", "<b>abcdefgh</b>"], ["", "Next"]] }]""");
        SubtitleManager.Instance.SetAdditionalSubtitleSO(table);
        var sequence = new Sequence();
        // The second delay is the one that applies here, just as the second text of each variation
        // is the one filled in: the swap is due 1 second into the clip, not 9. The checks at 0.9
        // and 1.1 seconds stand on either side of it.
        sequence.Track<CommonTracks.TLChangeDisplayingSubtitleTrack>()
            .At(0, 2, new() { _BaseId = Id, _SubtitleId = "VO_MEETING_Chained_02", _DelayList = [9, 1] });

        // By the same rule the voice's own text is due after 0.5 seconds, so at 0.4 nothing is up
        // yet.
        Voice.PlayVoice(Id, ScreenText.Line, subtitleDelayList: [0, 0.5f]);
        _game.Run(seconds: 0.4f);
        Assert.Null(Shown);
        _game.RunUntil(() => Shown != null).Step(2);
        var mesh = Subtitles._SubtitleObject._TextMesh;
        // While typing, the mesh holds the bare letters, and the tagged text is in place by the
        // later check. If the tagged text were cut instead, its first three characters would be
        // the opening tag.
        Assert.Equal("abc", mesh.Text[..mesh.MaxVisibleCharacters]);

        SceneObject.Create("Scene").Add(new Director { Sequence = sequence }).Play();
        _game.Run(seconds: 0.9f);
        Assert.Equal("<b>abcdefgh</b>", mesh.Text);
        _game.Run(seconds: 0.2f);
        Assert.Equal("Next", Shown);
    }

    [Fact]
    public void A_half_typed_text_shows_its_first_line_and_the_start_of_its_second()
    {
        var mesh = Camera.Main!.Object.Child("Text", t => t.Transform.LocalPosition = Vector3.UnitZ)
            .Add(new TextMesh { Text = "MMMM\nMMMM", Size = 2, Color = new Color(1, 0, 1), Pass = Pass.OnBlack });
        // The ink of the full text stands for 8 letters, so the ink at any other count can be
        // converted into letters.
        var whole = Ink(int.MaxValue);
        // The line break counts as a character but leaves no ink: 5 visible characters still show
        // 4 letters, and 7 show 6.
        foreach (var (count, letters) in new[] { (0, 0), (1, 1), (4, 4), (5, 4), (7, 6), (9, 8) })
            Assert.Equal(letters, 8f * Ink(count) / whole, tolerance: 0.2f);

        int Ink(int count)
        {
            mesh.MaxVisibleCharacters = count;
            // Four bytes make a pixel. Strong red and blue with weak green pick out the magenta
            // text, and the fourth byte is ignored.
            return _game.Step().Look(320, 180).Pixels.Chunk(4).Count(pixel => pixel is [> 180, < 80, > 180, _]);
        }
    }

    [Fact]
    public void Every_subtitle_fits_its_panel_and_has_a_glyph_for_each_character()
    {
        const float MinLinePixels = 22, ScreenHeightPixels = 720;
        var panel = Subtitles._SubtitleObject;
        var mesh = panel._TextMesh;
        // The height of the view at the subtitle's distance, needed below to turn a line's height
        // into pixels on a screen 720 pixels high.
        var viewHeight = 2 * Subtitles._Distance * MathF.Tan(Camera.Main!.FieldOfView / 2 * Maths.DegToRad);
        foreach (var language in Enum.GetValues<Const.Language>())
        {
            SubtitleManager.Instance.SetLanguage(language);
            // Characters are gathered per language and the missing-glyph box is drawn anew for
            // each, because comparing the two only means something within one font.
            var characters = new HashSet<char>();
            foreach (var row in Tables.Get<SubtitleSO>("subtitles").List)
                for (var number = 1; number <= row.Variations.Count; number++)
                {
                    Assert.True(panel.Show($"{row.Id}_{number:00}", default, ScreenText.Line), row.Id);
                    var size = mesh.Measure(panel.CurrentText);
                    var lineHeight = mesh.Measure("A").Y;
                    // Staying below 2.5 line heights allows two lines at most, even where the
                    // layout has room for more.
                    Assert.True(size.X <= mesh.Layout.X && size.Y <= mesh.Layout.Y && size.Y < 2.5f * lineHeight, panel.CurrentText);
                    Assert.True(lineHeight / viewHeight * ScreenHeightPixels >= MinLinePixels, $"{language} is too small to read");
                    characters.UnionWith(panel.CurrentText);
                }

            // No font has a glyph for a non-character, so it renders as the missing-glyph box.
            var box = Pixels('\uFDD0');
            Assert.Equal("", string.Concat(characters.Where(c => c > 127 && !char.IsWhiteSpace(c) && Pixels(c).SequenceEqual(box))));
        }

        byte[] Pixels(char c) => new TextMesh { Text = c.ToString(), Font = mesh.Font }.Rasterise().Pixels;
    }

    [Theory]
    [InlineData("VO_P0001_damage01_99", "Ah!")]
    [InlineData("VO_P0001_damage01_xx", "")]
    [InlineData("VO", "")]
    public void A_missing_variation_falls_back_to_the_first_and_a_malformed_id_has_no_text(string voiceId, string expected)
    {
        // Number 99 falls back to the first text. In the other two ids xx is no number and VO has
        // no suffix at all, so the lookup fails and hands back an empty text.
        Assert.Equal(expected != "", SubtitleManager.Instance.TryGet(voiceId, out var text));
        Assert.Equal(expected, text);
    }

    [Fact]
    public void Higher_priority_voices_interrupt_and_each_callback_runs_once()
    {
        var ends = "";
        bool Say(string id, string end) => Voice.PlayVoice(id, ScreenText.Line, onFinished: () => ends += end);

        Assert.True(Say("VO_P0001_BadOperationMovre01_01", "a"));
        Assert.True(Say("VO_P0001_damage01_02", "b"));
        Assert.False(Say("VO_P0001_BadOperationMovre01_01", "c"));
        // Being interrupted also ends a voice, so the callback of the first has run by now. The
        // refused third voice must not run its callback at all, hence just ab at the end.
        Assert.Equal(("a", "Stop it!"), (ends, Shown));
        _game.Run(seconds: 3);
        Assert.Equal("ab", ends);

        // The null entry has to be passed over, since the third voice must be showing within 3
        // seconds.
        var list = VoicePlayListSO.CreatePlayListSO(
            ["VO_P0001_damage01_01", null, "VO_P0001_BadOperationMovre01_04"], intervalTime: 0.5f, startTime: 0);
        Partner.Instance.Object.Add(new VoicePlayListPlayer { _VocalizationController = Voice }).Play(list);
        Assert.Equal("Ah!", Shown);
        _game.RunUntil(() => Shown == "Over here!", seconds: 3);
    }
}
