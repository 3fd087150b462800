namespace Tests;

public sealed class TalkTests
{
    const string TwoLines = "VO_P0001_GongCourt", OneLine = "VO_P0001_SlideYard";

    static RequestPartnerTalkAction Say(string id)
    {
        var say = PartnerLines.Say(id, ScreenText.Always, failedEvent: "B");
        say.VoiceFinishedEvent = "A";
        return say;
    }

    [Fact]
    public void A_talk_plays_its_lines_with_their_gestures_and_subtitles()
    {
        using var stage = new TalkStage();
        var script = stage.Run(Say(TwoLines));
        stage.Game.Run(seconds: 1);
        Assert.True(stage.Partner.Animator.GetBool("VoAction_Happy"));
        Assert.Contains("We rang these gongs every morning.", stage.Game.Texts);

        Assert.Equal("A", stage.Outcome(script));
        Assert.Equal(["GongCourt", "GongCourtTwo"], stage.Said);
        stage.WaitUntilIdle();

        GameManager.Instance.SubtitleController.SetEnabled(false);
        stage.Partner.VocalizationController.PlayVoice("VO_P0001_FettersThrow_01", ScreenText.Line);
        Assert.DoesNotContain("Don't throw me!", stage.Game.Run(seconds: 0.5f).Texts);
    }

    [Fact]
    public void She_neither_says_what_is_untrue_nor_stops_for_it_what_she_does()
    {
        using var stage = new TalkStage();
        var script = stage.Run(PartnerLines.Say(OneLine, when: () => false, failedEvent: "B"));
        Assert.Equal("B", stage.Outcome(script));
        Assert.Null(stage.Partner.AI.CurrentCommand);
        Assert.Empty(stage.Said);
    }

    [Fact]
    public void The_end_of_one_talk_can_start_the_next()
    {
        using var stage = new TalkStage();
        var script = SceneObject.Create("Script").Add<StateMachine>(m =>
        {
            m.State("First", Say(OneLine)).On("A", "Second");
            m.State("Second", Say("VO_P0001_LastLight")).On("A", "Done");
            m.State("Done");
        });
        stage.Game.RunUntil(() => script.ActiveState == "Done");
        Assert.Equal(["SlideYard", "LastLight"], stage.Said);
    }

    [Theory]
    [InlineData(TwoLines, "DamageMotion", "GongCourt GongCourtTwo GongCourtTwo")]
    [InlineData(TwoLines, "Busy", "GongCourt GongCourtTwo GongCourtTwo")]
    [InlineData(OneLine, "Busy", "SlideYard")]
    public void An_interrupted_talk_resumes_at_its_line_unless_it_may_be_discarded(string id, string interruption, string expected)
    {
        using var stage = new TalkStage();
        var script = stage.Run(Say(id));
        stage.Game.RunUntil(() => stage.Said.Count == (id == TwoLines ? 2 : 1));
        stage.Occupy(seconds: 1, chain: interruption);
        stage.Game.Step(5);
        Assert.False(stage.Partner.VocalizationController.IsVoicePlaying);

        Assert.Equal("A", stage.Outcome(script));
        Assert.Equal(expected, string.Join(' ', stage.Said));
        stage.WaitUntilIdle();
    }

    [Fact]
    public void A_talk_moves_between_background_and_foreground_without_repeating_a_line()
    {
        using var stage = new TalkStage();
        stage.Occupy(seconds: 0.7f, continueTalk: true);
        var script = stage.Run(Say(TwoLines));
        Assert.Equal(PartnerTalkController.Functions.LookAt, stage.Talk.CurrentFunctionMask);

        stage.Game.RunUntil(() => stage.Partner.Animator.GetBool("VoAction_Happy"), seconds: 1.5f);
        stage.Occupy(seconds: 1, continueTalk: true);
        stage.Game.Step(3);
        Assert.False(stage.Partner.Animator.GetBool("VoAction_Happy"));

        Assert.Equal("A", stage.Outcome(script));
        Assert.Equal(["GongCourt", "GongCourtTwo"], stage.Said);
        stage.WaitUntilIdle();
    }

