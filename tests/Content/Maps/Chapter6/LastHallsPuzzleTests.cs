namespace Tests;

/// <summary>The shortcuts that the puzzles of chapter 6 must refuse. Their solutions are in the walkthroughs.</summary>
public class LastHallsPuzzleTests
{
    [Theory]
    [InlineData("PlayerStart", "FirstRing")]
    [InlineData("FirstLanding", "SecondRing")]
    [InlineData("WarpPlace", "LastRing")]
    public void Alone_the_player_cannot_lift_the_stone_into_a_ring_above_their_feet(string spot, string ring)
    {
        using var game = GameDriver.Enter("Ch6_Map3");
        Player.Instance.WarpTo(game.Object(spot).Transform.Position, Quaternion.Identity);
        var player = new DesktopScriptedPlayer(game);
        var failure = Assert.Throws<InvalidOperationException>(() => player.Hoist("Damper", ring));
        Assert.Contains("IsLit", failure.Message);
    }

    [Fact]
    public void Fetters_set_down_between_the_sealing_blades_make_her_explain_the_blades()
    {
        using var game = GameDriver.Enter("Ch6_Map1");
        game.StartIn("Area2");
        game.Health.SetInvincibleMode(true);
        game.Run(seconds: 4);
        Assert.DoesNotContain("VO_P0001_HintBlades_01", game.Sounds);
        var stand = game.Object("SecondStand").Transform;
        Partner.Instance.Teleport(stand.PointToWorld(Vector3.UnitX), Quaternion.Identity, stand.Position, Quaternion.Identity);
        game.RunUntil(() => game.Sounds.Contains("VO_P0001_HintBlades_01"), seconds: 6);
    }

    [Fact]
    public void Whoever_pulls_at_a_shard_alone_is_told_at_once_how_two_can_move_it()
    {
        using var game = GameDriver.Enter("Ch6_Map5");
        Player.Instance.WarpTo(game.Object("NearView").Transform.Position, Quaternion.Identity);
        game.Run(seconds: 8);
        Assert.DoesNotContain("VO_P0001_HintShards_01", game.Sounds);
        game.RightHand.Hold(Button.Grip).AimAt("Shard1").Press(Button.Trigger, frames: 60);
        game.RunUntil(() => game.Sounds.Contains("VO_P0001_HintShards_01"), seconds: 5);
    }

    [Fact]
    public void Nobody_stands_in_the_wall_of_the_model_bowl()
    {
        using var game = GameDriver.Enter("Ch6_Map5");
        var bowl = game.Object("BowlModel").Transform;
        Player.Instance.WarpTo(bowl.PointToWorld(Vector3.UnitZ * -5), Quaternion.Identity);
        game.UseDesktopControls().Set(KeyCode.W, true);
        game.Run(seconds: 2);
        Assert.InRange(Vector3.Distance(bowl.Position, Player.Instance.Transform.Position), 3.5f, 4);

        // Set down in the bowl, she stays on the fetters.
        var bottom = bowl.PointToWorld(new Vector3(0, 0.3f, 1.5f));
        Partner.Instance.Teleport(bottom, Quaternion.Identity, bottom, Quaternion.Identity);
        Partner.Instance.Fetters.RequestTransport(onStart: null);
        game.Run(seconds: 5);
        Assert.True(Partner.Instance.Fetters.IsMountedPartner);
    }

    [Fact]
    public void The_chimneys_goal_does_not_keep_her_while_the_last_ring_needs_her()
    {
        using var game = GameDriver.Enter("Ch6_Map3");
        var goal = game.Object("Goal").Transform;
        Player.Instance.WarpTo(game.Object("WarpPlace").Transform.Position, Quaternion.Identity);
        game.Run(seconds: 1);
        Partner.Instance.Teleport(goal.PointToWorld(Vector3.UnitZ), Quaternion.Identity,
            goal.PointToWorld(Vector3.UnitX * 0.2f), Quaternion.Identity);
        game.Run(seconds: 5);
        Assert.True(Partner.Instance.Fetters.Grabbable.IsEnabled);
        Assert.False(goal.Object.Get<HoldHandStage>()!._FettersPlace.IsFettersExists);
    }

    [Theory]
    [InlineData("Area1", "Area2", 358, 3.5f)]
    [InlineData("Area2", "Area3", 143, 6.2f)]
    public void A_long_warp_through_a_door_of_the_chimney_starts_the_next_area(string from, string next, float yaw, float height)
    {
        using var game = GameDriver.Enter("Ch6_Map3");
        game.Health.SetInvincibleMode(true);
        game.StartIn(from);
        game.Object($"{from}/Shaft/Doorway/Door").Get<GimmickActivator>()!.Activate();
        game.Run(seconds: 3);
        Player.Instance.WarpTo(game.Object("Area1/Shaft").Transform.PointToWorld(Maths.Polar(yaw, 9.2f, height)), Quaternion.Identity);
        game.RunUntil(() => game.Object(next).Get<Area>()!.IsStarted, seconds: 2);
    }

    [Fact]
    public void Fetters_lifted_off_the_perch_from_far_below_do_not_ride_on_the_magnet_ceiling()
    {
        using var game = GameDriver.Enter("Ch6_Map3");
        var player = game.StartIn("Area2");
        game.Health.SetInvincibleMode(true);
        var shaft = game.Object("Area1/Shaft").Transform;
        var fetters = Partner.Instance.Fetters;
        var perchEdge = shaft.PointToWorld(Maths.Polar(305, 7.7f, 9.4f));
        Player.Instance.WarpTo(shaft.PointToWorld(Maths.Polar(242, 7.2f, 1.6f)), Quaternion.Identity);
        Partner.Instance.Teleport(shaft.PointToWorld(Maths.Polar(309, 8.9f, 9.4f)), Quaternion.Identity, perchEdge, Quaternion.Identity);
        game.RightHand.AimAt(fetters.Object);
        game.Run(seconds: 1);
        game.RightHand.Press(Button.Trigger);

        player.GoTo("SecondLanding");
        player.Wait(seconds: 2);
        Assert.True(fetters.Transform.Position.Y < perchEdge.Y + 0.1f, $"{fetters.Transform.Position}");
    }

