using static Game.RequestPartnerChainAction;

namespace Tests;

public sealed class ScriptedActionTests
{
    [Fact]
    public void An_interrupted_chain_starts_over_from_its_check_point()
    {
        using var stage = new TalkStage();
        var spot = SceneObject.Create("Spot", o => o.Transform.SetPose(new Vector3(1, 0, 4.4f), Maths.Euler(0, 90, 0)));
        var script = SceneObject.Create("Script").Add<StateMachine>(m =>
        {
            m.CheckPoint("Settle").Then("Run");
            m.State("Run", PartnerSteps.Perform("Errand", new ChainAction { TurnType = 0, VoiceId = "VO_P0001_LookThere_01" },
                PartnerSteps.WalkTo(spot))).On(PartnerSteps.Done, "Done");
            m.State("Done");
        });
        stage.Game.RunUntil(() => stage.Said.Count == 1);
        stage.Occupy(seconds: 0.5f);
        stage.Game.RunUntil(() => script.ActiveState == "Done", seconds: 15);
        Assert.Equal(["LookThere", "LookThere"], stage.Said);
        Assert.InRange(Vector3.Distance(stage.Partner.Transform.Position, spot.Transform.Position), 0, 0.1f);
    }

    [Fact]
    public void A_chain_made_from_a_talk_says_each_line_and_one_that_expires_fails()
    {
        using var stage = new TalkStage();
        var talk = stage.Run(
            new RequestPartnerChainAction { Priority = 10, VoiceActionId = "VO_P0001_GongCourt", WaitChain = true, SucceededEvent = "A" });
        var expiring = stage.Run(new RequestPartnerChainAction
        {
            Actions = [new() { ExpireConditionType = PartnerCommand.ExpireConditionType.Time, ExpireConditionParam = "1" }],
            WaitChain = true,
            PostActionOnFailure = PostAction.FailedEvent,
            FailedEvent = "B",
        });
        Assert.Equal(("B", "A"), (stage.Outcome(expiring), stage.Outcome(talk)));
        Assert.Equal(["GongCourt", "GongCourtTwo"], stage.Said);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Event_mode_holds_the_queue_and_tells_its_script_of_an_urgent_command(bool canCancel)
    {
        using var stage = new TalkStage();
        var script = stage.Run(new EventModeOn { CallEvent = "A" }, new WaitTime { Seconds = 100 });
        stage.Game.RunUntil(() => stage.Partner.IsActiveEventMode);
        if (!canCancel) stage.Run(new DontCancelActionInEventMode());
        stage.Occupy(seconds: 1);
        stage.Game.Step(10);
        Assert.Equal((canCancel ? "A" : "Run", true), (script.ActiveState, stage.Partner.IsActiveEventMode));

        stage.Run(new EventModeOff());
        stage.Game.Step(2);
        Assert.Equal("Busy", stage.Partner.AI.CurrentChain?.Name);
    }

    [Theory]
    [InlineData(false, "Finished")]
    [InlineData(true, "A")]
    public void Event_mode_that_may_not_wait_fails_while_she_is_busy(bool isBusy, string outcome)
    {
        using var stage = new TalkStage();
        if (isBusy) stage.Game.Expect("既に別のコマンド");
        if (isBusy) stage.Occupy(seconds: 1);
        stage.Game.Step(2);
        Assert.Equal(outcome, stage.Outcome(stage.Run(new EventModeOn { WaitReady = false, StartFailedEvent = "A" })));
        Assert.Equal(!isBusy, stage.Partner.IsActiveEventMode);
    }
}