    [Fact]
    public void A_talk_that_loses_its_place_in_the_queue_is_said_later()
    {
        using var stage = new TalkStage();
        var script = stage.Run(Say(TwoLines), new Call(() =>
        {
            stage.Occupy(seconds: 0.5f, chain: "First");
            stage.Occupy(seconds: 0.5f, priority: 40, chain: "Second");
        }));
        Assert.Equal("A", stage.Outcome(script));
        Assert.Equal(["GongCourt", "GongCourtTwo"], stage.Said);
    }

    [Theory]
    [InlineData("VO_P0001_Idle", false, false)]
    [InlineData("VO_P0001_Idle", true, true)]
    [InlineData(OneLine, false, true)]
    public void A_threat_ends_small_talk_unless_the_threat_or_the_talk_allows_it(string id, bool isHarmless, bool goesOn)
    {
        using var stage = new TalkStage();
        stage.Partner.PlayTalk(id, lookHighPriority: false, onEndTalk: null, PartnerTalkController.Functions.LookAt, priority: 1,
            ScreenText.Line);
        SceneObject.Create("Foe", o => o.Transform.Position = new Vector3(-1, 1, 1))
            .Add(new PartnerThreatObject { ThreatValue = 1, _ReactionDistance = 10, NotCancelTalkAction = isHarmless });
        stage.Game.RunUntil(() => stage.Partner.AI.CurrentCommand is PartnerCommandThreat, seconds: 1).Step(2);
        Assert.Equal(goesOn, stage.Talk.IsTalking());
    }

    [Fact]
    public void A_second_talk_is_refused_and_a_cancel_silences_the_first()
    {
        using var stage = new TalkStage();
        stage.Run(Say(TwoLines));
        Assert.Equal("B", stage.Outcome(stage.Run(Say(OneLine))));

        Assert.Equal("C", stage.Outcome(stage.Run(new CancelPartnerTalkAction { FinishEvent = "C" })));
        Assert.False(stage.Partner.VocalizationController.IsVoicePlaying);
        stage.Game.Run(seconds: 4);
        Assert.Equal(["GongCourt"], stage.Said);
    }

    [Fact]
    public void She_turns_to_a_named_object_before_she_speaks_of_it()
    {
        using var stage = new TalkStage(kit => kit.Put("Statue", new(0, 1.3f, 8), 0, o =>
            o.Add(new LookTargetList { _LookTargets = [new("TourStatue", o.Transform)] })));
        var script = stage.Run(Say("VO_P0001_Statue"));
        var listener = stage.Run(new PartnerVoiceListener
        {
            CheckMode = PartnerVoiceListener.Mode.Other,
            CheckIds = [new() { Id = "VO_P0001_Statue_[01-02]" }],
            PlayedEvent = "A",
        });
        stage.Game.RunUntil(() => stage.Said.Count == 1);
        Assert.InRange(Maths.Angle(stage.Partner.Transform.Forward, Vector3.UnitZ), 0, 15);
        Assert.Equal("Run", listener.ActiveState);

        Assert.Equal("A", stage.Outcome(script));
        Assert.Equal("A", listener.ActiveState);
        Assert.InRange(Maths.Angle(stage.Partner.Transform.Forward, -Vector3.UnitZ), 0, 15);
    }

    [Fact]
    public void An_event_talk_keeps_its_cooldown_and_its_limit()
    {
        using var stage = new TalkStage();
        var table = EventTalks.Build(SceneObject.Create("Talks"),
            new EventTalk("HIT", "VO_P0001_BowHit", ScreenText.Always, CooldownSeconds: 5, Times: 2));
        List<int> counts = [];
        for (var i = 0; i < 6; i++)
        {
            table.Send("HIT");
            stage.Game.Run(seconds: 3);
            counts.Add(stage.Said.Count);
        }
        Assert.Equal([1, 1, 2, 2, 2, 2], counts);
    }