    [Fact]
    public void No_spirit_can_be_taken_from_the_candle_room_to_serve_as_a_twin()
    {
        using var game = GameDriver.Enter("Ch6_Map2");
        game.Health.SetInvincibleMode(true);
        var player = new DesktopScriptedPlayer(game) { Area = "Area1" };
        game.Machine("WaveFlow").Send(Kit.Activate);
        player.Wait(seconds: 3);
        player.GoTo("CandleSeal");
        player.Use("EarthCharger");
        Assert.Contains(Player.Instance.Hands, hand => hand.HoldSpirit != null);

        game.RunUntil(() => game.Machine("Door").ActiveState != "Off", seconds: 60);
        Assert.All(Player.Instance.Hands, hand => Assert.Null(hand.HoldSpirit));
        Assert.DoesNotContain(game.Object("Area1").GetAll<Charger>(), charger => charger.Object.Active);
    }

    [Fact]
    public void The_black_wheels_shutter_is_up_only_at_the_birds_last_hit_point()
    {
        using var game = GameDriver.Enter("Ch6_Map4");
        game.Health.SetInvincibleMode(true);
        var tactic = BossTactic.For(Chapter6Map4.Recipe).Join(game);
        var shutter = game.Machine("Shutter");
        game.Run(seconds: 1);
        Assert.Equal("On", shutter.ActiveState);
        tactic.Boss.Damage(tactic.Boss.HitPoint - 1);
        game.Run(seconds: 1);
        Assert.Equal("Off", shutter.ActiveState);
    }

    [Fact]
    public void Blades_refuse_other_elements_and_keep_the_fetters_from_the_stand()
    {
        using var game = GameDriver.Enter("Ch6_Map1");
        var stand = game.Object("SecondStand");
        Player.Instance.WarpTo(stand.Transform.PointToWorld(new(0, 0, -6)), Quaternion.Identity);
        Partner.Instance.Teleport(stand.Transform.PointToWorld(new(-0.8f, 0, 0)), Quaternion.Identity,
            stand.Transform.Position, Quaternion.Identity);
        game.Health.SetInvincibleMode(true);
        var player = new DesktopScriptedPlayer(game) { Area = "Area2" };
        player.Shoot("FireCharger", "Blade2");
        player.Wait(seconds: 2);
        Assert.Equal(("Stuck", "Empty"), (game.Machine("Blade2").ActiveState, stand.Get<StateMachine>()!.ActiveState));
    }

    [Fact]
    public void A_seal_takes_the_fetters_from_a_player_who_stands_on_it()
    {
        using var game = GameDriver.Enter("Ch6_Map2");
        var player = game.StartIn("Area1");
        player.PullIn("Fetters");
        player.GoTo("CandleSeal");
        player.LetFallAtFeet();
        game.RunUntil(() => game.Machine("CandleSeal").ActiveState == "Laid", seconds: 5);
    }

    [Fact]
    public void A_spirit_shot_at_the_drum_sends_the_fist_back()
    {
        using var game = GameDriver.Enter("Ch6_Map6");
        game.Health.SetInvincibleMode(true);
        var human = BossTactic.For(Chapter6Map6.Recipe).Join(game).Human;
        var pad = game.The<LaunchPad>();
        var punch = game.The<BossRival>().RocketPunch;
        var shelter = game.Object("Shelter").Transform.Position;
        Partner.Instance.Teleport(shelter - Vector3.UnitZ, Quaternion.Identity, shelter, Quaternion.Identity);
        Assert.True(human.Charge(Spirit.SpiritType.Fire));
        human.WalkTo(pad.Button.Transform.PointToWorld(new(0, 0, -4)));
        human.Rest();
        game.RunUntil(() => punch.Grabbable.IsEnabled, seconds: 60);
        punch.Transform.Position = pad.Cradle.Position;
        game.RunUntil(() => pad.Load != null, seconds: 1);

        Assert.True(human.Shoot(pad.Button.Object));
        game.RunUntil(() => game.Sounds.Contains("SE_MAP_PAD_FIRE"), seconds: 3);
    }

    [Fact]
    public void She_gives_her_hint_hand_in_hand_and_keeps_hold()
    {
        using var game = GameDriver.Enter("Ch6_Map5");
        var player = new DesktopScriptedPlayer(game) { Area = "Area1" };
        player.PullIn("Fetters");
        player.PutDown("NearSeal");
        player.GoTo("NearEdge");
        player.Wait(seconds: 3);
        player.TakeHand();
        game.RunUntil(() => game.Sounds.Contains("VO_P0001_HintBeacons_01"), seconds: 60);
        game.Run(seconds: 5);
        Assert.True(Player.Instance.IsHoldingHand());
    }

    [Fact]
    public void A_dropped_shard_returns_to_its_plinth_and_no_other_gap_takes_it()
    {
        using var game = GameDriver.Enter("Ch6_Map5");
        var shard = game.Object("Shard2").Transform;
        var home = shard.Position;
        shard.Position = game.Object("Gap3").Transform.Position;
        game.Run(seconds: 4);
        Assert.True(shard.Object.Active);
        Assert.InRange(Vector3.Distance(home, shard.Position), 0, 0.3f);
    }
}
