using static Game.PartnerCommandDialog;

namespace Tests;

public sealed class QuestionTests
{
    static SceneObject Subject(float x = 3) => SceneObject.Create("Subject", o => o.Transform.Position = new Vector3(x, 1.5f, 1));

    static RequestPartnerDialogAction Ask() => new()
    {
        Priority = Partner.CommandPriority.TalkAction,
        AimTarget = Subject(),
        TimeoutSec = 3,
        StartVoiceId = "VO_P0001_AskLamp_01",
        YesVoiceId = "VO_P0001_AnswerYes_01",
        NoVoiceId = "VO_P0001_AnswerNo_01",
        CancelVoiceId = "VO_P0001_NoAnswer_01",
        YesEvent = "A",
        NoEvent = "B",
        CancelEvent = "C",
    };

    [Theory]
    [InlineData("nod", "A", "AnswerYes", FailureReason.None)]
    [InlineData("shake", "B", "AnswerNo", FailureReason.None)]
    [InlineData("pad up", "A", "AnswerYes", FailureReason.None)]
    [InlineData("pad left", "B", "AnswerNo", FailureReason.None)]
    [InlineData("wait", "C", "NoAnswer", FailureReason.Timeout)]
    [InlineData("leave", "C", "NoAnswer", FailureReason.LostPlayer)]
    [InlineData("withdraw", "C", "NoAnswer", FailureReason.Cancelled)]
    [InlineData("interrupt", "C", "AskLamp", FailureReason.Cancelled)]
    public void Every_way_out_of_a_question_sends_its_event_and_leaves_her_idle(string what, string outcome, string reply,
        FailureReason reason)
    {
        using var stage = new TalkStage();
        var ask = Ask();
        var withdraw = new Variable<bool>("Withdraw");
        ask.CancelFlag = withdraw;
        var script = stage.Run(ask);
        stage.Game.Run(seconds: 1.5f);
        var command = (PartnerCommandDialog)stage.Partner.AI.CurrentCommand!;

        if (what == "nod") stage.Game.Head.Nod();
        if (what == "shake") stage.Game.Head.Shake();
        if (what == "pad up") stage.Game.UseDesktopControls().Set(KeyCode.PadUp, true);
        if (what == "pad left") stage.Game.UseDesktopControls().Set(KeyCode.PadLeft, true);
        if (what == "leave") Player.Instance.Transform.Position = new Vector3(0, 0, 8);
        if (what == "interrupt") stage.Occupy(seconds: 0.1f);
        withdraw.Value = what == "withdraw";

        Assert.Equal((outcome, reply, reason), (stage.Outcome(script), stage.Said[^1], command.Reason));
        stage.WaitUntilIdle();
    }

    [Fact]
    public void An_open_question_gives_way_to_a_hit_and_to_the_cure_but_not_to_a_hint_and_is_asked_again()
    {
        SceneObject lamp = null!;
        using var yard = new GoalYard(build: kit =>
        {
            lamp = kit.Lamp(new(-4, 0, 6.4f));
            kit.Question(new(-4, 0, 3), "VO_P0001_AskLamp_01", subject: new(-4, 1.5f, 6.4f), yes: new(lamp), no: new());
            kit.Graph(m =>
            {
                m.State("Wait").On("SAY", "Say");
                m.State("Say", PartnerLines.Say("VO_P0001_HintShards", ScreenText.Always));
            }, "Hint");
        });
        yard.Bot.CarryPartnerTo("QuestionSeal", ahead: -2);
        yard.Bot.Wait(IsAsking, 10);
        yard.Game.Machine("Hint").Send("SAY");
        yard.Game.Run(seconds: 1);
        Assert.True(IsAsking());

        yard.Game.Health.DamagePartner(20, HealthSystem.DamageSource.Gimmick, Vector3.Zero, Quaternion.Identity, ignoreShieldMode: true);
        yard.Game.Run(seconds: 0.6f);
        Assert.Contains(yard.Game.Sounds, id => id.StartsWith("VO_P0001_Damage"));
        yard.Bot.Wait(IsAsking, 5);

        yard.Wound(60);
        yard.Bot.GetCured();
        yard.Bot.Answer(yes: true);
        yard.Bot.Wait(() => lamp.Get<StateMachine>()!.ActiveState == "On", 3);

        static bool IsAsking() => GoalYard.IsIn("DialogLoop");
    }

    [Fact]
    public void A_pause_at_every_frame_of_a_question_repeats_and_loses_nothing()
    {
        using var stage = new TalkStage();
        // The keys are shown once the question could be read.
        GameManager.Instance.SubtitleController.SetEnabled(false);
        var controls = stage.Game.UseDesktopControls();
        var script = stage.Run(Ask());
        for (var frame = 0; script.ActiveState == "Run"; frame++)
        {
            controls.Set(KeyCode.Y, frame is >= 90 and < 93);
            stage.Game.Step();
            // One long pause falls into the middle of the nod.
            stage.Game.PauseFor(frames: frame == 110 ? 120 : 2);
            if (frame == 80) Assert.Contains("Shall I light this lamp?\nYes: Y   No: N", stage.Game.Texts);
        }
        Assert.Equal("A", script.ActiveState);
        Assert.Equal(["AskLamp", "AnswerYes"], stage.Said);
        stage.WaitUntilIdle();
    }