    [Fact]
    public void A_background_talk_waits_for_a_talk_that_is_already_queued()
    {
        using var stage = new TalkStage();
        Assert.Equal("A", stage.Outcome(stage.Run(Say(OneLine),
            new SayInBackground { TalkId = "VO_P0001_BowHit", When = ScreenText.Always })));
        Assert.Equal("SlideYard", stage.Said[0]);
    }

    [Fact]
    public void Random_talks_questions_and_interruptions_leave_no_request_hanging()
    {
        using var stage = new TalkStage();
        stage.Game.Expect("が開始できませんでした");
        // The long run outlasts the idle time after which she would be kidnapped.
        stage.Partner.KidnappingSystem.SetEnableKidnappingEvent(false, resetTimer: true);
        var subject = SceneObject.Create("Subject");
        var random = new Random(5);
        List<StateMachine> scripts = [];
        for (var i = 0; i < (RunLength.IsLong ? 2000 : 100); i++)
        {
            var priority = random.Next(5, 15);
            switch (random.Next(7))
            {
                case 0 or 1: scripts.Add(stage.Run(Say(i % 2 == 0 ? OneLine : TwoLines))); break;
                case 2:
                    scripts.Add(stage.Run(new RequestPartnerDialogAction { AimTarget = subject, Priority = priority, TimeoutSec = 1 }));
                    break;
                case 3:
                    scripts.Add(stage.Run(new RequestPartnerAimAction { AimTarget = subject, Priority = priority, TimeoutSec = 1 }));
                    break;
                case 4: stage.Occupy(seconds: 0.4f, priority, continueTalk: i % 2 == 0); break;
                case 5: stage.Partner.DamagePartner(0, HealthSystem.DamageSource.Mob); break;
                default: stage.Game.PauseFor(frames: 3); break;
            }
            stage.Game.Step(random.Next(60));
        }
        stage.Game.RunUntil(() => scripts.TrueForAll(script => script.ActiveState != "Run"), seconds: RunLength.Of(brief: 30, full: 600));
        stage.WaitUntilIdle();
    }

    [Fact]
    public void A_hint_comes_only_while_the_player_stays_at_the_unsolved_puzzle()
    {
        using var stage = new TalkStage(kit =>
        {
            kit.Hint(default, new Vector3(4), "VO_P0001_HintHoops", afterSeconds: 3, when: ScreenText.Always);
            kit.Hint(new(20, 0, 0), new Vector3(4), "VO_P0001_HintWindGong", afterSeconds: 1, when: ScreenText.Always).Name = "Elsewhere";
            kit.Talk(default, new Vector3(4), OneLine, when: ScreenText.Always);
        });
        stage.Game.RunUntil(() => stage.Said.Count == 3, seconds: 20);
        stage.Game.Machine("Hint").Send(Kit.Activate);
        stage.Game.Run(seconds: 30);
        Assert.Equal(["HintHoops", "HintHoops", "SlideYard"], stage.Said.Where(id => id != "Idle").Order());
    }

    [Fact]
    public void A_hint_for_moments_that_soon_pass_comes_ever_less_often_but_never_ends()
    {
        const float PeriodSeconds = 15, MomentSeconds = 5;
        using var stage = new TalkStage(kit => kit.Hint(default, new Vector3(4), "VO_P0001_HintHoops", afterSeconds: 2,
            when: static () => Clock.Now % PeriodSeconds < MomentSeconds));
        int TimesSaidIn(float seconds)
        {
            var before = stage.Said.Count(IsHint);
            stage.Game.Run(seconds);
            return stage.Said.Count(IsHint) - before;
        }

        var atFirst = TimesSaidIn(seconds: 120);
        Assert.InRange(TimesSaidIn(seconds: 120), 1, atFirst - 1);

        static bool IsHint(string id) => id == "HintHoops";
    }
}
