namespace Tests;

public sealed class GoalTests
{
    static Partner Partner => Partner.Instance;
    static Transform HerPalm => Partner.SkeletonRoot.FindBone(Partner.LeftHandBone)!;

    [Theory]
    [InlineData(ControlScheme.Desktop)]
    [InlineData(ControlScheme.DesktopWarp)]
    [InlineData(ControlScheme.Headset)]
    public void She_is_carried_to_the_goal_and_holding_her_hand_finishes_it(ControlScheme controls)
    {
        using var yard = new GoalYard(controls);
        Partner.Transform.AssertHeardWithin(0.7f, "SE_PTN");
        yard.Bot.PullIn("Fetters");
        yard.Bot.FinishAtGoal();
        Assert.False(Partner.Fetters.Grabbable.IsEnabled);
        Assert.Contains("SE_MAP_HOLD_HAND_SUCCESS", yard.Game.Sounds);
        foreach (var spot in (string[])["PartnerSpot", "PlayerSpot"])
            Assert.Equal(1, yard.Game.Object($"{spot}/Light").Transform.LocalScale.X, 0.01f);
        Assert.Equal(0, Vector3.Distance(HerPalm.Position, Partner._HoldHandEffect!.Transform.Position), 0.3f);

        yard.Bot.Wait(5);
        Assert.Equal(1, yard.TimesBegun);
        Assert.Equal(0, Vector3.Distance(HerPalm.Position, Partner.HoldingPlayerHand!.Position), 0.04f);
    }

    [Fact]
    public void A_hand_that_is_pulled_away_early_starts_the_wait_again_and_gets_its_device_back()
    {
        using var yard = new GoalYard();
        yard.ArriveAtGoal();
        yard.Bot.Wait(1);
        Assert.Contains(yard.Game.Texts, text => text.StartsWith("Take her hand", StringComparison.Ordinal));
        yard.Bot.TakeHand();
        yard.Bot.Wait(1);
        Player.Instance.Transform.Position -= Vector3.UnitZ;
        yard.Bot.Wait(2);
        Assert.False(Partner.IsHoldingHand);
        Assert.True(Player.Instance.RightHandDevice.IsHoldingDevice);

        // From here her hand is more than a few steps away, so the player walks up to her.
        Player.Instance.Transform.Position -= Vector3.UnitZ * 2;
        yard.Bot.Wait(1);
        Assert.Contains("Take her hand: F", yard.Game.Texts);
        yard.Game.Press(KeyCode.F);
        yard.Bot.Wait(() => Partner.IsHoldingHand, 3);
        yard.Bot.Wait(1);
        Assert.Equal(0, yard.TimesBegun);
        yard.Bot.Wait(() => yard.TimesBegun == 1, 2);
    }

    [Fact]
    public void Whoever_takes_her_hand_with_his_back_to_her_turns_to_her_and_may_then_look_away()
    {
        using var yard = new GoalYard(ControlScheme.Desktop);
        yard.ArriveAtGoal();
        // From this near, he has her hand before he has turned.
        Player.Instance.Transform.Position = Partner.Transform.PointToWorld(new Vector3(0, 0, 0.45f));
        var controls = yard.Game.DesktopControls;
        Turn(degrees: 160);
        Assert.InRange(AngleToPartner(), 140, 180);
        yard.Game.Press(KeyCode.F).RunUntil(() => Partner.IsHoldingHand, seconds: 2).Run(seconds: 0.6f);
        Assert.InRange(AngleToPartner(), 0, 45);
        var joinedHands = Player.Instance.FaceTransform!.PointToLocal(Partner.HoldingPlayerHand!.Position);
        Assert.InRange(-joinedHands.Y / joinedHands.Z, 0, 0.5f);
        Turn(degrees: 90);
        yard.Game.Run(seconds: 0.5f);
        Assert.InRange(AngleToPartner(), 60, 140);

        void Turn(float degrees)
        {
            controls.MoveMouse(new Vector2(degrees / DesktopPlayer.MouseDegreesPerCount, 0));
            yard.Game.Step(2);
        }

        static float AngleToPartner()
        {
            var eyes = Player.Instance.FaceTransform!;
            return Maths.Angle(eyes.Forward.Flat(), (Partner.Transform.Position - eyes.Position).Flat());
        }
    }

