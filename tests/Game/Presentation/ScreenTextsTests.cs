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
    [InlineData("rescue", "story", 0.5f, true)]
    [InlineData("story", "story", 0.5f, true)]
    public void A_text_stays_until_it_was_read_or_a_more_urgent_one_comes(string first, string second, float afterSeconds, bool isReplaced)
    {
        using var stage = new TalkStage();
        var game = stage.Game;
        game.The<KeyHint>().Enabled = false;
        var texts = ScreenTexts.Instance;
        Assert.True(texts.TryShow(this, Terms(first), readingSeconds: 1));
        game.Run(afterSeconds);
        Assert.Equal(isReplaced, texts.TryShow(game, Terms(second), readingSeconds: 1));
        Assert.Equal((!isReplaced, isReplaced), (texts.IsUp(this), texts.IsUp(game)));

        static ScreenText Terms(string kind) => kind switch
        {
            "key hint" => new() { IsStanding = true },
            "offer" => new() { IsStanding = true, Level = ScreenText.Urgency.Prompt },
            "rescue" => new() { IsStanding = true, Level = ScreenText.Urgency.Rescue },
            "story" => ScreenText.StoryLine,
            _ => ScreenText.Line,
        };
    }

    [Fact]
    public void A_hint_goes_as_soon_as_it_is_untrue_and_is_hidden_behind_the_menu()
    {
        using var stage = new TalkStage(kit => kit.Hint(default, new Vector3(4), "VO_P0001_HintHoops", afterSeconds: 1));
        const string Text = "Find the spot where hoop and gong line up.";
        stage.Game.RunUntil(() => stage.Game.Texts.Contains(Text));

        Framework.Instance.SetPause(true, Framework.PauseType.Option);
        Assert.DoesNotContain(Text, stage.Game.Step(2).Texts);
        Framework.Instance.SetPause(false, Framework.PauseType.Option);
        Assert.Contains(Text, stage.Game.Step(2).Texts);

        stage.Game.Machine("Hint").Send(Kit.Activate);
        Assert.DoesNotContain(Text, stage.Game.Step().Texts);
    }

    [Fact]
    public void A_key_hint_waits_a_moment_after_a_line()
    {
        using var stage = new TalkStage();
        stage.Game.The<KeyHint>().Enabled = false;
        var (texts, keyHint) = (ScreenTexts.Instance, new ScreenText { IsStanding = true });
        Assert.True(texts.TryShow(this, ScreenText.Line, readingSeconds: 1));
        stage.Game.Run(seconds: 2);
        texts.Remove(this);
        Assert.False(texts.TryShow(stage, keyHint, readingSeconds: 1));
        stage.Game.Run(seconds: 1.5f);
        Assert.True(texts.TryShow(stage, keyHint, readingSeconds: 1));
    }

    /// <summary>The subject spans a part of the view, measured from its centre to its lower edge.</summary>
    [Theory]
    [InlineData(0.2f, 0.5f, false, false)]
    [InlineData(0.7f, 0.8f, false, true)]
    [InlineData(0.7f, 0.8f, true, false)]
    [InlineData(0.1f, 0.8f, false, true)]
    public void A_text_makes_room_for_what_it_is_about_unless_it_would_cover_an_enemy(
        float top, float bottom, bool isEnemyAbove, bool isRaised)
    {
        const float Metres = 3;
        using var stage = new TalkStage();
        stage.Game.The<KeyHint>().Enabled = false;
        // Away from the partner and her fetters.
        stage.Game.Head.Turn(yaw: 180);
        stage.Game.Step();
        var eyes = Camera.Main!.Transform;
        var edge = MathF.Tan(Camera.Main.FieldOfView / 2 * Maths.DegToRad);
        var subject = SceneObject.Create("Subject", o =>
        {
            o.Transform.Position = eyes.PointToWorld(new Vector3(0, -edge * (top + bottom) / 2, 1) * Metres);
            o.Add(new BoxCollider { Size = new Vector3(0.1f, edge * (bottom - top) * Metres, 0.1f) });
        });
        if (isEnemyAbove)
            SceneObject.Create("Enemy", o =>
            {
                o.Layer = Const.LayerBoss;
                o.Transform.Position = eyes.PointToWorld(new Vector3(0, 0.75f * edge, 1) * 12);
                o.Add(new SphereCollider { Radius = 2 });
            });
        stage.Game.Step();
        ScreenTexts.Instance.TryShow(this, new ScreenText { About = () => subject }, readingSeconds: 1);
        Assert.Equal(isRaised, ScreenTexts.Instance.IsRaised);
    }

    [Fact]
    public void A_text_that_made_room_for_the_fetters_gives_way_to_a_notice()
    {
        using var stage = new TalkStage();
        stage.Game.The<KeyHint>().Enabled = false;
        ScreenTexts.Instance.TryShow(this, ScreenText.Line, readingSeconds: 1);
        Assert.True(ScreenTexts.Instance.IsRaised);
        FailureReport.Current.StorageTroubles.Enqueue(new(StorageTrouble.Kind.NotSaved, "saves.json"));
        stage.Game.Step(2);
        Assert.False(ScreenTexts.Instance.IsRaised);
    }

    [Fact]
    public void The_text_of_a_hint_knows_the_object_that_the_partner_speaks_of()
    {
        SceneObject? gong = null;
        using var stage = new TalkStage(kit =>
        {
            gong = kit.Put("Gong", new Vector3(2, 0, 4));
            kit.Hint(default, new Vector3(4), "VO_P0001_HintHoops", afterSeconds: 1, about: "Gong");
        });
        stage.Game.The<KeyHint>().Enabled = false;
        stage.Game.RunUntil(() => ScreenTexts.Instance.Current != null);
        Assert.Same(gong, ScreenTexts.Instance.Current!.About?.Invoke());
    }
}
