/*
 * Checks who may hold the screen when several texts compete for it. A caller passes an owner to
 * TryShow along with the text's terms and a reading time; the result tells whether it took the
 * place, and IsUp and Remove go by the same owner. The remaining tests let a hint, a menu pause or
 * a spoken subtitle run in a talk stage and look at the texts or the geometry that result.
 */
namespace Tests;

public sealed class ScreenTextsTests
{
    /// <summary>One text is up, and another is asked for before or after the first could be read.</summary>
    [Theory]
    [InlineData("line", "line", 0.5f, false)]
    [InlineData("line", "line", 1.5f, true)]
    [InlineData("line", "key hint", 1.5f, false)]
    [InlineData("key hint", "line", 0.5f, true)]
    [InlineData("line", "rescue", 0.5f, true)]
    [InlineData("rescue", "line", 1.5f, false)]
    [InlineData("line", "offer", 0.5f, true)]
    [InlineData("offer", "line", 0.5f, false)]
    [InlineData("offer", "line", 1.5f, true)]
    [InlineData("reminder", "line", 0.5f, true)]
    [InlineData("line", "reminder", 0.5f, false)]
    [InlineData("line", "reminder", 1.5f, true)]
    [InlineData("reminder", "key hint", 1.5f, true)]
    [InlineData("offer", "order", 0.5f, true)]
    [InlineData("rescue", "story", 0.5f, true)]
    [InlineData("story", "story", 0.5f, true)]
    public void A_text_stays_until_it_was_read_or_a_more_urgent_one_comes(string first, string second, float afterSeconds, bool isReplaced)
    {
        using var stage = new TalkStage();
        var game = stage.Game;
        // The stage's own key hint is switched off so that it can't take the place these requests
        // compete for.
        game.The<KeyHint>().Enabled = false;
        var texts = ScreenTexts.Instance;
        Assert.True(texts.TryShow(this, Terms(first), readingSeconds: 1));
        game.Run(afterSeconds);
        // With a reading time of 1, a line gives way to another line after 1.5 seconds but not
        // after 0.5. A standing text without a level doesn't displace a line even then, while a
        // Prompt or Rescue does so at once.
        Assert.Equal(isReplaced, texts.TryShow(game, Terms(second), readingSeconds: 1));
        Assert.Equal((!isReplaced, isReplaced), (texts.IsUp(this), texts.IsUp(game)));

        static ScreenText Terms(string kind) => kind switch
        {
            "key hint" => new() { When = ScreenText.Always, IsStanding = true },
            "offer" => new() { When = ScreenText.Always, IsStanding = true, Level = ScreenText.Urgency.Prompt },
            "rescue" => new() { When = ScreenText.Always, IsStanding = true, Level = ScreenText.Urgency.Rescue },
            "reminder" => ScreenText.Line with { Level = ScreenText.Urgency.Reminder },
            "order" => ScreenText.Line with { Level = ScreenText.Urgency.Prompt },
            "story" => ScreenText.StoryLine,
            _ => ScreenText.Line,
        };
    }

    [Fact]
    public void A_hint_goes_as_soon_as_it_is_untrue_and_is_hidden_behind_the_menu()
    {
        using var stage = new TalkStage(kit =>
            kit.Hint(default, new Vector3(4), "VO_P0001_HintHoops", afterSeconds: 1, when: ScreenText.Always));
        const string Text = "The hoop turns Fire into Wind. Shoot the gong through it!";
        stage.Game.RunUntil(() => stage.Game.Texts.Contains(Text));

        Framework.Instance.SetPause(true, Framework.PauseType.Option);
        Assert.DoesNotContain(Text, stage.Game.Step(2).Texts);
        Framework.Instance.SetPause(false, Framework.PauseType.Option);
        Assert.Contains(Text, stage.Game.Step(2).Texts);

        // Activating the hint's state machine makes it untrue although its terms say Always, and
        // one frame must be enough to take the text down.
        stage.Game.Machine("Hint").Send(Kit.Activate);
        Assert.DoesNotContain(Text, stage.Game.Step().Texts);
    }

    [Fact]
    public void A_key_hint_waits_a_moment_after_a_line()
    {
        using var stage = new TalkStage();
        stage.Game.The<KeyHint>().Enabled = false;
        var (texts, keyHint) = (ScreenTexts.Instance, new ScreenText { When = ScreenText.Always, IsStanding = true });
        Assert.True(texts.TryShow(this, ScreenText.Line, readingSeconds: 1));
        stage.Game.Run(seconds: 2);
        // The line goes well after its reading second, so the refusal that follows comes from the
        // pause after a line and not from the line itself. That pause has to be over 1.5 seconds
        // later.
        texts.Remove(this);
        Assert.False(texts.TryShow(stage, keyHint, readingSeconds: 1));
        stage.Game.Run(seconds: 1.5f);
        Assert.True(texts.TryShow(stage, keyHint, readingSeconds: 1));
    }

    [Fact]
    public void On_a_screen_even_the_longest_subtitle_fits_between_the_hands()
    {
        using var stage = new TalkStage();
        stage.Game.UseDesktopControls();
        stage.Game.Run(seconds: 1);
        var rows = Tables.Get<SubtitleSO>("subtitles").List;
        SubtitleManager.Instance.SetLanguage(Const.Language.de);
        // Length is measured in German on the first variation, the one that the suffix _01 plays
        // below.
        var longest = rows.MaxBy(row => row.Variations[0]![(int)Const.Language.de].Length)!;
        Assert.True(stage.Partner.VocalizationController.PlayVoice($"{longest.Id}_01", ScreenText.Line));
        stage.Game.Run(seconds: 0.5f);

        var plate = stage.Game.The<SubtitleObject>()._Plate.WorldBounds;
        var (lowest, highest) = (OnScreen(plate.Min), OnScreen(plate.Max));
        // Screen height runs from -1 at the bottom to 1 at the top, so these two ranges keep the
        // plate in the lowest fifth.
        Assert.InRange(lowest.Y, -1, -0.8f);
        Assert.InRange(highest.Y, -0.9f, -0.6f);
        var hands = Player.Instance.Hands.Select(hand => MathF.Abs(OnScreen(hand._Shown.Position).X));
        // The side of the plate that reaches farther out is held against the hand nearer to the
        // middle.
        Assert.InRange(MathF.Max(MathF.Abs(lowest.X), MathF.Abs(highest.X)), 0, hands.Min());

        static Vector2 OnScreen(Vector3 position)
        {
            // Dividing both axes by depth times the tangent of half the field of view gives units
            // of half a screen height. X is not scaled by the aspect ratio, so it can be compared
            // with other X values from here, but the screen's side edges are not at 1.
            var local = Camera.Main!.Transform.PointToLocal(position);
            return new Vector2(local.X, local.Y) / (local.Z * MathF.Tan(Camera.Main.FieldOfView / 2 * Maths.DegToRad));
        }
    }
}