    [Fact]
    public void Reaching_for_her_hand_before_she_offers_it_says_that_she_is_about_to()
    {
        using var yard = new GoalYard(build: kit => kit.HandSeal(new(-4, 0, 6), ScreenText.Always));
        yard.Bot.CarryPartnerTo("HandSeal", ahead: -2);
        yard.Bot.Wait(0.5f);
        Assert.False(GoalYard.IsIn("WaitHoldHand"));
        yard.Game.Press(KeyCode.F);
        yard.Bot.Wait(0.6f);
        Assert.Contains("She is about to reach out to you", yard.Game.Texts);
        yard.Bot.TakeHand();
        Assert.True(Partner.IsHoldingHand);
    }

    [Fact]
    public void A_hint_that_is_due_as_she_is_set_on_a_hand_seal_does_not_keep_the_player_waiting_for_her_hand()
    {
        using var yard = new GoalYard(build: BuildSealAndHint);
        yard.Bot.CarryPartnerTo("HandSeal", ahead: -2);
        yard.Game.Machine("Hint").Send("SAY");
        yard.Bot.Wait(() => GoalYard.IsIn("WaitHoldHand"), 2.5f);
    }

    [Fact]
    public void At_a_hand_seal_she_offers_her_hand_only_while_it_is_needed()
    {
        var isNeeded = true;
        using var yard = new GoalYard(build: kit => kit.HandSeal(new(-4, 0, 6), () => isNeeded));
        yard.Bot.CarryPartnerTo("HandSeal", ahead: -2);
        yard.Bot.TakeHand();
        // He may still be moving something.
        isNeeded = false;
        yard.Bot.Wait(1);
        Assert.True(Partner.IsHoldingHand);
        yard.Bot.LetGoOfHand();
        yard.Bot.Wait(3);
        Assert.True(Partner.IsIdle());
        isNeeded = true;
        yard.Bot.TakeHand();
    }

    [Fact]
    public void At_a_hand_seal_she_heals_a_wounded_player_and_then_offers_her_hand_at_once()
    {
        using var yard = new GoalYard(build: BuildSealAndHint);
        yard.Wound(60);
        yard.Bot.CarryPartnerTo("HandSeal", ahead: -2);
        yard.Game.Press(KeyCode.F).RunUntil(() => yard.Game.Health.IsFullHealth, seconds: 15);
        yard.Game.Machine("Hint").Send("SAY");
        yard.Bot.Wait(() => GoalYard.IsIn("WaitHoldHand"), 5);
    }

    static void BuildSealAndHint(Kit kit)
    {
        kit.HandSeal(new(-4, 0, 6), ScreenText.Always);
        kit.Put("Hint", default, 0, o => o.Add<StateMachine>(m =>
        {
            m.State("Wait").On("SAY", "Say");
            m.State("Say", PartnerLines.Say("VO_P0001_HintShards", ScreenText.Always, about: "Goal"));
        }));
    }

    [Fact]
    public void An_offer_that_a_hit_interrupts_is_made_again_even_when_wounded()
    {
        using var yard = new GoalYard();
        yard.ArriveAtGoal();
        yard.Bot.TakeHand();
        Partner.Get<PartnerSpiritReaction>()!.RequestPartnerReaction();
        yard.Bot.Wait(() => !GoalYard.IsIn("WaitHoldHand"), 2);
        yard.Wound(60);
        yard.Bot.TakeHand();
        yard.Bot.Wait(() => yard.TimesBegun == 1, 3);
    }

    [Fact]
    public void An_unlocked_stage_withdraws_the_offer_when_the_player_steps_off_and_a_forbidden_one_declines()
    {
        using var yard = new GoalYard();
        var stage = yard.Game.The<HoldHandStage>();
        stage._LockFettersOnFitted = false;
        yard.ArriveAtGoal();
        Assert.False(Partner.JoinHandCure.Enabled);
        yard.Bot.GoTo("Goal", ahead: 4);
        yard.Bot.Wait(Partner.IsIdle, 3);
        Assert.True(Partner.JoinHandCure.Enabled);

        yard.Bot.GoTo("Goal/PlayerSpot");
        yard.Bot.Wait(() => GoalYard.IsIn("WaitHoldHand"), 5);
        stage.ForbidHoldHand();
        yard.Game.Press(KeyCode.F).Run(seconds: 3);
        Assert.Equal(0, yard.TimesBegun);
    }