    [Fact]
    public void A_player_who_looks_away_from_a_question_is_told_to_face_her()
    {
        using var stage = new TalkStage();
        var controls = stage.Game.UseDesktopControls();
        var ask = Ask();
        ask.TimeoutSec = 0;
        stage.Run(ask);
        controls.MoveMouse(new Vector2(60 / DesktopPlayer.MouseDegreesPerCount, 0));
        Assert.Contains("Shall I light this lamp?\nFace her to answer", stage.Game.Run(seconds: 5).Texts);
        controls.MoveMouse(new Vector2(-60 / DesktopPlayer.MouseDegreesPerCount, 0));
        Assert.Contains("Shall I light this lamp?\nYes: Y   No: N", stage.Game.Run(seconds: 1).Texts);
    }

    [Theory]
    [InlineData(3, Const.LeftOrRight.Left)]
    [InlineData(-3, Const.LeftOrRight.Right)]
    public void She_points_with_the_hand_on_the_side_of_the_target(float x, Const.LeftOrRight hand)
    {
        using var stage = new TalkStage();
        var target = Subject(x);
        var script =
            stage.Run(new RequestPartnerAimAction { AimTarget = target, TimeoutSec = 2, UseEndEvents = true, SucceededEvent = "A" });
        stage.Game.Run(seconds: 2);
        Assert.InRange(ArmError(), 0, 20);

        Assert.Equal("A", stage.Outcome(script));
        stage.Game.Run(seconds: 1.5f);
        Assert.InRange(ArmError(), 45, 180);

        float ArmError()
        {
            var side = hand == Const.LeftOrRight.Left ? FigureSide.Left : FigureSide.Right;
            var shoulder = stage.Partner.Transform.Find(side.Arm)!.Position;
            return Maths.Angle(stage.Partner.Transform.Find(side.Hand)!.Position - shoulder, target.Transform.Position - shoulder);
        }
    }

    [Fact]
    public void A_hit_while_she_points_makes_one_sound_and_her_cry_out_and_ends_the_pointing()
    {
        using var stage = new TalkStage();
        var script = stage.Run(new RequestPartnerAimAction { AimTarget = Subject(), UseEndEvents = true, FailedEvent = "B" });
        stage.Game.Run(seconds: 1.5f);
        stage.Partner.DamagePartner(20, HealthSystem.DamageSource.Gimmick, ignoreShieldMode: true);
        stage.Game.Run(seconds: 0.6f);
        Assert.Equal(("B", "DamageHeavy"), (script.ActiveState, stage.Said[^1]));
        Assert.Single(stage.Game.Sounds, id => id.StartsWith("SE_PTN_DAMAGE"));
    }

    [Fact]
    public void An_abort_at_any_frame_of_pointing_leaves_no_trigger_behind()
    {
        using var stage = new TalkStage();
        for (var frames = 0; frames < 130; frames += frames < 5 ? 1 : 9)
        {
            var script = stage.Run(new RequestPartnerAimAction { AimTarget = Subject(), TimeoutSec = 0.3f });
            stage.Game.Step(frames);
            stage.Partner.AI.ForceCancelAllChains(immediately: false);
            stage.Outcome(script);
            stage.WaitUntilIdle();
            Assert.All((string[])["Common_PointingStartL", "Common_PointingEnd", "Common_ActionCancel"],
                trigger => Assert.False(stage.Partner.Animator.GetBool(trigger), $"{trigger} after {frames} frames"));
        }
    }

    [Fact]
    public void A_question_without_a_subject_ends_without_an_answer()
    {
        using var stage = new TalkStage();
        stage.Game.Expect("指差し対象がありません");
        Assert.Equal("C", stage.Outcome(stage.Run(new RequestPartnerDialogAction { CancelEvent = "C" })));
    }

    [Fact]
    public void She_calls_a_distant_player_and_then_picks_the_best_spot_within_reach_of_the_fetters()
    {
        using var stage = new TalkStage();
        var subject = SceneObject.Create("Subject", o => o.Transform.Position = new Vector3(4, 1, 0)).Transform;
        DialogActionLocator[] spots = [Spot("Beyond the chain", -1.2f, 3), Spot("Wide angle", 2.2f, 2), Spot("Best", 1, 4)];
        var chosen = new Variable<SceneObject?>("Spot");
        Player.Instance.Transform.Position = new Vector3(0, 0, -25);
        var script = stage.Run(
            new SelectDialogActionLocator { Locators = spots, StoreLocator = chosen, PlayerOutOfRangeVoiceId = "VO_P0001_ComeCloser_01" });
        stage.Game.Run(seconds: 3);
        Assert.Equal(("Run", "ComeCloser"), (script.ActiveState, stage.Said.Single()));

        Player.Instance.Transform.Position = Vector3.Zero;
        Assert.Equal(("Finished", "Best"), (stage.Outcome(script), chosen.Value?.Name));
        Assert.InRange(chosen.Value!.Transform.Euler.Y, 179, 183);

        DialogActionLocator Spot(string name, float x, float z) =>
            SceneObject.Create(name, o => o.Transform.Position = new Vector3(x, 0, z))
                .Add(new DialogActionLocator { _AimTarget = subject });
    }
}