    [Fact]
    public void A_goal_lets_go_of_a_partner_who_is_taken_elsewhere()
    {
        using var yard = new GoalYard();
        yard.ArriveAtGoal();
        Partner.Teleport(new Vector3(0, 0, 3), Quaternion.Identity);
        yard.Bot.Wait(Partner.IsIdle, 3);
        Assert.True(Partner.Fetters.Grabbable.IsEnabled && Partner.BackgroundTalkController.EnableTalk);
        yard.Bot.PullIn("Fetters");
        yard.Bot.FinishAtGoal();
    }

    [Theory]
    [InlineData(0.8f, 0)]
    [InlineData(-0.5f, 0.6f)]
    [InlineData(0, 0.8f)]
    public void Her_hand_can_be_taken_from_the_edge_of_the_ring(float right, float ahead)
    {
        using var yard = new GoalYard();
        yard.Bot.CarryPartnerTo("Goal", ahead: 3.7f);
        yard.Bot.GoTo("Goal/PlayerSpot", right, ahead);
        yard.Bot.LookAt("Goal");
        yard.Bot.Wait(() => GoalYard.IsIn("WaitHoldHand"), 5);
        yard.Game.Press(KeyCode.F);
        yard.Bot.Wait(() => yard.TimesBegun == 1, 4);
    }

    [Theory]
    [InlineData(0, 2.6f)]
    [InlineData(1.2f, 1)]
    public void She_can_be_set_down_anywhere_on_the_goal(float right, float ahead)
    {
        using var yard = new GoalYard();
        yard.Bot.PullIn("Fetters");
        yard.Bot.GoTo("Goal", ahead: 4.7f);
        yard.Bot.PutDown("Goal", right, ahead);
        yard.Bot.Wait(() => yard.Game.The<HoldHandStage>().IsReadyPartner, 5);
    }

    [Fact]
    public void A_goal_that_the_player_cannot_walk_to_does_not_take_the_fetters()
    {
        using var yard = new GoalYard();
        var blocker = yard.Game.Object("Goal/PlayerSpot").Add(new NavObstacle { Radius = 1 });
        yard.Bot.CarryPartnerTo("Goal", ahead: 3.7f);
        Assert.True(Partner.Fetters.Grabbable.IsEnabled);

        yard.Bot.PullIn("Fetters");
        blocker.Enabled = false;
        yard.Bot.FinishAtGoal();
    }

    [Fact]
    public void The_key_steps_up_to_an_offered_hand_that_is_out_of_reach()
    {
        using var yard = new GoalYard();
        SceneObject.Create("Script").Add<StateMachine>(m =>
            m.State("Offer", new RequestPartnerHoldHandAction { ActionName = "Offer", SuccessCondition = false }));
        // Together the steps are longer than a lean can be.
        for (var steps = 0; steps < 3; steps++)
        {
            Player.Instance.Transform.Position = new Vector3(0, 0, 1.1f);
            // The hint waits until her line has been read.
            yard.Game.Run(seconds: 3)
                .RunUntil(() => yard.Game.Texts.Any(text => text.StartsWith("Take her hand", StringComparison.Ordinal)));
            yard.Game.Press(KeyCode.F).RunUntil(() => Partner.IsHoldingHand, seconds: 2).Press(KeyCode.F);
        }
    }

    [Theory]
    [InlineData("held", "Yes")]
    [InlineData("condition met", "Yes")]
    [InlineData("hit", "No")]
    public void A_scripted_offer_reports_its_outcome_and_ends_with_her_idle(string what, string outcome)
    {
        using var yard = new GoalYard();
        var offer = new RequestPartnerHoldHandAction { ActionName = "Offer", SucceededEvent = "YES", FailedEvent = "NO" };
        if (what != "held") offer.SuccessCondition = false;
        var script = SceneObject.Create("Script").Add<StateMachine>(m =>
        {
            m.State("Offer", offer).On("YES", "Yes").On("NO", "No");
            m.State("Yes");
            m.State("No");
        });
        yard.Bot.TakeHand();
        yard.Bot.Wait(3);
        Assert.Equal(what == "held" ? "Yes" : "Offer", script.ActiveState);
        Assert.True(Partner.IsHoldingHand);

        if (what == "held") yard.Game.Press(KeyCode.F);
        if (what == "condition met") offer.SuccessCondition = true;
        if (what == "hit") yard.Wound(10);
        yard.Bot.Wait(Partner.IsIdle, 6);
        Assert.Equal((outcome, false), (script.ActiveState, Partner.IsHoldingHand));
    }
}
